/*
 * Gives growth tests a role with loaded skills and equipment, and turns the game's way of talking
 * to the player into something a test can read. Tips, rolling tips and questions all end in the
 * same record, questions are agreed to on the spot, and saves are counted instead of written.
 */
#pragma once
#include "engine/Resources.h"
#include "tests/Rules.h"
#include <gmock/gmock.h>

// A role that may use all its hearts, with the game's own tables but without a scene.
class Growth : public Rules {
protected:
    Growth() {
        LoadConfig::Init(Resources::Text);
        LoadConfig::instance->LoadSkill(*role, true);
        role->BaseEquipmentInit(true);
        role->log->maxItemBagCount = 500;
        for (int index = 1; index <= 9; index++)
            role->HeartAt(index).use = true;
        save = true;
    }

    void SetLevelAndStage(int level, int stage) {
        role->level = static_cast<float>(level);
        role->rb = static_cast<Rebirth>(stage);
    }
    void WearEight(const std::string& name, float level) {
        for (std::size_t place = 0; place < 8; place++) {
            // Each place gets a piece of its own, so a change to one doesn't show in the other
            // seven.
            auto& piece = role->equipmentlist[place] = std::make_shared<Equipment>();
            piece->nickName = name;
            piece->level = level;
        }
    }

    void ShowTip(const std::string& text) override {
        if (!noshowtip)
            Rules::ShowTip(text);
    }
    void ShowRollTip(const std::string& text) override { ShowTip(text); }
    // Agrees to every question.
    void Ask(Question question) override {
        // The text is recorded first, so it stands before whatever tips the action gives.
        ShowTip(question.text);
        question.action();
    }
    // Adds 1 while save is on and 0 while it is off.
    void SaveGame(bool) override { saves += save; }

    int saves = 0;
};
