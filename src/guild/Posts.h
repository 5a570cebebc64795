#pragma once
#include "guild/Gang.h"
#include <array>

// ---- who leads

// Fills the guild's `Master`, the leader first: the member it was handed over to, or else the first of `named`. All
// members among `named` are masters. A guild without any of these is led by its first great donor.
void AddMaster(Gang& gang, const std::vector<std::string>& named, DateTime now);
// The two halves of an entry of `Master`. The name is coloured, except a great donor's.
std::string_view MasterName(std::string_view entry);
std::string_view MasterId(std::string_view entry);

bool IsMaster(const Gang& gang, std::string_view id);
bool IsElite(const Gang& gang, std::string_view id); // whether he may donate

// ---- the posts below them

struct Post {
    std::string_view name, shortName, color;
    std::size_t places;
    float factor; // of all attributes

    std::string Label() const; // the short name in its colour
    std::string Bonus() const; // "全属性+8%"
};

// Who holds which post. Nobody is appointed: each game hands the posts out by the damage to the last boss that fell.
class Posts {
public:
    static constexpr std::array<Post, 5> All{{{"护法", "护法", "#ee0099", 2, 1.08f},
                                              {"长老", "长老", "#ff00ff", 5, 1.06f},
                                              {"堂主", "堂主", "#FFFF00", 7, 1.04f},
                                              {"精英", "精英", "#1e90ff", 12, 1.02f},
                                              {"内门弟子", "内门", "#66ccff", 20, 1.01f}}};

    // Hands out the posts that are still free: nobody loses his while the game runs.
    void GetPost(const Gang& gang);
    const Post* Of(std::string_view id) const; // his highest, or none
    // What the member list calls him, masters and those without a post too.
    std::string Label(const Gang& gang, std::string_view id) const;

private:
    void Appoint(const std::string& id);

    std::array<std::vector<std::string>, All.size()> holders;
};
