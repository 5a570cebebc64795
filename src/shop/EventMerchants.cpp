#include "engine/Numbers.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "shop/Merchants.h"
#include "shop/ShopMan.h"

namespace {
std::string Held(std::string_view material) {
    return "现有" + ColouredName(material) + "*" + numbers::Whole(Player::current->bag.Count(material));
}

// The magic box and the merchants on the home's event tab. Each is there while the role has something for it. One who
// is done leaves until the tab is opened again, so that a second tap sells nothing else.
class EventMerchants : public Component {
public:
    void Start() override {
        OnClick("MagicBox", [this] { Show("MagicBox", !OpenMagicBox(*Player::current)); });
        OnClick("RecoverySkill/Recycle", [this] { Show("RecoverySkill", !RecycleBooks(*Player::current, book)); });
        OnClick("StoneMan/Recycle", [this] { Show("StoneMan", !RecycleStones(*Player::current)); });
        OnClick("MagicShopMan", [this] { Window().RegisterStoneShop(); });
        OnClick("SuperBookMan", [this] { Window().RegisterSuperBook(); });
    }

    void Shown() override {
        const Player& role = *Player::current;
        Show("MagicBox", HasMagicBox(role));
        RecoverySkillBook(role);
        Show("MagicShopMan", role.bag.Count(StoneShop.material) >= StoneShop.least);
        Show("SuperBookMan", role.bag.Count(SuperBook.material) >= SuperBook.least);
        Show("StoneMan", role.bag.Count(Rubble) > StonesALoad);
        SetText("StoneMan/Note", Held(Rubble) + "，整万回收，按等级给金币");
    }

private:
    ShopMan& Window() { return *node.Parent()->At("ShopMan").Get<ShopMan>(); }

    void RecoverySkillBook(const Player& role) {
        auto books = BookToRecycle(role);
        Show("RecoverySkill", books != nullptr);
        if (!books)
            return;
        book = books->nickName;
        SetText("RecoverySkill/Note",
                Listed({{book, numbers::ToInt(books->Count())}}) + " 换 " + Listed({BookRefund(*books)}));
    }

    std::string book; // that the recycler has named
};

const Registered<EventMerchants> registered{"EventMerchants"};
}
