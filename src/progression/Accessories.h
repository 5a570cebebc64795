#pragma once
#include "model/Player.h"

// The four pieces that are raised with materials, not found. None of this needs an open page.
namespace accessories {

// Hidden weapon, fashion and mount rise by levels.
struct Track {
    Equipment::Place place;
    std::string_view material;
    int source;
};
inline constexpr Track HiddenWeapon{Equipment::HiddenWeapon, "空冥石", 48}, Fashion{Equipment::Fashion, "龙鳞", 45},
    Mount{Equipment::Mount, "龙血石", 44};

// None while the role has no such piece.
const Equipment* PieceOf(const Player& role, const Track& track);

struct Step {
    int price, level; // what it takes, and where it leads
};
// None without the piece, and at the end of its track.
std::optional<Step> NextStep(const Player& role, const Track& track);
// Makes it when it can be paid, and saves. The caller works the role's values out.
bool Advance(Player& role, const Track& track);

// The magic weapon rises by stars, and by one "+" when they are full.
inline constexpr std::array<std::string_view, 4> Orbs{"青龙宝珠", "朱雀宝珠", "白虎宝珠", "玄武宝珠"};

struct StarStep {
    int price; // of each orb
    int held;  // what the bag must hold of each; for many stars at once it may be more
    int stars;
};
// Why the magic weapon can't rise, whatever the bag holds; "" when it can.
std::string MagicWeaponLock(const Player& role);
StarStep NextStars(const Player& role);
bool HoldsOrbs(const Player& role, const StarStep& step);
// False, after a tip, when it stays as it is. Saves; the caller works the role's values out.
bool MagicWeaponLV(Player& role);

// Raises all four as far as the bag goes, silently, and saves once. With `cardB` the steps are the large ones.
void QuickUpgrade(Player& role);
// A hundred steps of each at most, silent, but each saved.
void QuickQuick(Player& role);

}
