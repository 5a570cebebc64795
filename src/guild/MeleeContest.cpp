/*
 * Decides the weekly melee by comparing power, fighter against fighter. HoldContest lines up
 * copies of the three factions, lets all three fight until one is out, and then lets the other two
 * fight for first place. Scores and positions carry over from the first part to the second. The
 * melee itself is changed only after the fighting, when the lined-up copies with their scores
 * become the result and the lists of entrants are emptied.
 */
#include "guild/MeleeContest.h"
#include "engine/Numbers.h"
#include "guild/Gang.h"
#include <algorithm>

namespace {
// A win brings two points and a defeat one. Counting from 0, nine wins make 18 and the tenth makes
// 20, which is the first to pass the limit.
constexpr int ExhaustedScore = 19, TenWinsScore = 20; // points

// A faction on the field.
struct Side {
    std::string name;
    Entrants entrants;
    std::size_t next = 0;

    SanGuoPerson& Fighter() { return entrants[next]; }
    // A side can lose two fighters in one bout, so next may pass the size and not just reach it.
    bool IsOut() const { return next >= entrants.size(); }
};

// Works on a copy, with old scores set to 0. The order is one of ce_up, ce_down, level_up and
// level_down; with another word the fighters keep the order of entry, as do equals in a sort.
Side LinedUp(const ZhaTianBang& melee, const Faction& faction) {
    const std::string& order = (melee.*faction.members).sortType;
    Side side{faction.name, (melee.*faction.members).numberlist};
    for (SanGuoPerson& entrant : side.entrants)
        entrant.score = 0;
    auto sortBy = [&](auto value, const std::string& word) {
        if (order == word + "_up")
            std::ranges::stable_sort(side.entrants, std::less(), value);
        else if (order == word + "_down")
            std::ranges::stable_sort(side.entrants, std::greater(), value);
    };
    sortBy(&SanGuoPerson::ce, "ce");
    sortBy(&SanGuoPerson::level, "level");
    return side;
}

// Serves for one fight: Fight uses up the sides, and log and round are complete only after it. The
// sides it returns lie in this object, so it must live until they have been copied.
class Contest {
public:
    explicit Contest(const ZhaTianBang& melee)
        : sides{LinedUp(melee, Factions[0]), LinedUp(melee, Factions[1]), LinedUp(melee, Factions[2])} {}

    // Fights the contest out, and returns the sides by their places.
    std::array<Side*, 3> Fight() {
        Side& third = ThreeWays();
        log += "<color=green>" + third.name + "已经无力再战，退出了赛场</color>\n";
        // These pick the two sides that are still in, in their original order. If sides[1] is out,
        // they are sides[0] and sides[2].
        Side& one = sides[&third == &sides[0] ? 1 : 0];
        Side& two = sides[&third == &sides[2] ? 1 : 2];
        Side& first = TwoWays(one, two);
        log += "比赛结束，" + first.name + "成为了本次帮派大乱斗的霸主";
        return {&first, &first == &one ? &two : &one, &third};
    }

    std::string log;
    // Counts up after each bout, so it ends at one more than the number of bouts.
    int round = 1;

private:
    // Two sides fight, and the third takes the loser's place, until one side has nobody left. Returns that side.
    Side& ThreeWays() {
        // The roles are pointers, so sides change roles without being moved. If a faction has no
        // entrants, the loop doesn't start and that faction is third at once.
        Side *attacker = &sides[0], *defender = &sides[1], *waiting = &sides[2];
        while (std::ranges::none_of(sides, &Side::IsOut)) {
            // Equal power goes to the defender.
            bool attackerWins = attacker->Fighter().ce > defender->Fighter().ce;
            // A reference to the role's pointer and not to the side, so that the swap below puts
            // the waiting side into the role that lost.
            Side*& loser = attackerWins ? defender : attacker;
            Side& winner = attackerWins ? *attacker : *defender;
            Bout(winner.Fighter(), loser->Fighter());
            // When a defender retires with a win over 炸天帮, that side loses one more fighter.
            if (RetireIfExhausted(winner) && !attackerWins && loser == &sides[0])
                loser->next++;
            loser->next++;
            std::swap(loser, waiting);
        }
        return *std::ranges::find_if(sides, &Side::IsOut);
    }

    bool RetireIfExhausted(Side& side) {
        const SanGuoPerson& winner = side.Fighter();
        if (winner.score < ExhaustedScore)
            return false;
        std::string name = PlainName(winner.nick);
        log += winner.score == TenWinsScore ? "<color=purple>【" + side.name + "】</color><color=red>" + name +
                                                  "连胜10场，已经无力再战</color>\n"
                                            : name + "已经连胜10场\n";
        side.next++;
        return true;
    }

    // Two sides fight until one has nobody left. Returns the winner.
    Side& TwoWays(Side& one, Side& two) {
        // If a second side ran out in the same bout as the third, its last fighter fights again.
        for (Side* side : {&one, &two})
            if (side->IsOut() && !side->entrants.empty())
                side->next = side->entrants.size() - 1;
        // Fighters go on with the points they already have, so earlier wins count towards
        // exhaustion here too. A side without entrants is still out at this point, and the other
        // wins without a bout. On equal power `two` wins.
        while (!one.IsOut() && !two.IsOut()) {
            bool oneWins = one.Fighter().ce > two.Fighter().ce;
            Side &winner = oneWins ? one : two, &loser = oneWins ? two : one;
            Bout(winner.Fighter(), loser.Fighter());
            if (!oneWins)
                one.Fighter().score = 1;
            // The loser leaves and an exhausted winner may leave too. If that empties both sides,
            // `two` is returned.
            loser.next++;
            if (winner.Fighter().score >= ExhaustedScore)
                winner.next++;
        }
        return one.IsOut() ? two : one;
    }

    void Bout(SanGuoPerson& winner, SanGuoPerson& loser) {
        winner.score += 2;
        loser.score += 1;
        log +=
            "第" + numbers::Text(round++) + "回合：" + PlainName(winner.nick) + "战胜了" + PlainName(loser.nick) + "\n";
    }

    std::array<Side, 3> sides;
};
}

// EnterMelee clears alreadyReset and HoldContest sets it, so a contest is fought once for its
// entrants. A negative num makes it due whatever the flag says.
bool IsContestDue(const ZhaTianBang& melee) {
    return (!melee.alreadyReset || melee.num < 0) && melee.CountEntrants() > 0;
}

bool HoldContest(ZhaTianBang& melee) {
    if (!IsContestDue(melee))
        return false;
    Contest contest(melee);
    auto [first, second, third] = contest.Fight();
    melee.first = first->entrants;
    melee.second = second->entrants;
    melee.third = third->entrants;
    melee.FirstStr.push_back(first->name);
    melee.SecondStr.push_back(second->name);
    melee.ThirdStr.push_back(third->name);
    AddToTally(melee.num, 1);
    melee.pk = contest.log;
    melee.round = contest.round;
    melee.alreadyReset = true;
    // Emptied so that the next melee starts without entrants. The results are unaffected, being
    // copies.
    for (const Faction& faction : Factions)
        (melee.*faction.members).numberlist.clear();
    return true;
}
