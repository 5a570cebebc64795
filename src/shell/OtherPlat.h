#pragma once
#include <string>
#include <string_view>

// Where this copy of the game was published, and how its players reach the makers.
struct OtherPlat {
    std::string plat;
    std::string prefix;
    bool addGroup = false;     // the login and the prompt to update offer the players' group
    bool addContackGM = false; // the contact, group and update buttons are shown
    std::string gmQQ;          // the contact's number
    std::string ggroup;        // the players' group; the notice may replace it
    std::string url;           // and the link to it
    std::string up;

    bool HasGroupLink() const { return url.find("://") != url.npos; }

    // The row of the table "T2" that its first row names. What the table lacks keeps its defaults.
    static OtherPlat Read(std::string_view table);
};
