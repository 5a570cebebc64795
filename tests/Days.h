#pragma once
#include "engine/Resources.h"
#include "tests/Rules.h"
#include <gmock/gmock.h>

// A role of level 35, made the day before `Monday`, among the game's own tables.
class Days : public Rules {
protected:
    using Counts = std::map<std::string, double>;
    static inline const DateTime Monday{2026, 1, 5, 10};

    Days() {
        LoadConfig::Init([](std::string_view path) { return Resources::Text(path); });
        role->level = 35;
        role->log->signlist = {"2026-01-04 09:00"};
    }

    Counts InBag() const {
        Counts counts;
        for (const auto& stack : bag.itemList)
            counts[stack->nickName] = stack->Count();
        return counts;
    }
    // Leaves so many places free; below 0 the bag is fuller than it should be.
    void LeavePlaces(int places) { role->log->maxItemBagCount = static_cast<float>(std::ssize(bag.itemList) + places); }

    void SaveGame(bool) override {
        if (World::save)
            saves.push_back({ToJson(*role), InBag()});
    }
    // There was one save, and nothing came after it.
    void ExpectOneSaveOfAll() {
        ASSERT_EQ(saves.size(), 1U);
        EXPECT_TRUE(saves[0].first == ToJson(*role));
        EXPECT_EQ(saves[0].second, InBag());
    }

    std::vector<std::pair<std::string, Counts>> saves;
};
