#include "Chart.h"
#include "GrowingRole.h"
#include "Odds.h"
#include "PatientPlayer.h"
#include "battle/Fight.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "tools/tables/Builder.h"
#include <algorithm>
#include <cmath>
#include <iostream>

// How a role grows, from the sheets as they stand: a changed number can be tried at once.

namespace {

constexpr auto Usage = "curve play DATA [DAYS] [CHART.svg]  a patient player, day by day\n"
                       "curve levels DATA [LEVEL …]         an ordinary role beside the monsters of its level\n"
                       "curve hang DATA [LEVEL …]           how long its fights last when it is left alone\n";

constexpr double Day = 86400;

std::string Time(double seconds) {
    if (seconds < 120)
        return numbers::Fixed(seconds, 0) + " s";
    if (seconds < 7200)
        return numbers::Fixed(seconds / 60, 0) + " min";
    return seconds < 2 * Day ? numbers::Fixed(seconds / 3600, 1) + " h" : numbers::Fixed(seconds / Day, 1) + " days";
}

std::string Percent(double share) {
    return numbers::Fixed(share * 100, 0) + "%";
}

// ---- levels

void ShowOdds(Player& role, const std::string& id) {
    Odds odds = Meet(role, id, UsualRounds);
    auto monster = LoadConfig::instance->GetMonster(id);
    std::cout << "    " << monster->nickName << (monster->boss ? "[BOSS]" : "") << ": wins " << Percent(odds.wins)
              << ", " << numbers::Fixed(odds.hits, 1) << " blows, keeps " << Percent(odds.life) << " life\n";
}

void ShowLevel(const Sheet& progress, int level) {
    GrowingRole growing(progress);
    growing.GrowTo(level);
    Player& role = *growing.role;
    std::cout << "\nlevel " << level << ": power " << ConvertNum2(role.ce) << ", attack " << ConvertNum2(role.attack2)
              << ", defence " << ConvertNum2(role.defence2) << ", life " << ConvertNum2(role.maxHp2) << ", hit "
              << ConvertNum2(role.hitRate) << ", dodge " << ConvertNum2(role.dodge) << ", crit "
              << ConvertNum2(role.crit) << ", crit resistance " << ConvertNum2(role.critRisistance) << '\n';
    for (int type : {MapType::NormalLevel, MapType::Copy, MapType::BOSS})
        if (auto map = MapFor(role.level, type)) {
            std::cout << "  " << map->nickName << " Lv." << map->level << '\n';
            for (const std::string& id : IdsOf(*map))
                ShowOdds(role, id);
        }

    std::string hardest = "none";
    for (const auto& map : MapsInReach(role, MapType::NormalLevel))
        if (WinsAll(role, *map))
            hardest = map->nickName + " Lv." + numbers::Text(map->level);
    std::cout << "  wins up to " << hardest << '\n';

    growing.bag.itemList.clear(); // what the levels before brought is eaten
    PatientPlayer player(growing);
    auto levels = [&] { return role.level + std::min<double>(role.Exp() / role.maxExp, 100); };
    role.AddExp(0, 0);
    double before = levels();
    player.PlayDay();
    double gained = std::max(levels() - before, 1e-9);
    // He sits down with his energy full; only the first levels are a matter of minutes.
    constexpr double manyLevels = 24;
    double next = gained > manyLevels ? player.reached[level + 1] : Day / gained;
    std::cout << "  the next level takes " << Time(next) << " and "
              << ConvertNum2(LoadConfig::instance->Level(level + 1)->level) << " experience\n  a day brings "
              << numbers::Fixed(gained, 1) << " levels, " << ConvertNum2(player.earned) << " experience and "
              << ConvertNum2(player.fights) << " fights, the last at " << player.place << '\n';
}

// ---- hanging up

void ShowHangingUp(const Sheet& progress, int level) {
    GrowingRole growing(progress);
    growing.GrowTo(level);
    Player& role = *growing.role;
    auto own = MapFor(role.level, MapType::NormalLevel);
    for (const auto& map : {MapFor(own->level - 1, MapType::NormalLevel), own}) {
        if (!map)
            continue;
        HangingUp run = HangUp(role, *map);
        std::printf("%5d %4.0f %12s %11.0f %7s %13s\n", level, map->level,
                    run.loss > 0 ? numbers::Fixed(1 / run.loss, 0).c_str() : "never", run.fights,
                    Percent(run.LastsItsEnergy()).c_str(), Percent(run.LastsHalfAnHour()).c_str());
    }
}

// ---- play

void ShowDays(const Sheet& progress, int days, const std::string& chart) {
    GrowingRole growing(progress);
    Player& role = *growing.role;
    PatientPlayer player(growing);
    Chart level("等级"), power("战力"), gold("金币"), bag("物品种类");
    std::cout << "day level     power      gold    ingots  kinds  hearts    kills   bosses  energy    food    fights  "
                 "place\n";
    for (int day = 1; day <= days; day++) {
        double before = player.fights;
        player.PlayDay();
        auto kinds = growing.bag.itemList.size();
        std::printf("%3d %5.1f %9s %9s %9s %6d %7.0f %8s %8s %7s %7s %9.0f  %s\n", day,
                    role.level + std::min<double>(role.Exp() / role.maxExp, 0.9), ConvertNum2(role.ce).c_str(),
                    ConvertNum2(role.Gold()).c_str(), ConvertNum2(role.yB()).c_str(), static_cast<int>(kinds),
                    role.heart1.CurrentLevel(), ConvertNum2(role.Killcount()).c_str(),
                    ConvertNum2(role.Killbosscount()).c_str(), ConvertNum2(role.Energy()).c_str(),
                    ConvertNum2(player.Larder()).c_str(), player.fights - before, player.place.c_str());
        level.Add(role.level);
        power.Add(role.ce);
        gold.Add(role.Gold());
        bag.Add(static_cast<double>(kinds));
    }
    for (int milestone : {2, 5, 10, 20, 25, 30, 40, 50, 59, 89, 119, 149, 179, 209, 239})
        if (auto found = player.reached.find(milestone); found != player.reached.end())
            std::cout << "level " << milestone << ": " << Time(found->second) << '\n';
    for (const auto& [what, when] : player.firsts)
        std::cout << "first " << what << ": " << Time(when) << '\n';
    for (const auto& [door, needs] : player.lacked)
        for (const auto& [need, until] : needs)
            std::cout << "at " << door << " he lacks " << need << " for " << Time(until - player.reached[door]) << '\n';
    if (!chart.empty())
        Chart::Write(chart, {level, power, gold, bag});
}

}

int main(int count, char** arguments) {
    std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.size() < 2 || (words[0] != "play" && words[0] != "levels" && words[0] != "hang")) {
        std::cerr << Usage;
        return 2;
    }
    try {
        Builder builder(words[1]);
        builder.Build();
        LoadConfig::Init([&](std::string_view path) { return builder.Content(path); });
        Random::Seed(1);
        const Sheet& progress = builder.library.Read("balance/progress");
        if (words[0] == "play") {
            ShowDays(progress, words.size() > 2 ? numbers::ParseInt(words[2]) : 30, words.size() > 3 ? words[3] : "");
            return 0;
        }
        std::vector<int> levels;
        for (std::size_t i = 2; i < words.size(); i++)
            levels.push_back(numbers::ParseInt(words[i]));
        if (levels.empty())
            levels = {1, 5, 10, 20, 30, 40, 50, 59, 70, 89, 100, 119, 149, 179, 209, 239, 255, 299};
        bool hang = words[0] == "hang";
        if (hang)
            std::cout << "level  map until a loss energy pays   lasts  half an hour\n";
        for (int level : levels)
            (hang ? ShowHangingUp : ShowLevel)(progress, level);
    } catch (const SourceError& error) {
        std::cerr << "error: " << error.what() << '\n';
        return 1;
    }
}
