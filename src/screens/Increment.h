#pragma once
#include <functional>
#include <string>

class Item;
class Player;

// What a player can change about the role: the name, the sex, the portrait.
class Increment {
public:
    // A random name for a new role.
    std::string GetName() const;
    // Whether the text is one of the names that GetName picks from, or a part of one.
    bool ContainDefaultName(const std::string& nick) const;
    // Asks for a new name. The change is made when the player has settled on one and `pay` returns true.
    void ChangenickName(std::function<bool()> pay) const;
    // Changes the role's sex, and its portrait to one of that sex.
    void ChangeSex(Player& role) const;
    // Whether the portrait is one of the role's sex.
    bool FitsPortrait(const Player& role, int portrait) const;
    // Gives the role the item's portrait, or tells the player that it is of the other sex. Without an item the role
    // gets the first portrait of its sex.
    void ChangeIcon(Player& role, const Item* portrait) const;
    void ShowIcon(const Player& role) const;
    // Puts the role's first skill into every slot.
    void ResetSkill(Player& role) const;
    // Makes the role's magic weapon, hidden weapon, mount and fashion anew, at their present levels.
    void SpeInit(Player& role) const;
};
