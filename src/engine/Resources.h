#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// What comes with the game: texts, tables, scenes, sprites and clips, by path without the extension ("Config/LevelUp").
//
// They lie in the folders that the environment variable GAME_RESOURCES names, separated by ':'; otherwise in
// "share" beside the program's own folder. The first folder that has a path counts.
class Resources {
public:
    // Returns a text and keeps it in memory, so views of it stay valid. A missing one is reported and is "".
    static const std::string& Text(std::string_view path);
    // Like Text, but doesn't keep the text. For what is turned into something else at once.
    static std::string Read(std::string_view path);
    static bool Has(std::string_view path);
    // The names in a folder of sprites, sorted.
    static std::vector<std::string> Sprites(std::string_view folder);
    // The file of a resource that is read as it is, such as a picture or a clip; "" when missing.
    static std::string File(std::string_view path);

    // Adds a folder in which all resources are looked for first.
    static void AddFolder(const std::filesystem::path& folder);
};
