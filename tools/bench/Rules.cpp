/*
 * Times the game's rules without a scene: loading the tables, computing a role's attributes,
 * turning it into JSON and back, making monsters and paying wins. The tables come first, and one
 * late role serves the timings that follow.
 */
#include "Bench.h"
#include "engine/Resources.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "tools/late_game/LateGame.h"

namespace {

void LoadTables() {
    LoadConfig::Init(Resources::Text);
}

}

void MeasureRules() {
    // Loaded once beforehand, because the sizes in the next call's text are read before it
    // measures anything.
    LoadTables();
    Time("all tables loaded", LoadTables,
         std::to_string(LoadConfig::instance->library.size()) + " items, " +
             std::to_string(LoadConfig::instance->map.size()) + " maps");

    auto role = LateRole();
    std::string json = ToJson(*role);
    std::string size = std::to_string(json.size()) + " bytes";
    Time("an attribute pass", [&] { role->CalculateBaseAttribute(); });
    Time(
        "a role to JSON", [&] { ToJson(*role); }, size);
    Time(
        "a role from JSON",
        [&] {
            Player read;
            FromJson(json, read);
        },
        size);
    // Takes the first id of a list parted by slashes; without a slash `find` gives `npos` and the
    // whole text is the id.
    std::string monsters = LoadConfig::instance->map.front()->monsterID, id = monsters.substr(0, monsters.find('/'));
    Time("a hundred monsters", [&] {
        for (int i = 0; i < 100; i++)
            LoadConfig::instance->GetMonster(id);
    });
    Time("a thousand wins paid", [&] {
        for (int i = 0; i < 1000; i++) {
            role->AddExp(1, 0);
            role->AddGold(1, 0);
            role->AddKillCount(1, false);
        }
    });
}
