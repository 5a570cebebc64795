#include "engine/Sprites.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/RichText.h"
#include <algorithm>
#include <charconv>
#include <map>
#include <sstream>

namespace {

constexpr std::string_view BrushFolder = "Brush/";

using Table = std::map<std::string, Sprite, std::less<>>;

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

// "icon/Boy/100" and 2 give "icon/Boy/102".
std::string Later(const std::string& path, std::size_t steps) {
    auto digits = path.find_last_not_of("0123456789") + 1;
    int number = 0;
    std::from_chars(path.data() + digits, path.data() + path.size(), number);
    return path.substr(0, digits) + std::to_string(number + static_cast<int>(steps));
}

// A line is a path, a seal, the characters and perhaps a colour. Several characters stand for as many paths, whose
// numbers follow each other.
Table ReadTable() {
    Table table;
    std::istringstream lines(Resources::Text("sprites"));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string path, seal, characters, colorName;
        if (!(words >> path) || path.starts_with('#'))
            continue;
        words >> seal >> characters >> colorName;
        std::optional<Color> color;
        if (!colorName.empty() && !Color::Parse(colorName, color.emplace()))
            Log::Error("sprites.txt: unknown colour in " + line);
        auto all = Characters(characters);
        if (all.empty())
            Log::Error("sprites.txt: no character in " + line);
        for (std::size_t i = 0; i < all.size(); i++)
            table[all.size() > 1 ? Later(path, i) : path] = {"", all[i], seal, color};
    }
    return table;
}

Table& All() {
    static Table table = ReadTable();
    return table;
}

}

const Sprite& Sprites::Get(std::string_view path) {
    Table& table = All();
    if (auto found = table.find(path); found != table.end())
        return found->second;
    Sprite& sprite = table[std::string(path)];
    if (path.starts_with(BrushFolder)) {
        sprite.character = path.substr(BrushFolder.size());
    } else if (std::string file = Resources::File(path); !file.empty()) {
        sprite.file = file;
    } else {
        Log::Error("the sprite " + std::string(path) + " is missing");
        sprite.character = "□";
        sprite.seal = "seal-missing";
    }
    return sprite;
}

std::vector<std::string> Sprites::Names(std::string_view folder) {
    std::vector<std::string> names = Resources::Sprites(folder);
    std::string prefix = std::string(folder) + "/";
    for (auto sprite = All().lower_bound(prefix); sprite != All().end() && sprite->first.starts_with(prefix); ++sprite)
        if (sprite->second.seal != "seal-missing" && sprite->first.find('/', prefix.size()) == std::string::npos)
            names.push_back(sprite->first.substr(prefix.size()));
    std::ranges::sort(names);
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}
