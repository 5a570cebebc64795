/*
 * Shows one stack or one piece in a shared panel and offers the buttons that fit the place it is
 * shown in. ShowItem and ShowPiece first set `item` or `piece` and clear the other, then call
 * Open, which reads both to lay out the common parts; what differs is set after it. The buttons
 * act on whichever is set and pass use, sale and redrawing on to the bag's panel, which must exist
 * by the time Open runs.
 */
#include "inventory/ItemDetail.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "inventory/ItemSlot.h"
#include "inventory/ItemText.h"
#include "inventory/KnapsackPanel.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/Portraits.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "shell/Panel.h"
#include "shell/TypedNumber.h"
#include <algorithm>

namespace {
constexpr auto PieceText = "Scroll ViewT2", WornText = "Scroll ViewT1", Lines = "Viewport/Content/Text";
constexpr float ItemHeight = 224, PieceHeight = 420; // over the bag

// The piece in the same slot counts as worn only while its use flag is on; otherwise there is
// nothing to compare with.
Equipment* WornLike(const Equipment& piece) {
    Equipment* worn = Player::current->PieceInSlot(piece.WornAt());
    return worn && worn->use ? worn : nullptr;
}

// Whether the role has the piece: not true for one that is only offered, or another player's.
bool IsOwn(const std::shared_ptr<Equipment>& piece) {
    return Has(Player::current->bag.equipmentList, piece) || Has(Player::current->equipmentlist, piece);
}

const Registered<ItemDetail> registered{"ItemDetail"};
}

void ItemDetail::Start() {
    OnClick("Content/Lock", [this] { SwitchLock(); });
    OnClick("Content/Star", [this] { SwitchFavourite(); });
    OnClick("Content/Sell", [this] { Sell(); });
    // WornLike may return null. This relies on ShowPiece having disabled the button in that case.
    OnClick("Content/Contrast", [this] { CompareWith(*WornLike(*piece), ItemState::Knapsack); });
    OnClick("Content/Close", [this] { Close(); });
    OnClick("Content/All",
            [this] { At("Content/InputField").Get<InputField>()->Set(numbers::Text(LimitCount(*item))); });
    OnClick("Content/Use", [this] { Use(); });
}

void ItemDetail::Hidden() {
    // The space reserved by Open must go with the panel, or the bag's page would keep a gap. The
    // bag's panel may already be gone here.
    if (KnapsackPanel::instance)
        KnapsackPanel::instance->node.At("Room").Hide();
}

void ItemDetail::Destroyed() {
    // A newer panel may have registered itself in Created before this one is destroyed, and its
    // entry must stay.
    if (instance == this)
        instance = nullptr;
}

// ---- showing

void ItemDetail::ShowItem(std::shared_ptr<Item> stack, ItemState place, std::function<void(int count)> buy,
                          const std::string& price) {
    item = std::move(stack);
    piece = nullptr;
    purchase = std::move(buy);
    item->SynChronization();
    bool inBag = place == ItemState::Knapsack;
    // An empty label hides the button. A usable stack in the bag is used even if a buyer was
    // passed; elsewhere the button appears only with a buyer.
    Open(ItemHeight, inBag, inBag && item->use ? "使用" : purchase ? "购买" : "");
    if (std::string portrait = PortraitPath(*item); !portrait.empty())
        OnCanvas("Top/Icon").SetSprite(portrait);
    // Follows Open because it may close the panel at once, when the stack's count is below 1.
    RefreshCount();
    SetText("Content/Image/Text", TextOf(*item, price));
}

void ItemDetail::RefreshCount() {
    // The place isn't stored. The sell button is shown only for a piece in the bag, so it tells
    // the place here.
    bool inBag = piece && At("Content/Sell").IsShown();
    if (item ? item->Count() < 1 : inBag && !IsOwn(piece)) // the last one is gone
        return Close();
    if (item)
        ShowInSlot(At("Content/Image/Slot"), *item);
}

void ItemDetail::RefreshWornPiece() {
    At(PieceText).At(Lines).SetText(TextOf(*piece, ItemState::OnBody));
}

void ItemDetail::ShowEquipment(std::shared_ptr<Equipment> shown, ItemState place) {
    ShowPiece(std::move(shown), place, false);
}

void ItemDetail::Preview(std::shared_ptr<Equipment> shown) {
    ShowPiece(std::move(shown), ItemState::OnBody, true);
}

// A preview is never treated as being in the bag, so it gets no buttons to wear, sell, compare or
// make.
void ItemDetail::ShowPiece(std::shared_ptr<Equipment> shown, ItemState place, bool preview) {
    item = nullptr;
    piece = std::move(shown);
    bool inBag = place == ItemState::Knapsack && !preview;
    // Has to precede the Show calls below, since Open hides these buttons again.
    Open(PieceHeight, inBag, inBag ? "穿戴" : "");
    ShowInSlot(At("Piece/Cell"), *piece);
    Show("Content/Sell", inBag);
    Show("Content/Contrast", inBag);
    At("Content/Contrast").SetInteractable(WornLike(*piece));
    At(PieceText).At(Lines).SetText(TextOf(*piece, place, preview ? PieceView::Preview : PieceView::Normal));
    Show("Content/Make", place == ItemState::OnBody && !preview);
    if (inBag)
        Game().ShowRollTip("<color=#00ff00>在洞府可以设置批量出售装备</color>");
}

void ItemDetail::CompareWith(Equipment& worn, ItemState place) {
    // Two descriptions need more room than the fixed height used over the bag. The next Open
    // restores the height and hides the worn piece's text.
    Layouter::Set(node, Measure::Height, Measures::Content);
    Hide("Piece");
    Show(WornText);
    At(WornText).At(Lines).SetText(TextOf(worn, place, PieceView::Compared));
}

void ItemDetail::ShowOnly(Object& page) {
    // Pages are told apart by address, so the page must be a direct child of the node; with any
    // other object all children would be hidden.
    for (Object* part : node.Children())
        part->Show(part == &page);
}

void ItemDetail::Open(float height, bool inBag, const char* use) {
    Layouter::Set(node, Measure::Height, inBag ? height : Measures::Content);
    // The page of the bag makes room, so that nothing in it is out of reach.
    Object& room = KnapsackPanel::instance->node.At("Room");
    // The reserved space has the panel's own fixed height, so both must be given the same value.
    Layouter::Set(room, Measure::Height, height);
    room.Show(inBag);

    // Hides all other children, including the text that CompareWith may have left, so the piece's
    // parts can only be shown after this.
    ShowOnly(At("Content"));
    Show("Piece", piece != nullptr);
    Show(PieceText, piece != nullptr);
    Hide("Content/Make");
    Show("Content/Image", item != nullptr);
    Show("Content/Star", item != nullptr);
    Hide("Content/Sell");
    Hide("Content/Contrast");
    // Tests the first character, which is zero for "". The pointer itself must not be null.
    Show("Content/Use", *use);
    SetText("Content/Use/Text", use);
    Show("Content/InputField", item && *use);
    Show("Content/All", item && *use && inBag && item->Count() > 1);
    // Keeps a number typed for the previous item from being applied to this one.
    At("Content/InputField").Get<InputField>()->Set("1");
    ShowLock();
    ShowFavourite();
    node.Show();
}

// ---- the buttons

void ItemDetail::ShowLock() {
    // A stack's lock is that of the bag's stack of the same name, as the one shown may be a
    // shop's. Without such a stack there is nothing to lock and the button is hidden.
    auto owned = item ? Player::current->bag.FindItem(item->nickName) : nullptr;
    Show("Content/Lock", piece ? IsOwn(piece) : owned != nullptr);
    SetText("Content/Lock", (piece ? piece->lockItem : owned && owned->lockItem) ? "解锁" : "上锁");
}

void ItemDetail::SwitchLock() {
    auto owned = item ? Player::current->bag.FindItem(item->nickName) : nullptr;
    if (piece)
        piece->lockItem = !piece->lockItem;
    else if (owned)
        owned->lockItem = !owned->lockItem;
    ShowLock();
    // The cells mark locked things, so they are drawn again.
    KnapsackPanel::instance->Redraw();
    Game().SaveGame(false);
}

void ItemDetail::ShowFavourite() {
    const auto& names = Player::current->mo->hotNick;
    bool favourite = item && std::find(names.begin(), names.end(), item->nickName) != names.end();
    SetText("Content/Star", favourite ? "★" : "☆");
}

void ItemDetail::SwitchFavourite() {
    auto& names = Player::current->mo->hotNick;
    auto known = std::find(names.begin(), names.end(), item->nickName);
    std::string name = GetQualityColor(*item);
    const KnapsackPanel& bag = *KnapsackPanel::instance;
    // The star removes only while the bag is open at its favourites tab. Anywhere else it adds,
    // and a name already listed is merely reported.
    bool removes = bag.node.IsShown() && bag.CurrentTab() == KnapsackPanel::FavouriteTab;
    if (!removes && known != names.end())
        return Game().ShowRollTip(name + "已经在收藏列表，无需操作");
    if (!removes)
        names.push_back(item->nickName);
    else if (known != names.end())
        names.erase(known);
    Game().ShowRollTip("已将" + name + (removes ? "移除收藏列表" : "加入收藏列表"));
    ShowFavourite();
    Game().SaveGame(false);
}

void ItemDetail::Sell() {
    Equipment::Recovery(piece, true, true);
    Game().UpdateTopUI(false, false);
    Close();
    KnapsackPanel::instance->OpenKnapsack(KnapsackPanel::EquipmentTab);
}

void ItemDetail::Use() {
    // Must be tested first: ShowPiece doesn't clear `purchase`, which may still hold the buyer of
    // an item shown earlier.
    if (piece)
        return KnapsackPanel::instance->UseEquipment(piece);
    int count = TypedCount(At("Content/InputField").Get<InputField>()->Get());
    // A copy: the shop may show the thing anew while it sells it.
    if (auto buy = purchase)
        return buy(count);
    KnapsackPanel::instance->UseItem(*item, count);
}
