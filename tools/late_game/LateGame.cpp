#include "LateGame.h"
#include "battle/Stages.h"
#include "engine/Application.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/ActiveSkills.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "persistence/PlayerInfo.h"
#include "shell/UIManager.h"

namespace {

// Wins all stages in reach. Each realm won opens the next, so it goes on until nothing new is in reach.
void WinStages(Player& role) {
    for (std::size_t won = 1; won != role.logCopy.size();) {
        won = role.logCopy.size();
        UpdateChain(role, MapType::Fam);
        for (int type : {MapType::Copy, MapType::Fam, MapType::BOSS})
            for (const auto& map : MapsInReach(role, type)) {
                if (FindLogCopy(role, map->id))
                    continue;
                LogCopy& stage = role.logCopy.emplace_back();
                stage.id = map->id;
                stage.maptype = type;
                stage.addcount = 3;
                stage.die = true;
                stage.maxFloor = 101;
                stage.SetLimitCount(type == MapType::Fam ? 1 : map->LimitCount());
                if (type == MapType::Fam)
                    role.maxfloor = std::max(role.maxfloor, std::stoi(map->id));
            }
    }
}

void WearFullSet(Player& role) {
    constexpr int HighestPiece = 600, AccessoryLevel = 100, HighestSuit = 3;
    constexpr auto Gem = "9006009";
    role.BaseEquipmentInit(true);
    role.BaseArmor(AccessoryLevel);
    role.BaseMounts(AccessoryLevel);
    role.BaseHiddenWeapon(AccessoryLevel);
    int level = std::min(numbers::ToInt(role.level) / 10 * 10, HighestPiece);
    for (int slot = Equipment::Ring; slot <= Equipment::Boots; slot++) {
        auto piece = role.equipmentlist[slot] = Equipment::CreatEquipment(slot, level);
        piece->use = true;
        piece->suit = HighestSuit;
        for (Item& hole : role.HoleList(slot)) {
            hole = *GetItem(Gem, ById);
            hole.use = true;
        }
    }
}

void FillBag(Knapsack& bag) {
    constexpr std::size_t Stacks = 500, Pieces = 100;
    const auto& catalogue = LoadConfig::instance->library;
    for (std::size_t i = 0; i < catalogue.size() && bag.itemList.size() < Stacks; i++) {
        auto stack = std::make_shared<Item>(catalogue[i]);
        stack->SetCount(i % 7 == 0 ? 1 : Random::Whole(2, i % 11 == 0 ? 9'000'000 : 999));
        bag.itemList.push_back(std::move(stack));
    }
    while (bag.equipmentList.size() < Pieces) {
        int level = Random::Whole(1, 25) * 10, materials = Random::Whole(0, 5);
        auto piece = Equipment::CreatEquipment(Random::Whole(0, 7), level, "", materials, Random::Whole(0, 9) == 0);
        piece->intensifyLV = static_cast<float>(Random::Whole(0, 3) == 0 ? Random::Whole(1, 15) : 0);
        bag.equipmentList.push_back(std::move(piece));
    }
}

void Put(Knapsack& bag, const std::string& wish) {
    auto parts = Split(wish, "=");
    auto item = GetItem(parts[0], ByName);
    if (!item)
        throw std::runtime_error("there is no item " + std::string(parts[0]));
    bag.AddItem(*item, true, parts.size() > 1 ? numbers::ParseInt(parts[1]) : 1, 0);
}

}

std::shared_ptr<Player> LateRole(int level) {
    auto role = Player::current = std::make_shared<Player>();
    role->level = static_cast<float>(level);
    while (role->LevelCap() <= level && role->rb < Rebirth::Ten)
        role->rb = static_cast<Rebirth>(static_cast<int>(role->rb) + 1);
    LoadConfig::instance->LoadSkill(*role, true);
    for (int index = 1; index <= HeartCount; index++)
        role->HeartAt(index).use = true;
    role->heart1.skill1.use = true;
    role->skill.fill(std::make_shared<Skill>(role->heart1.skill1));
    role->AddExp(0, -1); // sets the experience that the next level takes
    WearFullSet(*role);
    WinStages(*role);
    return role;
}

bool WriteSave() {
    Player::current->log->version = Application::Version();
    Object scene;
    scene.Hide(); // nothing starts
    auto& game = scene.Add<UIManager>();
    PlayerInfo::ReadGame(true);
    auto texts = game.GetSaveInfo();
    return PlayerInfo::SaveGame(texts.player, texts.equipment, texts.bag);
}

bool WriteLateGame(const std::string& home, const std::vector<std::string>& items, int level) {
    World::Set(nullptr); // nobody is told
    Application::Set("home", home);
    Random::Seed(1);
    LoadConfig::Init(Resources::Text);
    auto role = LateRole(level);
    role->nickName = "云中剑客";
    role->log->birthtime = "2026-01-01 10:00";
    role->log->signlist.push_back(role->log->birthtime);
    role->log->maxItemBagCount = 500;
    role->SetGold(8'632'000);
    role->SetyB(15'420);

    Knapsack& bag = role->bag;
    for (const std::string& item : items)
        Put(bag, item);
    if (items.empty())
        FillBag(bag);
    role->CalculateBaseAttribute();
    return WriteSave();
}
