#pragma once
#include "model/Guarded.h"

// The role's record of one map: entries, wins and the best wave. A gathering job has such a record, too: `id` is its
// place, it runs from `dietime` to `birthtime`, and `alreadyCount` is 1 until the next job starts.
class LogCopy {
    RECORD(LogCopy)

    FIELD(std::string, id); // Id of the map or stage
    FIELD(int, maptype);    // The map's MapType
    FIELD(bool, clear);
    FIELD(float, limitCount, 3); // Entries allowed per day
    FIELD(float, alreadyCount);  // Entries used today
    FIELD(std::string, lCode, "1");
    FIELD(std::string, aCode, "1");
    FIELD(float, addcount); // Number of wins
    // Time of the first win ("yyyy-MM-dd HH:mm"). Of a boss: the start of the last fight, as a packed text. Of a
    // gathering job: its start
    FIELD(std::string, dietime);
    // Of a boss: when it returns, as a packed text. Of a gathering job: its end
    FIELD(std::string, birthtime);
    FIELD(bool, die);     // Won at least once
    FIELD(float, wince);  // Combat power when a wave was won; nothing reads it
    FIELD(int, maxFloor); // Highest wave won, counted from 0; never the last one

    GUARDED(float, LimitCount, limitCount, lCode)
    GUARDED(float, AlreadyCount, alreadyCount, aCode)
};
