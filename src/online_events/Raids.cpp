/*
 * Holds the rules of the raids, working on a TeamBoss record that the caller reads and writes.
 * NewRaid makes a raid that isn't in the record yet; ApplyAttack puts it there together with its
 * first hit. The role's save keeps the captain's id and the opening time through SetOwnRaid, and
 * OwnRaid finds the raid again by them. GetReward follows that link and either pays, takes the
 * role out or tells how the raid stands. As captain and time are a raid's identity, neither may
 * change once it is opened.
 */
#include "online_events/Raids.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/RecordCode.h"
#include "model/GameConfig.h"
#include "model/Gates.h"
#include "model/NumberFormat.h"
#include "model/SharedLimits.h"
#include "model/World.h"

namespace raids {

RECORD_CODE(Captain)
RECORD_CODE(PlayerHit)
RECORD_CODE(BOSSItem)
RECORD_CODE(TeamBoss)

namespace {

// The position in this table is what a record stores as a raid's id, and the levels are computed
// from it, too. Inserting or reordering rows would therefore turn stored raids into others.
constexpr Difficulty Table[] = {
    {"#808a87", "月色森林", "破颅者", "铁角蛮牛", 6, 1e16, 10, 300, 20, 1},
    {"#808a87", "冰雪神殿", "黑翼吞噬者", "玄冰蝠王", 12, 1.1e17, 13, 330, 25, 1},
    {"#808a87", "暮色峡谷", "日落镰刀", "赤臂螳螂", 24, 3.2e17, 16, 360, 30, 1},
    {"#1e90ff", "逆风平原", "暮色游侠", "独眼苍狼", 48, 8.3e17, 19, 390, 35, 1},
    {"#1e90ff", "龙牙部落", "逐风者", "裂云金雕", 60, 1.24e18, 22, 420, 40, 2},
    {"#1e90ff", "熔火天坑", "冰霜之翼", "寒焰冥凤", 72, 2.05e18, 27, 470, 47, 2},
    {"#ff00ff", "水晶溪谷", "死灵骑士", "无头鬼将", 100, 3.36e18, 32, 520, 54, 2},
    {"#FF6103", "葬神沙漠", "冰霜战歌", "白骨巫王", 180, 5.37e18, 37, 570, 61, 2},
    {"#ff0000", "离火沙漠", "霜之剑刃", "断岳剑魔", 240, 8.68e18, 42, 620, 68, 3},
    {"#ee0099", "暴戾军团", "毁灭深渊", "吞天魔龙", 300, 1.399e19, 50, 670, 80, 3},
};
constexpr double HoursOpen = 24;
constexpr auto NoRaid = "1"; // in `bossCopy2`, in place of a captain's id

// The raid's difficulty; none for a number that our game never writes, though another program might.
const Difficulty* DifficultyOf(const BOSSItem& raid) {
    return raid.id >= 0 && raid.id < std::ssize(Table) ? &Table[raid.id] : nullptr;
}

bool WholeDaysApart(const std::string& one, const std::string& other) {
    // Only exact multiples of a day pass: 48 hours apart does, 48 hours and a minute doesn't.
    return (DateTime::ParseOrZero(one) - DateTime::ParseOrZero(other)) % DateTime::Day == 0;
}

// Doesn't touch bcCount, so leaving costs no try.
void Leave(Player& role, const char* why) {
    SetOwnRaid(*role.log, nullptr);
    Game().ShowTip(why);
    Game().SaveGame(false);
}

// Takes the role out of a raid with too few hitters. When the raid is cleared, the player is asked first: he still gets
// the reward if others join, but not if he leaves.
void LeaveForLackOfHitters(Player& role, const BOSSItem& raid) {
    // The callback keeps hold of the role alone and needs nothing from the raid when the player
    // answers.
    auto leave = [&role] { Leave(role, "副本参与人数过少，无法获得奖励，可以重新开启副本，奖励次数不会消耗"); };
    if (!raid.IsCleared())
        return leave();
    Game().Confirm("副本已经通关，再有<color=red>" + numbers::Text(raid.HittersLacking()) +
                       "</color>人加入就可以领取奖励\n现在退出队伍则没有奖励",
                   leave, "退出队伍");
}

void Pay(Player& role, const BOSSItem& raid) {
    Rewards prize = DifficultyOf(raid) ? DifficultyOf(raid)->Prize() : Rewards();
    // If the prize can't be settled, the role keeps its raid and can claim again.
    if (!GiftOf(prize).Settle(1))
        return;
    SetOwnRaid(*role.log, nullptr);
    // The prize has been handed out by now, so a role without tries is paid as well; the count
    // just never falls below 0.
    if (role.log->bcCount > 0)
        role.log->bcCount--;
    else
        Game().ShowRollTip(NoTriesLeft);
    Game().ShowTipALL("在队长 <color=red>" + Untagged(raid.captain.masterNick) +
                      "</color> 的带领下，成功战胜了\n <color=blue>" + DifficultyText(raid) + "</color> \n获得\n" +
                      RewardsText(prize, " \n"));
    Game().SaveGame(true);
}

}

int BOSSItem::HittersLacking() const {
    // With a minPeople of 3 and two hitters, one is lacking. The test version pays with any
    // number.
    return Game().TestVersion() || minPeople <= std::ssize(lsp) ? 0 : minPeople - static_cast<int>(lsp.size());
}

bool BOSSItem::WasHitBy(const Entrant& me) const {
    return Has(lsp, numbers::Text(me.id), &PlayerHit::id);
}

double BOSSItem::HoursLeft(DateTime now) const {
    return HoursOpen - static_cast<double>(now - DateTime::ParseOrZero(cTime)) / DateTime::Hour;
}

const BOSSItem* TeamBoss::Find(const BOSSItem& raid) const {
    auto found = std::ranges::find_if(boss, [&](const BOSSItem& listed) { return listed.IsSameRaidAs(raid); });
    return found == boss.end() ? nullptr : &*found;
}

std::string Difficulty::Text() const {
    // The place in the table gives the level, the third row being 30. This works only on an
    // element of Table itself; a copy would have no valid distance to it.
    return std::string("<color=") + colour + ">" + numbers::Text((this - Table + 1) * 10) + "级 <" + region + ">" +
           title + "の" + boss + "</color>";
}

Rewards Difficulty::Prize() const {
    return {{"神器の碎片", shards}, {"vip积分卡", cards}, {"青椒肉丝", dishes}, {"神壕礼包", packs}};
}

std::span<const Difficulty> Difficulties() {
    return Table;
}

std::string DifficultyText(const BOSSItem& raid) {
    return DifficultyOf(raid) ? DifficultyOf(raid)->Text() : Untagged(raid.nickname);
}

// ---- belonging to a raid

void SetOwnRaid(LogSetting& log, const BOSSItem* raid) {
    // Both are always set together, since OwnRaid compares the pair.
    log.bossCopy2 = raid ? raid->captain.id : NoRaid;
    log.raidTime = raid ? raid->cTime : "";
}

const BOSSItem* OwnRaid(const TeamBoss& record, const Entrant& me) {
    const LogSetting& log = *me.role.log;
    if (log.bossCopy2 == NoRaid)
        return nullptr;
    // An exact match of the time wins at once. Failing that, a save with a time gets the first
    // raid that is whole days off, and a save without one gets the last raid of that captain that
    // the role has hit. The result points into the record and holds only while its list is
    // unchanged.
    const BOSSItem* own = nullptr;
    for (const BOSSItem& raid : record.boss) {
        if (raid.captain.id != log.bossCopy2 || !raid.WasHitBy(me))
            continue;
        // Anybody can open another raid in the captain's name, so the time must match, too.
        if (raid.cTime == log.raidTime)
            return &raid;
        // A server whose clock was ahead moves its raids by whole days. Older saves hold no time.
        if (log.raidTime.empty() || (!own && WholeDaysApart(raid.cTime, log.raidTime)))
            own = &raid;
    }
    return own;
}

std::string Progress(const BOSSItem& raid) {
    return "当前所属队伍\n<color=red>" + Untagged(raid.title) + "</color>\n" + DifficultyText(raid) + "\n副本进度为 " +
           ToPercent(std::max(raid.mIndex, 0.0F)) + "\n这是首领剩余的血量";
}

Standings Rank(const BOSSItem& raid, const Entrant& me) {
    Standings standings{.heading = Untagged(raid.title), .empty = "还没有人出手"};
    // The captain is recognised by the role's own id, but the viewer by the server's number, which
    // is what `id` holds in a hit.
    for (const PlayerHit& hitter : Ranked(raid.lsp, &PlayerHit::hit))
        standings.places.push_back({hitter.nick, hitter.di == raid.captain.id ? "队长" : "", ConvertNum2(hitter.hit),
                                    hitter.id == numbers::Text(me.id)});
    return standings;
}

// ---- the attack

Conditions AttackConditions(const Entrant& me) {
    return {LevelAtLeast(me, gates::Teams), SignIns(me, 17), CrediblePower(me)};
}

// `difficulty` must be a valid position in Table; it isn't checked here. The raid starts with full
// life and no hitters, and half of maxPeople is enough for payment: 6 gives 3.
BOSSItem NewRaid(int difficulty, const Entrant& me) {
    BOSSItem raid;
    raid.nickname = Table[difficulty].Text();
    raid.id = difficulty;
    raid.title = me.role.nickName + "的队伍";
    raid.maxPeople = Table[difficulty].people;
    raid.minPeople = raid.maxPeople / 2;
    raid.captain.id = me.role.id;
    raid.captain.masterNick = me.role.nickName;
    raid.captain.ce = me.role.ce;
    raid.captain.area = me.area;
    raid.cTime = me.now.Format(LogSetting::timeformat);
    return raid;
}

std::string CreateRefusal(const TeamBoss& record, const BOSSItem& raid) {
    // Two raids with the same captain and time couldn't be told apart, so the second has to wait
    // until the formatted time differs.
    return record.Find(raid) ? "你刚刚创建过副本，请一分钟后再试" : "";
}

std::string JoinRefusal(const TeamBoss& record, const BOSSItem& raid, const Entrant& me) {
    const BOSSItem* fresh = record.Find(raid);
    // The role's save has to hold the captain's id and the time, so neither may be too long.
    if (!fresh || std::max(raid.captain.id.size(), raid.cTime.size()) > shared_limits::LongestName)
        return "副本已经不存在，无法加入";
    // A cleared raid that still lacks hitters stays open, because those who join now make the
    // payment possible.
    if (fresh->IsClosed())
        return "副本已经通关，无法加入1";
    if (fresh->HoursLeft(me.now) < 0)
        return "副本创建已经超出24小时，无法参与";
    if (fresh->WasHitBy(me))
        return HitAlready;
    return fresh->error && !GameConfig::EditorVersion() ? InMaintenance : "";
}

Foe GetMonster(const BOSSItem& raid) {
    // An unknown difficulty is fought as the first one. This has to be a reference into Table, as
    // the level below comes from its position there.
    const Difficulty& difficulty = DifficultyOf(raid) ? *DifficultyOf(raid) : Table[0];
    return {.name = difficulty.boss,
            .introduce = Untagged(raid.title) + "\n伤害计算方式：\n攻击*（暴伤*0.001）*最终伤害",
            .level = static_cast<int>(&difficulty - Table + 1) * 1000,
            .maxLife = difficulty.life,
            .life = difficulty.life * std::max(raid.mIndex, 0.0F)};
}

double Blow(const Player& role, float roll) {
    constexpr double CritWeight = 0.001;
    // With a roll of 1, attack2 of 1,000, critTime of 2,500 and finalHit of 2, the blow is 1,000 *
    // 2.5 * 2 = 5,000.
    return static_cast<double>(roll) * role.attack2 * (role.critTime * CritWeight) * role.finalHit;
}

Assault Fight(const Player& role, const Foe& boss) {
    auto blow = [&] { return Blow(role, Random::Real(0.9F, 1.1F)); };
    return TradeBlows(role, boss, blow, "来啊！再与我战30回合！");
}

void ApplyAttack(TeamBoss& record, const BOSSItem& raid, const Entrant& me, double damage) {
    auto found = std::ranges::find_if(record.boss, [&](const BOSSItem& listed) { return listed.IsSameRaidAs(raid); });
    // The raid as the record has it by now.
    BOSSItem& stored = found != record.boss.end() ? *found : record.boss.emplace_back(raid);
    // Has to be asked before mIndex changes, so that `kill` names the one whose attack cleared the
    // raid and not somebody who joined later.
    bool clearedBefore = stored.IsCleared();
    // Each attack also repeats all earlier hits on the boss.
    Foe boss = GetMonster(stored);
    // For a boss of 1e16 at a share of 0.5, a hit of 5e14 after earlier hits of 1e15 and 2e15
    // leaves 5e15 - 5e14 - 3e15 = 1.5e15, a share of 0.15. The new hit is added to `lsp` only
    // afterwards, or it would count twice.
    double life = boss.life - damage;
    for (const PlayerHit& earlier : stored.lsp)
        life -= earlier.hit;
    stored.mIndex = numbers::ToFloat(life / boss.maxLife);

    PlayerHit& own = stored.lsp.emplace_back();
    own.id = numbers::Text(me.id);
    own.di = me.role.id;
    own.hit = numbers::ToFloat(damage);
    own.nick = me.role.nickName;
    if (stored.IsCleared() && !clearedBefore)
        stored.kill = me.role.id + "+" + numbers::Text(me.role.ce);
}

void GetReward(const TeamBoss& record, const Entrant& me) {
    const BOSSItem* raid = OwnRaid(record, me);
    if (!raid)
        return Game().ShowTipALL("没有可领取的奖励，挑战副本成功后可在此领取奖励，每周三次，每周日签到重置");
    // Time is checked first: once the raid has run out, nobody is paid, even if the boss fell in
    // time.
    if (raid->HoursLeft(me.now) < 0)
        return Leave(me.role, "副本创建已经超出24小时，已自动退出");
    if (raid->HittersLacking() > 0)
        return LeaveForLackOfHitters(me.role, *raid);
    // Enough have joined by now, so only a boss that is still alive can delay the payment.
    if (raid->mIndex > 0)
        return Game().ShowTip(Progress(*raid));
    Pay(me.role, *raid);
}

}
