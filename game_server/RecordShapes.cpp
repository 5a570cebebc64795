#include "game_server/RecordShapes.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include "model/SharedLimits.h"
#include "model/Tags.h"
#include <algorithm>
#include <cmath>
#include <map>

namespace {

using namespace shared_limits;
using shapes::MostLag;
using Kind = Shape::Kind;
using Parts = std::vector<Shape>;

constexpr double MostInt = std::numeric_limits<int>::max(), MostLong = 0x1p63;
constexpr double MostFloat = 3.4028235e38; // as games write it, rounded up a little
constexpr double RoundsOfAFight = 30;
// For lists in which a player makes or changes one entry: his own or, of the raids, the one he joins.
constexpr Shape::Edits OwnEntry{.adds = 1, .changes = 1};

Shape Boolean(std::string_view name) {
    return {name, Kind::Boolean};
}

Shape Whole(std::string_view name, double least = 0, double most = MostInt) {
    return {name, Kind::Whole, least, most};
}

Shape Single(std::string_view name, double least = 0, double most = MostFloat) {
    return {name, Kind::Single, least, most};
}

Shape Double(std::string_view name) {
    return {name, Kind::Double, 0, MostFloat};
}

Shape Text(std::string_view name, std::size_t longest = LongestName) {
    return {name, Kind::Text, 0, static_cast<double>(longest)};
}

// A date up to now.
Shape Past(std::string_view name, DateTime now) {
    return {.name = name, .kind = Kind::Date, .most = static_cast<double>((now + MostLag).Seconds())};
}

// A member that gets this value, whatever was sent.
Shape Given(std::string_view name, Json value) {
    return {.name = name, .kind = Kind::Given, .given = std::move(value)};
}

Shape Object(std::string_view name, Parts members) {
    return {.name = name, .kind = Kind::Object, .parts = std::move(members)};
}

Shape List(std::string_view name, Shape::Edits edits, Parts members) {
    return {.name = name, .kind = Kind::List, .edits = edits, .parts = {Object("", std::move(members))}};
}

// A list whose entries each have a shape of their own.
Shape List(std::string_view name, Shape::Edits edits, decltype(Shape::entry) entry) {
    return {.name = name, .kind = Kind::List, .edits = edits, .entry = std::move(entry)};
}

// A list that gets one more entry, and never loses one.
Shape Log(std::string_view name, Shape entry = Text("")) {
    return {.name = name, .kind = Kind::List, .edits = {.adds = 1}, .parts = {std::move(entry)}};
}

// A log that is kept in one text, and gets one more entry.
Shape LogText(const Json& base, std::string_view name) {
    return Text(name, base[name].String().size() + LongestName);
}

// A list that is written anew, with up to `most` entries, a line long each on average.
Shape NewList(std::string_view name, std::size_t most, Shape entry) {
    return {.name = name, .kind = Kind::NewList, .most = static_cast<double>(most), .parts = {std::move(entry)}};
}

std::size_t Count(const Json& record, std::string_view list) {
    return record.At(list).Entries().size();
}

bool Grows(const Json& base, const Json& sent, std::string_view list) {
    return Count(sent, list) > Count(base, list);
}

// ---- attacks

// Whether a fighter's entry shows a new attack, which always changes the date of the last one.
bool Attacks(const Json& before, const Json& after) {
    const Json& when = after["aAttack"];
    return !when.IsNothing() && when != before["aAttack"];
}

// Whether one of the fighters in the list attacks. They keep their places.
bool OneAttacks(const Json& base, const Json& sent, std::string_view list) {
    const Json::List &before = base[list].Entries(), &after = sent[list].Entries();
    for (std::size_t i = 0; i < after.size(); i++)
        if (Attacks(i < before.size() ? before[i] : Json(), after[i]))
            return true;
    return false;
}

// ---- the guild; the twilight boss lists its fighters in the same form

constexpr int Ordinary = 1, Leader = 9;

// The members of a fighter's entry. The guild and the twilight boss treat `idt` and `cycleHit` differently.
Parts FighterMembers(Shape idt, Shape cycleHit, DateTime now) {
    return {Text("server").Once(),
            Text("nickname"),
            Text("id"),
            Single("level"),
            Whole("contribution", 0, MostContribution).Rising(),
            Whole("allCon", 0, MostContribution).Rising(),
            Text("art"),
            std::move(idt),
            Text("joinTime").IgnoredUnless(false),
            Whole("kill"),
            Whole("k2"),
            Whole("k3"),
            Whole("nc"),
            Whole("allCount", 0, MostContribution).Rising(RoundsOfAFight),
            Whole("cycleCount", 0, MostContribution).Rising(RoundsOfAFight),
            Whole("dayCount", 0, RoundsOfAFight),
            Single("allHit").Rising(),
            std::move(cycleHit),
            Single("dayHit"),
            Past("aAttack", now)};
}

// The guild's list of members, which nobody leaves.
Shape Members(const Json& base, const Json& sent, bool opens, DateTime now) {
    // A handover changes the heir and whoever led, and the writer may mend his own entry with it.
    std::size_t changes = shapes::CountLeaders(base) + 2;
    // A member who joined under the older kind of id gets his role's id.
    auto isOfOld = [](const Json& member) { return member["id"].String().size() == 10; };
    if (!opens)
        return List("gangNumberList", {.adds = 1, .changes = changes, .mayGetAnotherId = isOfOld},
                    FighterMembers(Whole("idt", Ordinary, Leader).IgnoredUnless(shapes::CountLeaders(sent) <= 1),
                                   Single("cycleHit").Rising(), now));
    return List("gangNumberList", {.changes = Count(base, "gangNumberList"), .mayGetAnotherId = isOfOld},
                {Text("id"), Whole("cycleCount", 0, 0), Whole("dayCount", 0, 0), Single("cycleHit", 0, 0),
                 Single("dayHit", 0, 0), Past("aAttack", now - DateTime::Day)});
}

constexpr std::string_view Buildings[] = {"Level",     "Gold",       "Shop",  "Attack",    "Defence",  "HP",
                                          "Money",     "Hitrate",    "Dodge", "Crit",      "EXP",      "Reduce",
                                          "CritValue", "FinalValue", "NoDie", "GreenFire", "BattleCry"};

// Whether the treasury has paid the price, as near as floats and a large treasury allow.
bool IsPaid(const Json& base, const Json& sent, double price) {
    double before = base["gangGoldCurrent"].Number(), paid = before - sent["gangGoldCurrent"].Number();
    return std::abs(paid - price) <= price * 1e-3 + before * 1e-15;
}

// The first building that has risen by one level, legally and paid for; "" for none.
std::string_view Upgraded(const Json& base, const Json& sent) {
    constexpr double FirstPrice = 1e12, GuildGrowth = 2, OthersGrowth = 1.61;
    const Json& levels = base["gangBuild"];
    for (std::string_view building : Buildings) {
        double level = levels[building].Number();
        bool isGuild = building == "Level";
        if (sent["gangBuild"][building] == level + 1 && (isGuild || level < levels["Level"].Number()) &&
            IsPaid(base, sent, FirstPrice * std::pow(isGuild ? GuildGrowth : OthersGrowth, level)))
            return building;
    }
    return "";
}

Shape BuildingLevels(std::string_view upgraded) {
    Parts levels;
    for (std::string_view building : Buildings)
        levels.push_back(Whole(building, 1, HighestBuilding).Rising(building == upgraded ? 1 : 0));
    return Object("gangBuild", std::move(levels));
}

// Whether a boss may be opened now, and the upload sets the right day for the next one.
bool MayOpen(const Json& base, const Json& sent, DateTime now) {
    auto day = [](const Json& guild) { return DateTime::ParseOrZero(guild["next"].String()).Midnight(); };
    return day(base) <= now && (day(sent) == now.Midnight() + GuildBossInterval ||
                                day(sent) == (now - MostLag).Midnight() + GuildBossInterval);
}

Shape Treasury(bool pays, bool wins) {
    // The largest donation is a tenth of the first limit; the highest boss brings a third of the second.
    constexpr double MostDonated = 1e19, MostWon = 1e25;
    return Double("gangGoldCurrent").Steps(pays ? Shape::Any : 0, wins ? MostWon : MostDonated);
}

// ---- the other bosses

// Whether a fighter may attack the twilight boss. He rests between his attacks, and has a limited number of rounds
// against one boss.
bool MayAttack(const Json& boss, const Json& fighter, DateTime now) {
    const Json& rounds = boss["limitAttack"];
    DateTime rested = DateTime::ParseOrZero(fighter["aAttack"].String()) + numbers::ToLong(boss["resetcd"].Number());
    return boss["output"] != false && rested <= now &&
           (rounds.IsNothing() || fighter["cycleCount"].Number() < rounds.Number());
}

// A fighter's damage to the twilight boss. The first to fight it is credited with a fixed damage, and keeps that.
Shape TwilightHit(const Json& before, const Json& after, bool isAlone) {
    constexpr double MostCounted = 9e23, FirstFighters = 6.6666666e24;
    if (isAlone && after["cycleHit"] == FirstFighters)
        return Single("cycleHit", FirstFighters, FirstFighters);
    return Single("cycleHit", 0, MostCounted).Rising().IgnoredUnless(before["cycleHit"] != FirstFighters);
}

// Whether a fighter of the city's boss adds today to the days he attacked: their numbers, each with a '-' behind it.
bool AddsADay(const Json& before, const Json& after, DateTime now) {
    std::string days(before.String());
    for (DateTime time : {now, now - MostLag})
        if (std::string day = std::to_string(DayNumber(time)) + "-"; !Contains(days, day) && after == days + day)
            return true;
    return false;
}

// ---- the melee and the contest

Parts MeleeEntrant() {
    return {Text("id"),  Whole("level"), Whole("area"), Single("ce"), Text("nick"), Whole("score", 0, MostMeleePoints),
            Text("gang")};
}

std::vector<std::string_view> SortedIds(const Json& melee, std::initializer_list<std::string_view> lists) {
    std::vector<std::string_view> ids;
    for (std::string_view list : lists)
        for (const Json& entrant : melee.At(list).Entries())
            ids.push_back(entrant["id"].String());
    std::ranges::sort(ids);
    return ids;
}

// Whether all entrants of the melee are placed: without a place there is no reward.
bool PlacesAll(const Json& base, const Json& sent) {
    return SortedIds(sent, {"first", "second", "third"}) ==
           SortedIds(base, {"zha/numberlist", "yun/numberlist", "tang/numberlist"});
}

Parts ContestEntrant(double leastCamp) {
    return {Whole("lv"),   Whole("id"),     Double("ce"), Text("nick"),
            Whole("kill"), Whole("server"), Text("icon"), Whole("sign", leastCamp, 2)};
}

// Whether the contest's log names everybody who fought, or they get no honour. Each camp fights in the order of its
// sign-ups.
bool NamesAll(const Json& base, const Json& sent) {
    std::string log;
    for (const Json& line : sent["log"].Entries())
        log += line.String();
    std::map<double, std::size_t> reached; // by camp
    return std::ranges::all_of(base["player"].Entries(), [&](const Json& entrant) {
        double camp = entrant["sign"].Number();
        std::size_t& at = reached[camp];
        return camp == 0 || (at = log.find(Untagged(entrant["nick"].String()), at)) != log.npos;
    });
}

}

std::size_t shapes::CountLeaders(const Json& guild) {
    return std::ranges::count_if(guild["gangNumberList"].Entries(),
                                 [](const Json& member) { return member["idt"] == Leader; });
}

Shape shapes::Guild(const Json& base, const Json& sent, DateTime now) {
    constexpr double HighestBoss = 6999, LeastLife = std::numeric_limits<float>::min();
    constexpr std::size_t MostMasters = 1000;
    bool lives = base["mIndex"].Number() > 0;
    bool opens = !lives && Grows(base, sent, "openBoss") && MayOpen(base, sent, now);
    bool attacks = lives && OneAttacks(base, sent, "gangNumberList");
    bool kills = attacks && Grows(base, sent, "numberOfWIN");
    std::string_view upgraded = Upgraded(base, sent);
    return Object("", {NewList("Master", std::min(Count(base, "gangNumberList") + 1, MostMasters), //
                               Text("", LongestLine)),
                       Treasury(!upgraded.empty(), kills), Double("gangGoldMax"), Text("gangNotice", LongestLine),
                       BuildingLevels(upgraded), Whole("gangJoinLimit"), Whole("gangMaxNumber"),
                       Members(base, sent, opens, now), Whole("copyLV", 1, HighestBoss).IgnoredUnless(opens || kills),
                       Single("mIndex", kills ? 0 : LeastLife, kills ? 0 : 1)
                           .IgnoredUnless(lives || opens)
                           .RefusedUnless(attacks || opens),
                       Single("oldhp").IgnoredUnless(attacks), Text("next").IgnoredUnless(opens),
                       Log("numberOfWIN").IgnoredUnless(kills), Log("loger").IgnoredUnless(kills),
                       LogText(base, "lw").IgnoredUnless(kills), Log("openBoss").IgnoredUnless(opens)});
}

Shape shapes::Melee(const Json& base, const Json& sent, DateTime now) {
    bool isFightDay = WeekdayOf(now) == Weekday::Saturday || WeekdayOf(now - MostLag) == Weekday::Saturday;
    bool held = sent["num"] == base["num"].Number() + 1, enters = false;
    std::size_t entrants = 0;
    Parts members;
    for (std::string_view faction : {"zha", "yun", "tang"}) {
        std::size_t own = Count(base[faction], "numberlist");
        entrants += own;
        enters = enters || Grows(base[faction], sent[faction], "numberlist");
        members.push_back(Object(
            faction,
            {List("numberlist", held ? Shape::Edits{.removes = own} : Shape::Edits{.adds = 1}, MeleeEntrant())}));
    }
    for (std::string_view place : {"first", "second", "third"})
        members.push_back(NewList(place, entrants, Object("", MeleeEntrant())).IgnoredUnless(held));
    for (std::string_view places : {"FirstStr", "SecondStr", "ThirdStr"})
        members.push_back(Log(places).IgnoredUnless(held));
    bool isDue = isFightDay && entrants > 0 && (base["alreadyReset"] != true || base["num"].Number() < 0);
    members.insert(members.end(),
                   {Whole("num", -1).IgnoredUnless(held).RefusedUnless(held && isDue && PlacesAll(base, sent)),
                    Given("alreadyReset", held).IgnoredUnless(held || (enters && !isFightDay)),
                    Whole("round").IgnoredUnless(held), Text("pk", (entrants + 1) * LongestLine).IgnoredUnless(held)});
    return Object("", std::move(members));
}

Shape shapes::Twilight(const Json& base, const Json& sent, DateTime now) {
    constexpr double Killed = 2;
    bool attacks = OneAttacks(base, sent, "gangNumberList"), kills = attacks && Grows(base, sent, "numberOfWIN");
    auto fighter = [base, now, isAlone = Count(sent, "gangNumberList") == 1](const Json& before, const Json& after) {
        return Object("", FighterMembers(Whole("idt", Ordinary, Ordinary), TwilightHit(before, after, isAlone), now))
            .RefusedUnless(Attacks(before, after) && MayAttack(base, before, now));
    };
    return Object("", {List("gangNumberList", OwnEntry, fighter),
                       Single("mIndex", -MostFloat, 1).RefusedUnless(attacks), Log("numberOfWIN").RefusedUnless(kills),
                       Log("timer", Past("", now)).IgnoredUnless(kills), LogText(base, "lw").IgnoredUnless(kills),
                       Given("reset", Killed).IgnoredUnless(kills), Given("output", false).IgnoredUnless(kills)});
}

Shape shapes::City(const Json& base, const Json& sent, DateTime now) {
    constexpr double Killed = 2;
    auto fighter = [now](const Json& before, const Json& after) {
        auto hits = [](std::string_view name) { return Whole(name, 0, MostLong).Rising(); };
        return Object("", {Whole("server").Once(), Text("nick").Once(), Whole("id"), Whole("lv").Once(),
                           Text("art").Once(), Text("aAttack", LongestLine), hits("hit"), hits("cNum"), hits("cANum")})
            .RefusedUnless(AddsADay(before["aAttack"], after["aAttack"], now));
    };
    bool attacks = OneAttacks(base, sent, "numberlist");
    // `timer` has the weeks of the kills, and `lv` is this one.
    bool isKilled = std::ranges::count(base["timer"].Entries(), base["lv"]) > 0;
    return Object("", {List("numberlist", OwnEntry, fighter),
                       Single("cHp", -MostFloat, Killed).IgnoredUnless(!isKilled).RefusedUnless(attacks),
                       Log("timer", Whole("")).RefusedUnless(attacks)});
}

Shape shapes::Raids(const Json&, const Json&, DateTime) {
    constexpr double Hardest = 9;
    auto raid = [](const Json& before, const Json& after) {
        bool isBeaten = before["mIndex"].IsNumber() && before["mIndex"].Number() <= 0;
        Shape life = isBeaten ? Single("mIndex", -MostFloat, 0) : Single("mIndex", -MostFloat, 1).Falling();
        return Object("",
                      {Text("nickname", LongestLine).Once(), std::move(life).RefusedUnless(Grows(before, after, "lsp")),
                       Whole("id", 0, Hardest).Once(), Text("title", 2 * LongestName).Once(),
                       Whole("maxPeople", 1).Once(), Whole("minPeople", 1).Once(), Text("kill"),
                       List("lsp", {.adds = 1}, {Text("id"), Text("di"), Single("hit"), Text("nick")}),
                       Object("captain", {Text("id"), Text("masterNick"), Single("ce"), Whole("area")}).Once(),
                       // Only an operator closes a raid that others have joined.
                       Boolean("error").IgnoredUnless(before.IsNothing()), Text("cTime").Once()});
    };
    return Object("", {List("boss", OwnEntry, raid)});
}

Shape shapes::Island(const Json&, const Json&, DateTime) {
    return Object(
        "", {List("player", OwnEntry,
                  {Whole("lv"), Whole("id"), Text("nick"), Whole("server"), Whole("Whit", 0, MostLong), Log("time")})});
}

Shape shapes::Contest(const Json& base, const Json& sent, DateTime now) {
    constexpr std::size_t ClosingLines = 2;
    std::size_t entrants = Count(base, "player"), battles = Count(base, "logWin");
    bool fought = Grows(base, sent, "logWin"), isOver = base["reset"] == true;
    bool isEvening = now.HourOfDay() >= ContestHour || (now - MostLag).HourOfDay() >= ContestHour;
    // An evening without entrants has no battle: whoever signs up then is the first for tomorrow's.
    bool isFirst = isEvening && !isOver && entrants == 0 && Grows(base, sent, "player");
    Parts members{
        List("player", fought ? Shape::Edits{.removes = entrants} : Shape::Edits{.adds = 1}, ContestEntrant(1)),
        Given("lv", static_cast<double>(battles + fought + 1)),
        fought ? Given("reset", true) : Boolean("reset").IgnoredUnless(isFirst), Whole("upCount").IgnoredUnless(fought),
        Whole("win", 1, 2).IgnoredUnless(fought),
        // The last line names all who still stand.
        NewList("log", entrants + ClosingLines, Text("", LongestRecord)).IgnoredUnless(fought),
        Log("logWin", Whole("", 1, 2))
            .RefusedUnless(fought && isEvening && !isOver && entrants > 0 && NamesAll(base, sent))};
    // An empty place on the podium has camp 0.
    for (std::string_view place : {"first", "second", "third"})
        members.push_back(Object(place, ContestEntrant(0)).IgnoredUnless(fought));
    return Object("", std::move(members));
}

Shape shapes::Teams(const Json&, const Json&, DateTime) {
    Shape members =
        List("numberList", {.adds = 1, .removes = 1},
             {Text("teamID"), Whole("lv"), Text("id"), Text("nick"), Whole("level"), Single("ce"), Whole("area")});
    return Object("", {Whole("copyIndex").Rising(1), List("teamList", {.adds = 1, .changes = 1, .removes = 1},
                                                          {Text("id"), members, Whole("level").Once(),
                                                           Text("leader").Once(), Text("leaderNick").Once()})});
}

Shape shapes::Deification(const Json&, const Json&, DateTime) {
    return Object(
        "", {List("numberlist", OwnEntry,
                  {Whole("server"), Text("nick"), Whole("id"), Single("lv"), Single("ce"), Boolean("ios").Once()})});
}

Shape shapes::Horn(const Json&, const Json&, DateTime now) {
    constexpr std::int64_t OnAir = DateTime::Minute;
    return Object("", {Past("effectiveTime", now + OnAir), Text("radioID")});
}
