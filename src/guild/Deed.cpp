/*
 * Settles changes to the guild whose answer from the server may have been lost. Note stores the
 * deed in the role with a mark, a number that the changed guild holds; HasArrived looks for that
 * mark in a guild read later, and Settle then makes the role pay or be paid. Settle needs a note
 * to be there, so HasArrived must have returned true first.
 */
#include "guild/Deed.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "guild/BossRewards.h"
#include "guild/Bosses.h"
#include "guild/Buildings.h"
#include "guild/Donations.h"
#include "guild/GangSettings.h"
#include "model/Calendar.h"
#include "model/World.h"
#include "server/Unanswered.h"

RECORD_CODE(Deed)

namespace {
constexpr auto GuildNote = "guild";
// How long a write may take to arrive: a read may overtake it.
constexpr std::int64_t LongestWay = DateTime::Minute;

// A note that is missing or can't be parsed counts as no deed.
std::optional<Deed> Noted() {
    auto note = unanswered::FindNote(*Player::current, GuildNote);
    if (Deed deed; note && FromJson(*note, deed))
        return deed;
    return std::nullopt;
}

// A number in the guild that rises when the deed arrives.
int MarkIn(const Gang& gang, const Deed& deed) {
    auto ofMember = [&](const std::string& id, int GangGroup::*tally) {
        const GangGroup* member = gang.Member(id);
        // A member who is no longer in the guild gives 0, which is below the mark of a deed that
        // raised the tally.
        return member ? member->*tally : 0;
    };
    switch (deed.kind) {
    case Deed::Donated:
        return ofMember(Player::current->id, &GangGroup::nc);
    case Deed::Fought:
        return ofMember(Player::current->id, &GangGroup::allCount);
    case Deed::Claimed:
        return ofMember(Player::current->id, &GangGroup::contribution);
    case Deed::HandedOver:
        return ofMember(deed.subject, &GangGroup::idt);
    case Deed::Upgraded:
        for (const Building& building : Buildings())
            if (building.button == deed.subject)
                return building.LevelIn(gang);
    }
    return 0;
}

// Makes the role pay for its noted donation. One of an earlier day doesn't use up today's.
void PayForDonation(Player& role, const Deed& deed) {
    bool today = DateTime::FromSeconds(deed.sent).Midnight() == ServerTime().Midnight(), before = role.log->donate;
    ReDuceGOld(role, {deed.number});
    // ReDuceGOld has just set the flag, so a donation from before midnight puts back the value it
    // had.
    role.log->donate = today || before;
}

void PayReward(Player& role, const Deed& deed) {
    // The note keeps only the win and the place; the level is worked out from the win again.
    BossReward reward{
        .win = deed.subject, .roster = "上次的领奖已经记上", .level = LevelOfWin(deed.subject), .place = deed.number};
    reward.Pay(role);
}
}

void Deed::Note(const Gang& changed) {
    // The guild passed in already contains the deed. Upgrading from level 4 notes 5, so a fresh
    // guild at 5 or above has it.
    mark = MarkIn(changed, *this);
    sent = ServerTime().Seconds();
    unanswered::Note(*Player::current, GuildNote, ToJson(*this));
}

void Deed::Forget() {
    unanswered::RemoveNote(*Player::current, GuildNote);
}

bool Deed::HasArrived(const Gang& fresh) {
    std::optional<Deed> deed = Noted();
    // The tally may have risen further since, so a larger value counts too. The note stays until
    // Settle removes it.
    if (deed && MarkIn(fresh, *deed) >= deed->mark)
        return true;
    // Up to that age the note is kept although the answer is false, since the write may still be
    // on its way.
    if (deed && ServerTime().Seconds() - deed->sent > LongestWay)
        Forget();
    return false;
}

Deed Deed::Settle() {
    Player& role = *Player::current;
    Deed deed = Noted().value();
    // The note goes before the payment, because ReDuceGOld saves the game itself: a save with both
    // the payment and the note could make the role pay twice.
    Forget();
    switch (deed.kind) {
    case Donated:
        PayForDonation(role, deed);
        break;
    case Fought:
        deed.tallies.AddTo(role);
        Game().ShowTipALL("上次的攻打已经记上，攻击回合为：" + numbers::Text(deed.tallies.strikes));
        break;
    case Claimed:
        PayReward(role, deed);
        break;
    case Upgraded:
        Game().ShowTipALL("上次的升级已经记上，升级成功");
        break;
    case HandedOver:
        PayForHandingOver();
        Game().ShowTipALL("上次的转让已经记上，帮会转让成功");
    }
    Game().SaveGame(false);
    return deed;
}

bool Deed::Repeats(const Deed& earlier) const {
    // Two upgrades are the same deed only if they raise the same building; for other kinds the
    // kind is enough.
    return kind == earlier.kind && (kind != Upgraded || subject == earlier.subject);
}
