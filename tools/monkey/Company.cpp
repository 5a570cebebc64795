/*
 * Fills a server with other players by playing their games one after another. Each visit runs in a
 * process of its own with its own home folder, so the players meet only through what the server
 * keeps, and a player's later visit continues from the game he saved. Populate first writes the
 * saves, then lets everybody arrive and play on a Friday, one player hold each of two events, and
 * everybody play again on the morning of the day asked for. At the end it lengthens the shared
 * records on the server directly.
 */
#include "Company.h"
#include "Case.h"
#include "activities/GetNetTime.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "game_server/Json.h"
#include "guild/Bosses.h"
#include "guild/GangJoin.h"
#include "model/Calendar.h"
#include "model/Portraits.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/ZederAvar.h"
#include "tools/late_game/LateGame.h"

namespace {

constexpr double Glance = 0.5; // seconds
constexpr int DaysPlayed = 40, GuildBossLevel = 1800, PlayersOfATeam = 5, MostPlayers = 48;
const std::string Hall = "Role/Gang/", Houses = "Fight/CityPanel/", Events = "Partner/Fight/MiJingPanel/";
constexpr auto FillTreasury = R"(record VuzuZodurud2 1 {"gangGoldCurrent":1e14})"; // enough for some upgrades

struct Guest {
    const char* name;
    int level;
    double power;
};

// The widest names that a game lets through, and some that only a changed game would send.
const Guest Guests[] = {
    {"独孤求败不归客", 749, 9e31},
    {"WWWWWWW", 649, 7.7e27},
    {"青", 520, 1e19},
    {"<size=99>巨</size>", 749, 3e24},
    {OverlongName, 600, 5e22},
    {"</color><b>", 610, 8e20},
    {"白云道人", 400, 4e16},
    {"a_b^c+d\n#", 555, 2e19},
    {"%s{x}\"\\", 700, 6e19},
    {"🐉小龙女", 650, 9e19},
    {"醉里挑灯看剑", 505, 1.5e19},
    {" ", 300, 2e12},
};

// Gives the role about that power, by a ring that nobody could find.
void MakeMighty(double power) {
    // Each try scales the attack by the ratio of wanted to reached power: if the role comes out
    // twice too strong, the attack is halved. `attack` refers to the ring itself, so the role must
    // have one in that slot. The last calculation is needed because the loop ends with a change
    // that the role's attributes don't show yet.
    constexpr int Tries = 4; // since not all of the power comes from the ring
    Player& role = *Player::current;
    float& attack = role.equipmentlist[Equipment::Ring]->attack2;
    attack = numbers::ToFloat(power / 1e3);
    for (int i = 0; i < Tries; i++) {
        role.CalculateBaseAttribute();
        attack *= numbers::ToFloat(power / role.ce2);
    }
    role.CalculateBaseAttribute();
}

void ChangeGuild(const std::function<void(Gang&)>& change) {
    // The task takes its own copy of `change`, since a coroutine may still be running when the
    // caller's function object is gone. ChangeGuild gives it half a second and doesn't report
    // whether it succeeded, so TakeOverGuild checks the result itself.
    auto write = [](std::function<void(Gang&)> change) -> Task {
        co_await GangJoin::UpdateGang([&](Gang& fresh) {
            change(fresh);
            return "";
        });
    };
    LoginRole::instance->Run(write(change));
    Driver::Play(Glance);
}

// One start of another player's game. He presses even buttons that are covered, and ignores refusals.
class Visitor {
public:
    Visitor(OwnServer& server, int number) : number(number), game(&server, 540, 960, "Start") { Driver::Play(1); }

    // Done once for each player, on the first visit; later visits find all this in the save. Only
    // the first round of guests bears the names of the table, the others are numbered, so that no
    // name comes twice.
    void Arrive() {
        Player& role = *Player::current;
        role.nickName = round == 0 ? guest.name : "路人" + numbers::Text(number);
        role.iconpath = (number % 2 == 0 ? FirstMan : FirstWoman) + number % 9;
        role.log->signlist.clear();
        SignInFor(DaysPlayed);
        role.log->signCount = DaysPlayed;
        role.SetVipscore2(3e7);
        Command(game, "wear 255");
        Command(game, "role art := " + numbers::Text(number % 6));
        // Falls quickly and differs for every player: 2,000,000,000 for number 0, 200,000,000 for
        // number 3 and about 900,000 for number 47.
        Command(game, "role sky := " + numbers::Text(2'000'000'000 / (1 + number * number)));
        SetPower();
        Press("DownFunction/Partner");
        role.pc.nick = role.nickName;
        OpenHall();
        Press(Hall + "Content/GangList/Join");
        // Has to follow the press on Join, because only a member can be made leader.
        if (number == 0)
            TakeOverGuild();
        JoinTeam();
    }

    // The ranking is started before the fights limit the role's power, and SendPartner, the last
    // of them, gives it its full power back before the game is saved. Without the save the next
    // visit, in another process, would know nothing of this one.
    void DoTheDay() {
        GetNetTime::instance->SignButton();
        Driver::Play(1);
        LoginRole::instance->Run(LoginRole::instance->UpdateRankIEnumerator(true));
        FightForGuild();
        FightInCity();
        FightTwilight();
        SendPartner();
        Game().SaveGame(true);
        Driver::Play(1);
    }

private:
    // A button that is hidden is passed over without an error, but the time passes all the same. A
    // dialog left by an earlier press is closed first.
    static void Press(const std::string& path) {
        ZederAvar::instance->notifier->CloseDialog();
        if (Object& button = OnCanvas(path); button.IsVisible())
            button.Get<Button>()->Press();
        Driver::Play(Glance);
    }

    // Answers the dialog that the press has opened, if there is one. This must happen here, since
    // the next Press would close the dialog unanswered.
    static void Confirm(const std::string& path) {
        Press(path);
        if (Object* dialog = ZederAvar::instance->notifier->OpenDialog())
            dialog->At("Return").Get<Button>()->Press();
        Driver::Play(Glance);
    }

    static void OpenHall() {
        Game().SelectDownFuction("Role");
        Press("UpFunction/FunctionBar_Role/Button (5)");
    }

    // The page is shown directly, because Press would pass over a button on a page that is hidden.
    static void OpenHouse(const std::string& house) {
        Game().SelectDownFuction("Fight");
        OnCanvas("Fight/OutCity").Show();
        Driver::Play(Glance);
        Press("Fight/OutCity/" + house);
    }

    static void OpenPartners(const std::string& card) {
        Press("DownFunction/Partner");
        Press("Partner/Fight/TopFunction/MiJing");
        Press(Events + card);
    }

    bool Leads() const { return number % PlayersOfATeam == 0; }

    // The leaders are numbers 0, 5, 10 and so on. Visits go in rising order, so each leader has
    // been here before the four who follow him.
    void JoinTeam() {
        OpenHouse("Degenerate");
        std::string team = "TeamALL/Viewport/Content/Button (" + numbers::Text(number / PlayersOfATeam / 2);
        Confirm(Houses + "Degenerate/" + (Leads() ? "ExChange" : team));
    }

    // Number 0 opens the boss for the whole guild, and as he visits first, it is open when the
    // others come.
    void FightForGuild() {
        OpenHall();
        if (number == 0)
            ChangeGuild([](Gang& guild) { OpenBoss(guild, GuildBossLevel, Player::current->id, ServerTime()); });
        SetPower(1e18);
        Press(Hall + "Content/GangList/Boss");
        Press(Hall + "Boss/Button");
    }

    // Each limit holds until the next SetPower, so it must be set before the press that starts the
    // fight. The call without a limit between the two bosses gives the role its full power for
    // signing up.
    void FightInCity() {
        SetPower(1e19);
        OpenHouse("WorldBoss");
        Press(Houses + "WorldBoss/Fight");
        SetPower();
        OpenHouse("Disordered");
        Press(Houses + "Disordered/BG (1)/GetReward");
        Confirm(Houses + "Disordered/BG (1)/SignUp");
        SetPower(1e15);
        OpenHouse("Boss");
        if (Leads()) {
            Press(Houses + "Boss/Creat");
            // Every leader picks another option: number 0 takes Option9, number 5 Option8 and
            // number 45 Option0.
            Confirm(Houses + "Boss/Dialog/Select/Option" + numbers::Text(9 - number / PlayersOfATeam % 10));
        } else {
            Confirm(Houses + "Boss/Viewport/Content/GemItem0 (0)/Button");
        }
    }

    void FightTwilight() {
        SetPower(1e22);
        Game().SelectDownFuction("Role");
        Press("UpFunction/FunctionBar_Role/Button (7)");
        Press("Role/Activity/Main/NormalLevelItem15");
        Press("Role/Activity/Node/Panle_15/JoinFight");
    }

    void SendPartner() {
        SetPower();
        OpenPartners("JapanCopy");
        Press(Events + "JapanCopyPanel/Attack");
        OpenPartners("FengYunZB");
        Press(Events + "FengYunZBPanel/Sign");
    }

    // Gives the role its own power, but limits it: otherwise the strongest would kill each boss before the others have
    // fought it.
    void SetPower(double most = INFINITY) const {
        // Under a limit of 1e18, number 4 gets 1e18 / 5 = 2e17 instead of his 5e22. Number 6 keeps
        // his own 4e16, since his limit is about 1.4e17.
        MakeMighty(std::min(guest.power / (1 + round), most / (1 + number)));
    }

    // The order of these members matters, since `round` and `guest` are worked out from `number`.
    // With twelve guests, number 13 is in round 1 and plays the second guest at half his power.
    int number, round = number / static_cast<int>(std::size(Guests));
    const Guest& guest = Guests[number % std::size(Guests)];
    DrivenGame game;
};

// A copy of the entry with an id of its own.
Json Twin(const Json& entry, int copy) {
    // An entry with a captain gets the new id in the captain and keeps the rest. The id stays what
    // it was, a text or a number, so copy 7 becomes "900007" or 900007.
    constexpr int FirstFree = 900'000;
    if (entry["captain"].IsObject())
        return entry.With("captain", Twin(entry["captain"], copy));
    return entry.With("id",
                      entry["id"].String().empty() ? Json(FirstFree + copy) : Json(numbers::Text(FirstFree + copy)));
}

// Makes every list of players, teams or raids long enough for a second page, except a team's members, who have none.
Json Lengthened(const Json& value) {
    // Objects are searched member by member. A list is lengthened only if its first entry has an
    // id; an empty list and a plain value come back as they are.
    constexpr std::size_t Entries = 60;
    if (value.IsObject()) {
        Json::Object members = value.Members();
        for (auto& [name, member] : members)
            if (name != "numberList")
                member = Lengthened(member);
        return Json(members);
    }
    Json::List entries = value.Entries();
    if (entries.empty() || entries[0]["id"].IsNothing())
        return value;
    // Comes before the copying, so that the copies of this entry also carry its lengthened lists.
    entries[0] = Lengthened(entries[0]);
    // Goes round the original entries, whose number is taken from the unchanged `value`. Three
    // entries get 57 copies, numbered 2 to 58, the first made from the third entry and the next
    // from the first. A list that has 60 entries already gets none.
    for (std::size_t i = entries.size() - 1; entries.size() < Entries; i++)
        entries.push_back(Twin(entries[i % value.Entries().size()], static_cast<int>(i)));
    return Json(entries);
}

}

void Populate(OwnServer& server, const std::filesystem::path& folder, int players, DateTime day) {
    if (players > MostPlayers)
        throw std::runtime_error("there can be no more than " + numbers::Text(MostPlayers) + " other players");
    // Sets the clock once for the whole round, then lets the players visit one by one. The home
    // folder and the seed are set inside the visit's own process, so the caller's settings stay,
    // and a player draws the same numbers in every run. The first failure throws and ends the
    // round.
    auto everybody = [&](DateTime time, int count, auto visit) {
        server.SetClock(time);
        for (int number = 0; number < count; number++)
            Prepare("player " + numbers::Text(number) + "'s visit", [&] {
                Application::Set("home", folder / numbers::Text(number));
                Random::Seed(static_cast<std::uint64_t>(number));
                visit(number);
            });
    };
    auto play = [&](int number) { Visitor(server, number).DoTheDay(); };

    // The search starts on the day before, so a `day` that is itself a Friday leads to the one a
    // week earlier. For Monday, July 20, 2026, it finds July 17. Saturday's visit therefore never
    // falls after `morning`, and the clock doesn't run backwards between the rounds.
    DateTime morning = day.Midnight() + 8 * DateTime::Hour, friday = morning - DateTime::Day;
    while (WeekdayOf(friday) != Weekday::Friday)
        friday = friday - DateTime::Day;
    // The saves need a round of their own before the first visit, since a Visitor starts the game
    // from its folder as soon as it is constructed.
    everybody(friday, players, [&](int number) {
        std::filesystem::create_directories(folder / numbers::Text(number));
        WriteLateGame(folder / numbers::Text(number), {"面包=10"}, Guests[number % std::size(Guests)].level);
    });
    everybody(friday, players, [&](int number) {
        Visitor visitor(server, number);
        visitor.Arrive();
        visitor.DoTheDay();
    });
    // The first player who looks after six holds the contest, and the first on Saturday the melee.
    everybody(friday + 11 * DateTime::Hour, 1, play);
    everybody(friday + DateTime::Day, 1, play);
    everybody(morning, players, play);
    // Written directly, since playing that many games would take too long.
    for (std::string record : RecordsOfCompany)
        server.Command("record " + record + " " +
                       Lengthened(Json::Parse(server.Command("record " + record)).value()).Text());
    server.Command(FillTreasury);
}

// Everybody else becomes an ordinary member, so the guild has a single leader and a former one
// loses the post. If the role isn't in the member list, nobody is promoted, and the check at the
// end throws.
void TakeOverGuild() {
    ChangeGuild([](Gang& guild) {
        for (GangGroup& member : guild.gangNumberList)
            member.idt = member.id == Player::current->id ? GangGroup::Leader : GangGroup::Ordinary;
    });
    if (!GangJoin::IsMaster())
        throw std::runtime_error("the guild can't be taken over");
}
