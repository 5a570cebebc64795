#pragma once
#include <string>

// The save file, and the three texts last read from it, from which the main scene makes the role and the bag. Later
// saves write the file and leave the texts alone.
class PlayerInfo {
public:
    static inline std::string player;    // the packed role
    static inline std::string equipment; // the packed equipment of the bag
    static inline std::string bag;       // the packed item stacks
    static inline std::string filepath;

    static const std::string& GetFilepath(const std::string& filename);

    // Reads the texts from the file; with `changePath`, from data2.xml in the home folder. A text that can't be read is
    // "", and the next save sets the file aside.
    static void ReadGame(bool changePath);
    static inline bool damaged = false; // the file was damaged when it was read, and isn't set aside yet
    // Writes the texts to the file. Returns false when that failed; the file then still holds the save before.
    static bool SaveGame(const std::string& role, const std::string& equipmentList, const std::string& itemList);
    static inline bool unwritten = false; // the last attempt to save failed, or the game refused it

    // Keeps a save file that can't be read under a second name: the next save would overwrite what may still be rescued
    // by hand.
    static void SetAside();
    static inline std::string setAsideName; // the second name of a file set aside, until the player was told

    // When the player has chosen between two copies of a role, these keep the other one beside the save file:
    // BackUpFile keeps the present save file, BackUp the given texts. Returns false when they can't be written.
    static void BackUpFile();
    static bool BackUp(const std::string& role, const std::string& equipmentList, const std::string& itemList);
    static inline std::string keptName; // the name of the copy that was kept, until the player was told

    static void Reset();
    static void Delete();
    static void SetPath(const std::string& newpath) { filepath = newpath; }
    static void DeletePath();
};
