/*
 * Looks up the game's files in an index in memory, built by the first call that needs it. Every
 * method works on that one index: lookups search it, Text also keeps what it has read in the
 * entry, and AddFolder puts another folder in front.
 */
#include "engine/Resources.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Strings.h"
#include <cstdlib>
#include <map>
#include <optional>

namespace {

namespace fs = std::filesystem;

struct Entry {
    std::string file;
    std::optional<std::string> text;
};
using Index = std::map<std::string, Entry, std::less<>>;

// emplace leaves an existing entry alone, so the folder added first wins. A folder that can't be
// opened adds nothing.
void AddTo(Index& index, const fs::path& folder) {
    std::error_code error;
    for (fs::recursive_directory_iterator file(folder, error), end; !error && file != end; file.increment(error))
        if (file->is_regular_file())
            index.emplace(file->path().lexically_relative(folder).replace_extension().generic_string(),
                          Entry{file->path().string(), {}});
}

std::vector<fs::path> Folders() {
    const char* given = std::getenv("GAME_RESOURCES");
    std::error_code error;
    // Folders from the variable are relative to the working directory, the built-in ones to the
    // program. An absolute folder replaces `from`.
    fs::path from = given ? "" : fs::read_symlink("/proc/self/exe", error).parent_path();
    std::vector<fs::path> folders;
    for (std::string_view folder : Split(given ? given : RESOURCE_FOLDERS, ":"))
        if (!folder.empty())
            folders.push_back((from / folder).lexically_normal());
    return folders;
}

// Every file by its path without the extension, so that asking for one costs no look at the disk.
Index& Known() {
    static Index index = [] {
        Index found;
        for (const auto& folder : Folders())
            AddTo(found, folder);
        return found;
    }();
    return index;
}

Entry* Find(std::string_view path) {
    if (auto found = Known().find(path); found != Known().end())
        return &found->second;
    Log::Error("the resource " + std::string(path) + " is missing");
    return nullptr;
}

}

const std::string& Resources::Text(std::string_view path) {
    static const std::string none;
    Entry* entry = Find(path);
    // An unset optional means not read yet, so an unreadable file is tried once and then stays "".
    if (entry && !entry->text)
        entry->text = Read(path);
    return entry ? *entry->text : none;
}

std::string Resources::Read(std::string_view path) {
    const Entry* entry = Find(path);
    return entry ? Files::ReadText(entry->file).value_or("") : "";
}

bool Resources::Has(std::string_view path) {
    return Known().contains(path);
}

std::vector<std::string> Resources::Sprites(std::string_view folder) {
    std::vector<std::string> names;
    std::string prefix = std::string(folder) + "/";
    // The index is sorted, so a folder's files lie in one run. For "UI", "UI/Icon" gives "Icon";
    // "UI/Old/Icon" lies deeper and is skipped.
    for (auto file = Known().lower_bound(prefix); file != Known().end() && file->first.starts_with(prefix); ++file)
        if (file->first.find('/', prefix.size()) == std::string::npos)
            names.push_back(file->first.substr(prefix.size()));
    return names;
}

std::string Resources::File(std::string_view path) {
    auto found = Known().find(path);
    return found == Known().end() ? "" : found->second.file;
}

void Resources::AddFolder(const fs::path& folder) {
    Index index;
    AddTo(index, folder);
    // merge moves over just the paths that the new folder lacks.
    index.merge(Known());
    Known().swap(index);
}
