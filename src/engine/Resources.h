#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// What comes with the game: texts, tables, scenes, sprites and clips, by path without an ending ("Config/LevelUp").
//
// They lie in the folders that the environment variable GAME_RESOURCES names, separated by ':'; otherwise in
// "share" beside the program's own folder. The first folder that has a path counts.
class Resources {
public:
    // "" and one report when it is missing. It is kept, so views of it stay good.
    static const std::string& Text(std::string_view path);
    // The same without keeping it, for what is turned into something else at once.
    static std::string Read(std::string_view path);
    static bool Has(std::string_view path);
    // The names in a folder of sprites, sorted.
    static std::vector<std::string> Sprites(std::string_view folder);
    // The file of a resource that is read as it is, such as a picture or a clip; "" when missing.
    static std::string File(std::string_view path);

    // Looks there first from now on.
    static void AddFolder(const std::filesystem::path& folder);
};
