#include "engine/Resources.h"
#include "engine/Log.h"
#include "engine/Strings.h"
#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <map>
#include <optional>

namespace {

namespace fs = std::filesystem;

struct Entry {
    fs::path file;
    std::optional<std::string> text;
};
using Index = std::map<std::string, Entry, std::less<>>;

void AddTo(Index& index, const fs::path& folder) {
    std::error_code error;
    for (fs::recursive_directory_iterator file(folder, error), end; !error && file != end; file.increment(error))
        if (file->is_regular_file())
            index.emplace(file->path().lexically_relative(folder).replace_extension().generic_string(),
                          Entry{file->path(), {}});
}

std::vector<fs::path> Folders() {
    std::vector<fs::path> folders;
    auto add = [&](std::string_view list) {
        for (std::string_view folder : Split(list, ":"))
            if (!folder.empty())
                folders.emplace_back(folder);
    };
    if (const char* given = std::getenv("GAME_RESOURCES")) {
        add(given);
        return folders;
    }
    std::error_code error;
    auto installed = fs::read_symlink("/proc/self/exe", error).parent_path() / "resources";
    if (fs::exists(installed, error))
        folders.push_back(installed);
    add(RESOURCE_FOLDERS);
    return folders;
}

// Every file by its path without an ending, so that asking for one costs no look at the disk.
Index& Files() {
    static Index index = [] {
        Index found;
        for (const auto& folder : Folders())
            AddTo(found, folder);
        return found;
    }();
    return index;
}

}

const std::string& Resources::Text(std::string_view path) {
    static const std::string none;
    auto found = Files().find(path);
    if (found == Files().end()) {
        Log::Error("the resource " + std::string(path) + " is missing");
        return none;
    }
    auto& [file, text] = found->second;
    if (!text) {
        std::ifstream in(file, std::ios::binary);
        text.emplace(std::istreambuf_iterator<char>(in), std::istreambuf_iterator<char>());
    }
    return *text;
}

bool Resources::Has(std::string_view path) {
    return Files().contains(path);
}

std::vector<std::string> Resources::Sprites(std::string_view folder) {
    std::vector<std::string> names;
    std::string prefix = std::string(folder) + "/";
    for (auto file = Files().lower_bound(prefix); file != Files().end() && file->first.starts_with(prefix); ++file)
        if (file->first.find('/', prefix.size()) == std::string::npos)
            names.push_back(file->first.substr(prefix.size()));
    return names;
}

std::string Resources::File(std::string_view path) {
    auto found = Files().find(path);
    return found == Files().end() ? "" : found->second.file.string();
}

void Resources::AddFolder(const fs::path& folder) {
    Index index;
    AddTo(index, folder);
    index.merge(Files());
    Files().swap(index);
}
