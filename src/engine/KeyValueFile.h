#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

// A JSON file of named texts: settings and preferences. Numbers and switches in it count as texts.
class KeyValueFile {
public:
    using Map = std::map<std::string, std::string, std::less<>>;

    KeyValueFile() = default;
    // Reads a file. One that can't be understood is reported and counts as empty.
    explicit KeyValueFile(std::filesystem::path file);
    // Returns what a file holds, or nothing when there is no file. Throws a std::runtime_error that names the place of
    // a fault.
    static Map Read(const std::filesystem::path& file);

    // Reads another file, unless it is this one already: the home folder of a test or a driven game may move. From then
    // on only the file's owner may read it: the account's password can be derived from the preferences.
    KeyValueFile& SwitchTo(const std::filesystem::path& wanted);
    const std::string* Find(std::string_view name) const;
    // These change the texts and write the file at once.
    void Set(std::string_view name, std::string_view value);
    void Delete(std::string_view name);
    void Clear();

private:
    void Write() const;

    std::filesystem::path file;
    Map texts;
};
