#pragma once
#include "guild/Gang.h"

// "[天山]" in the sect's colour; "" for anything else.
std::string SectTag(const std::string& sect);
// Lists the `most` members with the highest damage to the boss. A master also sees each one's average per 30 rounds.
std::string DamageRoster(const Gang& gang, std::size_t most, bool forMaster);
// The member's place by damage, from 1; 0 for a stranger.
int DamagePlace(const Gang& gang, std::string_view id);

constexpr int LeastRounds = 50; // against one boss, for its reward

// What the last boss that fell pays a member who fought it.
struct BossReward {
    std::string refusal = {};       // "" when it can be claimed
    std::optional<int> rounds = {}; // that he fought; they count for the shop even if too few for a reward
    std::string win = {}, roster = {};
    int level = 0, place = 0;

    int Contribution() const;
    double Experience(const Player& role) const; // before the role's own factor

    void NoteRounds(Player& role) const;
    // Credit changes the guild. Pay changes the role, once the server has accepted that.
    void Credit(Gang& gang, std::string_view id) const;
    void Pay(Player& role) const;
};
BossReward BossRewardOf(const Gang& gang, const Player& role);
