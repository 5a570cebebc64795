#pragma once
#include <string>
#include <string_view>

// Where this copy of the game was published, and how its players reach the makers.
struct OtherPlat {
    std::string plat;
    std::string prefix;
    bool addGroup = false;     // the login and the prompt to update offer the players' group
    bool addContackGM = false; // the pages about the game offer the contact, the group and updates
    std::string gmQQ;          // the contact's number
    std::string ggroup;        // the players' group; the notice replaces it
    std::string url;           // the link to that group; the notice replaces it, too
    std::string up;

    bool HasGroupLink() const { return url.find("://") != url.npos; }

    // Reads the row whose number the table's first row gives. Without such a row, everything keeps its default.
    static OtherPlat Read(std::string_view table);
};
