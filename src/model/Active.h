#pragma once
#include "model/Guarded.h"

// Progress in the daily activities.
class Active {
    RECORD(Active)

    FIELD(int, luckPercent, 1);
    FIELD(int, godreachPercent, 1);
    FIELD(int, ninefrontPercent, 1);
    FIELD(int, goddessPercent, 1);
    FIELD(int, godreachCount);
    FIELD(int, ninefrontCount); // Nine-grid plays made
    FIELD(int, goddressCount);
    FIELD(std::string, goddessStr);
    FIELD(int, fightScore);
    FIELD(float, fff); // War merit of the Xiangyang battle
    FIELD(int, signNum, 1);
    FIELD(std::string, snCode, "1");
    FIELD(std::string, fsCOde, "1");
    FIELD(std::string, gcCode, "1");
    FIELD(int, ninefrontfreencount, 5); // Free nine-grid plays per day; the daily reset restores it
    FIELD(int, maxnineCount, 10);       // Nine-grid plays allowed per day
    FIELD(std::vector<std::string>, godreachSwitchList);
    FIELD(std::string, backgodreach);
    FIELD(std::vector<std::string>, ninereward); // Nine-grid rewards
    FIELD(bool, start);                          // A nine-grid game is running
    FIELD(bool, overloadreward);                 // Twilight-boss reward claimed today; the daily reset clears it

    GUARDED(float, FFF, fff, fsCOde)
    GUARDED(int, GodreachCount, godreachCount, gcCode)

    void AddFS(float fs) { SetFFF(FFF() + fs); }
};
