/*
 * Drives fights, sweeps and clears through the interface of a running game, then checks the role,
 * the dialogs, the logs and what a restart loads again. The fixture puts a prepared role into the
 * game; Choose and Press act as the player does, and Frames, PlaySeconds or Scene::Advance let
 * game time pass, so a check made before them sees only what the press itself did. Restart is the
 * test for saving: what the role still has after it was in the save. A few tests call the drop and
 * card functions directly, and some rewrite the loaded map table to make the outcome predictable.
 */
#include "battle/CardSweeps.h"
#include "battle/Drops.h"
#include "battle/FightView.h"
#include "battle/Stages.h"
#include "battle/StartBattle.h"
#include "battle/Sweeps.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Strings.h"
#include "inventory/KnapsackPanel.h"
#include "model/Batch.h"
#include "model/Calendar.h"
#include "model/LoadConfig.h"
#include "persistence/EncryptionCode.h"
#include "tests/MainScene.h"
#include "tests/TheRole.h"
#include "tools/late_game/LateGame.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

// The log of the running fight. Rewards and sweeps are told elsewhere, under Fight/BigLog.
constexpr auto BattleLog = "Fight/BGClick/FightLog/Viewport/Content";

// A strong role in the real game, on the fight panel.
class BattleTest : public MainScene {
protected:
    BattleTest() { Become(100); }

    // Swaps the role by way of the save: the old scene and world go first, then the new save is
    // written, and the restart loads it. Tests that need another level call it before they take
    // anything from Role(). The 60 frames let one second of game time pass before the first press.
    void Become(int level) {
        Scene::Close();
        World::Set(nullptr);
        WriteLateGame(home.path.string(), {}, level);
        Restart();
        Frames(60);
    }
    void PlaySeconds(int seconds) { Frames(60 * seconds); }
    // Opens one of the four lists and, for a slot from 0 up, presses that entry; with -1 the list
    // is just shown. An unknown list name makes at() throw, which fails the test.
    void Choose(const std::string& list, int slot) {
        static const std::map<std::string, std::string> tabs = {
            {"NormalLevel", "Button"}, {"Copy", "Button (1)"}, {"Fam", "Button (2)"}, {"BOSS", "Button (3)"}};
        Press("UpFunction/FunctionBar_Fight/" + tabs.at(list));
        if (slot >= 0)
            Press("Fight/" + list + "/NormalLevelItem" + std::to_string(slot));
    }
    // The slot of the first normal level that can be swept.
    static int FirstSwept() {
        // Counts the levels below the threshold and uses the count as an index, which holds
        // because the maps come in rising order of level: with three maps too low, slots 0 to 2
        // are skipped and the result is 3.
        auto maps = MapsInReach(Role(), MapType::NormalLevel);
        return static_cast<int>(std::ranges::count_if(maps, [](auto& map) { return map->level < FirstSweptLevel; }));
    }
};

}

TEST_F(BattleTest, AFightIsToldAtItsSpeedAndTheNextFollowsASecondLater) {
    Choose("NormalLevel", 5);
    Press("Fight/Tip/Sure");
    double start = Clock::Game();
    std::string log;
    // The log only grows while a fight is told, so a shorter text means that the next fight has
    // begun. The variable then still holds the last full text of the first one. The 600 frames end
    // the loop after ten seconds if no fight follows.
    for (int frame = 0; frame < 600 && At(BattleLog).Text().size() >= log.size(); frame++) {
        log = At(BattleLog).Text();
        Frames(1);
    }
    EXPECT_THAT(log, HasSubstr("你赢了这场战斗"));
    double lines = static_cast<double>(Split(log, "\n").size());
    // Each line takes 0.08 seconds, with one more such step and a second of pause at the end: a
    // log of 20 lines gives 21 * 0.08 + 1 = 2.68 seconds. The tolerance is three frames.
    EXPECT_NEAR(Clock::Game() - start, (lines + 1) * 0.08 + 1, 0.05);

    KnapsackPanel::instance->UseItem(*GetItem("卷轴·六级速度", ByName), 1);
    EXPECT_FLOAT_EQ(At("Fight/BGClick").Get<FightView>()->speed, 0.8 / 12) << "before the next start";
}

TEST_F(BattleTest, AWonFightIsPaidOnceAndSavedAtOnce) {
    Role().SetGold(0);
    Choose("NormalLevel", 5);
    Press("Fight/Tip/Sure");
    // Read without a frame in between: the win is paid within the press, while the telling of the
    // fight has yet to run.
    double gold = Role().Gold();
    EXPECT_GT(gold, 0);
    EXPECT_DOUBLE_EQ(gold, StartBattle::instance->monster->Gold() * Role().speGold);
    // One frame is enough for the save to be written. The restart then shows that the gold was
    // neither lost nor paid a second time.
    Frames(1);
    Restart();
    EXPECT_EQ(Role().Gold(), gold);
}

TEST_F(BattleTest, WinsThatFollowEachOtherFastAreSavedOnceASecond) {
    Game().SaveSoon();
    // This save is written within the frame and starts the second in which no other may follow.
    Frames(1);
    auto first = Files::Read(PlayerInfo::filepath);
    Role().SetGold(1000);
    Game().SaveSoon();
    {
        // While saving is switched off, SaveGame must not use up the save that is still waiting.
        // The switch gets its old value back at the end of the block.
        ScopedSwitch unsaved(World::save, false); // as in a trade that is then refused
        Game().SaveGame(false);
    }
    // With the frame above, 59 have passed since the first save, so the file must be unchanged.
    // Three more go past the full second, and the waiting save must bring the 1000 gold.
    Frames(58);
    EXPECT_TRUE(Files::Read(PlayerInfo::filepath) == first);
    Frames(3);
    Restart();
    EXPECT_EQ(Role().Gold(), 1000);
}

TEST_F(BattleTest, FightsGoOnWhileThePlayerLooksElsewhere) {
    Choose("NormalLevel", 5);
    Press("Fight/Tip/Sure");
    EXPECT_TRUE(At("Fight/BGClick").IsShown());
    Press("DownFunction/Role");
    double kills = Role().Killcount();
    PlaySeconds(20);
    EXPECT_GT(Role().Killcount(), kills + 5);

    Press("DownFunction/Fight");
    // The first round looks at the fight page, the second at the list, to which Choose switches at
    // the end of the round. Opening the role's details and returning must lead back to the page
    // that was left.
    for (const char* page : {"Fight/BGClick", "Fight/NormalLevel"}) {
        EXPECT_TRUE(At(page).IsVisible());
        Press("Top/DetailInfo");
        Press("Role/State/BGClick/Return");
        EXPECT_TRUE(At(page).IsVisible());
        Choose("NormalLevel", -1);
    }
    // The list's Return leads back to the running fight. The fight page's own Return ends the
    // fights and shows the list, after which the kills must stand still.
    Press("Fight/NormalLevel/Return");
    Press("Fight/BGClick/Return");
    EXPECT_TRUE(At("Fight/NormalLevel").IsVisible());
    kills = Role().Killcount();
    PlaySeconds(5);
    EXPECT_EQ(Role().Killcount(), kills);

    // A clear of a whole list ends the fights, too.
    Choose("NormalLevel", 5);
    Press("Fight/Tip/Sure");
    Choose("Copy", -1);
    Press("Fight/Copy/OneKey");
    // Taken after the clear, so that the kills of the clear itself are not mistaken for a fight
    // that goes on.
    kills = Role().Killcount();
    PlaySeconds(5);
    EXPECT_EQ(Role().Killcount(), kills);
}

TEST_F(BattleTest, ACopyIsWonWaveByWaveForOneEntry) {
    Choose("Copy", 0);
    // A copy, not a reference: it keeps the counts from before the fight for the comparisons
    // below, while the role's own entry changes.
    const LogCopy stage = Role().logCopy.front();
    float energy = Role().Energy();
    Press("Fight/Tip/Sure");
    EXPECT_NEAR(energy - Role().Energy(), 1200.12f, 0.1);
    for (int second = 0; second < 60 && FindLogCopy(Role(), stage.id)->addcount == stage.addcount; second++)
        PlaySeconds(1);
    // The news waits until the dialogs before it are closed: one of them could be a question.
    constexpr auto news = "恭喜你通关了";
    EXPECT_THAT(Dialog(), testing::Not(testing::StartsWith(news)));
    // Closes the dialogs one by one, five at most, with a second after each for the next to come
    // up.
    for (int open = 0; open < 5 && !Dialog().starts_with(news); open++) {
        Press("Dialog/Return");
        PlaySeconds(1);
    }
    EXPECT_THAT(Dialog(), testing::StartsWith(news));
    const LogCopy& won = *FindLogCopy(Role(), stage.id);
    EXPECT_EQ(won.addcount, stage.addcount + 1);
    EXPECT_EQ(won.AlreadyCount(), 1);
}

TEST_F(BattleTest, ARunningRealmIsGivenUpOnlyByAYes) {
    Choose("Fam", 0);
    Press("Fight/Tip/Sure");
    // Tells whether the fights still run by whether the kills rise within five seconds. The count
    // is read at each call, so kills made before it do not matter.
    auto goesOn = [&] {
        double kills = Role().Killcount();
        PlaySeconds(5);
        return Role().Killcount() > kills;
    };
    Choose("NormalLevel", 0);
    // Each of these buttons would start something else or leave the fight, so each must first ask
    // whether to give up the realm. Cancel has to leave the realm running for the next button.
    for (const char* button : {"Tip/Sure", "BGClick/Return", "Fam/OneKey", "BOSS/OneKey", "Copy/OneKey"}) {
        Press(std::string("Fight/") + button);
        ASSERT_NE(Dialog().find("现在放弃"), std::string::npos) << button;
        Answer("Cancel");
    }
    EXPECT_TRUE(goesOn());
    Press("Fight/Copy/OneKey");
    // Without an argument Answer says yes: the realm ends and the clear of the copies takes its
    // place.
    Answer();
    EXPECT_FALSE(goesOn());
}

TEST_F(BattleTest, ARunningRealmIsNotGivenUpForWhatIsThenRefused) {
    Choose("Fam", 0);
    Press("Fight/Tip/Sure");
    // Expects a plain refusal with the given reason in place of the question about giving up, and
    // closes it.
    auto refuses = [&](const std::string& button, const char* reason) {
        Press("Fight/" + button);
        EXPECT_THAT(Dialog(), HasSubstr(reason)) << button;
        Answer();
    };
    // Uses up the entries of every stage. The birth time, kept in encoded form, is set an hour
    // ahead of the server's time, so that a boss counts as not yet back.
    for (LogCopy& stage : Role().logCopy) {
        stage.SetAlreadyCount(stage.LimitCount());
        stage.birthtime = EncryptionCode::CompressString((ServerTime() + DateTime::Hour).Format("yyyy/M/d HH:mm:ss"));
    }
    refuses("Tip/Sure", "次数不足");
    refuses("BOSS/OneKey", "还没回来");
    refuses("Fam/OneKey", "一处也没扫成");
    refuses("Copy/OneKey", "一处也没扫成");
    // The same boss button now names the energy as its reason, so the cause told depends on what
    // the role lacks.
    Role().SetEnergy(0);
    refuses("BOSS/OneKey", "点精力");
    Choose("NormalLevel", 0);
    refuses("Tip/Sure", "精力不足");
    // The realm's kills still rise, though the energy was just set to 0.
    double kills = Role().Killcount();
    PlaySeconds(5);
    EXPECT_GT(Role().Killcount(), kills);
}

TEST_F(BattleTest, ARealmThatMaintenanceEndsGivesItsEntryBack) {
    Choose("Fam", 0);
    Press("Fight/Tip/Sure");
    const LogCopy& realm = *FindLogCopy(Role(), MapsInReach(Role(), MapType::Fam).front()->id);
    // The entry is counted on the way in. Without this check the 0 below would prove nothing.
    ASSERT_EQ(realm.AlreadyCount(), 1);
    Panel::Tell(&Panel::LockForMaintenance);
    EXPECT_EQ(realm.AlreadyCount(), 0);
}

TEST_F(BattleTest, NoSaveHoldsABossThatIsGoneWithoutItsPrize) {
    static constexpr auto Prize = "100元宝";
    // Notes the state of the role at each save: "open " before the boss is fought, "won " when the
    // boss is used up and the prize is in the bag, "half " when it is used up without the prize.
    struct Witness : Panel {
        void BeforeSave(Player& role) override {
            bool fought = std::ranges::any_of(role.logCopy, [](const LogCopy& stage) {
                return stage.maptype == MapType::BOSS && stage.AlreadyCount() > 0;
            });
            states += fought ? role.bag.Count(Prize) == before ? "half " : "won " : "open ";
        }
        double before = Role().bag.Count(Prize);
        std::string states;
    };
    Role().SetExp(Role().maxExp - 1); // a new level is saved at once
    // Must be added before the fight, because the number of prizes to compare with is read when
    // the witness is created.
    auto& witness = OnCanvas("Top").Add<Witness>();
    Choose("BOSS", 1);
    Press("Fight/Tip/Sure");
    // Just over a second, so that a save delayed by the limit of one a second is seen as well.
    Frames(61);
    // The whole text must match: a single "half " fails the test, and so does a run without any
    // save after the win.
    EXPECT_THAT(witness.states, testing::MatchesRegex("(open )*(won )+"));
}

TEST_F(BattleTest, ABossesCountdownRunsBetweenTheServersAnswers) {
    Choose("BOSS", 1);
    Press("Fight/Tip/Sure");
    Choose("BOSS", -1);
    // The label shows only a time, so a fixed date in front turns it into a DateTime. Two readings
    // can then be subtracted to give seconds.
    auto left = [&] { return *DateTime::Parse("2000-1-1" + At("Fight/BOSS/NormalLevelItem1/Text (1)").Text()); };
    DateTime first = left();
    Frames(5 * 60 + 5);
    EXPECT_NEAR(static_cast<double>(first - left()), 5, 1);
}

TEST_F(BattleTest, AFightThatIsRefusedTakesNoSpeedPowder) {
    Role().log->mapfilter = false;
    Put("神行の散", 2);
    double powder = Count("神行の散");
    Choose("NormalLevel", 0);
    Role().SetEnergy(0);
    Press("Fight/Tip/Sure");
    EXPECT_EQ(Count("神行の散"), powder);
    // Now the energy is enough. The page shows 540 after the start, so 60 of the 600 were spent
    // and the fight was really accepted.
    Role().SetEnergy(600);
    Press("Fight/Tip/Sure");
    EXPECT_EQ(Count("神行の散"), powder - 1);
    EXPECT_TRUE(At("Fight/BGClick/MapProgress/Text").Text().starts_with("540/"));
    Press("Fight/Tip/Sure");
    EXPECT_EQ(Count("神行の散"), powder - 1) << "the first one still works";
    EXPECT_FALSE(Contains(Dialog(), "药力"));
}

TEST_F(BattleTest, SweepsInARowAreRememberedAndSayWhatWasNotDone) {
    constexpr auto field = "Other/Set/Viewport/Content/AutoReply/InputField";
    // Calls the handler that runs when the player leaves the field. The restart then shows that
    // the number 3 was stored and not just kept in the window.
    At(field).Get<InputField>()->onEndEdit.Call("3");
    Restart();
    Role().bag.itemList.clear(); // nothing to eat
    // Without energy or food all three rounds fail, and the dialog must count each of them instead
    // of reporting success.
    Role().SetEnergy(0);
    Choose("NormalLevel", 9);
    Press("Fight/Tip/MoppingUp");
    PlaySeconds(2);
    EXPECT_EQ(Dialog(), "扫荡完毕\n有3轮因为精力或战力不足没有扫成");
}

TEST_F(BattleTest, TheSweepWindowStaysAndProposesTheEntriesThatAreLeft) {
    auto& field = *At("Fight/ClearUp/InputField").Get<InputField>();
    // Sweeps the given number, checks that the window is still open and returns what the field
    // proposes next.
    auto sweep = [&](const std::string& count) {
        field.Set(count);
        Press("Fight/ClearUp/Sure");
        EXPECT_TRUE(At("Fight/ClearUp").IsShown());
        return field.Get();
    };
    Role().SetEnergy(7000);
    Choose("NormalLevel", FirstSwept());
    Press("Fight/Tip/MoppingUp");
    Role().SetEnergy(6900); // the fights go on
    // The proposal was made for 7000 energy. At 29.76 a fight that is 235 fights for 6993.6, more
    // than the 6900 now left. The sweep must shrink to what can be paid, here 231 fights, which
    // leave about 25, and not be refused.
    sweep(field.Get());
    EXPECT_LT(Role().Energy(), 100);

    Role().SetEnergy(7000);
    // A hundred fights cost 2976: 7000 falls to 4024, which the note shows, and the next hundred
    // leave 1048. With 2000 the same number is too much; the sweep is refused and the typed number
    // stays in the field.
    EXPECT_EQ(sweep("100"), "100");
    EXPECT_TRUE(At("Fight/ClearUp/Note").Text().starts_with("现有精力40"));
    EXPECT_EQ(sweep("100"), "100");
    Role().SetEnergy(2000);
    EXPECT_EQ(sweep("100"), "100") << "refused";
    EXPECT_TRUE(At("Fight/ClearUp/Note").Text().starts_with("现有精力2000"));
    Role().SetEnergy(5000); // eaten
    PlaySeconds(2);
    EXPECT_TRUE(At("Fight/ClearUp/Note").Text().starts_with("现有精力50"));

    Role().SetEnergy(3700);
    Choose("Copy", 5);
    EXPECT_FALSE(At("Fight/ClearUp").IsShown());
    LogCopy& stage = *FindLogCopy(Role(), MapsInReach(Role(), MapType::Copy).at(5)->id);
    // With nine entries it is the energy that sets the limit: 3700 pays for three at 1200.12 each,
    // so two are proposed after the first.
    stage.SetLimitCount(9);
    Press("Fight/Tip/MoppingUp");
    EXPECT_EQ(sweep("1"), "2") << "the energy is for three";
    // Two entries would need 2400.24, so the proposed 2 shrinks to one. The count of used entries
    // ends at 2, and a sweep of 0 adds nothing.
    Role().SetEnergy(2390); // the fights go on
    EXPECT_EQ(sweep("2"), "0");
    EXPECT_EQ(sweep("0"), "0");
    EXPECT_EQ(stage.AlreadyCount(), 2);

    Role().SetEnergy(7000);
    Choose("Fam", 0);
    Press("Fight/Tip/MoppingUp");
    EXPECT_EQ(sweep("1"), "0");
}

TEST_F(BattleTest, ASweepIsSavedWithItsDropsOrNotAtAll) {
    auto sweep = [&] {
        Choose("NormalLevel", FirstSwept());
        Press("Fight/Tip/MoppingUp");
        At("Fight/ClearUp/InputField").Get<InputField>()->Set("2000");
        Press("Fight/ClearUp/Sure");
        // Two frames start the sweep but do not finish it, so the caller can save in the middle of
        // it.
        Frames(2);
    };
    Role().SetEnergy(80'000);
    // The state to fall back on. The save during the sweep must not replace it with spent energy
    // or with part of the kills.
    Game().SaveGame(false);
    double kills = Role().Killcount();
    sweep();
    Game().SaveGame(false); // as every minute, and when the game is quit
    Restart();
    EXPECT_GE(Role().Energy(), 80'000);
    EXPECT_EQ(Role().Killcount(), kills);

    sweep();
    PlaySeconds(1);
    Restart();
    // 2000 fights at 29.76 take 59,520 of the 80,000. Energy, kills and drops must reach the save
    // together.
    EXPECT_LT(Role().Energy(), 40'000);
    EXPECT_EQ(Role().Killcount(), kills + 2000);
}

TEST_F(BattleTest, TiredRolesKeepTheirFarmWhenTheyAskForBosses) {
    Role().SetEnergy(1000);
    Choose("NormalLevel", 5);
    Press("Fight/Tip/Sure");
    Choose("BOSS", -1);
    // A clear of the bosses normally ends the running fights, but 1000 energy is below the price
    // of 1500. The refusal must come before anything is stopped, and Return must still offer the
    // way back to the fight.
    Press("Fight/BOSS/OneKey");
    EXPECT_EQ(Dialog(), "挑战需要1500点精力");
    EXPECT_EQ(At("Fight/BOSS/Return").Text(), "返回战斗");
    double kills = Role().Killcount();
    PlaySeconds(10);
    EXPECT_GT(Role().Killcount(), kills);
}

TEST_F(BattleTest, ASweepOfANormalLevelBringsItsDropsHoweverLongItIs) {
    std::string only(Split(MapsInReach(Role(), MapType::NormalLevel).at(FirstSwept())->monsterID, "/").front());
    // Every map gets the same single monster, so the number of drops to expect follows from that
    // monster's list alone.
    for (const auto& map : LoadConfig::instance->map)
        map->monsterID = only + "/1";
    auto drops = DropsOf(*LoadConfig::instance->GetMonster(only));
    auto itemOf = [](const Drop& drop) { return LoadConfig::instance->FindItemById(drop.id); };
    std::erase_if(drops, [&](const Drop& drop) { return !itemOf(drop) || itemOf(drop)->use; }); // food and notes
    // The commonest drop has the largest expected number and so strays least from it by chance.
    // Half of that number is asked for: at a chance of 100,000 in a million, 5000 fights should
    // bring 500 and must bring more than 250.
    Drop commonest = std::ranges::max(drops, {}, &Drop::chance);

    for (int fights : {5000, 20'000}) {
        // Emptied for each length, because the count below is compared with the fights of this
        // round alone.
        Role().bag.itemList.clear();
        Role().SetEnergy(1e6F);
        Choose("NormalLevel", FirstSwept());
        Press("Fight/Tip/MoppingUp");
        At("Fight/ClearUp/InputField").Get<InputField>()->Set(std::to_string(fights));
        Press("Fight/ClearUp/Sure");
        PlaySeconds(2);
        EXPECT_GT(Count(itemOf(commonest)->nickName), 0.5 * fights * commonest.chance / 1e6) << fights;
    }
}

TEST_F(BattleTest, DropsOfOneNameFallEachByItself) {
    Monster monster;
    for (const char* food : {"面包", "汉堡", "牛排"})
        monster.droplist.push_back(GetItem(food, ByName)->id + "*500000");
    auto named = NamedDropsOf(monster);
    ASSERT_EQ(named.size(), 1U);
    // Chances are in millionths, and the three foods are told as one entry. The chance that at
    // least one falls is 1 - 0.5 * 0.5 * 0.5 = 0.875, not the sum of 1.5.
    EXPECT_EQ(named[0].chance, 875'000);
}

TEST_F(BattleTest, GemsFallAsOftenAsTheQuerySays) {
    Monster monster;
    monster.droplist = {"9001001*500000"};
    int told = NamedDropsOf(monster).at(0).chance;
    EXPECT_EQ(told, 400'000);

    constexpr int Kills = 10'000;
    // Starts from an empty bag, so that all stacks together are the gems found. About 4000 are
    // expected from 10,000 kills, with 300 more or fewer allowed.
    Role().bag.itemList.clear();
    Map map;
    for (int i = 0; i < Kills; i++)
        GetReward(Role(), monster, map);
    double gems = 0;
    for (const auto& stack : Role().bag.itemList)
        gems += stack->Count();
    EXPECT_NEAR(gems / Kills, told / 1e6, 0.03);
}

TEST_F(BattleTest, FoodBeyondTheDaysMeasureIsNotSaidToBeFound) {
    Role().level = 60;
    Monster monster;
    // A chance of a million in a million is certain, so a missing line in the log comes from the
    // day's measure and not from bad luck. Single kills and paid averages are both checked.
    monster.droplist = {GetItem("面包", ByName)->id + "*1000000"};
    const Map& map = *LoadConfig::instance->map[0];
    Object& log = At("Fight/BigLog/Viewport/Content");
    for (bool hungry : {true, false}) {
        Role().SetAlreadyenergy(hungry ? 0 : 3 * Role().Maxenergy());
        log.SetText("");
        GetReward(Role(), monster, map);
        EXPECT_EQ(log.Text().find("面包") != std::string::npos, hungry);
        log.SetText("");
        PayExpectedDrops(Role(), monster, map, 10'000);
        EXPECT_EQ(log.Text().find("面包") != std::string::npos, hungry);
    }
}

TEST_F(BattleTest, ANewLevelIsMeasuredByWhatTheNextOneNeeds) {
    Role().level = 30;
    // Exactly what level 31 needs plus half of what level 32 needs. Adding nothing triggers the
    // level-up, and the rest must then be shown as 50% of the next level.
    Role().SetExp(LoadConfig::instance->Level(31)->level + LoadConfig::instance->Level(32)->level / 2);
    Role().AddExp(0, 0);
    EXPECT_THAT(At("Top/nickname").Text(), HasSubstr("(50.00%)")) << At("Top/nickname").Text();
}

TEST_F(BattleTest, AClearThatBreaksOffLeavesTheGameAsItWas) {
    Role().SetEnergy(1600);
    Choose("BOSS", -1);
    double bosses = Role().Killbosscount();
    Press("Fight/BOSS/OneKey");
    // The free boss leaves 1600 and the second takes 1500, so the third is refused with 100 left.
    // The clear stops in the middle, yet the switches for saving, tips and log must be back as
    // they were.
    EXPECT_EQ(Role().Killbosscount(), bosses + 2); // the first one costs nothing
    EXPECT_EQ(Dialog(), "挑战需要1500点精力");
    EXPECT_TRUE(World::save);
    EXPECT_FALSE(World::noshowtip || World::nolog);
}

TEST_F(BattleTest, ATowerIsClimbedUntilAFightIsLost) {
    Become(460);
    Role().mo->soarState = 1;
    // Entry to the tower takes 50 of these 150, and the role gets 50 essences.
    Role().mo->soarCount = 150;
    Role().ce2 = 1e16f;
    Role().attack2 = 1e30f;
    double essence = Count("神级宝石精华");
    Choose("Copy", -1);
    Press("Fight/XianJieFubenPanel/NormalLevelItem0");
    Frames(10);
    EXPECT_EQ(Role().mo->copy1.size(), 1U);
    EXPECT_EQ(Role().mo->soarCount, 100);
    EXPECT_EQ(Count("神级宝石精华"), essence + 50);
    PlaySeconds(1);
    EXPECT_GT(Role().mo->copy1.size(), 1U);
    EXPECT_THAT(At("Fight/SoarFightLog/FightLog/Viewport/Content").Text(), testing::Not(HasSubstr("[仙界]")));

    // Attack and health of 1 make the next fight a loss. Two seconds let it happen before the
    // floors are counted, and two more show that the climb has stopped and Return can be pressed.
    Role().attack2 = Role().maxHp2 = 1;
    PlaySeconds(2);
    std::size_t won = Role().mo->copy1.size();
    PlaySeconds(2);
    EXPECT_EQ(Role().mo->copy1.size(), won);
    EXPECT_TRUE(At("Fight/SoarFightLog/Return").Get<Button>()->IsInteractable());
    Role().ce2 = 1e16f;
    Press("Fight/SoarFightLog/Return");
    EXPECT_EQ(At("Fight/XianJieFubenPanel/NormalLevelItem0/Text").Text(), "乱云涧 Lv." + std::to_string(won));
}

TEST_F(BattleTest, TheRealmsListsComeBackThoughAnOrdinaryFightGoesOn) {
    Become(460);
    Choose("NormalLevel", 5);
    Press("Fight/Tip/Sure");
    Choose("BOSS", -1);
    Press("Fight/BigLog/Soar/Enter");
    Answer();
    EXPECT_TRUE(At("Fight/SoarPanel").IsVisible());
    // Normal levels and bosses share one panel, while copies have their own. After each fight
    // Return must show the realm's panel, not the page of the ordinary fight behind it.
    for (auto [list, panel] : {std::pair{"NormalLevel", "Fight/SoarPanel"},
                               {"BOSS", "Fight/SoarPanel"},
                               {"Copy", "Fight/XianJieFubenPanel"}}) {
        Choose(list, -1);
        Role().attack2 = 1e30f;
        Press(std::string(panel) + "/NormalLevelItem0");
        PlaySeconds(3);
        Role().ce2 = 1e16f; // a win works it out anew
        Press("Fight/SoarFightLog/Return");
        EXPECT_TRUE(At(panel).IsVisible()) << list;
    }
    double kills = Role().Killcount();
    PlaySeconds(20);
    EXPECT_GT(Role().Killcount(), kills);
}

TEST_F(BattleTest, TheRealmPromisesNoNextPlaceOnceAllAreWon) {
    Become(460);
    Role().mo->soarState = 1;
    for (auto [won, hint] : {std::pair{0, "打赢最后一处，下一处才出现"}, {300, "已经全部打赢，签到时自动扫荡"}}) {
        Role().mo->normalLV.assign(won, 1);
        Choose("NormalLevel", -1);
        EXPECT_EQ(At("Fight/SoarPanel/More").Text(), hint);
    }
}

TEST_F(BattleTest, AWinInTheImmortalRealmIsPaidAndSavedAtOnce) {
    Become(460);
    struct Case {
        // A pointer to the member that lists the wins, so that one loop can check three lists. In
        // the check below, the dereference of mo binds before the .* that picks the list.
        const char *list, *button;
        std::vector<int> MMOrpg::*won;
        int stones;
    };
    for (auto [list, button, won, stones] :
         {Case{"NormalLevel", "Fight/SoarPanel/NormalLevelItem0", &MMOrpg::normalLV, 1},
          {"BOSS", "Fight/SoarPanel/NormalLevelItem0", &MMOrpg::boss, 3},
          {"Copy", "Fight/XianJieFubenPanel/NormalLevelItem1", &MMOrpg::copy2, 1}}) {
        Role().mo->soarState = 1;
        Role().ce2 = 1e16f;
        Role().attack2 = 1e30f;
        int before = Role().LingShi();
        Choose(list, -1);
        Press(button);
        // No frame passes before the restart, so win and stones must be saved within the press.
        // The role is then a newly loaded one, which is why its strength is set again in each
        // round.
        Restart();
        EXPECT_EQ((*Role().mo.*won).size(), 1U) << list;
        EXPECT_EQ(Role().LingShi(), before + stones) << list;
    }
}

TEST_F(BattleTest, CardsAreSweptInFullBatchesOnly) {
    Become(460);
    auto add = [](const char* item, int count) {
        EXPECT_TRUE(Player::current->bag.AddItem(GetItem(item, ByName).get(), true, count, 1));
    };
    Role().log->maxItemBagCount = 600;
    double cards = Count("BOSS刷新卡"), beads = Count("白虎宝珠");
    // Fills up to 1499 cards, whatever the role had before. The sweep uses 1000 of them for 500
    // bosses and leaves the 499 that make no full batch.
    add("BOSS刷新卡", 1499 - static_cast<int>(cards));
    Role().SetyB(0);
    CardSweeps::VBos();
    EXPECT_EQ(Count("BOSS刷新卡"), 499);
    EXPECT_EQ(Count("白虎宝珠"), beads + 380);
    EXPECT_EQ(Role().yB(), 52'000'000);
    EXPECT_EQ(Dialog(), "扫荡500次BOSS成功");

    // Too many ingots: first they become notes, and no card is used.
    add("BOSS刷新卡", 1);
    Role().SetyB(900'000'001);
    double notes = Count("10000元宝");
    CardSweeps::VBos();
    EXPECT_EQ(Count("BOSS刷新卡"), 500);
    // 25,000 notes of 10,000 are 250,000,000 ingots, which is the difference between 900,000,001
    // and 650,000,001.
    EXPECT_EQ(Count("10000元宝"), notes + 25000);
    EXPECT_EQ(Role().yB(), 650'000'001);

    // Too few for the copies' price: first notes are cashed, if there are enough of them.
    Role().bag.FindItem("副本重置卡")->SetCount(300);
    Role().SetyB(0);
    // 90,000 notes are cashed for 900,000,000 ingots, but only from 90,002 held: with 90,001
    // nothing happens. The cashing call sweeps no copies itself, so the 300 cards stay.
    for (auto [held, left, ingots] : {std::tuple{90'001, 90'001, 0.0}, {90'002, 2, 9e8}}) {
        Role().bag.FindItem("10000元宝")->SetCount(held);
        CardSweeps::Vcopy();
        EXPECT_EQ(Count("10000元宝"), left);
        EXPECT_EQ(Role().yB(), ingots);
    }
    EXPECT_EQ(Count("副本重置卡"), 300);
}

TEST_F(BattleTest, TheSettingsReachTheFightPanel) {
    Choose("Copy", -1);
    std::string easiest = At("Fight/Copy/NormalLevelItem0/Text").Text();
    Press("DownFunction/Other");
    Press("UpFunction/FunctionBar_Other/Set");
    At("Other/Set/Viewport/Content/Fam/Toggle").Get<Toggle>()->Set(true);
    At("Other/Set/Viewport/Content/AutoReply/InputField").Get<InputField>()->Set("2");
    Press("DownFunction/Fight");
    Choose("Copy", -1);
    EXPECT_NE(At("Fight/Copy/NormalLevelItem0/Text").Text(), easiest);

    // Two sweeps in a row, with a meal between them.
    Choose("NormalLevel", 9);
    // The number of fights that the present energy pays for. More than one and a half times as
    // many kills are possible only if the role eats between the rounds.
    double kills = Role().Killcount(), once = Role().Energy() / 29.76;
    Press("Fight/Tip/MoppingUp");
    PlaySeconds(5);
    EXPECT_GT(Role().Killcount(), kills + 1.5 * once);
    EXPECT_TRUE(Dialog().starts_with("扫荡完毕\n2轮共")) << Dialog();
    EXPECT_TRUE(World::save);
    EXPECT_FALSE(At("waitResult").IsShown());
}

TEST_F(BattleTest, FoodThatTheBagHasNoRoomForIsNotPaid) {
    // With no stack of this dish left, a bought one needs a place of its own, and the limit of
    // -100 leaves none. Once the limit is back, the same purchase costs 800.
    std::erase_if(Role().bag.itemList, [](const auto& stack) { return stack->nickName == "咖喱饭"; });
    Role().SetyB(10'000);
    Choose("NormalLevel", 0);
    float room = std::exchange(Role().log->maxItemBagCount, -100);
    Press("Fight/Tip/Add");
    Answer();
    EXPECT_EQ(Role().yB(), 10'000);

    Role().log->maxItemBagCount = room;
    Press("Fight/Tip/Add");
    Answer();
    EXPECT_EQ(Role().yB(), 9'200);
    EXPECT_EQ(Count("咖喱饭"), 1);
}

TEST_F(BattleTest, ALockedRefreshCardIsNotSaidToBeUsed) {
    Preferences::SetInt("AutoEjectRefreshFam", 1);
    Put("秘境刷新卡", 1);
    Role().bag.FindItem("秘境刷新卡")->lockItem = true;
    Role().SetEnergy(Role().Maxenergy());
    Choose("Fam", -1);
    Press("Fight/Fam/OneKey");
    Answer();
    std::string log = At("Fight/BigLog/Viewport/Content").Text();
    // The request to unlock the card must be the last thing in the log, with no report of its use
    // after it.
    EXPECT_TRUE(log.ends_with("请解锁物品再使用")) << log;
}

TEST_F(BattleTest, SweepsInARowGoOnAfterARefusedRound) {
    // One monster in eight can be beaten there, so the trial fights refuse nine rounds of ten.
    const auto& maps = LoadConfig::instance->map;
    auto firstMonster = [&](float level) {
        auto map = *std::ranges::find_if(
            maps, [&](const auto& one) { return one->maptype == MapType::NormalLevel && one->level >= level; });
        return std::string(Split(map->monsterID, "/").front());
    };
    // The numbers after the slashes are weights: one part of the weak monster to seven of the
    // strong one.
    std::string mixed = firstMonster(1) + "/1+" + firstMonster(250) + "/7";
    for (const auto& map : maps)
        if (map->maptype == MapType::NormalLevel)
            map->monsterID = mixed;
    At("Other/Set/Viewport/Content/AutoReply/InputField").Get<InputField>()->Set("100");
    // A fixed seed makes the same rounds succeed in each run.
    Random::Seed(1);
    double kills = Role().Killcount();
    Choose("NormalLevel", 9);
    Press("Fight/Tip/MoppingUp");
    for (int second = 0; second < 60 && At("waitResult").IsShown(); second++)
        PlaySeconds(1);
    ASSERT_TRUE(Dialog().starts_with("扫荡完毕\n")) << Dialog();
    // The second line of the dialog begins with the number of rounds swept. At least 3 shows that
    // refusals did not end the row, and fewer than 50 shows that many rounds were refused.
    int swept = std::atoi(std::string(Split(Dialog(), "\n")[1]).c_str());
    EXPECT_TRUE(swept >= 3 && swept < 50) << Dialog();
    EXPECT_GT(Role().Killcount(), kills) << "kills are counted with their drops";
}

TEST_F(BattleTest, TheMaintenanceLockEndsTheFightsAndNothingLeadsPastIt) {
    Press("DownFunction/Partner");
    Press("Partner/Fight/NormalPanel/Next/Battle");
    Press("DownFunction/Fight");
    Choose("NormalLevel", 5);
    Press("Fight/Tip/Sure");
    auto& switches = LoginRole::instance->kn.emplace();
    switches.notVersion = true;
    switches.notVersionList = "-" + Application::Version() + "-";
    // 244 steps of a quarter second make 61 seconds, enough for a check that runs once a minute to
    // notice the switch.
    for (int frame = 0; frame < 4 * 61; frame++)
        Scene::Advance(0.25);
    EXPECT_EQ(Dialog(), "活动正在维护中，请关注Q群公告\n维护结束后，请重新进入游戏");

    auto kills = std::pair(Role().Killcount(), Role().pc.killdog);
    Press("Top/DetailInfo");
    // Showing the panels again after a batch must not bring back what the lock has closed. Both
    // kill counters have to stand still, too.
    Game().PanelState(false); // as after any batch
    PlaySeconds(10);
    EXPECT_EQ(std::pair(Role().Killcount(), Role().pc.killdog), kills);
    EXPECT_TRUE(At("Other/About").IsVisible());
    for (const char* closed : {"Fight", "Role", "Partner", "DragUI"})
        EXPECT_FALSE(At(closed).IsVisible()) << closed;
    for (TabPage* page : Panel::All<TabPage>())
        EXPECT_FALSE(page->Bar().IsVisible()) << page->node.name;
}

TEST_F(BattleTest, TheWindowsCrossAsksOnceWhileAnEntryIsAtStake) {
    EXPECT_TRUE(Application::mayClose());
    Choose("Copy", 0);
    Press("Fight/Tip/Sure");
    EXPECT_FALSE(Application::mayClose());
    Answer("Cancel");
    Game().ShowTip("something else");
    // The cancelled question no longer counts, and another dialog has been shown since, so the
    // game asks again. A second try directly after the question is let through.
    EXPECT_FALSE(Application::mayClose());
    EXPECT_TRUE(Application::mayClose());
}

TEST_F(BattleTest, ALookAtAShorterListKeepsThePageOfALongerOne) {
    Become(300);
    Choose("NormalLevel", -1);
    for (int page = 0; page < 4; page++)
        Press("Fight/NormalLevel/Down");
    std::string first = At("Fight/NormalLevel/NormalLevelItem0/Text").Text();
    Choose("BOSS", -1);
    Choose("NormalLevel", -1);
    EXPECT_EQ(At("Fight/NormalLevel/NormalLevelItem0/Text").Text(), first);
}

TEST_F(BattleTest, AnOpenPageFollowsTheFightsBehindItAndTheEnergyThatComesBack) {
    // Tells whether the text at that path becomes another within five seconds, without any press.
    auto changes = [&](const char* text) {
        std::string before = At(text).Text();
        PlaySeconds(5);
        return At(text).Text() != before;
    };
    PlaySeconds(2); // until nothing is redrawn any more because of the start
    Role().SetEnergy(0);
    OpenPage("Role", "Button");
    EXPECT_TRUE(changes("Role/State/NormalPlayerInfo_Left/Row/Value"));

    Role().SetEnergy(1000);
    // Starting from 0, the gold of a few wins is sure to show on the pages below.
    Role().SetGold(0);
    Choose("NormalLevel", 5);
    Press("Fight/Tip/Sure");
    OpenPage("Role", "Button (1)");
    Press("Role/TheHeart/HeartItem (0)");
    EXPECT_TRUE(changes("Role/ShowHeart/Information"));

    for (auto [work, gold] : {std::pair{"Intensify", "MyGold"}, {"Inscription", "HaveGold"}}) {
        std::string page = std::string("ShowObject/") + work + "Equipment/";
        OpenPage("Role", "Button");
        Press("Role/State/EquipmentItem2");
        Press(std::string("ShowObject/Content/Make/") + work);
        EXPECT_TRUE(changes((page + gold).c_str())) << work;
    }
}

TEST_F(BattleTest, EnergyComesAsFastWhileTheGameRests) {
    auto gainedInAMinute = [&](double frame) {
        Role().SetEnergy(0);
        // Adds up frames to one minute: about 3600 short ones, 250 of 0.24 seconds, or a single
        // one of 60. Divided by the gain per second, the energy must come to about 60 each time,
        // so a long frame may not be cut short.
        for (double time = 0; time < 60; time += frame)
            Scene::Advance(frame);
        return Role().Energy() / Role().Excessenergy();
    };
    EXPECT_NEAR(gainedInAMinute(1.0 / 60), 60, 1.1);
    EXPECT_NEAR(gainedInAMinute(0.24), 60, 1.1);
    EXPECT_NEAR(gainedInAMinute(60), 60, 1.1) << "the machine has slept";
}
