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
    // Whether the list of those names holds the text, also as a part of one.
    bool ContainDefaultName(const std::string& nick) const;
    // Asks for a new name. The change is made when the player has settled on one and `pay` agrees.
    void ChangenickName(std::function<bool()> pay) const;
    // The portrait changes too.
    void ChangeSex(Player& role) const;
    // Whether the portrait is one of the role's sex.
    bool FitsPortrait(const Player& role, int portrait) const;
    // Makes the item's portrait the role's own, or says that it is of the other sex. Without an item it is the first of
    // the role's sex.
    void ChangeIcon(Player& role, const Item* portrait) const;
    void ShowIcon(const Player& role) const;
    // The role fights with its first skill in every slot.
    void ResetSkill(Player& role) const;
    // The special pieces follow the role's sect.
    void SpeInit(Player& role) const;
};
