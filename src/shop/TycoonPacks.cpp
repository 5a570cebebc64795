#include "engine/Numbers.h"
#include "model/Player.h"
#include "shell/MarkerComponents.h"
#include "shop/PayProduct.h"
#include "shop/Purchase.h"
#include <algorithm>

namespace {
struct Lot {
    int quota; // the button needs that many purchases left, and has the number in its name
    const char* product;
};
constexpr Lot Lots[] = {{3, "vorda008"}, {12, "vorda009"}, {18, "vorda010"}, {30, "vorda011"}, {90, "vorda012"}};

// The window "ShowDVIP": how many of the tycoon's packs to buy.
class TycoonPacks : public ClosesWithTab {
public:
    void Shown() override {
        int left = std::max(Player::current->log->mcc2, 0);
        SetText("Image/Text", "请选择要购买的数量\n神豪礼包每个角色限购90个\n当前最多还可购买<color=red>" +
                                  numbers::Text(left) + "</color>个\n每个10RMB且不增加VIP积分");
        for (const Lot& lot : Lots) {
            const PayProduct& product = *GetProductById(lot.product);
            Object& button = At("Button" + numbers::Text(lot.quota));
            button.SetText(product.name + "  ￥" + numbers::Text(product.yuan) +
                           (left < lot.quota ? "（需剩余" + numbers::Text(lot.quota) + "个）" : ""));
            button.SetInteractable(left >= lot.quota);
            button.SetOnClick([this, &product] { node.Show(!BtnPayClick(product.id)); });
        }
    }
};

const Registered<TycoonPacks> registered{"TycoonPacks"};
}
