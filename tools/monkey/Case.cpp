#include "Case.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/Batch.h"
#include "model/Currency.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "server/LoginRole.h"
#include "tools/late_game/LateGame.h"
#include <algorithm>
#include <iostream>

namespace {

constexpr auto FirstDay = "2026-01-05 10:00:00";
constexpr double GoldForAnIngot = 1e7;
constexpr int Source = 0;

struct Role {
    std::string_view name;
    int level, days;
    double money;
    int itemKinds;
    std::vector<std::string> commands;
};

// The early one is made as a player makes it; the others are written as saves.
const Role Roles[] = {
    {"early", 1, 0, 0, 0, {"type StartGame/SureNickname/InputFieldName := 林间客", "tap StartGame/Enter"}},
    {"middle", 130, 8, 3e4, 60, {"role art := 1"}},
    {"late", 749, 200, 1e9, 2000, {"role art := 2", "role sky := 3000000", "role vipscore := 100000"}},
};

void SignInFor(int days) {
    DateTime day = LoginRole::instance->nowtime;
    for (int i = 1; i < days; i++)
        Player::current->log->signlist.push_back((day + i * DateTime::Day).Format(LogSetting::timeformat));
}

void SetUp(const Role& role, Driver& driver) {
    Driver::Play(2);
    for (const std::string& command : role.commands)
        if (!driver.Do(command, std::cerr))
            throw std::runtime_error("refused: " + command);
    SignInFor(role.days);
    GiveMoney(role.money);
    GiveItems(role.itemKinds, numbers::ToInt(std::sqrt(role.money)));
}

}

Case::Case(const Options& options) : options(options) {
    auto role = std::ranges::find(Roles, options.role, &Role::name);
    if (role == std::end(Roles))
        throw std::runtime_error("there is no role " + options.role);
    Application::Set("home", home.path);
    Application::Set("server", server.Address());
    Application::Set("sound", "off");
    server.Command(std::string("clock ") + FirstDay);
    if (role->level > 1)
        Prepare([&] { WriteLateGame(home.path, {"面包=10"}, role->level); });
    Prepare([&] {
        DrivenGame game = Start();
        SetUp(*role, game.driver);
    });
    MoveClock(24 * role->days);
}

void Case::Prepare(const std::function<void()>& step) {
    if (InOwnProcess([&] { return step(), Log::ErrorCount(); }).status != 0)
        throw std::runtime_error("the role " + options.role + " can't be made");
}

void Case::MoveClock(int hours) {
    server.Command("clock +" + numbers::Text(hours) + "h");
}

void GiveMoney(double amount) {
    Batch batch;
    for (int i = 0; i < static_cast<int>(Currency::Experience); i++) {
        auto currency = static_cast<Currency>(i);
        AddToBalance(*Player::current, currency, currency == Currency::Gold ? amount * GoldForAnIngot : amount, Source);
    }
}

void GiveItems(int kinds, int most) {
    Batch batch;
    Knapsack& bag = Player::current->bag;
    const auto& catalogue = LoadConfig::instance->library;
    for (int i = 0; i < kinds && bag.FreeStacks() > 0; i++) {
        const Item& item = catalogue[Random::Whole(0, static_cast<int>(catalogue.size()) - 1)];
        bag.AddItem(item, true, Random::Whole(1, most), Source);
    }
}
