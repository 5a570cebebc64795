#pragma once
#include <string>
#include <string_view>

class Object;
class Player;

// What the pages of a role's growth have in common.

// In jade when it is enough, in cinnabar when it isn't.
std::string Judged(const std::string& text, bool met);
// "3/15", judged.
std::string OwnedOfNeeded(double owned, double needed);

// Shows a button, a card or a seal in its chosen state, or as it was.
void Mark(Object& object, bool chosen);
// Fills a row of price.xml.
void ShowPrice(Object& row, const Player& role, std::string_view item, double needed);
