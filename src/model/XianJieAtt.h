#pragma once
#include "engine/Record.h"
#include "model/Ints.h"

// State of the immortal realm and of the events around it.
class XianJieAtt {
    RECORD(XianJieAtt)

    static constexpr std::size_t Infusions = 27;
    static constexpr int Filled = 2;          // the state of a slot that was bought
    static constexpr int AssistsOnOffer = 35; // `petHelp` has room for more

    FIELD(int, gmc);                    // claims of fragments in the weekly page
    FIELD(int, szsp);                   // fragments that those claims brought
    FIELD(std::string, gmtime);         // the day of the first claim
    FIELD(int, sqqh);                   // Upgrade count of the holy-relic slots
    FIELD(int, szqh);                   // Upgrade count of the holy-attire slots
    FIELD(std::vector<int>, oldAcTime); // months whose activities have begun, June 2022 as 0
    FIELD(int, xjC);                    // times that the role has entered the immortal realm
    FIELD(int, AllGold);                // Gold invested in nobility, total, in 京 (1e16)
    FIELD(float, AllYB);                // Ingots invested in nobility, total
    FIELD(float, AllMB);                // MB invested in nobility, total
    FIELD(int, CuGold);                 // Gold given beyond what the rank below needs, in 京; nothing reads it
    FIELD(float, CuYB);                 // Ingots given beyond what the rank below needs; nothing reads it
    FIELD(float, CuMB);                 // MB given beyond what the rank below needs; nothing reads it
    FIELD(int, goldIndex);              // Nobility level by gold
    FIELD(int, ybIndex);                // Nobility level by ingots
    FIELD(int, mbIndex);                // Nobility level by MB
    FIELD(bool, log, true);             // Sign-in log in full (true) or brief (false); a setting of the home panel
    FIELD(int, vip);                    // Sponsor level 0 to 5
    FIELD(bool, suona, true);           // whether the horn announces sponsors to him, and him to others
    FIELD(bool, sanguo);                // signed up for a melee; cleared with its reward
    FIELD(std::string, sanguoGang);     // his faction in that melee
    FIELD(std::vector<std::string>, sgReward); // Claimed melee rewards
    FIELD(bool, mobai);                        // the melee's winner was worshipped; reset by every seventh sign-in
    FIELD(int, sanguoYa);                      // Melee bet amount
    FIELD(std::string, sgYA);                  // Melee bet target
    FIELD(Ints<210>, holyatt2);                // Holy-attire slots
    FIELD(Ints<210>, sacraments2);             // Holy-relic slots
    FIELD(Ints<50>, petHelp);                  // Pet-assist slots
    FIELD(Ints<50>, fireInfinite);             // War-soul slots
    FIELD(std::vector<bool>, szZhuLing, std::vector<bool>(Infusions)); // Infusion flags, one per set of god pieces
};
