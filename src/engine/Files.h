#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Files of the player's home folder.
class Files {
public:
    static std::optional<std::string> Read(const std::filesystem::path& file);
    // Writes the whole file anew. A crash or a full disk on the way leaves the old one as it was.
    static bool Replace(const std::filesystem::path& file, std::string_view contents);
    // The same, and only this user may read it.
    static bool ReplacePrivate(const std::filesystem::path& file, std::string_view contents);
};

// A new, empty folder that ends with everything in it.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::filesystem::path path;
};
