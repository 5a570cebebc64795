#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

// A JSON file of named texts: settings and preferences. Numbers and switches in it count as texts.
class NamedTexts {
public:
    using Map = std::map<std::string, std::string, std::less<>>;

    NamedTexts() = default;
    // Reports a file that is there and can't be understood, and begins without it.
    explicit NamedTexts(std::filesystem::path file);
    // What a file holds, nothing when there is none. Throws a std::runtime_error that names the place of a fault.
    static Map Read(const std::filesystem::path& file);

    // Reads another file, unless it is this one already: the home folder of a test or a driven game may move.
    // Only its owner may read it from then on: among the preferences is what the account's password follows from.
    NamedTexts& Follow(const std::filesystem::path& wanted);
    const std::string* Find(std::string_view name) const;
    // These write the file at once.
    void Set(std::string_view name, std::string_view value);
    void Delete(std::string_view name);
    void Clear();

private:
    void Write() const;

    std::filesystem::path file;
    Map texts;
};
