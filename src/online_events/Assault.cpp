#include "online_events/Assault.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/Table.h"

std::string Foe::Title() const {
    return "Lv." + numbers::Text(level) + " " + name;
}

Foe ListedFoe(std::string_view resource, int turn) {
    auto rows = Table(resource, Resources::Text(resource), {"+", ","}).From(0, 2);
    auto row = static_cast<int>(static_cast<unsigned>(turn) % rows.size());
    return {.name = rows[row].Text(0), .introduce = rows[row].Text(1), .level = row};
}

void Assault::Tell(const std::string& line, FightLog::Blow blow) {
    fight.Tell("[" + numbers::Text(rounds) + "]" + line, blow);
}

void Assault::Summarize(double counted, const Foe& boss, bool kill) {
    double share = boss.maxLife > 0 ? counted / boss.maxLife : 0;
    fight.log.push_back(std::string(kill ? "你赢了这场战斗" : "") + "\n\n本次累计输出: " + ConvertNum2(counted) +
                        "占boss总血量的" + numbers::Fixed(share * 100, 4) + "%");
}

Assault TradeBlows(const Player& role, const Foe& boss, const std::function<double()>& blow, const std::string& taunt) {
    constexpr float WeakestAnswer = 0.0001F, HardestAnswer = 0.045F; // of the role's life
    Assault assault;
    double life = role.maxHp2;
    while (assault.rounds < Assault::MostRounds) {
        assault.rounds++;
        double dealt = blow();
        assault.damage += dealt;
        assault.Tell("你使出<color=red>基本剑术</color>对怪物造成<color=yellow>" + ConvertNum2(dealt) +
                         "</color>点伤害",
                     {Fighter::Enemy, boss.life - assault.damage, dealt});
        if (assault.damage >= boss.life)
            return assault;

        double taken = Random::Real(WeakestAnswer, HardestAnswer) * role.maxHp2;
        life -= taken;
        assault.Tell("怪物使出<color=blue>普通攻击</color>对你造成<color=blue>" + ConvertNum2(taken) + "</color>点伤害",
                     {Fighter::Role, life, taken});
        if (life <= 0)
            break;
    }
    assault.fight.log.push_back(life <= 0 ? DefeatedBy(boss) : Says(boss, taunt));
    return assault;
}

std::string DefeatedBy(const Foe& boss) {
    return "你被<color=red>" + boss.name + "</color>击败";
}

std::string Says(const Foe& boss, const std::string& words) {
    return "<color=red>" + boss.name + "</color>说:" + words;
}
