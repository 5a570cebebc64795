/*
 * Builds the list of titles that a role can choose from: the nameless one, then its entries in the
 * hall of fame, then the titles that it holds by id. A title is chosen by its place in this list,
 * so an unknown id adds an empty text instead of being left out.
 */
#include "progression/Titles.h"
#include "engine/Strings.h"
#include "model/Tags.h"
#include <map>
#include <set>

namespace {
constexpr int HallEntries = 20;

struct Title {
    const char* text;
    const char* colour = "red";
};
const std::map<int, Title> Titles = {
    {1, {"运气极好的人", "orange"}},
    {2, {"欧皇？？？", "white"}},
    {3, {"豹子头零充"}},
    {4, {"气运之子"}},
    {5, {"开荒元老"}},
    {6, {"咸鱼翻身"}},
    {9, {"黄昏讨伐者", "orange"}},
    {30, {"天仙下凡"}},
    {31, {"沉鱼落雁"}},
    {32, {"国色天香"}},
    {33, {"闭月羞花"}},
    {34, {"倾国倾城"}},
    {35, {"第一美人"}},
    {36, {"第一剑仙"}},
    {37, {"第一神器"}},
    {38, {"第一宗师"}},
    {39, {"第一仙王"}},
    {40, {"我，既是天命"}},
    {41, {"我，既是天道"}},
    {42, {"天下无敌"}},
    {43, {"气运之女"}},
    {44, {"风华绝代"}},
    {45, {"女皇陛下"}},
    {46, {"我是富婆"}},
};

// The title's text. Titles 10 to 29 repeat an entry of the list made so far, meant to be one from the hall of fame.
std::string TextOf(int id, const std::vector<std::string>& listed) {
    if (auto known = Titles.find(id); known != Titles.end())
        return InColor(known->second.colour, known->second.text);
    if (id < 10 || id > 29)
        return "";
    // Ids 10 to 15 give the places 1 to 6, ids 16 to 29 the places 9 to 22. Place 0, the nameless
    // title, is never repeated.
    auto place = static_cast<std::size_t>(id <= 15 ? id - 9 : id - 7);
    return place < listed.size() ? listed[place] : "";
}
}

std::vector<std::string> ListTitles(Player& role, std::string_view hallOfFame) {
    std::set<int> seen;
    // Removes repeated ids from the role itself, keeping the first of each.
    std::erase_if(role.titles, [&](int id) { return !seen.insert(id).second; });

    std::vector<std::string> listed{InColor("grey", "无名的旅人")};
    std::vector<std::string_view> entries = Split(hallOfFame, "+");
    entries.resize(std::min<std::size_t>(entries.size(), HallEntries));
    // The dashes around the id keep role 12 from matching an entry of role 123. The title is the
    // part before the first dash.
    for (std::string_view entry : entries)
        if (Contains(entry, "-" + role.id + "-"))
            listed.push_back(InColor("#ee0099", Split(Trim(entry), "-").front()));
    for (int id : role.titles)
        listed.push_back(TextOf(id, listed));
    return listed;
}
