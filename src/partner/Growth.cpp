/*
 * Rebuilds the partner's battle values from its equipment, level, job and memberships, and books
 * gains and losses of experience and K coins. A rebuild starts afresh: pieces and gems are summed,
 * points are turned into values, percentages are applied, and the power is taken from the result.
 * Enough experience raises the level, which hands out gifts, rebuilds the values and tells the
 * player what is new.
 */
#include "partner/Growth.h"
#include "engine/Strings.h"
#include "partner/Pieces.h"
#include "partner/Standing.h"
#include "partner/Words.h"

namespace partner {
namespace {

constexpr int MainSlots = 8;
constexpr int PointsAtBirth = 9;
constexpr float UsualDropChance = 500;
constexpr int UsualSeclusionMinutes = 600;
constexpr float PowerExponent = 0.61F;

// A gem's id contains the code of its kind.
constexpr std::pair<const char*, float PlayerCopy::*> GemKinds[] = {{"901", &PlayerCopy::attack},
                                                                    {"902", &PlayerCopy::defence},
                                                                    {"903", &PlayerCopy::maxHp},
                                                                    {"907", &PlayerCopy::allPoint}};

// The enhancement factor multiplies the base values alone: a base attack of 100 at factor 1.5 and
// an attack of 20 add 150 + 20 = 170. Values below 0 count as 0.
void AddPiece(PlayerCopy& pc, const Equipment2& piece, float enhancement) {
    auto add = [](float& sum, float value) { sum += std::max(value, 0.F); };
    add(pc.attack, enhancement * piece.baseAttack);
    add(pc.defence, enhancement * piece.baseDefence);
    add(pc.maxHp, enhancement * piece.baseHP);
    add(pc.attack, piece.attack);
    add(pc.defence, piece.defence);
    add(pc.maxHp, piece.maxHp);
    add(pc.attackPoint, piece.attackPoint);
    add(pc.defencePoint, piece.defencePoint);
    add(pc.hpPoint, piece.hpPoint);
    add(pc.allPoint, piece.allPoint);
    add(pc.moreSkill, piece.skillHit);
    add(pc.finalHit, piece.finalHit);
    add(pc.reduceHit, piece.reduce);
}

// An id counts for the first code that it contains: 90304 contains 903 and adds to life. An id
// without a code, such as that of an empty hole, adds nothing.
void AddGem(PlayerCopy& pc, const std::string& id, int value) {
    for (auto [code, sum] : GemKinds)
        if (Contains(id, code)) {
            pc.*sum += static_cast<float>(value);
            return;
        }
}

void SumUpWorn(Partner& p) {
    PlayerCopy& pc = p.pc;
    // What is summed below must be reset first, or every call would add the same pieces again.
    // Sums start at 0 and factors at 1.
    pc.attack = pc.defence = pc.maxHp = pc.reduceHit = 0;
    pc.attackPoint = pc.defencePoint = pc.hpPoint = pc.allPoint = 0;
    pc.moreExp = pc.moreSkill = pc.finalHit = 1;
    for (std::size_t slot = 0; slot < std::size(Slots); slot++) {
        AddPiece(pc, *pc.equipList[slot], NearestRow(p.tables.ratelist, pc.strongList[slot]).factor);
        for (int hole = 1; hole <= GemStone2::Sockets; hole++)
            AddGem(pc, pc.gemList[slot].Id(hole), pc.gemList[slot].Att(hole));
    }
}

// Each step of quality is worth 10%: quality 3 gives a Warrior 1.3 times the defence, and a
// DragonSpeaker 1 + 0.3 * 0.8 = 1.24 times all three values. Any other job leaves them as they
// are.
void ApplyJob(PlayerCopy& pc) {
    constexpr float DragonShare = 0.8F;
    float bonus = static_cast<float>(pc.jobQuality) * 0.1F;
    if (pc.jobs == DragonSpeaker)
        for (float* value : {&pc.attack, &pc.defence, &pc.maxHp})
            *value *= 1 + bonus * DragonShare;
    else if (pc.jobs == Mage)
        pc.attack *= 1 + bonus;
    else if (pc.jobs == Warrior)
        pc.defence *= 1 + bonus;
    else if (pc.jobs == Knight)
        pc.maxHp *= 1 + bonus;
}

constexpr auto Welcome =
    "<color=red><size=28>放置游戏，主要是打怪升级爆装备，游戏略肝，起步5-7天，慢热游戏，一个月也未必能玩好，"
    "做好心理准备。让所有人玩好，让大佬们割草，游戏更新可能会慢，但是不会断，敬请期待。"
    "现在可以前往洞府修炼，开始您的修行之旅。</size></color>";
constexpr auto AdvanceNews = "现在可以转职，之后每50级都可以转职1次，转职可增加大量角色属性，"
                             "龙语者消耗的转职凭证是其他职业的3倍。点击洞府》职业进阶";
constexpr std::pair<int, const char*> News[] = {
    {15, "宝石功能已经开启，可以在已经穿戴的装备上面镶嵌宝石获取其强大的属性\n点击装备》宝石"},
    {25, "老夫看你骨骼清奇，天赋异禀，实乃百年难遇的旷世奇才，假以时日，定能雄霸武林！"
         "我这里有一本<color=purple>狂风剑法</color>在洞府》灵石商店可以低价买到。"},
    {LevelForTreasure, "法宝可以通过不断修炼进化成为更加强大的法宝，甚至可以达到封神榜的级别"},
    {80, "现在可以对装备进行强化，使其变得更加强大\n点击装备》强化"},
    {100, "现在可以进行职业选择，点击背包》道具》转职凭证"},
    {180, "现在可以重铸装备，重铸后装备的等级会比角色等级高一个等级，点击背包》装备》重铸"},
    {201, "现在可以升星装备，使用升星石可以提升装备的品质，但是不会继承到其他装备。点击角色》装备》升星"},
};

struct Gift {
    int level;
    const char* id;
    int count;
};
constexpr Gift Gifts[] = {{15, ids::AttackGem, 1},
                          {15, ids::DefenceGem, 1},
                          {15, ids::LifeGem, 1},
                          {80, ids::StrengthenStone, 8},
                          {100, ids::JobVoucher, 1}};

// What the player is told about the features that a level opens; "" for most levels.
std::string NewsOf(int level) {
    auto loud = [](const std::string& text) { return Red("<size=32>" + text + "</size>"); };
    if (level == LevelForHome)
        return Welcome;
    // Covers 150, 200 and so on up to 500. None of these is in News, so the test hides no entry
    // there.
    if (level >= 150 && level <= 500 && level % 50 == 0)
        return loud(AdvanceNews);
    for (auto [at, news] : News)
        if (at == level)
            return loud(news);
    return "";
}

void LevelUp(Partner& p) {
    PlayerCopy& pc = p.pc;
    // Read before the level goes up, so this is the row of the level just completed. UpdateATT
    // reaches the same row later with level - 1.
    pc.levelAttack = pc.levelDefence = pc.levelHP = NearestRow(p.tables.explist, pc.level).points;
    // Must come before UpdateATT, which replaces maxExp with what the new level needs.
    pc.exp -= pc.maxExp;
    pc.level++;
    // Grows by the number of the new level: going from 1 to 3 adds 2 + 3 = 5.
    pc.lvv += pc.level;
    for (const Gift& gift : Gifts)
        if (gift.level == pc.level)
            p.bag.AddItem(gift.id, gift.count);
    if (pc.level >= LevelForTreasure && pc.equipList[TreasureSlot]->area.empty()) // the developer's panel skips levels
        pc.equipList[TreasureSlot] = CreatArtifact(p);
    p.StampBirth();
    UpdateATT(p);
    p.uploadDue = true;
    p.world.Cheer(Red("恭喜你升到 " + Text(pc.level) + " 级"), NewsOf(pc.level));
}

}

void UpdateATT(Partner& p) {
    PlayerCopy& pc = p.pc;
    SumUpWorn(p);
    // The points of the level must be in allPoint before the next lines turn it into values.
    pc.allPoint += static_cast<float>(NearestRow(p.tables.explist, pc.level - 1).points + PointsAtBirth);
    // With an allPoint of 50, an hpPoint of 5 and no other points, life gains 550, attack 100 and
    // defence 50.
    pc.maxHp += (pc.allPoint + pc.hpPoint) * 10;
    pc.attack += (pc.allPoint + pc.attackPoint) * 2;
    pc.defence += pc.allPoint + pc.defencePoint;

    const Membership& membership = MembershipOf(pc.vip);
    const Sponsorship& sponsorship = SponsorshipOf(p.role);
    const StrengthenRow& resonance = NearestRow(p.tables.ratelist, GetStrongMin(pc));
    // The shares are added, not multiplied: 0.1, 0.2 and 0.3 make a factor of 1.6. Life also gets
    // the resonance's share, and the job's factor then multiplies the result.
    float bonus = NearestRow(p.tables.joblist, pc.joblv).bonus + membership.values + sponsorship.values + 1;
    pc.moreExp += resonance.exp;
    pc.attack *= bonus;
    pc.defence *= bonus;
    pc.maxHp *= bonus + resonance.life;
    ApplyJob(pc);

    // A dropFactor of 1 and a drop of 0.5 give 1.5 * 500 = 750.
    pc.log.drop = numbers::ToInt((sponsorship.dropFactor + membership.drop) * UsualDropChance);
    // Membership hours are turned into minutes: 2 hours make 600 + 120 = 720.
    pc.log.maxClosed2 = UsualSeclusionMinutes + membership.hours * 60;
    pc.maxExp = NearestRow(p.tables.explist, pc.level).exp;
    pc.CE3 = CombatPower(pc.attack, pc.defence, pc.maxHp);
}

float CombatPower(float attack, float defence, float life) {
    // With an exponent below 1, each value counts for less the higher it gets: twice the attack
    // gives about 1.53 times its share. No value may be negative, since std::pow would return NaN.
    return std::pow(attack, PowerExponent) + std::pow(defence, PowerExponent) + std::pow(life, PowerExponent);
}

int GetStrongMin(const PlayerCopy& pc) {
    // One slot at 0 makes the result 0, however high the others are. strongList must hold at least
    // eight entries.
    return *std::min_element(pc.strongList.begin(), pc.strongList.begin() + MainSlots);
}

float AddExp(Partner& p, float count) {
    PlayerCopy& pc = p.pc;
    // The bonus applies to gains alone. Losses go unchanged into reduceexp, as negative amounts.
    if (count > 0)
        count *= pc.moreExp;
    (count > 0 ? pc.log.allexp : pc.log.reduceexp) += count;
    pc.exp += count;
    pc.maxExp = NearestRow(p.tables.explist, pc.level).exp;
    // With 250 experience and a need of 100, one level is gained and 150 stay. Without a row for
    // the next level, the level stays and experience keeps adding up.
    if (pc.exp >= pc.maxExp && RowAt(p.tables.explist, pc.level + 1))
        LevelUp(p);
    return count;
}

// The sign picks the total: spending 500 adds -500 to reducelingshi.
float AddLingshi(PlayerCopy& pc, float count) {
    (count > 0 ? pc.log.alllingshi : pc.log.reducelingshi) += count;
    pc.lingshi += count;
    return count;
}

}
