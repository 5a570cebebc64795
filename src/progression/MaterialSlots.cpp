/*
 * Describes four tracks as plain data and runs the same purchase rules over them. A track's
 * `entries` gives a span into the role's own state, so reading a slot and filling it touch the
 * same numbers. A purchase goes from AskToBuy through the player's confirmation to Buy, which
 * checks again, settles the trade, and only then fills the slot, refreshes the display and saves.
 * Strengthen follows the same order for the tracks that have a level.
 */
#include "progression/MaterialSlots.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Factors.h"
#include "model/PetBonus.h"
#include "model/Trade.h"
#include "model/World.h"

namespace slots {
namespace {

constexpr int PaidForSlot = 1000, PaidForStrength = 1;
constexpr double FirstStrengthPrice = 20'000, PriceRisePerLevel = 200;
constexpr int LevelsPerPrice = 100;

// Slots are counted from 0 in code and from 1 in text, so slot 0 of WarSouls reads "第1个武魂".
std::string SlotLabel(const Track& track, int slot) {
    return "第" + numbers::Text(slot + 1) + "个" + track.name;
}

// Shows the bonus before and after the factor of the relics. With nothing to multiply the factor
// changes nothing, so a fixed line is returned instead.
std::string CountedOfRelics(const Player& role) {
    float own = role.GetP() / 100;
    if (own <= 0)
        return "攻击+0%，攻击秘术第二本起才有加成";
    return "攻击秘术的攻击+" + InPercent(own) + "变为+" + InPercent(own * role.GetSacraments());
}

}

// The fields left out keep their null defaults, which leave the track without strengthening and
// without a separate line on its effect. The prices run 1000, 1250, 1500 and so on.
const Track WarSouls{.name = "武魂",
                     .mark = "魂",
                     .entries = [](XianJieAtt& state) { return std::span<int>(state.fireInfinite); },
                     .material = "燚焱炎火",
                     .firstPrice = 1000,
                     .priceStep = 250,
                     .verb = "收服",
                     .promise = "可为角色带来5%最终攻防血加成",
                     .summary = "当前武魂总加成：防御+{}，生命+{}，攻击+{}",
                     .factor = &BasePlayer::GetFireInfinite};

const Track Attire{.name = "圣装",
                   .mark = "装",
                   .entries = [](XianJieAtt& state) { return std::span<int>(state.holyatt2); },
                   .material = "圣装碎片",
                   .firstPrice = 500,
                   .priceStep = 130,
                   .verb = "开启",
                   .promise = "可为角色带来2%生命和防御加成",
                   .summary = "当前圣装总加成：防御+{}，生命+{}",
                   .factor = &BasePlayer::GetHolyAtt,
                   .strength = &XianJieAtt::szqh};

// The one track that sets `describeEffect`: its factor multiplies another bonus, so the percentage
// alone would not tell what the role gains.
const Track Relics{.name = "圣器",
                   .mark = "器",
                   .entries = [](XianJieAtt& state) { return std::span<int>(state.sacraments2); },
                   .material = "圣器碎片",
                   .firstPrice = 500,
                   .priceStep = 50,
                   .verb = "开启",
                   .promise = "可把攻击秘术的加成放大2%",
                   .summary = "当前圣器总加成：攻击秘术的加成放大{}",
                   .factor = &BasePlayer::GetSacraments,
                   .strength = &XianJieAtt::sqqh,
                   .describeEffect = CountedOfRelics};

const Track PetAssists{
    .name = "宠物助战",
    .mark = "助",
    .entries = [](XianJieAtt& state) { return std::span<int>(state.petHelp).first(XianJieAtt::AssistsOnOffer); },
    .material = "天晶石",
    .firstPrice = 700,
    .priceStep = 216,
    .verb = "拥有",
    .promise = "可使出战宠物增幅8%",
    .summary = "当前宠物助战可使出战宠物增幅+{}",
    .factor = &BasePlayer::GetPetHelp};

int Count(Player& role, const Track& track) {
    return static_cast<int>(track.entries(*role.xo).size());
}

// Any value but zero counts as bought. The slot isn't checked against the range, so it must lie
// between 0 and Count - 1.
bool IsBought(Player& role, const Track& track, int slot) {
    return track.entries(*role.xo)[static_cast<std::size_t>(slot)] != 0;
}

// Slot 2 of PetAssists costs 700 + 216 * 2 = 1132.
int PriceOf(const Track& track, int slot) {
    return track.firstPrice + track.priceStep * slot;
}

int NeededFor(const Track& track, int slot) {
    return PriceOf(track, slot) + 1;
}

// The factor is a multiplier around 1, and only the part above 1 is shown: 1.1 becomes "10%".
std::string Summary(const Player& role, const Track& track) {
    return Replace(track.summary, "{}", numbers::Fixed(((role.*track.factor)() - 1) * 100, 0) + "%");
}

std::string EffectLabel(const Player& role, const Track& track) {
    return track.describeEffect ? "实际计入角色：" + track.describeEffect(role) : "";
}

void AskToBuy(Player& role, const Track& track, int slot) {
    if (IsBought(role, track, slot))
        return;
    // The question is put without looking at the bag; Buy does that after the answer. The callback
    // keeps references to the role and the track, so both must outlive the dialog.
    Game().Confirm("是否消耗" + numbers::Text(PriceOf(track, slot)) + "个 <color=red>" + track.material + "</color> " +
                       track.verb + SlotLabel(track, slot) + "，每个" + track.name + track.promise +
                       (track.describeEffect ? "\n\n" : "") + EffectLabel(role, track),
                   [&role, &track, slot] { Buy(role, track, slot); });
}

void Buy(Player& role, const Track& track, int slot) {
    World& world = Game();
    // Asked again, because the slot may have been filled between the question and the answer.
    if (IsBought(role, track, slot))
        return;
    // Compares with one more than is taken below: the first slot of WarSouls needs 1001 in the bag
    // and takes 1000.
    if (role.bag.Count(track.material) < NeededFor(track, slot))
        return world.ShowTipALL("材料不足，可在仙界副本或者仙界商店获取\n仙界商店就是商城》仙坊");
    Trade trade;
    trade.Take(track.material, PriceOf(track, slot));
    // The slot is filled only after the trade has gone through; otherwise it stays as it was.
    if (!trade.Settle(PaidForSlot))
        return;
    track.entries(*role.xo)[static_cast<std::size_t>(slot)] = XianJieAtt::Filled;
    // Compares addresses, so this works only with the track constant itself, not with a copy of
    // it.
    if (&track == &PetAssists)
        UpdatePetAtt(role);
    world.UpdateTopUI(true, true);
    world.SaveGame(true);
    world.ShowTipALL("恭喜你" + std::string(track.verb) + "了" + SlotLabel(track, slot));
}

// The track must have a strength level, as the member pointer is followed unchecked. Up to level
// 100 the price is 20000. Above that the level is rounded down to whole hundreds: 101 to 199 cost
// 20000 + 100 * 200 = 40000, and 250 costs 20000 + 200 * 200 = 60000.
double StrengthPrice(const Player& role, const Track& track) {
    int level = (*role.xo).*track.strength;
    return FirstStrengthPrice + (level <= LevelsPerPrice ? 0 : (level - level % LevelsPerPrice) * PriceRisePerLevel);
}

void Strengthen(Player& role, const Track& track) {
    World& world = Game();
    // Taken before the level rises, so the closing message names what was paid and not the price
    // of the next level.
    double price = StrengthPrice(role, track);
    std::string pieces = numbers::Text(price) + "个" + track.material;
    Trade trade;
    trade.Take(track.material, price);
    if (!trade.CanPay())
        return world.ShowTip("需要" + pieces);
    if (!trade.Settle(PaidForStrength))
        return;
    int level = ++((*role.xo).*track.strength);
    world.ShowTip("消耗" + pieces + "成功将" + track.name + "强化到了 " + numbers::Text(level) + " 级");
    world.UpdateTopUI(true, true);
    world.SaveGame(false);
}

}
