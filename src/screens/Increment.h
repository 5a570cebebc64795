#pragma once
#include <string>

class Item;
class Player;

// What a player can change about the role: the name, the portrait.
class Increment {
public:
    // A random name for a new role.
    std::string GetName() const;
    // Shows the role's portrait, and stores it when `change`. Without an item it is that of the role's sex.
    void ChangeIcon(Player& role, const Item* portrait, bool change) const;
};

// Where the sprite of a portrait lies: those from 200 on are women's.
std::string PortraitPath(int iconpath);
