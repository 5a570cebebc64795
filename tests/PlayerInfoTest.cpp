/*
 * Saves a game as three texts, role, equipment and bag, then damages, blocks or interrupts the
 * file and checks what can still be read. Most tests write a save, alter its bytes on disk and
 * load it again through Texts, which clears the memory first. Reading leaves a damaged file where
 * it is and notes the damage; the next save that succeeds puts it aside under a numbered name. A
 * new save is written beside the old one with the ending .new, so a folder of that name makes
 * saving fail.
 */
#include "persistence/PlayerInfo.h"
#include "engine/Log.h"
#include "persistence/EncryptionCode.h"
#include "tests/Home.h"
#include <chrono>
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using testing::HasSubstr;

namespace fs = std::filesystem;

namespace {

// PlayerInfo keeps its state in static members shared by all tests, so the destructor clears the
// texts and the set-aside name. Otherwise one test's damage would show up in the next.
class SaveFile : public testing::Test {
protected:
    SaveFile() { PlayerInfo::GetFilepath("data2.xml"); }
    ~SaveFile() override {
        PlayerInfo::Reset();
        PlayerInfo::setAsideName.clear();
    }

    // The temporary stream closes at the end of the statement, so the bytes are written out before
    // a test reads them.
    void Write(const std::string& text) { std::ofstream(PlayerInfo::filepath, std::ios::binary) << text; }
    static std::string Read(const fs::path& path) { return Files::Read(path).value(); }
    // Reset comes first so that the result stems from the file and not from what the last save
    // left in memory.
    std::string Texts() {
        PlayerInfo::Reset();
        PlayerInfo::ReadGame(true);
        return PlayerInfo::player + "|" + PlayerInfo::equipment + "|" + PlayerInfo::bag;
    }
    // A packed role that contains the hashes of its lists, as every saved one does.
    static std::string Role(const std::string& name, const std::string& gear, const std::string& bag) {
        // The hashes are taken over the lists exactly as passed in, packed or empty. A test has to
        // save the same strings beside the role, or the list counts as foreign and is dropped.
        return EncryptionCode::CompressString(R"({"name":")" + name + R"(","bag":")" + EncryptionCode::GetMD5(bag) +
                                              R"(","eqi":")" + EncryptionCode::GetMD5(gear) + "\"}");
    }

    Home home;
};

}

TEST_F(SaveFile, HoldsTheThreeTexts) {
    EXPECT_TRUE(PlayerInfo::SaveGame("role", "gear", "bag"));
    EXPECT_EQ(Texts(), "role|gear|bag");
}

TEST_F(SaveFile, IsReadAndRewrittenByItsAttributesAlone) {
    // The element names are arbitrary and the mission with id 2 holds a decoy. What counts is the
    // Player, Equipment or Bag attribute below id 1, and unknown elements must survive a rewrite.
    Write(R"(<PLAYER><old id="2"><a Player="1">no</a></old><m id="1"><x Bag="3">b</x><y Player="1">r</y>)"
          R"(<z Equipment="2">e</z><kept/></m></PLAYER>)");
    EXPECT_EQ(Texts(), "r|e|b");
    EXPECT_TRUE(PlayerInfo::SaveGame("R", "E", "B"));
    EXPECT_EQ(Texts(), "R|E|B");
    EXPECT_THAT(Read(PlayerInfo::filepath), HasSubstr("<kept"));
}

TEST_F(SaveFile, ThatCantBeReadIsSetAside) {
    PlayerInfo::SaveGame(std::string(5000, 'r'), "gear", "bag");
    std::string half = Read(PlayerInfo::filepath).substr(0, 2500);
    std::string noise;
    // A fixed generator, so the noise is the same in every run; the unsigned multiplication wraps
    // round by definition.
    for (unsigned i = 0, x = 1; i < 1'000'000; i++)
        noise += static_cast<char>((x = x * 1103515245 + 12345) >> 16);
    int number = 0;
    std::string gear = EncryptionCode::CompressString("gear#");
    for (const std::string& role : {Role("role", gear, ""), std::string()}) {
        // The bag is just the beginning of a packed list and can't be unpacked. With a readable
        // role the other two texts are kept; without one nothing is.
        PlayerInfo::SaveGame(role, gear, gear.substr(0, 12));
        EXPECT_EQ(Texts(), role.empty() ? "||" : role + "|" + gear + "|");
        EXPECT_TRUE(PlayerInfo::SaveGame("new", "", ""));
        EXPECT_EQ(PlayerInfo::setAsideName, "data2.unreadable-" + std::to_string(++number) + ".xml");
    }
    for (const std::string& damaged : {half, noise, std::string("<html><body/></html>"), std::string()}) {
        Write(damaged);
        EXPECT_EQ(Texts(), "||");
        // Loading must not alter or move the file. That waits for the next save, as this may be
        // the player's only copy.
        EXPECT_EQ(Read(PlayerInfo::filepath), damaged) << "the game may end before it saves";
        EXPECT_TRUE(PlayerInfo::SaveGame("new", "", ""));
        EXPECT_EQ(Read(home.path / ("data2.unreadable-" + std::to_string(++number) + ".xml")), damaged);
        EXPECT_EQ(Texts(), "new||");
    }
}

TEST_F(SaveFile, WithAnyOneBitFlippedIsReadWholeOrSetAside) {
    auto packed = EncryptionCode::CompressString;
    PlayerInfo::SaveGame(packed("role"), packed("gear"), packed("bag"));
    const std::string whole = Read(PlayerInfo::filepath);
    for (std::size_t bit = 0; bit < 8 * whole.size(); bit++) {
        std::string damaged = whole;
        // Flips a single bit: number 10 is in byte 1 under the mask 1 << 2. The remainder binds
        // tighter than the shift.
        damaged[bit / 8] ^= static_cast<char>(1 << bit % 8);
        Write(damaged);
        Texts();
        if (PlayerInfo::damaged)
            continue;
        // A flip that goes unreported must have left all three texts intact; a wrong text without
        // the damage flag is the failure sought here.
        ASSERT_EQ(UnpackText(PlayerInfo::player), "role") << damaged;
        ASSERT_EQ(UnpackText(PlayerInfo::equipment), "gear") << damaged;
        ASSERT_EQ(UnpackText(PlayerInfo::bag), "bag") << damaged;
    }
}

TEST_F(SaveFile, StaysAsItWasWhenTheNewOneCantBeWritten) {
    PlayerInfo::SaveGame("role", "gear", "bag");
    // A folder with something in it can be neither opened for writing nor replaced by a file, so
    // the save stops before it reaches the old one.
    fs::create_directories(PlayerInfo::filepath + ".new/full");
    EXPECT_FALSE(PlayerInfo::SaveGame("later", "", ""));
    EXPECT_EQ(Texts(), "role|gear|bag");
    EXPECT_EQ(Log::TakeErrors().size(), 1U);
}

TEST_F(SaveFile, ThatEndsTooSoonGivesWhatItHoldsAlsoAfterASaveThatFoundNoRoom) {
    std::string gear = EncryptionCode::CompressString("gear#"), bag = EncryptionCode::CompressString("bag#");
    std::string role = Role("role", gear, bag);
    PlayerInfo::SaveGame(role, gear, bag);
    std::string cut = Read(PlayerInfo::filepath);
    // Cuts 20 characters into the packed bag, so role and equipment before it are complete.
    cut.resize(cut.rfind(bag) + 20);
    Write(cut);
    fs::create_directories(PlayerInfo::filepath + ".new/full");
    // Two starts without a successful save must settle on the same set-aside name, or copies would
    // pile up with each start.
    for (int start = 0; start < 2; start++) {
        EXPECT_EQ(Texts(), role + "|" + gear + "|");
        EXPECT_FALSE(PlayerInfo::SaveGame("later", "", ""));
        EXPECT_EQ(PlayerInfo::setAsideName, "data2.unreadable-1.xml");
    }
    Log::TakeErrors();
    fs::remove_all(PlayerInfo::filepath + ".new");
    EXPECT_TRUE(PlayerInfo::SaveGame("later", "", ""));
    EXPECT_EQ(Read(home.path / "data2.unreadable-1.xml"), cut);
}

TEST_F(SaveFile, ThatLostASectorGivesWhatIsWholeAndOfOneSave) {
    auto packed = EncryptionCode::CompressString;
    std::string gear = packed("gear, gear and more gear#"), bag = packed("a bag#"), role = Role("later", gear, bag);
    PlayerInfo::SaveGame(Role("", packed("#"), packed("old#")), packed("#"), packed("old#"));
    const std::string earlier = Read(PlayerInfo::filepath);
    PlayerInfo::SaveGame(role, gear, bag);
    const std::string whole = Read(PlayerInfo::filepath);
    struct Case {
        std::string lost, found, texts;
    };
    // Zeros stand for an emptied sector, pieces of the earlier file for one that kept old
    // contents. An older list must not be mixed in, since its hash isn't the one in the role.
    // Without the role there is nothing to check the lists against, so all three are dropped;
    // damage to the tags alone loses no text.
    for (const auto& [lost, found, texts] : std::vector<Case>{
             {gear.substr(20, 9), std::string(9, '\0'), role + "||" + bag},
             {gear.substr(20, 9), earlier.substr(earlier.find("</contents>")), role + "||" + bag},
             {bag.substr(20, 9), earlier, role + "|" + gear + "|"},
             {role.substr(20, 9), std::string(9, '\0'), "||"},
             {R"(contents><mission Player="1")", std::string(28, '\0'), role + "|" + gear + "|" + bag},
             {"</contents>", std::string(11, '\0'), role + "|" + gear + "|" + bag},
             {"id=", "ie=", role + "|" + gear + "|" + bag},
             {"Bag", "bag", role + "|" + gear + "|" + bag},
         }) {
        std::string damaged = whole;
        // The replaced part has to occur in the file, since replace throws on a position that
        // wasn't found.
        damaged.replace(damaged.find(lost), lost.size(), found);
        Write(damaged);
        EXPECT_EQ(Texts(), texts) << damaged;
        EXPECT_TRUE(PlayerInfo::damaged);
    }
}

// A server's copy becomes the save file, and the server may be anybody's.
TEST_F(SaveFile, OfNothingButBeginningsIsReadAtOnce) {
    // 1.1 million characters with 100,000 places where a packed text seems to begin. Reading on
    // from each of them to the end would take time growing with the square of the length.
    std::string beginnings;
    for (int i = 0; i < 100'000; i++)
        beginnings += "H4sIAAAAAAA";
    std::string bag = EncryptionCode::CompressString("bag#"), role = Role("role", "", bag);
    PlayerInfo::SaveGame(role, beginnings, bag);
    auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(Texts(), role + "||" + bag);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}

TEST_F(SaveFile, ThatCantHaveASecondNameStaysUntilTheNewOneIsWhole) {
    fs::create_directory(PlayerInfo::filepath); // a folder can't have a second name, nor can files on a memory stick
    fs::create_directories(PlayerInfo::filepath + ".new/full");
    for (int start = 0; start < 2; start++) {
        // The folder stands in for a damaged save that can't be linked to a second name. As long
        // as saving fails it must stay in its place, or a failed save would leave nothing there.
        PlayerInfo::ReadGame(true);
        EXPECT_FALSE(PlayerInfo::SaveGame("later", "", ""));
        EXPECT_TRUE(fs::is_directory(PlayerInfo::filepath));
    }
    Log::TakeErrors();
    fs::remove_all(PlayerInfo::filepath + ".new");
    EXPECT_TRUE(PlayerInfo::SaveGame("later", "", ""));
    EXPECT_EQ(Texts(), "later||");
    // With the damaged one cleared away, a further save must not set aside the good file that has
    // taken its place.
    EXPECT_TRUE(fs::remove(home.path / PlayerInfo::setAsideName));
    EXPECT_TRUE(PlayerInfo::SaveGame("later", "", ""));
    EXPECT_FALSE(fs::exists(home.path / PlayerInfo::setAsideName)) << "it would take the damaged one's place";
}

// A game is killed again and again while it does nothing but save.
TEST_F(SaveFile, IsWholeWheneverTheGameIsKilled) {
    for (int round = 0; round < 30; round++) {
        pid_t game = fork();
        // The child never leaves this loop, so it can't go on to run the tests itself. The three
        // texts of a save share one letter, which exposes a mixture of two saves.
        if (game == 0)
            for (char next = 'a';; next = next == 'z' ? 'a' : static_cast<char>(next + 1))
                PlayerInfo::SaveGame(std::string(200'000, next), std::string(100'000, next), std::string(1, next));
        while (!fs::exists(PlayerInfo::filepath))
            std::this_thread::yield();
        // Up to about 4 milliseconds in steps of 137 microseconds, so that the kill falls into
        // different moments of a save.
        std::this_thread::sleep_for(std::chrono::microseconds(137 * round));
        kill(game, SIGKILL);
        // Waits until the child is really gone, so that nothing writes to the file while it is
        // read.
        waitpid(game, nullptr, 0);

        Texts();
        ASSERT_FALSE(PlayerInfo::damaged);
        // Must hold before the checks below take the first letter of the bag as the one expected
        // in the other texts.
        ASSERT_EQ(PlayerInfo::bag.size(), 1U);
        ASSERT_TRUE(PlayerInfo::player == std::string(200'000, PlayerInfo::bag[0]));
        ASSERT_TRUE(PlayerInfo::equipment == std::string(100'000, PlayerInfo::bag[0]));
    }
}
