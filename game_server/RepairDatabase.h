#pragma once
#include <cstdint>
#include <filesystem>
#include <set>

// What a repair may lose: anything, anything but accounts, or accounts too, whose numbers then stay reserved.
enum class Loss { Any, NoAccount, Accounts };

struct RepairedDatabase {
    std::filesystem::path damaged; // where the damaged file is kept
    // Both are unknown where any loss was allowed.
    bool allAccounts = true;
    std::set<std::int64_t> lost; // the lost accounts' numbers, where anything still tells them; nobody gets these
};

// Replaces a folder's damaged database by one with every row that can still be read. If it is interrupted, the damaged
// one is still in place. Throws a std::runtime_error that says what to do when more would be lost than `allowed`.
RepairedDatabase RepairDatabase(const std::filesystem::path& folder, Loss allowed);
