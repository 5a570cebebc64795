#pragma once
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include <gtest/gtest.h>
#include <map>

// A role in a world whose tables hold only the rows that a test puts into them.
class Rules : public testing::Test, protected World {
protected:
    using Columns = std::map<int, std::string>;

    Rules() {
        Player::current = role;
        World::Set(this);
    }
    ~Rules() override {
        Player::current = nullptr;
        World::Set(nullptr);
        LoadConfig::instance = std::make_shared<LoadConfig>();
    }

    // A table row with that many columns, which are 0 where `cells` has nothing.
    static std::string Row(int columns, const Columns& cells) {
        std::string row;
        for (int i = 0; i < columns; i++)
            row += (i ? "," : "") + (cells.contains(i) ? cells.at(i) : "0");
        return row;
    }
    void PutRow(const std::string& table, int row, const std::string& text) { tables[table][row] = text; }
    void Load() {
        LoadConfig::Init([this](std::string_view path) {
            std::string text;
            const auto& rows = tables[std::string(path)];
            char end = path.starts_with("A_New_Config") ? '&' : '#';
            for (int row = 0; !rows.empty() && row <= rows.rbegin()->first; row++)
                text += (row ? std::string(1, end) : "") + (rows.contains(row) ? rows.at(row) : "");
            return text;
        });
    }
    // Puts an item into the catalogue. Its id is its place there.
    void PutItem(int place, const std::string& name, Columns more = {}) {
        more.insert({{1, std::to_string(place)}, {2, name}});
        PutRow("Config/BaseProp", 2 + place, Row(21, more));
    }

    // Makes the bag hold exactly that many of the item, whatever its limits are.
    void Hold(std::string_view item, double count) {
        if (count == 0)
            std::erase(bag.itemList, bag.FindItem(item));
        else if (auto stack = bag.FindItem(item))
            stack->SetCount(count);
        else
            bag.itemList.emplace_back(GetItem(item, ByName))->SetCount(count);
    }

    void ShowTip(const std::string& text) override { tips.push_back(text); }
    void ShowRollTip(const std::string& text) override { tips.push_back(text); }
    void QuestionLog(int code, const std::string& text) override { tips.push_back(std::to_string(code) + " " + text); }

    std::shared_ptr<Player> role = std::make_shared<Player>();
    std::map<std::string, std::map<int, std::string>> tables;
    Knapsack& bag = role->bag;
    std::vector<std::string> tips;
};
