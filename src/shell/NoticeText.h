#pragma once
#include <string>
#include <string_view>
#include <vector>

// The one text by which the makers speak to every running game. It is split in three ways for different purposes: at
// '￥', the first part of that at '^', and the whole text again at '('. Pieces that are missing are empty.
struct NoticeText {
    std::string greeting, news; // the fields 0 and 3 of the body
    std::string gifts;          // field 4: each of its lines with "礼包" is a gift
    std::string closing;        // field 5
    std::string group;          // the number of the players' group
    std::string groupLink;
    std::vector<std::string> masters; // the role ids of the guilds' masters; the first one leads
    std::string welfare;              // which gifts for newcomers are open
    std::string up;
    std::vector<std::string> halls; // the pieces between the '('

    static NoticeText Read(std::string_view text);
    // The server's notice, as the game has last received it; an empty one before that.
    static NoticeText Latest();
    const std::string& HallOfFame(int area) const;

    struct Gift {
        std::string line, code;
    };
    std::vector<Gift> Gifts() const;
};
