#pragma once
#include <filesystem>

class Gang;
class Player;

// Makes a new home folder, as a game that has been played on one device leaves it: the save, and a server that has
// known the account since the role's first day and holds the guild. The server's clock is set to the next morning, when
// the daily rewards and entries are there again. Throws when the folder is there already or can't be written.
void WriteHome(const std::filesystem::path& folder, Player& role, const Gang& guild);
