#pragma once
#include <filesystem>

// Begins a database in the folder with every row that can still be read of a damaged file. It knows no table by name.
// Meant for the few rows of one player's server: its time grows with their square.
void Salvage(const std::filesystem::path& damaged, const std::filesystem::path& folder);
