/*
 * Computes the fights of the immortal realm, reads their opponents from tables, and pays for wins
 * and for the daily sweep. RealmBattle fights a whole battle at once and returns its log.
 * FightRealmStage and FightRealmFloor run such a battle and then book a win through PayWin. The
 * lists of won levels in the role's `mo` connect the parts: they decide whether a win is a first
 * one, and ClearSoar later pays by their sizes. Lines and their materials come from one table,
 * which is addressed by numbers from 1.
 */
#include "battle/RealmFight.h"
#include "battle/Fight.h"
#include "battle/FightWords.h"
#include "battle/Formulas.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/Factors.h"
#include "model/Limits.h"
#include "model/LoadConfig.h"
#include "model/Nobility.h"
#include "model/NumberFormat.h"
#include "model/Rewards.h"
#include "model/Table.h"
#include "model/Tags.h"
#include "model/World.h"
#include <algorithm>

namespace {

constexpr const char* Moves[] = {"摩诃腿", "霓光神杀", "飞燕神雷", "碎星手", "冰锋隐",
                                 "紫雷破", "疯狂龙杀", "金蚕神指", "赤阳手", "蝴蝶解"};
constexpr int FirstRoundWithoutPunishment = 31;
constexpr int Source = 1;
constexpr auto Punishment = "天罚";

// The effects of the highest tiger-year buff that the role holds.
struct TigerYear {
    float damageDealt, damageTaken;
    int dodged; // rounds in which no blow lands on the role
};
TigerYear TigerOf(const MMOrpg& mo) {
    // The buffs don't add up: a role with both HN1 and HN3 gets the values of HN3 alone.
    if (mo.HN3 >= 1)
        return {1.35f, 0.9f, 5};
    if (mo.HN2 >= 1)
        return {1.2f, 0.95f, 3};
    if (mo.HN1 >= 1)
        return {1.1f, 0.98f, 1};
    return {1, 1, 0};
}

// The lines of body refining that count only in the realm's fights.
enum CountedRefining { WeakerAttack = 1, WeakerLife = 3, StrongerBlow = 4, Protection = 5 };

// One battle between the caller's own player and monster. It refers to both instead of copying
// them, so their life, and the monster's weakened attack, defence and maximum life, stay changed
// afterwards. A second fight against the same monster object would weaken it again.
class RealmBattle {
public:
    RealmBattle(Player& player, Monster& monster, int moves)
        : player(player), monster(monster), moves(moves), tiger(TigerOf(*player.mo)) {}

    // Runs the rounds until one side falls or they run out. The result is moved out of the member,
    // so a battle can be run only once.
    FightLog Run() {
        // The refining has to come before the life is filled, so that the monster starts at its
        // reduced maximum. At level 10 it keeps 95 % of its life and 97 % of its attack.
        monster.maxHp2 *= 1 - 0.005f * RefiningLevel(WeakerLife);
        monster.attack2 *= 1 - 0.003f * RefiningLevel(WeakerAttack);
        monster.hp = monster.maxHp2;
        player.hp = player.maxHp2;
        result.log.emplace_back();
        // Round 0 counts too, so a `soarCount` of 30 allows 31 rounds.
        for (roundNum = 0; roundNum <= player.mo->soarCount; roundNum++) {
            AttackEnemy();
            // Checked between the two attacks: a monster without life doesn't strike back, and the
            // role wins a round in which both might have fallen.
            if (monster.hp <= 0) {
                result.log.push_back(player.nickName + "对着" + monster.nickName +
                                     "使出了一招<color=green>基本剑术</color>");
                result.thiswin = true;
                return std::move(result);
            }
            AttackPlayer();
            if (player.hp < 1) {
                result.log.push_back(DefeatedBy(monster.nickName));
                return std::move(result);
            }
        }
        // Reached when the rounds run out. `thiswin` isn't set here, so that doesn't count as a
        // win.
        result.log.push_back(LastWord(monster.nickName));
        result.log.push_back(monster.nickName);
        return std::move(result);
    }

private:
    float RefiningLevel(CountedRefining line) const {
        const auto& lines = player.mo->LT;
        // The enumerator is the index into `LT`. A role whose list is too short for the line gets
        // level 0, which leaves the values it affects unchanged.
        return static_cast<std::size_t>(line) < lines.size() ? static_cast<float>(lines[line].lv) : 0;
    }

    void Tell(const std::string& line, FightLog::Blow blow) { result.Tell(RoundMark(roundNum) + line, blow); }

    std::string CurrentSkill() const {
        const auto& skills = player.mo->alreadySkill;
        // The five slots take turns, so round 7 uses slot 2. A slot that is empty or missing falls
        // back to 基本剑术.
        std::size_t slot = roundNum % 5;
        std::string name = slot < skills.size() && skills[slot] ? skills[slot]->nickName : "基本剑术";
        // From round 31 on, a skill with 天罚 in its name is replaced by 仙法·咸鱼跃击, which doubles the
        // damage instead of taking a part of the monster's life.
        bool spent = roundNum >= FirstRoundWithoutPunishment && Contains(name, Punishment);
        return spent ? "仙法·咸鱼跃击" : name;
    }

    void AttackEnemy() {
        std::string skill = CurrentSkill();
        float damage = BaseDamage(player.attack2, monster.defence2) * player.finalHit;
        // The damage is passed by reference and comes back changed. This has to happen before the
        // bonus below, which then also raises what the skill has added.
        std::string healing = Apply(skill, damage);
        // Blows with 天罚 get no bonus. For others the refining is added to the buff's factor: 1.35
        // and level 10 make 1.4.
        if (!Contains(skill, Punishment))
            damage *= tiger.damageDealt + 0.005f * RefiningLevel(StrongerBlow);
        monster.hp -= damage;
        // Told after the life is taken off, because the blow carries the life that is left, and
        // the view shows that.
        Tell(RoleStrikes(Red("<size=30>" + skill + "</size>"), InColor("green", ConvertRealmNum(damage))) + healing,
             {Fighter::Enemy, monster.hp, damage});
    }

    // Applies the skill's effect. Returns what the log says of a healing, or "".
    std::string Apply(const std::string& skill, float& damage) {
        // The skills are told apart by their full names. At 500 of 1,000 life, 仙法·真天罚 adds 120 and
        // 仙法·天罚 only 60, since the one goes by the maximum and the other by what is left.
        if (skill == "仙法·真天罚")
            damage += 0.12f * monster.maxHp2;
        else if (skill == "仙法·天罚")
            damage += 0.12f * monster.hp;
        else if (skill == "仙法·治疗术")
            return Heal(skill, 0.13f, damage, 0.3f);
        else if (skill == "仙法·圣疗术")
            return Heal(skill, 0.25f, damage, 0.6f);
        else if (skill == "仙法·咸鱼跃击")
            damage *= 2;
        else if (skill == "仙法·乾坤一掷") {
            // The damage of this blow is already computed, so the lower defence counts from the
            // next blow on. It lasts for the fight and adds up: two uses leave about 72 %.
            monster.defence2 *= 0.85f;
            damage *= 1.2f;
        } else if (skill == "仙法·越战越勇") {
            float left = monster.hp / monster.maxHp2;
            // The weaker the monster, the harder the blow: with half its life left the factor is
            // 2.5, with a fifth it is 4. Above 60 % it is a flat 1.1.
            damage *= left <= 0.6f ? (1 - left) * 5 : 1.1f;
        }
        return "";
    }

    // Healing is paid for with damage: 仙法·治疗术 restores 13 % of the maximum life, and the blow
    // keeps 30 % of its force.
    std::string Heal(const std::string& skill, float part, float& damage, float damageLeft) {
        float healed = part * player.maxHp2;
        player.hp += healed;
        damage *= damageLeft;
        return "\n<color=green>     你使用<color=purple><size=35>" + skill + "</size></color>恢复生命" +
               ConvertNum2(healed) + "点</color>";
    }

    void AttackPlayer() {
        // Rounds count from 0, so a value of 5 covers rounds 0 to 4.
        if (roundNum < tiger.dodged) {
            player.hp -= 1;
            return Tell("你闪避了怪物的攻击【<color=yellow>虎年BUFF100%闪避</color>】",
                        {Fighter::Role, player.hp, 0, FightLog::Blow::Miss});
        }
        // Here buff and refining are multiplied: 0.9 and level 50 give 0.9 * 0.9, or 81 % of the
        // damage.
        float damage =
            BaseDamage(monster.attack2, player.defence2) * tiger.damageTaken * (1 - 0.002f * RefiningLevel(Protection));
        player.hp -= damage;
        // The draw only picks a name and doesn't change the damage. With 20 moves, 0 to 9 name one
        // of the ten in the table and 10 to 19 read 普通攻击.
        int move = Random::Whole(0, moves - 1);
        std::string name = move < static_cast<int>(std::size(Moves))
                               ? "<color=black>" + std::string(Moves[move]) + "</color>"
                               : "普通攻击";
        Tell("怪物使用<color=blue>" + name + "</color>对你造成<color=black>" + ConvertRealmNum(damage) +
                 "</color>点伤害",
             {Fighter::Role, player.hp, damage});
    }

    Player& player;
    Monster& monster;
    int moves;
    TigerYear tiger;
    FightLog result;
    int roundNum = 0;
};

// The position gives a line its number, so the order matters to LineOf. The last value points to
// the member of MMOrpg with the levels won on that line, which lets the same code serve every
// line.
constexpr RealmLine Lines[] = {
    {"乱云涧", "神级宝石精华", 50, 20, "，", &MMOrpg::copy1}, {"抚仙湖", "神器の碎片", 500, 200, "，", &MMOrpg::copy2},
    {"盘龙峡", "圣装碎片", 20, 5, ",", &MMOrpg::copy3},       {"观澜湖", "圣器碎片", 20, 5, ",", &MMOrpg::copy4},
    {"爱晚亭", "天晶石", 20, 5, ",", &MMOrpg::copy5},         {"雁荡山", "燚焱炎火", 20, 5, ",", &MMOrpg::copy6},
};

// A material whose slots are all filled, and the one that is given in its place.
struct Exchange {
    const char *material, *instead;
};
std::vector<Exchange> ExchangesOf(const XianJieAtt& xo) {
    auto allFilled = [](std::span<const int> slots) {
        return std::ranges::count(slots, XianJieAtt::Filled) == std::ssize(slots);
    };
    std::vector<Exchange> exchanges;
    if (allFilled(xo.fireInfinite))
        exchanges.push_back({"燚焱炎火", "圣器碎片"});
    // Only the assists on offer count. Slots behind them may be unfilled without holding up the
    // exchange.
    if (allFilled(std::span(xo.petHelp).first(XianJieAtt::AssistsOnOffer)))
        exchanges.push_back({"天晶石", "圣装碎片"});
    return exchanges;
}

std::string MaterialOf(const RealmLine& line, const std::vector<Exchange>& exchanges) {
    for (const auto& [material, instead] : exchanges)
        if (std::string_view(material) == line.material)
            return instead;
    return line.material;
}

// Exchanges the bag's materials whose slots are all filled. One stays as it is if the other's stack has no room for it.
void ExchangeHeld(const Player& role, const std::vector<Exchange>& exchanges) {
    // Each material gets a trade of its own, so one that is refused doesn't stop the other.
    // Neither exchange gives a material that the other one takes, so their order makes no
    // difference.
    for (const auto& [material, instead] : exchanges) {
        Trade trade;
        trade.Take(material, role.bag.Count(material));
        trade.Give(instead, role.bag.Count(material));
        if (trade.Refusal().empty())
            trade.Settle(Source);
    }
}

constexpr float LevelKind = 1, BossKind = 3; // a monster's madeType

// Levels and bosses stand in the same table, and `kind` picks one of them by the `madeType`
// column. The rows keep the table's order.
std::vector<Monster> StagesOf(float kind) {
    constexpr auto path = "Config/MonsterSoar";
    std::vector<Monster> stages;
    for (TableRow row : Table(path, Resources::Text(path), Table::MonsterSoar).CompleteRows(2, 11)) {
        Monster monster;
        monster.id = row.Text(1);
        monster.nickName = row.Text(2);
        monster.level = static_cast<float>(row.Whole(3));
        monster.madeType = static_cast<float>(row.Whole(4));
        monster.attack2 = row.Number(5);
        monster.defence2 = row.Number(6);
        monster.hp = monster.maxHp2 = row.Number(7);
        monster.gold = row.Whole(8);
        monster.exp = row.Whole(9);
        monster.skill = row.Text(10);
        monster.boss = kind == BossKind;
        if (row.Good() && monster.madeType == kind)
            stages.push_back(std::move(monster));
    }
    return stages;
}

// Used both to ask whether there is room and to give the prize, so that the two can't differ.
Trade FirstPrize(const RealmLine& line) {
    return GiftOf({{line.material, line.firstClear}});
}

// The message appears only if the prize was really settled. `floor` counts the wins on the line
// including this one, so it isn't the monster's level.
void GiveFirstPrize(const RealmLine& line, std::size_t floor) {
    if (FirstPrize(line).Settle(Source))
        Game().ShowRollTip("首次通关 " + std::string(line.name) + " 第" + numbers::Text(static_cast<int>(floor)) +
                           "层，获得" + RewardsText({{line.material, line.firstClear}}));
}

bool IsNew(const Monster& stage, const std::vector<int>& won) {
    // A stage is recognised by its level alone, so two stages that share a list need different
    // levels.
    return std::ranges::find(won, numbers::ToInt(stage.level)) == won.end();
}

// Pays for a win. Only the first one on a stage joins `won` and brings spirit stones.
void PayWin(Player& role, FightLog& fight, const Monster& stage, std::vector<int>& won, int stones) {
    // The level is also the pay: a stage of level 40 brings 40 gold and 40 experience, on repeated
    // wins as well.
    int level = numbers::ToInt(stage.level);
    role.AddGold(level, Source);
    role.AddExp(level, Source);
    fight.log.push_back("你赢了这场战斗");
    if (!IsNew(stage, won))
        return;
    won.push_back(level);
    role.AddLingShi(stones);
    fight.log.push_back("获得一块<color=#ee0099>灵石</color>");
}

}

FightLog ComputeRealmFight(Player& player, Monster& monster, int moves) {
    return RealmBattle(player, monster, moves).Run();
}

std::vector<Monster> RealmLevels() {
    return StagesOf(LevelKind);
}

std::vector<Monster> RealmBosses() {
    return StagesOf(BossKind);
}

std::vector<Monster> RealmFloors(int line) {
    constexpr auto path = "A_New_Config/xianjieFuben";
    std::vector<Monster> floors;
    for (TableRow row : Table(path, Resources::Text(path), Table::NewConfig).CompleteRows(1, 7)) {
        Monster monster;
        monster.id = row.Text(0);
        monster.nickName = row.Text(1);
        monster.level = static_cast<float>(row.Whole(2));
        monster.attack2 = row.Number(4);
        monster.defence2 = row.Number(5);
        monster.hp = monster.maxHp2 = row.Number(6);
        if (row.Whole(3) == line && row.Good())
            floors.push_back(std::move(monster));
    }
    return floors;
}

const RealmLine& LineOf(int line) {
    // `line` has to be from 1 to 6, as it is used as an index without a check.
    return Lines[line - 1];
}

FightLog FightRealmStage(Player& role, Monster& levelOrBoss) {
    constexpr int moves = 20, levelStones = 1, bossStones = 3;
    const bool boss = levelOrBoss.boss;
    FightLog fight = ComputeRealmFight(role, levelOrBoss, moves);
    // Levels and bosses have separate lists, so a boss counts as new even if a level with the same
    // number has been won.
    if (fight.thiswin)
        PayWin(role, fight, levelOrBoss, boss ? role.mo->boss : role.mo->normalLV, boss ? bossStones : levelStones);
    return fight;
}

std::string RealmFloorRefusal(int line) {
    std::string refusal = FirstPrize(LineOf(line)).Refusal();
    return refusal.empty() ? "" : "放不下下一层的首通奖励" + std::string(LineOf(line).material) + "\n" + refusal;
}

std::optional<FightLog> FightRealmFloor(Player& role, Monster& floor, int line) {
    constexpr int moves = 30, stones = 1;
    // Asked before the fight, so that a win can't end without room for its prize. It is asked on
    // floors already won too, and no value means that there was no fight.
    if (Game().Refuses(RealmFloorRefusal(line)))
        return std::nullopt;
    // Bounds the number of rounds, and with them the length of the log. The lower value stays with
    // the role.
    role.mo->soarCount = std::min(role.mo->soarCount, limits::Rounds);
    FightLog fight = ComputeRealmFight(role, floor, moves);
    if (!fight.thiswin)
        return fight;
    // A reference to the role's own list, so that PayWin enters the new level there.
    std::vector<int>& won = *role.mo.*LineOf(line).won;
    // Before the experience is paid: that may bring a level, whose gifts would take up the room in the bag.
    if (IsNew(floor, won))
        GiveFirstPrize(LineOf(line), won.size() + 1);
    PayWin(role, fight, floor, won, stones);
    return fight;
}

std::set<std::string> SweptMaterials(const Player& role) {
    // A set, because an exchange can give two lines the same material: with 天晶石 exchanged, both
    // 爱晚亭 and 盘龙峡 bring 圣装碎片.
    std::set<std::string> materials;
    for (const RealmLine& line : Lines)
        if (!(*role.mo.*line.won).empty())
            materials.insert(MaterialOf(line, ExchangesOf(*role.xo)));
    return materials;
}

void ClearSoar(Player& role) {
    constexpr int StonesPerBoss = 3, StonesPerFloor = 2; // and one per level
    World& world = Game();
    MMOrpg& mo = *role.mo;
    // `clear` is the permission for one sweep and is taken away below, together with the payment.
    if (!mo.clear)
        return world.ShowTip(SweptOnceADay);

    float factor = 1;
    nobility::GetLingshi(*role.xo, factor);
    factor += role.GetVIPLingshi();
    int levels = static_cast<int>(mo.normalLV.size()), bosses = static_cast<int>(mo.boss.size()), floors = 0;
    for (const RealmLine& line : Lines)
        floors += static_cast<int>((mo.*line.won).size());
    // Ten levels, two bosses and five floors make 10 + 6 + 10 = 26 stones, and a factor of 1.5
    // turns them into 39.
    int stones = numbers::ToInt(Times(levels + StonesPerBoss * bosses + StonesPerFloor * floors, factor));
    numbers::AddSaturating(mo.allLS, stones);
    role.AddLingShi(stones);
    mo.clear = false;

    auto exchanges = ExchangesOf(*role.xo);
    // The exchanges are worked out once, for what the bag already holds and for what the sweep
    // brings below, so both follow the same rule.
    ExchangeHeld(role, exchanges);

    // The single messages give the stones without the factor. Only the tip at the end shows the
    // full sum, with the bonus behind it.
    world.ShowRollTip("扫荡仙界关卡完毕，获得灵石*" + std::to_string(levels));
    world.ShowRollTip("扫荡仙界BOSS完毕，获得灵石*" + std::to_string(StonesPerBoss * bosses));
    for (const RealmLine& line : Lines) {
        // A line pays its daily amount once per floor won. One without wins is skipped together
        // with its message.
        int won = static_cast<int>((mo.*line.won).size());
        if (won == 0)
            continue;
        std::string material = MaterialOf(line, exchanges);
        if (const Item* item = LoadConfig::instance->FindItem(material))
            role.bag.AddItem(*item, true, line.daily * won, Source);
        world.ShowRollTip("扫荡" + std::string(line.name) + "完毕，获得灵石*" + std::to_string(StonesPerFloor * won) +
                          line.comma + RewardsText({{material, line.daily * won}}));
    }
    // Saved once stones, materials and the used-up permission are all in place, so that they are
    // stored together.
    world.SaveGame(true);
    world.ShowTipALL("扫荡仙界BOSS、关卡、副本完毕\n获得灵石*" + std::to_string(stones) +
                     (factor > 1 ? "+" + InPercent(factor - 1) : ""));
}
