#pragma once
#include "engine/Random.h"
#include "guild/Gang.h"

// What the guild's boss and the twilight boss have in common. Both sides roll for a skill in each round; which roll
// brings which, and how hard it hits, is each boss's own.
namespace duel {

// The rolls of the two rare skills, on either side: 天罚 and the sword arts.
inline constexpr int Punishment = 1, Swords = 66;

// ---- the role's skills

// Counts one more strike since each rare skill in the fighter's entry. After enough of them the skill comes for sure.
void CountSinceRareSkills(GangGroup& fighter);
bool AreSwordsDue(const GangGroup& fighter);

struct SwordArt {
    bool heavy;  // 独孤九剑; else 仙法·基本剑术
    double cost; // in life
};
// Decides which of the two sword arts comes, and takes its cost from the fighter's life, but never the last of it.
SwordArt DrawSwords(Random::Source& dice, GangGroup& fighter, double& life, double maxLife);

// The factor of 越战越勇 when the share `left` of the boss's life remains; `early` while that is most of it.
double FrenzyFactor(double left, double early);

// The boss's weakness. While it lasts, strikes at the boss do triple damage.
class Weakness {
public:
    void Add(int strikes) { left += strikes; }
    void End() { left = 0; }
    // Raises a strike's damage while the weakness lasts, and returns the mark behind that strike's line.
    std::string Exploit(double& damage);

private:
    int left = 0;
};

// ---- the boss's skills

// The damage of the boss's 天罚, which never defeats the role.
double PunishmentDamage(double life, double maxLife);

// ---- words

inline constexpr auto RoleParalysed = "角色被麻痹中，行动不能", BossParalysed = "怪物被麻痹中，行动不能",
                      RoleDodges = "你闪避了怪物的攻击", Purified = "怪物使用了高级净化，消除了所有的负面状态";
inline constexpr auto TooLate =
    "你来晚了\nBOSS已经被击败\n出现这种情况的原因如下\n网络延迟，其他玩家也正在参与\n长时间没有刷新页面";
inline constexpr auto NoMoreToday = "攻打次数已经上限，请明日再来";
std::string WeaknessText(int rounds);
// The log's last line: the damage as it is written, and what share of the boss's life that is.
std::string DamageSummary(const std::string& damage, double share);

// ---- how a record keeps a kill

std::string WinKey(std::size_t winsBefore, int boss); // "3_120"
// The key of the last win; "" before the first. It is rebuilt, since the record may hold anything and the role stores
// it.
std::string LastWinKey(const std::vector<std::string>& wins);
std::string KillMark(const std::string& killerId, DateTime now); // "10007-1m5-"

}
