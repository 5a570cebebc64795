#include "battle/Drops.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Strings.h"
#include "model/Food.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>
#include <map>

namespace {

constexpr int Certain = 1'000'000;
constexpr int FirstPiece = 70000, LastPiece = 70007; // equipment made for slot 0 to 7
constexpr auto AnyGem = "9001001";
constexpr int GemsFound = GemKinds - (LastSpar - FirstSpar + 1); // kinds; a draw of any other kind brings nothing
constexpr auto Cloth = "6001231";
constexpr auto BossReward = "100元宝";

constexpr float FirstCappedLevel = 50;
constexpr int DailyRefills = 3; // found food per day, in multiples of the role's full energy
constexpr float UnknownFood = 6'000'000;

// The numbers of the reasons for which a thing or a balance is given.
constexpr int FoundFoodSource = 7, FoundItemSource = 8, SweptFoodSource = 9, BossItemSource = 10, SweptItemSource = 11;
constexpr int FoundIngotsSource = 105, BossIngotsSource = 106, SweptIngotsSource = 107;

int PieceSlot(const std::string& id) {
    int number = numbers::ParseInt(id);
    return number >= FirstPiece && number <= LastPiece ? number - FirstPiece : -1;
}

// The catalogue's item for a drop's id; null if it doesn't exist, or if the draw for any gem falls on a kind that is
// never found.
const Item* ItemOf(const std::string& id) {
    if (id != AnyGem)
        return LoadConfig::instance->FindItemById(id);
    int kind = Random::Whole(1, GemKinds);
    if (kind >= FirstSpar && kind <= LastSpar)
        return nullptr;
    return FindGem(kind, 1);
}

std::string Place(const Map& map) {
    return map.maptype == MapType::BOSS ? "" : "在" + map.nickName;
}

std::string Got(const Map& map, const Item& item) {
    return Place(map) + "得到 " + GetQualityColor(item);
}

// What an ingot note is worth; 0 for everything else.
int NoteValue(const Item& item) {
    constexpr std::string_view ingots = "元宝";
    std::string_view name = item.nickName;
    return name.ends_with(ingots) ? numbers::ParseInt(name.substr(0, name.size() - ingots.size())) : 0;
}

// Puts items into the bag. Ingot notes are cashed at once if the player has set it so.
void Give(Player& role, const Item& item, int count, int source, int ingotSource) {
    int value = role.log->autoyb ? NoteValue(item) : 0;
    if (value > 0)
        role.AddYB(static_cast<double>(value) * count, ingotSource);
    else
        Player::current->bag.AddItem(item, true, count, source);
}

// Gives a found item and says `words`. Food that the role may no longer take today is neither given nor mentioned.
void GiveFound(Player& role, const Item& item, int count, const std::string& words) {
    bool food = item.madeType == FoodMadeType;
    if (food && !CheckFood(role, item, count))
        return;
    Game().ShowRollTip(words);
    Give(role, item, count, food ? FoundFoodSource : FoundItemSource, FoundIngotsSource);
}

std::shared_ptr<Equipment> MakePiece(const Player& role, const Monster& monster, int slot) {
    // Found pieces keep to what the role's realm can wear. Only after the seventh breakthrough, where levels end at
    // 255, they may be higher.
    int realm = 30 * static_cast<int>(role.rb), highest = realm + 60, instead = realm + 50;
    int level = monster.level >= static_cast<float>(highest) ? instead : numbers::ToInt(monster.level);
    return Equipment::CreatEquipment(slot, level, monster.nickName, monster.boss ? 2 : 1);
}

void GivePiece(const Map& map, std::shared_ptr<Equipment> piece) {
    Game().ShowRollTip("在" + map.nickName + "得到 " + GetQualityColor(*piece));
    Player::current->bag.AddEquipment(std::move(piece), true);
}

// Whether the bag has room for another piece. A full bag clears itself first.
bool MakeRoomForPiece(Knapsack& bag) {
    if (bag.FreePieces() < 1)
        bag.ClearEquipment();
    return bag.FreePieces() > 0;
}

// Counts the kill, draws each drop, and passes the item or the piece that fell to one of the two callbacks.
template <class FoundItem, class FoundPiece>
void Draw(Player& role, const Monster& monster, const std::vector<Drop>& drops, FoundItem foundItem,
          FoundPiece foundPiece) {
    role.AddKillCount(1, monster.boss);
    for (const Drop& drop : drops) {
        if (Random::Whole(0, Certain - 1) >= drop.chance)
            continue;
        if (int slot = PieceSlot(drop.id); slot >= 0) {
            if (auto piece = MakePiece(role, monster, slot))
                foundPiece(std::move(piece));
        } else if (const Item* item = ItemOf(drop.id))
            foundItem(*item);
    }
}

int ChanceOf(const Drop& drop) {
    return drop.id == AnyGem ? std::min(drop.chance, Certain) * GemsFound / GemKinds : drop.chance;
}

// The chance that at least one of two independent draws succeeds.
int EitherOf(int chance, int other) {
    double neither = static_cast<double>(std::max(Certain - chance, 0)) * std::max(Certain - other, 0) / Certain;
    return Certain - numbers::ToInt(neither);
}

std::string DropGroup(const std::string& itemName) {
    static const std::map<std::string, std::vector<std::string>> groups = {
        {"135门派技能",
         {"技能·化功大法", "技能·北冥神功", "技能·棒打狗头", "技能·斗转星移", "技能·摩诃无量", "技能·炎龙无双"}},
        {"85门派技能",
         {"技能·上苍之怒", "技能·金光乍现", "技能·鬼雾水刃", "技能·土流大河", "技能·春木之歌", "技能·火蛇之舞"}},
        {"65门派技能",
         {"技能·飞雪龙闪", "技能·圣火圣隐", "技能·醉仙神剑", "技能·摧心魔咒", "技能·断浪龙印", "技能·不败佛指"}},
        {"四象宝珠", {"白虎宝珠", "青龙宝珠", "玄武宝珠", "朱雀宝珠"}},
        {"一级宝石", {"一级生命宝石"}},
        {"食物", {"煎饼", "青椒肉丝", "炒面", "面包", "鱼香肉丝", "汉堡", "牛排", "咖喱饭", "烧鸡", "蛋炒饭"}},
    };
    for (const auto& [group, names] : groups)
        if (std::ranges::find(names, itemName) != names.end())
            return group;
    return itemName;
}

}

std::vector<Drop> DropsOf(const Monster& monster) {
    std::vector<Drop> drops;
    for (const std::string& entry : monster.droplist) {
        auto parts = Split(entry, "*");
        if (parts.size() == 2)
            drops.push_back({std::string(parts[0]), numbers::ParseInt(parts[1])});
    }
    return drops;
}

std::vector<NamedDrop> NamedDropsOf(const Monster& monster) {
    std::vector<NamedDrop> named;
    for (const Drop& drop : DropsOf(monster)) {
        const Item* item = LoadConfig::instance->FindItemById(drop.id);
        if (!item && PieceSlot(drop.id) < 0)
            continue;
        std::string name = item ? DropGroup(item->nickName) : "装备";
        auto known = std::ranges::find(named, name, &NamedDrop::name);
        if (known == named.end())
            named.push_back({name, ChanceOf(drop)});
        else
            known->chance = EitherOf(known->chance, ChanceOf(drop));
    }
    return named;
}

void GetReward(Player& role, const Monster& monster, const Map& map) {
    auto give = [&](const Item& item) { GiveFound(role, item, 1, "战胜" + monster.nickName + Got(map, item)); };
    Draw(role, monster, DropsOf(monster), give,
         [&](std::shared_ptr<Equipment> piece) { GivePiece(map, std::move(piece)); });
    if (!monster.boss || map.maptype != MapType::BOSS)
        return;
    constexpr float levelsPerNote = 44.7f;
    int notes = std::max(numbers::ToInt(monster.level / levelsPerNote), 1);
    if (const Item* note = LoadConfig::instance->FindItem(BossReward)) {
        Game().ShowRollTip("在" + map.nickName + "得到 " + GetQualityColor(*note) + "*" + std::to_string(notes));
        Give(role, *note, notes, BossItemSource, BossIngotsSource);
    }
}

void Gathered::AddKill(Player& role, const Monster& monster, const std::vector<Drop>& drops, const Map& map) {
    auto gather = [&](const Item& item) {
        if (item.madeType == FoodMadeType) {
            if (CheckFood(role, item, 1))
                Player::current->bag.AddItem(item, true, 1, SweptFoodSource);
            return;
        }
        auto heap = std::ranges::find(heaps, &item, &Heap::item);
        if (heap == heaps.end())
            heaps.push_back({&item, 1});
        else
            heap->count++;
    };
    Draw(role, monster, drops, gather, [&](std::shared_ptr<Equipment> piece) {
        // Once a piece had to be thrown away, there is no room for the others either.
        if (thrownAway == 0 && MakeRoomForPiece(role.bag))
            GivePiece(map, std::move(piece));
        else
            thrownAway++;
    });
}

void Gathered::HandOut(Player& role, const Map& map) const {
    for (const auto& [item, count] : heaps) {
        Game().ShowRollTip(Got(map, *item) + std::to_string(count) + "个");
        Give(role, *item, count, SweptItemSource, SweptIngotsSource);
    }
    if (thrownAway > 0)
        Knapsack::TellOfLoss(std::to_string(thrownAway) + "件装备");
}

void PayExpectedDrops(Player& role, const Monster& monster, const Map& map, int kills) {
    role.AddKillCount(kills, false);
    for (const Drop& drop : DropsOf(monster)) {
        int count = numbers::ToInt(static_cast<double>(drop.chance) * kills / Certain);
        const Item* item = ItemOf(PieceSlot(drop.id) >= 0 ? Cloth : drop.id);
        if (!item || count < 1)
            continue;
        GiveFound(role, *item, count, "战胜" + monster.nickName + Got(map, *item) + "*" + std::to_string(count));
    }
    Game().ShowRollTip("<color=red>扫荡次数超过10000将会把获得的装备转换为3级棉布\n精力上限之后将不会获得食物</color>");
}

bool CheckFood(Player& role, const Item& food, int count) {
    if (role.level < FirstCappedLevel)
        return true;
    if (role.Alreadyenergy() >= DailyRefills * role.Maxenergy())
        return false;
    float energy = FoodEnergy(food.nickName, role);
    role.SetAlreadyenergy(role.Alreadyenergy() + (energy > 0 ? energy : UnknownFood) * static_cast<float>(count));
    return true;
}
