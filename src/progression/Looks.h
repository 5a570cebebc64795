#pragma once
#include <string>
#include <string_view>

class Object;
class Player;

// What the pages of a role's growth have in common.

// Colours the text jade green when a requirement is met, cinnabar red when it isn't.
std::string GreenOrRed(const std::string& text, bool met);
// Both numbers as "3/15", the first in the colour that says whether it is enough.
std::string OwnedOfNeeded(double owned, double needed);

// Marks a button, a card or a seal as chosen, or takes the mark away.
void SetChosen(Object& object, bool chosen);
// Fills a row of price.xml with the item, and how many of it the role has and needs.
void ShowPrice(Object& row, const Player& role, std::string_view item, double needed);
