#pragma once
#include <optional>

// The width of the picture, which the player chooses: the wider, the more can be seen at once. It belongs to the
// device, and is given in the numbers that the player sees, in which the usual canvas is 720 wide.
namespace ScreenWidth {

constexpr int Narrowest = 650, Usual = 720, Widest = 1000;

std::optional<int> Stored();
int Current();
// Stores and applies a width. If it is outside the limits, changes nothing and returns false.
bool Choose(int width);
void Apply();

}
