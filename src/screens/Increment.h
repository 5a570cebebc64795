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
    // The role fights with its first skill in every slot.
    void ResetSkill(Player& role) const;
    // The special pieces follow the role's sect.
    void SpeInit(Player& role) const;
};

// Where the sprite of a portrait lies: those from 200 on are women's.
std::string PortraitPath(int iconpath);
