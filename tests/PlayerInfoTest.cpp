#include "persistence/PlayerInfo.h"
#include "tests/Home.h"
#include <fstream>
#include <gtest/gtest.h>

namespace fs = std::filesystem;

namespace {

class SaveFile : public testing::Test {
protected:
    SaveFile() { PlayerInfo::GetFilepath("data2.xml"); }
    ~SaveFile() override { PlayerInfo::Reset(); }

    void Write(const std::string& text) { std::ofstream(PlayerInfo::filepath, std::ios::binary) << text; }
    static std::string Read(const fs::path& path) {
        std::ifstream in(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }
    std::string Texts() {
        PlayerInfo::Reset();
        PlayerInfo::ReadGame(true);
        return PlayerInfo::player + "|" + PlayerInfo::equipment + "|" + PlayerInfo::bag;
    }

    Home home;
};

}

TEST_F(SaveFile, HoldsTheThreeTexts) {
    EXPECT_TRUE(PlayerInfo::SaveGame("role", "gear", "bag"));
    EXPECT_EQ(Texts(), "role|gear|bag");
}

TEST_F(SaveFile, IsReadAndRewrittenByItsAttributesAlone) {
    Write(R"(<PLAYER><old id="2"><a Player="1">no</a></old><m id="1"><x Bag="3">b</x><y Player="1">r</y>)"
          R"(<z Equipment="2">e</z><kept/></m></PLAYER>)");
    EXPECT_EQ(Texts(), "r|e|b");
    EXPECT_TRUE(PlayerInfo::SaveGame("R", "E", "B"));
    EXPECT_EQ(Texts(), "R|E|B");
    EXPECT_NE(Read(PlayerInfo::filepath).find("<kept"), std::string::npos);
}

TEST_F(SaveFile, ThatCantBeReadIsSetAside) {
    PlayerInfo::SaveGame(std::string(5000, 'r'), "gear", "bag");
    std::string half = Read(PlayerInfo::filepath).substr(0, 2500);
    std::string noise;
    for (unsigned i = 0, x = 1; i < 1'000'000; i++)
        noise += static_cast<char>((x = x * 1103515245 + 12345) >> 16);
    int number = 0;
    for (const std::string& damaged : {half, noise, std::string("<html><body/></html>"), std::string()}) {
        Write(damaged);
        EXPECT_EQ(Texts(), "||");
        EXPECT_FALSE(fs::exists(PlayerInfo::filepath));
        EXPECT_EQ(Read(home.path / ("data2.unreadable-" + std::to_string(++number) + ".xml")), damaged);
        EXPECT_TRUE(PlayerInfo::SaveGame("new", "", ""));
        EXPECT_EQ(Texts(), "new||");
    }
}

TEST_F(SaveFile, StaysAsItWasWhenTheNewOneCantBeWritten) {
    PlayerInfo::SaveGame("role", "gear", "bag");
    fs::create_directories(PlayerInfo::filepath + ".new/full");
    EXPECT_FALSE(PlayerInfo::SaveGame("later", "", ""));
    EXPECT_EQ(Texts(), "role|gear|bag");
}
