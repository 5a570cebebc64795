#include "game_server/NoticeBoard.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>
#include <map>

namespace {

constexpr std::string_view HeadingEnd = "】";

using Sections = std::map<std::string, std::string, std::less<>>;

// The game cuts the notice at these signs, so in a text they stand as their wide twins.
std::string Readable(std::string_view words) {
    std::string text = Replace(words, "(", "（");
    text = Replace(text, "^", "＾");
    return Replace(text, "￥", "¥");
}

Sections Read(const std::string& text) {
    Sections sections;
    std::string whole = Replace("\n" + text, "\r", "");
    auto pieces = Split(whole, "\n【");
    for (std::size_t i = 1; i < pieces.size(); i++) {
        std::string_view name = Split(pieces[i], HeadingEnd)[0];
        sections[std::string(name)] =
            Readable(Trim(pieces[i].substr(std::min(name.size() + HeadingEnd.size(), pieces[i].size()))));
    }
    return sections;
}

}

NoticeBoard::NoticeBoard(const std::string& text, const std::string& version) : version(version) {
    Sections of = Read(text);
    newestArea = std::max(1, numbers::ParseInt(of["最新大区"], 1));

    openActive = of["活动开关"] != "关";
    auto isRole = [](std::string_view id) { return numbers::Parse(Trim(id)) > 0; };
    namesMaster = std::ranges::any_of(Split(of["帮主"], "-"), isRole);
    of.try_emplace("新区福利", "155");

    std::string gifts = Replace(of["礼包"], "\n", "\r\n") + "\r\n";
    std::string fame = Replace(of["鸣人堂"], "\n", "+");
    beforeMasters = of["公告"] + "\n\n^" + numbers::Text(newestArea) + "^^" + of["活动"] + "\n^" + gifts + "^\n" +
                    of["结语"] + "￥" + of["玩家群"] + "￥" + of["群链接"] + "￥";
    fromMasters = of["帮主"] + "￥" + of["新区福利"] + "￥(" + fame + "(" + "(" + "(" + fame + "(" + fame;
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
