/*
 * Lists the role's titles in a dropdown and saves the position that the player picks.
 */
#include "progression/TitleChoice.h"
#include "engine/Controls.h"
#include "model/World.h"
#include "progression/Titles.h"

namespace {
const Registered<TitleChoice> registered{"TitleChoice"};
}

void TitleChoice::Start() {
    node.Get<Dropdown>()->onChange.Set(RegisterTitle);
}

void TitleChoice::Shown() {
    Player& role = *Player::current;
    Dropdown& choice = *node.Get<Dropdown>();
    choice.SetOptions(ListTitles(role, Game().HallOfFame()));
    // A stored position beyond the new list is not selected. RegisterTitle isn't needed here, as
    // the role already has this title.
    if (role.title >= 0 && role.title < std::ssize(choice.Options()))
        choice.SetQuietly(role.title);
}

void TitleChoice::RegisterTitle(int place) {
    Player::current->title = place;
    Game().SaveGame(false);
}
