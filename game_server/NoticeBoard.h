#pragma once
#include "server/WireRecords.h"
#include <string>
#include <vector>

// What every player is told at the start: the notice, the newest area, the gifts, the players' group and the hall of
// fame. Written in resources/Server/notice.txt; a change counts from the server's next start.
class NoticeBoard {
public:
    // `text` is the file's content: headings in 【】 with what belongs to them below. `played` is the newest area with
    // players, which counts as the newest when the text names none.
    NoticeBoard(const std::string& text, const std::string& version, int played = 1);

    // Returns the notice account's record, in playerData1 and playerData2. `masters` are named as guild masters ahead
    // of the file's. The first one named leads, unless the guild was handed over.
    PlayerData Record(const std::string& lockedVersions, const std::vector<std::int64_t>& masters) const;
    int NewestArea() const { return newestArea; }
    bool NamesMaster() const { return namesMaster; }
    // What games wouldn't understand in the text. The rest takes effect all the same.
    const std::vector<std::string>& Faults() const { return faults; }

private:
    std::string Packed(const std::vector<std::int64_t>& masters) const;

    std::string version;
    std::string beforeMasters, fromMasters; // the notice's text up to the masters' ids, and from there on
    bool openActive;                        // the activities are on
    std::string packedNotice;
    int newestArea = 1;
    bool namesMaster = false;
    std::vector<std::string> faults;
};
