/*
 * Checks what a role gets for a gift code and what a refusal leaves untouched, first on bare rules
 * with a list of one code, then in the running game. Codes builds the list, ParseCDK judges it
 * against the role, the typed text and a given time, and the tests then read the bag, the tips and
 * the role's log. The last two tests go through the window where a code is typed.
 */
#include "shop/GiftCode.h"
#include "engine/Input.h"
#include "shell/TextEntry.h"
#include "shop/GiftCodeEntry.h"
#include "tests/MainScene.h"
#include "tests/Rules.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

// Goods are pairs of item id and count joined by plus signs: 1-20+2-3 is twenty of item 1 and
// three of item 2. The code runs until 31 January 2026, so the time a test passes in decides
// whether it has expired.
CDKList Codes(const std::string& goods, const std::string& owner = CDK::Everybody) {
    CDKList codes;
    CDK& gift = codes.list.emplace_back();
    gift.cdk = "VIP666";
    gift.id = owner;
    gift.cdkValue = goods;
    gift.time = "2026-01-31 23:59";
    return codes;
}

const DateTime Today(2026, 1, 5);
}

class GiftCodeTest : public Rules {
protected:
    GiftCodeTest() {
        PutItem(1, "面包");
        PutItem(2, "牛排");
        Load();
        role->id = "100001";
    }
    double Count(const char* name) { return knapsack.Count(name); }
    // Refers into the role that the base made, so a test must not put another role in its place.
    Knapsack& knapsack = role->bag;
};

TEST_F(GiftCodeTest, GivesItsGoodsOnce) {
    EXPECT_TRUE(ParseCDK(*role, Codes("1-20+2-3"), "VIP666", Today));
    EXPECT_EQ(Count("面包"), 20);
    EXPECT_EQ(Count("牛排"), 3);
    EXPECT_FALSE(ParseCDK(*role, Codes("1-20+2-3"), "VIP666", Today));
    EXPECT_EQ(Count("面包"), 20);
}

TEST_F(GiftCodeTest, IsRefusedWholeAndStaysUnused) {
    struct Case {
        std::string goods, owner, code;
        DateTime now;
    };
    // One fault a row: another owner, another code, 4 February (5 January plus 30 days), a pair
    // without a count, a count that is no number, a pair of three parts, an id of eight digits, no
    // goods. The good pair 1-20 comes first in the broken lists, so goods handed out while still
    // reading would show up in the bag.
    for (const auto& [goods, owner, code, now] :
         std::vector<Case>{{"1-20", "100002", "VIP666", Today},
                           {"1-20", CDK::Everybody, "VIP777", Today},
                           {"1-20", CDK::Everybody, "VIP666", Today + 30 * DateTime::Day},
                           {"1-20+2", CDK::Everybody, "VIP666", Today},
                           {"1-20+2-x", CDK::Everybody, "VIP666", Today},
                           {"1-20-2+2", CDK::Everybody, "VIP666", Today},
                           {"1-20+12345678-1", CDK::Everybody, "VIP666", Today},
                           {"", CDK::Everybody, "VIP666", Today}}) {
        tips.clear();
        EXPECT_FALSE(ParseCDK(*role, Codes(goods, owner), code, now)) << goods;
        EXPECT_EQ(tips.size(), 1U) << goods;
        EXPECT_EQ(Count("面包"), 0);
        EXPECT_TRUE(role->reward2.empty());
    }
}

TEST_F(GiftCodeTest, AnUnknownIdCostsOnlyItsOwnPair) {
    EXPECT_TRUE(ParseCDK(*role, Codes("1-20+9-1+2-3"), "VIP666", Today));
    EXPECT_EQ(Count("面包"), 20);
    EXPECT_EQ(Count("牛排"), 3);
    EXPECT_THAT(tips.back(), HasSubstr("指定物品不存在"));
}

TEST_F(GiftCodeTest, WaitsForRoomInTheBag) {
    // Two kinds of goods need two places, so with one allowed the tip asks for 1 more. The same
    // code works afterwards because the refusal didn't use it up.
    role->log->maxItemBagCount = 1;
    EXPECT_FALSE(ParseCDK(*role, Codes("1-20+2-3"), "VIP666", Today));
    EXPECT_EQ(tips, std::vector<std::string>{"使用该cdk还需要1个背包空间"});
    EXPECT_EQ(Count("面包"), 0);
    role->log->maxItemBagCount = 2;
    EXPECT_TRUE(ParseCDK(*role, Codes("1-20+2-3"), "VIP666", Today));
}

TEST_F(MainScene, CardsOfAGiftCountAtOnceAndASinglePackComesOnce) {
    constexpr auto Pack = "6001339-500+6001496-2+6001398-200+6001362-20+6001812-1";
    NameRole("云中剑客");
    Player& role = *Player::current;
    role.id = "100001";
    EXPECT_FALSE(ParseCDK(role, Codes(Pack, "100002"), "VIP666", Today));
    EXPECT_FALSE(role.log->rm12) << "a refused code doesn't use up the pack";
    EXPECT_TRUE(ParseCDK(role, Codes(Pack, "100001"), "VIP666", Today));
    EXPECT_EQ(Player::current->bag.FindItemById("6001362"), nullptr);
    EXPECT_EQ(role.Vipscore2(), 2000);
    EXPECT_EQ(role.log->vs, 2000);
    EXPECT_EQ(role.log->mcc2, 88);

    // With reward2 emptied, the refusal has to come from the pack itself. A second gift would make
    // 1000 pieces of the 500.
    role.reward2.clear();
    EXPECT_FALSE(ParseCDK(role, Codes(Pack, "100001"), "VIP666", Today));
    EXPECT_EQ(Player::current->bag.FindItemById("6001339")->Count(), 500);
}

TEST_F(MainScene, ACopiedGiftCodeStandsInTheFieldUntilAnotherIsTyped) {
    Application::SetClipboard(std::string(100, 'x'));
    GiftCodeEntry::CDK();
    EXPECT_EQ(TextEntry::Typed(), "");
    Application::SetClipboard("VIP666");
    GiftCodeEntry::CDK();
    EXPECT_EQ(TextEntry::Typed(), "VIP666");
    // Editing selects the text that stands there, so typing replaces it; otherwise the field would
    // read VIP666VIP777.
    Input::Edit(*At("TopPanel/BGClick/InputField").Get<InputField>()); // as a press does
    Input::Type("VIP777");
    EXPECT_EQ(TextEntry::Typed(), "VIP777");
}

TEST_F(MainScene, TheWatchdogOpensAWindowThatNeverCameButNotOneThatWasClosed) {
    NameRole("云中剑客");
    Application::SetClipboard("VIP666");
    Press("Role/State/BGClick/CDK");
    Press("TopPanel/BGClick/Return");
    Frames(200);
    EXPECT_FALSE(TextEntry::IsOpen());

    // Called without the button, so no window is open yet; the watchdog has to open it within the
    // 200 frames.
    GiftCodeEntry::WCDK();
    Frames(200);
    EXPECT_TRUE(TextEntry::IsOpen());
    EXPECT_EQ(Application::Clipboard(), "VIP666");
}
