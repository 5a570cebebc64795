/*
 * Fills one window with what a monster drops and with rows that set the role's values beside the
 * monster's. QueryMonster shows the drops and all rows, while the realm and other fights without
 * chances go through CompareWithoutChances, which hides three of them. Both ways end in
 * CompareStrength, which fills the common rows and opens the window. They read Player::current, so
 * a role has to be there before the window is used.
 */
#include "battle/MonsterQuery.h"
#include "battle/Drops.h"
#include "battle/Fight.h"
#include "battle/Formulas.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include <cmath>

namespace {
const Registered<MonsterQuery> registered{"MonsterQuery"};

// 2,500 in a million reads as 0.25 %. Chances above a million are shown as 100 %.
std::string Chance(int perMillion) {
    return numbers::Fixed(std::min(perMillion / 1e4, 100.0), 2) + "%";
}

// How many blows of that damage it takes to end the life.
std::string Blows(double life, double damage) {
    // Damage below 1 counts as 1, which also avoids a division by zero. A life of 100 takes four
    // blows of 30.
    return ConvertNum2(std::ceil(life / std::max(damage, 1.0))) + "次";
}

// `reduced` is the part of the monster's damage that never reaches the role.
MonsterQuery::Opponent OpponentOf(const Monster& monster, float reduced) {
    const Player& role = *Player::current;
    return {.title = "Lv." + numbers::WholeText(monster.level) + " " + monster.nickName,
            .attack = monster.attack2,
            .defence = monster.defence2,
            .life = monster.maxHp2,
            .dealt = BaseDamage(role.attack2, monster.defence2) * role.finalHit,
            .taken = BaseDamage(monster.attack2, role.defence2) * (1 - reduced)};
}
}

void MonsterQuery::Start() {
    OnClick("Search", [this] { Search(At("InputField").Get<InputField>()->Get()); });
    // Leaving an empty field does nothing, whereas the button searches for the empty text as well.
    At("InputField").Get<InputField>()->onEndEdit.Add([this](const std::string& typed) {
        if (!typed.empty())
            Search(typed);
    });
}

void MonsterQuery::Search(const std::string& words) {
    if (auto monster = LoadConfig::instance->FindMonster(Trim(words)))
        QueryMonster(*monster);
    else
        Game().ShowTip("没有这个怪物");
}

void MonsterQuery::Destroyed() {
    // Another window may have put itself into `instance` since, and that one must stay.
    if (instance == this)
        instance = nullptr;
}

void MonsterQuery::QueryMonster(const Monster& monster) {
    std::string drops;
    for (const auto& [name, chance] : NamedDropsOf(monster))
        drops += (drops.empty() ? "" : "、") + name + " <color=#93a19d>" + Chance(chance) + "</color>";
    SetText("Text", "掉落：" + (drops.empty() ? "无" : drops));
    const Player& role = *Player::current;
    // The attacker's value comes first and the defender's second, so the arguments change sides
    // between the two columns.
    Compare("Hit", ISHitPercont(role.hitRate, monster.dodge, role.speHitrate, false),
            ISHitPercont(monster.hitRate, role.dodge, role.speDodge, false));
    // The same chances as in the Hit row, seen by the defender: if the monster hits with 70 %, the
    // role dodges 30 %.
    Compare("Dodge", ISHitPercont(monster.hitRate, role.dodge, role.speDodge, true),
            ISHitPercont(role.hitRate, monster.dodge, role.speHitrate, true));
    Compare("Crit", ISCritPercent(role.crit, monster.critRisistance, role.speCrit),
            ISCritPercent(monster.crit, role.critRisistance, 0));
    CompareStrength(OpponentOf(monster, role.reduceHit));
}

void MonsterQuery::CompareInRealm(const Monster& monster) {
    // The realm's fights don't apply the role's `reduceHit`, so none of the damage is taken off
    // here.
    CompareWithoutChances(OpponentOf(monster, 0), "仙界之中没有闪避，也没有暴击。");
}

void MonsterQuery::CompareWithoutChances(const Opponent& opponent, const std::string& rules) {
    SetText("Text", rules);
    for (const char* chance : {"Hit", "Dodge", "Crit"})
        Hide(chance);
    CompareStrength(opponent);
}

void MonsterQuery::CompareStrength(const Opponent& opponent) {
    const Player& role = *Player::current;
    SetText("Title", opponent.title);
    Compare("Attack", ConvertNum2(role.attack2), ConvertNum2(opponent.attack));
    Compare("Defence", ConvertNum2(role.defence2), ConvertNum2(opponent.defence));
    Compare("Life", ConvertNum2(role.maxHp2), ConvertNum2(opponent.life));
    Compare("Damage", ConvertNum2(opponent.dealt), ConvertNum2(opponent.taken));
    // The left column counts the opponent's blows that the role can take, the right one the role's
    // blows that the opponent can take.
    Compare("Falls", Blows(role.maxHp2, opponent.taken), Blows(opponent.life, opponent.dealt));
    // Comes last, so that the window opens with its rows already filled.
    node.Show();
}

void MonsterQuery::Compare(const char* row, const std::string& mine, const std::string& its) {
    // An earlier comparison without chances may have hidden this row.
    Show(row);
    SetText(std::string(row) + "/Mine", mine);
    SetText(std::string(row) + "/Its", its);
}
