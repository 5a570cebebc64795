#pragma once
#include "model/Heart.h"
#include "model/Item.h"
#include "model/Item2.h"
#include "model/LevelUp.h"
#include "model/Map.h"
#include "model/Monster.h"
#include "model/Table.h"
#include <functional>
#include <optional>
#include <unordered_map>

class Player;

// A row of one of the three equipment tables. They share their columns, but each uses only a part of them.
struct EquipmentLine {
    float level = 0;
    std::string name;
    float attack = 0, defence = 0, hp = 0, dodge = 0, hitrate = 0; // the piece's base values
    float attackAffix = 0, hitrateAffix = 0, critAffix = 0, defenceAffix = 0, hpAffix = 0, dodgeAffix = 0;
    float strongPoint = 0, healthPoint = 0, staminaPoint = 0, bodyPoint = 0, allPoint = 0;
    float critTime = 0, hpPercent = 0, critRisistance = 0;
};

// The values that one attribute point brings to a role of a sect.
struct ArtGrowth {
    float attack = 0, defence = 0, hp = 0, hitrate = 0, dodge = 0, crit = 0, critRisistance = 0;
};

using SuitLine = std::array<float, 16>;

// The tables that come with the game, parsed. A broken row is reported and left out.
class LoadConfig {
public:
    // The tables in use. Never null; empty until Init.
    static std::shared_ptr<LoadConfig> instance;

    // Returns the text of a table by its path; the game passes Resources::Read.
    using Texts = std::function<std::string(std::string_view path)>;
    // Reads all tables. Called at every start of the main scene, since the fight panel changes the maps' levels as the
    // role advances.
    static void Init(const Texts& read);

    std::vector<Item> library;             // the catalogue, in table order
    std::vector<std::shared_ptr<Map>> map; // in table order
    std::vector<Item2> itemlist;           // the partner's catalogue
    // The partner's ranks, which count for the role too; each record is a list of fields.
    using Records = std::vector<std::vector<std::string>>;
    Records joblist;

    // These return null when their table has no such row.
    const LevelUp* Level(int level) const;
    std::shared_ptr<Monster> GetMonster(const std::string& id) const;
    // The first monster with these words in its name, or with that id.
    std::shared_ptr<Monster> FindMonster(std::string_view words) const;
    std::shared_ptr<Item2> GetItem(const std::string& id) const;
    const Item* FindItem(const std::string& name) const;
    const Item* FindItemById(const std::string& id) const;
    const EquipmentLine* EquipmentRow(int row) const;   // Config/Equipment
    const EquipmentLine* MagicWeaponRow(int row) const; // Config/Special_Base
    const EquipmentLine* AccessoryRow(int row) const;   // Config/Special_Base2
    // The growth of a sect's roles. 丐帮 and roles without a sect share the last row.
    const ArtGrowth& Growth(Art art) const;
    // The bonuses of a suit of this tier; zeros when the table has none.
    const SuitLine& Suit(int tier) const;

    // Writes the skill table into the role's hearts. They keep their levels unless the role is `fresh`.
    void LoadSkill(Player& role, bool fresh) const;

private:
    // The rows of a table by their number, with gaps where one is missing or broken.
    template <class T>
    struct Lines : std::vector<std::optional<T>> {
        void Put(int row, const T& line);
        const T* At(int row) const;
    };

    static Records ReadRecords(const Texts& read, const std::string& path);
    void LoadMonster(const Texts& read);
    void LoadLeveUp(const Texts& read);
    void LoadLibrary(const Texts& read);
    void LoadMap(const Texts& read);
    void LoadProp(const Texts& read);
    void LoadEquipment(const Texts& read);
    void LoadGrowth(const Texts& read);
    void LoadHearts(const Texts& read);

    // A row of the monster table. Its monster is built when first asked for, since it has many fields, and few are
    // met in a day.
    struct MonsterRow {
        std::string id, name, text;
        mutable std::shared_ptr<const Monster> made = nullptr;
        std::shared_ptr<Monster> New() const;
    };
    std::vector<MonsterRow> monster; // in table order
    std::unordered_map<std::string, std::size_t> monstersById, itemsById, itemsByName;
    Lines<LevelUp> levelup;
    Lines<EquipmentLine> equipment, magicWeapon, accessory;
    Lines<SuitLine> suit;
    Lines<ArtGrowth> growth;
    std::array<Heart, 9> hearts;
};

// A new copy of an item of the catalogue; null when it has no such item. `type` tells whether `name` is the item's name
// or its id.
inline constexpr int ByName = 0, ById = 1;
std::shared_ptr<Item> GetItem(std::string_view name, int type);

// A new id for a piece of equipment.
std::string GetID();

// How many of a stack can be used at once.
int LimitCount(const Item& item);
