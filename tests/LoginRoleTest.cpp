/*
 * Drives the game through its scene objects and singletons against test servers, and checks what
 * the player sees, what the save holds and what the server keeps. Typically a test makes a
 * TestServer, which becomes the server in the settings, then a Device, starts a role on it, acts
 * by pressing buttons or awaiting a coroutine, and lets time pass with Driver::Play before it
 * looks. Player::current, LoginRole::instance, PlayerInfo and the application settings are shared
 * by the whole process, so a second device or server takes the place of the first, and a changed
 * setting has to be put back.
 */
#include "server/LoginRole.h"
#include "activities/GetNetTime.h"
#include "engine/Controls.h"
#include "engine/Driver.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Strings.h"
#include "game_server/Database.h"
#include "inventory/KnapsackPanel.h"
#include "model/LoadConfig.h"
#include "persistence/PlayerInfo.h"
#include "progression/Hearts.h"
#include "screens/AreaSwitch.h"
#include "server/SharedRecord.h"
#include "shell/Panel.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"
#include "shop/GiftCodeEntry.h"
#include "shop/Purchase.h"
#include "tests/Device.h"
#include "tests/FakeServer.h"
#include <atomic>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::HasSubstr;

namespace {

std::string LoginMessage() {
    return Scene::Find("Canvas/Progress")->Text();
}

// Runs the task to its end by playing the game in steps of 0.02 seconds. Other work that is
// already under way goes on meanwhile, so it may be finished too when this returns.
template <class T>
T Await(TaskOf<T> task) {
    // Empty means not finished yet. A task that ends with false still fills it, so the loop tells
    // the two apart.
    std::optional<T> result;
    // The wrapper writes through a reference to a local variable. That holds because this function
    // doesn't leave its loop before the variable is written.
    auto wait = [](TaskOf<T> task, std::optional<T>& result) -> Task { result = co_await std::move(task); };
    Tasks::Run(nullptr, wait(std::move(task), result));
    while (!result)
        Driver::Play(0.02);
    return *result;
}

// Asks for a sweep, with a role of level 50.
void AskForSweep(const std::string& times) {
    Player& role = *Player::current;
    // Strength and health far beyond need, so that the fights don't depend on what the role would
    // really have.
    role.level = 50;
    role.attack2 = role.defence2 = role.hp = role.maxHp2 = 1e9F;
    role.bag.AddItem(*GetItem("面包", ByName), true, 1'000'000, 0);
    // The number is typed as text, as a player would enter it, and then the three buttons are
    // pressed in turn.
    OnCanvas("Other/Set/Viewport/Content/AutoReply/InputField").Get<InputField>()->Set(times);
    for (const char* button :
         {"UpFunction/FunctionBar_Fight/Button", "Fight/NormalLevel/NormalLevelItem6", "Fight/Tip/MoppingUp"})
        OnCanvas(button).Get<Button>()->Press();
}

// Starts that many sweeps in a row.
void BeginSweeps(const std::string& times) {
    AskForSweep(times);
    // A failed ASSERT leaves only this helper. The calling test goes on, and fails at its end.
    ASSERT_TRUE(OnCanvas("waitResult").IsShown());
}

// The overload for tasks without a result. It wraps the task in one that yields true, which the
// template above, with T as bool, can wait for.
void Await(Task task) {
    auto wait = [](Task task) -> TaskOf<bool> {
        co_await std::move(task);
        co_return true;
    };
    Await(wait(std::move(task)));
}

}

TEST(LoginRole, TwoPlayersMeetOnOneServer) {
    TestServer server;
    Device first, second;
    first.StartWithUploadedRole("李白", 120);
    Await(LoginRole::instance->UpdateRankIEnumerator(false));
    // Kept now, because Player::current is the other role as soon as the second device starts.
    std::string firstId = Player::current->id;

    second.StartWithRole("杜甫");
    EXPECT_NE(Player::current->id, firstId);
    Player::current->level = 130;
    Await(LoginRole::instance->UpdateRankIEnumerator(false));
    EXPECT_THAT(Dialog(), testing::StartsWith("更新成功"));
    // Asked for by the second device, so the first role's name can only have come from the server.
    Await(LoginRole::instance->GetRoleInfoIEnumerator(firstId));
    ASSERT_TRUE(LoginRole::instance->pl);
    EXPECT_EQ(LoginRole::instance->pl->nickName, "李白");

    Await(LoginRole::instance->GetRankEnumerator(TypeRank::level));
    // The ranking runs from the highest level down: 130 comes before 120, although 120 was
    // uploaded first.
    ASSERT_EQ(LoginRole::instance->lgr.size(), 2);
    EXPECT_EQ(LoginRole::instance->lgr[0].nickName, "杜甫");
    EXPECT_EQ(LoginRole::instance->lgr[1].nickName, "李白");
    EXPECT_EQ(Player::current->log->lv, 1);
    EXPECT_EQ(Player::current->log->end, 10010);
}

TEST(LoginRole, ALevelFromASweepAHeartOrAnItemReachesTheServer) {
    TestServer server;
    Device device;
    device.StartWithUploadedRole("李白", 50);
    Player& role = *Player::current;
    // Gives the role plenty of experience, does the act that should raise its level, leaves a
    // second for the upload, and returns the level read back from the server. role.level alone
    // wouldn't show that anything was sent.
    auto uploaded = [&](auto&& act) {
        role.SetExp(1e15);
        act();
        Driver::Play(1);
        Await(LoginRole::instance->GetRoleInfoIEnumerator(role.id));
        return LoginRole::instance->pl->level;
    };
    EXPECT_EQ(uploaded([] {
                  AskForSweep("1");
                  OnCanvas("Fight/ClearUp/Sure").Get<Button>()->Press();
              }),
              51);
    EXPECT_EQ(role.level, 51);
    // Each case starts from the level that the one before has left: 50 to 51 by the sweep, 51 to
    // 52 by the heart. For the item the level is set to 241 by hand.
    role.heart1.use = true;
    role.SetGold(1e12);
    EXPECT_EQ(uploaded([&] { hearts::Raise(role, role.heart1, 1); }), 52);
    role.rb = Rebirth::Seven;
    role.level = 241;
    role.SetyB(1e9);
    role.bag.AddItem(*GetItem("副本重置卡", ByName), true, 5, 0);
    // Three of the five cards are used in one call, and the level still rises by one, from 241 to
    // 242.
    EXPECT_EQ(uploaded([] { KnapsackPanel::instance->UseItem(*GetItem("副本重置卡", ByName), 3); }), 242);
}

TEST(LoginRole, ANewPhoneTakesTheServersCopyAndAWipedRoleStaysWiped) {
    TestServer server;
    Device device;
    device.StartWithUploadedRole("李白", 50);

    // With the save gone, name and level at the next start have to come from the server.
    std::filesystem::remove(PlayerInfo::filepath);
    device.Start();
    EXPECT_EQ(Player::current->nickName, "李白");
    EXPECT_EQ(Player::current->level, 50);

    // The copy is older than the save here.
    server.Command("clock +1h");
    // The game has to learn the server's new time before it saves. Otherwise the save of level 51
    // would bear no later time than the copy of level 50.
    LoginRole::instance->GetTime(2, false);
    Driver::Play(1);
    Player::current->level = 51;
    Game().SaveGame(false);
    device.Start();
    EXPECT_EQ(Player::current->level, 51);

    // A wipe is a state of the role like any other: the server still has 李白 of level 50, yet the
    // start must not bring him back.
    Player::current->reset = true;
    Game().SaveGame(false);
    device.Start();
    EXPECT_TRUE(UIManager::newgame);
    EXPECT_EQ(Player::current->level, 1);
}

TEST(LoginRole, ACopyUploadedWhileTheClockWasAheadReplacesNothing) {
    TestServer server("2026-01-06 10:00:00");
    Device device;
    device.StartWithUploadedRole("李白", 50);
    // The copy was uploaded on 6 January by the server's clock, and the next save is written on
    // the 5th. If the later time alone decided, level 55 would fall back to 50.
    server.Command("clock 2026-01-05 10:00:00");
    device.Start();
    Player::current->level = 55;
    Game().SaveGame(false);
    device.Start();
    EXPECT_EQ(Player::current->level, 55);
}

TEST(LoginRole, ARankingThatDoesNotComeSaysSo) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Player::current->level = 50;
    Player::current->log->signlist = {"2020-01-01"};
    // Left open here and closed in the answer. The first {} and the 500,000 added ones make valid
    // JSON of about 1.5 MB with 500,001 empty entries.
    std::string endless = R"({"rank":[{})";
    for (int place = 0; place < 500'000; place++)
        endless += ",{}";
    FakeServer liar([&](const httplib::Request&, httplib::Response& response) {
        response.set_content(endless + "]}", "application/json");
    });
    // Two kinds of failure must end in the same title: an address where no connection comes about,
    // and an answer that arrives but is far too long.
    for (const std::string& address : {std::string("http://127.0.0.1:1/"), liar.Address()}) {
        Application::Set("server", address);
        OnCanvas("Top/RankingPanel").Get<Button>()->Press();
        Driver::Play(2);
        EXPECT_EQ(OnCanvas("TopPanel/RankingPanel/Text").Text(), "排行榜-获取失败") << address;
    }
}

TEST(LoginRole, ALoginThatHasEndedCostsNoPlaceInTheRankings) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    // Set beforehand, so that a refused request which overwrites it would be noticed.
    Player::current->log->ce = 1;
    // Changed on the device only, so the server no longer recognises who is asking.
    LoginRole::instance->token = "ended";
    EXPECT_FALSE(Await(LoginRole::instance->GetRankEnumerator(TypeRank::ce)));
    EXPECT_EQ(Player::current->log->ce, 1);
}

TEST(LoginRole, APlayerStoppedByAnOldAreaLeavesByItsWindow) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Player::current->level = 50;
    // A second area makes the role's own an old one, which its player has to leave at this level.
    LoginRole::instance->MaxArea = 2;
    Driver::Play(35);
    ASSERT_TRUE(OnCanvas("LimitLV").IsShown());
    OnCanvas("LimitLV/Switch").Get<Button>()->Press();
    // Switch asks before it acts. Only after the answer is the new area stored and the game ended.
    Answer();
    Driver::Play(3);
    EXPECT_TRUE(Application::IsQuitting());
    EXPECT_EQ(Preferences::GetInt("SERVER"), 2);
}

TEST(LoginRole, AnOldAreaLetsSweepsInARowEndBeforeItStopsTheGame) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    LoginRole::instance->MaxArea = 2;
    // The sweeps begin before the window is due, which the test above finds open after 35 seconds.
    // The 25 seconds that follow carry the game past that moment, and by then the sweeps must be
    // over and the window up.
    Driver::Play(24);
    BeginSweeps("100");
    Driver::Play(25);
    EXPECT_FALSE(OnCanvas("waitResult").IsShown());
    ASSERT_TRUE(OnCanvas("LimitLV").IsShown());
    OnCanvas("LimitLV/Switch").Get<Button>()->Press();
    EXPECT_THAT(Dialog(), HasSubstr("换到2区"));
}

TEST(LoginRole, ARoleStaysInItsAreaWhateverTheDeviceForgets) {
    TestServer server;
    Device device;
    device.Start();
    Preferences::SetInt("SERVER", 3); // not the newest, which is taken when none is known
    device.StartWithRole("李白");
    AreaSwitch::CClose2();
    // Whatever this entry does, it must leave the stored area alone.
    OnCanvas("TopPanel/BGClick/InputField").Get<InputField>()->Set("eyxt");
    OnCanvas("TopPanel/BGClick/Sure").Get<Button>()->Press();
    EXPECT_EQ(Preferences::GetInt("SERVER"), 3);
    // This takes "SERVER" away too. The area must then be found by other means than the
    // preference, and not fall back to the newest.
    Preferences::DeleteAll();
    device.Start();
    EXPECT_EQ(LoginRole::instance->pdd.areaId, 3);
}

TEST(LoginRole, TheUpdatePromptComesBackInTheMainSceneToo) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Answer(); // the village head
    // The notice carries the newest version in playerData2. This one is above the running game's,
    // so CheckVersion opens the prompt.
    LoginRole::instance->notice->playerData2 = "9.9.99";
    ZederAvar::instance->CheckVersion();
    // Another message comes while the prompt is due. Answering it must bring the prompt back, not
    // do away with it.
    Game().ShowTip("挑战失败");
    Answer();
    Driver::Play(0.1);
    EXPECT_THAT(Dialog(), HasSubstr("进度不再保存"));
}

TEST(LoginRole, WhyTheGamesOwnUploadsFailIsToldOnceUntilOneArrives) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Answer(); // the village head
    Player::current->level = 50;
    // Saves with an upload, either as the player's wish or as the game's own, and tells whether
    // the dialog complains about the upload. It closes the dialog afterwards, so that the next
    // call sees only its own message.
    auto toldOfUpload = [](bool asked) {
        asked ? Game().SaveGame(true) : Game().Autosave(true);
        Driver::Play(1);
        bool told = Contains(Dialog(), "云存档没有传上去");
        ZederAvar::instance->notifier->CloseDialog();
        return told;
    };
    server.Stop();
    // The first failure is told and the second, of the same kind, is not. A save that the player
    // asked for is answered even so.
    EXPECT_TRUE(toldOfUpload(false));
    EXPECT_FALSE(toldOfUpload(false));
    EXPECT_TRUE(toldOfUpload(true));
    server.Start();
    // This upload arrives. Nothing is said about it, but it makes the next failure news again.
    EXPECT_FALSE(toldOfUpload(false));
    server.Stop();
    EXPECT_TRUE(toldOfUpload(false));
}

TEST(LoginRole, ASaveTooLargeForTheServerSaysWhatHelpsAndKeepsNobodyOut) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Answer(); // the village head
    Player::current->level = 50;
    // Random characters, because repeated ones would shrink to almost nothing when packed and the
    // save would not be too large.
    for (int letter = 0; letter < 6'000'000; letter++)
        Player::current->log->mod += static_cast<char>(Random::Whole('0', 'Z'));
    Game().SaveGame(true);
    Driver::Play(1);
    EXPECT_THAT(Dialog(), HasSubstr("伙伴》背包》分解"));

    // A fresh server that doesn't know this device. The start has to reach the main scene although
    // the save can't be uploaded here either.
    TestServer friends;
    device.Start();
    EXPECT_EQ(Scene::Name(), "Start 2");
}

TEST(LoginRole, TheUpdatePromptComesBackAfterTheBackKey) {
    TestServer server;
    Device device;
    // The setting outlives the test, so the last line puts it back. The checks in between are
    // EXPECTs, which don't leave the test when they fail.
    std::string version = Application::Setting("version");
    Application::Set("version", "1.0.0");
    device.Start();
    Object& notice = OnCanvas("Notice");
    // Both are open at once, and the notice must lie above the dialog. Closing it uncovers what
    // waits below.
    EXPECT_TRUE(notice.IsShown() && notice.Index() > ZederAvar::instance->notifier->OpenDialog()->Index());
    EXPECT_THAT(Dialog(), HasSubstr("加群<color=orange>筹备中"));
    notice.At("Return").Get<Button>()->Press();
    EXPECT_FALSE(notice.IsShown());
    // The question about quitting takes the place of the prompt, and Cancel must lead back to the
    // prompt instead of into the game.
    Input::PressKey("Escape");
    Driver::Play(0.1);
    EXPECT_THAT(Dialog(), HasSubstr("是否要退出"));
    Answer("Cancel");
    Driver::Play(0.1);
    EXPECT_THAT(Dialog(), HasSubstr("最新版本"));
    Application::Set("version", version);
}

TEST(LoginRole, AGameAheadOfItsServerIsLedToThePageOfUpdatesIfThereIsOne) {
    TestServer server;
    Device device;
    std::string version = Application::Setting("version");
    Application::Set("version", "9.9.99");
    // Without a page there is nowhere to lead the player, so the button Other stays hidden. The
    // prompt itself comes in both cases.
    for (std::string page : {"", "https://127.0.0.1/game"}) {
        Application::Set("storePage", page);
        device.Start();
        EXPECT_THAT(Dialog(), HasSubstr("最新版本"));
        EXPECT_EQ(ZederAvar::instance->notifier->OpenDialog()->At("Other").IsShown(), !page.empty());
    }
    Application::Set("storePage", "");
    Application::Set("version", version);
}

TEST(LoginRole, ARoleGoesAlongToAFriendsServerAndBack) {
    TestServer own;
    Device device;
    device.StartWithUploadedRole("李白", 50);
    std::string ownServer = Application::Setting("server");
    // The two servers run on different days, so the time of registration shows which of them the
    // role has it from.
    int registered = Player::current->registeredAt;

    TestServer friends("2026-01-07 10:00:00");
    // Takes the first id on this server. The device's role then becomes 100002 here and stays
    // 100001 at home; with equal ids a mix-up wouldn't show.
    PostTo(Application::Setting("server"), "/role", R"({"account":"somebody","password":"1234567","areaId":1})");
    device.Start();
    EXPECT_EQ(Player::current->nickName, "李白");
    EXPECT_EQ(Player::current->id, "100002");
    EXPECT_NE(Player::current->registeredAt, registered);
    Player::current->level = 60;
    Game().SaveGame(false);

    // Back home, progress and identity come from different places: level 60 from the device's
    // save, though this server's copy has 50, but id and registration from the account here.
    Application::Set("server", ownServer);
    device.Start();
    EXPECT_EQ(Player::current->level, 60);
    EXPECT_EQ(Player::current->id, "100001");
    EXPECT_EQ(Player::current->registeredAt, registered);
}

TEST(LoginRole, ADamagedSaveIsReplacedByTheServersCopyAndThePlayerIsTold) {
    TestServer server;
    Device device;
    device.StartWithUploadedRole("李白", 50);
    server.Command("clock +1h");
    device.Start();
    device.Quit();
    PlayerInfo::ReadGame(true);
    // Writes the save again with only 12 characters of the bag, too few to unpack, while role and
    // equipment stay whole.
    PlayerInfo::SaveGame(PlayerInfo::player, PlayerInfo::equipment, PlayerInfo::bag.substr(0, 12));
    device.Start();
    EXPECT_EQ(Player::current->level, 50);
    EXPECT_THAT(Dialog(), HasSubstr("data2.unreadable-1.xml"));
    // The damaged save was dealt with by the start before, so this one has nothing left to tell.
    device.Start();
    EXPECT_EQ(Dialog(), "");
}

TEST(LoginRole, ABagThatWasDamagedOnTheServerIsNotTakenForAChangedOne) {
    TestServer server;
    Device device;
    device.StartWithUploadedRole("李白", 50);
    device.Quit();
    // Cuts the bag in the server's own database, so that the copy arrives with a readable role and
    // an unreadable bag.
    Connection(server.data.path / "game.db").Do("UPDATE saves SET bag = substr(bag, 1, 12)");
    PlayerInfo::DeletePath();
    // A directory stands where the game would write its new save, and it isn't empty, so it can't
    // simply be removed as a file could. Saving on the device fails as long as it's there.
    std::filesystem::create_directories(PlayerInfo::filepath + ".new/full");
    device.Start();
    // A role that is taken for a changed one would be marked in this field. A bag lost by damage
    // must not lead to that.
    EXPECT_EQ(Player::current->log->mod, "");
    device.Quit();
    // The blocked save has logged errors. They are expected, and taken out here before the second
    // half of the test.
    Log::TakeErrors();

    std::filesystem::remove_all(PlayerInfo::filepath + ".new");
    device.Start();
    EXPECT_EQ(Player::current->level, 50);
    EXPECT_EQ(Player::current->log->mod, "");
    EXPECT_THAT(Dialog(), HasSubstr("data2.unreadable-1.xml"));
    Answer();
    Driver::Play(1);
    EXPECT_EQ(Dialog(), "");
}

namespace {

// The server's copy, of level 60, was played longer than the device's, of level 50, as happens after a full disk.
class TwoCopies : public testing::Test {
protected:
    // Uploads level 60 with 70 minutes of play, then puts back the file of level 50 with none, and
    // starts again. Each test therefore begins at the question which copy to keep.
    TwoCopies() {
        device.StartWithUploadedRole("李白", 50);
        // Read before the level changes, because SaveGame(true) writes this file as well as
        // uploading.
        std::string older = Files::Read(PlayerInfo::filepath).value();
        Player::current->pc.log.alltime = 70;
        Player::current->level = 60;
        Game().SaveGame(true);
        // The upload has to be through before the file is exchanged and the game started again.
        Driver::Play(1);
        Files::Replace(PlayerInfo::filepath, older);
        device.Start();
    }

    // The scene is checked first, so that the panel isn't looked up in a scene which has none.
    bool Asked() const { return Scene::Name() == "Start" && OnCanvas("Copies").IsVisible(); }
    // Answers the question with "Servers" or "Devices", and expects the game to go on to its main
    // scene. The question must be open.
    void Choose(const std::string& copy) const {
        OnCanvas("Copies/" + copy).Get<Button>()->Press();
        Driver::Play(2);
        ASSERT_EQ(Scene::Name(), "Start 2");
    }
    // Does as the player is told: renames the present save, and puts the copy that he didn't choose in its place.
    void BringBack(const std::string& kept) {
        // The order counts: the game has to be closed before files move, and the present save
        // needs another name before the kept one can take its place. The renamed save can be
        // brought back by another call, with "before-" in front of the name.
        device.Quit();
        std::filesystem::rename(PlayerInfo::filepath, device.home.path / ("before-" + kept));
        std::filesystem::rename(device.home.path / kept, PlayerInfo::filepath);
        device.Start();
    }
    // Makes a part of the device's copy unreadable, and sets for how many minutes it was played.
    void DamageLocalCopy(const std::string& part, int minutes) {
        device.Quit();
        PlayerInfo::ReadGame(true);
        // The minutes are part of the role, so they have to be set and packed before anything is
        // cut. If the role itself is the damaged part, they are lost with it.
        Player local = Unpack<Player>(PlayerInfo::player).value();
        local.pc.log.alltime = minutes;
        std::string role = Pack(local), equipment = PlayerInfo::equipment, bag = PlayerInfo::bag;
        // A reference to one of the three strings, so that the cut reaches what is saved below.
        // Whatever isn't "role" or "equipment" means the bag.
        std::string& damaged = part == "role" ? role : part == "equipment" ? equipment : bag;
        damaged.resize(12);
        PlayerInfo::SaveGame(role, equipment, bag);
        device.Start();
    }

    // Declared before the device, and so constructed first and destroyed last: the device has a
    // server for its whole life.
    TestServer server;
    Device device;
};

}

TEST_F(TwoCopies, ThePlayerIsAskedUntilHeAnswersAndBothStayAsTheyAre) {
    std::string before = Files::Read(PlayerInfo::filepath).value();
    for (int start = 0; start < 2; start++) {
        ASSERT_TRUE(Asked());
        // The 70 minutes set by the fixture are shown as 1 hour and 10 minutes.
        EXPECT_THAT(OnCanvas("Copies/Servers/Played").Text(), HasSubstr("60级，玩了1小时10分钟"));
        EXPECT_THAT(OnCanvas("Copies/Devices/Played").Text(), HasSubstr("50级，玩了0小时0分钟"));
        // The back key, a long wait and Cancel are no choice. The question must be there again at
        // the next start, and the file unchanged to the last byte.
        Input::PressKey("Escape");
        Driver::Play(200);
        Answer("Cancel");
        device.Start();
    }
    EXPECT_EQ(Files::Read(PlayerInfo::filepath), before);
    Choose("Servers");
    EXPECT_EQ(Player::current->level, 60);
}

TEST_F(TwoCopies, TheServersCopyCostsNoCloudReadAndTheDevicesCanComeBack) {
    // Allows this role one read of its cloud copy. Taking the server's copy in answer to the
    // question must not use it up, so MayRead still holds afterwards.
    server.Command("reads 100001 1");
    device.Start();
    Choose("Servers");
    EXPECT_EQ(Player::current->level, 60);
    EXPECT_THAT(Dialog(), testing::AllOf(HasSubstr("先把 data2.xml 改成别的名字"), HasSubstr("data2.kept-1.xml")));
    Notice reads;
    FromJson(LoginRole::instance->NOC, reads);
    EXPECT_TRUE(reads.MayRead());
    // Played on, so that this save can be told from both copies when it comes back at the end.
    Player::current->level = 65;
    Game().SaveGame(false);

    BringBack("data2.kept-1.xml");
    // The copy put back is the one of level 50 again, and the server's has still been played
    // longer, so the question returns.
    ASSERT_TRUE(Asked());
    Choose("Devices");
    EXPECT_EQ(Player::current->level, 50);
    EXPECT_EQ(Player::current->log->mod, "");
    // The first BringBack renamed the save of level 65 to this.
    BringBack("before-data2.kept-1.xml");
    EXPECT_EQ(Player::current->level, 65) << "what was played since";
}

TEST_F(TwoCopies, ADamagedBagOfALongerPlayedRoleIsNoReasonToTakeTheServersUnasked) {
    // 100 minutes against the server's 70: the device's copy is the longer played one, and the
    // damage alone must not decide against it.
    DamageLocalCopy("equipment", 100);
    for (int start = 0; start < 2; start++) {
        ASSERT_TRUE(Asked());
        EXPECT_TRUE(OnCanvas("Copies/Devices/Damaged").IsShown());
        device.Start();
    }
    Choose("Servers");
    EXPECT_EQ(Player::current->level, 60);

    // He can go back even when the server's copy has been played longer by then.
    Player::current->pc.log.alltime = 200;
    Game().SaveGame(true);
    Driver::Play(1);
    // Now the server's copy has 200 minutes and the one brought back has 100, yet it can still be
    // chosen.
    BringBack("data2.kept-1.xml");
    Choose("Devices");
    EXPECT_EQ(Player::current->level, 50);
    EXPECT_EQ(Player::current->log->mod, "");
}

TEST_F(TwoCopies, AWipedRoleComesBackInPlaceOfADamagedOneOnlyWhenItsPlayerSaysSo) {
    // Makes 李白 of level 60 the device's role, so that he is the one who is wiped. The server keeps
    // his copy.
    Choose("Servers");
    LoginRole::instance->ResetGame();
    Driver::Play(4);
    server.Command("clock +1h");
    device.StartWithRole("杜甫");
    // The undamaged save of 杜甫, from which both rounds are cut. The second round would otherwise
    // start with what the first one chose.
    std::string whole = Files::Read(PlayerInfo::filepath).value();
    for (auto [copy, name] : {std::pair{"Servers", "李白"}, {"Devices", "杜甫"}}) {
        device.Quit();
        // Without its last 40 characters the file is damaged, but the role in it can still be
        // read, so there is something to choose between.
        Files::Replace(PlayerInfo::filepath, whole.substr(0, whole.size() - 40));
        device.Start();
        ASSERT_TRUE(Asked());
        Choose(copy);
        EXPECT_EQ(Player::current->nickName, name);
        // The answer has to last: neither the question nor the other role may come back.
        device.Start();
        EXPECT_EQ(Player::current->nickName, name) << "after another start";
    }
}

TEST_F(TwoCopies, ADamagedBagGoesOnWithoutAnotherQuestion) {
    DamageLocalCopy("bag", 100);
    Choose("Devices");
    // The bag was lost before the choice. What is saved after it is whole, so nothing is left to
    // ask.
    device.Start();
    ASSERT_EQ(Scene::Name(), "Start 2");
    EXPECT_EQ(Player::current->level, 50);
    EXPECT_EQ(Player::current->log->mod, "");
}

TEST_F(TwoCopies, ADamagedSaveThatWasPlayedNoLongerOrHasLostItsRoleGivesWay) {
    // 70 minutes only equal the server's 70, and the 100 minutes can't be read once the role is
    // lost. The second round damages the server's copy, which the first one has put on the device.
    for (auto [part, minutes] : {std::pair{"bag", 70}, {"role", 100}}) {
        DamageLocalCopy(part, minutes);
        EXPECT_EQ(Scene::Name(), "Start 2") << part;
        EXPECT_EQ(Player::current->level, 60);
    }
}

TEST_F(TwoCopies, TheDevicesCopyIsChosenOnceAndTheServersCanComeBack) {
    Choose("Devices");
    EXPECT_EQ(Player::current->level, 50);
    // The server's copy is still the longer played one, but the answer given before holds.
    device.Start();
    EXPECT_EQ(Scene::Name(), "Start 2");
    EXPECT_EQ(Player::current->level, 50);

    // The server's copy was set aside on the device when the other was chosen, so it can be put
    // back as a file and needs no question.
    BringBack("data2.kept-1.xml");
    EXPECT_EQ(Scene::Name(), "Start 2");
    EXPECT_EQ(Player::current->level, 60);
    EXPECT_EQ(Player::current->log->mod, "");
}

TEST_F(TwoCopies, NeitherCopyIsGivenUpWhenItCannotBeSetAside) {
    // Blocks the name under which the copy that isn't chosen would be kept. If the game went on
    // without keeping it, that copy would be lost.
    std::filesystem::create_directories(device.home.path / "data2.kept-1.xml.new/full");
    // Pressed directly, since Choose expects the game to go on to the main scene.
    OnCanvas("Copies/Devices").Get<Button>()->Press();
    Driver::Play(1);
    EXPECT_THAT(Dialog(), HasSubstr("没有空间"));
    EXPECT_EQ(Log::TakeErrors().size(), 1U);
    device.Start();
    EXPECT_TRUE(Asked());
}

TEST_F(TwoCopies, NobodyIsAskedAboutAnotherRoleAWipedOneOrATie) {
    // Each change takes away one condition for the question: that both copies are the same role,
    // that it isn't wiped, and that the server's was played longer, where 70 minutes meet 70.
    const std::function<void(Player&)> changes[] = {
        [](Player& local) { local.log->birthtime = "2026-01-04 10:00"; },
        [](Player& local) { local.reset = true; },
        [](Player& local) { local.pc.log.alltime = 70; },
    };
    // A copy of its own, because the SaveGame in the loop works with the same fields. Each round
    // has to change the first role, not the last one.
    const std::string older = PlayerInfo::player;
    for (const auto& change : changes) {
        device.Quit();
        Player local = Unpack<Player>(older).value();
        change(local);
        // The wiped role gets an unreadable bag as well: damage must not undo a wipe. It starts at
        // level 1, while the other two keep the device's 50.
        PlayerInfo::SaveGame(Pack(local), PlayerInfo::equipment,
                             local.reset ? "H4sIAAAAAAA, cut off" : PlayerInfo::bag);
        device.Start();
        ASSERT_EQ(Scene::Name(), "Start 2");
        EXPECT_EQ(Player::current->level, local.reset ? 1 : 50);
    }
}

TEST_F(TwoCopies, AServerThatWasFirstMetAfterAWipeHasNothingToGoBackTo) {
    Choose("Devices");
    LoginRole::instance->ResetGame();
    Driver::Play(4);
    TestServer friends;
    // The new server has never seen 李白, so it has no earlier role to offer in place of a damaged
    // one.
    device.StartWithRole("杜甫");
    std::string whole = Files::Read(PlayerInfo::filepath).value();
    // Without the last 40 characters the role can still be read and the game goes on. Of only 100
    // characters nothing can be used, and a new game begins. Both must be told to the player.
    for (auto [left, isLost] : {std::pair{whole.size() - 40, false}, {std::size_t{100}, true}}) {
        device.Quit();
        Files::Replace(PlayerInfo::filepath, whole.substr(0, left));
        device.Start();
        ASSERT_EQ(Scene::Name(), "Start 2");
        EXPECT_EQ(UIManager::newgame, isLost);
        EXPECT_THAT(Dialog(), HasSubstr("data2.unreadable-"));
    }
}

TEST(LoginRole, ASignInThatBringsUpTheUpdatePromptIsSaved) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Player::current->level = 50;
    Player::current->log->signlist = {"2026-01-04"};
    LoginRole::instance->notice->playerData2 = "9.9.99";
    GetNetTime::instance->Sign();
    Driver::Play(2);
    EXPECT_THAT(Dialog(), HasSubstr("进度不再保存"));
    // Read from the file and not from Player::current, because the sign-in must have been written
    // even though the prompt says that progress is no longer saved.
    PlayerInfo::ReadGame(true);
    EXPECT_EQ(Unpack<Player>(PlayerInfo::player)->log->signlist.back(), "2026-01-05");
}

TEST(LoginRole, ASaveIsCalledUploadedWhenThePlayerHasConfirmedIt) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Player::current->level = 50;
    auto press = [] { OnCanvas("TopPanel/SettingPanel/SaveToCloud").Get<Button>()->Press(); };
    auto uploadByItself = [] {
        Game().SaveGame(true);
        Driver::Play(1);
    };
    // The first press only asks for a second one. An upload that the game makes in between must
    // neither count as that second press nor be reported as its success.
    press();
    uploadByItself();
    EXPECT_THAT(Dialog(), HasSubstr("请再点击一次"));
    press();
    Driver::Play(1);
    EXPECT_EQ(Dialog(), "保存成功");

    press();
    std::string address = Application::Setting("server");
    Application::Set("server", "http://127.0.0.1:1/");
    // The second press confirms, and its upload fails at once. When the game's own upload succeeds
    // later, the player must not be told that his did.
    press();
    Driver::Play(1);
    Application::Set("server", address);
    uploadByItself();
    EXPECT_THAT(Dialog(), HasSubstr("请再点击一次")) << "the confirmed one has failed";
}

TEST(LoginRole, OnlyASaveThatWasWrittenOrUploadedIsCalledOne) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    OnCanvas("DragPanel").Show();
    auto saveByTools = [] {
        OnCanvas("DragPanel/SaveGame").Get<Button>()->Press();
        return OnCanvas("Fight/BigLog/Viewport/Content").Text();
    };
    // SaveToCloud is pressed twice, because the first press only asks for confirmation.
    auto saveBySettings = [] {
        for (const char* button : {"Help", "SaveToCloud", "SaveToCloud"})
            OnCanvas("TopPanel/SettingPanel").At(button).Get<Button>()->Press();
        Driver::Play(1);
        return Dialog();
    };
    EXPECT_THAT(saveByTools(), testing::EndsWith("保存完毕"));
    EXPECT_THAT(saveBySettings(), HasSubstr("已保存到本机"));

    // From here on the device's save can't be written, so what is said has to depend on the upload
    // alone.
    std::filesystem::create_directories(PlayerInfo::filepath + ".new/full");
    EXPECT_THAT(saveByTools(), testing::EndsWith("没有保存"));
    EXPECT_EQ(saveBySettings(), "没有保存");
    // At this level the role is uploaded as well, which the one before was not. The server's copy
    // is then enough to call it saved.
    Player::current->level = 50;
    EXPECT_EQ(saveBySettings(), "保存成功") << "the server has it";
    std::filesystem::remove_all(PlayerInfo::filepath + ".new");
    Log::TakeErrors();

    Player::current->level = 750; // which is refused
    EXPECT_THAT(saveByTools(), testing::EndsWith("没有保存"));
    EXPECT_EQ(saveBySettings(), "没有保存");
}

TEST(LoginRole, TheGameUploadsByItselfEverySixHoursOfPlayAndAfterAPurchase) {
    TestServer server;
    Device device;
    device.StartWithUploadedRole("李白", 50);
    Player::current->level = 51;
    // Two minutes short of 360. After the first minute of play it is 359 and the server still has
    // level 50, after the second it is 360 and level 51 has arrived.
    Player::current->pc.log.alltime = 6 * 60 - 2;
    for (float uploaded : {50.F, 51.F}) {
        Driver::Play(60);
        Await(LoginRole::instance->GetRoleInfoIEnumerator(Player::current->id));
        EXPECT_EQ(LoginRole::instance->pl->level, uploaded);
    }
    // Far from the next six hours, so the purchase itself must have caused the upload that is read
    // back a second later.
    ASSERT_TRUE(BtnPayClick("vorda107"));
    Driver::Play(1);
    Await(LoginRole::instance->GetRoleInfoIEnumerator(Player::current->id));
    EXPECT_EQ(LoginRole::instance->pl->mo->Armb, 25);
}

TEST(LoginRole, AWipeThatCantBeWrittenIsNotCalledDone) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    std::filesystem::create_directories(PlayerInfo::filepath + ".new/full");
    LoginRole::instance->ResetGame();
    Driver::Play(5);
    EXPECT_THAT(Dialog(), HasSubstr("角色没有清除"));
    // After the failure the game has to be playable again: not quitting, the role not marked as
    // wiped, and nothing covering the screen.
    EXPECT_FALSE(Application::IsQuitting() || Player::current->reset || OnCanvas("Occlusion").IsShown());
    EXPECT_EQ(Log::TakeErrors().size(), 1U);
}

TEST(LoginRole, TheCopyIsReadBackAsOftenAsTheServerAllows) {
    TestServer server;
    Device device;
    device.StartWithUploadedRole("李白", 50);
    Player::current->level = 60;
    Await(LoginRole::instance->GetRoleInfoRead());
    EXPECT_THAT(Dialog(), testing::StartsWith("读档次数不足"));

    // Allows a single read. The start that follows lets the game learn of it.
    server.Command("reads " + Player::current->id + " 1");
    device.Start();
    Player::current->level = 60;
    // Level 60 is saved on the device, so level 50 afterwards shows that the server's copy has
    // replaced the save.
    Game().SaveGame(false);
    LoginRole::instance->Run(LoginRole::instance->GetRoleInfoRead());
    Driver::Play(2);
    EXPECT_EQ(Scene::Name(), "Start 2");
    EXPECT_EQ(Player::current->level, 50);
    Await(LoginRole::instance->GetRoleInfoRead());
    EXPECT_THAT(Dialog(), testing::StartsWith("读档次数不足"));
}

TEST(LoginRole, ANewPhoneGetsTheOldOnesRole) {
    TestServer server;
    Device old, fresh;
    old.StartWithUploadedRole("李白", 50);
    std::string account = LoginRole::instance->pdd.account;
    fresh.StartWithUploadedRole("杜甫", 20);
    std::string to = Player::current->id;
    EXPECT_EQ(server.Command("move " + account + " " + to), "done");
    // No account has this name, so nothing may be moved.
    EXPECT_NE(server.Command("move 5 " + to), "done");

    fresh.Start();
    // Works without the reads command of the test above, so the move has to bring a read along.
    LoginRole::instance->Run(LoginRole::instance->GetRoleInfoRead());
    Driver::Play(2);
    EXPECT_EQ(Player::current->nickName, "李白");
    // The role moves and the account doesn't: 李白 now goes by the new phone's id.
    EXPECT_EQ(Player::current->id, to);
}

TEST(LoginRole, AnotherAccountIsTakenForOneLoginAndItsRoleStays) {
    TestServer server;
    Device old, fresh;
    old.StartWithUploadedRole("李白", 50);
    PlayerData account = LoginRole::instance->pdd;
    // Makes the new phone's own role the later one. If 李白 appears all the same, it's because of
    // the account and not because of the time.
    server.Command("clock +1h");
    fresh.StartWithUploadedRole("杜甫", 20);
    Credentials::Set("Macc", account.account);
    Credentials::Set("Mpas", account.password);
    // The first start logs in with the other account, the second with the device's own again. The
    // role that was fetched stays in both.
    for (int start = 0; start < 2; start++) {
        fresh.Start();
        EXPECT_EQ(Player::current->nickName, "李白");
        EXPECT_EQ(Player::current->account == account.account, start == 0);
    }

    // The old phone wipes its role and uploads that. The other account then has nothing to give,
    // and the role on the new phone must not be taken for its own.
    old.Start();
    Player::current->reset = true;
    Game().SaveGame(true);
    Driver::Play(1);
    fresh.Start();
    Credentials::Set("Macc", account.account);
    Credentials::Set("Mpas", account.password);
    fresh.Start();
    EXPECT_TRUE(UIManager::newgame) << "the device's role isn't that account's";
}

// What a broken or hostile server may say to the first requests.
TEST(LoginRole, ABadAnswerIsReportedAndTheNextTryGoesThrough) {
    TestServer server;
    // A true answer to the first request. The fake server gives it to whatever the current lie
    // doesn't concern, so that the login gets as far as the request in question.
    std::string good = Application::Setting("server"),
                notice = PostTo(good, "/getRole", R"({"account":"NoticeAccount"})");

    // One false answer: word is the path of the request it is given to, and silent means that it
    // comes only after the client has stopped waiting.
    struct Lie {
        std::string word, answer;
        bool silent = false;
    };
    // The outer packing is sound and only the text inside can't be unpacked, so the failure comes
    // at the second step.
    PGSave broken;
    broken.playerData1 = "H4sIAAAAAAA, but nothing packed";
    PlayerData stored;
    stored.playerData1 = Pack(broken);
    std::vector<Lie> lies = {{"getRole", ""},
                             {"getRole", "{}"},
                             {"getRole", "a text that is no JSON at all, but longer than thirty"},
                             {"getRole", notice.substr(0, notice.size() / 2)},
                             {"getRole", ToJson(stored)},
                             {"getRole", "", true},
                             {"login", ""},
                             {"login", "{}"},
                             {"login", R"({"code":500,"message":"token"}                          )"},
                             {"login", "", true}};
    // Atomic, because the fake server's handler reads it on a thread of its own while the loop
    // moves on. The list isn't changed any more, so the pointers into it stay valid.
    std::atomic<const Lie*> lie = nullptr;
    FakeServer liar([&](const httplib::Request& request, httplib::Response& response) {
        bool isLie = request.path == "/" + lie.load()->word;
        if (isLie && lie.load()->silent)
            std::this_thread::sleep_for(std::chrono::milliseconds(500));
        response.set_content(isLie ? lie.load()->answer : notice, "application/json");
    });

    Device device;
    // Below the half second that a silent answer takes, so that it really runs into the limit. The
    // former value is put back after the loop.
    double patience = std::exchange(Http::TimeLimit, 0.3);
    for (const Lie& next : lies) {
        lie = &next;
        Application::Set("server", liar.Address());
        device.Start();
        EXPECT_EQ(Scene::Name(), "Start");
        EXPECT_NE(LoginMessage(), "");
        EXPECT_TRUE(Scene::Find("Canvas/Again")->IsVisible()) << next.word << " " << next.answer;
    }
    Http::TimeLimit = patience;
    Application::Set("server", good);
    // The device isn't started again: the button alone has to recover from the last failure.
    Scene::Find("Canvas/Again")->Get<Button>()->Press();
    Driver::Play(1);
    EXPECT_EQ(Scene::Name(), "Start 2");
}

TEST(LoginRole, ANewAccountWhoseLoginFailsCanTryAgain) {
    TestServer server;
    std::string good = Application::Setting("server");
    std::atomic<bool> registered = false;
    FakeServer relay([&](const httplib::Request& request, httplib::Response& response) {
        // Everything is passed on until the account has been registered. Only logins after that
        // fail, so the server knows an account whose game never got in.
        if (registered && request.path == "/login")
            response.status = 502;
        else
            response.set_content(PostTo(good, request.path, request.body), "application/json");
        registered = registered || request.path == "/role";
    });

    auto screen = Screen::InMemory(540, 960);
    Device device;
    Application::Set("server", relay.Address());
    device.Start();
    ASSERT_TRUE(registered);
    Application::Set("server", good);
    Driver::Tap(*Scene::Find("Canvas/Again")); // throws when something covers it
    Driver::Play(1);
    EXPECT_EQ(Scene::Name(), "Start 2");
}

TEST(LoginRole, NoServerHasMoreAreasThanAListHolds) {
    PGSave save;
    // The largest signed 32-bit number as the count of areas. It has to be cut to 300 before lists
    // are filled from it.
    save.playerData1 = EncryptionCode::CompressString("^2147483647");
    PlayerData notice;
    notice.playerData1 = Pack(save);
    FakeServer liar([&](const httplib::Request&, httplib::Response& response) {
        response.set_content(ToJson(notice), "application/json");
    });
    Application::Set("server", liar.Address());
    Device device;
    device.Start();
    EXPECT_EQ(LoginRole::instance->MaxArea, 300);
}

TEST(LoginRole, TheClockFollowsTheServerAndIgnoresSmallSteps) {
    TestServer server;
    Device device;
    device.Start();
    LoginRole& clock = *LoginRole::instance;
    clock.GetTime(1, false);
    // 1004 is only 4 away from 1000 and changes nothing, 1005 is taken. A step back is ignored at
    // first: 990 and 50 leave the clock at 1005, and the third answer that lies behind it, 990, is
    // taken.
    for (auto [time, shown] :
         {std::pair{1000, 1000}, {1004, 1000}, {1005, 1005}, {990, 1005}, {50, 1005}, {990, 990}}) {
        clock.GetTime(time, false);
        EXPECT_EQ(clock.Now(), shown) << time;
    }
    // Ten ticks fetch the time once.
    for (int tick = 0; tick < 9; tick++)
        clock.GetTime(0, false);
    // Nine ticks only count and the tenth sends the request. Its answer replaces the small numbers
    // used above by a real time in seconds.
    EXPECT_FALSE(Http::IsBusy());
    clock.GetTime(0, false);
    Driver::Play(0.5);
    EXPECT_GT(clock.Now(), 1'700'000'000);

    // Month, day and hour have no leading zeros in the text, and NewMethod2 must read it back to
    // the same time.
    clock.nowtime = DateTime(2022, 9, 3, 18, 19, 39);
    EXPECT_EQ(clock.GetFormatNOWTime(), "2022-9-3-18-19-39");
    EXPECT_EQ(LoginRole::NewMethod2(clock.GetFormatNOWTime()), clock.nowtime);
    EXPECT_EQ(LoginRole::Merge(4), 3);
    EXPECT_EQ(LoginRole::Merge(2, true), "1,2");
}

TEST(SharedRecord, ChangesOfTwoPlayersAtOnceAreBothKept) {
    TestServer server;
    Device device;
    device.Start();
    SharedRecord<SuoNaType> horn({.name = "SuoNa", .area = 7});
    // Makes a change that adds a name to the record it is given. Returning true asks for the
    // result to be written.
    auto join = [](std::string name) {
        return [name](SuoNaType& fresh) {
            fresh.radioID += name;
            return true;
        };
    };
    // All four start before time goes on, so their reads and writes overlap, and plain overwriting
    // would lose names. The lambda gets horn and change as parameters, which the coroutine keeps;
    // captures would be gone with the temporary lambda at the end of the statement.
    for (const char* name : {"1", "2", "3", "4"})
        Tasks::Run(nullptr, [](auto horn, auto change) -> Task { co_await horn.Change(change); }(horn, join(name)));
    Driver::Play(1);
    auto names = Await(horn.Read())->radioID;
    // Sorted, because the order in which the changes get through isn't fixed.
    std::ranges::sort(names);
    EXPECT_EQ(names, "1234");
    // A change that returns false gives up the write, and Change passes that on.
    EXPECT_FALSE(Await(horn.Change([](SuoNaType&) { return false; })));
}

TEST(SharedRecord, AGameThatTheServerKnowsAtAnotherAddressStillWrites) {
    TestServer server;
    Device device;
    device.Start();
    server.Stop();
    // Edited while the server is stopped, so that it starts with an address for the accounts which
    // isn't the one this game calls from.
    Connection(server.data.path / "game.db").Do("UPDATE accounts SET last_ip = '192.0.2.1'");
    server.Start();
    EXPECT_TRUE(Await(SharedRecord<SuoNaType>({.name = "SuoNa", .area = 7}).Change([](SuoNaType& fresh) {
        fresh.radioID = "1";
        return true;
    })));
}

TEST(LoginRole, TheNoticesGiftArrivesOnceAndIsntLostWithTheConnection) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    auto bread = [] { return Player::current->bag.Count("面包"); };
    // Looked up anew at each call, since device.Start builds the scene again and a reference from
    // before would be stale.
    auto gift = []() -> Object& { return *Scene::Find("Canvas/Envelope/GameObject/Gift (0)"); };
    auto claim = [&] {
        Driver::Play(1); // the notice comes a moment after the scene
        gift().Get<Button>()->Press();
        Answer();
        Driver::Play(1);
    };
    std::string address = Application::Setting("server");
    // The first claim finds no server. It must leave the gift unclaimed, or the player would lose
    // it.
    Application::Set("server", "http://127.0.0.1:1/");
    claim();
    EXPECT_EQ(bread(), 0);
    EXPECT_THAT(gift().Text(), testing::Not(HasSubstr("已领取")));

    Application::Set("server", address);
    claim();
    EXPECT_EQ(bread(), 20);
    EXPECT_THAT(gift().Text(), HasSubstr("已领取"));

    device.Start();
    Driver::Play(1);
    EXPECT_FALSE(gift().IsShown());
    // The code typed in by hand is no second way to the same gift, so the count stays at 20.
    EXPECT_FALSE(Await(GiftCodeEntry::GetCDK("VIP666")));
    EXPECT_EQ(bread(), 20);
}

TEST(LoginRole, AnOutageLeavesAnOpenQuestionAndIsToldAfterIt) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    ZederAvar::instance->notifier->CloseDialog(); // the greeting
    // An open question to the player. The message about the outage has to wait until it is closed
    // instead of replacing it.
    Game().Confirm("是否捐献", [] {});
    Application::Set("server", "http://127.0.0.1:1/");
    LoginRole::instance->RefreshTime();
    Driver::Play(1);
    EXPECT_EQ(Dialog(), "是否捐献");
    ZederAvar::instance->notifier->CloseDialog();
    Driver::Play(1);
    EXPECT_THAT(Dialog(), HasSubstr("连接不上服务器"));

    // Fails in the same outage and opens its own dialog. Once that is closed, the general message
    // must not come a second time.
    Await(LoginRole::instance->GetRankEnumerator(TypeRank::level)); // what the player asks for fails as well
    ZederAvar::instance->notifier->CloseDialog();
    Driver::Play(1);
    EXPECT_EQ(ZederAvar::instance->notifier->OpenDialog(), nullptr) << "it was told already";
}

TEST(LoginRole, AGiftCodeSaysWhyItsListDidNotCome) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    // An empty object gives no reason, so the general text appears. Where the server sends a
    // message, it is put in front of the advice to start the game again.
    for (auto [answer, said] :
         {std::pair{"{}", "礼包系统异常，请联系群主解决2"},
          {R"({"playerData1":"","message":"登录已过期，"})", "登录已过期，需要重进游戏再点击兑换"}}) {
        FakeServer broken([text = answer](const httplib::Request&, httplib::Response& response) {
            response.set_content(text, "application/json");
        });
        Application::Set("server", broken.Address());
        EXPECT_FALSE(Await(GiftCodeEntry::GetCDK("VIP666")));
        EXPECT_EQ(Dialog(), said);
    }
}

TEST(LoginRole, ThePhraseOpensTheAreasAndTheServerKeepsTheRoleThatLeaves) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Player::current->level = 50;
    auto press = [](std::string_view path) { OnCanvas(path).Get<Button>()->Press(); };
    auto& areas = *Scene::Find("Canvas/TopPanel/Dropdown")->Get<Dropdown>();
    press("Top/Button");
    EXPECT_THAT(Dialog(), HasSubstr("altq"));
    EXPECT_FALSE(areas.node.IsVisible());
    Scene::Find("Canvas/TopPanel/BGClick/InputField")->Get<InputField>()->Set("我要换区");
    press("TopPanel/BGClick/Sure");
    press("Top/Button");
    EXPECT_TRUE(areas.node.IsVisible());

    std::string address = Application::Setting("server");
    // The role may only leave once the server has it. Without a connection the game keeps running,
    // and the second try, with the server back, ends it.
    Application::Set("server", "http://127.0.0.1:1/");
    areas.Set(1);
    Driver::Play(3);
    EXPECT_FALSE(Application::IsQuitting());
    Application::Set("server", address);
    areas.Set(1);
    Driver::Play(3);
    EXPECT_TRUE(Application::IsQuitting());
    PlayerInfo::ReadGame(true);
    // The device has no role left, so level 50 at the next start can only come from the server.
    EXPECT_EQ(PlayerInfo::player, "");
    device.Start();
    EXPECT_EQ(Player::current->level, 50);
}

TEST(LoginRole, ASponsorWaitsUntilTheOneOnAirHasHadTheMinute) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Player::current->level = 300;
    Player::current->log->signCount = 30;
    // Two sponsors are in the list, and radioID names the one on air by the last part of his
    // entry. effectiveTime is written in the form that GetFormatNOWTime gives.
    server.Command(R"(record SuoNa 7 {"numberlist":["剑仙-杜甫-7","酒仙-李白-)" + Player::current->id +
                   R"("],"radioID":"7","effectiveTime":"2026-1-5-10-1-0"})");
    auto onAir = [&] { return server.Command("record SuoNa 7").find(R"("radioID":"7")") != std::string::npos; };
    // Run and not awaited, because the checks have to look while the other sponsor is still on
    // air.
    LoginRole::instance->Run(LoginRole::instance->GetErrorIEnumerator());
    Driver::Play(1);
    EXPECT_EQ(Scene::Find("Canvas/SuoNa/Text")->Text(), "剑仙冠名大佬 杜甫 已上线");
    EXPECT_TRUE(onAir());
    Driver::Play(110);
    EXPECT_FALSE(onAir());
}

TEST(LoginRole, WhoBlocksTheHornNeitherHearsItNorIsAnnounced) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    Player::current->level = 300;
    Player::current->log->signCount = 30;
    Player::current->xo->suona = false;
    server.Command(R"(record SuoNa 7 {"numberlist":["剑仙-杜甫-7","酒仙-李白-)" + Player::current->id +
                   R"("],"radioID":"7","effectiveTime":"2026-1-5-10-1-0"})");
    // Awaited here, as a player who blocks the horn has no turn to wait for. The record must stay
    // as it was, so he doesn't push out the one on air.
    Await(LoginRole::instance->GetErrorIEnumerator());
    EXPECT_EQ(Scene::Find("Canvas/SuoNa/Text")->Text(), "");
    EXPECT_THAT(server.Command("record SuoNa 7"), HasSubstr(R"("radioID":"7")"));
}

TEST(LoginRole, MaintenanceSavesTheGameAndEndsItAlsoInTheMidstOfSweeps) {
    TestServer server;
    Device device;
    device.StartWithRole("李白");
    // This record tells the games that maintenance has begun.
    server.Command(R"(record SuoNa 7 {"error":true})");
    BeginSweeps("1000");
    LoginRole::instance->Run(LoginRole::instance->GetErrorIEnumerator());
    Driver::Play(3);
    EXPECT_EQ(Scene::Name(), "Start 5");
    Driver::Play(3);
    EXPECT_TRUE(Application::IsQuitting());
    PlayerInfo::ReadGame(true);
    EXPECT_GT(Player::current->Killcount(), 0);
    // The file must hold the kills of the sweeps that were cut short: the same number as in
    // memory, and more than none.
    EXPECT_EQ(Unpack<Player>(PlayerInfo::player)->Killcount(), Player::current->Killcount());
}
