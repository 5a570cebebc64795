/*
 * Builds the game that a case begins with: a home folder that holds a role's save, and a server
 * whose clock stands still. The constructor either copies a named game or has MakeRole build one
 * of the Roles in steps, each in a process of its own. What a step changes in memory is therefore
 * lost, and only the files under home and the server's data carry over to the next step. The free
 * functions at the end work on the role loaded in the running game, so a DrivenGame has to be
 * started before they are called.
 */
#include "Case.h"
#include "Company.h"
#include "Veteran.h"
#include "engine/Application.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Strings.h"
#include "model/Batch.h"
#include "model/Currency.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "partner/Partner.h"
#include "partner/Pieces.h"
#include "server/LoginRole.h"
#include "shell/ZederAvar.h"
#include "shell/developers/CaseCommands.h"
#include "tools/late_game/LateGame.h"
#include <algorithm>
#include <sstream>

namespace {

const DateTime FirstDay(2026, 1, 1, 10);
constexpr double GoldForAnIngot = 1e7;
constexpr double Arrival = 2;         // seconds
constexpr double LongestAnswer = 600; // seconds of real time
constexpr int Source = 0;

struct Role {
    std::string_view name;
    int level, days;
    double money;
    int itemKinds;
    std::string_view commands;
    // Does nothing by default, so that SetUp can call it for every role without a check for null.
    void (*finish)() = [] {};
};

constexpr auto LateCommands = R"(role art := 2
    role sky := 3000000
    role vipscore := 100000
    role log.signCount := 200
    tap DownFunction/Role
    tap UpFunction/FunctionBar_Role/Button (5)
    wait 1
    -tap Role/Gang/Content/GangList/Join
    wait 1
    -tap Dialog/Return
    tap DownFunction/Partner
    role pc.level := 200
    role mo.kenl.p1 := 900
    role mo.kenl.pl1 := 500)";

// The roles of level 1 are made as a player makes them; the others are written as saves.
const Role Roles[] = {
    {"nameless", 1, 0, 0, 0, ""},
    {"early", 1, 0, 0, 0, "type StartGame/SureNickname/InputFieldName := 林间客\ntap StartGame/Enter"},
    {"middle", 130, 8, 3e4, 60, "role art := 1\ntap DownFunction/Partner\nrole pc.level := 30"},
    {"late", 749, 200, 1e9, 400, LateCommands},
    {"veteran", 600, 200, 1e9, 0, LateCommands, MakeVeteran},
};

// The remainder of the draw is the index: a draw of 23 from a catalogue of 10 gives entry 3. The
// catalogue must not be empty, since the remainder would then divide by zero.
template <class Catalogue>
const auto& AnyOf(const Catalogue& catalogue) {
    return catalogue[Random::Dice()() % catalogue.size()];
}

// The game is taken by value, so it runs until this function ends. The commands come before the
// guild is taken over, because it is they that make a late role join one.
void SetUp(const Role& role, const Options& options, DrivenGame game) {
    Driver::Play(Arrival);
    ZederAvar::instance->notifier->CloseDialog();
    OnCanvas("Notice").Hide();
    SignInFor(role.days);
    for (std::string_view command : Split(role.commands, "\n"))
        Command(game, std::string(command));
    if (options.leads)
        TakeOverGuild();
    role.finish();
    GiveMoney(role.money);
    // These amounts follow from the table, not from Options::level. The late role gets 749 / 20 =
    // 37 pieces, and up to about 31,622 of an item, the root of 1e9. A role below level 20 gets no
    // pieces.
    GivePieces(role.level / 20);
    GiveItems(role.itemKinds, numbers::ToInt(std::sqrt(role.money)));
}

// Copies the game that is to be played, if one is named, into the home folder. Returns where its server keeps its data.
std::filesystem::path CopyGameInto(const std::filesystem::path& home, const Options& options) {
    if (!options.home.empty())
        std::filesystem::copy(options.home, home, std::filesystem::copy_options::recursive);
    return home / "server";
}

}

// Only a reference to the options is kept, so they must outlive the case. The server is declared
// after the home folder and is thus destroyed before it.
Case::Case(const Options& options) : options(options) {
    using Words = std::vector<std::string>;
    // The game is copied while the first argument is worked out, so its data is in place before
    // the server starts.
    server.emplace(CopyGameInto(home.path, options), options.company > 0 ? Words{"--shared"} : Words{});
    // Neither the game's time nor a missing answer may depend on how fast the machine is.
    server->Command("clock stand");
    Http::TimeLimit = LongestAnswer;
    Application::Set("home", home.path);
    Application::Set("server", server->Address());
    Application::Set("sound", "off");
    if (options.home.empty())
        MakeRole();
}

void Case::MakeRole() {
    auto role = std::ranges::find(Roles, options.role, &Role::name);
    if (role == std::end(Roles))
        throw std::runtime_error("there is no role " + options.role);
    server->SetClock(FirstDay);
    std::string what = "the role " + options.role;
    // A level in the options counts only here, so it changes nothing for the roles of level 1.
    if (role->level > 1)
        Prepare(what, [&] { WriteLateGame(home.path, {"面包=10"}, options.level > 0 ? options.level : role->level); });
    Prepare(what, [&] { // the server counts the account's days from here
        DrivenGame game = Start();
        Driver::Play(Arrival);
    });
    // The late role with `later` 3 begins 203 days after January 1, at 10:00 on July 23.
    DateTime today = FirstDay + (role->days + options.later) * DateTime::Day;
    // The others play before SetUp, so their guild is there when the role joins or takes it over.
    // The temporary folder lives until Populate returns.
    if (options.company > 0)
        Populate(*server, TemporaryFolder().path, options.company, today);
    // Needed again after Populate, which leaves the clock at 8:00 and not at 10:00.
    server->SetClock(today);
    Prepare(what, [&] { SetUp(*role, options, Start()); });
}

void Case::MoveClock(int hours) {
    server->Command("clock +" + numbers::Text(hours) + "h");
}

// The server is stopped first, so that it can't write to its data during the copy. Start and
// MoveClock must not be called afterwards, since they use the server.
void Case::CopyTo(const std::filesystem::path& folder) {
    server.reset();
    std::filesystem::copy(home.path, folder, std::filesystem::copy_options::recursive);
}

// A step fails not only when it breaks off: a single error in the log makes the status differ from
// 0.
void Prepare(const std::string& what, const std::function<void()>& step) {
    Ending ending = InOwnProcess([&] {
        step();
        return Log::ErrorCount();
    });
    if (ending.status != 0)
        throw std::runtime_error(what + " can't be made. " + ending.crash);
}

void Command(DrivenGame& game, const std::string& line) {
    if (std::ostringstream answer; !game.driver.Execute(line, answer))
        throw std::runtime_error(answer.str());
}

// Appends the oldest day first: 8 days give 7 entries, from seven days ago to yesterday, and 0 or
// 1 give none. Earlier entries stay, so Visitor::Arrive clears the list before.
void SignInFor(int days) {
    DateTime today = LoginRole::instance->nowtime;
    for (int ago = days - 1; ago > 0; ago--)
        Player::current->log->signlist.push_back((today - ago * DateTime::Day).Format(LogSetting::timeformat));
}

// Covers the currencies numbered below Experience, which itself is left alone. For an amount of
// 3e4 the role gets 3e11 gold and 3e4 of each of the others.
void GiveMoney(double amount) {
    SilentBatch batch;
    for (int i = 0; i < static_cast<int>(Currency::Experience); i++) {
        auto currency = static_cast<Currency>(i);
        AddToBalance(*Player::current, currency, currency == Currency::Gold ? amount * GoldForAnIngot : amount, Source);
    }
    Player::current->pc.gold += numbers::ToFloat(amount);
    Player::current->pc.lingshi += numbers::ToFloat(amount);
}

// The draws may repeat an item, so there can be fewer different ones than `kinds`. A full bag ends
// the role's share early. The partner has a quarter as many draws, 100 for 400, and none while its
// nick is empty.
void GiveItems(int kinds, int most) {
    constexpr int PartnersShare = 4;
    SilentBatch batch;
    Player& role = *Player::current;
    for (int i = 0; i < kinds && role.bag.FreeStacks() > 0; i++)
        role.bag.AddItem(AnyOf(LoadConfig::instance->library), true, Random::Whole(1, most), Source);
    for (int i = 0; i < kinds / PartnersShare && !role.pc.nick.empty(); i++)
        Panel::All<PartnerBag>().front()->SetCount(AnyOf(LoadConfig::instance->itemlist), Random::Whole(1, most));
}

// The levels of the role's pieces are multiples of ten from 10 to 250. Each round also gives the
// current partner, if there is one, a piece of level 50.
void GivePieces(int count) {
    constexpr int LastOrdinaryTen = 25, PartnersLevel = 50;
    SilentBatch batch;
    for (int i = 0; i < count; i++) {
        int slot = Random::Whole(Equipment::Ring, Equipment::Boots);
        Player::current->bag.AddEquipment(Equipment::CreatEquipment(slot, 10 * Random::Whole(1, LastOrdinaryTen)),
                                          true);
        if (auto* mate = partner::Partner::current)
            mate->bag.equipmentlist.push_back(partner::CreatEquipment(*mate, "", PartnersLevel));
    }
}
