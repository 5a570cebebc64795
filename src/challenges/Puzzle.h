#pragma once
#include "engine/DateTime.h"
#include "model/ChessScore.h"

class Player;

// The flipping puzzle: a tap turns a black piece white, and with it the black ones in an unbroken line beside, above
// and below. Only the rewards taken are saved, never the board.
class Puzzle {
public:
    static constexpr int Side = 15, FreeSteps = 30, MostSteps = 62, StepPrice = 10'000, FinishPrice = 250'000;

    struct Spot {
        int row, column;
        bool operator==(const Spot&) const = default;
    };

    ChessScore board; // all white until the first deal
    int alreadyStep = 0, maxStep = FreeSteps;

    Puzzle() { board.list.assign(Side * Side, White); }
    bool IsBlack(Spot spot) const; // nothing outside the board is
    int BlackPieces() const;
    // The pieces that a tap there would turn white.
    std::vector<Spot> TurnedBy(Spot tapped) const;

    // How many rewards the role has left on that day.
    static int GetSurplusCount(const Player& role, DateTime now);

    // Deals anew if a reward can still be won; else the player hears why not.
    void Init(const Player& role, DateTime now);
    // Makes a move, and pays when it solves the board. A move that would solve it waits for room in the bag.
    void Tap(Player& role, Spot spot, DateTime now);
    void BuyStep(Player& role, DateTime now);
    // Solves the board for ingots.
    void Finish(Player& role, DateTime now);
    // Uses one of the day's rewards, the small one unless the board is solved, and deals anew if there are others left.
    void GetReward(Player& role, DateTime now);

private:
    static constexpr int Black = 0, White = 1;
    static std::size_t IndexOf(Spot spot) { return static_cast<std::size_t>(spot.row * Side + spot.column); }
};
