/*
 * Handles a role's part in the weekly melee, from entry and bet to the reward, and ranks the
 * entrants. EnterMelee is the one function here that writes to the melee; the others read it and
 * keep their marks in role.xo. ClaimReward finds the role's place with ResultOf and hands it to
 * GetRewardSanGuo, which pays goods and bet in one Trade. Marks for a payment are written after
 * the trade has gone through and before the game is saved, so a payment that fails can be tried
 * again.
 */
#include "guild/Melee.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include "model/Factors.h"
#include "model/Nobility.h"
#include "model/Player.h"
#include "model/Rewards.h"
#include "model/SharedClaims.h"
#include "model/SharedLimits.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>

namespace {
// EntrantRefusal spells out 255 and the 15 sign-ins in its texts, so those have to change along
// with these constants.
constexpr float EntrantLevel = 255, GreatPower = 5e20f;
constexpr int SignIns = 15, Source = 1;
constexpr std::size_t Ranked = 100;

// The place of the role's faction in the last melee, from 1, and its points there.
struct Result {
    int place, score;
};

// Goes through the factions in the order of their places, so the running number is the place. A
// negative score counts as 0. Empty when the role isn't among the last entrants.
std::optional<Result> ResultOf(const ZhaTianBang& melee, std::string_view id) {
    for (int place = 1; const Entrants* faction : melee.Placed()) {
        if (const SanGuoPerson* own = FindIn(*faction, id, &SanGuoPerson::id))
            return Result{place, std::max(own->score, 0)};
        place++;
    }
    return std::nullopt;
}

// Tells a melee from others in place of a date, which it lacks: hardly any two melees of the same number have the same
// entrants and powers.
std::string DigestOf(const ZhaTianBang& melee) {
    // The mark for a paid reward is built from this text. Changing its format or order would
    // change the digest, and a role that was paid already could look unpaid.
    std::string result;
    for (const Entrants* faction : melee.Placed())
        for (const SanGuoPerson& entrant : *faction)
            result += entrant.id + " " + numbers::Text(entrant.ce) + " " + numbers::Text(entrant.score) + "\n";
    return EncryptionCode::GetMD5(result);
}

// The mark by which a role remembers that it was paid for the last melee.
std::string LastMelee(const ZhaTianBang& melee, const Player& role) {
    // num counts from 0 and the text from 1, so num 4 gives 第5届, followed by the winner's name.
    // Widening num first keeps the addition from overflowing. Because the mark names the winner,
    // callers ask WasHeld before they come here.
    std::string number = "第" + numbers::Text(std::int64_t{melee.num} + 1) + "届" + melee.Places()[0];
    return shared_claims::ClaimMark(role, number, DigestOf(melee));
}

bool HasClaimed(const ZhaTianBang& melee, const Player& role) {
    return shared_claims::IsNoted(role.xo->sgReward, LastMelee(melee, role));
}

// Food grows by a step for every 50 levels above 200. At level 340 that is 140 / 50 = 2 steps, so
// second place gets 2 * 300 = 600 of each food. The place must be 1 to 3, since it picks the entry
// of FoodPerStep.
Rewards RewardsOf(const Player& role, Result result) {
    constexpr int FoodPerStep[] = {360, 300, 240}; // by place
    // GetRewardSanGuo names the winner's extra 10 in its text as well.
    constexpr int LevelsPerStep = 50, WinnersGold = 10;
    constexpr float FirstStepAbove = 200;
    int steps = std::max(numbers::ToInt(role.level - FirstStepAbove) / LevelsPerStep, 0);
    int food = steps * FoodPerStep[result.place - 1];
    Rewards rewards{
        {"牛排", food}, {"青椒肉丝", food}, {"龙纹黑金", result.score + (result.place == 1 ? WinnersGold : 0)}};
    // Below level 250 there are no steps and so no food, and a score of 0 may bring no gold; such
    // entries would otherwise show up in the list with a count of 0.
    std::erase_if(rewards, [](const Reward& reward) { return reward.count <= 0; });
    return rewards;
}

// Adds what the bet has won to the trade, and returns the words for it.
std::string SettleBet(const Player& role, const std::string& winner, Trade& trade) {
    // A stake of 0 means that there is no bet. A lost bet takes nothing here, because PlaceBet has
    // collected the stake already.
    int stake = role.xo->sanguoYa;
    if (stake == 0)
        return "";
    if (!Contains(role.xo->sgYA, winner))
        return "\n很遗憾你没有猜中本次的帮派大乱斗霸主\n<color=red>损失" + numbers::Text(stake) + "灵石</color>";
    float factor = 1;
    nobility::GetLingshi(*role.xo, factor);
    factor += role.GetVIPLingshi();
    // With a stake of 100 and a factor of 1.5, doubled is 200 and payout 300, and the text reports
    // the difference of 100 as the extra. Doubling is done in floating point, as twice a large
    // stake may not fit an int.
    int doubled = numbers::ToInt(2.0 * stake), payout = numbers::ToInt(Times(doubled, factor));
    trade.Give(Currency::SpiritStones, payout);
    return "\n恭喜你猜中了本次帮派大乱斗的霸主\n获得双倍竞猜奖励：" + numbers::Text(doubled) +
           "灵石\n会员和爵位额外加成获得：" + numbers::Text(payout - doubled) + "灵石";
}

void GetRewardSanGuo(const ZhaTianBang& melee, Player& role, Result result) {
    Rewards rewards = RewardsOf(role, result);
    Trade trade = GiftOf(rewards);
    std::string bet = SettleBet(role, melee.Places()[0], trade);
    // Goods and winnings hang on this one call. If it fails, the reward stays unclaimed and the
    // bet stands.
    if (!trade.Settle(Source))
        return;
    XianJieAtt& week = *role.xo;
    shared_claims::Note(week.sgReward, LastMelee(melee, role));
    // Both are cleared before NoteFaction, which can set them but not clear them.
    week.sanguo = false;
    week.sanguoGang.clear();
    NoteFaction(melee, role); // he may have entered the next one already
    // SettleBet has read the bet by now, and PlaceBet accepts a new one only when this is 0.
    week.sanguoYa = 0;
    week.sgYA.clear();
    Game().SaveGame(true);
    Game().ShowTipALL("本次帮派大乱斗，你所在的帮派排名第 <size=50><color=red>" + numbers::Text(result.place) +
                      "</color></size> " + (result.place == 1 ? "积分额外获得10，" : "") + "奖励如下\n" +
                      RewardsText(rewards) + bet);
}
}

bool IsFightDay(DateTime now) {
    return WeekdayOf(now) == Weekday::Saturday;
}

std::string EntrantRefusal(const Player& role) {
    if (role.level < EntrantLevel)
        return "255级才可以报名";
    if (role.log->signCount < SignIns)
        return "签到满15天才可以报名\n" + numbers::Text(role.log->signCount) + "/15";
    return role.log->mod.empty() ? "" : "存档数据异常，无法报名，请联系群主";
}

const Faction* FactionOf(const ZhaTianBang& melee, std::string_view id) {
    for (const Faction& faction : Factions)
        if (Has((melee.*faction.members).numberlist, id, &SanGuoPerson::id))
            return &faction;
    return nullptr;
}

void NoteFaction(const ZhaTianBang& melee, Player& role) {
    if (const Faction* own = FactionOf(melee, role.id)) {
        role.xo->sanguo = true;
        role.xo->sanguoGang = own->name;
    }
}

// Checks neither EntrantRefusal nor whether the role is in the list already; both are up to the
// caller. When factions are equally weak, the first of them gets the role.
const Faction& EnterMelee(ZhaTianBang& melee, const Player& role, int area) {
    auto power = [&](const Faction& faction) { return (melee.*faction.members).Power(); };
    // Once there are three entrants in all, power decides, even if chance has put them into the
    // same faction. The bounds 0 and 2 are indexes into Factions and depend on its size.
    const Faction& faction = melee.CountEntrants() < Factions.size()
                                 ? Factions[static_cast<std::size_t>(Random::Whole(0, 2))]
                                 : *std::ranges::min_element(Factions, {}, power);
    SanGuoPerson& entrant = (melee.*faction.members).numberlist.emplace_back();
    entrant.id = role.id;
    entrant.level = numbers::ToInt(role.level);
    entrant.area = area;
    entrant.ce = Game().TestVersion() ? role.ce2 / 100 : role.ce2;
    // A power of 6e20 becomes 6e17 + 5e20 = 5.006e20. Stronger roles still rank above weaker ones,
    // but the lead shrinks.
    if (entrant.ce > GreatPower) // beyond it power counts a thousandth
        entrant.ce = entrant.ce / 1000 + GreatPower;
    entrant.nick = role.nickName;
    entrant.gang = faction.name;
    // Tells IsContestDue that there are entrants whose contest hasn't been fought.
    melee.alreadyReset = false;
    return faction;
}

bool HasReward(const ZhaTianBang& melee, const Player& role) {
    return melee.WasHeld() && !HasClaimed(melee, role) && ResultOf(melee, role.id);
}

void Worship(const ZhaTianBang& melee, Player& role, DateTime now) {
    if (IsFightDay(now))
        return Game().ShowTipALL(ClosedOnFightDay);
    if (role.xo->mobai)
        return Game().ShowTipALL("每周只能膜拜一次\n根据签到天数计算，签到天数为7的倍数时重置");
    if (!melee.WasHeld())
        return Game().ShowTipALL("没有可领取的奖励\n当前没有霸主产生");
    Rewards rewards{{"龙纹黑金", 20}};
    Trade trade = GiftOf(rewards);
    // The text below repeats the 500.
    trade.Give(Currency::MagicCoins, 500);
    if (!trade.Settle(Source))
        return;
    role.xo->mobai = true;
    Game().ShowTipALL("膜拜 " + melee.Places()[0] + " 成功获得" + RewardsText(rewards) + " 魔币+500");
    Game().SaveGame(true);
}

// The first reason that applies is the one shown. WasHeld has to come before HasClaimed, whose
// mark needs a winner.
void ClaimReward(const ZhaTianBang& melee, Player& role, DateTime now) {
    std::optional<Result> result = ResultOf(melee, role.id);
    if (IsFightDay(now))
        Game().ShowTipALL(ClosedOnFightDay);
    else if (!melee.WasHeld())
        Game().ShowTipALL("没有可领取的奖励\n比赛还没开始");
    else if (HasClaimed(melee, role))
        Game().ShowTipALL("已经领取过奖励");
    else if (!result)
        Game().ShowTipALL("你没有参与上次的比赛");
    else if (result->score > shared_limits::MostMeleePoints)
        Game().ShowTipALL("数据异常，请联系群主");
    else
        GetRewardSanGuo(melee, role, *result);
}

void PlaceBet(const ZhaTianBang& melee, Player& role, DateTime now, const std::string& faction, int stake) {
    // Only drawn up here: the stones are taken by Settle, so the refusals in between have nothing
    // to undo.
    Trade trade;
    trade.Take(Currency::SpiritStones, stake);
    if (role.xo->sanguoYa != 0)
        return Game().ShowTipALL("已经押注完毕，无法变更");
    if (IsFightDay(now))
        return Game().ShowTipALL("每周六为比赛时间，无法报名、膜拜、竞猜和领取奖励");
    // Claiming that reward would settle the new bet as well, with a winner who is known already.
    if (HasReward(melee, role))
        return Game().ShowTipALL("请先领取上一届的奖励，再进行押注");
    if (!trade.CanPay())
        return Game().ShowTipALL("灵石不足，无法押注");
    trade.Settle(Source);
    // A stake other than 0 is what marks a standing bet. SettleBet later looks for the winner's
    // name in sgYA.
    role.xo->sanguoYa = stake;
    role.xo->sgYA = faction;
    Game().SaveGame(true);
    Game().ShowTipALL("灵石" + numbers::Text(-stake) + "\n押注成功，竞猜结果和物品将会在领取奖励时自动结算");
}

// The result points into the melee, so it is good only as long as those lists stay unchanged.
std::vector<const SanGuoPerson*> MeleeRanking(const ZhaTianBang& melee, DateTime now) {
    bool result = IsFightDay(now);
    std::vector<const SanGuoPerson*> ranked;
    for (std::size_t i = 0; i < Factions.size(); i++)
        for (const SanGuoPerson& entrant : result ? *melee.Placed()[i] : (melee.*Factions[i].members).numberlist)
            ranked.push_back(&entrant);
    // Stable, so entrants with equal values keep the order in which their factions were gathered.
    std::ranges::stable_sort(ranked, std::greater(), [=](const SanGuoPerson* entrant) -> double {
        // Points and power are both turned into double, so that one comparison serves either
        // ranking.
        return result ? static_cast<double>(entrant->score) : entrant->ce;
    });
    if (result)
        ranked.resize(std::min(ranked.size(), Ranked));
    return ranked;
}
