#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"
#include "model/LevelUp.h"

inline constexpr float TopIntensify = 15;
inline constexpr float LastSafeIntensify = 9; // above it a failure may cost levels

// Why the piece can't be intensified at all, or "".
std::string IntensifyRefusal(const Equipment& piece);
// The table's row for the piece's intensify level: the chance and the gold of the next step, and the factor for the
// base values.
const LevelUp& IntensifyRow(const Equipment& piece);
// The bag's scrolls and charms that help with a try, in the bag's order.
std::vector<std::shared_ptr<Item>> IntensifyAids();
// How many levels a failure at that level costs, for a roll from 0 to 99.
int LevelsLost(float level, int roll);

// Works the piece's values out from its base values, its intensify level and its inscription.
void ApplyIntensify(Equipment& piece);
// Works out a worn piece's values as ApplyIntensify does, and updates its power and the role's values.
void IntensifyFinish(Equipment& piece);

// Intensifies one piece, try by try, while its page is open.
class Intensifying {
public:
    explicit Intensifying(Piece piece) : piece(std::move(piece)) {}

    std::string aid; // the name of a scroll or a charm; it is dropped when the bag has no more

    // Pays for a try, makes it and saves. If refused, tells the player why and returns false.
    bool Try();

private:
    std::string Refusal();
    void Roll();
    void Fail();

    Piece piece;
    bool warned = false; // whether the player knows the risk; one warning is enough
};
