#include "game_server/NoticeBoard.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/SharedLimits.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>
#include <charconv>
#include <map>

namespace {

using shared_limits::HighestArea;

constexpr std::string_view HeadingEnd = "】";
constexpr std::string_view Texts[] = {"公告", "活动", "礼包", "结语"};
constexpr std::string_view Settings[] = {"最新大区", "活动开关", "新区福利", "玩家群", "群链接", "帮主", "鸣人堂"};
constexpr std::string_view Gifts[] = {"155", "105", "0"};

using Sections = std::map<std::string, std::string, std::less<>>;

// Replaces the characters at which the game splits the notice by others that look alike.
std::string Readable(std::string_view words) {
    std::string text = Replace(words, "(", "（");
    text = Replace(text, "^", "＾");
    return Replace(text, "￥", "¥");
}

// Reads the file's sections. A text may contain headings that we don't know, such as 【更新内容】, and goes on where
// its own heading is repeated. After a setting, such headings are only notes.
Sections Read(const std::string& text) {
    Sections sections;
    std::string* open = nullptr; // the text that goes on
    std::string whole = Replace("\n" + text, "\r", "");
    auto pieces = Split(whole, "\n【");
    for (std::size_t i = 1; i < pieces.size(); i++) {
        std::string_view name = Split(pieces[i], HeadingEnd)[0];
        std::string_view words = pieces[i].substr(std::min(name.size() + HeadingEnd.size(), pieces[i].size()));
        if (std::ranges::count(Texts, name) > 0) {
            open = &sections[std::string(name)];
            open->append("\n").append(words);
        } else if (std::ranges::count(Settings, name) > 0) {
            open = nullptr;
            sections[std::string(name)] = words;
        } else if (open)
            open->append("\n【").append(pieces[i]);
    }
    for (auto& [name, words] : sections)
        words = Readable(Trim(words));
    return sections;
}

// The number that a text consists of, or -1 when it is anything else.
int NumberIn(std::string_view text) {
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc{} && end == text.data() + text.size() ? number : -1;
}

// The role ids in a text such as "100001-100007". 0 or an empty text means nobody.
std::vector<int> RolesIn(std::string_view text) {
    std::vector<int> roles;
    for (std::string_view id : Split(text, "-"))
        roles.push_back(Trim(id).empty() ? 0 : NumberIn(Trim(id)));
    return roles;
}

}

NoticeBoard::NoticeBoard(const std::string& text, const std::string& version, int played) : version(version) {
    Sections sections = Read(text);
    bool hasHeadings = !sections.empty();
    sections.try_emplace("新区福利", "155");
    int named = NumberIn(sections["最新大区"]);
    bool namesArea = named >= 1 && named <= HighestArea;
    newestArea = namesArea ? named : std::max(played, 1);
    openActive = !sections["活动开关"].starts_with("关");
    std::vector<int> masters = RolesIn(sections["帮主"]);
    namesMaster = std::ranges::any_of(masters, [](int id) { return id > 0; });

    auto expect = [&](bool valid, const char* heading, const std::string& instead) {
        if (!valid)
            faults.push_back("【" + std::string(heading) + "】 " + Replace(sections[heading], "\n", " ") + ": write " +
                             instead);
    };
    expect(namesArea, "最新大区", "a number from 1 to " + numbers::Text(HighestArea));
    expect(!openActive || sections["活动开关"].starts_with("开"), "活动开关", "开 or 关");
    expect(std::ranges::count(Gifts, sections["新区福利"]) > 0, "新区福利", "155, 105 or 0");
    expect(std::ranges::min(masters) >= 0, "帮主", "role ids with - between them");
    if (!hasHeadings) // the faults above only follow from it
        faults = {"it has no heading such as 【公告】. Is it saved as UTF-8?"};

    std::string gifts = Replace(sections["礼包"], "\n", "\r\n") + "\r\n";
    std::string fame = Replace(sections["鸣人堂"], "\n", "+");
    beforeMasters = sections["公告"] + "\n\n^" + numbers::Text(newestArea) + "^^" + sections["活动"] + "\n^" + gifts +
                    "^\n" + sections["结语"] + "￥" + sections["玩家群"] + "￥" + sections["群链接"] + "￥";
    // Split at "(", the hall of fame is piece 1, 4 or 5, depending on a game's area.
    fromMasters = sections["帮主"] + "￥" + sections["新区福利"] + "￥(" + fame + "(((" + fame + "(" + fame;
    packedNotice = Packed({});
}

std::string NoticeBoard::Packed(const std::vector<std::int64_t>& masters) const {
    std::string notice = beforeMasters;
    for (std::int64_t id : masters)
        notice += numbers::Text(id) + "-";
    PGSave packed;
    packed.playerData1 = EncryptionCode::CompressString(notice + fromMasters);
    packed.playerData2 = version;
    return Pack(packed);
}

PlayerData NoticeBoard::Record(const std::string& lockedVersions, const std::vector<std::int64_t>& masters) const {
    ZVNotice switches;
    switches.maxArea = newestArea;
    switches.openActive = openActive;
    switches.notVersion = !lockedVersions.empty();
    switches.notVersionList = lockedVersions;
    PlayerData record;
    record.playerData1 = masters.empty() ? packedNotice : Packed(masters);
    record.playerData2 = ToJson(switches);
    return record;
}
