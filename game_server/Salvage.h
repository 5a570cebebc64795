#pragma once
#include <cstdint>
#include <filesystem>
#include <set>

// Of accounts: any, none, or those whose numbers then stay reserved.
enum class Loss { Any, NoAccount, Accounts };

struct Salvaged {
    std::filesystem::path damaged; // where that file is kept
    bool allAccounts = true;
    std::set<std::int64_t> lost; // the numbers of accounts, where anything still tells them; nobody gets these
};

// Replaces a folder's damaged database by one with every row that can still be read. Whenever it ends before that, the
// damaged one is still in its place.
// Throws a std::runtime_error that says what to do when more would be lost than may be.
Salvaged Salvage(const std::filesystem::path& folder, Loss allowed);
