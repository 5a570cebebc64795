/*
 * Checks what a role earns while the game is closed: first the bare amounts from EarnedAway, then
 * the whole path through a save, a restart and the greeting in the dialog. The scene tests set the
 * clock with ParseTime before they save, because the payment depends on the gap between that
 * moment and the next start. After Restart they read Player::current again, since a new role has
 * taken the old one's place.
 */
#include "activities/TimeAway.h"
#include "activities/GetNetTime.h"
#include "model/NumberFormat.h"
#include "tests/MainScene.h"
#include <gmock/gmock.h>

TEST(TimeAway, ADayIsTheMostThatIsPaid) {
    constexpr double day = 86400;
    Player role;
    role.maxExp = 1440;
    struct Case {
        float level;
        double seconds;
        float exp, energy;
    };
    // At level 1 a full day pays ten times maxExp, 14400, so 30 seconds pay 14400 * 30 / 86400 =
    // 5. Energy comes at one a second. The case with three days expects the 86400 energy of a
    // single day.
    for (auto [level, seconds, exp, energy] :
         {Case{1, 30, 5, 30}, Case{59, day, 14400, 86400}, Case{60, day, 7200, 86400}, Case{100, 3 * day, 4320, 86400},
          Case{254, day, 144, 86400}, Case{255, day, 432, 86400}}) {
        role.level = level;
        TimeAway earned = EarnedAway(role, seconds);
        EXPECT_FLOAT_EQ(earned.exp, exp) << level;
        EXPECT_FLOAT_EQ(earned.energy, energy) << level;
    }
}

using Newcomer = MainScene;

TEST_F(Newcomer, IsGreetedByTheVillageHeadWhateverTheSecond) {
    LoginRole::instance->ParseTime(1'700'000'035); // 06:13:55
    NameRole("日出");
    EXPECT_TRUE(Dialog().starts_with("村里的希望")) << Dialog();
}

using WhoComesBack = MainScene;

TEST_F(WhoComesBack, IsWelcomedAndPaidWhatTheWelcomeSays) {
    NameRole("日出");
    Player& role = *Player::current;
    role.level = 100;
    role.maxExp = 14'400;
    role.speExp = 2;
    // Only five points are missing, so hours away must be reported as 5 energy and not as one
    // point for each second.
    role.SetEnergy(role.Maxenergy() - 5);
    LoginRole::instance->ParseTime(1'699'990'000); // some hours before the next start
    Game().SaveGame(false);
    Restart();
    EXPECT_EQ(At("Dialog/Text (1)").Text(), "欢迎回来");
    EXPECT_GT(Player::current->Exp(), 0);
    EXPECT_THAT(Dialog(), testing::HasSubstr("获得精力5点\n获得经验<color=red>" + ConvertNum2(Player::current->Exp())));
}

using WrongClock = MainScene;

TEST_F(WrongClock, CostsNothing) {
    NameRole("日出");
    Game().SaveGame(false);
    LoginRole::instance->ParseTime(1'200'000'000); // in 2008
    GetNetTime::instance->DecryptTimer();
    EXPECT_TRUE(At("Panel").IsShown());
    // This name marks a save that must not last: after the restart the earlier name has to be
    // back.
    Player::current->nickName = "无名";
    Game().SaveGame(false);
    Restart();
    EXPECT_EQ(Player::current->nickName, "日出");
}

TEST_F(WrongClock, ASaveMadeUnderItPaysNothingAndPlaysOn) {
    NameRole("日出");
    LoginRole::instance->ParseTime(925'524'000); // in 1999
    Game().SaveGame(false);
    Restart();
    EXPECT_FALSE(At("Panel").IsShown());
    EXPECT_EQ(Player::current->nickName, "日出");
    // The gap since 1999 spans many years, and even one paid day would raise the experience well
    // above 1.
    EXPECT_LT(Player::current->Exp(), 1);
    EXPECT_EQ(Player::current->level, 1);
}
