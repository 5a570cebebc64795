#pragma once
#include <optional>
#include <string>
#include <string_view>

class Player;

// The server may take a write whose answer is then lost. So a write that pays or costs is noted in the role before it
// is sent, and settled by whoever strikes the note out: the answer, or a later read that finds it in the record.
// A record that the server has begun anew since can't tell; the player then has the benefit of the doubt.
namespace unanswered {

// Takes the place of the last note of that kind, and saves the game.
void Note(Player& role, std::string_view kind, std::string_view what);
std::optional<std::string> Noted(const Player& role, std::string_view kind);
void Strike(Player& role, std::string_view kind);

}
