/*
 * Signs in through the game's own buttons, against a test server whose clock the tests set, and
 * checks which counters that renews. One test uses up several features and tries them again after
 * a sign-in and a restart, one follows a table of counters through seven days, and one turns the
 * month between two starts. Progress has to be saved before a restart, since the game is then read
 * from its folder again.
 */
#include "activities/NewDay.h"
#include "challenges/DreamRealms.h"
#include "challenges/NineGrid.h"
#include "challenges/SkyTower.h"
#include "engine/Driver.h"
#include "guild/Donations.h"
#include "model/Batch.h"
#include "model/Calendar.h"
#include "tests/MainScene.h"
#include "tests/TestServer.h"
#include "tests/TheRole.h"

// Presses the sign-in's button in the real game, to see which of the other features' counters begin anew.
class NewDay : public MainScene {
protected:
    NewDay() {
        NameRole("云中剑客");
        Role().level = 99;
    }

    // The clock must be set before the game asks for the time, and the short play lets the answer
    // arrive before the button is pressed. A failed assertion here leaves only this helper, so the
    // calling test runs on.
    void SignInOn(const std::string& day) {
        server.Command("clock " + day + " 10:00:00");
        LoginRole::instance->GetTime(2, false); // as the game does every half minute
        Driver::Play(0.1);
        Press("DownFunction/Role");
        Press("UpFunction/FunctionBar_Role/Button (3)");
        Frames(1);
        Press("Role/Blessing/Sign");
        Driver::Play(0.3);
        ASSERT_EQ(Role().log->signlist.back(), day);
    }

    TestServer server;
};

TEST_F(NewDay, WhatWasUsedUpCanBeDoneAgain) {
    const dreams::Realm& realm = dreams::Realms.front();
    NineGrid grid;
    Role().SetyB(1'000'000);
    Role().SetGold(1e15);
    Role().log->maxzbHJ = 250;
    Role().log->curzbHJ = 251;
    {
        // Saving is off only within this block, while the tries are used up press by press.
        ScopedSwitch unsaved(World::save, false);
        while (tower::SpendTry(Role())) {
        }
        for (int press = 0; press < 11; press++)
            grid.ResetGame(Role());
        for (int press = 0; press < 70; press++)
            dreams::Sweep(Role(), realm);
    }
    ReDuceGOld(Role(), {0});
    // These two show that the features really are spent; otherwise the checks after the sign-in
    // would prove nothing.
    ASSERT_FALSE(grid.LuckNine(Role()));
    ASSERT_NE(DonateTodayRefusal(Role()), "");

    SignInOn("2026-01-05");
    Reload();
    EXPECT_TRUE(tower::SpendTry(Role()));
    EXPECT_TRUE(grid.LuckNine(Role()));
    EXPECT_EQ(DonateTodayRefusal(Role()), "");
    // Earlier sweeps may have left stones in the bag, so only the gain of 1250 counts.
    double stones = Role().bag.Count("玄星石");
    dreams::Sweep(Role(), realm);
    EXPECT_EQ(Role().bag.Count("玄星石"), stones + 1250);
}

TEST_F(NewDay, EachCounterComesBackOnItsOwnDays) {
    Player& role = Role();
    LogSetting& log = *role.log;
    struct Counter {
        const char* name;
        std::function<bool()> use; // uses it up; true when there was something to use
        std::string expected;      // from Monday, the 25th sign day, to Sunday, the 31st
        std::string seen = {};
    };
    // Using a counter writes its spent value and reports whether the old value differed. With
    // battleHH and 0, a first use of 5 gives true and leaves 0, and the next gives false unless a
    // sign-in has refilled it. The field is held by reference, so the role must not be reloaded
    // while the table is in use.
    auto of = [](auto& field, auto spent) { return [&field, spent] { return std::exchange(field, spent) != spent; }; };
    std::vector<Counter> counters{
        {"guild boss", of(log.battleGang, -1), "xxxxxxx"},
        {"guild power", of(role.mo->GWL1, 5), "xxxxxxx"},
        {"its reward", of(role.mo->GDay, 1), "xxxxxxx"},
        {"twilight fights", of(log.battleHH, 0), "xxxxxxx"},
        {"hall of fame", of(log.canClick, false), "xxxxxxx"},
        {"magic box", of(role.magicevent, ""), "xxxxxxx"},
        {"divine exchange", of(role.exchangeE, false), "xxxxxxx"},
        {"twilight reward", of(log.bossCopy3, "0"), ".x...x."},
        {"twilight log", of(log.ol, "taken"), "....x.."},
        {"raid rewards", of(log.bcCount, 0), "......x"},
        {"raid help", of(log.bcHelp, 0), "......x"},
        {"black market", of(role.shtc, 0), "......x"},
        {"recycling", of(log.clearBag, false), "x....x."},
        {"melee worship", of(role.xo->mobai, true), "...x..."},
        {"month cards", of(log.card30, 1), ".....x."},
        {"guild boss reward", of(log.gcd3, 0), ".....x."},
        {"the month's recharge", of(role.mo->Crmb, 6), "......."},
        {"the partner's own day", of(role.pc.clearLST, true), "......."},
    };
    // These sign days are set directly, without the buttons, to bring the role near the end of its
    // count.
    for (int day = 1; day <= 23; day++)
        ResetDay(role, DayKey(DateTime(2025, 12, day)));
    // Spends what the counters hold at the start, so that an x on Monday can only come from
    // Monday's sign-in.
    for (Counter& counter : counters)
        counter.use();
    for (int day = 5; day <= 11; day++) {
        SignInOn(DayKey(DateTime(2026, 1, day)));
        // One mark is added a day: "....x.." means that the counter came back on January 9, a
        // Friday, and on no other day of the seven.
        for (Counter& counter : counters)
            counter.seen += counter.use() ? 'x' : '.';
    }
    for (const Counter& counter : counters)
        EXPECT_EQ(counter.seen, counter.expected) << counter.name;
}

TEST_F(NewDay, TheMonthTurnsAtItsFirstStartAndOnlyThen) {
    // In the second turn the last recorded start is moved back by one, so the next start finds a
    // new month. Crmb and AGWL1 then fall from 6 to 0, while Armb stays at 6.
    for (auto [month, left] : {std::pair{"the same", 6}, {"a new one", 0}}) {
        Role().mo->Crmb = Role().mo->AGWL1 = Role().mo->Armb = 6;
        if (left == 0)
            Role().xo->oldAcTime.back()--;
        Game().SaveGame(false);
        Reload();
        EXPECT_EQ(Role().mo->Crmb, left) << month;
        EXPECT_EQ(Role().mo->AGWL1, left) << month;
        EXPECT_EQ(Role().mo->Armb, 6) << "of the role's whole life";
    }
}
