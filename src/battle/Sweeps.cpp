/*
 * Prices sweeps, takes their payment and hands out what they bring. A caller usually gets a price
 * and a maximum from OfferSweep or OfferForWonStage and passes them to PaySweep, which checks the
 * count again because it may have been typed. Drops follow in a separate call, so PaySweep must
 * succeed first. Realms with a row in the income table can take a shorter way: SweepRealm uses up
 * an entry and adds to the caller's sum, which PayRealms then pays once for all of them.
 */
#include "battle/Sweeps.h"
#include "battle/Drops.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "model/LoadConfig.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>
#include <map>

namespace {

constexpr float LeastEnergy = 1200;
// Caps the offer only. PaySweep checks a count against the entries left, so clearing a list can
// use more than ten at once.
constexpr float MostEntriesAtOnce = 10;
constexpr int LeastNormalSweep = 11;

constexpr int Trials = 10;
// The price falls with the score. Ten wins at 0.9 give 9, the highest score, and cost 1 - 0.056 *
// 9 = 0.496 of NormalEnergy; the lowest accepted score, 2, costs 0.888 of it. The factor thus
// stays above zero, which the division by the price in OfferSweep needs.
constexpr float LeastScore = 2, ScoreDiscount = 0.056f;

constexpr int SweptExpSource = 122, SweptEnergySource = 125, SweptGoldSource = 142; // sources
constexpr int RealmExpSource = 209, RealmGoldSource = 210, FirstRealmItemSource = 211;

void Refuse(const char* reason) {
    Game().ShowRollTip(reason);
}

// How easily the role wins on a map. Each trial fight that is won counts 0.4 to 0.9, by the life that is left.
float TrialScore(Player& role, const Map& map, int maxRoundNum) {
    float score = 0;
    for (int i = 0; i < Trials; i++) {
        // Fresh waves for each trial, of which only the first is fought. A lost trial adds nothing
        // but still counts as one of the ten.
        Monsters waves = GetMonsters(map, role);
        if (waves.empty() || !ComputeFight(role, *waves.front(), maxRoundNum).thiswin)
            continue;
        float left = role.hp / role.maxHp2;
        // The bonuses add up: 95% of life left gives 0.4 + 0.3 = 0.7, and more than 99% gives 0.9.
        score += 0.4f + (left > 0.7f ? 0.1f : 0) + (left > 0.8f ? 0.1f : 0) + (left > 0.9f ? 0.1f : 0) +
                 (left > 0.99f ? 0.2f : 0);
    }
    return score;
}

// Whether the stage was won and has that many entries left. If not, tells the player why.
bool MaySweepStage(const LogCopy* stage, int wanted) {
    if (!stage || !stage->die || stage->addcount < 1) {
        Refuse("需要通关一次才可以进行扫荡");
        return false;
    }
    if (stage->LimitCount() - stage->AlreadyCount() < static_cast<float>(wanted)) {
        Refuse("挑战次数不足");
        return false;
    }
    return true;
}

// Whether the role has the energy for `count` fights. Divides as the offer does, so that the most on offer is never
// refused.
bool HasEnergyFor(const Player& role, float energy, int count) {
    // Secret realms cost no energy; testing that first also avoids a division by zero.
    return energy <= 0 || role.Energy() / energy >= static_cast<float>(count);
}

void GiveCopyStones(int waves, int count) {
    // One draw serves all runs, and the integer division comes before the multiplication by
    // `count`. With 10 waves, a draw of 10 gives 1 stone per run, while a draw of 9 gives 90 / 100
    // = 0 for the whole sweep.
    int stones = count * (waves * Random::Whole(9, 13) / 100);
    const Item* stone = LoadConfig::instance->FindItemById(CopyStoneId);
    if (stones < 1 || !stone)
        return;
    if (Player::current->bag.AddItem(*stone, true, stones, CopyStoneSource))
        Game().ShowRollTip("获得 " + GetQualityColor(*stone) + "*" + std::to_string(stones));
}

const std::map<std::string, Earnings>& RealmIncome() {
    // Read on the first call and kept from then on. Columns are map id, gold, experience; if an id
    // occurs twice, the later row wins.
    static const auto income = [] {
        std::map<std::string, Earnings> read;
        constexpr auto path = "Config/RealmIncome";
        for (TableRow row : Table(path, Resources::Text(path), Table::Config).CompleteRows(1, 3))
            if (Earnings earnings{row.Number(1), row.Number(2)}; row.Good())
                read[row.Text(0)] = earnings;
        return read;
    }();
    return income;
}

}

std::optional<SweepOffer> OfferSweep(Player& role, const Map& map, int maxRoundNum) {
    World& world = Game();
    if (map.level < FirstSweptLevel) {
        world.ShowTip("25级以上地图才可进行扫荡");
        return std::nullopt;
    }
    if (role.Energy() < LeastEnergy) {
        world.ShowTip("精力不足");
        return std::nullopt;
    }
    if (map.maptype == MapType::BOSS) {
        Refuse("BOSS暂不支持扫荡");
        return std::nullopt;
    }
    if (map.maptype == MapType::NormalLevel) {
        // The trial fights come after the level and energy checks, so a refusal there costs no
        // computing.
        float score = TrialScore(role, map, maxRoundNum);
        if (score < LeastScore) {
            Refuse("你的战力不足以扫荡当前地图");
            return std::nullopt;
        }
        float energy = (1 - ScoreDiscount * score) * NormalEnergy;
        return SweepOffer{energy, numbers::ToInt(role.Energy() / energy)};
    }
    if (!MaySweepStage(FindLogCopy(role, map.id), 1))
        return std::nullopt;
    return OfferForWonStage(role, map);
}

SweepOffer OfferForWonStage(const Player& role, const Map& map) {
    // The stage must exist, since it isn't tested for null here; OfferSweep makes sure of that
    // through MaySweepStage.
    const LogCopy* stage = FindLogCopy(role, map.id);
    float most = std::min(stage->LimitCount() - stage->AlreadyCount(), MostEntriesAtOnce);
    float energy = map.maptype == MapType::Copy ? SweptCopyEnergy : 0;
    // With 7 entries and 5000 energy a copy allows min(7, 4.17), so 4 fights. Without entries the
    // result is 0, which PaySweep refuses.
    return {energy, numbers::ToInt(energy > 0 ? std::min(most, role.Energy() / energy) : most)};
}

std::optional<Earnings> PaySweep(Player& role, const Map& map, const Monsters& waves, float energy, int count) {
    bool normal = map.maptype == MapType::NormalLevel;
    // The tests for empty waves and too small counts stand before any change, so a refused sweep
    // costs nothing, and waves.front() below is valid.
    const char* refusal = count < 1 ? "只能输入数字且必须大于0或者副本次数和精力不足"
                          : normal && count < LeastNormalSweep ? "只能输入数字且必须大于10或者副本次数和精力不足"
                          : !HasEnergyFor(role, energy, count) || waves.empty()
                              ? "次数或者精力不足或者副本次数和精力不足"
                              : nullptr;
    if (refusal) {
        Refuse(refusal);
        return std::nullopt;
    }
    Earnings won;
    if (normal) {
        won = {waves.front()->Gold(), waves.front()->Exp()};
    } else {
        LogCopy* stage = FindLogCopy(role, map.id);
        if (!MaySweepStage(stage, count))
            return std::nullopt;
        if (map.maptype == MapType::Copy)
            GiveCopyStones(static_cast<int>(waves.size()), count);
        for (const auto& monster : waves) {
            won.gold += monster->Gold();
            won.exp += monster->Exp();
        }
        // Both counters rise: addcount of at least 1 marks the stage as beaten before,
        // AlreadyCount is held against the limit.
        stage->addcount += static_cast<float>(count);
        stage->SetAlreadyCount(stage->AlreadyCount() + static_cast<float>(count));
    }
    won = {won.gold * count, won.exp * count};
    role.AddGold(won.gold, SweptGoldSource);
    // Capped because the product can round to slightly more than the role has, although the
    // division in HasEnergyFor allowed the count.
    role.AddEnergy(-std::min(energy * static_cast<float>(count), role.Energy()), SweptEnergySource);
    role.AddExp(won.exp, SweptExpSource);
    return won;
}

void HandOutWaves(Player& role, const Map& map, const Monsters& waves, int count) {
    Game().ShowRollTip("正在扫荡中。。。");
    Gathered gathered;
    for (const auto& monster : waves) {
        // Looked up once per monster, then drawn from `count` times: 3 waves and 10 runs make 30
        // kills, handed out together at the end.
        auto drops = DropsOf(*monster);
        for (int i = 0; i < count; i++)
            gathered.AddKill(role, *monster, drops, map);
    }
    gathered.HandOut(role, map);
}

bool ClearIncludes(const Player& role, const Map& map) {
    const LogCopy* stage = FindLogCopy(role, map.id);
    if (!stage || stage->addcount < 1)
        return false;
    if (map.maptype == MapType::BOSS)
        return UntilBossReturns(*stage, Game().Now()) == 0 && role.Energy() > CostOf(map).energy;
    float left = stage->LimitCount() - stage->AlreadyCount();
    // A copy needs energy for all remaining entries, as clearing the list sweeps them in one
    // payment: 3 entries need 3600.
    return left >= 1 && (map.maptype == MapType::Fam || role.Energy() >= SweptCopyEnergy * left);
}

bool SweepRealm(const Map& map, LogCopy& stage, Earnings& earnings) {
    auto income = RealmIncome().find(map.id);
    // Nothing has changed when this returns false, so the caller can still try PaySweep on the
    // same map.
    if (income == RealmIncome().end() || stage.AlreadyCount() >= stage.LimitCount() || stage.addcount < 1)
        return false;
    stage.addcount += 1;
    stage.SetAlreadyCount(stage.AlreadyCount() + 1);
    earnings += income->second;
    return true;
}

void PayRealms(Player& role, const Earnings& earnings, int realms) {
    struct Share {
        const char* name;
        double count;
    };
    // Average items per realm. Multiplying by the number of realms before converting keeps the
    // fractions: 0.3 brings nothing for one realm but 3 items for ten.
    constexpr Share shares[] = {{"小魔石", 7.53},   {"天罚残页", 12.04}, {"龙鳞", 1.26},    {"龙血石", 1.26},
                                {"五级原石", 0.88}, {"六级原石", 0.3},   {"500元宝", 5.73}, {"1000元宝", 0.65}};
    constexpr int kills = 100, bosses = 20;
    role.AddExp(earnings.exp, RealmExpSource);
    role.AddGold(earnings.gold, RealmGoldSource);
    role.AddKillCount(kills * realms, false);
    role.AddKillCount(bosses * realms, true);
    int source = FirstRealmItemSource;
    for (const auto& [name, share] : shares) {
        int count = numbers::ToInt(share * realms);
        const Item* item = LoadConfig::instance->FindItem(name);
        if (item && count > 0)
            Player::current->bag.AddItem(*item, true, count, source);
        // Advances even when an item is skipped, so each entry keeps its own source number, 211 to
        // 218. Reordering the table would change them.
        source++;
    }
}
