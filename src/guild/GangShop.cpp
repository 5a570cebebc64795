/*
 * Sells the guild's goods for the role's contribution. Start ties a button to each good, and Fill
 * paints those buttons from the ShopTerms of the guild. What the player types ends up in the
 * quantity, where 0 stands for all that is left, and Offer reads it when a good is clicked. The
 * purchase waits for the player's confirmation; once it has gone through, the quantity returns to
 * 0 and the page is painted again.
 */
#include "guild/GangShop.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "guild/GangJoin.h"
#include "inventory/ItemSlot.h"
#include "inventory/ItemText.h"
#include "model/Factors.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/TypedNumber.h"
#include <algorithm>

namespace {
constexpr int MostAtOnce = 10'000;

const Registered<GangShop> registered{"GangShop"};

std::string ButtonOf(const GangGood& good) {
    return "GemItem" + numbers::Text(static_cast<int>(good.index));
}

// Shows role.abd, so Offer has to store the share there first. With quantity 0 the price is that
// of everything left: if 12 are left, the price of 12.
std::string Asking(const GangGood& good, const Item& item, const ShopTerms& terms, int quantity) {
    const Player& role = *Player::current;
    int left = terms.Left(good, role);
    return "上一次帮会BOSS攻打<color=#00ffff>" + numbers::Text(role.abe) + "回合</color>，可购买<color=red>" +
           InPercent(role.abd) + "</color>" + numbers::Text(terms.LevelMark()) + "级以上才会生效\n是否要兑换" +
           (quantity > 0 ? good.Label() + "*" + numbers::Text(quantity) : "所有的" + good.Label()) + "\n本周还可兑换" +
           numbers::Text(left) + "个\n------------------\n等级需求:" + numbers::Text(item.level) + "\n" +
           IntroductionOf(item) + "\n领取BOSS奖励时，限购重置\n需要帮贡" +
           ConvertNum2(terms.Price(good, quantity > 0 ? quantity : left)) + "，现有" + ConvertNum2(role.log->gx);
}
}

void GangShop::Start() {
    // The handlers keep a reference to their good, so the list from GangGoods has to outlive the
    // page.
    for (const GangGood& good : GangGoods())
        OnClick(ButtonOf(good), [this, &good] { Offer(good); });
    At("InputField").Get<InputField>()->onEndEdit.Add([this](const std::string& typed) {
        // Typing can't lead to 0, which has its own meaning here: a count of 0 becomes 1, and
        // 25000 becomes 10000.
        SetQuantity(std::clamp(TypedCount(typed), 1, MostAtOnce));
    });
    OnClick("All", [this] { SetQuantity(0); });
}

bool GangShop::MayOpen() {
    if (!GangJoin::Instance->ShopIsOpen()) {
        Game().Confirm("需要重启游戏才能打开帮会商店", Application::SaveAndQuit, "退出游戏");
        return false;
    }
    return !Game().Refuses(HoardingRefusal(*Player::current));
}

void GangShop::Shown() {
    SetQuantity(0);
    Game().ShowRollTip("帮派商店已经打开");
}

void GangShop::SetQuantity(int wanted) {
    quantity = wanted;
    At("InputField").Get<InputField>()->Set(quantity > 0 ? numbers::Text(quantity) : "");
}

void GangShop::Fill(const Gang& gang) {
    const Player& role = *Player::current;
    ShopTerms terms(gang);
    SetText("MatCount", "当前帮派贡献值:" + ConvertNum2(role.log->gx));
    for (const GangGood& good : GangGoods()) {
        Object& button = At(ButtonOf(good));
        int left = terms.Left(good, role);
        float price = terms.Price(good, 1);
        // A good whose item isn't found leaves its slot untouched, but its texts are still set.
        if (auto item = GetItem(good.item, ByName))
            ShowInSlot(button.At("Cell"), *item);
        button.At("Text").SetText("兑换 " + good.Label());
        button.At("Price").SetText(GreenOrRed(ConvertNum2(price), price < static_cast<float>(role.log->gx)) + "帮贡");
        button.At("Left").SetText(left > 0 ? "还可兑换" + numbers::Text(left) : "已无额度");
        button.SetAlpha(left > 0 ? 1 : 0.55f);
    }
}

void GangShop::Offer(const GangGood& good) {
    auto item = GetItem(good.item, ByName);
    if (!item)
        return Game().ShowRollTip("数据库中无此物品\n请联系GM或者群主");
    if (GangJoin::Instance->RestsAfterMidnight())
        return;
    ShopTerms terms(*GangJoin::CurrentGang());
    Player::current->abd = terms.Share(*Player::current);
    // The quantity is copied as `asked`, so another number typed while the question is open
    // doesn't change this purchase.
    Game().Confirm(
        Asking(good, *item, terms, quantity),
        [this, &good, terms, asked = quantity] {
            if (!terms.Buy(good, asked, *Player::current))
                return;
            SetQuantity(0);
            Refill();
        },
        "兑换");
}
