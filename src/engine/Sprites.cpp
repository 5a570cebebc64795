/*
 * Answers which sprite belongs to a path. The table is read on the first request and kept; a path
 * that it names itself is answered from there, and any other is worked out once by LookFor and
 * remembered. Missing sprites are remembered too, so each is reported once. Sprites::Get hands out
 * references into maps from which nothing is erased, so they stay valid.
 */
#include "engine/Sprites.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/RichText.h"
#include <algorithm>
#include <charconv>
#include <map>
#include <sstream>

namespace {

constexpr std::string_view BrushFolder = "Brush/", None = "-";

std::vector<std::string> Characters(std::string_view text) {
    std::vector<std::string> characters;
    while (!text.empty()) {
        std::string_view rest = text;
        NextLetter(rest);
        characters.emplace_back(text.substr(0, text.size() - rest.size()));
        text = rest;
    }
    return characters;
}

// Adds to the number at the end of a path: "icon/Boy/100" and 2 give "icon/Boy/102".
std::string AddToNumber(const std::string& path, std::size_t steps) {
    // A path without digits at its end counts as number 0: "icon/Boy" and 1 give "icon/Boy1".
    auto digits = path.find_last_not_of("0123456789") + 1;
    int number = 0;
    std::from_chars(path.data() + digits, path.data() + path.size(), number);
    return path.substr(0, digits) + std::to_string(number + static_cast<int>(steps));
}

std::vector<std::string> Columns(const std::string& line) {
    std::vector<std::string> columns;
    for (std::size_t at = 0; at < line.size();) {
        // Two or more blanks part the columns, and a single one stays inside: "a b  c" gives "a b"
        // and "c".
        auto end = std::min(line.find("  ", at), line.size());
        columns.push_back(line.substr(at, end - at));
        at = std::min(line.find_first_not_of(' ', end), line.size());
    }
    return columns;
}

struct Table {
    std::map<std::string, Sprite, std::less<>> sprites;
    std::vector<std::pair<std::string, Sprite>> patterns; // by the beginning of a path
    std::map<std::string, Sprite, std::less<>> found;     // other paths that have been asked for
};

// The file itself explains its format.
Table ReadTable() {
    Table table;
    std::istringstream lines(Resources::Text("sprites"));
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line.starts_with('#'))
            continue;
        auto columns = Columns(line);
        std::optional<Color> color;
        // The color is only emplaced where there is a fourth column, so a line with three leaves
        // it unset.
        if (columns.size() < 3 || (columns.size() > 3 && !Color::Parse(columns[3], color.emplace()))) {
            Log::Error("sprites.txt can't have the line " + line);
            continue;
        }
        std::string path = columns[0], seal = columns[1] == None ? "" : columns[1];
        auto all = Characters(columns[2]);
        // One line can describe many paths: "icon/Boy/100" with three characters fills 100, 101
        // and 102. A star at the end makes a pattern instead, for which only the first character
        // counts.
        Sprite sprite{"", all.front() == None ? "" : all.front(), seal, color};
        if (path.ends_with('*'))
            table.patterns.emplace_back(path.substr(0, path.size() - 1), sprite);
        else if (all.size() == 1)
            table.sprites[path] = sprite;
        else
            for (std::size_t i = 0; i < all.size(); i++)
                table.sprites[AddToNumber(path, i)] = {"", all[i], seal, color};
    }
    return table;
}

Table& All() {
    static Table table = ReadTable();
    return table;
}

Sprite LookFor(std::string_view path) {
    if (path.starts_with(BrushFolder))
        return {"", std::string(path.substr(BrushFolder.size())), "", {}};
    if (std::string file = Resources::File(path); !file.empty())
        return {file, "", "", {}};
    // The longest beginning wins: with "icon/" and "icon/Boy/", the path "icon/Boy/7" takes the
    // second. Among equally long ones it is the first in the table.
    const std::pair<std::string, Sprite>* best = nullptr;
    for (const auto& pattern : All().patterns)
        if (path.starts_with(pattern.first) && (!best || pattern.first.size() > best->first.size()))
            best = &pattern;
    if (best)
        return best->second;
    Log::Error("the sprite " + std::string(path) + " is missing");
    return {"", "□", "seal-missing", {}};
}

}

const Sprite& Sprites::Get(std::string_view path) {
    Table& table = All();
    if (auto named = table.sprites.find(path); named != table.sprites.end())
        return named->second;
    auto found = table.found.find(path);
    if (found == table.found.end())
        found = table.found.emplace(path, LookFor(path)).first;
    return found->second;
}

std::vector<std::string> Sprites::Names(std::string_view folder) {
    const auto& sprites = All().sprites;
    std::vector<std::string> names = Resources::Sprites(folder);
    std::string prefix = std::string(folder) + "/";
    // The map is sorted, so the paths with this prefix lie in a row. For "icon", the path
    // "icon/Boy" gives "Boy", but "icon/Boy/100" lies deeper and is left out.
    for (auto sprite = sprites.lower_bound(prefix); sprite != sprites.end() && sprite->first.starts_with(prefix);
         ++sprite)
        if (sprite->first.find('/', prefix.size()) == std::string::npos)
            names.push_back(sprite->first.substr(prefix.size()));
    // A name may come from both sources, and unique only finds equal names that lie side by side.
    std::ranges::sort(names);
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}
