/*
 * Shows a card for each membership tier and sells upgrades to it. Start fills in what stays the
 * same and connects the buttons; OpenNow redraws what depends on the tier held, whenever the page
 * is shown and after a purchase. A null product from MembershipProduct marks a tier as owned.
 */
#include "engine/Numbers.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Panel.h"
#include "shop/PayProduct.h"
#include "shop/Purchase.h"
#include "shop/Vip.h"

namespace {
// The page of the paid membership.
class SVIP : public Component {
public:
    void Start() override {
        for (int tier = 1; tier <= HighestTier; tier++) {
            const Membership& member = MembershipOf(tier);
            Object& card = Card(tier);
            card.At("Title").SetText(member.name);
            card.At("Daily").SetText("每日签到 灵石*" + numbers::Text(member.spiritStones) + " 魔币*" +
                                     numbers::Text(member.magicCoins));
            card.At("NoVIP").OnClick([this, tier] { GetVIP(tier); });
        }
        OnClick("Return", [] {
            OnCanvas("Activity").Hide();
            OnCanvas("VipPan").Hide();
        });
    }
    void Shown() override { OpenNow(); }

private:
    // The scene numbers its copies from the second on: tier 1 is "Button", tier 2 is "Button (1)".
    Object& Card(int tier) {
        return At("Scroll View/Viewport/Content").At(tier == 1 ? "Button" : "Button (" + numbers::Text(tier - 1) + ")");
    }

    // A higher tier shows the price of the upgrade from the held one, so these prices change with
    // each promotion.
    void OpenNow() {
        for (int tier = 1; tier <= HighestTier; tier++) {
            const PayProduct* product = MembershipProduct(Player::current->xo->vip, tier);
            Card(tier).At("Owned").Show(!product);
            Card(tier).At("NoVIP").Show(product);
            if (product)
                Card(tier).At("NoVIP").SetText("￥" + numbers::Text(product->yuan));
        }
    }

    // Looks the product up at the click, from the tier held then. The answer may come later, but
    // the product belongs to the lasting catalogue, so its pointer can be captured.
    void GetVIP(int target) {
        int held = Player::current->xo->vip;
        std::string wanted = MembershipOf(target).name;
        const PayProduct* product = MembershipProduct(held, target);
        if (!product)
            return Game().ShowTip(held < HighestTier ? "你已经是" + wanted : "");
        std::string way = held == 0 ? "成为 " : std::string("你当前为 ") + MembershipOf(held).name + "\n 升级至 ";
        Game().Confirm(
            way + wanted + " 需要 ￥" + numbers::Text(product->yuan) + " \n是否购买",
            [this, product] {
                if (BtnPayClick(product->id))
                    OpenNow();
            },
            "购买");
    }
};

const Registered<SVIP> registered{"SVIP"};
}
