#include "Guild.h"
#include "Chores.h"
#include "guild/BossRewards.h"
#include "guild/BossRounds.h"
#include "guild/Bosses.h"
#include "guild/Buildings.h"
#include "guild/Donations.h"
#include "guild/GangGoods.h"
#include "guild/Posts.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include <algorithm>
#include <utility>

namespace {

// The buildings that he wants. He raises others only to make room in the treasury.
constexpr std::string_view Favourites[] = {"Gold", "Exp", "Money", "Attack", "Defence", "HP", "FinalValue", "Level"};
constexpr std::string_view Goods[] = {"心法直升卷", "副本重置卡", "秘境刷新卡", "BOSS刷新卡", "鱼香肉丝",
                                      "青椒肉丝",   "咖喱饭",     "天罚残页",   "六星龙珠"};

// The highest boss that he beats alone within its five days. After that 神罚 kills it, and it counts only as much as
// the best that he has beaten before. A much lower one often falls before he has earned a reward, and the first two
// always do.
int HighestBeatableBoss(const Player& role) {
    constexpr double attacks = 300;
    constexpr int lowestLasting = 3;
    int level = lowestLasting;
    while (level < HighestBoss && BossLife(level + 1) <= attacks * role.attack2 * DamageScale(level + 1))
        level++;
    return level;
}

}

void Guild::Visit() {
    if (!Join())
        return;
    FightTheBoss();
    simulation.diary.BookPurses();
    MakeRoom();
    Donate();
    Build();
    simulation.diary.BookPurses();
    simulation.gang = {
        .gangNickname = gang.gangNickname, .gangBuild = gang.gangBuild, .master = true, .copyLV = gang.copyLV};
    role.CalculateBaseAttribute();
}

bool Guild::Join() {
    if (gang.Member(role.id))
        return true;
    if (role.level < gates::Guild || ServerTime() < GuildsOpenAt(role, ServerTime()))
        return false;
    gang.gangNumberList.emplace_back().id = role.id;
    gang.mIndex = 0;
    AddMaster(gang, {role.id}, ServerTime());
    NumPepole(gang);
    simulation.diary.NoteOpening("帮派");
    Shop(); // to see what his first fight will be good for
    return true;
}

void Guild::FightTheBoss() {
    OpenBoss(gang, HighestBeatableBoss(role), role.id, ServerTime());
    if (FightBossRefusal(gang, role, ServerTime()).empty())
        FightBoss(gang, role, ServerTime(), Random::Dice(), false).Settle(role);

    BossReward reward = BossRewardOf(gang, role);
    reward.NoteRounds(role);
    if (!reward.refusal.empty())
        return;
    reward.Credit(gang, role.id);
    reward.Pay(role);
    bill = 0;
    simulation.diary.NoteOpening("帮派BOSS");
}

// The treasury holds only a hundred 兆 more than the guild's next level costs, but an immortal's smallest donation is
// thirty times that much. When it doesn't fit, he first spends enough on other buildings for it to just fill the
// treasury.
void Guild::MakeRoom() {
    const double smallest = DonationSteps().front().For(role).Gold();
    const Building& hall = *std::ranges::find_if(Buildings(), &Building::IsTheGuild);
    while (chores::IsImmortal(role) && gang.gangGoldCurrent + smallest > gang.gangGoldMax) {
        double spare = gang.gangGoldCurrent + smallest - hall.UpgradeGold(gang);
        auto use = [&](const Building& one) {
            double price = one.UpgradeGold(gang);
            return one.IsAtGuildLevel(gang) ? -INFINITY : price <= spare ? price : -price;
        };
        if (!Upgrade(gang, *std::ranges::max_element(Buildings(), {}, use), role.id).empty())
            return;
    }
}

// Makes the largest donation that half of his gold pays for, or else the smallest, even with all of it.
void Guild::Donate() {
    Donation donation = DonationSteps().front().For(role);
    simulation.diary.NoteSavingGoal(Purse::Gold, donation.Gold());
    for (const DonationStep& step : DonationSteps())
        if (Donation larger = step.For(role);
            step.Refusal(role).empty() && larger.Gold() < role.Gold() / 2 && DonateRefusal(role, gang, larger).empty())
            donation = larger;
    if (!DonateTodayRefusal(role).empty() || !CreditDonation(gang, role, donation, ServerTime()).empty())
        return;
    ReDuceGOld(role, donation);
    simulation.diary.NoteOpening("帮派捐献");
    if (donation.units >= DonationSteps().back().usual)
        simulation.diary.NoteOpening("帮派最大捐献");
}

void Guild::Build() {
    for (bool built = true; std::exchange(built, false);)
        for (std::string_view favourite : Favourites) {
            const Building& building = *std::ranges::find(Buildings(), favourite, &Building::button);
            std::string refusal = Upgrade(gang, building, role.id);
            if (refusal == TreasuryShort && !building.IsAtGuildLevel(gang))
                return;
            built |= refusal.empty();
            simulation.diary.NoteOpening("帮派建筑");
        }
}

// Buys goods, and notes as a saving goal what he has spent since the shop was last restocked. Only a boss's reward
// restocks it, and that can fail to come.
void Guild::Shop() {
    if (!gang.Member(role.id) || !HoardingRefusal(role).empty())
        return;
    double before = Balance(role, Purse::Contribution);
    BuyGoods();
    bill += before - Balance(role, Purse::Contribution);
    simulation.diary.NoteSavingGoal(Purse::Contribution, bill);
}

// Buys first what the next breakthrough lacks.
void Guild::BuyGoods() {
    ShopTerms terms(gang);
    for (const GangGood& good : GangGoods())
        while (simulation.Spare(good.item) < 0 && terms.Buy(good, 1, role))
            ;
    for (std::string_view item : Goods) {
        const GangGood& good = *std::ranges::find(GangGoods(), item, &GangGood::item);
        if (item == Goods[0])
            simulation.diary.NoteSavingGoal(Purse::Contribution, terms.Price(good, 1));
        while (terms.Buy(good, 1, role))
            simulation.diary.NoteOpening("帮派商店");
    }
    const GangGood& seal = *std::ranges::find(GangGoods(), std::string_view("传帮玉玺"), &GangGood::item);
    while (role.level >= gates::ImmortalRealm && terms.Buy(seal, 1, role)) // the last doors take hundreds
        ;
}
