#pragma once

class Knapsack;

// These make room in the bag without touching what is locked. They report the proceeds, and return the number of pieces
// or stacks removed.

// Sells the pieces that have from one to `stars` stars.
int SellEquipment(Knapsack& bag, int stars);

// Turns gems into gem points and saves. Grades 1 to 9 take all gems up to that level, 10 to 12 only their own kind
// (洪荒, 混沌, 鸿蒙), and a higher grade these three kinds.
int RecycleGems(Knapsack& bag, int grade);
