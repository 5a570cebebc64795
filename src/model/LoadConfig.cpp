/*
 * Parses the game's text tables into memory and answers lookups in them. Init fills a new
 * LoadConfig table by table and then puts it in place of the old one. Except for the hearts and
 * the job list, a row is kept only if Good() accepts it. Numbered tables go into Lines, indexed by
 * row or level; items and monsters go into vectors, with maps from id or name to position. Lookups
 * hand out fresh copies or pointers into the tables, and LoadSkill writes the skill table into a
 * role.
 */
#include "model/LoadConfig.h"
#include "engine/DateTime.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/ActiveSkills.h"
#include "model/Brief.h"
#include "model/Gems.h"
#include "model/Player.h"
#include "model/World.h"
#include <algorithm>
#include <ctime>

namespace {

constexpr float BossQuality = 4.95f;
constexpr float GemFactor = 1.007235f;
constexpr int SuitColumns = 16;
constexpr const char* MonsterTable = "Config/MonsterTable";

std::string WithLineBreaks(const std::string& text) {
    return Replace(text, "\\n", "\n");
}

Monster ReadMonster(TableRow& row) {
    Monster m;
    m.id = row.Text(1);
    m.nickName = row.Text(2);
    m.ce = row.Number(3);
    m.level = row.Number(4);
    m.quality = row.Number(5);
    m.introduce = row.Text(6);
    m.artAttribute = row.Text(7);
    m.attack2 = row.Number(8);
    m.defence2 = row.Number(9);
    m.hp = m.maxHp2 = row.Number(10);
    m.hitRate = row.Number(12);
    m.dodge = row.Number(13);
    m.crit = row.Number(14);
    m.critRisistance = row.Number(15);
    m.hpReply = row.Number(16);
    m.luck = row.Number(17);
    m.notAttack = row.Number(28);
    m.SetGold(row.Number(29));
    m.SetyB(row.Number(30));
    m.MB = row.Number(31);
    m.friendValue = row.Number(32);
    // The table counts the arts from 1, the enum from 0: 1 to 6 become 0 to 5. Any other number
    // leaves the default art.
    int art = row.Whole(33);
    if (art >= 1 && art <= 6)
        m.art = static_cast<Art>(art - 1);
    m.SetExp(row.Number(34));
    // Kept in a variable, since Split returns views into it.
    std::string drops = row.Text(36);
    for (std::string_view drop : Split(drops, "^"))
        m.droplist.emplace_back(drop);
    m.skill = row.Text(37);
    m.critTime = 1.5f;
    // A quality of 5 makes a boss; 4.9 doesn't.
    m.boss = m.quality >= BossQuality;
    return m;
}

// Reads the columns that all three equipment tables have.
EquipmentLine ReadLine(TableRow& row) {
    int column = 3;
    EquipmentLine line;
    line.name = row.Text(2);
    // The order of this list is the order of the columns, from attack in 3 to allPoint in 18.
    // Moving an entry shifts the values of others.
    for (float EquipmentLine::*value :
         {&EquipmentLine::attack, &EquipmentLine::defence, &EquipmentLine::hp, &EquipmentLine::dodge,
          &EquipmentLine::hitrate, &EquipmentLine::attackAffix, &EquipmentLine::hitrateAffix, &EquipmentLine::critAffix,
          &EquipmentLine::defenceAffix, &EquipmentLine::hpAffix, &EquipmentLine::dodgeAffix,
          &EquipmentLine::strongPoint, &EquipmentLine::healthPoint, &EquipmentLine::staminaPoint,
          &EquipmentLine::bodyPoint, &EquipmentLine::allPoint})
        line.*value = row.Number(column++);
    return line;
}

constexpr const char *HeavenlyPunishment = "天罚", *HigherPunishment = "真·天罚";

bool IsPunishment(const Skill& skill) {
    return Contains(skill.nickName, HeavenlyPunishment);
}

// Updates a skill from the table. A learned skill keeps its name and text, which a book may have changed.
void Refresh(Skill& skill, const Skill& known) {
    skill.heartIndex = known.heartIndex;
    skill.id = known.id;
    skill.targetCount = known.targetCount;
    // A punishment skill, in its lower or higher form, is left to RenameHeavenlyPunishment, which
    // tells the higher one by its name; writing the table's name here would forget it.
    if (skill.use || IsPunishment(skill))
        return;
    skill.nickName = known.nickName;
    skill.introduce = known.introduce;
    skill.main = known.main;
}

// The eighth heart's first skill takes its higher form at a VIP level, and keeps it.
void RenameHeavenlyPunishment(Player& role) {
    constexpr int vipThatNeedsNoBook = 8;
    Skill& skill = role.heart8.skill1;
    // The name itself records the higher form, so a role that has it keeps it even if its VIP
    // level is below 8.
    if (role.Vip() >= vipThatNeedsNoBook || skill.nickName == HigherPunishment) {
        skill.nickName = HigherPunishment;
        skill.introduce = "是天罚的升级版本，使目标降低总生命值的12%。习得方式：未知";
    } else {
        skill.nickName = HeavenlyPunishment;
        skill.introduce = "天罚降临，使目标降低当前生命值的12%。习得方式：可用天罚残页在洞府>奇遇处兑换<color=yellow>"
                          "需要先学习心法·阴阳卷才可以使用此技能</color>";
    }
}

void ReadSpecialColumns(TableRow& row, EquipmentLine& line) {
    line.critTime = row.Number(19);
    line.hpPercent = row.Number(21);
    line.critRisistance = row.Number(33);
}

}

std::shared_ptr<LoadConfig> LoadConfig::instance = std::make_shared<LoadConfig>();

void LoadConfig::Init(const Texts& read) {
    // Filled on the side, so the old tables stay in use until every loader is done. Pointers from
    // FindItem, Level and the like die with the old object, so don't keep them across an Init.
    auto config = std::make_shared<LoadConfig>();
    config->LoadMonster(read);
    config->LoadLeveUp(read);
    config->LoadLibrary(read);
    config->LoadMap(read);
    config->joblist = ReadRecords(read, "A_New_Config/JobPanel");
    config->LoadProp(read);
    config->LoadEquipment(read);
    config->LoadGrowth(read);
    config->LoadHearts(read);
    instance = std::move(config);
}

// Text such as a^b&c^d becomes the records {a, b} and {c, d}. The fields are copied into strings,
// because the views end with `text`.
LoadConfig::Records LoadConfig::ReadRecords(const Texts& read, const std::string& path) {
    Records records;
    std::string text = read(path);
    for (std::string_view record : Split(text, "&")) {
        auto fields = Split(record, "^");
        records.emplace_back(fields.begin(), fields.end());
    }
    return records;
}

void LoadConfig::LoadMonster(const Texts& read) {
    std::string text = read(MonsterTable);
    for (TableRow row : Table(MonsterTable, text, Table::Config).CompleteRows(3, 38)) {
        Monster m = ReadMonster(row);
        std::string key(Trim(m.id));
        // Spoiling the row makes Good() fail, so the first monster with an id stays and later ones
        // are left out.
        if (monstersById.contains(key))
            row.Spoil(1, "repeats the id " + key);
        if (!row.Good())
            continue;
        // The position is taken before the row is appended, so it is the row's own: 0 for the
        // first. Of the parsed monster only id, name and text stay; parsing it here brings out
        // faults at loading, not in the middle of play.
        monstersById.emplace(key, monster.size());
        monster.push_back({m.id, m.nickName, std::string(row.FullText())});
    }
}

void LoadConfig::LoadLeveUp(const Texts& read) {
    std::string text = read("Config/LevelUp");
    for (TableRow row : Table("Config/LevelUp", text, Table::Config).CompleteRows(1, 15)) {
        int key = row.Whole(0);
        LevelUp level;
        int column = 1;
        // In column order, which differs from the struct's: book9 and book9gold come last, in
        // columns 13 and 14.
        for (float LevelUp::*value :
             {&LevelUp::level, &LevelUp::book135, &LevelUp::book246, &LevelUp::book789, &LevelUp::pet, &LevelUp::gold,
              &LevelUp::book135gold, &LevelUp::book246gold, &LevelUp::book789gold, &LevelUp::intensifyRate,
              &LevelUp::intensifyGold, &LevelUp::intensifyValue, &LevelUp::book9, &LevelUp::book9gold})
            level.*value = row.Number(column++);
        if (row.Good())
            levelup.Put(key, level);
    }
}

void LoadConfig::LoadLibrary(const Texts& read) {
    std::string text = read("Config/BaseProp");
    for (TableRow row : Table("Config/BaseProp", text, Table::Config).CompleteRows(3, 19)) {
        Item item;
        item.nickName = row.Text(2);
        item.level = row.Number(3);
        item.quality = row.Number(4);
        item.introduce = row.Text(5);
        item.binding = row.Number(6);
        item.maxAdd = row.Number(7);
        item.sale = row.Number(8);
        item.use = row.Text(9) == "1";
        item.getInShop = row.Number(10);
        item.SetYBprice(row.Number(11));
        item.MBprice = row.Number(12);
        item.price = row.Number(13);
        item.bigtype = row.Number(14);
        item.madeType = row.Number(15);
        item.typeIntroduce = row.Text(16);
        item.smalltype = row.Whole(18);
        // Columns 19 and 20 are read only for gems, so other rows may stop at 18. A 100 in column
        // 19 becomes about 100.7235, and the text of that value takes the place of ef1.
        if (item.bigtype == GemBigType) {
            item.hole1 = row.Number(19) * GemFactor;
            item.introduce = Replace(item.introduce, "ef1", StatText(item.hole1));
        }
        if (item.bigtype == GemBigType && item.smalltype == 2) {
            item.hole2 = row.Number(20) * GemFactor;
            item.introduce = Replace(item.introduce, "ef2", StatText(item.hole2));
        }
        item.SetId(row.Text(1));
        if (itemsById.contains(item.id))
            row.Spoil(1, "repeats the id " + item.id);
        if (!row.Good())
            continue;
        itemsById.emplace(item.id, library.size());
        // emplace doesn't overwrite: ids are unique here, but names may repeat, and a name then
        // finds the first item in table order.
        itemsByName.emplace(item.nickName, library.size());
        library.push_back(item);
    }
}

void LoadConfig::LoadMap(const Texts& read) {
    std::string text = read("Config/BaseMap");
    for (TableRow row : Table("Config/BaseMap", text, Table::Config).CompleteRows(2, 10)) {
        auto place = std::make_shared<Map>();
        place->id = row.Text(1);
        place->nickName = row.Text(2);
        place->maptype = row.Whole(3);
        place->level = row.Number(4);
        place->monsterID = Replace(row.Text(5), "//", "/");
        place->plant = row.Text(7);
        place->introduce = WithLineBreaks(row.Text(8));
        place->SetLimitCount(row.Number(9));
        if (row.Good())
            map.push_back(place);
    }
}

void LoadConfig::LoadProp(const Texts& read) {
    std::string text = read("A_New_Config/Prop");
    for (TableRow row : Table("A_New_Config/Prop", text, Table::NewConfig).CompleteRows(0, 16)) {
        Item2 item;
        item.id = row.Text(0);
        item.nick = row.Text(1);
        item.introduce = row.Text(2);
        item.LSprice = row.Whole(3);
        item.YBprice = row.Whole(4);
        item.MBprice = row.Whole(5);
        item.Goldprice = row.Whole(6);
        item.useLevel = row.Whole(7);
        item.quality = row.Whole(8);
        item.use = row.Text(9);
        item.bigType = row.Text(10);
        item.smallType = row.Text(11);
        item.getAccess = row.Text(12);
        item.att = row.Whole(13);
        item.useMax = row.Whole(14);
        item.shop = row.Whole(15);
        if (row.Good())
            itemlist.push_back(item);
    }
}

void LoadConfig::LoadEquipment(const Texts& read) {
    std::string text = read("Config/Equipment");
    for (TableRow row : Table("Config/Equipment", text, Table::Config).CompleteRows(1, 19)) {
        EquipmentLine line = ReadLine(row);
        // Stored under the row's own number, so a row left out leaves a gap instead of shifting
        // those after it.
        if (row.Good())
            equipment.Put(row.Index(), line);
    }
    text = read("Config/Special_Base");
    for (TableRow row : Table("Config/Special_Base", text, Table::Config).CompleteRows(2, 34)) {
        EquipmentLine line = ReadLine(row);
        ReadSpecialColumns(row, line);
        // Only this table gives a level; in the other two it stays 0.
        line.level = row.Number(0);
        if (row.Good())
            magicWeapon.Put(row.Index(), line);
    }
    text = read("Config/Special_Base2");
    for (TableRow row : Table("Config/Special_Base2", text, Table::Config).CompleteRows(2, 34)) {
        EquipmentLine line = ReadLine(row);
        ReadSpecialColumns(row, line);
        if (row.Good())
            accessory.Put(row.Index(), line);
    }
    text = read("Config/Suit");
    for (TableRow row : Table("Config/Suit", text, Table::Config).CompleteRows(0, SuitColumns)) {
        SuitLine line{};
        for (int column = 1; column < SuitColumns; column++)
            line[column] = row.Number(column);
        if (row.Good())
            suit.Put(row.Index(), line);
    }
}

void LoadConfig::LoadGrowth(const Texts& read) {
    std::string text = read("Config/PlayerArt");
    for (TableRow row : Table("Config/PlayerArt", text, Table::Config).CompleteRows(1, 17)) {
        ArtGrowth line{row.Number(10), row.Number(11), row.Number(12), row.Number(13),
                       row.Number(14), row.Number(15), row.Number(16)};
        if (row.Good())
            growth.Put(row.Index(), line);
    }
}

// Heart n is on row 4n - 2, its skills on that row and the next three.
void LoadConfig::LoadHearts(const Texts& read) {
    std::string text = read("Config/Skill");
    for (TableRow row : Table("Config/Skill", text, Table::Config).CompleteRows(2, 11)) {
        // Row 2 gives 0, which is heart 1 with its first skill. Row 7 gives 5: 5 / 4 = 1 is the
        // second heart, and 5 % 4 = 1 its second skill.
        int number = row.Index() - 2;
        // Nine hearts of four skills take rows 2 to 37; whatever follows is ignored.
        if (number >= 4 * static_cast<int>(hearts.size()))
            break;
        Heart& heart = hearts[number / 4];
        heart.heartIndex = number / 4 + 1;
        if (number % 4 == 0) {
            heart.id = row.Text(1);
            heart.nickName = row.Text(2);
            heart.introduce = row.Text(3);
            heart.learnLevel = row.Number(4);
        }
        Skill& skill = *heart.Skills()[number % 4];
        skill.heartIndex = heart.heartIndex;
        skill.id = row.Text(6);
        skill.nickName = row.Text(7);
        skill.introduce = WithLineBreaks(row.Text(8));
        skill.targetCount = row.Whole(9);
        skill.main = row.Text(10) == "1";
        row.Good(); // only reports a fault: no heart can be left out
    }
}

void LoadConfig::LoadSkill(Player& role, bool fresh) const {
    constexpr float levelOfHigherHearts = 275;
    for (int index = 1; index <= static_cast<int>(hearts.size()); index++) {
        Heart known = hearts[index - 1];
        Heart& heart = role.HeartAt(index);
        // Must come before the fields are filled in, since it replaces the whole heart.
        if (fresh) {
            heart = Heart(index);
            heart.SetCurrentLevel(0);
        }
        heart.id = known.id;
        heart.nickName = known.nickName;
        heart.introduce = known.introduce;
        heart.learnLevel = known.learnLevel;
        heart.maxLevel = role.level > levelOfHigherHearts ? 8192 : 4096;
        for (int i = 0; i < 4; i++)
            Refresh(*heart.Skills()[i], *known.Skills()[i]);
    }
    // After the loop, which may have just replaced the eighth heart.
    RenameHeavenlyPunishment(role);
    RefreshActiveSkills(role);
}

template <class T>
void LoadConfig::Lines<T>::Put(int row, const T& line) {
    // Grows the list as needed and leaves empty places between: a first Put at row 5 makes six
    // places, with 0 to 4 empty. Level numbers come from the table's text, so the bound keeps a
    // mistyped one from claiming huge memory; such a row is dropped without a report.
    constexpr int longestTable = 100'000;
    if (row < 0 || row > longestTable)
        return;
    if (row >= static_cast<int>(this->size()))
        this->resize(row + 1);
    (*this)[row] = line;
}

template <class T>
const T* LoadConfig::Lines<T>::At(int row) const {
    // Null for a number outside the list as well as for a gap. The pointer goes into the list
    // itself, so a Put that grows the list ends it.
    return row >= 0 && row < static_cast<int>(this->size()) && (*this)[row] ? &*(*this)[row] : nullptr;
}

const LevelUp* LoadConfig::Level(int level) const {
    return levelup.At(level);
}

const EquipmentLine* LoadConfig::EquipmentRow(int row) const {
    return equipment.At(row);
}

const EquipmentLine* LoadConfig::MagicWeaponRow(int row) const {
    return magicWeapon.At(row);
}

const EquipmentLine* LoadConfig::AccessoryRow(int row) const {
    return accessory.At(row);
}

const ArtGrowth& LoadConfig::Growth(Art art) const {
    static const ArtGrowth none;
    // Arts 0 to 4 use rows 1 to 5, any other value row 6: art 2 reads row 3. A missing row gives
    // zeros.
    int sect = static_cast<int>(art);
    const ArtGrowth* line = growth.At(sect >= 0 && sect <= 4 ? sect + 1 : 6);
    return line ? *line : none;
}

const SuitLine& LoadConfig::Suit(int tier) const {
    constexpr int lowestTier = 8, highestRow = 17;
    static const SuitLine none{};
    // Tier 8 reads row 0 and tier 25 row 17; higher tiers stay at row 17. Below 8 the row is
    // negative, so At returns null and the suit gives zeros.
    const SuitLine* line = suit.At(std::min(tier - lowestTier, highestRow));
    return line ? *line : none;
}

std::shared_ptr<Monster> LoadConfig::MonsterRow::New() const {
    // Parses the text once and keeps the result as a pattern. Callers get a copy, so what a fight
    // does to one monster doesn't reach the next.
    if (!made) {
        TableRow row(MonsterTable, 0, text, Table::Config.column);
        made = std::make_shared<Monster>(ReadMonster(row));
    }
    return std::make_shared<Monster>(*made);
}

// The keys were trimmed when loaded but `id` isn't, so an id with spaces around it finds nothing.
std::shared_ptr<Monster> LoadConfig::GetMonster(const std::string& id) const {
    auto found = monstersById.find(id);
    return found == monstersById.end() ? nullptr : monster[found->second].New();
}

std::shared_ptr<Monster> LoadConfig::FindMonster(std::string_view words) const {
    auto found = std::ranges::find_if(
        monster, [words](const MonsterRow& one) { return Contains(one.name, words) || one.id == words; });
    return found == monster.end() ? nullptr : found->New();
}

std::shared_ptr<Item2> LoadConfig::GetItem(const std::string& id) const {
    for (const Item2& item : itemlist)
        if (item.id == id)
            return std::make_shared<Item2>(item);
    return nullptr;
}

const Item* LoadConfig::FindItem(const std::string& name) const {
    auto found = itemsByName.find(name);
    return found == itemsByName.end() ? nullptr : &library[found->second];
}

const Item* LoadConfig::FindItemById(const std::string& id) const {
    auto found = itemsById.find(id);
    return found == itemsById.end() ? nullptr : &library[found->second];
}

// Any `type` other than ByName is taken as an id. The copy is the caller's own; setting its count
// leaves the catalogue as it was.
std::shared_ptr<Item> GetItem(std::string_view name, int type) {
    std::string key(Trim(name));
    const Item* item = type == ByName ? LoadConfig::instance->FindItem(key) : LoadConfig::instance->FindItemById(key);
    return item ? std::make_shared<Item>(*item) : nullptr;
}

// Joins up to six characters of the device id, a counter padded to five digits and the time in
// China. A counter of 42 gives 00042, 123456 stays as it is, and without a role this part is
// 00000. Knapsack::PutIn draws from the same counter.
std::string GetID() {
    std::string device = Game().DeviceIdentifier().substr(0, 6);
    std::string count = Player::current ? numbers::Text(Player::current->log->makeitemcount++) : "";
    // The size test comes first, as 5 minus a larger unsigned size would wrap round to a huge
    // number.
    count.insert(0, count.size() < 5 ? 5 - count.size() : 0, '0');
    return device + count + DateTime::InChina(std::time(nullptr)).Format("yyyy-MM-dd HH:mm:ss");
}

// 9,000,000 can be used in full, but 10,000,000 only as 8,000,000, and anything above
// 2,000,000,000 as 1,000,000,000. The result thus fits an int.
int LimitCount(const Item& item) {
    constexpr double huge = 2e9, large = 9e6;
    if (item.Count() > huge)
        return 1'000'000'000;
    return numbers::ToInt(item.Count() > large ? item.Count() * 0.8 : item.Count());
}
