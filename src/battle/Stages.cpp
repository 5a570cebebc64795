/*
 * Decides which stages a role can see and enter, which monsters wait there, what an entry costs
 * and what a win leaves behind. Each stage entered has one record in role.logCopy: PayEntry
 * creates it, and RecordWin and RefundEntry rely on it. UpdateChain writes levels straight into
 * the maps that LoadConfig holds, and MapsInReach picks by these levels, so the chain has to be
 * updated before the realms are listed. The prices grow with the number of purchases already made.
 */
#include "battle/Stages.h"
#include "battle/Fight.h"
#include "engine/Application.h"
#include "engine/DateTime.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include "model/LoadConfig.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>
#include <cmath>

namespace {

// The chain of secret realms. Its ids begin at the role's startfloor (5070103) and, after the last one of the first
// run, go on at FirstMirror. UpdateChain counts without that gap: a mirror's id is MirrorStep above its count.
constexpr int LastOfFirstRun = 5070133, FirstMirror = 5070191, LastMirror = 5070228;
// This is 58: count 5070133 stands for mirror 5070191, and count 5070170 for the last one,
// 5070228.
constexpr int MirrorStep = FirstMirror - LastOfFirstRun;
constexpr int ChainEnd = LastMirror + 1;
constexpr int DoneFloor = 99; // counted from 0; a realm is done once a wave after this one was won
// A level this high keeps a closed mirror out of MapsInReach, as long as the role's reach stays
// below it.
constexpr float OutOfReach = 999;
constexpr int MastersMap = 5070095, FirstMaster = 5020179, Masters = 101;
constexpr int FirstRunMonsters = 5025000, MirrorMonsters = 5019186, RealmWaves = 102;

constexpr int Reach = 25;
constexpr int HighestReach = 300; // secret realms go beyond it
constexpr float FilterEnds = 280, FilteredFrom = 255;

constexpr std::int64_t Respawn = DateTime::Hour;
constexpr auto TimeForm = "yyyy/M/d HH:mm:ss";
constexpr int EntrySource = 126, BossStoneSource = 191; // sources
constexpr auto BossStoneId = "6001566";

constexpr float FirstPrice = 800, PriceGrowth = 1.6f;
constexpr int ManyBought = 20;
constexpr float ManyFactor = 3;

int Id(const std::string& id) {
    return numbers::ParseInt(id);
}

// A role of level 100 whose skill2 has level 3 reaches realms up to level 128.
int RealmReach(const Player& role) {
    return numbers::ToInt(role.level) + Reach + role.heart5.skill2.Level();
}

// Returns the configuration's own map, or null for an unknown id. A level changed through it is
// changed for everyone who reads the configuration.
Map* FindMap(int id) {
    std::string text = std::to_string(id);
    for (const auto& map : LoadConfig::instance->map)
        if (map->id == text)
            return map.get();
    return nullptr;
}

// The highest mirror that is open: the one after the last realm done.
int OpenMirror(const Player& role) {
    int done = 0;
    for (const LogCopy& stage : role.logCopy)
        if (stage.maxFloor > DoneFloor)
            done = std::max(done, Id(stage.id));
    // With nothing done this gives 1, and within the first run an id below FirstMirror, so all
    // mirrors stay closed. After 5070195 it gives 5070196.
    return done == LastOfFirstRun ? FirstMirror : done + 1;
}

// Levels rise by 5 across the gap in the ids. With start 5070103, the first realm has 90, 5070133
// has 240, and the first mirror has 88 * 5 - 195 = 245.
float ChainLevel(int id, int start) {
    return static_cast<float>(id <= LastOfFirstRun ? (id - start) * 5 + 90 : (id - start) * 5 - 195);
}

// Each purchase costs 1.6 times the one before: 800, 1280, 2048 for 0, 1 and 2 bought.
float Price(int bought) {
    return FirstPrice * std::pow(PriceGrowth, static_cast<float>(bought));
}

// The price of a single purchase, which is raised once `bought` reaches ManyBought.
float SinglePrice(int bought) {
    return bought >= ManyBought ? ManyFactor * Price(bought) : Price(bought);
}

// Which of today's purchases the next one is, from 1.
int NextPurchase(const LogCopy& stage) {
    // Each purchase raises the limit, so what lies above the free entries was bought. An untouched
    // limit of 3 gives 1, a limit of 5 gives 3.
    constexpr int FreeEntries = 3;
    return numbers::ToInt(stage.LimitCount()) - FreeEntries + 1;
}

}

LogCopy* FindLogCopy(Player& role, const std::string& id) {
    return FindIn(role.logCopy, id, &LogCopy::id);
}

const LogCopy* FindLogCopy(const Player& role, const std::string& id) {
    return FindIn(role.logCopy, id, &LogCopy::id);
}

// Walks from the first realm to the highest one won. A won realm gives its successor a level
// within the first run; from 5070133 on, the count stands for a mirror, whose level is set or put
// out of reach by OpenMirror's answer. For other map types `open` is 0, which closes every mirror
// walked.
void UpdateChain(Player& role, int maptype) {
    int open = maptype == MapType::Fam ? OpenMirror(role) : 0;
    for (int i = role.startfloor; i <= role.maxfloor; i++) {
        int id = i;
        if (i >= LastOfFirstRun) {
            id = i + MirrorStep;
            if (id > LastMirror)
                break;
            if (Map* mirror = FindMap(id)) {
                float level = ChainLevel(id, role.startfloor);
                mirror->level = level > static_cast<float>(RealmReach(role)) || id > open ? OutOfReach : level;
            }
        }
        const LogCopy* stage = FindLogCopy(role, std::to_string(id));
        if (stage && stage->addcount >= 1 && stage->maptype != MapType::BOSS && i < LastOfFirstRun)
            if (Map* next = FindMap(i + 1))
                next->level = ChainLevel(i + 1, role.startfloor);
    }
}

// Collects the maps whose level lies above `lowest` and not above `highest`. Other types than
// normal levels start at -1, so level 0 is included for them. With the filter on, a role of level
// 100 sees normal levels above 75 and up to 125; from level 280 on, the lower end stays at 255
// because the upper one stops at 300.
Maps MapsInReach(const Player& role, int maptype) {
    float highest = static_cast<float>(numbers::ToInt(role.level) + Reach), lowest = -1;
    if (maptype == MapType::Fam)
        highest = static_cast<float>(RealmReach(role));
    else
        highest = std::min(highest, static_cast<float>(HighestReach));
    if (maptype == MapType::NormalLevel) {
        lowest = 0;
        if (role.log->mapfilter)
            lowest = role.level >= FilterEnds ? FilteredFrom : role.level - Reach;
    }
    Maps maps;
    for (const auto& map : LoadConfig::instance->map)
        if (map->maptype == maptype && map->level > lowest && map->level <= highest)
            maps.push_back(map);
    // Stable, so that maps of the same level keep the configuration's order.
    std::ranges::stable_sort(maps, {}, [](const auto& map) { return map->level; });
    return maps;
}

namespace {

struct Group {
    std::string id;
    int count;
};

// The monsters of a map that has a run of ids instead of a list. Empty for other maps.
std::vector<Group> RunOf(int map, int start) {
    // Each realm owns 102 ids in a row: with start 5070103, realm 5070104 begins at 5025102. The
    // first mirror begins at 5019186 + 88 * 102 = 5028162, right after the last id of 5070133,
    // since the map ids' gap is multiplied too.
    int first = 0, count = RealmWaves;
    if (map == MastersMap)
        first = FirstMaster, count = Masters;
    else if (map >= start && map <= LastOfFirstRun)
        first = FirstRunMonsters + RealmWaves * (map - start);
    else if (map >= std::max(start, FirstMirror) && map <= ChainEnd)
        first = MirrorMonsters + RealmWaves * (map - start);
    else
        return {};
    std::vector<Group> run;
    for (int i = 0; i < count; i++)
        run.push_back({std::to_string(first + i), 1});
    return run;
}

// Entries are joined by "+", each an id with an optional "/count" that defaults to 1. Only a list
// with a single entry can be replaced by a run; without a run, that entry stands for one monster.
std::vector<Group> GroupsOf(const Map& map, int start) {
    auto entries = Split(map.monsterID, "+");
    if (entries.size() == 1) {
        auto run = RunOf(Id(map.id), start);
        return run.empty() ? std::vector<Group>{{std::string(Split(entries[0], "/")[0]), 1}} : run;
    }
    std::vector<Group> groups;
    for (std::string_view entry : entries) {
        auto parts = Split(entry, "/");
        groups.push_back({std::string(parts[0]), parts.size() > 1 ? numbers::ParseInt(parts[1]) : 1});
    }
    return groups;
}

}

// A normal level yields one monster, drawn with the counts as weights. On other maps the counts
// are real numbers, and every group appears in full. Ids that the configuration doesn't know are
// left out, so the result may be empty.
Monsters GetMonsters(const Map& map, const Player& role, Random::Source& dice) {
    auto groups = GroupsOf(map, role.startfloor);
    if (map.maptype == MapType::NormalLevel) {
        int all = 0;
        for (const Group& group : groups)
            all += group.count;
        int drawn = Random::Whole(dice, 1, std::max(all, 1));
        // Each group takes its count off the draw until nothing is left. With counts 3 and 1,
        // draws 1 to 3 meet the first group and 4 the second. If all counts are 0, the draw of 1
        // is never used up and no monster comes.
        auto met = std::ranges::find_if(groups, [&](const Group& group) { return (drawn -= group.count) <= 0; });
        if (met == groups.end())
            return {};
        groups = {{met->id, 1}};
    }
    Monsters monsters;
    for (const Group& group : groups)
        for (int i = 0; i < group.count; i++)
            if (auto monster = LoadConfig::instance->GetMonster(group.id))
                monsters.push_back(std::move(monster));
    return monsters;
}

namespace {

void Strengthen(Monster& monster, int value, MonsterStrength strength) {
    switch (value) {
    case 0:
        return monster.StrengthenAttack(strength, true);
    case 1:
        return monster.StrengthenDefence(strength, true);
    case 2:
        return monster.StrengthenHp(strength, true);
    case 3:
        return monster.StrengthenGold(strength, true);
    default:
        return monster.StrengthenExp(strength);
    }
}

// Makes the monster stronger in everything, and announces it.
void MakeLord(Monster& monster, Random::Source& dice) {
    // Draws up to 9 make a Lord, 16 to 34 a SmallHead, 51 to 79 a Commonly; the gaps between them
    // and the rest stay Normal.
    int drawn = Random::Whole(dice, 1, 99);
    auto strength = MonsterStrength::Normal;
    std::string title = "[精英]";
    if (drawn <= 9)
        strength = MonsterStrength::Lord, title = "【神赐】";
    else if (drawn >= 16 && drawn <= 34)
        strength = MonsterStrength::SmallHead, title = "[神赐]";
    else if (drawn >= 51 && drawn <= 79)
        strength = MonsterStrength::Commonly, title = "【精英】";

    // Built before the strengthening and set after it, so whatever those calls do to the name is
    // not kept.
    std::string name = monster.nickName + title;
    monster.StrengthenAttack(strength, false);
    monster.StrengthenDefence(strength, true);
    monster.StrengthenHp(strength, true);
    monster.StrengthenGold(strength, true);
    monster.StrengthenExp(strength);
    monster.nickName = name;
    Game().ShowRollTip("即将挑战领主:" + name);
}

}

// Most draws change nothing. Those below 200 fall into four bands, one for each strength, and each
// band is split over the five values of Strengthen; four single numbers above them make a lord. A
// draw of 100 gives 100 / 27 = 3, gold at Normal; 150 gives 15 / 9 = 1, defence at Commonly.
void StrengthenByChance(Monster& monster, float roleLevel, Random::Source& dice) {
    constexpr float Beginner = 30;
    // Up to level 30 the range is over three times as wide while the bands stay the same, so
    // strong monsters are that much rarer.
    int drawn = Random::Whole(dice, 1, roleLevel > Beginner ? 1457 : 4859);
    if (drawn < 135)
        Strengthen(monster, drawn / 27, MonsterStrength::Normal);
    else if (drawn < 180)
        Strengthen(monster, (drawn - 135) / 9, MonsterStrength::Commonly);
    else if (drawn < 195)
        Strengthen(monster, (drawn - 180) / 3, MonsterStrength::SmallHead);
    else if (drawn < 200)
        Strengthen(monster, drawn - 195, MonsterStrength::Lord);
    else if (drawn == 240 || drawn == 300 || drawn == 390 || drawn == 466)
        MakeLord(monster, dice);
}

// Gives the time left until the boss is back, or 0 if it is there. An empty or unreadable time
// counts as back, as does one that has passed.
std::int64_t UntilBossReturns(const LogCopy& stage, std::int64_t now) {
    if (stage.birthtime.empty())
        return 0;
    auto back = DateTime::Parse(EncryptionCode::Decrypt(stage.birthtime));
    std::int64_t wait = back ? *back - DateTime::InChina(now) : 0;
    return wait > Respawn ? 0 : std::max<std::int64_t>(wait, 0); // it is longer if the clock ran ahead at the fight
}

// Copies and real bosses cost energy; a level of 1 marks a training dummy, which is free unless it
// is a copy and then gets no extra rounds either.
EntryCost CostOf(const Map& map) {
    constexpr int More = 20; // more rounds against a training dummy
    bool practice = map.level == 1;
    int rounds = practice && map.maptype != MapType::Copy ? UsualRounds + More : UsualRounds;
    if (map.maptype == MapType::Copy)
        return {1200.12f, rounds};
    if (map.maptype == MapType::BOSS && !practice)
        return {BossEnergy, rounds};
    return {0, rounds};
}

// Bosses are held back by their return time alone and refused without a message; other stages are
// limited by their entries, except for developers. A stage without a record passes both checks.
bool MayEnter(const Player& role, const Map& map) {
    const LogCopy* stage = FindLogCopy(role, map.id);
    bool boss = map.maptype == MapType::BOSS;
    if (stage && !boss && stage->AlreadyCount() >= stage->LimitCount() && !Application::IsForDevelopers())
        return !Game().Refuses("次数不足");
    if (stage && boss && UntilBossReturns(*stage, Game().Now()) > 0)
        return false;
    float cost = CostOf(map).energy;
    // The energy must exceed the cost; having exactly that much is refused.
    return !Game().Refuses(role.Energy() > cost ? "" : "挑战需要" + std::to_string(numbers::ToInt(cost)) + "点精力");
}

// The record is created before the check, so it exists with its limit even when the entry is
// refused. Energy, boss times and the count change only after MayEnter agrees.
bool PayEntry(Player& role, const Map& map) {
    Game().ShowRollTip("即将挑战:<color=red>" + map.nickName + "</color>");
    LogCopy* stage = FindLogCopy(role, map.id);
    if (!stage) {
        stage = &role.logCopy.emplace_back();
        stage->id = map.id;
        stage->clear = true;
        stage->maptype = map.maptype;
        stage->SetLimitCount(map.maptype == MapType::Fam ? 1 : map.LimitCount());
    }
    if (!MayEnter(role, map))
        return false;
    role.AddEnergy(-CostOf(map).energy, EntrySource);
    // The hour begins with the entry, so a lost fight also sends the boss away. UntilBossReturns
    // decrypts birthtime, so both must use the same form.
    if (map.maptype == MapType::BOSS) {
        DateTime now = ServerTime();
        stage->dietime = EncryptionCode::CompressString(now.Format(TimeForm));
        stage->birthtime = EncryptionCode::CompressString((now + Respawn).Format(TimeForm));
    }
    stage->SetAlreadyCount(stage->AlreadyCount() + 1);
    return true;
}

// Undoes the count and the energy of a PayEntry that succeeded; without its record there is
// nothing to dereference.
void RefundEntry(Player& role, const Map& map) {
    LogCopy& stage = *FindLogCopy(role, map.id);
    stage.SetAlreadyCount(std::max(stage.AlreadyCount() - 1, 0.F)); // a sign-in may have come in between
    role.AddEnergy(CostOf(map).energy, EntrySource);
}

namespace {

// Gives the role a stone with a chance of `percent`.
void GiveStone(const char* id, int percent, int source) {
    // With 80 percent, a draw of 79 still wins and 80 doesn't.
    if (Random::Whole(0, 99) >= percent)
        return;
    if (const Item* stone = LoadConfig::instance->FindItemById(id);
        stone && Player::current->bag.AddItem(*stone, true, 1, source))
        Game().ShowRollTip("获得 " + GetQualityColor(*stone));
}

// Keeps the power of the first full win; later ones only raise the count.
void CountWin(LogCopy& stage, float power) {
    stage.addcount += 1;
    stage.die = true;
    if (stage.addcount <= 1)
        stage.wince = power;
}

}

// Needs the record from PayEntry, except for normal levels, which return before it is looked up.
// The text returned is the result to show, empty for normal levels and bosses.
std::string RecordWin(Player& role, const Map& map, int wavesLeft) {
    if (map.maptype == MapType::NormalLevel)
        return "";
    LogCopy& stage = *FindLogCopy(role, map.id);
    if (map.maptype == MapType::BOSS) {
        GiveStone(BossStoneId, 80, BossStoneSource);
        CountWin(stage, role.ce);
        return "";
    }
    if (map.maptype == MapType::Copy)
        GiveStone(CopyStoneId, 11, CopyStoneSource);
    // A wave won with others still to come is no full win: it stores the power and the furthest
    // index, which OpenMirror reads, but leaves addcount alone. The copy's stone has been drawn
    // for by then, so every wave has its own chance.
    if (wavesLeft > 0) {
        stage.wince = role.ce;
        stage.maxFloor = std::max(stage.maxFloor, numbers::ToInt(map.currentIndex));
        return "<color=orange>剩余" + std::to_string(wavesLeft) + "波</color>";
    }
    Game().ShowInTurn("恭喜你通关了 " + map.nickName);
    CountWin(stage, role.ce);
    if (stage.addcount <= 1)
        stage.dietime = ServerTime().Format(LogSetting::timeformat);
    // UpdateChain walks no further than maxfloor, so without this step the realm after the one
    // just won would never get its level.
    if (int id = Id(map.id); id <= ChainEnd && id > role.maxfloor)
        role.maxfloor = id;
    role.TotalScore();
    return "挑战成功";
}

float CopyPrice(const LogCopy& stage) {
    return SinglePrice(NextPurchase(stage));
}

// Counts from 0, so the first food costs 800, while the first extra entry to a copy costs 1280
// because NextPurchase starts at 1.
float FoodPrice(const Player& role) {
    return SinglePrice(numbers::ToInt(role.log->Maxbuyfood()));
}

// Picks the copies won at least once whose map is at this level or above; records whose map is
// unknown are skipped. The pointers lead into role.logCopy and hold only while its records stay
// where they are.
std::vector<LogCopy*> CopiesFrom(Player& role, const Map& map) {
    std::vector<LogCopy*> copies;
    for (LogCopy& stage : role.logCopy) {
        const Map* place = FindMap(Id(stage.id));
        if (stage.maptype == MapType::Copy && stage.addcount >= 1 && place && place->level >= map.level)
            copies.push_back(&stage);
    }
    return copies;
}

// Adds one purchase for each copy at the plain price, without the threefold rise for many
// purchases that CopyPrice applies. Two copies with untouched limits of 3 cost 2 * 1280 = 2560.
float PriceOfAll(const std::vector<LogCopy*>& copies) {
    float price = 0;
    for (const LogCopy* copy : copies)
        price += Price(NextPurchase(*copy));
    return price;
}
