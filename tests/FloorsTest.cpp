/*
 * Walks through the source tree and compares the folder of each file with the folders of its
 * quoted includes. FloorOf turns a path into its place in the order above the test, and an include
 * may not have a higher place than the file it stands in.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

// The folders of the game, from the ground up. A file includes only headers of its own folder, with its subfolders, and
// of those before it.
constexpr std::string_view Floors[] = {"engine", "persistence", "model", "tables", "server", "shell",
                                       // the features
                                       "inventory", "progression", "battle", "shop", "equipment", "pets", "guild",
                                       "challenges", "partner", "online_events", "activities", "screens"};

// An unknown folder gets the number one past the last floor. The test notices it as a file's
// folder by that, and as an include it lies above every floor.
std::ptrdiff_t FloorOf(std::string_view path) {
    return std::ranges::find(Floors, path.substr(0, path.find('/'))) - std::begin(Floors);
}

}

TEST(Floors, IncludesOnlyGoDown) {
    const std::filesystem::path source = SOURCE_FOLDER "/src";
    constexpr std::string_view Include = "#include \"";
    int includes = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(source)) {
        std::string path = file.path().lexically_relative(source);
        // Files directly in src belong to no floor and may include what they like.
        if (!file.is_regular_file() || path.find('/') == path.npos)
            continue;
        EXPECT_LT(FloorOf(path), std::ssize(Floors)) << path << " lies in a folder that has no floor";
        std::ifstream text(file.path());
        int number = 1;
        for (std::string line; std::getline(text, line); number++)
            if (line.starts_with(Include)) {
                includes++;
                EXPECT_LE(FloorOf(line.substr(Include.size())), FloorOf(path))
                    << path << ":" << number << ": " << line << " goes up; docs/panels.md says what to do instead";
            }
    }
    // Without this, a walk that found nothing to compare would pass.
    EXPECT_GT(includes, 0);
}
