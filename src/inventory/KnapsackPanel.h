#pragma once
#include "model/Equipment.h"
#include "model/Item.h"
#include "shell/Panel.h"
#include <memory>
#include <vector>

// The panel of the role's bag: the tab "Article".
class KnapsackPanel : public TabPage {
public:
    static inline KnapsackPanel* instance = nullptr;

    void Created() override { instance = this; }
    void Destroyed() override {
        if (instance == this)
            instance = nullptr;
    }

    // Wears a piece of the bag, draws the bag anew and saves.
    void UseEquipment(std::shared_ptr<Equipment> piece);
    // Uses `usecount` of the bag's stack of that item, and saves. Returns false if nothing was used: the player knows
    // why, or has a window open to decide.
    bool UseItem(const Item& item, int usecount);
    static bool UseWithoutRedraw(const Item& item, int usecount); // like UseItem, but the page isn't redrawn

    // The bag's tabs, by the kind of item (bigtype) that they show.
    enum Tab { EquipmentTab = 1, PropTab, GemTab, PetTab, MaterialTab, BookTab, OtherTab, FavouriteTab = 23 };
    void Enter() override;
    void Open() override;
    void Update() override;
    void OpenKnapsack(Tab shown);
    // Draws the page again, after a change.
    void Redraw();
    Tab CurrentTab() const { return tab; }

    // A random gem of that level, as a raw stone holds it. It can be a spar only if `spar` is set. A dialog shows it
    // when a single stone was opened.
    static std::shared_ptr<Item> GetStone(int lv, bool spar, int opened);
    // The lowest blessing among the worn main pieces: the level of the accessories' resonance.
    static int MinSuitLV();

private:
    void ShowFromTop(int newPage);
    void ShowPieces();
    void ShowStacks();
    template <class T, class Press>
    void ShowThings(const std::vector<std::shared_ptr<T>>& things, Press open);
    void WearBest();

    Tab tab = FavouriteTab;
    int page = 0;
    std::size_t drawn = 0; // fingerprint of the bag as the page shows it
};
