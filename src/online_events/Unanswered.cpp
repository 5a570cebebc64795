/*
 * Keeps the unpaid attacks as a list in the role, where removing a note doubles as the test for
 * paying.
 */
#include "online_events/Unanswered.h"
#include "model/Player.h"
#include "model/World.h"

namespace unanswered {

void Note(Player& role, const std::string& attack) {
    // Removes an equal note first, so the list never holds it twice.
    Strike(role, attack);
    role.log->activelist.push_back(attack);
    Game().SaveGame(false);
}

bool Strike(Player& role, const std::string& attack) {
    return std::erase(role.log->activelist, attack) > 0;
}

}
