#include "Chores.h"
#include "engine/Numbers.h"
#include "equipment/Price.h"
#include "model/Gates.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "progression/Accessories.h"
#include "progression/MeridianSteps.h"
#include "progression/Realms.h"
#include "progression/Skills.h"
#include "shop/Exchanges.h"
#include "shop/Merchants.h"
#include "shop/ShopGoods.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr double KeptShare = 0.25; // of his ingots, for meals and entries
constexpr int DearestShopGem = 6, SkillEntries = 36;
constexpr auto GuildSeal = "传帮玉玺"; // the guild sells too few for the late doors
constexpr const char* Books[] = {"乾坤一掷", "飞雪龙闪", "鬼雾水刃", "驾轻就熟", "复活青炎", "不死之身"};

struct Wish {
    const Item* good;
    double count;

    double Price() const { return good->YBprice() * count; }
};

bool Knows(Player& role, const std::string& skill) {
    for (int entry = 0; entry < SkillEntries; entry++)
        if (skills::Entry(role, entry).nickName == skill && skills::Entry(role, entry).use)
            return true;
    return Held("技能·" + skill) > 0;
}

// What he would buy next with ingots, one step for each way to grow stronger.
std::vector<Wish> Wishes(Player& role) {
    std::vector<Wish> wishes;
    auto wish = [&](const std::string& name, double wanted) {
        const Item* good = LoadConfig::instance->FindItem(name);
        if (good->getInShop >= 0 && good->level <= role.level && wanted > Held(name))
            wishes.push_back({good, std::ceil(wanted - Held(name))});
    };
    for (std::string book : Books)
        wish("技能·" + book, Knows(role, book) ? 0 : 1);
    wish(meridians::HerbOf(role), meridians::GetNum(role.Progress()).need);
    // The first stars of the magic weapon are cheap; for later ones he waits for what he finds.
    if (accessories::MagicWeaponRefusal(role).empty() && role.artifact2 == Rebirth{})
        for (std::string_view orb : accessories::Orbs)
            wish(std::string(orb), accessories::NextStars(role).price);
    const Item* gem = FindGem(1, DearestShopGem);
    wish(gem->nickName, chores::GemPointsLacking(role) / gem->YBprice());
    for (const realms::Need& need : realms::Needs(role))
        if (need.name == GuildSeal)
            wish(GuildSeal, need.needed);
    // Stones for the next god piece, or else for a round of blessings.
    int forPiece = chores::StonesForNextGodPiece(role);
    for (const Charge& stones : StonePrice(forPiece > 0 ? forPiece : chores::StonesToBless(role)))
        wish(std::get<std::string>(stones.what), stones.amount);
    return wishes;
}

// Buys what he wishes for, the cheapest first.
void SpendIngots(Simulation& simulation) {
    auto wishes = Wishes(simulation.role);
    std::ranges::sort(wishes, {}, &Wish::Price);
    double kept = KeptShare * simulation.role.yB();
    for (const Wish& wish : wishes) {
        simulation.diary.NoteWantedPrice(Purse::Ingots, wish.Price() + kept);
        if (simulation.role.yB() < wish.Price() + kept)
            return;
        BuyItem(simulation.role, *wish.good, static_cast<ShopTab>(numbers::ToInt(wish.good->bigtype)),
                numbers::ToInt(wish.count));
    }
}

// High gems, pet levels and tiers cost weeks of his income, so he buys gem points or stones as the ingots come.
void SaveInGoods(Simulation& simulation) {
    constexpr double kept = 5e7;       // for the copies' card sweeps
    constexpr double dearestLot = 9e8; // ingots; the shop allows a billion at once
    const Item& good = chores::WantsHighGems(simulation) || chores::FeedsCommander(simulation)
                           ? *FindGem(1, DearestShopGem)
                           : *LoadConfig::instance->FindItem(StarStone);
    auto lot = [&] { return numbers::ToInt(std::min(simulation.role.yB() - kept, dearestLot) / good.YBprice()); };
    while (lot() > 0 && BuyItem(simulation.role, good, static_cast<ShopTab>(numbers::ToInt(good.bigtype)), lot()))
        ;
}

// Swaps for at most `most` of the good, using only material that the next door doesn't take.
bool SwapFor(Simulation& simulation, const Exchange& merchant, const std::string& good, double most) {
    double spare = simulation.Spare(merchant.material);
    auto swaps = SwapsOf(simulation.role, merchant, 1);
    auto swap = std::ranges::find(swaps, good, &Swap::good);
    int count = swap == swaps.end() ? 0 : numbers::ToInt(std::min(spare / swap->price, most));
    if (spare < merchant.leastMaterial || count < 1 ||
        !MakeSwap(simulation.role, merchant, {good, count, swap->price * count}))
        return false;
    simulation.diary.NoteOpening(merchant.title);
    return true;
}

void VisitMerchants(Simulation& simulation) {
    constexpr double charms = 20, pagesForAllOrbs = 12, any = 1e6;
    Player& role = simulation.role;
    OpenMagicBox(role);
    RecycleStones(role);
    if (role.level < gates::BookMerchant)
        return;
    for (std::string skill : {"天罚", "越战越勇"})
        if (!Knows(role, skill) && !SwapFor(simulation, SuperBook, "技能·" + skill, 1))
            return;
    double ofEachOrb = simulation.Spare(SuperBook.material) / pagesForAllOrbs;
    for (const Exchange::Good& orb : SuperBook.always)
        SwapFor(simulation, SuperBook, orb.name, ofEachOrb);
    SwapFor(simulation, StoneShop, "防爆符", charms - Held("防爆符"));
    SwapFor(simulation, StoneShop, "六级原石", any);
}

}

void chores::Unpack(Simulation& simulation) {
    for (const char* card : {"vip积分卡", "VIP积分卡", "神壕礼包", "9级黄昏礼包", "3级黄昏礼包"})
        simulation.UseAll(card);
    simulation.role.AddYB(simulation.bag.TakeAllYB(), 1);
}

void chores::Shop(Simulation& simulation) {
    if (simulation.role.level < gates::Home)
        return;
    VisitMerchants(simulation);
    simulation.diary.BookPurses();
    SpendIngots(simulation);
    if (IsImmortal(simulation.role))
        SaveInGoods(simulation);
}
