#pragma once
#include "server/WireRecords.h"
#include <string>
#include <vector>

// What every player is told at the start: the notice, the newest area, gift lines, the players' group and the hall of
// fame. Written in resources/Server/notice.txt; a change counts from the server's next start.
class NoticeBoard {
public:
    // `text` is the file's: headings in 【】 with what belongs to them below. `played` is the newest area with players,
    // which stays the newest where the text names none.
    NoticeBoard(const std::string& text, const std::string& version, int played = 1);

    // As the notice account's record: playerData1 and playerData2. `masters` lead the guilds before those of the file.
    PlayerData Record(const std::string& lockedVersions, const std::vector<std::int64_t>& masters) const;
    int NewestArea() const { return newestArea; }
    bool NamesMaster() const { return namesMaster; }
    // What no game understands, a line each. The rest of the notice counts all the same.
    const std::vector<std::string>& Faults() const { return faults; }

private:
    std::string Packed(const std::vector<std::int64_t>& masters) const;

    std::string version;
    std::string beforeMasters, fromMasters; // the notice's text
    bool openActive;                        // the activities are on
    std::string packedNotice;
    int newestArea = 1;
    bool namesMaster = false;
    std::vector<std::string> faults;
};
