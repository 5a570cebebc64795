#pragma once
#include "model/Player.h"

// The four pieces that aren't found but raised with materials. These functions need no open page.
namespace accessories {

// How a piece that rises by levels is raised: hidden weapon, fashion or mount.
struct Track {
    Equipment::Place place;
    std::string_view material;
    int source;
};
inline constexpr Track HiddenWeapon{Equipment::HiddenWeapon, "空冥石", 48}, Fashion{Equipment::Fashion, "龙鳞", 45},
    Mount{Equipment::Mount, "龙血石", 44};

// The role's piece of that track; null while it has none.
const Equipment* PieceOf(const Player& role, const Track& track);

struct Step {
    int price, level; // how much material it takes, and the level it leads to
};
// The next step of the role's piece; none without the piece, and at the end of its track.
std::optional<Step> NextStep(const Player& role, const Track& track);
// Raises the piece by its next step if the role can pay for it, and saves. Returns whether it did; the caller must then
// recalculate the role's values.
bool Advance(Player& role, const Track& track);

// The magic weapon rises by stars, for which all four orbs are paid, and by one "+" when its stars are full.
inline constexpr std::array<std::string_view, 4> Orbs{"青龙宝珠", "朱雀宝珠", "白虎宝珠", "玄武宝珠"};

struct StarStep {
    int price;    // of each orb
    int mustHold; // what the bag must hold of each; for many stars at once it may be more
    int stars;
};
// Why the magic weapon can't rise, whatever the bag holds; "" when it can.
std::string MagicWeaponRefusal(const Player& role);
StarStep NextStars(const Player& role);
bool HoldsOrbs(const Player& role, const StarStep& step);
// Raises the magic weapon by its next stars and saves; the caller must then recalculate the role's values. Returns
// false, after telling the player, when it can't rise.
bool MagicWeaponLV(Player& role);

// Raises all four pieces as far as the bag's materials and a high limit of steps allow, without a tip for each step,
// and saves once.
void QuickUpgrade(Player& role);
// Raises each of the four pieces by at most a hundred steps, without any tip. Every step saves.
void QuickQuick(Player& role);

}
