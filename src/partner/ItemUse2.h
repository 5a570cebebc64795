#pragma once
#include "partner/Partner.h"

// Using the partner's items. What an item does is looked up by its name.
namespace partner {

// What the screen has to do after an item was used.
struct FollowUp {
    // The window to open. The item isn't spent yet: the window spends it when the player has chosen.
    enum class Window { None, SelectJob, GemChange, Rename } window = Window::None;
    // After a speed item, the whole game runs `speed` times as fast for that many real seconds.
    int speed = 0, seconds = 0;
};

bool IsSpeedItem(const Item2& item);
// Uses one item of that id, or tells the player why it can't be used.
FollowUp UseProp(Partner& p, const std::string& id);
// Spends the card and gives the partner that name, which the caller must have checked.
void UseRenameCard(Partner& p, const std::string& id, const std::string& name);

}
