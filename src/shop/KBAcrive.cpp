/*
 * Fills the buttons of a shop window from a table of products and sells K coins through them. Each
 * showing writes titles, prices and click handlers anew from the products and the role's remaining
 * card days. A click goes to TipVIP, which turns away a card that is still running or asks for
 * confirmation, and BtnPayClick then makes the purchase. If that succeeds, the buttons are written
 * again so that they show the new state.
 */
#include "engine/Numbers.h"
#include "model/GameConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/MarkerComponents.h"
#include "shop/PayProduct.h"
#include "shop/Purchase.h"

namespace {
// What is promised, in units of 10,000 K coins; the products bring more.
struct Promise {
    const char* product;
    int atOnce, daily = 0;
};
// The order here is the order of the buttons: the first row belongs to "Gold (9)", the last to
// "Gold (17)".
constexpr Promise Promises[] = {
    {"vorda600600", 60},      {"vorda602900", 300},     {"vorda605700", 600},
    {"vorda612200", 1300},    {"vorda633000", 3600},    {"vorda665000", 7200},
    {"vorda603000", 180, 20}, {"vorda606000", 360, 30}, {"vorda612800", 760, 50},
};
constexpr int FirstButton = 9;

int DaysLeft(const PayProduct& product) {
    // A product without a card has no counter of days. It counts as 0 days left, so it shows its
    // price and can be bought again at once.
    return product.card ? Player::current->pc.log.*product.card : 0;
}

// The window that sells the partner's K coins for money.
class KBAcrive : public ClosesWithTab {
public:
    void Shown() override {
        Game().ShowTip("这里是充值伙伴的货币，充值积分是1：100，会计入累计充值活动");
        ShowAmounts();
    }

private:
    void ShowAmounts() {
        int index = FirstButton;
        for (const Promise& promise : Promises) {
            const PayProduct& product = *GetProductById(promise.product);
            Object& button = At("Gold (" + numbers::Text(index++) + ")");
            button.At("Title").SetText(product.card ? product.name : numbers::Text(promise.atOnce) + "万K币");
            int days = DaysLeft(product);
            button.At("Price").SetText(days > 0 ? "还有" + numbers::Text(days) + "天"
                                                : "￥" + numbers::Text(product.yuan));
            // The handler may keep a reference to the promise because the table lives as long as
            // the program.
            button.SetOnClick([this, &promise, &product] { TipVIP(promise, product); });
        }
    }

    void TipVIP(const Promise& promise, const PayProduct& product) {
        // A card with 12 days left is refused here, except in the editor version, which goes on to
        // the question.
        if (int days = DaysLeft(product); days > 0 && !GameConfig::EditorVersion())
            return Game().ShowTip("当前月卡还有" + numbers::Text(days) + "天\n请使用完再继续");
        std::string text = "充值可立即获得" + numbers::Text(promise.atOnce) + "万K币";
        if (product.card)
            text +=
                "\n每次签到可获得" + numbers::Text(promise.daily) + "万K币\n持续" + numbers::Text(product.days) + "天";
        Game().Confirm(
            text,
            [this, &product] {
                if (BtnPayClick(product.id))
                    ShowAmounts();
            },
            "购买");
    }
};

const Registered<KBAcrive> registered{"KBAcrive"};
}
