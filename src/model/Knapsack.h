#pragma once
#include "model/Equipment.h"
#include "model/Item.h"
#include <memory>
#include <string_view>
#include <vector>

// All that the role owns and doesn't wear. It never saves the game by itself; callers do after a settled change. To pay
// for one thing with another, use a Trade.
class Knapsack {
public:
    static constexpr double LargestStack = 2.1e9;

    std::vector<std::shared_ptr<Item>> itemList; // one stack an item, in bag order
    std::vector<std::shared_ptr<Equipment>> equipmentList;

    // Adds so many of an item, or takes them. The item only names the kind: a new stack is a copy from the catalogue.
    // False, after a tip, when it couldn't be done. The source tells what for; the bag doesn't read it.
    bool AddItem(const Item* item, bool add, int count, int source);
    bool AddItem(const Item& item, bool add, int count, int source) { return AddItem(&item, add, count, source); }
    // How many AddItem takes from a stack, or adds to one, when asked for so many: of millions it is a little less.
    static int Moved(int count);
    // Puts the piece itself into the bag, or takes it out.
    void AddEquipment(std::shared_ptr<Equipment> piece, bool add);
    // Wears a piece of the bag; the one worn before takes its place in the bag. False when the role can't.
    bool Wear(std::shared_ptr<Equipment> piece);

    // The bag's own stack, or none.
    std::shared_ptr<Item> FindItem(std::string_view nickName) const;
    std::shared_ptr<Item> FindItemById(std::string_view id) const;
    double Count(std::string_view nickName) const; // 0 without a stack
    // The first piece with these words in its name, or none.
    std::shared_ptr<Equipment> FindEquipment(std::string_view words) const;
    std::vector<std::shared_ptr<Item>> FindGemPrice() const; // the gems

    // Places left. A full bag first clears itself, and then still takes a few things more than it should.
    int FreeStacks() const;
    int FreePieces() const;
    // What a full bag couldn't take. It is said also in a batch that is silent otherwise.
    static void TellOfLoss(const std::string& what);
    void ClearGems();
    void ClearEquipment();

    // What the ingot notes of the bag are worth, as far as they can be used at once.
    double GetAllYB() const;
    // The same, and takes them out.
    double TakeAllYB();

private:
    bool AddNewStack(const Item& item, int count);
    bool AddToStack(Item& stack, const Item& item, int count);
    bool RemoveFromStack(const std::shared_ptr<Item>& stack, int count);
    void PutIn(std::shared_ptr<Equipment> piece);
};
