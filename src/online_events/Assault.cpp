/*
 * Works out a fight against an event's boss in memory and gathers the lines that tell it.
 * ListedFoe supplies name, text and level; the caller must fill in the boss's life before
 * TradeBlows runs. TradeBlows leaves the boss as it is and returns an Assault with damage, rounds
 * and log, to which the caller can add a closing line through Summarize.
 */
#include "online_events/Assault.h"
#include "battle/FightWords.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "guild/BossDuel.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/Table.h"

std::string Foe::Title() const {
    return "Lv." + numbers::Text(level) + " " + name;
}

Foe ListedFoe(std::string_view resource, int turn) {
    auto rows = Table(resource, Resources::Text(resource), {"+", ","}).CompleteRows(0, 2);
    // The cast to unsigned keeps the index in range for a negative turn too. With 6 rows, turn 14
    // gives row 2.
    auto row = static_cast<int>(static_cast<unsigned>(turn) % rows.size());
    return {.name = rows[row].Text(0), .introduce = rows[row].Text(1), .level = row};
}

void Assault::Tell(const std::string& line, FightLog::Blow blow) {
    fight.Tell(RoundMark(rounds) + line, blow);
}

void Assault::Summarize(double counted, const Foe& boss, bool kill) {
    double share = boss.maxLife > 0 ? counted / boss.maxLife : 0;
    fight.log.push_back((kill ? "你赢了这场战斗" : "") + duel::DamageSummary(ConvertNum2(counted), share));
}

Assault TradeBlows(const Player& role, const Foe& boss, const std::function<double()>& blow, const std::string& taunt) {
    constexpr float WeakestAnswer = 0.0001F, HardestAnswer = 0.045F; // of the role's life
    Assault assault;
    double life = role.maxHp2;
    while (assault.rounds < Assault::MostRounds) {
        assault.rounds++;
        double dealt = blow();
        assault.damage += dealt;
        assault.Tell(PlainStrike(ConvertNum2(dealt)), {Fighter::Enemy, boss.life - assault.damage, dealt});
        // The role strikes first, so a killing blow ends the fight unanswered and without a
        // closing line.
        if (assault.damage >= boss.life)
            return assault;

        // An answer costs at most 4.5% of full life, so the role cannot fall before round 23.
        double taken = Random::Real(WeakestAnswer, HardestAnswer) * role.maxHp2;
        life -= taken;
        assault.Tell(PlainMonsterStrike(ConvertNum2(taken)), {Fighter::Role, life, taken});
        if (life <= 0)
            break;
    }
    assault.fight.log.push_back(life <= 0 ? DefeatedBy(boss.name) : LastWord(boss.name, taunt));
    return assault;
}
