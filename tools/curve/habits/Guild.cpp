#include "Guild.h"
#include "Chores.h"
#include "engine/Numbers.h"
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

// The others he raises only to make room in the treasury.
constexpr std::string_view Favourites[] = {"Gold", "Exp", "Money", "Attack", "Defence", "HP", "FinalValue", "Level"};
constexpr std::string_view Goods[] = {"心法直升卷", "副本重置卡", "秘境刷新卡", "BOSS刷新卡", "鱼香肉丝",
                                      "青椒肉丝",   "咖喱饭",     "天罚残页",   "六星龙珠"};

// The highest that he beats alone within its five days; 神罚 would count a higher one as the best he has beaten before.
// A lower one too often falls before it owes him a reward, as the first two do to strikes that anybody deals.
int BeatableBoss(const Player& role) {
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
    life.diary.Count();
    MakeRoom();
    Donate();
    Build();
    life.diary.Count();
    life.gang = {.gangNickname = gang.gangNickname, .gangBuild = gang.gangBuild, .master = true, .copyLV = gang.copyLV};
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
    life.diary.Opens("帮派");
    Shop(); // to see what his first fight will be good for
    return true;
}

void Guild::FightTheBoss() {
    OpenBoss(gang, BeatableBoss(role), role.id, ServerTime());
    if (MayFightBoss(gang, role, ServerTime()).empty())
        FightBoss(gang, role, ServerTime(), Random::Dice(), false).Settle(role);

    BossReward reward = BossRewardOf(gang, role);
    reward.NoteRounds(role);
    if (!reward.refusal.empty())
        return;
    reward.Credit(gang, role.id);
    reward.Pay(role);
    bill = 0;
    life.diary.Opens("帮派BOSS");
}

// The treasury holds only a hundred 兆 more than the guild's next level costs, and an immortal's smallest donation is
// thirty times that. When it fits no more, he spends on other buildings so much that it just fills the treasury.
void Guild::MakeRoom() {
    const double smallest = DonationSteps().front().For(role).Gold();
    const Building& hall = *std::ranges::find_if(Buildings(), &Building::IsTheGuild);
    while (chores::IsImmortal(role) && gang.gangGoldCurrent + smallest > gang.gangGoldMax) {
        double spare = gang.gangGoldCurrent + smallest - hall.UpgradeGold(gang);
        auto use = [&](const Building& one) {
            double price = one.UpgradeGold(gang);
            return one.AtGuildLevel(gang) ? -INFINITY : price <= spare ? price : -price;
        };
        if (!Upgrade(gang, *std::ranges::max_element(Buildings(), {}, use), role.id).empty())
            return;
    }
}

// The largest donation that half of his gold pays for, or the smallest with all of it.
void Guild::Donate() {
    Donation donation = DonationSteps().front().For(role);
    life.diary.SavesFor(Purse::Gold, donation.Gold());
    for (const DonationStep& step : DonationSteps())
        if (Donation larger = step.For(role);
            step.Lock(role).empty() && larger.Gold() < role.Gold() / 2 && MayDonate(role, gang, larger).empty())
            donation = larger;
    if (!MayDonateToday(role).empty() || !CreditDonation(gang, role, donation, ServerTime()).empty())
        return;
    ReDuceGOld(role, donation);
    life.diary.Opens("帮派捐献");
    if (donation.units >= DonationSteps().back().usual)
        life.diary.Opens("帮派最大捐献");
}

void Guild::Build() {
    for (bool built = true; std::exchange(built, false);)
        for (std::string_view favourite : Favourites) {
            const Building& building = *std::ranges::find(Buildings(), favourite, &Building::button);
            std::string refusal = Upgrade(gang, building, role.id);
            if (refusal == TreasuryShort && !building.AtGuildLevel(gang))
                return;
            built |= refusal.empty();
            life.diary.Opens("帮派建筑");
        }
}

// Only a boss's reward fills the shop again, and one that falls too early brings none: until then he keeps what the
// last filling cost him.
void Guild::Shop() {
    if (!gang.Member(role.id) || !Hoarded(role).empty())
        return;
    double before = Balance(role, Purse::Contribution);
    BuyGoods();
    bill += before - Balance(role, Purse::Contribution);
    life.diary.SavesFor(Purse::Contribution, bill);
}

// First what the next breakthrough lacks.
void Guild::BuyGoods() {
    ShopTerms terms(gang);
    for (const GangGood& good : GangGoods())
        while (life.Spare(good.item) < 0 && terms.Buy(good, 1, role))
            ;
    for (std::string_view item : Goods) {
        const GangGood& good = *std::ranges::find(GangGoods(), item, &GangGood::item);
        if (item == Goods[0])
            life.diary.SavesFor(Purse::Contribution, terms.Price(good, 1));
        while (terms.Buy(good, 1, role))
            life.diary.Opens("帮派商店");
    }
    const GangGood& seal = *std::ranges::find(GangGoods(), std::string_view("传帮玉玺"), &GangGood::item);
    while (role.level >= gates::ImmortalRealm && terms.Buy(seal, 1, role)) // the last doors take hundreds
        ;
}
