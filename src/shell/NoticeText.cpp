/*
 * Takes the makers' notice apart. Latest decrypts what the server sent and hands it to Read, which
 * cuts it into fields and hall pieces. HallOfFame and Gifts work on the result later, so they need
 * a notice that Read has made.
 */
#include "shell/NoticeText.h"
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include "server/LoginRole.h"

namespace {
constexpr std::size_t HallPieces = 6;
constexpr std::string_view GiftMark = "礼包";
constexpr std::string_view NeverOffered = "999999";

// The code comes after the first "包" and ends where the gift's contents begin. Chinese keyboards produce full-width
// brackets and spaces, and the gift's name may be in brackets, too.
std::string CodeOf(std::string_view line) {
    // The line must contain this character, or the position would be meaningless; Gifts ensures it
    // by passing only lines with the gift mark.
    constexpr std::string_view Before = "包";
    std::string code(line.substr(line.find(Before) + Before.size()));
    // Closing brackets become spaces, which Trim removes: "【新手礼包】abc【金币】" leaves "】abc【金币】", then
    // " abc[金币 ", and finally "abc".
    for (auto [wide, narrow] : {std::pair{"【", "["}, {"［", "["}, {"】", " "}, {"]", " "}, {"　", " "}})
        code = Replace(code, wide, narrow);
    return std::string(Trim(std::string_view(code).substr(0, code.find('['))));
}
}

NoticeText NoticeText::Read(std::string_view text) {
    auto piece = [](const std::vector<std::string_view>& pieces, std::size_t index) {
        return std::string(index < pieces.size() ? pieces[index] : "");
    };
    auto parts = Split(text, "￥");
    auto fields = Split(parts[0], "^");
    NoticeText notice;
    notice.greeting = piece(fields, 0);
    notice.news = piece(fields, 3);
    notice.gifts = piece(fields, 4);
    notice.closing = piece(fields, 5);
    notice.group = piece(parts, 1);
    notice.groupLink = piece(parts, 2);
    // The string is declared in the loop's head because the split views point into it and need it
    // alive throughout.
    for (std::string masters = piece(parts, 3); std::string_view id : Split(masters, "-"))
        if (!Trim(id).empty())
            notice.masters.emplace_back(Trim(id));
    notice.welfare = piece(parts, 4);
    auto halls = Split(text, "(");
    // Always adds six pieces, empty ones where the text has fewer, so that the fixed indexes here
    // and in HallOfFame exist.
    for (std::size_t i = 0; i < HallPieces; i++)
        notice.halls.push_back(piece(halls, i));
    notice.up = notice.halls[2];
    return notice;
}

NoticeText NoticeText::Latest() {
    const auto& received = LoginRole::instance->notice;
    return Read(received ? EncryptionCode::Decrypt(received->playerData1) : "");
}

// Areas 1 to 22 use piece 1, 23 to 27 piece 4, and all others piece 5. The reference is valid only
// as long as this notice.
const std::string& NoticeText::HallOfFame(int area) const {
    if (area >= 1 && area <= 22)
        return halls[1];
    return area >= 23 && area <= 27 ? halls[4] : halls[5];
}

std::vector<NoticeText::Gift> NoticeText::Gifts() const {
    std::vector<Gift> found;
    // A line with the never-offered mark is still listed, but with an empty code.
    for (std::string_view line : Split(gifts, "\r\n"))
        if (Contains(line, GiftMark))
            found.push_back({std::string(line), Contains(line, NeverOffered) ? "" : CodeOf(line)});
    return found;
}
