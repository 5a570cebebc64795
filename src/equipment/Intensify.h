#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"
#include "model/ItemNames.h"
#include "model/LevelUp.h"

inline constexpr float TopIntensify = 15;
inline constexpr float LastSafeIntensify = 9; // above it a failure may cost levels

// Why the piece can't be intensified at all, or "".
std::string IntensifyRefusal(const Equipment& piece);
// Chance and gold of the step from the piece's level, and what that level multiplies its base values by.
const LevelUp& IntensifyRow(const Equipment& piece);
// The bag's scrolls and charms, in its order.
std::vector<std::shared_ptr<Item>> IntensifyAids();
// What a failure at that level costs by a roll of 0 to 99: 0, 1 or 2 levels.
int LevelsLost(float level, int roll);

// Works the piece's values out from its base values, its intensify level and its inscription.
void ApplyIntensify(Equipment& piece);
// The same for a worn piece that has changed: its power and the role's values follow.
void IntensifyFinish(Equipment& piece);

// One sitting at the anvil, from try to try.
class Intensifying {
public:
    explicit Intensifying(Piece piece) : piece(std::move(piece)) {}

    std::string aid; // the name of a scroll or a charm; it is dropped when the bag has no more

    // Pays, tries and saves. False when it was refused; the player knows why.
    bool Try();

private:
    std::string Refusal();
    void Roll();
    void Fail();

    Piece piece;
    bool warned = false; // of the risk: once is enough
};
