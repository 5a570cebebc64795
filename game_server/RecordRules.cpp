#include "game_server/RecordRules.h"
#include "engine/Numbers.h"
#include "game_server/RecordShapes.h"
#include "model/Calendar.h"
#include "model/LogSetting.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>
#include <map>

namespace {

using ThreeWayMerge = RecordRules::ThreeWayMerge;

constexpr int DaysPerWeek = 7;

const Json EmptyList{Json::List()};

double Total(const Json& list, std::string_view member) {
    double total = 0;
    for (const Json& entry : list.Entries())
        total += entry[member].Number();
    return total;
}

// ---- bosses

// Sets the share of its life that a boss has left. If two hits are only deadly together, they aren't merged: the later
// game repeats its hit on a fresh copy, sees that it kills, and does all that a kill involves.
bool SetLife(ThreeWayMerge& boss, std::string_view life, double left) {
    auto lives = [life](const Json& side) { return side[life].Number() > 0; };
    if (lives(boss.base) && (!lives(boss.theirs) || (left <= 0 && lives(boss.mine))))
        return false;
    boss.merged = boss.merged.With(life, Json::Single(left));
    return true;
}

// Sets the life of a boss whose total only games know: the side that dealt more shows what a point of damage takes.
bool SetLifeByDamage(ThreeWayMerge& boss, std::string_view life, double (*damage)(const Json&)) {
    double before = damage(boss.base), mine = damage(boss.mine), theirs = damage(boss.theirs);
    if (mine <= before || theirs <= before)
        return true;
    double taken = 1 - (mine > theirs ? boss.mine : boss.theirs)[life].Number();
    double left = 1 - taken * damage(boss.merged) / std::max(mine, theirs);
    // A writer who claims too much damage for the life he took must not heal the boss by it.
    return SetLife(boss, life, std::min({left, boss.mine[life].Number(), boss.theirs[life].Number()}));
}

// ---- the guild

bool ReconcileGuild(ThreeWayMerge& guild) {
    if (auto leaders = shapes::CountLeaders(guild.merged); leaders > 1 && leaders > shapes::CountLeaders(guild.theirs))
        return false;
    return SetLifeByDamage(guild, "mIndex", [](const Json& side) { return Total(side["gangNumberList"], "cycleHit"); });
}

// Adds `old`, the guild at its last kill, packed. Made by the server, it can hold nothing that the record itself may
// not.
Json WithSnapshot(const Json& base, const Json& guild) {
    if (guild["numberOfWIN"].Entries().size() == base["numberOfWIN"].Entries().size())
        return guild;
    return guild.With("old", EncryptionCode::CompressString(guild.With("old", "").Text()));
}

// Corrects the day of the next boss, which comes five days after one was opened. Without this, a clock that ran a
// year ahead would delay it by a year.
Json RenewGuild(Json guild, DateTime, DateTime now) {
    if (DateTime::ParseOrZero(guild["next"].String()) <= now + GuildBossInterval + DateTime::Day)
        return guild;
    return guild.With("next", (now.Midnight() + GuildBossInterval).Format(LogSetting::timeformat));
}

RecordRules Guild() {
    RecordRules::Paths hits = {"gangNumberList/cycleHit", "gangNumberList/cycleCount"};
    return {
        .area = RecordRules::EachOpenArea,
        .shape = shapes::Guild,
        .complete = WithSnapshot,
        .lists = {{"gangNumberList"}},
        .sums = {{"gangGoldCurrent"},
                 {.path = "oldhp", .single = true},
                 {"gangNumberList/contribution", shared_limits::MostContribution},
                 {"gangNumberList/allCon", shared_limits::MostContribution}},
        .lastWriteWins = {"Master", "gangGoldMax", "gangMaxNumber", "mIndex"},
        .turningPoints = {{"openBoss", hits}, {"numberOfWIN", hits}},
        .reconciliations = {{"", ReconcileGuild}},
        .renew = RenewGuild,
    };
}

// Makes the new week's melee due if it has entrants. It is held on Saturday; whoever enters later that day fights in
// the next one, whose week begins on Sunday.
Json RenewMelee(Json melee, DateTime since, DateTime now) {
    auto week = [](DateTime time) { return (DayNumber(time - shapes::MostLag) + 1) / DaysPerWeek; };
    auto hasEntrants = [&](std::string_view faction) { return !melee[faction]["numberlist"].Entries().empty(); };
    bool isNext = week(since) != week(now) && (hasEntrants("zha") || hasEntrants("yun") || hasEntrants("tang"));
    return isNext ? melee.With("alreadyReset", false) : melee;
}

RecordRules Melee() {
    return {
        .area = 7,
        .shape = shapes::Melee,
        .lists = {{"zha/numberlist"}, {"yun/numberlist"}, {"tang/numberlist"}},
        .lastWriteWins = {"alreadyReset"},
        .turningPoints = {{"num", {"zha", "yun", "tang"}}},
        .renew = RenewMelee,
    };
}

// ---- the twilight boss

constexpr int Attacking = 0, RolledOver = 1;

bool ReconcileTwilight(ThreeWayMerge& boss) {
    const Json& before = boss.base["gangNumberList"];
    if (boss.mine["gangNumberList"] == before || boss.theirs["gangNumberList"] == before)
        return true;
    // The first to fight it gets a bonus.
    if (before.Entries().empty())
        return false;
    auto closed = static_cast<double>(boss.merged["numberOfWIN"].Entries().size());
    double life = shared_limits::TwilightLife(boss.merged["maxhp"].Number(), closed);
    return SetLife(boss, "mIndex", 1 - Total(boss.merged["gangNumberList"], "cycleHit") / life);
}

// The record after `day` has begun: an invasion day brings the next boss, and the day after it closes that boss.
Json TwilightOn(DateTime day, const Json& boss) {
    int cycle = numbers::ToInt(boss["copyLV"].Number());
    bool rolledOver = boss["reset"] == RolledOver;
    if (WorldBossInvades(day) && rolledOver)
        return boss.With("gangNumberList", EmptyList)
            .With("copyLV", cycle + 1.0)
            .With("reset", Attacking)
            .With("output", true);
    if (!WorldBossInvades(day - DateTime::Day) || (rolledOver && boss["mIndex"] == 1))
        return boss;
    const Json& closed = boss["numberOfWIN"];
    return boss.With("numberOfWIN", closed.Plus(std::to_string(closed.Entries().size()) + "_" + numbers::Text(cycle)))
        .With("mIndex", 1)
        .With("reset", RolledOver)
        .With("output", false);
}

Json RenewTwilight(Json boss, DateTime since, DateTime now) {
    for (DateTime day = since == DateTime() ? now : since.Midnight() + DateTime::Day; day <= now;
         day = day + DateTime::Day)
        boss = TwilightOn(day, boss);
    return boss;
}

RecordRules Twilight() {
    return {
        .area = 0,
        .shape = shapes::Twilight,
        .lists = {{"gangNumberList"}},
        .lastWriteWins = {"mIndex"},
        .turningPoints = {{"numberOfWIN", {"gangNumberList"}}},
        .reconciliations = {{"", ReconcileTwilight}},
        .renew = RenewTwilight,
    };
}

// ---- the city's boss

constexpr double HitsPerLifeUnit = 100; // a `hit` is 10^16, `maxHp` counts in 10^18

bool ReconcileCity(ThreeWayMerge& boss) {
    if (boss.mine["numberlist"] == boss.base["numberlist"] || boss.theirs["numberlist"] == boss.base["numberlist"])
        return true;
    double life = boss.merged["maxHp"].Number() * HitsPerLifeUnit;
    return SetLife(boss, "cHp", 1 - Total(boss.merged["numberlist"], "hit") / life);
}

// The life that a fighter would take in a week of daily attacks. `missed` is the share of an attack that he had no time
// for, since the boss had fallen.
double LifePerWeek(const Json& fighter, double missed = 0) {
    auto attacks = std::max<std::ptrdiff_t>(std::ranges::count(fighter["aAttack"].String(), '-'), 1);
    return std::max(fighter["hit"].Number(), 0.0) / HitsPerLifeUnit / (static_cast<double>(attacks) - missed) *
           DaysPerWeek;
}

// The life per week that a kill may have hidden. It ends an attack early, at worst with the first of its thirty blows,
// and so hides its fighter's full strength.
double HiddenByTheKill(const Json& boss) {
    constexpr double AllButOneBlow = 29.0 / 30;
    const Json::List& fighters = boss["numberlist"].Entries();
    if (boss["timer"].Entries().empty() || fighters.empty())
        return 0;
    const Json& strongest =
        *std::ranges::max_element(fighters, {}, [](const Json& one) { return one["hit"].Number(); });
    return LifePerWeek(strongest, AllButOneBlow) - LifePerWeek(strongest);
}

// Gives the next boss life for two weeks, if powers grow as they just did. In doubt it gets too much: one that
// survives costs nobody anything, while nobody earns coins from one that is dead.
Json WithNextLife(const Json& boss) {
    constexpr double LeastLife = 5000, MostLife = 1e18, MostGrowth = 100, Weeks = 2;
    constexpr double FirstLife = 1e9; // until a week has shown how fast it falls
    double before = boss["pace"].Number(), pace = 0;
    for (const Json& fighter : boss["numberlist"].Entries())
        pace += LifePerWeek(fighter);
    pace = std::min(std::max(pace, before), MostLife); // who stayed away may come back
    double growth = before > 0 ? std::clamp(pace / before, 1.0, MostGrowth) : 1;
    double life =
        pace > 0 ? std::clamp((pace + HiddenByTheKill(boss)) * growth * Weeks, LeastLife, MostLife) : FirstLife;
    return boss.With("pace", numbers::ToLong(pace)).With("maxHp", numbers::ToLong(life));
}

Json RenewCity(Json boss, DateTime since, DateTime now) {
    auto week = [](DateTime time) { return DayNumber(time) / DaysPerWeek; };
    if (week(since) == week(now))
        return boss;
    return WithNextLife(boss)
        .With("numberlist", EmptyList)
        .With("timer", EmptyList)
        .With("cHp", 1)
        .With("lv", week(now));
}

RecordRules City() {
    return {
        .area = 1,
        .shape = shapes::City,
        .lists = {{"numberlist"}},
        .lastWriteWins = {"cHp"},
        .turningPoints = {{"timer", {"numberlist"}}},
        .reconciliations = {{"", ReconcileCity}},
        .renew = RenewCity,
    };
}

// ---- raids

bool ReconcileRaid(ThreeWayMerge& raid) {
    return SetLifeByDamage(raid, "mIndex", [](const Json& side) {
        // Each attack also repeats all earlier hits on the boss.
        double hits = 0, damage = 0;
        for (const Json& hitter : side["lsp"].Entries()) {
            hits += hitter["hit"].Number();
            damage += hits;
        }
        return damage;
    });
}

// Corrects the date of a raid that was opened while the clock ran ahead, or it would last until that date comes. It is
// moved back by whole days, since the time of day tells a captain's raids apart.
Json Redated(const Json& raid, DateTime now) {
    DateTime created = DateTime::ParseOrZero(raid["cTime"].String());
    std::int64_t daysAhead = std::max<std::int64_t>(created - now, 0) / DateTime::Day;
    return daysAhead ? raid.With("cTime", (created - daysAhead * DateTime::Day).Format(LogSetting::timeformat)) : raid;
}

Json RenewRaids(Json record, DateTime, DateTime now) {
    // A raid runs for a day, and stays for another so that its members learn how it ended.
    constexpr std::int64_t Stays = 2 * DateTime::Day;
    Json::List raids;
    for (const Json& raid : record["boss"].Entries())
        if (now - DateTime::ParseOrZero(raid["cTime"].String()) <= Stays)
            raids.push_back(Redated(raid, now));
    return record.With("boss", Json(std::move(raids)));
}

RecordRules Raids() {
    return {
        .area = 1,
        .shape = shapes::Raids,
        .lists = {{"boss", {"captain/id", "cTime"}}, {"boss/lsp"}},
        .lastWriteWins = {"boss/mIndex"},
        .reconciliations = {{"boss", ReconcileRaid}},
        .renew = RenewRaids,
    };
}

// ---- the others

RecordRules Island() {
    return {
        .area = 222,
        .shape = shapes::Island,
        .lists = {{"player"}},
        .renew =
            [](Json island, DateTime since, DateTime now) {
                bool sameMonth = since.Year() == now.Year() && since.Month() == now.Month();
                return sameMonth ? island : island.With("player", EmptyList);
            },
    };
}

// False for two sign-ups at once while a camp is empty. Each game sends newcomers into the camp that was weaker on its
// copy, so all who come at once would fill the same one.
bool ReconcileContest(ThreeWayMerge& contest) {
    const Json::List& before = contest.base["player"].Entries();
    auto isManned = [&](int camp) {
        return std::ranges::any_of(before, [=](const Json& entrant) { return entrant["sign"] == camp; });
    };
    return (isManned(1) && isManned(2)) || contest.mine["player"] == contest.base["player"] ||
           contest.theirs["player"] == contest.base["player"];
}

RecordRules Contest() {
    return {
        .area = 222,
        .shape = shapes::Contest,
        .lists = {{"player"}},
        .lastWriteWins = {"lv"},
        .turningPoints = {{"logWin", {"player"}}},
        .reconciliations = {{"", ReconcileContest}},
        .renew =
            [](Json contest, DateTime since, DateTime now) {
                auto day = [](DateTime time) { return DayNumber(time - shapes::MostLag); };
                return day(since) == day(now) ? contest : contest.With("reset", false);
            },
    };
}

RecordRules Teams() {
    return {
        .area = 3,
        .shape = shapes::Teams,
        .lists = {{"teamList"}, {"teamList/numberList"}},
    };
}

RecordRules Deification() {
    return {.area = 7, .shape = shapes::Deification, .lists = {{"numberlist"}}};
}

// The horn is short, as every running game fetches it all day. It holds the maintenance switch, which a game may ask
// for before its login.
RecordRules Horn() {
    return {.area = 7, .shape = shapes::Horn, .longest = 32 << 10, .isPublic = true};
}

}

const RecordRules& RecordRules::Of(std::string_view account) {
    static const std::map<std::string_view, RecordRules> byAccount = {
        {"VuzuZodurud2", Guild()},   {"SanGUO", Melee()},          {"OVERLOAD2", Twilight()},
        {"27084361Y5Vale8", City()}, {"30218894Y702148", Raids()}, {"PoMieACC1000", Island()},
        {"FYZB0001", Contest()},     {"TEAMCOPY", Teams()},        {"DeifyRank", Deification()},
        {"SuoNa", Horn()},
    };
    static const RecordRules readOnly;
    auto found = byAccount.find(account);
    return found == byAccount.end() ? readOnly : found->second;
}
