#pragma once

class Knapsack;

// What makes room in the bag. Both report what they brought, and return how many pieces or stacks have gone; neither
// touches what is locked.

// Sells the pieces of one star up to so many.
int SellEquipment(Knapsack& bag, int stars);

// Turns gems into gem points and saves. Grades 1 to 9 take all gems up to that level, 10 to 12 only their own kind
// (洪荒, 混沌, 鸿蒙), and a higher one these three.
int RecycleGems(Knapsack& bag, int grade);
