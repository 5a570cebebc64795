#pragma once
#include "engine/Component.h"
#include "model/Enums.h"
#include <functional>
#include <memory>

class Equipment;
class Item;

// The panel that shows one stack or one piece, wherever it is, with what can be done to it there.
class ItemDetail : public Component {
public:
    static inline ItemDetail* instance = nullptr;

    // Shows a stack. In a shop, `buy` buys as many as are asked for, and `price` is the shop's own line on the price.
    void ShowItem(std::shared_ptr<Item> stack, ItemState place, std::function<void(int count)> buy = {},
                  const std::string& price = "");
    void ShowEquipment(std::shared_ptr<Equipment> shown, ItemState place);
    // Shows a piece only to be looked at, such as one that nobody has yet.
    void Preview(std::shared_ptr<Equipment> shown);
    // Describes a worn piece next to the one shown, on which the buttons still act.
    void CompareWith(Equipment& worn, ItemState place);
    // The piece that is shown, or none.
    const std::shared_ptr<Equipment>& ShownPiece() const { return piece; }
    // Shows one of the panel's pages in place of the details, until something is shown again.
    void ShowOnly(Object& page);
    void Close() { node.Hide(); }
    // Shows how many of the item are left and whether they are locked. Closes the panel when the last one has left the
    // bag.
    void RefreshCount();
    // Call this when the worn piece that is shown has changed.
    void RefreshWornPiece();

    void Created() override { instance = this; }
    void Start() override;
    void Hidden() override;
    void Destroyed() override;

private:
    void ShowPiece(std::shared_ptr<Equipment> shown, ItemState place, bool preview);
    void Open(float height, bool inBag, const char* use);
    void ShowLock();
    void SwitchLock();
    void ShowFavourite();
    void SwitchFavourite();
    void Sell();
    void Use();

    std::shared_ptr<Item> item; // either this or `piece` is shown
    std::shared_ptr<Equipment> piece;
    std::function<void(int count)> purchase;
};
