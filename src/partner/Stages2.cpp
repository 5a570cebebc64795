/*
 * Decides which monster a stage has, whether it can be fought or swept, and what it pays. All
 * three chains draw on one table of normal monsters, which MonsterAt reshapes into guards and
 * bosses. A won fight runs from FightStage through Win to goods, pay and progress, in that order;
 * a sweep runs through CanSweep to PaySweep, without a fight or progress. The day's wins, the pay
 * share and the swept lists are kept in the partner's record and are reset by Sign.
 */
#include "partner/Stages2.h"
#include "engine/Lists.h"
#include "engine/Random.h"
#include "partner/Growth.h"
#include "partner/PieceActions.h"
#include "partner/Skills.h"
#include "partner/Words.h"

namespace partner {
namespace {

constexpr int SweepableStages = 6;
constexpr float TiredPayShare = 0.61F; // the share that is paid after the day's fully paid wins
constexpr double TiredRollFactor = 1.7;

// Guards and bosses are normal monsters in another form: every fifth one from `firstMonster` on.
struct Form {
    const char *kind, *suffix;
    int firstStage, firstMonster;
    // `toughness` multiplies both defence and life.
    float attack, toughness;
    int exp, coins;
};
constexpr Form Guard{"副本", "【守卫】", FirstCopy, FirstNormal + 18, 1.61F, 1.61F, 30, 300};
constexpr Form Boss{"BOSS", "【BOSS】", FirstBoss, FirstNormal + 29, 2.3F, 0.61F, 60, 1500};

// Normal stages get the boss form too, so callers must not apply it to them.
const Form& FormOf(Chain chain) {
    return chain == Chain::Copy ? Guard : Boss;
}

// Generic in `pc` so that it gives a read-only list to SweptToday and a writable one to PaySweep.
auto& SweptList(auto& pc, Chain chain) {
    return chain == Chain::Copy ? pc.log.clearCopy : pc.log.clearBOSS;
}

// How many gems a guard gives, or how many of each material a boss gives; month cards add to its crystals.
int GoodsCount(const Monster2& monster) {
    // Rounds down: level 57 gives 5, and a monster below level 10 gives nothing.
    return monster.level / 10;
}

// The material changes every ten levels and repeats after thirty: a boss of level 30 gives that of
// Frenzy, level 40 that of Wrath, level 50 that of the sword art.
std::string BossMaterial(const Monster2& boss) {
    return MaterialOf(std::array{Frenzy, Wrath, SwordArt}[static_cast<std::size_t>(GoodsCount(boss) % 3)]);
}

void Give(Partner& p, const std::string& id, int count) {
    if (count > 0)
        p.bag.AddItem(id, count);
}

// The counts add up to `gems` because life takes the rest. With 5 gems and 2 of them for attack,
// defence gets 0 to 2 and life the other 3 to 1. When attack takes all, the second roll is
// skipped, as its upper end would be -1.
void GetCopyGem(Partner& p, const Monster2& guard) {
    int gems = GoodsCount(guard), attack = Random::Whole(0, gems);
    int defence = attack < gems ? Random::Whole(0, gems - attack - 1) : 0;
    Give(p, ids::AttackGem, attack);
    Give(p, ids::DefenceGem, defence);
    Give(p, ids::LifeGem, gems - attack - defence);
}

void GetBOSSProp(Partner& p, const Monster2& boss) {
    const LogSetting2& log = p.pc.log;
    // The card bonuses are added to each other, not multiplied: all three together make a factor
    // of 1.45.
    float cards = 1 + (log.goldCard > 0 ? 0.1F : 0) + (log.GemCard > 0 ? 0.15F : 0) + (log.MaxCard > 0 ? 0.2F : 0);
    Give(p, ids::Crystal, numbers::ToInt(cards * static_cast<float>(GoodsCount(boss))));
    Give(p, BossMaterial(boss), GoodsCount(boss));
}

void GiveGoods(Partner& p, Chain chain, const Monster2& monster) {
    (chain == Chain::Copy ? GetCopyGem : GetBOSSProp)(p, monster);
}

// Low rolls win. With a drop of 1700 a roll of 1200 gives a piece, but once the roll is stretched
// by 1.7 it counts as 2040 and misses.
void RollDrop(Partner& p, Bout& bout) {
    int roll = Random::Whole(1, 9999);
    if (p.pc.dayHitCount > FullyPaidWins)
        roll = numbers::ToInt(roll * TiredRollFactor);
    if (roll >= p.pc.log.drop)
        return;
    auto [piece, salvage] = LootPiece(p, bout.monster, "怪物掉落");
    bout.drop = "获得 " + Lv(piece->level) + GetQualityColor(*piece);
    if (salvage > 0)
        bout.drop += "，已自动分解，获得K币*" + ConvertNum2(AddLingshi(p.pc, static_cast<float>(salvage)));
}

// The text shows the amounts that AddLingshi and AddExp return, not those in the table.
std::string Pay(Partner& p, const Monster2& monster, float share) {
    float coins = AddLingshi(p.pc, share * static_cast<float>(monster.lingshi));
    float exp = AddExp(p, share * static_cast<float>(monster.exp));
    return "获得K币*" + ConvertNum2(coins) + "，经验*" + ConvertNum2(exp);
}

// Copies and bosses advance without a look at `stage`, because FightStage lets only the next one
// be fought.
void CountWin(PlayerCopy& pc, int stage, Bout& bout) {
    switch (ChainOf(stage)) {
    case Chain::Copy:
        pc.copyLV++;
        bout.news = "挑战" + Text(bout.monster.level - 1) + "级副本成功";
        break;
    case Chain::Boss:
        pc.bossLV++;
        bout.news = "挑战" + Text(bout.monster.level) + "级BOSS成功";
        break;
    case Chain::Normal:
        pc.dayHitCount++;
        // Beating the newest stage records it in autoMapBattle and opens the one after it.
        // Repeating an older stage only adds to the day's wins.
        if (stage == pc.normalLV)
            pc.autoMapBattle = pc.normalLV++;
    }
}

// CountWin comes last, so the drop roll and the test below see the number of normal wins before
// this one.
void Win(Partner& p, int stage, Bout& bout) {
    PlayerCopy& pc = p.pc;
    if (ChainOf(stage) == Chain::Normal)
        RollDrop(p, bout);
    else
        GiveGoods(p, ChainOf(stage), bout.monster);
    bout.after.push_back("你战胜了" + bout.monster.nick + " " + Pay(p, bout.monster, pc.logperson));
    // The share is lowered after this win is paid, so it first affects the next one. Copies and
    // bosses are then paid at the lower share too, though their wins don't count towards the
    // limit.
    if (pc.dayHitCount > FullyPaidWins) {
        bout.after.push_back("今日击杀数量已达上限1000/" + Text(pc.dayHitCount) + "，关卡收益为60%");
        pc.logperson = TiredPayShare;
    }
    CountWin(pc, stage, bout);
}

// Only stages already won pass, and the last test is what allows PaySweep to call value() on the
// monster.
bool CanSweep(const Partner& p, int stage) {
    Chain chain = ChainOf(stage);
    return chain != Chain::Normal && stage < NextStage(p.pc, chain) && !SweptToday(p.pc, stage) &&
           MonsterAt(p.tables, stage);
}

// Pays the prize of a swept stage and returns what to tell the player.
std::string PaySweep(Partner& p, int stage) {
    Chain chain = ChainOf(stage);
    Monster2 monster = MonsterAt(p.tables, stage).value();
    SweptList(p.pc, chain).push_back(stage);
    GiveGoods(p, chain, monster);
    // The share is 1, so a sweep pays in full even on a day when fights no longer do. The
    // parentheses make a string first; two plain character pointers can't be added.
    std::string told = FormOf(chain).kind + ("扫荡成功\n" + Pay(p, monster, 1));
    return chain == Chain::Copy ? told + "\n一级宝石*" + Text(GoodsCount(monster)) : told;
}

}

// Tests the highest start first. Any number below FirstBoss counts as a copy.
Chain ChainOf(int stage) {
    return stage >= FirstNormal ? Chain::Normal : stage >= FirstBoss ? Chain::Boss : Chain::Copy;
}

int NextStage(const PlayerCopy& pc, Chain chain) {
    return chain == Chain::Normal ? pc.normalLV : chain == Chain::Boss ? pc.bossLV : pc.copyLV;
}

// A place has the number of its first normal monster: for stage 5000008 `within` is 2, which leads
// to 5000006. Copies and bosses have a place for each stage.
const MapNormal* PlaceOf(const PartnerTables& tables, int stage) {
    int within = ChainOf(stage) == Chain::Normal ? (stage - FirstNormal) % MonstersPerPlace : 0;
    return FindIn(tables.mapnormallist, stage - within, &MapNormal::id);
}

std::optional<Monster2> MonsterAt(const PartnerTables& tables, int stage) {
    bool normal = ChainOf(stage) == Chain::Normal;
    const Form& form = FormOf(ChainOf(stage));
    // The third copy, 1000003, uses monster 5000019 + 5 * 2 = 5000029.
    int id = normal ? stage : form.firstMonster + MonstersPerPlace * (stage - form.firstStage);
    const Monster2* row = FindIn(tables.monsterlist, id, &Monster2::id);
    if (!row || !PlaceOf(tables, stage))
        return std::nullopt;
    // Works on a copy, so the factors below don't change the table.
    Monster2 monster = *row;
    if (normal)
        return monster;
    monster.nick += form.suffix;
    monster.attack *= form.attack;
    monster.defence *= form.toughness;
    monster.maxHp *= form.toughness;
    monster.exp *= form.exp;
    monster.lingshi *= form.coins;
    return monster;
}

// The crystals are shown without the extra that month cards give.
std::string PrizeText(int stage, const Monster2& monster) {
    std::string pay = "经验*" + Text(monster.exp) + "、K币*" + Text(monster.lingshi) + "、",
                count = "*" + Text(GoodsCount(monster));
    if (ChainOf(stage) == Chain::Copy)
        return pay + "一级宝石" + count;
    return pay + GetQualityColor(CatalogueItem(ids::Crystal)) + count + "、" +
           GetQualityColor(CatalogueItem(BossMaterial(monster))) + count;
}

std::optional<Bout> FightStage(Partner& p, int stage) {
    bool normal = ChainOf(stage) == Chain::Normal;
    int next = NextStage(p.pc, ChainOf(stage));
    auto monster = MonsterAt(p.tables, stage);
    // Normal stages can be repeated once won; a copy or a boss can't be fought again.
    if (!monster || (normal ? stage > next : stage != next))
        return std::nullopt;
    // A normal stage up to autoMapBattle has been beaten before, so it is fought without the risk
    // of losing.
    Bout bout = Fight(p.pc, *monster, normal && stage <= p.pc.autoMapBattle ? Stakes::CannotLose : Stakes::CanLose);
    if (bout.fight.thiswin)
        Win(p, stage, bout);
    // Runs after a loss as well, and after Win so that it works on the new progress.
    p.FinishFight();
    return bout;
}

// The next stage comes last in the list, and the chain's start limits the rest: 1000003 gives
// three stages, 1000010 gives seven from 1000004 on.
std::vector<int> StagesOnOffer(const PlayerCopy& pc, Chain chain) {
    std::vector<int> stages;
    int next = NextStage(pc, chain);
    for (int stage = std::max(next - SweepableStages, FormOf(chain).firstStage); stage <= next; stage++)
        stages.push_back(stage);
    return stages;
}

bool SweptToday(const PlayerCopy& pc, int stage) {
    return Has(SweptList(pc, ChainOf(stage)), stage);
}

void Sweep(Partner& p, int stage) {
    // CanSweep would refuse this as well, but silently; it is tested first so that the player
    // learns the reason.
    if (SweptToday(p.pc, stage))
        return p.world.ShowTip(std::string("该") + FormOf(ChainOf(stage)).kind + "已经扫荡过了");
    if (!CanSweep(p, stage))
        return;
    p.world.ShowTip(PaySweep(p, stage));
    p.RefreshAndSave();
}

void SweepAll(Partner& p, Chain chain) {
    auto stages = StagesOnOffer(p.pc, chain);
    // Also removes the next stage, which is on offer but not yet won. The rest differ from each
    // other, so marking one as swept doesn't rule out another.
    std::erase_if(stages, [&](int stage) { return !CanSweep(p, stage); });
    if (stages.empty())
        return p.world.ShowTip(std::string("没有可扫荡的") + FormOf(chain).kind);
    for (int stage : stages)
        p.world.ShowToast(PaySweep(p, stage));
    if (chain == Chain::Boss)
        p.world.ShowToast("月卡可享受九天魔晶额外加成");
    p.RefreshAndSave();
}

}
