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

    // In a shop the action buys as many as are asked for, and a line of the shop's own names the price.
    void ShowItem(std::shared_ptr<Item> stack, ItemState place, std::function<void(int count)> buy = {},
                  const std::string& price = "");
    void ShowEquipment(std::shared_ptr<Equipment> shown, ItemState place);
    // A piece that nobody has yet: it can only be looked at.
    void Preview(std::shared_ptr<Equipment> shown);
    // Describes a worn piece beside the one shown; the buttons go on acting on that one.
    void CompareWith(Equipment& worn, ItemState place);
    // The piece that is shown, or none.
    const std::shared_ptr<Equipment>& ShownPiece() const { return piece; }
    // One of its pages in place of the details, until something is shown again.
    void ShowOnly(Object& page);
    void Close() { node.Hide(); }
    // How many are left, and whether they are locked. What has left the bag isn't shown any more.
    void RefreshCount();
    // The worn piece that is shown has changed.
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

    std::shared_ptr<Item> item; // one of them is shown
    std::shared_ptr<Equipment> piece;
    std::function<void(int count)> purchase;
};
