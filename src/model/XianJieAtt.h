#pragma once
#include "engine/Record.h"
#include "model/Ints.h"

// State of the immortal realm and of the events around it.
class XianJieAtt {
    RECORD(XianJieAtt)

    static constexpr std::size_t Infusions = 27;
    static constexpr int Filled = 2;          // the state of a slot that was bought
    static constexpr int AssistsOnOffer = 35; // `petHelp` has room for more

    FIELD(int, gmc);                    // purchases of fragments in the weekly page
    FIELD(int, szsp);                   // the fragments that they brought
    FIELD(std::string, gmtime);         // the day of the first
    FIELD(int, sqqh);                   // Upgrade count of the holy-relic slots
    FIELD(int, szqh);                   // Upgrade count of the holy-attire slots
    FIELD(std::vector<int>, oldAcTime); // Activity marks compared by the save repairs
    FIELD(int, xjC);                    // Immortal-realm gate counter
    FIELD(int, AllGold);                // Gold invested in nobility, total
    FIELD(float, AllYB);                // Ingots invested in nobility, total
    FIELD(float, AllMB);                // MB invested in nobility, total
    FIELD(int, CuGold);                 // Gold invested toward the current nobility step
    FIELD(float, CuYB);                 // Ingots toward the current step
    FIELD(float, CuMB);                 // MB toward the current step
    FIELD(int, goldIndex);              // Nobility level by gold
    FIELD(int, ybIndex);                // Nobility level by ingots
    FIELD(int, mbIndex);                // Nobility level by MB
    FIELD(bool, log, true);             // Sign-in log in full (true) or brief (false); a setting of the home panel
    FIELD(int, vip);                    // Sponsor level 0 to 5
    FIELD(bool, suona, true);           // The "SVIP" switch of the home panel's settings; broadcast-horn display
    FIELD(bool, sanguo);                // Signed up for the guild melee
    FIELD(std::string, sanguoGang);     // Guild the melee sign-up was made for
    FIELD(std::vector<std::string>, sgReward);                         // Claimed melee rewards
    FIELD(bool, mobai);                                                // Worship done today
    FIELD(int, sanguoYa);                                              // Melee bet amount
    FIELD(std::string, sgYA);                                          // Melee bet target
    FIELD(Ints<210>, holyatt2);                                        // Holy-attire slots
    FIELD(Ints<210>, sacraments2);                                     // Holy-relic slots
    FIELD(Ints<50>, petHelp);                                          // Pet-assist slots
    FIELD(Ints<50>, fireInfinite);                                     // War-soul slots
    FIELD(std::vector<bool>, szZhuLing, std::vector<bool>(Infusions)); // Infusion flags, one per slot
};
