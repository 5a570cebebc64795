/*
 * Plays the bag, the detail window and the workshop through their buttons in the running main
 * scene. A test puts things into the bag, opens a tab, presses slots and buttons by their path in
 * the scene, and then looks at both what is shown and what the role holds. Changes made behind the
 * panel's back need a frame before they can be seen. Restart reads the saved game again and shows
 * what was really kept.
 */
#include "inventory/BetterPieces.h"
#include "inventory/ItemDetail.h"
#include "inventory/ItemSlot.h"
#include "inventory/KnapsackPanel.h"
#include "model/Batch.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "model/Rewards.h"
#include "tests/MainScene.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>
#include <regex>

using testing::HasSubstr;

namespace {

class BagPanelTest : public MainScene {
protected:
    // Both lists are emptied because slots are pressed by number: what a test adds first must be
    // in slot 0.
    BagPanelTest() {
        NameRole("云中剑客");
        bag.itemList.clear();
        bag.equipmentList.clear();
    }
    // Sets the strength by hand so that rings can be compared: 9 means an attack of 9e6. Level 1
    // lets any role wear it, but is too low for gems to work.
    std::shared_ptr<Equipment> AddRing(float strength) {
        auto ring = Equipment::CreatEquipment(0, 10);
        ring->attack2 = strength * 1e6F;
        ring->level = 1;
        bag.AddEquipment(ring, true);
        return ring;
    }
    // The tab is drawn with the next frame, so one must pass before slots are counted or pressed.
    void Open(KnapsackPanel::Tab tab) {
        KnapsackPanel::instance->OpenKnapsack(tab);
        Frames(1);
    }
    void PressSlot(int slot) { Press("Article/Viewport/Content/KnapsackItem" + std::to_string(slot)); }
    // Slots keep their own state when the whole view is hidden, as on an empty tab; they count as
    // none then.
    int Slots() {
        int shown = 0;
        for (Object* slot : At("Article/Viewport/Content").Children())
            shown += slot->IsShown();
        return At("Article/Viewport").IsShown() ? shown : 0;
    }

    // The bag of the role at the start of the test. After Restart the tests go through
    // Player::current again, as the role has been read anew.
    Knapsack& bag = Player::current->bag;
};

}

TEST_F(BagPanelTest, ShowsAKindPageByPage) {
    int gems = 0;
    for (const Item& item : LoadConfig::instance->library)
        if (item.bigtype == 3 && gems < 28 && ++gems)
            Put(item.nickName, 1);
    Put("面包", 1'234'567);
    Open(KnapsackPanel::GemTab);
    EXPECT_EQ(Slots(), 27);
    // The limit is for all the things in the bag, not for the tab: 28 gems and the bread.
    EXPECT_EQ(At("Article/Max").Text(), "29/500");
    EXPECT_FALSE(At("Article/Up").IsShown());
    Press("Article/Down");
    EXPECT_EQ(Slots(), 1);
    EXPECT_FALSE(At("Article/Down").IsShown());

    // The last one of the last page is gone: the page before it is the last now.
    PressSlot(0);
    EXPECT_TRUE(At("ShowObject").IsShown());
    // Index 27 is the 28th gem, the only one on the second page; the bread comes after it.
    bag.AddItem(bag.itemList[27].get(), false, 1, 0);
    KnapsackPanel::instance->Redraw();
    EXPECT_EQ(Slots(), 27);

    Open(KnapsackPanel::PropTab);
    EXPECT_EQ(Slots(), 1);
    EXPECT_EQ(At("Article/Viewport/Content/KnapsackItem0/Count").Text(), "1234567");
    Open(KnapsackPanel::BookTab);
    EXPECT_EQ(Slots(), 0);
    EXPECT_TRUE(At("Article/Empty").IsShown());
}

TEST_F(BagPanelTest, NoTwoThingsLookAlike) {
    const std::regex amountOrGrade("[0-9]+|七|八|九"); // the same thing, only more of it
    std::map<std::tuple<int, std::string, int>, std::string> seen;
    // Type, mark and quality are what a player can tell things apart by. The first item with a
    // look files its name, and each later one with that look must have the same name. Grades one
    // to six are not cut out, so they must look different.
    for (const Item& item : LoadConfig::instance->library) {
        CellLook look = LookOf(item);
        std::string name = std::regex_replace(item.nickName, amountOrGrade, "");
        auto [other, isNew] = seen.try_emplace({static_cast<int>(item.bigtype), look.mark, look.quality}, name);
        EXPECT_EQ(name, other->second);
    }
}

TEST_F(BagPanelTest, TheStarAddsInTheShopWhateverTheBagLastShowed) {
    Press("DownFunction/Article");
    // On the favourites tab the star removes. That must not carry over to the shop, where it has
    // to add.
    Open(KnapsackPanel::FavouriteTab);
    Press("DownFunction/Shop");
    Frames(1);
    Press("Shop/Viewport/Content/Good0");
    Press("ShowObject/Content/Star");
    EXPECT_EQ(Player::current->mo->hotNick.size(), 1U);
}

TEST_F(BagPanelTest, FavouritesAndLocksStay) {
    Put("面包", 2);
    Open(KnapsackPanel::PropTab);
    PressSlot(0);
    // The second press must neither remove the favourite nor list it twice; only the star on the
    // favourites tab takes it off.
    for (int i = 0; i < 2; i++)
        Press("ShowObject/Content/Star");
    EXPECT_EQ(Player::current->mo->hotNick, std::vector<std::string>{"面包"});
    Press("ShowObject/Content/Lock");
    EXPECT_TRUE(bag.itemList[0]->lockItem);

    Press("DownFunction/Article");
    Open(KnapsackPanel::FavouriteTab);
    EXPECT_EQ(Slots(), 1);
    PressSlot(0);
    Press("ShowObject/Content/Star");
    EXPECT_TRUE(Player::current->mo->hotNick.empty());
}

TEST_F(BagPanelTest, TheButtonsActOnThePieceThatWasPressed) {
    auto worn = AddRing(1);
    // Wearing takes the ring out of the bag list, so slot 0 is the better one from here on.
    bag.Wear(worn);
    auto better = AddRing(9);
    Open(KnapsackPanel::EquipmentTab);
    PressSlot(0);
    // The comparison brings a second piece into the window. Lock, Sell and Use must still go to
    // the one that was pressed.
    Press("ShowObject/Content/Contrast");
    EXPECT_THAT(At("ShowObject/Scroll ViewT1/Viewport/Content/Text").Text(), HasSubstr("(已装备)"));
    Press("ShowObject/Content/Lock");
    EXPECT_TRUE(better->lockItem);
    EXPECT_FALSE(worn->lockItem);
    Press("ShowObject/Content/Sell");
    EXPECT_EQ(bag.equipmentList.size(), 1U) << "locked";
    PressSlot(0);
    Press("ShowObject/Content/Use");
    EXPECT_EQ(Player::current->equipmentlist[0], better);
    EXPECT_FALSE(At("ShowObject").IsShown());

    // The ring taken off has come back into the bag as its only piece, and isn't locked.
    PressSlot(0);
    Press("ShowObject/Content/Sell");
    EXPECT_EQ(Slots(), 0);
}

TEST_F(BagPanelTest, APieceThatWasClearedWhileItWasShownIsNotPaidAgain) {
    auto ring = AddRing(1);
    Open(KnapsackPanel::EquipmentTab);
    PressSlot(0);
    // Clears the ring while the window still holds it. Gold is read after this, so any further
    // payment shows.
    ASSERT_TRUE(Equipment::Recovery(ring, false, false));
    double gold = Player::current->Gold();
    Press("ShowObject/Content/Sell");
    EXPECT_EQ(Player::current->Gold(), gold);
}

TEST_F(BagPanelTest, TheOpenBagFollowsWhatTheFightsBehindItDo) {
    auto ring = AddRing(1);
    Press("DownFunction/Article");
    Frames(1);
    AddRing(2);
    Frames(1);
    // No redraw is asked for here: the panel has to notice the new ring by itself within a frame.
    EXPECT_EQ(Slots(), 2);
    ItemDetail::instance->ShowEquipment(ring, ItemState::Knapsack);
    Equipment::Recovery(ring, false, false);
    Frames(1);
    EXPECT_EQ(Slots(), 1);
    EXPECT_FALSE(At("ShowObject").IsShown());
}

TEST_F(BagPanelTest, AStoredPieceForNoPlaceCanStillBeLookedAt) {
    auto piece = Equipment::CreatEquipment(Equipment::Ring, 10);
    // Far beyond the last place on the body, so there is nothing worn to compare it with and the
    // button must be off.
    piece->madeType = 1e9;
    ItemDetail::instance->ShowEquipment(piece, ItemState::Knapsack);
    EXPECT_FALSE(ItemDetail::instance->node.At("Content/Contrast").Get<Button>()->IsInteractable());
}

TEST_F(BagPanelTest, ALockIsSavedAtOnce) {
    AddRing(1);
    Open(KnapsackPanel::EquipmentTab);
    PressSlot(0);
    Press("ShowObject/Content/Lock");
    // The test doesn't save by itself: the lock survives only if pressing it has saved the game.
    Restart();
    EXPECT_TRUE(Player::current->bag.equipmentList.at(0)->lockItem);
}

TEST_F(BagPanelTest, WhatAFullBagThrowsAwayIsLoggedEvenInABatch) {
    Player::current->log->maxBagCount = 1;
    {
        SilentBatch silent;
        for (int i = 0; i < 3; i++)
            AddRing(1)->lockItem = true;
    }
    EXPECT_THAT(At("Fight/BigLog/Viewport/Content").Text(), HasSubstr("<color=red>背包已满，只好丢弃了"));
}

TEST_F(BagPanelTest, ThePieceShownClosesWithTheRolesPage) {
    Press("DownFunction/Role");
    Frames(1);
    ItemDetail::instance->ShowEquipment(AddRing(1), ItemState::OnBody);
    Press("UpFunction/FunctionBar_Role/Button (2)");
    EXPECT_FALSE(At("ShowObject").IsShown());
}

TEST_F(BagPanelTest, AResetCardTakesOnlyTodayBack) {
    Player::current->level = 100;
    auto& days = Player::current->log->signlist;
    // A copy, since the insertion below can move the list's strings.
    std::string first = days.front();
    days.insert(days.end(), {"2023-11-15", "2023-11-16"}); // the clock has gone back
    Put("签到重置卡", 3);
    KnapsackPanel::instance->UseItem(*bag.itemList[0], 1);
    // The first card takes out the 15th, which is today; the 16th lies ahead and stays. The second
    // card finds nothing to take back and must not be used up: 3 - 1 = 2.
    KnapsackPanel::instance->UseItem(*bag.itemList[0], 1);
    EXPECT_THAT(days, testing::ElementsAre(first, "2023-11-16"));
    EXPECT_EQ(bag.Count("签到重置卡"), 2);
}

TEST_F(BagPanelTest, OneKeyWearsWhatIsBetter) {
    AddRing(5);
    AddRing(7);
    // The best ring is neither the first nor the last in the bag, so it must be found by its
    // strength.
    auto best = AddRing(9);
    AddRing(8);
    Open(KnapsackPanel::EquipmentTab);
    Press("Article/Orderby/ShopItem (4)");
    Press("Article/Orderby/ShopItem (6)");
    EXPECT_EQ(Player::current->equipmentlist[0], best);
    EXPECT_EQ(Player::current->log->orderbyarticle, 6);
}

TEST_F(BagPanelTest, TheGemsOfASlotMakeNoPieceTheBetterOne) {
    Player& role = *Player::current;
    auto worse = AddRing(5), better = AddRing(7);
    bag.Wear(worse);
    SetIntoHole(role.HoleList(Equipment::Ring)[0], *GetItem("一级攻击宝石", ByName));
    // The gem belongs to the slot and serves whichever ring is in it. Counted for the worn ring
    // alone, its 1e9 would beat the 7e6 of the better one.
    role.HoleList(Equipment::Ring)[0].hole1 = 1e9F;
    ItemDetail::instance->ShowEquipment(worse, ItemState::OnBody);
    Open(KnapsackPanel::EquipmentTab);
    // The second press must not swap the weaker ring back in.
    for (int press = 0; press < 2; press++) {
        Press("Article/Orderby/ShopItem (6)");
        EXPECT_EQ(role.equipmentlist[0], better);
        EXPECT_FALSE(BeatsWorn(role, *worse));
    }
}

TEST_F(BagPanelTest, ABlessedPieceIsOnlyTakenOffForAStrongerOne) {
    auto blessed = AddRing(5), weaker = AddRing(7), stronger = AddRing(9);
    blessed->nickName += "の";
    // 5e6 and 61 % more are about 8e6, which lies between the two other rings.
    blessed->SetOrgan(2); // 61 % more
    bag.Wear(blessed);
    EXPECT_FALSE(BeatsWorn(*Player::current, *weaker));
    EXPECT_TRUE(BeatsWorn(*Player::current, *stronger));
}

TEST_F(BagPanelTest, AWholeDivineSetGivesWayToWhatRaisesThePower) {
    Player& role = *Player::current;
    auto divine = AddRing(5);
    divine->nickName += "の";
    // Level 30 lets the gem work in the divine ring, which the level 1 rings from AddRing don't.
    divine->level = role.level = 30;
    bag.Wear(divine);
    // Fills the other main places with copies of their own, so that changing one piece leaves the
    // rest alone.
    for (int place = Equipment::Ring + 1; place < Equipment::Fashion; place++)
        role.equipmentlist[place] = std::make_shared<Equipment>(*divine);
    SetIntoHole(role.HoleList(Equipment::Ring)[0], *GetItem("一级攻击宝石", ByName));
    role.HoleList(Equipment::Ring)[0].hole1 = 2e6F;
    role.CalculateBaseAttribute();
    float whole = role.ce2;

    // 6e6 beats the 5e6 of the divine ring alone, so BeatsWorn says yes. But the swap would also
    // silence the gem's 2e6 and break the set.
    auto tooLowForTheGem = AddRing(6);
    ASSERT_TRUE(BeatsWorn(role, *tooLowForTheGem));
    Open(KnapsackPanel::EquipmentTab);
    Press("Article/Orderby/ShopItem (6)");
    EXPECT_EQ(role.equipmentlist[Equipment::Ring], divine);
    // Exactly equal: if the ring was tried on, everything must have been put back.
    EXPECT_EQ(role.ce2, whole);

    // 9e6 is more than the 7e6 of the divine ring and its gem together, so here the whole power
    // rises.
    auto stronger = AddRing(9);
    Press("Article/Orderby/ShopItem (6)");
    EXPECT_EQ(role.equipmentlist[Equipment::Ring], stronger);
    EXPECT_GT(role.ce2, whole);
}

TEST_F(BagPanelTest, TheBagOfARestartedGameIsTheSame) {
    Put("面包", 7);
    auto ring = AddRing(3);
    // Differs from the usual 500, so a value that wasn't saved would show.
    Player::current->log->maxItemBagCount = 505;
    Game().SaveGame(false);
    Restart();
    Knapsack& read = Player::current->bag;
    ASSERT_EQ(read.itemList.size() + read.equipmentList.size(), 2U);
    EXPECT_EQ(read.itemList[0]->Count(), 7);
    EXPECT_EQ(read.equipmentList[0]->nickName, ring->nickName);
    EXPECT_EQ(Player::current->log->maxItemBagCount, 505);
}

TEST_F(BagPanelTest, TheWorkshopClearsWhatIsChosenThere) {
    for (int stars : {1, 3, 4}) {
        auto ring = AddRing(1);
        ring->GetQualityName(stars);
        ring->quality = 100;
        ring->intensifyLV = 10;
    }
    Put("一级攻击宝石", 2);
    Put("三级攻击宝石", 1);
    Game().SelectDownFuction("Other");
    Frames(1);
    auto& stars = *At("Other/Make/ClearEquipment/Dropdown").Get<Dropdown>();
    EXPECT_EQ(stars.Index(), 1);
    // Choosing index 2 clears pieces of up to three stars: those with 1 and 3 go, the one with 4
    // stays. The choice is also kept in the role's log.
    stars.Set(2);
    EXPECT_EQ(Player::current->log->clearEquipment, 2);
    Player::current->speGold = 2;
    Press("Other/Make/ClearEquipment");
    ASSERT_EQ(bag.equipmentList.size(), 1U);
    EXPECT_EQ(bag.equipmentList[0]->Stars(), 4);
    EXPECT_EQ(Dialog(), "共卖掉2件装备\n获得金币4.0万\n获得" + RewardsText({{"强化石", 14}}));
    // First grade gems go whatever their number, third grade ones stay.
    Press("Other/Make/ClearGemstone");
    EXPECT_EQ(bag.Count("一级攻击宝石"), 0);
    EXPECT_EQ(bag.Count("三级攻击宝石"), 1);
}
