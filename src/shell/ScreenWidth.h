#pragma once
#include <optional>

// How much the player wants to see at once. It belongs to the device, and is counted in the player's own figures, where
// the usual canvas is 720 wide.
namespace ScreenWidth {

constexpr int Narrowest = 650, Usual = 720, Widest = 1000;

std::optional<int> Stored();
int Current();
// Stores and applies it. False, and nothing changes, when it is outside the limits.
bool Choose(int width);
void Apply();

}
