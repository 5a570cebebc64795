#pragma once
#include <string>

// The save file, and the three texts last read from it: what the main scene makes the role and the bag from. Later
// saves write the file and leave the texts alone.
class PlayerInfo {
public:
    static inline std::string player;    // the packed role
    static inline std::string equipment; // the packed equipment of the bag
    static inline std::string bag;       // the packed item stacks
    static inline std::string filepath;

    static const std::string& GetFilepath(const std::string& filename);

    // Takes the texts from the file. What can't be read is "", and the next save sets the file aside.
    static void ReadGame(bool changePath);
    static inline bool damaged = false; // so it was read, and is still in its place
    // False when the file couldn't be written; it then still holds the save before.
    static bool SaveGame(const std::string& role, const std::string& equipmentList, const std::string& itemList);
    static inline bool unwritten = false; // so it was at the last try, also when the game refused that

    // Keeps a file that can't be read: the next save would overwrite what may still be rescued by hand.
    static void SetAside();
    static inline std::string setAside; // its second name, until the player was told

    // Of two copies of a role the player goes on with one. The other stays beside the save file: the file as it is, or
    // these texts as one. False when those can't be written.
    static void KeepFile();
    static bool Keep(const std::string& role, const std::string& equipmentList, const std::string& itemList);
    static inline std::string kept; // its name, until the player was told

    static void Reset();
    static void Delete();
    static void SetPath(const std::string& newpath) { filepath = newpath; }
    static void DeletePath();
};
