/*
 * Gives tests a role in the game's equipment and plays the part of the world around it. The
 * constructor loads the tables first, since pieces are made from them; Ask then records each
 * question for Said and keeps its action for Agree.
 */
#pragma once
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "equipment/WornPieces.h"
#include "tests/Rules.h"

// A role with the game's own tables. Questions wait until the test answers them.
class Smithy : public Rules {
protected:
    Smithy() {
        LoadConfig::Init(Resources::Text);
        role->level = 120;
    }

    Piece Wear(Piece piece) {
        piece->use = true;
        return role->equipmentlist[piece->WornAt()] = piece;
    }
    Piece Wear(int slot, int level) { return Wear(Equipment::CreatEquipment(slot, level, "", level)); }
    void WearGodSet(int rowLevel, int level, int blessing = 0) {
        for (int slot = 0; slot < MainSlots; slot++)
            Wear(MakeGodPiece(slot, rowLevel, level))->SetOrgan(blessing);
    }
    // Leaves so little room that the bag can't take another stack even after clearing itself.
    void LeaveNoRoom() {
        // The limit is taken from the stacks held now, so fill the bag before calling this.
        role->log->maxItemBagCount = static_cast<float>(bag.itemList.size()) - 5;
        ASSERT_EQ(bag.FreeStacks(), 0);
    }
    void FillHearts() {
        for (int heart = 1; heart <= 9; heart++)
            role->HeartAt(heart).SetCurrentLevel(8192);
    }

    void Ask(Question question) override {
        tips.push_back(question.text);
        asked = std::move(question.action);
    }
    // The action is taken out of asked before it runs, so a follow-up question it raises is kept,
    // and a second Agree without a new question fails.
    void Agree() {
        ASSERT_TRUE(asked) << "nothing was asked; the last word was " << (tips.empty() ? "" : tips.back());
        std::exchange(asked, {})();
    }
    testing::AssertionResult Said(std::string_view words) const {
        if (!tips.empty() && Contains(tips.back(), words))
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << "the last word was " << (tips.empty() ? "none" : tips.back());
    }
    void UpdateTopUI(bool, bool calculation) override { calculations += calculation; }

    std::function<void()> asked;
    int calculations = 0; // of the role's values
};
