#pragma once
#include <cstdint>
#include <filesystem>
#include <set>

struct Rescued {
    bool anyRole = false;
    bool allAccounts = false;
    std::set<std::int64_t> lostAccounts; // lost accounts whose numbers still occur elsewhere in the file
};

// Copies to a new database what can still be read of a damaged one.
Rescued Rescue(const std::filesystem::path& damaged, const std::filesystem::path& fresh);
