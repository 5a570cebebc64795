#pragma once

// One row of the level table.
struct LevelUp {
    float level = 0; // experience needed to reach the row's level
    float book135 = 0, book246 = 0, book789 = 0, book9 = 0;
    float pet = 0;
    float gold = 0;
    float book135gold = 0, book246gold = 0, book789gold = 0, book9gold = 0;
    float intensifyRate = 0, intensifyGold = 0, intensifyValue = 0;
};
