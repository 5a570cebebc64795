#include "engine/Numbers.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "shop/Merchants.h"
#include "shop/ShopMan.h"

namespace {
std::string Held(std::string_view material) {
    return "现有" + ColouredName(material) + "*" + numbers::WholeText(Player::current->bag.Count(material));
}

// The magic box and the merchants on the home's event tab. Each is shown if the role has something for it when the tab
// opens. The box and the recyclers disappear after a deal until the tab is opened again, so that a second tap can't
// sell something else. The notes of the recyclers that are still there follow the bag.
class EventMerchants : public Panel {
public:
    void Start() override {
        OnClick("MagicBox", [this] { Leave("MagicBox", OpenMagicBox(*Player::current)); });
        OnClick("RecoverySkill/Recycle", [this] { Leave("RecoverySkill", RecycleBooks(*Player::current, book)); });
        OnClick("StoneMan/Recycle", [this] { Leave("StoneMan", RecycleStones(*Player::current)); });
        OnClick("MagicShopMan", [this] { Window().RegisterStoneShop(); });
        OnClick("SuperBookMan", [this] { Window().RegisterSuperBook(); });
    }

    void Shown() override {
        const Player& role = *Player::current;
        auto books = BookToRecycle(role);
        book = books ? books->nickName : "";
        Show("MagicBox", HasMagicBox(role));
        Show("RecoverySkill", books != nullptr);
        Show("MagicShopMan", role.bag.Count(StoneShop.material) >= StoneShop.leastMaterial);
        Show("SuperBookMan", role.bag.Count(SuperBook.material) >= SuperBook.leastMaterial);
        Show("StoneMan", role.bag.Count(Rubble) > StonesPerLoad);
        NameGoods();
    }

    void RoleChanged(bool /*details*/) override {
        if (node.IsVisible())
            NameGoods();
    }

private:
    ShopMan& Window() { return *node.Parent()->At("ShopMan").Get<ShopMan>(); }

    void NameGoods() {
        SetText("StoneMan/Note", Held(Rubble) + "，整万回收，按等级给金币");
        if (auto books = Player::current->bag.FindItem(book))
            SetText("RecoverySkill/Note",
                    RewardsText({{book, numbers::ToInt(books->Count())}}) + " 换 " + RewardsText({BookRefund(*books)}));
    }

    void Leave(const char* merchant, bool done) {
        if (!done)
            return;
        Hide(merchant);
        Game().UpdateTopUI(true, false); // the rest of the page may need what he has paid with
    }

    std::string book; // the book that the recycler has offered to take
};

const Registered<EventMerchants> registered{"EventMerchants"};
}
