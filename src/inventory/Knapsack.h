#pragma once
#include "engine/Component.h"
#include "model/Enums.h"
#include "model/Equipment.h"
#include "model/Item.h"
#include <memory>
#include <string_view>
#include <vector>

// The bag: all that the role owns and doesn't wear. Its panel is the tab "Article".
//
// It never saves the game by itself; callers do after a settled change. To pay for one thing with another, use a Trade.
class Knapsack : public Component {
public:
    static inline Knapsack* instance = nullptr;
    static constexpr double LargestStack = 2.1e9;

    std::vector<std::shared_ptr<Item>> itemList; // one stack an item, in bag order
    std::vector<std::shared_ptr<Equipment>> equipmentList;

    void Created() override { instance = this; }
    void Destroyed() override {
        if (instance == this)
            instance = nullptr;
    }

    // Adds so many of an item, or takes them. The item only names the kind: a new stack is a copy from the catalogue.
    // False, after a tip, when it couldn't be done. The source tells what for; the bag doesn't read it.
    bool AddItem(const Item* item, bool add, int count, int source);
    // Puts the piece itself into the bag, or takes it out.
    void AddEquipment(std::shared_ptr<Equipment> piece, bool add);
    // Wears a piece of the bag; the one worn before takes its place in the bag. With refresh it also draws the bag anew
    // and saves.
    void UseEquipment(std::shared_ptr<Equipment> piece, bool refresh);
    // Uses so many of the bag's stack of that item, and saves. False when nothing was used; the player knows why, or has
    // a window open to decide.
    bool UseItem(const Item& item, int usecount);

    // The tabs of its panel, by the kind of item (bigtype) they show.
    enum Tab { EquipmentTab = 1, PropTab, GemTab, PetTab, MaterialTab, BookTab, OtherTab, FavouriteTab = 23 };
    // Binds the panel's buttons; once, when the role enters.
    void Register();
    void OpenKnapsack(Tab shown);
    // Draws the page again, after a change.
    void Redraw();
    Tab CurrentTab() const { return tab; }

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
    void ClearGems();
    void ClearEquipment();

    // What the ingot notes of the bag are worth, as far as they can be used at once.
    double GetAllYB() const;
    // The same, and takes them out.
    double TakeAllYB();

    // A random gem of that level, as a raw stone holds it; among the spars' kinds too when `spar`. Told in a dialog when
    // it is the only one opened.
    static std::shared_ptr<Item> GetStone(int lv, bool spar, int opened);
    // The lowest blessing among the worn main pieces: the level of the accessories' resonance.
    static int MinSuitLV();

private:
    bool AddNewStack(const Item& item, int count);
    bool AddToStack(Item& stack, const Item& item, int count);
    bool RemoveFromStack(const std::shared_ptr<Item>& stack, int count);
    void PutIn(std::shared_ptr<Equipment> piece);

    void ShowFromTop(int newPage);
    void ShowPieces();
    void ShowStacks();
    template <class T, class Open>
    void ShowThings(const std::vector<std::shared_ptr<T>>& things, Open open);
    void WearBest();

    Tab tab = FavouriteTab;
    int page = 0;
};
