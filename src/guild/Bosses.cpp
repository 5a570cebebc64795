/*
 * Runs a guild boss from its opening to its kill. OpenBoss sets the level, the deadline and full
 * life, and clears the members' counters. FightBoss plays one member's rounds, then EndFight
 * recomputes the life left from all hits and records a kill. The state sits in the guild: copyLV
 * is the level, mIndex the share of life left, and `next` both the deadline and the time of the
 * next opening. OpenBoss asks for its own refusal; FightBoss leaves that to the caller.
 */
#include "guild/Bosses.h"
#include "engine/Numbers.h"
#include "guild/Posts.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>

namespace {
constexpr float GoldPerLife = 5;
constexpr int FirstSmoothed = 1169, LastSmoothed = 1206; // the ramp up to the last leap

float BaseLife(int level) {
    float above = static_cast<float>(std::max(level - 80, 0));
    float growth = level < 400 ? 0.02f : 0.035f + static_cast<float>(level - 400) * 0.0001f;
    return (1 + growth * above) * 3e10f;
}

// The boss's life at levels with a fixed one; none at others. It smooths the leaps from level 700 on.
std::optional<float> FixedLife(int level) {
    constexpr float From700To900[][9] = {
        {2.63e18f, 2.99e18f, 3.36e18f, 3.72e18f, 4.09e18f, 4.46e18f, 4.82e18f, 5.19e18f, 5.55e18f},
        {1.042e19f, 1.112e19f, 1.183e19f, 1.253e19f, 1.324e19f, 1.395e19f, 1.465e19f, 1.536e19f, 1.606e19f},
        {2.744e19f, 2.895e19f, 3.045e19f, 3.196e19f, 3.347e19f, 3.497e19f, 3.648e19f, 3.799e19f, 3.95e19f}};
    // Only the first nine levels of each hundred are fixed: 708 reads the last entry of its row,
    // 709 falls through to the formula.
    if (level >= 700 && level < 1000 && level % 100 < 9)
        return From700To900[level / 100 - 7][level % 100];
    if (level >= FirstSmoothed && level <= LastSmoothed)
        return numbers::ToFloat(1.15e20 + (level - FirstSmoothed) * 1e19);
    return std::nullopt;
}

void RecordKill(Gang& gang, const std::string& killerId, DateTime now) {
    // Make the key before push_back, as it holds the number of earlier wins.
    std::string win = duel::WinKey(gang.numberOfWIN.size(), BossLevel(gang));
    gang.lw += duel::KillMark(killerId, now);
    gang.gangGoldCurrent += GoldPerLife * BossLife(BossLevel(gang));
    gang.numberOfWIN.push_back(win);
    gang.loger.push_back(now.Format(LogSetting::timeformat) + "-" + win + "=" + killerId);
    gang.mIndex = gang.oldhp = 0;
    // Drop the previous snapshot before packing, or each would contain the one before it and the
    // record would grow with every kill.
    gang.old.clear();
    gang.old = Pack(gang);
}

// The log's last line on the member's damage. After 神罚 its share refers to the life of the boss that the kill counts
// as.
std::string DamageSummary(const Gang& gang, const GangGroup& member) {
    return duel::DamageSummary(ConvertNum2(member.dayHit),
                               static_cast<double>(member.dayHit) / BossLife(BossLevel(gang)));
}

std::string Wrath(double life) {
    return "\n\n<color=purple><size=31>恭喜你触发神罚机制，BOSS血量-" + ConvertNum2(life) +
           "\nBOSS在开启后的第6天没有击败则会触发神罚之力，使BOSS暴毙，等级为历史记录中击败过的最高等级</size></color>";
}

// Sets the boss's life by all members' hits, and closes the log.
void EndFight(Gang& gang, const GangGroup& member, DateTime now, FightLog& fightLog) {
    double maxLife = BossLife(BossLevel(gang));
    bool overdue = now >= DateTime::ParseOrZero(gang.next); // 神罚 strikes it down
    // With a life of 100 and hits of 75 the share left is 0.25. It is rebuilt from hits, so drains
    // within a fight leave no trace in it.
    gang.mIndex = numbers::ToFloat((maxLife - AllHits(gang)) / maxLife);
    if (gang.mIndex > 0 && !overdue)
        return fightLog.log.push_back(DamageSummary(gang, member));
    // Set the level after maxLife is taken, which Wrath reports, and before RecordKill, whose key
    // and gold depend on it.
    if (overdue)
        gang.copyLV = HighestWin(gang);
    RecordKill(gang, member.id, now);
    // A kill is told as one blow.
    fightLog = {};
    fightLog.thiswin = true;
    fightLog.Tell("你赢了这场战斗" + DamageSummary(gang, member) + (overdue ? Wrath(maxLife) : ""),
                  {Fighter::Enemy, 0, overdue ? maxLife : member.dayHit, FightLog::Blow::Crit});
}
}

int BossLevel(const Gang& gang) {
    return std::clamp(gang.copyLV, 1, HighestBoss);
}

float BossLife(int level) {
    struct Band {
        int from;
        float first, second; // both multiply; as one float they would give another last digit
    };
    constexpr Band Bands[] = {{900, 5.67f, 4.04f}, {800, 4.86f, 3.12f}, {700, 3.61f, 2.56f}, {660, 2.33f, 1.61f},
                              {600, 2.33f, 1},     {500, 1.61f, 1},     {201, 1, 1},         {0, 0.5f, 1}};
    if (auto fixed = FixedLife(level))
        return *fixed;
    // The bands must stay sorted downwards, with 0 last, so that every level from BossLevel finds
    // one.
    const Band& band = *std::ranges::find_if(Bands, [=](const Band& band) { return level >= band.from; });
    // At level 100 this is 1.4 * 3e10 = 4.2e10, times 10000, times 0.5, so 2.1e14.
    float life = BaseLife(level) * static_cast<float>(level * level) * band.first * band.second;
    return level > LastSmoothed ? life * 3.84f : life;
}

std::string BossName(int level, bool newYear) {
    constexpr const char* Names[] = {"zuv长老-厉千魔", "zuv长老-阴九幽", "zuv长老-屠万劫", "zuv帮主-独孤煞"};
    return newYear ? "夕" : Names[level % 4];
}

std::string BossPortrait(int level, bool newYear) {
    std::string name = BossName(level, newYear);
    // Takes the name's last character, such as 魔 for level 120, by the byte length of 夕; the names
    // must end in a character of that length.
    return "Brush/" + name.substr(name.size() - std::string_view("夕").size());
}

double AllHits(const Gang& gang) {
    double hits = 0;
    for (const GangGroup& member : gang.gangNumberList)
        hits += std::max(member.cycleHit, 0.f);
    return hits;
}

int LevelOfWin(std::string_view win) {
    return std::clamp(numbers::ParseInt(win.substr(win.find('_') + 1)), 1, HighestBoss);
}

// The level that was opened doesn't count, or opening the highest boss and waiting for 神罚 would fill the treasury.
int HighestWin(const Gang& gang) {
    int highest = 1;
    for (const std::string& win : gang.numberOfWIN)
        highest = std::max(highest, LevelOfWin(win));
    return highest;
}

std::string OpenBossRefusal(const Gang& gang, const std::string& id, DateTime now) {
    if (!IsMaster(gang, id))
        return "没有权限使用此功能";
    if (DateTime day = DateTime::ParseOrZero(gang.next).Midnight(); day > now)
        return "帮派boss每五天可开启一次，下次开启时间为\n" + day.Format("yyyy-MM-dd");
    return gang.mIndex > 0 ? "帮派boss还没有击退" : "";
}

std::string OpenBoss(Gang& gang, int level, const std::string& masterId, DateTime now) {
    if (std::string refusal = OpenBossRefusal(gang, masterId, now); !refusal.empty())
        return refusal;
    // Stored as given; BossLevel bounds it when it is read.
    gang.copyLV = level;
    gang.next = (now.Midnight() + GuildBossInterval).Format(LogSetting::timeformat);
    gang.mIndex = 1;
    gang.openBoss.push_back(masterId + "_" + numbers::Text(level));
    // From here on the last boss's hits and rounds remain only in the snapshot that RecordKill
    // stored.
    for (GangGroup& member : gang.gangNumberList) {
        member.cycleHit = member.dayHit = 0;
        member.cycleCount = member.dayCount = 0;
        // A day long past keeps HasFoughtToday from turning away members who fought earlier today.
        member.aAttack = "2019/5/21 0:00:00";
    }
    return "";
}

bool HasFoughtToday(const GangGroup& member, DateTime now) {
    // Compares days, not hours: a fight at 23:50 doesn't block one at 00:10.
    return member.LastAttack().Midnight() == now.Midnight() && !GameConfig::EditorVersion();
}

std::string FightBossRefusal(const Gang& gang, const Player& role, DateTime now) {
    const auto& signIns = role.log->signlist;
    const GangGroup* member = gang.Member(role.id);
    if (gang.mIndex <= 0)
        return duel::TooLate;
    if (!member)
        return "帮派数据错误，请退出帮派重新加入2";
    if (HasFoughtToday(*member, now))
        return duel::NoMoreToday;
    // A battleGang of 0 still allows a fight; RoleTallies::AddTo takes one off afterwards.
    if (role.log->battleGang < 0 || signIns.empty() || now - DateTime::ParseOrZero(signIns.back()) > 2 * DateTime::Day)
        return "签到之后才可以参与攻打\n签到当天和第二天各可以打1次";
    if (DateTime end = DateTime::ParseOrZero(gang.ncd) + GuildBossInterval; now < end)
        return "本帮正在休整，" + end.Format(LogSetting::timeformat) + "才可以进行此操作";
    return "";
}

BossFight FightBoss(Gang& gang, const Player& role, DateTime now, Random::Source& dice, bool newYear) {
    // Call this only when FightBossRefusal returned "" for the role, which proves that the entry
    // exists.
    GangGroup& member = *gang.Member(role.id);
    member.UpdateGroup(role);
    // dayHit starts afresh so that the summary covers this fight alone, while cycleHit goes on
    // adding up against the boss.
    member.dayHit = 0;
    member.dayCount = 0;
    member.aAttack = now.Format(LogSetting::timeformat);

    BossRounds rounds(gang, member, role, dice, newYear);
    rounds.Fight();
    // Take the level and the starting life before EndFight, which may change copyLV and mIndex.
    BossFight fight{BossLevel(gang), double{BossLife(BossLevel(gang))} * gang.mIndex, std::move(rounds.fightLog),
                    rounds.tallies};
    EndFight(gang, member, now, fight.fightLog);
    // Must follow EndFight, which sets thiswin when the fight ended in a kill.
    fight.tallies.lastOv = fight.fightLog.thiswin;
    return fight;
}

void BossFight::Settle(Player& role) const {
    tallies.AddTo(role);
}
