/*
 * Lays out a merchant's swaps in one window that different merchants share. Open stores the
 * merchant and the batch, and ShowGoods draws the slots from these two and the role's bag. A click
 * on a slot goes through Ask, which checks the price limit and may put a question, to Buy, which
 * makes the swap.
 */
#include "shop/ShopMan.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "inventory/ItemSlot.h"
#include "inventory/ItemText.h"
#include "model/Gates.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "progression/Looks.h"

namespace {
constexpr int Slots = 12;
// Each number is the button's nominal amount. BatchOf turns it into the batch that this role
// really gets.
constexpr std::pair<const char*, int> BatchButtons[] = {
    {"One", 1}, {"Ten", 10}, {"Hundred", 100}, {"Million", 1000}, {"Billion", 10'000}};

const Registered<ShopMan> registered{"ShopMan"};
}

void ShopMan::Start() {
    // The merchant is read at the click, so the buttons change the batch of whichever merchant is
    // open then.
    for (auto [name, amount] : BatchButtons)
        OnClick(name, [this, button = amount] { Open(*exchange, button); });
}

void ShopMan::RegisterStoneShop() {
    Open(StoneShop, 1);
}

void ShopMan::RegisterSuperBook() {
    // Leaves before Open, so the window and its merchant stay as they were.
    if (Player::current->level < gates::BookMerchant)
        return Game().ShowRollTip("100级以上再来找我吧");
    Open(SuperBook, 1);
}

void ShopMan::Open(const Exchange& merchant, int button) {
    const Player& role = *Player::current;
    if (HasLargeBatches(role))
        Game().ShowTip("玩家等级大于350级时\n数量10为10万\n数量100为100万\n数量1000为1000万");
    if (merchant.priceRisePerRebirth > 0)
        Game().ShowRollTip("每次转生价格都会上涨25%");
    // Only the address is kept, so the merchant must outlive the window, as StoneShop does. It
    // must be set before ShowGoods, which reads it.
    exchange = &merchant;
    batch = BatchOf(role, button);
    for (auto [name, amount] : BatchButtons) {
        SetText(name, "×" + ConvertNum0(BatchOf(role, amount)));
        SetChosen(At(name), amount == button);
    }
    SetText("Title", merchant.title);
    ShowGoods();
    node.Show();
}

void ShopMan::ShowGoods() {
    const Player& role = *Player::current;
    std::string material = exchange->material;
    double held = role.bag.Count(material);
    SetText("Hundred/MatCount", material + ":" + numbers::WholeText(held));
    auto swaps = SwapsOf(role, *exchange, batch);
    for (int i = 0; i < Slots; i++) {
        Object& slot = At("Good" + numbers::Text(i));
        // A slot stays hidden when the list has ended or GetItem finds no such good. Swaps after
        // the twelfth have no slot.
        auto item = i < std::ssize(swaps) ? GetItem(swaps[i].good, ByName) : nullptr;
        slot.Show(item != nullptr);
        if (!item)
            continue;
        const Swap& swap = swaps[i];
        ShowInSlot(slot.At("Slot"), *item);
        slot.At("Name").SetText("兑换" + ColouredName(swap.good) + "*" + numbers::Text(batch));
        slot.At("Price").SetText("需要" + GreenOrRed(ConvertNum2(swap.price), swap.price <= held) + "个" + material);
        // The swap is copied, because the list is gone when the slot is clicked.
        slot.SetOnClick([this, swap] { Ask(swap); });
    }
}

void ShopMan::Ask(const Swap& swap) {
    // Comes before the toggle is read, so the limit also holds for players who have switched the
    // question off.
    if (!CheckPriceLimit(swap))
        return;
    if (At("Toggle").Get<Toggle>()->IsOn())
        return Buy(swap);
    // A rationed good is announced as one piece, whatever batch is chosen.
    Game().Confirm(
        "是否要兑换" + ColouredName(swap.good) + "*" + numbers::Text(IsRationed(swap) ? 1 : swap.batch) + "\n\n" +
            IntroductionOf(*GetItem(swap.good, ByName)),
        [this, swap] { Buy(swap); }, "兑换");
}

void ShopMan::Buy(const Swap& swap) {
    // The window closes for a rationed good before the swap is tried, so it is closed even if the
    // swap fails.
    if (IsRationed(swap))
        node.Hide();
    if (MakeSwap(*Player::current, *exchange, swap))
        Game().UpdateTopUI(true, false); // the page behind may need what was bought
}
