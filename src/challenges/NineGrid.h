#pragma once
#include <vector>

class Player;

// The game of the nine cells. A play rolls cell after cell; each new one pays the next prize, and the first that is
// open already ends it. The prizes and the day's counts are the role's; which cells are open is never saved.
class NineGrid {
public:
    static constexpr int Cells = 9, PlayPrice = 30'000, ResetPrice = 70'000;

    // The open cells, numbered from 1, in the order they were opened: the first has paid the first prize.
    const std::vector<int>& Opened() const { return already; }
    bool IsCleared() const { return already.size() == Cells; }

    // Gives a role without prizes its first ones, free of charge.
    static void Init(Player& role);
    // Draws new prizes and closes all cells, for one of the day's resets. Refused or not, it counts against the day's
    // limit.
    void ResetGame(Player& role);
    // Makes one play. Returns false when it is refused.
    bool LuckNine(Player& role);
    // Plays until the board is cleared, a hundred times at most.
    void Luck100(Player& role);

private:
    std::vector<int> already;
    int star = 0; // rolls since the last reset
};
