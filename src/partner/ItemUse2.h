#pragma once
#include "partner/Partner.h"

// Using the partner's items. An item's name tells what it does.
namespace partner {

// What the screen has to do after a use.
struct Sequel {
    // These pay for themselves when the player has chosen.
    enum class Window { None, SelectJob, GemChange, Rename } window = Window::None;
    // The whole game runs so many times faster, for so many real seconds.
    int speed = 0, seconds = 0;
};

bool IsSpeedItem(const Item2& item);
// Uses one of that id, or says why not.
Sequel UseProp(Partner& p, const std::string& id);
// Spends the card on a name that has been checked.
void UseRenameCard(Partner& p, const std::string& id, const std::string& name);

}
