#pragma once
#include "engine/Record.h"

// The partner's settings, totals and month cards.
class LogSetting2 {
    RECORD(LogSetting2)

    FIELD(int, drop, 500);             // chance of a piece, in hundredths of a per cent
    FIELD(std::int64_t, reduceEcount); // only kept for older saves
    FIELD(std::int64_t, makeECount);   // pieces made; numbers their ids
    FIELD(float, allGold);             // only kept for older saves
    FIELD(float, allYB);               // only kept for older saves
    FIELD(float, allMB);               // only kept for older saves
    FIELD(float, alllingshi);          // K coins ever gained
    FIELD(float, allexp);              // experience ever gained
    FIELD(int, alltime);               // minutes played
    FIELD(float, reduceGold);          // only kept for older saves
    FIELD(float, reduceYB);            // only kept for older saves
    FIELD(float, reduceMB);            // only kept for older saves
    FIELD(float, reducelingshi);       // K coins ever spent, a negative sum
    FIELD(float, reduceexp);           // experience ever taken, a negative sum
    FIELD(int, allRMB);                // yuan paid for K coins
    FIELD(std::string, logerro);       // items that couldn't be added or removed, one a line
    FIELD(int, sort, 1);               // the bag's order
    FIELD(std::string, birthtime);     // "yyyy/MM/dd/HH:mm:ss", set once the partner is above level 5
    FIELD(int, closedTime);            // when the seclusion was last paid
    FIELD(int, maxClosed2, 600);       // minutes of seclusion that count
    FIELD(std::vector<bool>, clearlist, std::vector<bool>(5)); // by quality: salvaged when found
    FIELD(std::vector<int>, clearCopy);                        // copies swept today
    FIELD(std::vector<int>, clearBOSS);                        // bosses swept today
    FIELD(bool, contrast, true);                               // a piece's details compare it with the worn one
    FIELD(int, equipReduce, 50);                               // per cent of failures that cost a level, from +12
    FIELD(bool, showmode, true);                               // the role page shows the figure
    FIELD(int, goldCard);                                      // days left of 黄金月卡
    FIELD(int, GemCard);                                       // days left of 钻石月卡
    FIELD(int, MaxCard);                                       // days left of 至尊月卡
    FIELD(int, nextBug1, 1);                                   // only kept for older saves
    FIELD(int, nextBug2, 1);                                   // only kept for older saves
    FIELD(int, nextBug3, 1);                                   // only kept for older saves
};
