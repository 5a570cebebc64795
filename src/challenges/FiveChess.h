#pragma once
#include "challenges/Puzzle.h"
#include "engine/Component.h"
#include <optional>

// The activity 珍珑棋局. A deal that was begun waits for the player while he looks elsewhere.
//
// Its pieces are smaller than a fingertip. So a finger that rests on one lights up what it would turn, may slide on to
// another, and plays where it is lifted.
class FiveChess : public Component {
public:
    void Start() override;
    void Shown() override;
    void Update() override;

private:
    void Draw(); // builds the pieces
    void WirePiece(Object& piece, Puzzle::Spot spot);
    void Tap(Puzzle::Spot spot);
    void Aim(std::optional<Puzzle::Spot> spot);
    void AskToEnd();
    // Makes a move in the puzzle for the player's role, and shows what came of it.
    template <class Move>
    void Play(Move move);
    void UpdateUI();

    Puzzle puzzle;
    std::optional<Puzzle::Spot> aimed;
    std::optional<Point> slid; // how far the finger has come from the piece it first touched
};
