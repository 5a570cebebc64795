#pragma once
#include <string>
#include <string_view>

// Small settings that outlive the game, kept in the player's home folder.
class Preferences {
public:
    static int GetInt(std::string_view key); // 0 for none
    static void SetInt(std::string_view key, int value);
    static std::string GetText(std::string_view key);
    static void SetText(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);
    static void DeleteAll();
};

// Account names and passwords, kept in the player's home folder. A key that only this user can read encrypts them.
class Credentials {
public:
    static std::string Get(std::string_view key);
    static void Set(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);
};
