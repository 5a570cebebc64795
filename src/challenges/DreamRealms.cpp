/*
 * Holds the rules of the dream realms: which monster stands on a floor, how a fight runs, and what
 * wins and sweeps pay. A Realm points to its own two fields of the role's log, the floor to fight
 * next and the best floor, so the same code serves all five. InitFight builds the monster, lets
 * Exchange play the rounds and has Win move the floors. Sweep pays for the floors between the
 * current and the best one, then sets the current floor just past the best. Refusals reach the
 * player as tips or as the returned text.
 */
#include "challenges/DreamRealms.h"
#include "battle/FightWords.h"
#include "challenges/Wishes.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/Limits.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Rewards.h"
#include "model/Table.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>
#include <map>

namespace dreams {

// clang-format off
const std::array<Realm, 5> Realms{{
    {"DreamEquip", "Equipment", "装备幻境", "神装材料", &LogSetting::curzbHJ, &LogSetting::maxzbHJ,
     {1.5f, 0.61f, 0.1f}, {1.61f, 1, 1}, {0.23f, 1.1f, 12}, {1.1f, 1, 1}},
    {"DreamExp", "Exp", "经验幻境", "经验", &LogSetting::curexpHJ, &LogSetting::maxexpHJ,
     {0.61f, 1.5f, 0.1f}, {1, 0.9f, 1}, {0.23f, 1.3f, 12}, {1, 1.1f, 1}, 1.2e12f},
    {"DreamGold", "Gold", "金币幻境", "金币", &LogSetting::curgoldHJ, &LogSetting::maxgoldHJ,
     {0.61f, 0.1f, 1.5f}, {1, 1, 0.45f}, {1.1f, 1, 1}, {1, 1, 1.1f}, 1.2e11f, 5.6e11f},
    {"DreamYB", "Magic", "元宝幻境", "元宝", &LogSetting::curybHJ, &LogSetting::maxybHJ,
     {0.8f, 0.8f, 0.8f}, {1, 1, 0.52f}, {1.1f, 1, 1}, {1.05f, 1.05f, 1.05f}},
    {"DreamVip", "VIP", "vip幻境", "vip积分", &LogSetting::curvipHJ, &LogSetting::maxvipHJ,
     {1, 1, 1}, {1, 0.35f, 0.61f}, {1.1f, 1.1f, 1.1f}, {1.21f, 1.21f, 1.21f}},
}};
// clang-format on

namespace {
constexpr int LastNoviceFloor = 3, MiddleFloors = 30'000, HighFloors = 100'000, LookCount = 100;
constexpr Factors Novice{0.1f, 0.002f, 0.04f};
// The monster of the first high floor, and what each further floor adds.
constexpr Factors FirstHigh{3.951075e17f, 6.952168e17f, 5.312168e21f},
    AHighFloor{1.7150324e12f, 6.256951e13f, 1.7277761e18f};
constexpr auto Food = "青椒肉丝";
constexpr float FoodCapLevel = 400; // up to it fights go on however much food the bag holds
constexpr int DreamSource = 1;      // source

// What a win on floor `from` or above brings: how many floors it leads up, and how much food.
struct Step {
    int from, floors, food;
};
// The rows must stay in falling order, because Win takes the first one whose from is not above the
// current floor. Floor 1000 still leads up 5 floors, while floor 1005 leads up 100 and brings 200
// food. The last row starts at 0 and so catches the rest.
constexpr Step Steps[] = {{500'001, 5001, 10'002}, {10'001, 501, 1002}, {1001, 100, 200}, {0, 5, 10}};

// The items that a swept floor brings.
struct Yield {
    std::string_view realm;
    const char* item;
    int count;
};
// Counts are for one floor. The realms for experience and gold have no rows, since PayFloors pays
// them directly.
constexpr Yield Yields[] = {{"DreamEquip", "玄星石", 5},
                            {"DreamEquip", "极冰石胆", 1},
                            {"DreamYB", "10000元宝", 7},
                            {"DreamYB", "蛋炒饭", 3},
                            {"DreamVip", "vip积分卡", 30}};

// Marks an order that has not been drawn. A drawn one lies between 12345 and 54321, so the two
// cannot be confused.
constexpr int NoOrder = 10000, FloorsPerBall = 100;

// Changes hp but not maxHp2, which GetMonster sets after the last scaling.
void Scale(Monster& monster, Factors by) {
    monster.attack2 *= by.attack;
    monster.defence2 *= by.defence;
    monster.hp *= by.life;
}

struct Row {
    std::string picture, name;
    int level;
    Factors stats;
};

// The rows of the realm's table, which is read once: it has a thousand rows, and every fight needs them.
const std::vector<Row>& RowsOf(const Realm& realm) {
    // Keyed by path and filled on first use. References into a std::map stay valid when other
    // realms are added, so callers may hold on to the rows. A table that gave no rows is kept
    // empty and not read again.
    static std::map<std::string, std::vector<Row>> tables;
    std::string path = std::string("Config/S0/") + realm.key;
    auto [table, isNew] = tables.try_emplace(path);
    if (isNew)
        for (TableRow row : Table(path, Resources::Text(path), Table::Config).CompleteRows(1, 10))
            table->second.push_back({std::string(Trim(row.Text(0))),
                                     std::string(Trim(row.Text(1))),
                                     row.Whole(2),
                                     {row.Number(3), row.Number(4), row.Number(5)}});
    return table->second;
}

// The monster of a floor by the realm's table. Beyond the table's end, monsters grow from its last row.
Monster FromTable(int floor, const Realm& realm) {
    const std::vector<Row>& rows = RowsOf(realm);
    const int count = static_cast<int>(rows.size());
    Monster monster;
    // Fewer rows than there are looks would put the index below out of range, so a plain monster
    // is returned.
    if (count < LookCount)
        return monster;
    // Looks repeat every 100 floors, one row ahead of the floor: floor 0 takes row 1, floor 98
    // takes row 99, and floor 99 takes row 0.
    const Row& look = rows[static_cast<std::size_t>((floor + 1) % LookCount)];
    monster.id = look.picture;
    monster.nickName = look.name;
    monster.level = static_cast<float>(look.level);

    // Within the table a floor uses its own row. With 1000 rows, floor 1000 still has the plain
    // stats of row 999, and floor 1100 has them times 1 + 100 × 0.03 = 4. A negative floor would
    // miss the table, which is why GetMonster raises it to 0 first.
    const Factors& stats = rows[static_cast<std::size_t>(std::min(floor, count - 1))].stats;
    float growth = 1 + static_cast<float>(std::max(floor - count, 0)) * 0.03f;
    monster.attack2 = growth * (realm.kind.attack * stats.attack);
    monster.defence2 = growth * (realm.kind.defence * stats.defence);
    monster.hp = growth * (realm.kind.life * stats.life);
    return monster;
}

// The most food that a role may hold and still go on. It depends on all the yuan that the role has ever paid.
int FoodCap(const Player& role) {
    // Both limits must be exceeded: exactly 5000 still gives the lowest cap, and exactly 10,000
    // the middle one.
    return role.mo->Armb > 10'000 ? 26'400'000 : role.mo->Armb > 5000 ? 16'500'000 : 9'900'000;
}

// Shows the tip itself, so a caller just has to stop. Holding exactly the cap is still allowed.
bool RefusesTooMuchFood(const Player& role, const std::string& toGoOnWith) {
    if (role.bag.Count(Food) <= FoodCap(role))
        return false;
    Game().ShowTip(ColouredName(Food) + "数量超过" + numbers::Text(FoodCap(role)) + "，不能继续" + toGoOnWith);
    return true;
}

// Puts rewards into the bag, and returns what it has really taken in. A Trade would refuse everything because of one
// full stack.
Rewards Receive(Player& role, const Rewards& rewards) {
    Rewards added;
    for (const auto& [name, count] : rewards) {
        // The gain is measured as the difference of two counts, so it holds whatever share of the
        // items the bag took.
        double before = role.bag.Count(name);
        role.bag.AddItem(GetItem(name, ByName).get(), true, count, DreamSource);
        AddTo(added, name, numbers::ToInt(role.bag.Count(name) - before));
    }
    return added;
}

std::string NoRoom(int places, const std::string& toGoOnWith) {
    return "背包空间不足\n至少需要" + numbers::Text(places) + "个格子才能" + toGoOnWith;
}

void Win(Player& role, const Realm& realm, FightLog& fight) {
    int &current = (*role.log).*realm.current, &best = (*role.log).*realm.best;
    // The step is chosen by the floor just beaten, before current moves. Raising a negative floor
    // to 0 makes sure that a row is found, as the result is used without a check.
    const Step& step = *std::ranges::find_if(Steps, [&](const Step& one) { return std::max(current, 0) >= one.from; });
    current += step.floors;
    // From floor 0 a win leads to current 5 and best 4. Best stays one below current, so
    // WaitsForSweep is false right after a win.
    best = std::max(best, current - 1);

    Rewards food = Receive(role, {{Food, step.food}}); // before the gifts of a level can take its place
    std::string reached =
        std::string("成功挑战<color=blue>") + realm.name + "幻境" + numbers::Text(current) + "层</color>";
    // The lines are worded before the pay, so they use the factors that held at the win. The calls
    // below get the amounts without those factors.
    std::array lines{reached + "获得经验+" + ConvertNum2(realm.exp * role.speExp),
                     reached + "获得金币+" + ConvertNum2(realm.gold * role.speGold), "获得" + RewardsText(food)};
    role.AddGold(realm.gold, DreamSource);
    role.AddExp(realm.exp, DreamSource);
    for (const std::string& line : lines) {
        fight.log.push_back(line);
        Game().ShowRollTip(line);
    }
    fight.log.push_back("你赢了这场战斗，签到后可以进行扫荡");
}

// Both strikes are worked out once and stay the same for the whole fight, and nothing in it is
// random. The role starts with full life and strikes first: a monster with 100 life that loses 30
// a round falls in round 4, after only 3 strikes of its own. The role's life is left as the fight
// ends.
FightLog Exchange(Player& role, const Monster& monster) {
    float life = monster.maxHp2, dealt = DealtTo(monster, role), taken = TakenFrom(monster, role);
    role.hp = role.maxHp2;
    FightLog fight;
    fight.log.push_back("你遇到了Lv." + numbers::Text(monster.level) + " " + monster.nickName);
    for (int round = 1; round <= Rounds(role); round++) {
        life -= dealt;
        fight.Tell(RoundMark(round) + PlainStrike(ConvertNum2(dealt)), {Fighter::Enemy, life, dealt});
        fight.thiswin = life <= 0;
        if (fight.thiswin)
            return fight;
        role.hp -= taken;
        fight.Tell(RoundMark(round) + PlainMonsterStrike(ConvertNum2(taken)), {Fighter::Role, role.hp, taken});
        if (role.hp <= 0)
            break;
    }
    // Reached only when the fight is lost, either because the role fell or because the rounds ran
    // out.
    fight.log.push_back(role.hp <= 0 ? DefeatedBy(monster.nickName) : LastWord(monster.nickName));
    return fight;
}

// The counts grow with the floors: 300 floors of the first realm give 1500 of its first item. The
// result is empty for a realm without yields.
Rewards GoodsOf(const Realm& realm, int floors) {
    Rewards goods;
    for (const Yield& yield : Yields)
        if (yield.realm == realm.key)
            goods.push_back({yield.item, yield.count * floors});
    return goods;
}

// Pays for swept floors, and returns what it has paid, in words.
std::string PayFloors(Player& role, const Realm& realm, int floors) {
    std::string_view key = realm.key;
    auto times = static_cast<float>(floors);
    if (key == "DreamExp") {
        // Worded before AddExp, so the text uses the factor that held before the pay.
        std::string words = "经验：" + ConvertNum2(realm.exp * times * role.speExp);
        role.AddExp(realm.exp * times, DreamSource);
        return words;
    }
    if (key == "DreamGold") {
        role.AddGold(realm.gold * times, DreamSource);
        return "金币：" + ConvertNum2(realm.gold * times * role.speGold);
    }
    // Tells what the bag really took, which can be less than the floors yielded.
    return RewardsText(Receive(role, GoodsOf(realm, floors)), "、");
}
}

int CurrentFloor(const Player& role, const Realm& realm) {
    return (*role.log).*realm.current;
}

int BestFloor(const Player& role, const Realm& realm) {
    return (*role.log).*realm.best;
}

bool IsComplete(const Player& role, const Realm& realm) {
    return CurrentFloor(role, realm) >= LastFloor;
}

std::string Congratulation(const Realm& realm) {
    return std::string("恭喜你！") + realm.name + "已经通关";
}

// True when the best floor is not below the current one. With best 4, current 5 gives false and
// current 0 gives true. The lower bound of 1 keeps a role that has beaten nothing, with 0 and 0,
// from being offered a sweep.
bool WaitsForSweep(const Player& role, const Realm& realm) {
    return BestFloor(role, realm) >= std::max(CurrentFloor(role, realm), 1);
}

// ---- monsters

float NewMethod6(int floor) {
    // An extra factor for high floors, in bands. It is 1.2 up to floor 300,000, 1.35 up to 400,000
    // and 1.5 up to 500,000, then 1 again up to 1,000,000. Two growing formulas follow: floor
    // 3,000,000 gives about 36,000 + 288 × 4.83 × 1000 = 1,427,040. Floors up to 200,000 and above
    // 20,000,000 get 1.
    auto height = static_cast<float>(floor);
    if (floor > 200'000 && floor <= 500'000)
        return floor <= 300'000 ? 1.2f : floor <= 400'000 ? 1.35f : 1.5f;
    if (floor > 1'000'000 && floor <= 2'000'000)
        return std::pow(1.00005f, height * 0.1f) * height / (height - 800'000);
    if (floor > 2'000'000 && floor <= 20'000'000)
        return 36'000 + (height * 9.6e-5f) * ((height * 1.61e-6f) * ((height - 2'000'000) / 1000));
    return 1;
}

Monster GetMonster(int floor, const Realm& realm) {
    floor = std::max(floor, 0);
    Monster monster = FromTable(floor, realm);
    // This scaling comes on top of the realm's low factors, which floors 0 to 3 get as well.
    if (floor <= LastNoviceFloor) {
        Scale(monster, Novice);
        monster.nickName += "<color=#00ff00>★萌新★</color>";
    }
    if (floor < HighFloors) {
        Scale(monster, floor < MiddleFloors ? realm.low : realm.middle);
    } else {
        // From floor 100,000 on, the table gives only picture, name and level; the stats are
        // replaced. Floor 100,000 itself has exactly the values of FirstHigh times the realm's
        // high factors.
        auto above = static_cast<float>(floor - HighFloors);
        float factor = NewMethod6(floor);
        monster.attack2 = (FirstHigh.attack + above * AHighFloor.attack) * realm.high.attack * factor;
        monster.defence2 = (FirstHigh.defence + above * AHighFloor.defence) * realm.high.defence * factor;
        monster.hp = (FirstHigh.life + above * AHighFloor.life) * realm.high.life * factor;
    }
    // Must follow all the scaling, because Exchange and the page read the life from maxHp2.
    monster.maxHp2 = monster.hp;
    monster.type = realm.key;
    return monster;
}

// ---- fights

float DealtTo(const Monster& monster, const Player& role) {
    // Attack 500 against defence 200 with a finalHit of 1.5 deals 450. At least 1 is dealt, so a
    // defence above the attack cannot heal the monster.
    return std::max((role.attack2 - monster.defence2) * role.finalHit, 1.f);
}

float TakenFrom(const Monster& monster, const Player& role) {
    // One twentieth of the surplus gets through: attack 1000 against defence 400 takes 30. Here
    // too the least is 1.
    return std::max((monster.attack2 - role.defence2) * 0.05f, 1.f);
}

int Rounds(const Player& role) {
    return std::clamp(role.mo->HJRound, 1, limits::Rounds);
}

// Returns nothing when the fight is refused, after a tip with the reason. A lost fight does return
// its log, with thiswin false.
std::optional<FightLog> InitFight(Player& role, const Realm& realm) {
    if (role.level > FoodCapLevel && RefusesTooMuchFood(role, "战斗"))
        return std::nullopt;
    // A win pays food, which needs a free place only if the bag has no stack of it yet.
    if (!role.bag.FindItem(Food) && role.bag.FreeStacks() < 1)
        return Game().ShowTip(NoRoom(1, std::string("挑战") + realm.name)), std::nullopt;
    role.mo->HJRound = Rounds(role);
    FightLog fight = Exchange(role, GetMonster(CurrentFloor(role, realm), realm));
    if (fight.thiswin)
        Win(role, realm, fight);
    return fight;
}

// ---- sweeps

void DrawBallOrder(Player& role) {
    if (role.log->hjSize5 != NoOrder)
        return;
    std::string order = "12345";
    // Each digit changes places with another or with itself, so every digit from 1 to 5 stays in
    // the number once. An order that has been drawn is kept.
    for (char& digit : order)
        std::swap(digit, order[static_cast<std::size_t>(Random::Whole(0, 4))]);
    role.log->hjSize5 = numbers::ParseInt(order);
}

// Names the ball for a sweep that ended at target, or returns an empty name when none is due. Low
// floors add up in lzIndex, and passing a full hundred earns a ball: from 95, a sweep of 10 leads
// to 105, so now is 1. With the order 31542, place 1 holds the digit 1, which means the first of
// the balls. Beyond floor 100 the box is given each time and lzIndex stays as it is.
std::string GetLZ(int floors, Player& role, int target) {
    if (target > FloorsPerBall)
        return "龙珠盲盒";
    DrawBallOrder(role);
    int before = role.log->lzIndex / FloorsPerBall;
    role.log->lzIndex += floors;
    int now = role.log->lzIndex / FloorsPerBall;
    std::string order = numbers::Text(role.log->hjSize5);
    auto place = static_cast<std::size_t>(now % 5);
    if (now == before || place >= order.size())
        return "";
    auto ball = static_cast<std::size_t>(order[place] - '1');
    // A digit 0 would turn into a huge index here, which the comparison also rejects.
    return ball < dragon::Balls.size() ? dragon::Balls[ball] : "";
}

std::string Sweep(Player& role, const Realm& realm) {
    if (IsComplete(role, realm))
        return Congratulation(realm);
    if (role.mo->HJcount < 1)
        return "一天只能扫荡一次";
    int floors = std::min(BestFloor(role, realm) - CurrentFloor(role, realm), LastFloor);
    // Room is reckoned with the goods of a single floor; PayFloors later reports what the bag took
    // of the full amount.
    int places = PlacesFor(role, GoodsOf(realm, 1)) + 1; // and one for a dragon ball
    if (floors >= 1 && role.bag.FreeStacks() < places)
        return NoRoom(places, std::string("扫荡") + realm.name);
    // Spent only after the checks above, so a refusal for lack of room costs no sweep.
    role.mo->HJcount--;
    if (floors < 1)
        return "已经是最高层数无法扫荡";
    (*role.log).*realm.current = BestFloor(role, realm) + 1;
    std::string paid = PayFloors(role, realm, floors);
    // The current floor has already moved past the best one here, and GetLZ decides by that. A
    // best floor of 99 gives 100 and goes by the order of balls, while 100 gives 101 and brings
    // the box. The ball is named only if its item exists and Receive reports it.
    if (Rewards ball{{GetLZ(floors, role, CurrentFloor(role, realm)), 1}};
        GetItem(ball[0].name, ByName) && !Receive(role, ball).empty())
        paid += (paid.empty() ? "" : "、") + RewardsText(ball);
    Game().UpdateTopUI(false, false);
    return std::string("扫荡") + realm.name + "1-" + numbers::Text(floors) + "层获得：\n" + paid;
}

void SweepAll(Player& role) {
    if (RefusesTooMuchFood(role, "扫荡"))
        return;
    std::string refusal;
    for (const Realm& realm : Realms) {
        std::string told = Sweep(role, realm);
        Game().ShowRollTip(told);
        // A sweep that went through leaves nothing waiting. If the realm still waits, the text
        // just returned is the reason, and the first such reason is kept for the closing tip.
        if (refusal.empty() && WaitsForSweep(role, realm))
            refusal = told;
    }
    // Saved once after all the realms, while a single sweep is saved by the page that started it.
    Game().SaveGame(false);
    if (refusal.empty())
        Game().ShowTipALL("扫荡完毕\n点击历练可查看扫荡日志");
    else
        Game().ShowTip(refusal);
}

}
