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
// An item's name in the colour of its quality, whether or not the role has any.
std::string ColouredName(std::string_view item);
std::string FirstCharacter(std::string_view name);

// Shows a button, a card or a seal in its chosen state, or as it was.
void Mark(Object& object, bool chosen);
// Fills a row of price.xml.
void ShowPrice(Object& row, const Player& role, std::string_view item, double needed);
