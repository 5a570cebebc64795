/*
 * Keeps timed jobs as entries in the role's log and works out their pay only when they are
 * collected. CR2 adds an entry with its start and end; EndJob reads it back, lets Draw roll for
 * the time worked and CStone add the extras and fill the bag, and then removes the entry. Only one
 * job can run at a time, but jobs that are over may pile up until they are paid.
 */
#include "challenges/Gathering.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/Calendar.h"
#include "model/ItemNames.h"
#include "model/Player.h"
#include "model/World.h"
#include <algorithm>

namespace gathering {

namespace {
constexpr double FewestHours = 0.5, MostHours = 24;
constexpr std::int64_t LeastWork = 10 * DateTime::Minute, SecondsPerDraw = 5;
constexpr int FirstValidYear = 2000; // of a job's end
constexpr auto StoredTime = "yyyy/M/d H:mm:ss";
constexpr float Working = 1, Waiting = 0;        // a job's AlreadyCount
constexpr int FindSource = 3, UpgradeSource = 5; // sources

constexpr auto Turquoise = "绿松石", VoidStone = "空冥石";
constexpr float ShardLevel = 300;
constexpr int TurquoisePerStone = 9;

constexpr int Lots = 10'800'000; // those that no vein takes are rubble
constexpr std::pair<const char*, int> Veins[] = {
    {"七级原石", 1249}, {"六级原石", 2499}, {"五级原石", 8748}, {"强化石", 5999}, {"重铸石", 4999}, {Turquoise, 18999},
    {VoidStone, 6999},  {IceStone, 2999},   {"小魔石", 13999},  {"龙鳞", 4598},   {"龙血石", 4598}};

// A role that has worked longer than `seconds`, and found fewer ice galls than `tooFewBelow`, gets as many as `upTo`.
struct Guarantee {
    std::int64_t seconds;
    int tooFewBelow, upTo;
};
// Longest work first, because BonusGalls takes the first row that fits. After 50,000 seconds, one
// gall found is raised to four, so the bonus is 3. After exactly 43,000 the second row doesn't
// apply yet.
constexpr Guarantee Guarantees[] = {{64'000, 3, 6}, {43'000, 2, 4}, {21'000, 1, 2}};

// `dietime` holds the start of a job and `birthtime` its end; CR2 writes them the same way round.
Job TimesOf(const LogCopy& entry) {
    return {DateTime::ParseOrZero(entry.dietime), DateTime::ParseOrZero(entry.birthtime)};
}

int DrawCount(std::int64_t seconds) {
    // One draw for every full five seconds, for a day at most: an hour gives 720 draws, a day
    // 17,280.
    return static_cast<int>(std::min(seconds, DateTime::Day) / SecondsPerDraw);
}

std::string_view DrawOne() {
    int lot = Random::Whole(0, Lots - 1);
    // Takes off the lots of one vein after another until the number falls below zero. Lot 1,500
    // passes the first vein with 251 left and ends in the second. The veins hold 75,686 lots
    // together, so more than 99 draws in 100 are rubble.
    for (auto [name, lots] : Veins)
        if ((lot -= lots) < 0)
            return name;
    return Rubble;
}

int BonusGalls(std::int64_t seconds, int found) {
    for (const Guarantee& guarantee : Guarantees)
        if (seconds > guarantee.seconds && found < guarantee.tooFewBelow)
            return guarantee.upTo - found;
    return 0;
}

// Turquoise only serves to get a hidden weapon; a role that wears one raises it with the better stone.
void UpgradeTurquoise(Player& role) {
    const auto& weapon = role.equipmentlist[Equipment::HiddenWeapon];
    int stones = numbers::ToInt(role.bag.Count(Turquoise) / TurquoisePerStone);
    if (stones < 1 || !weapon || !weapon->use)
        return;
    Trade trade;
    // Only whole stones are made: of 20 turquoise, 18 become 2 stones and 2 stay in the bag.
    trade.Take(Turquoise, stones * TurquoisePerStone);
    trade.Give(VoidStone, stones);
    if (trade.Settle(UpgradeSource))
        Game().ShowRollTip("成功将" + numbers::Text(stones * TurquoisePerStone) + "个绿松石升级为" +
                           numbers::Text(stones) + "个空冥石");
}

bool CheckClock(const Job& job, DateTime now) {
    constexpr int NoClock = 43, BrokenEnd = 44;
    // A job whose end lies before 2000 is reported as broken, apart from a clock that isn't set.
    // Either way the job stays unpaid.
    bool broken = job.end.Year() < FirstValidYear;
    if (!broken && ClockIsSet(now))
        return true;
    Game().QuestionLog(broken ? BrokenEnd : NoClock, "时间异常，尝试重新进入游戏解决\n" +
                                                         (broken ? job.end : now).Format(LogSetting::timeformat) +
                                                         "\n" + job.start.Format(LogSetting::timeformat));
    return false;
}
}

std::optional<Job> JobAt(const Player& role, std::string_view place) {
    const LogCopy* entry = FindIn(role.logcollection, place, &LogCopy::id);
    return entry ? std::optional(TimesOf(*entry)) : std::nullopt;
}

bool IsWorking(const Player& role, DateTime now) {
    return std::ranges::any_of(role.logcollection, [&](const LogCopy& entry) { return !TimesOf(entry).IsOverAt(now); });
}

bool CR2(Player& role, std::string_view place, double hours, DateTime now) {
    World& world = Game();
    if (!ClockIsSet(now)) {
        world.ShowRollTip("请检查网络连接再尝试！");
        return false;
    }
    // Written as a negation so that NaN is refused too.
    if (!(hours >= FewestHours && hours <= MostHours)) {
        world.ShowTip("只能输入数字且必须大于等于0.5小于等于24");
        return false;
    }
    if (IsWorking(role, now)) {
        world.ShowRollTip("你以为你会影分身嘛！");
        return false;
    }
    // IsWorking has just ruled out a running job, so the entries here are all over and merely wait
    // for their pay.
    for (LogCopy& over : role.logcollection)
        over.SetAlreadyCount(Waiting);
    LogCopy& entry = role.logcollection.emplace_back();
    entry.id = place;
    entry.dietime = now.Format(StoredTime);
    entry.birthtime = (now + numbers::ToLong(std::round(hours * DateTime::Hour))).Format(StoredTime);
    entry.SetAlreadyCount(Working);
    world.ShowRollTip("开始工作！");
    world.SaveGame(false);
    return true;
}

std::optional<Rewards> EndJob(Player& role, std::string_view place, DateTime now) {
    auto job = JobAt(role, place);
    if (!job || !CheckClock(*job, now))
        return std::nullopt;
    std::int64_t worked = std::min(now, job->end) - job->start;
    std::optional<Rewards> haul = Rewards{};
    // Too little work gives an empty haul, not none, and the job is still removed. None from
    // CStone keeps the entry, so the player can collect it later.
    if (worked < LeastWork)
        Game().ShowRollTip("什么都没有挖到");
    else
        haul = CStone(role, Draw(worked), worked);
    if (!haul)
        return std::nullopt;
    role.logcollection.erase(std::ranges::find(role.logcollection, place, &LogCopy::id));
    Game().SaveGame(false);
    return haul;
}

Rewards Draw(std::int64_t seconds) {
    Rewards finds;
    for (int draws = DrawCount(seconds); draws > 0; draws--)
        AddTo(finds, DrawOne(), 1);
    return finds;
}

std::optional<Rewards> CStone(Player& role, const Rewards& finds, std::int64_t seconds) {
    // Only the galls that were drawn count for the fragments and for the guarantee. At level 300,
    // one gall in 50,000 seconds brings one fragment, and a bonus of three galls and three of
    // BlackGold.
    const Reward* found = FindIn(finds, IceStone, &Reward::name);
    int galls = found ? found->count : 0;
    Rewards dug = finds, bonus;
    if (role.level >= ShardLevel)
        AddTo(dug, ArtifactFragment, galls);
    Rewards haul = dug;
    for (const char* name : {IceStone, BlackGold})
        for (Rewards* list : {&bonus, &haul})
            AddTo(*list, name, BonusGalls(seconds, galls));
    if (!GiftOf(haul).Settle(FindSource))
        return std::nullopt;

    World& world = Game();
    world.ShowRollTip("挖矿结束，开始统计战利品");
    for (const Reward& reward : dug)
        world.ShowRollTip("挖矿获得 " + RewardsText({reward}));
    for (const Reward& reward : bonus)
        world.ShowRollTip("欧气十足 特此奖励 " + RewardsText({reward}));
    // Comes after the payment, so that turquoise from this haul counts as well. The returned haul
    // still lists it as turquoise.
    UpgradeTurquoise(role);
    world.ShowRollTip("本次挖矿" + numbers::Fixed(static_cast<double>(seconds) / DateTime::Hour, 2) + "小时，获得物品" +
                      numbers::Text(DrawCount(seconds)) + "件");
    return haul;
}

}
