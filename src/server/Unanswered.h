#pragma once
#include <optional>
#include <string>
#include <string_view>

class Player;

// The server may accept a write although its answer is lost. So a write that pays or costs is noted in the role before
// it is sent. It is settled, and the note removed, when the answer arrives, or when a later read finds the write in the
// record. If the server has reset the record since, nobody can tell, and the player gets the benefit of the doubt.
namespace unanswered {

// Replaces the last note of that kind, and saves the game.
void Note(Player& role, std::string_view kind, std::string_view what);
std::optional<std::string> FindNote(const Player& role, std::string_view kind);
void RemoveNote(Player& role, std::string_view kind);

}
