/*
 * Works out what a member gets for the guild's last fallen boss, and pays it. BossRewardOf checks
 * the claim and returns either a refusal or a filled BossReward; NoteRounds, Credit and Pay then
 * apply that value to the role and the guild. The mark from LastWinMark prevents double payment:
 * Pay notes it in role.bossWin, and BossRewardOf refuses a win that is noted there.
 */
#include "guild/BossRewards.h"
#include "engine/Numbers.h"
#include "guild/Bosses.h"
#include "guild/GangGoods.h"
#include "guild/Posts.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/SharedClaims.h"
#include "model/Trade.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr int FullRounds = 121, RoundsPerDay = 30;
constexpr int MostRounds = 6 * RoundsPerDay; // on the sixth day 神罚 ends it
constexpr int MostClaims = 7;                // between two resets; the role counts from 1
constexpr std::size_t Praised = 10;

float Factor(const BossReward& reward) {
    int place = reward.place;
    // Places 21 to 30 give 10, 31 to 40 give 9, and so on down to 2; level 120 then adds 12.
    int base = place <= 5 ? 16 : place <= 10 ? 14 : place <= 20 ? 12 : std::max(12 - (place - 1) / 10, 2);
    return static_cast<float>(base) + static_cast<float>(reward.level) / 10;
}

// The mark by which a role remembers that it was paid for the guild's last win; "" before the first.
std::string LastWinMark(const Gang& gang, const Player& role) {
    constexpr std::size_t Minute = 16; // letters, of "2026-01-05 10:00-3_120=100001"
    if (gang.numberOfWIN.empty())
        return "";
    // Reads the time that RecordKill puts first in a log entry; without a log the default time is
    // used.
    DateTime fell = gang.loger.empty() ? DateTime() : DateTime::ParseOrZero(gang.loger.back().substr(0, Minute));
    return shared_claims::ClaimMark(role, duel::LastWinKey(gang.numberOfWIN), fell.Format(LogSetting::timeformat));
}
}

std::string SectTag(const std::string& sect) {
    constexpr std::pair<std::string_view, const char*> Colors[] = {{"少林", "#f1f100ff"}, {"星宿", "#00a000ff"},
                                                                   {"天山", "#00c0ffff"}, {"明教", "#c40000ff"},
                                                                   {"慕容", "#c76114ff"}, {"丐帮", "orange"}};
    for (auto [name, color] : Colors)
        if (sect == name)
            return "[" + InColor(color, sect) + "]";
    return "";
}

std::string DamageRoster(const Gang& gang, std::size_t most, bool forMaster) {
    auto ranked = gang.ByDamage();
    // Count before the list is cut to `most`, so that the total covers the whole guild.
    auto fighters = std::ranges::count_if(ranked, [](const GangGroup* member) { return member->cycleHit > 0; });
    std::string roster = "本次共有 " + numbers::Text(fighters) + " 名成员参与攻打zuv<color=white>";
    ranked.resize(std::min(ranked.size(), most));
    for (int place = 0; const GangGroup* member : ranked) {
        roster += "\n第" + numbers::Text(++place) + "名 Lv." + numbers::Text(member->level) + "<color=purple> " +
                  PlainName(member->nickname) + "</color>:" + SectTag(member->art) +
                  (member->cycleHit < 1 ? "<color=red>0</color>" : ConvertNum2(member->cycleHit));
        // Whole division: 50 rounds count as one day and 60 as two; fewer than 30 still count as
        // one, which also avoids dividing by zero.
        if (double days = std::max(member->cycleCount / RoundsPerDay, 1); forMaster)
            roster += " <color=red>" + ConvertNum2(member->cycleHit / days) + "</color>";
    }
    return roster + "</color>";
}

int DamagePlace(const Gang& gang, std::string_view id) {
    auto ranked = gang.ByDamage();
    auto found = std::ranges::find(ranked, id, &GangGroup::id);
    return found == ranked.end() ? 0 : static_cast<int>(found - ranked.begin()) + 1;
}

BossReward BossRewardOf(const Gang& gang, const Player& role) {
    // Prefer the snapshot, since OpenBoss zeroes the members' hits and rounds for the next boss.
    std::optional<Gang> snapshot = gang.Snapshot();
    const Gang& atKill = snapshot ? *snapshot : gang;
    std::string win = LastWinMark(atKill, role);
    if (win.empty() || shared_claims::IsNoted(role.bossWin, win))
        return {"没有可领取的奖励\n奖励最多存储一次\n超过一次或者退出帮会将清空"};
    const GangGroup* member = atKill.Member(role.id);
    if (!member)
        return {"当前领取的是上一次击杀的boss，只有参与击杀的才可以领取"};
    int rounds = std::clamp(member->cycleCount, 0, MostRounds);
    // Refusals from here on carry the rounds, so NoteRounds can still record them; the earlier
    // ones leave them unset.
    if (rounds < LeastRounds)
        return {"BOSS开启后需要参与2天50回合才能获得奖励，一天可以打一次，一次是30回合，当前领取的奖励是上个boss的，"
                "现在打的会算在当前boss击杀\n" +
                    numbers::Text(rounds) + "/50",
                rounds};
    if (role.log->gcd3 > MostClaims)
        return {"每签到30天重置7次奖励次数\n当前已经领取7次", rounds};
    // Mastership is asked of the guild as it is now, not of the snapshot.
    return {.rounds = rounds,
            .win = win,
            .roster = DamageRoster(atKill, Praised, IsMaster(gang, role.id)),
            .level = LevelOfWin(win),
            .place = DamagePlace(atKill, role.id)};
}

int BossReward::Contribution() const {
    // The factor is made whole first: first place against level 120 gives 16 + 12 = 28, so 140000.
    return numbers::ToInt(Factor(*this)) * 5000;
}

double BossReward::Experience(const Player& role) const {
    return Factor(*this) * (role.level >= 239 ? 5e10 : role.maxExp / 2);
}

void BossReward::NoteRounds(Player& role) const {
    if (!rounds)
        return;
    role.abe = *rounds;
    // This may exceed 1, as 180 rounds over 121 give about 1.49.
    role.abd = static_cast<float>(*rounds) / FullRounds;
}

void BossReward::Credit(Gang& gang, std::string_view id) const {
    if (GangGroup* member = gang.Member(id))
        for (int* tally : {&member->contribution, &member->allCon})
            AddToTally(*tally, Contribution());
}

void BossReward::Pay(Player& role) const {
    // Call Pay only on a reward without a refusal, since it checks nothing itself. The text is
    // built before anything is given, because Experience reads the role's level and maxExp.
    std::string praise = "<color=red>本帮齐心协力打败了Lv." + numbers::Text(level) + "zuv长老\n你获得了第" +
                         numbers::Text(place) + "名</color>\n获得经验：" + ConvertNum2(Experience(role) * role.speExp) +
                         "\n获得帮贡：" + numbers::Text(Contribution());
    // Note the win before saving, so that the mark is stored along with the payment.
    shared_claims::Note(role.bossWin, win);
    role.log->gcd3++;
    ResetShopBuy(role);
    Trade trade;
    trade.Give(Currency::Contribution, Contribution());
    trade.Give(Currency::Experience, Experience(role));
    trade.Settle(-1);
    Game().SaveGame(false);
    Game().SelectDownFuction("Fight");
    Game().ShowRollTip(roster + "\n" + praise);
    Game().ShowTip(praise);
}
