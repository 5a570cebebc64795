// How the hall reads, holds and writes the guild.
#include "guild/Buildings.h"
#include "guild/GangJoin.h"
#include "model/Batch.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include "shell/GameWorld.h"
#include "shell/NoticeText.h"
#include "shell/UIManager.h"
#include "guild/Bosses.h"
#include "model/SharedLimits.h"

namespace {
SharedRecord<Gang> Shared() {
    return SharedRecord<Gang>({.name = "VuzuZodurud2",
                               .area = GuildArea(LoginRole::instance->pdd.areaId),
                               .readCode = 6,
                               .writeCode = 8,
                               .failure = "AAA"});
}

// A member who joined under an older kind of id gets the role's.
void FixGang(Gang& gang, const Player& role) {
    if (role.log->id.empty() || gang.Member(role.id))
        return;
    if (GangGroup* member = gang.Member(role.log->id))
        member->id = role.id;
}
}

const Gang* GangJoin::Held() {
    return Instance && Instance->gang ? &*Instance->gang : nullptr;
}

bool GangJoin::IsMember() {
    return Instance && Instance->jg;
}

bool GangJoin::IsMaster() {
    return IsMember() && ::IsMaster(*Held(), Player::current->id);
}

void GangJoin::NoticeRead(const NoticeText& notice) {
    masters = notice.masters;
    if (gang)
        Hold(*gang);
}

TaskOf<bool> GangJoin::GetGang(SharedAccess::By by) {
    DateTime now = ServerTime();
    if (!Instance || now < GuildsOpenAt(*Player::current, now))
        co_return false;
    int writesBefore = Instance->writes;
    std::optional<Gang> read = co_await Shared().Read(by);
    if (!read || !Instance)
        co_return false;
    // What was written meanwhile is newer than this answer.
    if (Instance->writes == writesBefore)
        Instance->Hold(std::move(*read));
    co_return true;
}

TaskOf<GangJoin::Written> GangJoin::UpdateGang(Change change) {
    if (Player::current->level < gates::Guild)
        co_return Written{.refusal = "130级以上才可以加入帮派"};
    if (!Instance || std::exchange(Instance->writing, true))
        co_return Written{};
    InputBlocked blocked;
    Written written;
    std::optional<Gang> latest;
    written.accepted = co_await Shared().Change([&](Gang& fresh) {
        if (!Instance)
            return false;
        Instance->Complete(fresh);
        written.refusal = change(fresh);
        latest = fresh;
        return written.refusal.empty();
    });
    if (!Instance)
        co_return Written{};
    Instance->writing = false;
    if (written.accepted || !written.refusal.empty()) {
        Instance->writes++;
        Instance->Hold(std::move(*latest));
    }
    co_return written;
}

bool GangJoin::Written::Told() const {
    if (!refusal.empty())
        Game().ShowTip(refusal);
    return accepted;
}

void GangJoin::Complete(Gang& fresh) const {
    FixGang(fresh, *Player::current);
    AddMaster(fresh, masters, ServerTime());
    NumPepole(fresh);
}

void GangJoin::Hold(Gang fresh) {
    Complete(fresh);
    gang = std::move(fresh);
    posts.GetPost(*gang);

    Player& role = *Player::current;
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
}
