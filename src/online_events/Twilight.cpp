/*
 * Works out what an attack does to the shared record of the twilight boss, how its fighters rank
 * and what each is paid. The refusal functions return a text for the player, where an empty string
 * means that nothing stands in the way. On the way in, GetMonster turns the record into a foe,
 * ApplyAttack books the finished fight in the record and Conclude books it in the role. On the way
 * out, ClaimRefusal is asked first, then Claim takes its prize from PrizeOf, which reads the rank
 * from OverloadRank. The entries in gangNumberList carry the damage from one path to the other.
 */
#include "online_events/Twilight.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "engine/Strings.h"
#include "guild/BossDuel.h"
#include "guild/BossRewards.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/Gates.h"
#include "model/NumberFormat.h"
#include "model/QualityColor.h"
#include "model/SharedClaims.h"
#include "model/SharedLimits.h"
#include <climits>

namespace twilight {

RECORD_CODE(WorldBoss)

namespace {

constexpr int Killed = 2;
constexpr auto DateForm = "yyyy/M/d";
// The most that counts of a role's damage to one boss, and what counts instead when somebody is the first to fight it.
constexpr float MostCountedDamage = 9e23F, FirstFightersDamage = 6.6666666e24F;

// Compares whole days, so the time of day in `day` doesn't matter.
bool KilledOn(const WorldBoss& wb, DateTime day) {
    return std::ranges::any_of(wb.timer, [&](const auto& date) { return DateTime::Parse(date) == day.Midnight(); });
}

// Average divides by cycleCount, so an entry has to pass here before it is averaged.
bool HasFought(const GangGroup& entry) {
    return entry.cycleHit > 0 && entry.cycleCount > 0;
}

float Average(const GangGroup& entry) {
    return entry.cycleHit / static_cast<float>(entry.cycleCount);
}

Foe BossOf(int cycle) {
    return ListedFoe("BOSSTEXT", cycle);
}

// Whether the role has no attack left, or the boss will be gone before it has rested.
bool HasStruckHisLast(const WorldBoss& wb, const GangGroup& own, DateTime now) {
    // The earliest moment for another attack is now or the end of the rest, whichever is later.
    // With a rest of 21600 seconds, a strike on Tuesday at 20:00 is rested on Wednesday at 2:00,
    // when the boss is gone, so it was the last.
    return own.cycleCount >= wb.limitAttack || !WorldBossInvades(std::max(now, own.LastAttack() + wb.resetcd));
}

// Empty when the role may strike at once. The limit is kept in rounds, so it is divided by the
// rounds of a full attack to tell the player a number of attacks.
std::string Waiting(const WorldBoss& wb, const Entrant& me) {
    GangGroup own = EntryOf(wb, me);
    std::string limit = "每天只能出手" + numbers::Text(wb.limitAttack / Assault::MostRounds) + "次，";
    std::string over = HasStruckHisLast(wb, own, me.now) ? "\n今天不能再出手了，明天签到后领奖" : "";
    if (DateTime next = own.LastAttack() + wb.resetcd; me.now < next)
        return limit + "每次出手后需要等待" + numbers::Text(wb.resetcd / DateTime::Hour) + "小时，下一次出手时间为：" +
               next.Format("yyyy/M/d H:mm:ss") + over;
    return own.cycleCount >= wb.limitAttack ? limit + "请明日再来" + over : "";
}

// The day fields are overwritten with this attack, while the others add up. The three counters go
// back into the entry because the next fight starts from them.
void Add(GangGroup& entry, const Attack& attack) {
    entry.dayHit = numbers::ToFloat(attack.damage);
    entry.allHit = numbers::ToFloat(entry.allHit + attack.damage);
    // The raised figure of a first fighter lies above the cap. Without this test his next attack
    // would cut 6.67e24 down to 9e23.
    if (entry.cycleHit != FirstFightersDamage)
        entry.cycleHit = std::min(numbers::ToFloat(entry.cycleHit + attack.damage), MostCountedDamage);
    entry.dayCount = attack.rounds;
    for (int* tally : {&entry.allCount, &entry.cycleCount, &entry.contribution, &entry.allCon})
        AddToTally(*tally, attack.rounds);
    entry.kill = attack.counters.kill;
    entry.k2 = attack.counters.k2;
    entry.k3 = attack.counters.k3;
}

// Closes the record but keeps gangNumberList, from which the prizes are worked out the day after.
// The date in `timer` is what later tells a kill from a mere retreat.
void CloseByKill(WorldBoss& wb, const Entrant& me) {
    wb.lw += duel::KillMark(me.role.id, me.now);
    wb.reset = Killed;
    wb.timer.push_back(me.now.Format(DateForm));
    // The size is read before the push, so the first key is numbered 0.
    wb.numberOfWIN.push_back(duel::WinKey(wb.numberOfWIN.size(), wb.copyLV));
    wb.mIndex = 1;
    wb.output = false;
}

}

// Every closed boss makes the next one a level higher: after 5 of them it has level 1005. The life
// left isn't stored but follows from mIndex, the share of the full life.
Foe GetMonster(const WorldBoss& wb) {
    constexpr int FirstLevel = 1000;
    auto wins = static_cast<int>(wb.numberOfWIN.size());
    Foe boss = BossOf(wb.copyLV);
    boss.level = FirstLevel + wins;
    boss.maxLife = shared_limits::TwilightLife(wb.maxhp, wins);
    boss.life = boss.maxLife * wb.mIndex;
    return boss;
}

std::string StateOf(const WorldBoss& wb, const Entrant& me) {
    if (wb.output && WorldBossInvades(me.now))
        return wb.mIndex > 0 ? "已经到达战场" : "已经被击败，明天签到后领奖";
    bool beaten = KilledOn(wb, me.now) || KilledOn(wb, me.now - DateTime::Day);
    // Adding 1.0 makes the sum a double, so it can't overflow an int.
    return (beaten ? "已经被击败，" : "已经退去，") + BossOf(numbers::ToInt(wb.copyLV + 1.0)).name + " 即将到达战场";
}

// Returns a copy. A change to it doesn't reach the record, and a new entry joins the list only
// when ApplyAttack puts it there.
GangGroup EntryOf(const WorldBoss& wb, const Entrant& me) {
    if (const GangGroup* own = FindIn(wb.gangNumberList, me.role.id, &GangGroup::id))
        return *own;
    GangGroup entry;
    entry.id = me.role.id;
    entry.server = numbers::Text(me.area);
    return entry;
}

// ---- the attack

Condition MayLook(const Entrant& me) {
    return PlayedFor(me, 7);
}

// Up to and including level 255 a role must also stay under a power limit. That limit lies
// slightly above the 2.88兆 of the text, so a power of exactly 2.88e12 passes.
Conditions AttackConditions(const Entrant& me) {
    constexpr float LeastPower = 1'500'000, MostPowerWhileLow = 2.880002e12F, Low = 255;
    const Player& role = me.role;
    return {LevelAtLeast(me, gates::Twilight),
            SignIns(me, 3),
            MayLook(me),
            {"战力达到150万", role.ce >= LeastPower},
            role.level <= Low ? Condition{"战力不超过2.88兆", role.ce <= MostPowerWhileLow && CrediblePower(me).met}
                              : CrediblePower(me),
            {"不超过650级", role.level <= LastLevel}};
}

std::string Maintenance(const WorldBoss& wb, const Entrant&) {
    return wb.sw && !GameConfig::EditorVersion() ? InMaintenance : "";
}

// The first check that fails gives the text, and the state of the boss is asked before that of the
// role. The three similar texts differ in their number of exclamation marks, which shows the check
// they came from.
std::string AttackRefusal(const WorldBoss& wb, const Entrant& me) {
    constexpr int FirstValidCycle = 10;
    if (std::string closed = Maintenance(wb, me); !closed.empty())
        return closed;
    if (KilledOn(wb, me.now))
        return "黄昏已经被击退，快去领取奖励吧！！！";
    if (!wb.output)
        return "黄昏已经被击退，快去领取奖励吧！";
    if (!WorldBossInvades(me.now))
        return "黄昏已经被击退，快去领取奖励吧！！";
    if (wb.mIndex <= 0)
        return duel::TooLate;
    // Zero still allows an attack, and Conclude takes one off after each. Starting from 4, five
    // attacks pass.
    if (me.role.log->battleHH < 0)
        return "签到之后才可以参与攻打，每次活动只能打2次";
    if (wb.copyLV < FirstValidCycle)
        return "账号异常，请联系群主";
    return GameConfig::EditorVersion() ? "" : Waiting(wb, me);
}

std::string NextAttack(const WorldBoss& wb, const Entrant& me) {
    GangGroup own = EntryOf(wb, me);
    if (!wb.output || wb.mIndex <= 0 || HasStruckHisLast(wb, own, me.now))
        return "下次黄昏";
    // A rest that outlasts the boss was sorted out above, so an hour without a date is enough.
    DateTime rested = own.LastAttack() + wb.resetcd;
    return rested > me.now ? rested.Format("H:mm") + "后" : "";
}

Outcome ApplyAttack(WorldBoss& wb, const Entrant& me, const Attack& attack) {
    // Must be read before anything is booked, since its life comes from the mIndex that this
    // attack is about to change.
    Foe boss = GetMonster(wb);
    auto& fighters = wb.gangNumberList;
    GangGroup* found = FindIn(fighters, me.role.id, &GangGroup::id);
    // The reference stays valid because nothing else is added to the list in this method.
    GangGroup& own = found ? *found : fighters.emplace_back(EntryOf(wb, me));
    own.UpdateGroup(me.role);
    own.aAttack = me.now.Format(LogSetting::timeformat);
    Add(own, attack);

    // A kill is judged by the real damage against the life that was left, before any raise. A sole
    // fighter counts as alone on a repeated attack too.
    Outcome outcome{.kill = attack.damage >= boss.life, .alone = fighters.size() == 1};
    // Replaces the sum instead of adding to it, so the figure stays the same however often he
    // strikes alone.
    if (outcome.alone)
        own.cycleHit = FirstFightersDamage;
    // The share is worked out afresh from all entries, so it can't drift away from them. With a
    // full life of 1000 and entries of 300 and 200, mIndex becomes 0.5.
    double taken = 0;
    for (const GangGroup& fighter : fighters)
        taken += fighter.cycleHit;
    wb.mIndex = numbers::ToFloat(1 - taken / boss.maxLife);
    // Has to follow the line above, as it sets mIndex back to 1.
    if (outcome.kill)
        CloseByKill(wb, me);
    return outcome;
}

void Conclude(Player& role, Attack& attack, const Foe& boss, Outcome outcome) {
    role.log->battleHH--;
    role.tfhit += attack.punishments;
    role.yzyyhit += attack.furies;
    role.dgjjhit += attack.nineSwords;
    role.diehit += attack.fell;
    role.lastOv += outcome.kill;
    // A sole fighter is shown the raised damage, the same that ApplyAttack put in his entry.
    attack.Summarize(outcome.alone ? FirstFightersDamage : attack.damage, boss, outcome.kill);
    if (outcome.alone)
        attack.fight.log.push_back("<color=red>由于你是第一个与" + boss.name +
                                   "战斗的人，伤害额外增加至6666666666666666666666666</color>");
}

// ---- ranking and reward

namespace {

// The range is tested on the role's own area. From outside it nobody counts, and the ranking stays
// empty.
bool InOneGroup(int area, int other) {
    bool ranked = GameConfig::IOS() ? area >= 1 && area <= 29 : area >= 0 && area <= 40;
    return ranked && GuildArea(area) == GuildArea(other);
}

// A row reaches up to and including lastRank. The rows must ascend, because PrizeOf searches them
// by bisection, and their number decides the number in the gift's name.
struct Tier {
    int lastRank, factor;
    int shards, cards, dishes, packs;
};
// The rewards by rank, from the ninth gift down to the first.
constexpr Tier Tiers[] = {{10, 40, 50, 520, 52, 3}, {20, 35, 45, 480, 48, 2},  {30, 30, 40, 440, 44, 1},
                          {50, 25, 35, 400, 40, 1}, {100, 20, 30, 360, 36, 1}, {200, 15, 25, 320, 32, 1},
                          {300, 9, 20, 280, 28, 1}, {500, 5, 15, 240, 24, 1},  {INT_MAX, 2, 10, 200, 20, 1}};
constexpr auto KillGift = "3级黄昏礼包";

// The bounds are exclusive and the first match wins, so they must descend. Level 255 gets 4347,
// level 256 gets 5216.
double LevelFactor(float level) {
    constexpr std::pair<float, double> above[] = {{255, 5216}, {239, 4347}, {209, 1449}, {179, 483}, {149, 161}};
    for (auto [least, factor] : above)
        if (level > least)
            return factor;
    return 12;
}

// The mark by which a role notes that it was paid for the boss that was closed last.
std::string LastBossMark(const WorldBoss& wb, const Entrant& me) {
    // Goes back from yesterday to the latest day of an invasion. ClaimRefusal and Claim must
    // arrive at the same mark, or a paid role would not be recognised.
    DateTime day = me.now - DateTime::Day;
    while (!WorldBossInvades(day))
        day = day - DateTime::Day;
    return shared_claims::ClaimMark(me.role, duel::LastWinKey(wb.numberOfWIN), day.Format("yyyy-MM-dd"));
}

// The dash ends the number. Without it, day 201 would be found inside a note of day 2015.
std::string DayMark() {
    return numbers::Text(DayNumber()) + "-";
}

// The role's bonus is multiplied in for the text alone; the prize keeps the plain amounts, and
// Claim passes those on.
std::string PrizeText(const Prize& prize, const WorldBoss& wb, const Player& role) {
    std::string text = "<color=red>修真者们齐心协力打败了Lv." + std::to_string(wb.numberOfWIN.size()) +
                       "黄昏，你获得了第" + numbers::Text(prize.rank) + "名</color>\n获得经验：" +
                       ConvertNum2(prize.exp * role.speExp) + "、获得金币：" + ConvertNum2(prize.gold * role.speGold) +
                       "\n获得排名奖励：" + ColouredName(prize.gift) + "*1\n";
    if (prize.killed)
        text += "恭喜修真者们击杀了黄昏，天道将会按功德给予参与的修真者奖赏<color=#00ff00>3级黄昏礼包</"
                "color>*1，金币+20%，";
    return prize.extras.empty() ? text : text + "\n" + RewardsText(prize.extras, "、");
}

}

// The heading counts everybody who fought, the places just those of the role's own group. The
// order follows the average: 500 damage in 10 rounds stands above 900 in 30.
Standings OverloadRank(const WorldBoss& wb, const Entrant& me) {
    Standings standings{.heading = "本次共有 " + numbers::Text(std::ranges::count_if(wb.gangNumberList, HasFought)) +
                                   " 名成员参与攻打黄昏",
                        .empty = "还没有人出手。\n周二、周六出战即可上榜，按每回合的平均伤害排名。"};
    auto counts = [&](const GangGroup& entry) {
        return HasFought(entry) && InOneGroup(me.area, numbers::ParseInt(entry.server, -1));
    };
    for (const GangGroup& entry : Ranked(wb.gangNumberList, counts, Average))
        standings.places.push_back({entry.nickname, AreaAndLevel(entry.server, entry.level, SectTag(entry.art)),
                                    ConvertNum2(entry.cycleHit) + "\n<size=26><color=#93a19d>每回合" +
                                        ConvertNum2(Average(entry)) + "</color></size>",
                                    entry.id == me.role.id});
    return standings;
}

std::string ClaimRefusalWithoutRecord(const Entrant& me) {
    if (!LevelAtLeast(me, gates::Twilight).met)
        return "没有可领取的奖励3";
    return WorldBossInvades(me.now) ? NoRewardDay : "";
}

// The digits at the end of some texts tell which check refused.
std::string ClaimRefusal(const WorldBoss& wb, const Entrant& me) {
    const Player& role = me.role;
    if (std::string shut = ClaimRefusalWithoutRecord(me); !shut.empty())
        return shut;
    if (std::string closed = Maintenance(wb, me); !closed.empty())
        return closed;
    // Older games noted a bare number, which may come from another server. So it doesn't count here; `ol` still bars a
    // second claim on the same day.
    if (wb.numberOfWIN.empty() || Has(role.overloadWin, LastBossMark(wb, me)))
        return "没有可领取的奖励";
    if (Contains(role.log->ol, DayMark()))
        return "没有可领取的奖励2";
    if (!Has(wb.gangNumberList, role.id, &GangGroup::id))
        return "你没有参与此活动1";
    return role.activity.overloadreward ? "" : "你没有参与此活动3\n签到之后才能领奖";
}

Prize PrizeOf(const WorldBoss& wb, const Entrant& me) {
    constexpr double GoldUnit = 4.9e7, KillBonus = 1.2;
    constexpr float LessExpFrom = 239;
    const Player& role = me.role;
    int rank = OverloadRank(wb, me).OwnPlace();
    // Finds the first row whose lastRank isn't below the rank: 20 gets the second row, 21 the
    // third. An unranked role has rank 0 and is sent to the last row, but gets no gold below.
    const Tier& tier = *std::ranges::lower_bound(Tiers, rank ? rank : INT_MAX, {}, &Tier::lastRank);
    Prize prize{.rank = rank,
                .gift = numbers::Text(std::end(Tiers) - &tier) + "级黄昏礼包",
                .exp = role.maxExp * (role.level >= LessExpFrom ? 0.1 : 1),
                .killed = KilledOn(wb, me.now - DateTime::Day)};
    // Rank 15 at level 240 gives 35 * 4347 * 4.9e7, about 7.46e12, and a fifth more after a kill.
    prize.gold = (rank ? tier.factor : 0) * LevelFactor(role.level) * GoldUnit * (prize.killed ? KillBonus : 1);
    if (role.log->bossCopy3 == "1")
        prize.extras = {{"神器の碎片", tier.shards},
                        {"vip积分卡", tier.cards},
                        {"青椒肉丝", tier.dishes},
                        {"神壕礼包", tier.packs},
                        {"龙珠盲盒", 1}};
    return prize;
}

std::string Claim(const WorldBoss& wb, const Entrant& me) {
    Player& role = me.role;
    Prize prize = PrizeOf(wb, me);
    std::string words = PrizeText(prize, wb, role);
    Trade trade = GiftOf(prize.extras);
    trade.Give(prize.gift, 1);
    // Comes on top of the gift for the rank. Ranks 201 to 300 have the same gift there, so they
    // get two.
    if (prize.killed)
        trade.Give(KillGift, 1);
    trade.Give(Currency::Gold, prize.gold);
    // Nothing has been noted in the role yet, so after a failure the prize can still be claimed.
    if (!trade.Settle(-1))
        return "";
    std::string closed = duel::LastWinKey(wb.numberOfWIN);
    // Keeps the part of the key behind the underscore: "12_30" adds "30" after the day. A key
    // without one is added whole, as npos + 1 is 0.
    role.log->ol += DayMark() + closed.substr(closed.find('_') + 1);
    shared_claims::Note(role.overloadWin, LastBossMark(wb, me));
    role.activity.overloadreward = false;
    if (!prize.extras.empty())
        role.log->bossCopy3 = "2";
    // Only after all is noted, since a level that the experience brings saves the game.
    role.AddExp(prize.exp, -1);
    return words;
}

}
