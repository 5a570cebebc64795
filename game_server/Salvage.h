#pragma once
#include <filesystem>

enum class Loss { Any, NoAccount };

// Replaces a folder's damaged database by one with every row that can still be read, and returns where the damaged one
// is kept. Whenever it ends before that, the damaged one is still in its place.
// Throws a std::runtime_error that says what to do when more would be lost than may be.
std::filesystem::path Salvage(const std::filesystem::path& folder, Loss allowed);
