/*
 * Keeps the notes as texts in the role's activelist, each made of its kind, a space and its
 * content. Note saves the game itself, while RemoveNote leaves that to its caller.
 */
#include "server/Unanswered.h"
#include "model/Player.h"
#include "model/World.h"

namespace unanswered {

namespace {
std::string Head(std::string_view kind) {
    // The space keeps kinds apart: "horn " doesn't match a note that starts with "horn2 ".
    return std::string(kind) + " ";
}
}

void Note(Player& role, std::string_view kind, std::string_view what) {
    RemoveNote(role, kind);
    role.log->activelist.push_back(Head(kind).append(what));
    Game().SaveGame(false);
}

std::optional<std::string> FindNote(const Player& role, std::string_view kind) {
    for (std::string head = Head(kind); const std::string& note : role.log->activelist)
        if (note.starts_with(head))
            return note.substr(head.size());
    return std::nullopt;
}

void RemoveNote(Player& role, std::string_view kind) {
    std::erase_if(role.log->activelist,
                  [head = Head(kind)](const std::string& note) { return note.starts_with(head); });
}

}
