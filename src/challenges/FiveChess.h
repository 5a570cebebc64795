#pragma once
#include "challenges/Puzzle.h"
#include "engine/Component.h"

// The activity 珍珑棋局. A deal that was begun waits for the player while he looks elsewhere.
class FiveChess : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    void Draw(); // builds the pieces
    void AskToEnd();
    // Lets the puzzle do that for the role, now, and shows what came of it.
    template <class Move>
    void Play(Move move);
    void UpdateUI();

    Puzzle puzzle;
};
