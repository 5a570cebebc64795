#pragma once
#include "model/Guarded.h"

// Progress in several activities.
class Active {
    RECORD(Active)

    FIELD(int, luckPercent, 1);
    FIELD(int, godreachPercent, 1);
    FIELD(int, ninefrontPercent, 1);
    FIELD(int, goddessPercent, 1); // only kept for older saves
    FIELD(int, godreachCount);
    FIELD(int, ninefrontCount);      // nine-grid prizes won
    FIELD(int, goddressCount);       // only kept for older saves
    FIELD(std::string, goddessStr);  // only kept for older saves
    FIELD(int, fightScore);          // war merit as older saves hold it; moved to `fff` at the start
    FIELD(float, fff);               // War merit of the Xiangyang battle
    FIELD(int, signNum, 1);          // only kept for older saves
    FIELD(std::string, snCode, "1"); // only kept for older saves
    FIELD(std::string, fsCOde, "1");
    FIELD(std::string, gcCode, "1");
    FIELD(int, ninefrontfreencount, 5);                  // free resets of the nine-grid left today
    FIELD(int, maxnineCount, 10);                        // resets of the nine-grid left today
    FIELD(std::vector<std::string>, godreachSwitchList); // only kept for older saves
    FIELD(std::string, backgodreach);                    // only kept for older saves
    FIELD(std::vector<std::string>, ninereward);         // Nine-grid rewards
    FIELD(bool, start);                                  // set by the first nine-grid play; nothing reads it
    FIELD(bool, overloadreward); // the twilight boss's reward may still be claimed; set by each sign-in

    GUARDED(float, FFF, fff, fsCOde)
    GUARDED(int, GodreachCount, godreachCount, gcCode)

    void AddFS(float fs) { SetFFF(FFF() + fs); }
};
