#pragma once
#include "model/Guarded.h"

// Progress in the daily activities.
class Active {
    RECORD(Active)

    FIELD(int, luckPercent, 1);
    FIELD(int, godreachPercent, 1);
    FIELD(int, ninefrontPercent, 1);
    FIELD(int, goddessPercent, 1); // only kept for older saves
    FIELD(int, godreachCount);
    FIELD(int, ninefrontCount);      // Nine-grid plays made
    FIELD(int, goddressCount);       // only kept for older saves
    FIELD(std::string, goddessStr);  // only kept for older saves
    FIELD(int, fightScore);          // war merit as older saves hold it; moved to `fff` at the start
    FIELD(float, fff);               // War merit of the Xiangyang battle
    FIELD(int, signNum, 1);          // only kept for older saves
    FIELD(std::string, snCode, "1"); // only kept for older saves
    FIELD(std::string, fsCOde, "1");
    FIELD(std::string, gcCode, "1");
    FIELD(int, ninefrontfreencount, 5);                  // Free nine-grid plays per day; the daily reset restores it
    FIELD(int, maxnineCount, 10);                        // Nine-grid plays allowed per day
    FIELD(std::vector<std::string>, godreachSwitchList); // only kept for older saves
    FIELD(std::string, backgodreach);                    // only kept for older saves
    FIELD(std::vector<std::string>, ninereward);         // Nine-grid rewards
    FIELD(bool, start);                                  // A nine-grid game is running
    FIELD(bool, overloadreward); // Twilight-boss reward claimed today; the daily reset clears it

    GUARDED(float, FFF, fff, fsCOde)
    GUARDED(int, GodreachCount, godreachCount, gcCode)

    void AddFS(float fs) { SetFFF(FFF() + fs); }
};
