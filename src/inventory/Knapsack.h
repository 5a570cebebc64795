#pragma once
#include "engine/Component.h"
#include "model/Equipment.h"
#include "model/Item.h"
#include <memory>
#include <vector>

// The bag. Its panel is the tab "Article".
class Knapsack : public Component {
public:
    static inline Knapsack* instance = nullptr;

    std::vector<std::shared_ptr<Item>> itemList; // one stack an item, in bag order
    std::vector<std::shared_ptr<Equipment>> equipmentList;

    void Created() override { instance = this; }
    void Destroyed() override {
        if (instance == this)
            instance = nullptr;
    }
};
