#pragma once
#include "model/FengYunLocalPlayer.h"
#include "model/Guarded.h"
#include "model/Ints.h"

class Position {
    RECORD(Position)
    FIELD(float, x);
    FIELD(float, y);
    FIELD(float, z);

    Position() = default;
    Position(float x, float y, float z) : x(x), y(y), z(z) {}
};

// Settings and daily bookkeeping of the role.
class LogSetting {
    RECORD(LogSetting)
    static constexpr auto timeformat = "yyyy-MM-dd HH:mm"; // of the exit time, and of dates in messages

    FIELD(std::vector<std::string>, activelist); // Joined online events
    FIELD(int, NHCount);
    FIELD(FengYunLocalPlayer, ff); // The role's faction-contest record
    FIELD(int, lzxy);
    FIELD(bool, clearBag, true);
    FIELD(int, clearYB);
    FIELD(bool, canClick, true);
    FIELD(int, nineSpeed, 3);
    FIELD(int, battleGang, 2); // Guild-melee fights left today
    FIELD(int, battleHH, 4);   // Twilight-boss fights left today
    // Highest dream-realm levels by kind (equipment, experience, gold, ingots, VIP); their sum is CountHJ
    FIELD(int, maxzbHJ);
    FIELD(int, maxexpHJ);
    FIELD(int, maxgoldHJ);
    FIELD(int, maxybHJ);
    FIELD(int, maxvipHJ);
    FIELD(int, curzbHJ, 1); // Current dream-realm levels by kind
    FIELD(int, curexpHJ, 1);
    FIELD(int, curgoldHJ, 1);
    FIELD(int, curybHJ, 1);
    FIELD(int, curvipHJ, 1);
    FIELD(int, hjSize5, 10000);
    FIELD(int, lzIndex);
    FIELD(bool, rm12); // One-time flags of the purchase buttons
    FIELD(bool, rm37);
    FIELD(int, card30); // Month-card counters
    FIELD(int, card60);
    // The role's own places in the level, illusion, mount, sky-tower and combat-power rankings, stored by the rank
    // query
    static constexpr int NeverRanked = 10010; // until the first query of that kind
    FIELD(int, lv, NeverRanked);
    FIELD(int, end, NeverRanked);
    FIELD(int, ans, NeverRanked);
    FIELD(int, sky, NeverRanked);
    FIELD(int, ce, NeverRanked);
    FIELD(std::string, id); // Copy of the role id (set at load when the role id has 10 characters)
    FIELD(int, vs);
    FIELD(bool, music);
    FIELD(int, mcc2, 90); // Tycoon packs the role may still buy
    FIELD(std::string, account);
    FIELD(int, gcd3, 1);          // Daily guild counter; the daily reset sets it to 1
    FIELD(int, gx);               // Guild contribution
    FIELD(Ints<12>, buylog);      // Guild-shop purchase counts
    FIELD(std::string, bag, "1"); // MD5 text of the last saved bag string
    FIELD(std::string, eqi, "1"); // MD5 text of the last saved equipment string
    // Marks appended by the digest check at load ("pbag", "peqi"); the writers of shared online records require it
    // empty
    FIELD(std::string, mod);
    FIELD(int, maxlogcount, 128);              // Battle-log lines kept; the home panel's setting allows 30 or more
    FIELD(std::vector<std::string>, signlist); // Sign-in dates, one "yyyy-MM-dd" text per sign-in
    FIELD(std::string, bossCopy2, "1");        // Team-boss state
    FIELD(std::string, bossCopy3, "1");        // Twilight-boss state
    FIELD(std::vector<std::string>, bg);
    FIELD(int, bcCount, 3);             // Team-boss fights left
    FIELD(int, bcHelp, 5);              // Team-boss helps left
    FIELD(std::string, signvip);        // Month-card sign-in date
    FIELD(std::string, vipstartdate30); // 30-day card start and end dates
    FIELD(std::string, vipenddate30);
    FIELD(std::string, vipstartdate60); // 60-day card start and end dates
    FIELD(std::string, vipenddate60);
    FIELD(float, maxBagCount, 100);    // Equipment bag capacity
    FIELD(float, maxItemBagCount, 50); // Item bag capacity
    FIELD(int, buyBagcount, 5);        // Equipment-bag capacity purchases left
    FIELD(int, buyItemcount, 5);       // Item-bag capacity purchases left
    FIELD(int, makeitemcount, 1000);   // Numbers the ids of new pieces
    FIELD(std::string, exittime);      // Time of the last save, for the time-away reward
    FIELD(float, maxbuyfood);
    FIELD(double, gemstoneScore); // Gem points from cleared gems
    FIELD(std::string, gssCode, "1");
    FIELD(std::string, mbfCode, "1");
    FIELD(int, orderbyarticle, 1); // Bag sort order
    FIELD(int, clearEquipment, 1); // Automatic clearing grade of equipment
    FIELD(int, clearGems, 1);      // Automatic clearing grade of gems
    FIELD(bool, mapfilter);        // Map list filter switch (home panel setting)
    FIELD(int, minlevel);
    FIELD(bool, autoyb); // Use ingot notes automatically (home panel setting)
    FIELD(bool, zw2);    // Set once the login has taken over the server copy of the save
    FIELD(bool, donate); // Guild donation made today
    // Application version of the last save; empty marks a role made before versions were stored
    FIELD(std::string, version);
    FIELD(int, server, -1);
    // Creation time of the role, stamped for a new role and, while empty, by the partner mode; the role panel shows
    // it
    FIELD(std::string, birthtime);
    FIELD(std::string, alltime); // only kept for older saves
    FIELD(int, action);
    FIELD(std::string, buyspeed);
    FIELD(int, signCount);
    FIELD(std::string, iconlist);                           // Owned avatar pictures
    FIELD(std::vector<int>, sidelist);                      // Owned avatar frames
    FIELD(Position, draguiposition, Position{500, 500, 0}); // Position of the floating quick-tools button
    FIELD(bool, famup);                                     // Home panel setting read by the map list
    FIELD(int, dusk);
    FIELD(int, du);
    FIELD(std::vector<int>, gangboss);
    FIELD(std::vector<int>, hh); // Sky-tower marks
    FIELD(std::vector<int>, hhr);
    FIELD(std::string, logger);
    FIELD(std::string, ol); // Twilight-boss claim marks; the daily reset clears it

    GUARDED(float, GemstoneScore, gemstoneScore, gssCode)
    GUARDED(float, Maxbuyfood, maxbuyfood, mbfCode)
};
