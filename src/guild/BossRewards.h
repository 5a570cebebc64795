#pragma once
#include "guild/Gang.h"

// "[天山]" in the sect's colour; "" for what is no sect.
std::string SectTag(const std::string& sect);
// Who dealt how much to the boss: the first so many by name. A master also sees their damage in 30 rounds.
std::string DamageRoster(const Gang& gang, std::size_t most, bool forMaster);
// The member's place by damage, from 1; 0 for a stranger.
int DamagePlace(const Gang& gang, std::string_view id);

constexpr int LeastRounds = 50; // against one boss, for its reward

// What the last boss that fell brings one who fought it.
struct BossReward {
    std::string refusal = {};       // "" when it can be claimed
    std::optional<int> rounds = {}; // that he fought it; the shop goes by them, even when they are too few for a reward
    std::string win = {}, roster = {};
    int level = 0, place = 0;

    int Contribution() const;
    double Experience(const Player& role) const; // before the role's own factor

    void NoteRounds(Player& role) const;
    // The guild's side; and the role's, when the server has taken that.
    void Credit(Gang& gang, std::string_view id) const;
    void Pay(Player& role) const;
};
BossReward BossRewardOf(const Gang& gang, const Player& role);
