#pragma once
#include <string>

class Player;

// The server may take a write whose answer is then lost. So an attack that pays is noted in the role before it is
// sent, and paid by whoever strikes the note out: the answer, or a later read that finds the attack in the record.
namespace unanswered {

// Saves the game.
void Note(Player& role, const std::string& attack);
// False when there is no such note.
bool Strike(Player& role, const std::string& attack);

}
