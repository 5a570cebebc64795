#pragma once
#include <string>
#include <string_view>

// Small settings that outlive the game, kept in the player's home folder.
class Preferences {
public:
    static int GetInt(std::string_view key, int otherwise = 0);
    static void SetInt(std::string_view key, int value);
    static std::string GetText(std::string_view key, std::string_view otherwise = "");
    static void SetText(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);
    static void DeleteAll();
};

// The same for account names and passwords: encrypted with a key that only this user's files hold.
class Credentials {
public:
    static std::string Get(std::string_view key);
    static void Set(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);
};
