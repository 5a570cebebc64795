#include "Bench.h"
#include "engine/Resources.h"
#include "model/LoadConfig.h"
#include "model/Player.h"

namespace {

void LoadTables() {
    LoadConfig::Init(Resources::Text);
}

// Wears a full set with gems and has been on 300 maps.
std::shared_ptr<Player> LateRole() {
    auto role = Player::current = std::make_shared<Player>();
    role->level = 255;
    LoadConfig::instance->LoadSkill(*role, true);
    role->BaseEquipmentInit(true);
    role->BaseArmor(100);
    role->BaseMounts(100);
    role->BaseHiddenWeapon(100);
    for (int slot = 0; slot < 8; slot++) {
        auto piece = role->equipmentlist[slot] = Equipment::CreatEquipment(slot, 250);
        piece->use = true;
        piece->suit = 3;
        for (Item& hole : role->HoleList(slot)) {
            hole = *GetItem("9006009", 1);
            hole.use = true;
        }
    }
    for (int stage = 0; stage < 300; stage++)
        role->logCopy.emplace_back().id = std::to_string(5070000 + stage);
    return role;
}

}

void MeasureRules() {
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
