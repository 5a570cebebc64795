/*
 * Joins fixed Chinese text with a skill, a damage or a name into the sentences of a fight log; the
 * variants for plain blows colour their own words and pass them to the general ones, so that the
 * wording stands in one place.
 */
#include "battle/FightWords.h"
#include "engine/Numbers.h"
#include "model/Tags.h"

std::string RoundMark(int round) {
    return "[" + numbers::Text(round) + "]";
}

std::string RoleStrikes(const std::string& skill, const std::string& damage) {
    return "你使出" + skill + "对怪物造成" + damage + "点伤害";
}

std::string MonsterStrikes(const std::string& skill, const std::string& damage) {
    return "怪物使出" + skill + "对你造成" + damage + "点伤害";
}

std::string PlainStrike(const std::string& damage) {
    return RoleStrikes(Red("基本剑术"), InColor("yellow", damage));
}

std::string PlainMonsterStrike(const std::string& damage) {
    return MonsterStrikes(InColor("blue", "普通攻击"), InColor("blue", damage));
}

std::string DefeatedBy(std::string_view monster) {
    return "你被" + Red(monster) + "击败";
}

std::string LastWord(std::string_view monster, const std::string& words) {
    return Red(monster) + "说:" + words;
}
