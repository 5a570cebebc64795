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

// What one row of the three equipment tables says. They share their columns; each uses a part of them.
struct EquipmentLine {
    float level = 0;
    std::string name;
    float attack = 0, defence = 0, hp = 0, dodge = 0, hitrate = 0; // the piece's base values
    float attackAffix = 0, hitrateAffix = 0, critAffix = 0, defenceAffix = 0, hpAffix = 0, dodgeAffix = 0;
    float strongPoint = 0, healthPoint = 0, staminaPoint = 0, bodyPoint = 0, allPoint = 0;
    float critTime = 0, hpPercent = 0, critRisistance = 0;
};

// What one point is worth to a role of a sect.
struct ArtGrowth {
    float attack = 0, defence = 0, hp = 0, hitrate = 0, dodge = 0, crit = 0, critRisistance = 0;
};

using SuitLine = std::array<float, 16>;

// The tables that come with the game, parsed. A broken row is reported and left out.
class LoadConfig {
public:
    // Never null; empty until Init.
    static std::shared_ptr<LoadConfig> instance;

    // Gives a text by its path; the game passes Resources::Read.
    using Texts = std::function<std::string(std::string_view path)>;
    // At every start of the main scene: the fight panel changes the maps' levels as the role goes on.
    static void Init(const Texts& read);

    std::vector<Item> library;             // the catalogue, in table order
    std::vector<std::shared_ptr<Map>> map; // in table order
    std::vector<Item2> itemlist;           // the partner's catalogue
    // The partner's ranks, which count for the role too: a list of fields a record.
    using Records = std::vector<std::vector<std::string>>;
    Records joblist;

    // None when the table has no such row.
    const LevelUp* Level(int level) const;
    std::shared_ptr<Monster> GetMonster(const std::string& id) const;
    // The first of the table with these words in its name, or with that id.
    std::shared_ptr<Monster> FindMonster(std::string_view words) const;
    std::shared_ptr<Item2> GetItem(const std::string& id) const;
    const Item* FindItem(const std::string& name) const;
    const Item* FindItemById(const std::string& id) const;
    const EquipmentLine* EquipmentRow(int row) const;   // Config/Equipment
    const EquipmentLine* MagicWeaponRow(int row) const; // Config/Special_Base
    const EquipmentLine* AccessoryRow(int row) const;   // Config/Special_Base2
    // Without a sect: the row of the last.
    const ArtGrowth& Growth(Art art) const;
    // The bonuses of a suit of this tier; zeros when the table has none.
    const SuitLine& Suit(int tier) const;

    // Writes the skill table into the role's hearts. They keep their levels unless the role is new.
    void LoadSkill(Player& role, bool fresh) const;

private:
    // By row, with gaps where a row is missing or broken.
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

    // A monster has all the fields of a role, and a day meets few of them: it is made of its row when first asked for.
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

// A new item from the catalogue; none when it has no such item. `type` says what the name is.
inline constexpr int ByName = 0, ById = 1;
std::shared_ptr<Item> GetItem(std::string_view name, int type);

// A new id for a piece of equipment.
std::string GetID();

// How many of a stack can be used at once.
int LimitCount(const Item& item);
