#pragma once
#include "model/GangBonus.h"
#include "model/Player.h"
#include "model/World.h"
#include "tools/curve/Diary.h"
#include "tools/curve/Sheets.h"
#include <optional>

// A new role and the world around it, without a screen or a server. Its player says yes to every question. Only one
// simulation exists at a time: its role is Player::current.
class Simulation : World {
public:
    explicit Simulation(const Sheets& sheets);
    ~Simulation() override;

    // Uses `count` of the item, as its button in the bag does. Returns false when none was used.
    bool Use(std::string_view item, double count = 1);
    bool UseAll(std::string_view item) { return Use(item, bag.Count(item)); }
    // How many more of the item the bag holds than the next breakthrough takes; below 0 when some are lacking.
    double Spare(std::string_view item) const;
    bool DoorTakes(std::string_view item) const { return Spare(item) < bag.Count(item); }

    const Sheets& sheets;
    Player& role;
    Knapsack& bag = role.bag;
    double now = 0; // seconds since the role was made
    Diary diary{role, now};
    std::optional<GangBonus> gang;

private:
    std::int64_t Now() override;
    void Ask(Question question) override { question.action(); }
    void ChangeArt() override;
    void UpdateTopUI(bool down, bool calculation) override;
    void SaveGame(bool) override { diary.NoteLevel(); } // every new level is saved
    const GangBonus* Gang() override { return gang ? &*gang : nullptr; }
};
