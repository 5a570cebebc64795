#pragma once
#include <memory>
#include <string>
#include <vector>

class Player;

// Creates a role that wears a full set with gems and has won all stages in reach, and makes it the current one. The
// tables must be loaded.
std::shared_ptr<Player> LateRole(int level = 255);

// Writes the current role and its bag into the home folder. Returns false when it can't be written.
bool WriteSave();

// Writes the late role's save into a home folder. The bag holds a stack of each item, 500 at most, and 100 pieces, or
// only these items: "面包=10", "更名卡". Throws for an item that doesn't exist.
bool WriteLateGame(const std::string& home, const std::vector<std::string>& items = {}, int level = 255);
