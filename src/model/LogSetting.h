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
    static constexpr auto timeformat = "yyyy-MM-dd HH:mm"; // of times in saves, shared records and messages

    FIELD(std::vector<std::string>, activelist); // notes of "server/Unanswered.h", and days on the island
    FIELD(int, NHCount);                         // fights on the island
    FIELD(FengYunLocalPlayer, ff);               // The role's faction-contest record
    FIELD(int, lzxy);                            // wishes for goods made to the dragon
    FIELD(bool, clearBag, true);                 // the forge's recycling is open; every fifth sign-in sets it
    FIELD(int, clearYB);                         // ingots that the forge's recycling has ever brought
    FIELD(bool, canClick, true);                 // the role may still worship in the hall of fame today
    FIELD(int, nineSpeed, 3);                    // times that the one rationed exchange may still be made
    FIELD(int, battleGang, 2);                   // fights left at the guild's boss until the next sign-in, less one
    FIELD(int, battleHH, 4);                     // fights left at the twilight boss until the next sign-in, less one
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
    FIELD(int, hjSize5, 10000); // the order in which the dream realms give dragon balls, as five digits
    FIELD(int, lzIndex);        // floors of dream-realm sweeps that end by floor 100; every 100 bring a dragon ball
    FIELD(bool, rm12);          // One-time flags of the purchase buttons
    FIELD(bool, rm37);
    FIELD(int, card30); // gold month cards bought while one was running
    FIELD(int, card60); // diamond month cards bought while one was running
    // The role's own places in the rankings 等级榜, 幻境, 无尽榜 (of mounts), 通天塔 and 战力榜, stored by the rank query
    static constexpr int NeverRanked = 10010; // until the first query of that kind
    FIELD(int, lv, NeverRanked);
    FIELD(int, end, NeverRanked);
    FIELD(int, ans, NeverRanked);
    FIELD(int, sky, NeverRanked);
    FIELD(int, ce, NeverRanked);
    FIELD(std::string, id);       // Copy of the role id (set at load when the role id has 10 characters)
    FIELD(int, vs);               // VIP score from purchases
    FIELD(bool, music);           // true when it is off
    FIELD(int, mcc2, 90);         // Tycoon packs the role may still buy
    FIELD(std::string, account);  // only kept for older saves
    FIELD(int, gcd3, 1);          // the number of the next claim at the guild's boss; every 30th sign-in resets it
    FIELD(int, gx);               // Guild contribution
    FIELD(Ints<12>, buylog);      // Guild-shop purchase counts
    FIELD(std::string, bag, "1"); // MD5 text of the last saved bag string
    FIELD(std::string, eqi, "1"); // MD5 text of the last saved equipment string
    // Marks appended by the digest check at load ("pbag", "peqi"). With any, the melee, 堕仙 and 封神榜 refuse the role,
    // and the horn doesn't announce it
    FIELD(std::string, mod);
    FIELD(int, maxlogcount, 128);              // Battle-log lines kept; the home panel's setting allows 30 to 512
    FIELD(std::vector<std::string>, signlist); // When the role was made, then the "yyyy-MM-dd" of each sign-in
    FIELD(std::string, bossCopy2, "1");        // the captain of the raid joined; "1" for none
    FIELD(std::string, raidTime);              // when the raid joined was opened, as its record says
    FIELD(std::string, bossCopy3, "1");        // "2" once the twilight prize's extras are taken
    FIELD(std::vector<std::string>, bg);       // only kept for older saves
    FIELD(int, bcCount, 3);                    // raid rewards left this week; without any, a raid pays all the same
    FIELD(int, bcHelp, 5);                     // raid attacks left this week; without any, only creating is refused
    FIELD(std::string, signvip);               // marks of the VIP score cards paid for sign-ins
    FIELD(std::string, vipstartdate30);        // gold month card: the days up to which it has paid and will pay
    FIELD(std::string, vipenddate30);
    FIELD(std::string, vipstartdate60); // diamond month card: the days up to which it has paid and will pay
    FIELD(std::string, vipenddate60);
    FIELD(float, maxBagCount, 100);    // Equipment bag capacity
    FIELD(float, maxItemBagCount, 50); // Item bag capacity
    FIELD(int, buyBagcount, 5);        // 5 plus the 纳戒 bought; each makes the next dearer
    FIELD(int, buyItemcount, 5);       // 5 plus the 乾坤袋 bought; each makes the next dearer
    FIELD(int, makeitemcount, 1000);   // Numbers the ids of new pieces
    FIELD(std::string, exittime);      // Time of the last save, for the time-away reward
    FIELD(float, maxbuyfood);          // Foods bought today; each makes the next dearer
    FIELD(double, gemstoneScore);      // Gem points from cleared gems
    FIELD(std::string, gssCode, "1");
    FIELD(std::string, mbfCode, "1");
    FIELD(int, orderbyarticle, 1); // Bag sort order
    FIELD(int, clearEquipment, 1); // Automatic clearing grade of equipment
    FIELD(int, clearGems, 1);      // Automatic clearing grade of gems
    FIELD(bool, mapfilter);        // Map list filter switch (home panel setting)
    FIELD(int, minlevel);          // only kept for older saves
    FIELD(bool, autoyb);           // Use ingot notes automatically (home panel setting)
    FIELD(bool, zw2);              // Set once the login has loaded the server's copy of the save
    FIELD(bool, donate);           // Guild donation made today
    // Application version of the last save; empty until the first
    FIELD(std::string, version);
    FIELD(int, server, -1); // only kept for older saves
    // When the role was created; the role panel shows it
    FIELD(std::string, birthtime);
    FIELD(std::string, alltime);  // only kept for older saves
    FIELD(int, action);           // only kept for older saves
    FIELD(std::string, buyspeed); // the speed scrolls bought, each id followed by '-'
    FIELD(int, signCount);
    FIELD(std::string, iconlist);                           // Owned avatar pictures
    FIELD(std::vector<int>, sidelist);                      // Owned avatar frames
    FIELD(Position, draguiposition, Position{500, 500, 0}); // Position of the floating quick-tools button
    FIELD(bool, famup);                                     // lists of copies, realms and bosses begin with the hardest
    FIELD(int, dusk);                                       // extras that dusk packs have brought
    FIELD(int, du);                                         // dusk packs opened
    FIELD(std::vector<int>, gangboss);                      // only kept for older saves
    FIELD(std::vector<int>, hh);                            // only kept for older saves
    FIELD(std::vector<int>, hhr);                           // cleared daily; nothing reads it
    FIELD(std::string, logger);                             // only kept for older saves
    FIELD(std::string, ol);                                 // days of twilight prizes claimed; cleared on Fridays

    GUARDED(float, GemstoneScore, gemstoneScore, gssCode)
    GUARDED(float, Maxbuyfood, maxbuyfood, mbfCode)
};
