#pragma once
#include "model/Equipment.h"
#include "model/Item.h"
#include <memory>
#include <string_view>
#include <vector>

// All that the role owns and doesn't wear. It saves the game only when it clears out gems; callers save after a settled
// change. To pay for one thing with another, use a Trade.
class Knapsack {
public:
    static constexpr double LargestStack = 2.1e9;

    std::vector<std::shared_ptr<Item>> itemList; // one stack per item, in bag order
    std::vector<std::shared_ptr<Equipment>> equipmentList;

    // Adds `count` of an item, or takes them away. The item names the kind: a new stack is a copy from the catalogue,
    // and one that is there takes over the item's `introduce`. Returns false, after a tip, when it couldn't be done.
    // `source` is the number of the reason; the bag ignores it.
    bool AddItem(const Item* item, bool add, int count, int source);
    bool AddItem(const Item& item, bool add, int count, int source) { return AddItem(&item, add, count, source); }
    // How many AddItem really takes from a stack, or adds to one, when asked for `count`: a bit less above 9.6 million.
    static int MovedCount(int count);
    // Puts the piece itself into the bag, or takes it out.
    void AddEquipment(std::shared_ptr<Equipment> piece, bool add);
    // Wears a piece of the bag; the one worn before goes into the bag. Returns false when the role can't wear it.
    bool Wear(std::shared_ptr<Equipment> piece);

    // The bag's own stack of an item, or null.
    std::shared_ptr<Item> FindItem(std::string_view nickName) const;
    std::shared_ptr<Item> FindItemById(std::string_view id) const;
    double Count(std::string_view nickName) const; // 0 without a stack
    // The first piece with these words in its name, or null.
    std::shared_ptr<Equipment> FindEquipment(std::string_view words) const;
    std::vector<std::shared_ptr<Item>> FindGemPrice() const; // the stacks of gems up to level 15

    // The places left, including a few beyond the bag's size, which a full bag still fills after clearing itself.
    int FreeStacks() const;
    int FreePieces() const;
    // Tells the player what a full bag couldn't take, even during a batch that is silent otherwise.
    static void TellOfLoss(const std::string& what);
    void ClearGems();
    void ClearEquipment();

    // The ingots that the bag's notes are worth, as far as they can be used at once.
    double GetAllYB() const;
    // Takes the notes that can be used at once out of the bag, and returns the ingots that they are worth.
    double TakeAllYB();

private:
    bool AddNewStack(const Item& item, int count);
    bool AddToStack(Item& stack, const Item& item, int count);
    bool RemoveFromStack(const std::shared_ptr<Item>& stack, int count);
    void PutIn(std::shared_ptr<Equipment> piece);
};
