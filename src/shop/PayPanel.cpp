/*
 * Runs the window where the player buys ingots, cards and packs for money. Enter wires the buttons
 * and, where purchases are offered, shows the top button and gives the gift for a new version.
 * Each showing starts with the view of amounts, which can be exchanged for the view of single
 * packs. Some amounts lead to the VIP book instead; the rest, and single packs once confirmed, go
 * through Buy, which refreshes the VIP progress after a successful purchase.
 */
#include "shop/PayPanel.h"
#include "engine/Application.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/GameConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "shop/PayProduct.h"
#include "shop/Purchase.h"
#include "shop/VIPViewPanel.h"
#include "shop/Vip.h"

namespace {
// The buttons "Gold (0)" to "Gold (6)". Those with a page of the VIP book are bought there.
struct Amount {
    const char *label, *product;
    int page = 0;
};
// A row's position is the number of its button and, for buttons 1 to 5, of its description as
// well. A row put in between would shift both.
constexpr Amount Amounts[] = {
    {"神豪礼包", "vorda008", VIPViewPanel::TycoonPage},
    {"黄金月卡", "vorda013", VIPViewPanel::GoldPage},
    {"钻石月卡", "vorda014", VIPViewPanel::DiamondPage},
    {"576w元宝", "vorda005"},
    {"1476w元宝", "vorda006"},
    {"2916w元宝", "vorda007"},
    {"萌新特惠包", "vorda107"},
};
constexpr int LastDescribed = 5; // the buttons from 1 to this one have a description

struct SinglePack {
    const char *button, *product, *promise;
};
constexpr SinglePack SinglePacks[] = {
    {"Gold (7)", "vorda015", "元宝500W\n神豪礼包*2\n烧鸡*200\nvip积分*2000"},
    {"Gold (8)", "vorda016",
     "元宝1000W\n神豪礼包*3\n牛排*200\n咖喱饭*100\n钻石月卡*1<购买后自动使用>\nvip积分*6000<购买后自动使用>"},
};

std::string Gold(int index) {
    return "Gold (" + numbers::Text(index) + ")";
}

std::string Priced(const std::string& label, const PayProduct& product) {
    return label + "  ￥" + numbers::Text(product.yuan);
}

// Gives the role a pack for each new version. Only games that offer purchases do.
void GiveUpdateGift(Player& role) {
    constexpr int Source = 1;
    std::string key = "TapVersion" + Application::Version();
    Rewards gift{{"神壕礼包", 1}};
    // The key is looked up first, so Settle isn't even tried for a version that has had its gift.
    if (Has(role.reward2, key) || !GiftOf(gift).Settle(Source))
        return;
    // Noted only after the gift has been handed over; if that failed, the next Enter tries again.
    role.reward2.push_back(key);
    std::string told = "获得更新礼包\n" + RewardsText(gift);
    Game().ShowRollTip(told);
    Game().ShowDialog({.text = told, .insistent = true});
}

const Registered<PayPanel> registered{"PayPanel"};
}

void PayPanel::Enter() {
    InitPayBtn();
    Object& top = OnCanvas("Top/PayShop");
    // Wired before the platform is checked, because PressTopButton has an answer of its own for
    // iOS.
    top.OnClick([this] { PressTopButton(); });
    if (GameConfig::IOS() || !GameConfig::Payments())
        return;
    top.Show();
    GiveUpdateGift(*Player::current);
}

void PayPanel::InitPayBtn() {
    for (int i = 0; i < std::ssize(Amounts); i++) {
        const Amount& amount = Amounts[i];
        SetText(Gold(i) + "/Title", Priced(amount.label, *GetProductById(amount.product)));
        // Page 0 means that the book has no page for it, so a click starts the purchase directly.
        OnClick(Gold(i), [this, &amount] { amount.page ? ViewVIP(amount.page) : Buy(amount.product); });
    }
    for (int i = 1; i <= LastDescribed; i++) {
        Show(Gold(i) + "/View");
        OnClick(Gold(i) + "/View", [this, i] { ShowVIPGift(i); });
    }
    for (const SinglePack& single : SinglePacks) {
        const PayProduct& pack = *GetProductById(single.product);
        At(single.button).At("Title").SetText(Priced(pack.name, pack));
        OnClick(single.button, [this, &pack, &single] { OfferOnce(pack, single.promise); });
    }
    OnClick("Gold (9)", [this] { ShowGift(false); });
    OnClick("Amounts", [this] { ShowGift(true); });
}

void PayPanel::PressTopButton() {
    // On iOS the window opens only while `payTip` contains the words that recharging is open;
    // otherwise the tip itself is shown.
    if (GameConfig::IOS() && !Contains(payTip, "充值开放"))
        return Game().ShowTip("<color=red><size=27>" + payTip + "</size></color>");
    Game().ShowTip("此界面充值的<color=red>VIP积分会多</color>一些，资源少一些，比例为1RMB=165积分\n"
                   "活动界面充值的资源会多一些，比例为1RMB=100积分");
    node.Show();
}

void PayPanel::Shown() {
    // Clears away a description that was left open at the last visit.
    Hide("ShowGift");
    ShowGift(true);
    ShowProgress();
}

void PayPanel::ShowProgress() {
    ShowVipProgress(node);
    SetText("VipPercent", GetVIPInfo(*Player::current) + "\n" + NextVipText(*Player::current));
}

void PayPanel::ShowGift(bool amounts) {
    // The loop starts at 1 and ends at 5, so "Gold (0)" and "Gold (6)" stay as they are in both
    // views.
    for (int i = 1; i <= LastDescribed; i++)
        Show(Gold(i), amounts);
    Show("Gold (9)", amounts);
    for (const SinglePack& single : SinglePacks)
        Show(single.button, !amounts);
    Show("Amounts", !amounts);
}

void PayPanel::ShowVIPGift(int amount) {
    // The pieces are counted from 0 but the described buttons from 1, so the piece before the
    // first "^" belongs to none of them. With "a^b^c" button 2 shows "c", and button 3 shows
    // nothing.
    auto texts = Split(Resources::Text("ShowvipGift"), "^");
    if (amount >= std::ssize(texts))
        return;
    SetText("ShowGift", std::string(Trim(texts[amount])));
    Show("ShowGift");
}

void PayPanel::ViewVIP(int page) {
    node.Hide();
    OnCanvas("VIPViewPanel").Get<VIPViewPanel>()->ShowVIP(page);
}

void PayPanel::OfferOnce(const PayProduct& pack, const std::string& promise) {
    // Read from the role's log at the click, so a pack bought since the buttons were wired is
    // refused. Both single packs need their `once` member for this.
    if ((*Player::current->log).*pack.once)
        return Game().ShowTip(Priced(pack.name, pack) + "只能购买一次");
    Game().Confirm(
        Priced(pack.name, pack) + "《限购一次》\n可获得下列物品\n<color=orange>" + promise + "</color>",
        [this, &pack] { Buy(pack.id); }, "购买");
}

void PayPanel::Buy(const std::string& product) {
    // A failed purchase leaves the progress as it was, so only a successful one draws it again.
    if (BtnPayClick(product))
        ShowProgress();
}
