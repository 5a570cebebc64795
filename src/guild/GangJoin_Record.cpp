// How the hall reads, holds and writes the guild.
#include "engine/Clock.h"
#include "guild/Bosses.h"
#include "guild/Buildings.h"
#include "guild/GangJoin.h"
#include "model/Batch.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include "model/SharedLimits.h"
#include "shell/GameWorld.h"
#include "shell/NoticeText.h"
#include "shell/UIManager.h"

namespace {
SharedRecord<Gang> Shared(bool silent = false) {
    return SharedRecord<Gang>({.name = "VuzuZodurud2",
                               .area = GuildArea(LoginRole::instance->pdd.areaId),
                               .readCode = 6,
                               .writeCode = 8,
                               .failure = "AAA",
                               .showMessage = silent ? +[](const std::string&) {} : nullptr});
}

// Gives a member who joined under an older kind of id the role's.
void FixGang(Gang& gang, const Player& role) {
    if (role.log->id.empty() || gang.Member(role.id))
        return;
    if (GangGroup* member = gang.Member(role.log->id))
        member->id = role.id;
}
}

const Gang* GangJoin::CurrentGang() {
    return Instance && Instance->gang ? &*Instance->gang : nullptr;
}

bool GangJoin::IsMember() {
    return Instance && Instance->jg;
}

bool GangJoin::IsMaster() {
    return IsMember() && ::IsMaster(*CurrentGang(), Player::current->id);
}

TaskOf<bool> GangJoin::GetGang(SharedAccess::By by, bool silently) {
    DateTime now = ServerTime();
    if (!Instance || now < GuildsOpenAt(*Player::current, now))
        co_return false;
    int writesBefore = Instance->writes;
    std::optional<Gang> read = co_await Shared(silently).Read(by);
    if (!read || !Instance)
        co_return false;
    // What was written meanwhile is newer than this answer.
    if (Instance->writes != writesBefore)
        co_return true;
    Instance->Hold(std::move(*read));
    if (!Instance->writing && Deed::HasArrived(*CurrentGang()))
        Deed::Settle();
    co_return true;
}

// One change on its way to the server.
struct GangJoin::Writing {
    Change change;
    std::function<Deed()> deed;
    Written written = {};
    std::optional<Gang> latest = {};
    bool sent = false;
    bool settles = false; // the last deed has arrived after all: the role must pay or be paid for it first
};

TaskOf<GangJoin::Written> GangJoin::UpdateGang(Change change, std::function<Deed()> deed) {
    if (Player::current->level < gates::Guild)
        co_return Written{.refusal = "130级以上才可以加入帮派"};
    while (Instance && Instance->writing)
        co_await NextFrame();
    if (!Instance)
        co_return Written{};
    Instance->writing = true;
    Writing write{std::move(change), std::move(deed)};
    {
        InputBlocked blocked; // saves when it ends, so the note must still be there: the role hasn't paid yet
        write.written.accepted =
            co_await Shared().Change([&](Gang& fresh) { return Instance && Instance->Try(write, fresh); });
    }
    if (!Instance)
        co_return Written{};
    if (Instance->Conclude(write))
        co_return write.written;
    co_return co_await UpdateGang(std::move(write.change), std::move(write.deed));
}

// Makes the change on a fresh copy. Returns whether the copy is to be sent.
bool GangJoin::Try(Writing& write, Gang& fresh) const {
    Complete(fresh);
    write.settles = !write.sent && Deed::HasArrived(fresh);
    if (!write.settles)
        write.written.refusal = write.change(fresh);
    write.latest = fresh;
    if (write.settles || !write.written.refusal.empty())
        return false;
    if (write.deed)
        write.deed().Note(fresh);
    return write.sent = true;
}

// Ends a write. Returns false when its change is still to be made.
bool GangJoin::Conclude(Writing& write) {
    writing = false;
    if (!write.written.accepted && write.written.refusal.empty() && !write.settles) {
        if (write.sent) // the server may have accepted it all the same
            LoginRole::instance->Run(LookAgain(false));
        return true;
    }
    if (write.sent && write.deed)
        Deed::Forget();
    writes++;
    Hold(std::move(*write.latest));
    if (!write.settles)
        return true;
    Deed settled = Deed::Settle();
    // A player who asks for the same deed again only missed the answer to the first, so it isn't done twice.
    return write.deed && write.deed().Repeats(settled);
}

bool GangJoin::Written::AcceptedOrTellWhy() const {
    if (!refusal.empty())
        Game().ShowTip(refusal);
    return accepted;
}

void GangJoin::Complete(Gang& fresh) const {
    FixGang(fresh, *Player::current);
    AddMaster(fresh, NoticeText::Latest().masters, ServerTime());
    NumPepole(fresh);
}

void GangJoin::Hold(Gang fresh) {
    Player& role = *Player::current;
    if (GangGroup* own = fresh.Member(role.id))
        own->UpdateGroup(role); // the others see it after his next fight or donation
    Complete(fresh);
    gang = std::move(fresh);
    heldSince = Clock::Real();
    posts.GetPost(*gang);

    const GangGroup* own = gang->Member(role.id);
    jg = own != nullptr;
    role.gang = jg ? Shortened(gang->gangId, shared_limits::LongestName) : "";
    UIManager::instance->InheritGX(own ? std::optional(own->contribution) : std::nullopt);
    GiveBonus();
    UpdatePanel();
}

void GangJoin::GiveBonus() {
    const Post* post = posts.Of(Player::current->id);
    GameWorld::gang.reset();
    if (jg)
        GameWorld::gang = {.gangNickname = PlainName(gang->gangNickname),
                           .gangBuild = gang->gangBuild,
                           .master = IsMaster(),
                           .post = post ? post->factor : 1,
                           .copyLV = BossLevel(*gang)};
    Game().UpdateTopUI(true, true);
    Game().SaveSoon(); // the next start pays the time away with the bonus that was saved last
}
