#pragma once
#include "engine/Resources.h"
#include "tests/Rules.h"
#include <gmock/gmock.h>

// A role of level 35 that was created on the day before `Monday`, with the game's own tables.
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
    // Leaves that many places free in the bag. It takes five stacks more than it has places, so -5 leaves no room.
    void LeavePlaces(int places) { role->log->maxItemBagCount = static_cast<float>(std::ssize(bag.itemList) + places); }

    void SaveGame(bool) override {
        if (World::save)
            saves.push_back({ToJson(*role), InBag()});
    }
    // Expects that the game was saved exactly once, and that nothing has changed since.
    void ExpectOneSaveOfAll() {
        ASSERT_EQ(saves.size(), 1U);
        EXPECT_TRUE(saves[0].first == ToJson(*role));
        EXPECT_EQ(saves[0].second, InBag());
    }

    std::vector<std::pair<std::string, Counts>> saves;
};
