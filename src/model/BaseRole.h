#pragma once
#include "model/BaseItem.h"
#include "model/Enums.h"
#include "model/Guarded.h"
#include "model/LogCopy.h"
#include "model/LogSetting.h"
#include "model/MMOrpg.h"
#include "model/XianJieAtt.h"

// An empty record that saves contain.
class Vossel {
    RECORD(Vossel)
};

// A fighter: the role and every monster.
class BaseRole : public BaseItem {
    LARGE_RECORD(BaseRole, BaseItem)

    // Ceiling of the energy cap, shown as the third number of the energy line; Cmax and SetECOUNT recompute it
    FIELD(int, eMax, 10000000);
    FIELD(int, petIndex5); // only kept for older saves
    FIELD(int, pet5);      // 666 once the partner's compensation has been taken
    // Energy ever credited by the per-second tick, plus the seconds away; nothing reads it
    FIELD(float, logee);
    FIELD(float, notAttack);
    FIELD(double, gold);
    FIELD(int, lastOv);       // guild bosses and twilight bosses killed
    FIELD(std::string, mgmg); // only kept for older saves
    FIELD(std::string, goldCode, "1");
    FIELD(float, friendValue);
    FIELD(float, justice);      // only kept for older saves
    FIELD(double, exp, 0.0002); // Experience toward the next level. A new role starts at 0.0002, not 0
    FIELD(std::string, expCode, "1");
    FIELD(float, hp);                               // Current life in a fight
    FIELD(int, iconpath, 100);                      // Avatar picture number
    FIELD(int, iconside);                           // Avatar frame number
    FIELD(std::vector<int>, titles);                // Owned titles
    FIELD(int, title, 999);                         // Worn title
    FIELD(Art, art, Art::NONE);                     // Sect (Art.NONE = -100 until the role joins one)
    FIELD(std::string, artstr);                     // Sect name
    FIELD(std::string, address);                    // only kept for older saves
    FIELD(std::string, currentMonsterID);           // only kept for older saves
    FIELD(bool, sex, true);                         // Sex of the avatar
    FIELD(float, grade);                            // only kept for older saves
    FIELD(std::string, office, "无");               // only kept for older saves
    FIELD(std::string, gang);                       // Guild id; empty when the role has no guild
    FIELD(std::string, gangnickname, "无");         // Guild name shown on the role panel
    FIELD(std::string, gangcd, "2019/3/1 8:44:11"); // only kept for older saves
    FIELD(float, officeLevel);                      // only kept for older saves
    // Sect attribute text shown after the sect name; monsters take it from their table row
    FIELD(std::string, artAttribute);
    FIELD(double, YB);       // Ingots (元宝)
    FIELD(int, huoli);       // only kept for older saves
    FIELD(int, cSign, 1000); // only kept for older saves
    FIELD(std::string, lsCode, "1");
    FIELD(std::string, YY, "-"); // the artifacts woken, each as "-3-"
    FIELD(int, sY);              // times that the artifacts were strengthened
    FIELD(int, gy);
    FIELD(double, k2b); // Magic coins (魔币), which functions call MB
    FIELD(int, KB);     // only kept for older saves
    FIELD(std::string, kBCode2, "1");
    FIELD(std::string, ybCode, "1");
    FIELD(std::string, gyCode, "1");
    // Running total of ingot spending, kept negative: AddYB adds certain sources to it, and card sweeps what they cost;
    // the activity pages show minus this value as the spending total
    FIELD(double, MB);
    FIELD(double, allMB); // only kept for older saves
    FIELD(double, vipscore);
    FIELD(int, vY); // only kept for older saves
    FIELD(std::string, vipscCode, "1");
    FIELD(int, creat, -1);       // only kept for older saves
    FIELD(std::vector<int>, ll); // the units of gold of each donation to a guild; nothing reads it
    FIELD(int, lingshi);         // Spirit stones (灵石)
    FIELD(Lazy<XianJieAtt>, xo); // Immortal-realm and event state
    FIELD(Vossel, vossk);
    FIELD(Lazy<MMOrpg>, mo);                    // Counters and pet state
    FIELD(Lazy<LogSetting>, log);               // Settings and daily bookkeeping
    FIELD(std::vector<LogCopy>, logCopy);       // records of all places: copies, bosses, secret realms
    FIELD(std::vector<LogCopy>, bossCopy);      // only kept for older saves
    FIELD(std::vector<LogCopy>, secretCopy);    // only kept for older saves
    FIELD(std::vector<LogCopy>, logcollection); // Records of the gathering jobs
    FIELD(float, energy, 86400);                // Energy (精力)
    FIELD(float, maxenergy, 86400);             // Energy cap
    FIELD(float, alreadyenergy);                // Energy of the food found today (reset daily)
    // Energy gained per real second, by the per-second tick and per second away; set by the attribute calculation
    FIELD(float, excessenergy, 1);
    FIELD(std::string, eneeCode, "1");
    FIELD(std::string, maxeCode, "1");
    FIELD(std::string, alrCode, "1");
    FIELD(std::string, excCode, "1");
    FIELD(std::vector<std::string>, reward2); // Marks of redeemed gift codes and granted purchases
    // The role's personal gift codes, written at every start. Nothing reads them
    FIELD(std::vector<std::string>, reward);
    FIELD(std::vector<std::string>, lr);          // claimed gifts of the newcomers' page, by level
    FIELD(std::vector<std::string>, active);      // Claimed activity rewards, one key text per reward
    FIELD(std::vector<std::string>, bossWin);     // Claimed guild-boss rewards
    FIELD(std::vector<std::string>, overloadWin); // Claimed twilight-boss rewards
    FIELD(double, killDogCount);                  // Souls (魂魄): monsters killed, and gifts
    FIELD(double, killbosscount);                 // Demon cores (魔核): bosses killed, and gifts
    FIELD(std::string, kbCode, "1");
    FIELD(std::string, killDogCode, "1");
    FIELD(float, answerScore); // the role's CountHJ, refreshed at each save
    // Stage-chain score: the sum of the floors reached in the chain stages, each capped at 100. The gate of the outer
    // city sets it to 6900 for a role above floor 1000 of the sky tower. The attribute calculation adds ten times it to
    // the all-attribute points
    FIELD(float, AnswerScore2);
    FIELD(float, endlessScore); // cleared stages of the immortal realm, refreshed at each save
    // Floor reached in stage "5070095" plus one (TotalScore). The gate of the outer city sets it to 100 above level 130
    FIELD(float, EndlessScore2);
    FIELD(std::string, answerScoreCode, "1");
    FIELD(std::string, endlessScoreCode, "1");
    FIELD(std::string, magicevent);    // "MAGIC" while a magic box waits; each sign-in brings one
    FIELD(int, readNum);               // only kept for older saves
    FIELD(Rebirth, rb);                // Breakthroughs made; they decide the level cap
    FIELD(int, abc, 1);                // only kept for older saves
    FIELD(float, abd, 1);              // share of the guild shop's limits: set from `abe`, then by each offer there
    FIELD(int, abe, 1);                // rounds fought against the last guild boss that fell
    FIELD(double, Vipscore, 20000000); // only kept for older saves

    GUARDED(int, LingShi, lingshi, lsCode)
    GUARDED(float, yB, YB, ybCode)
    GUARDED(float, kkb, k2b, kBCode2)
    GUARDED(double, Vipscore2, vipscore, vipscCode)
    GUARDED(float, AnswerScore3, answerScore, answerScoreCode)
    GUARDED(float, EndlessScore, endlessScore, endlessScoreCode)
    GUARDED(float, Gold, gold, goldCode)
    GUARDED(float, Exp, exp, expCode)
    GUARDED(float, Killbosscount, killbosscount, kbCode)
    GUARDED(float, Killcount, killDogCount, killDogCode)
    GUARDED(float, Energy, energy, eneeCode)
    GUARDED(int, Gy, gy, gyCode)
    GUARDED(float, Maxenergy, maxenergy, maxeCode)
    GUARDED(float, Excessenergy, excessenergy, excCode)
    GUARDED(float, Alreadyenergy, alreadyenergy, alrCode)

    // Sets `artAttribute` to the element of the sect.
    void GetMainAttribute();

    // Appends `nick` to the name, in the brackets of the strength, and returns the strength's factor.
    float GetName(MonsterStrength strength, const std::string& nick);
    // These make a monster stronger than its kind in one respect, and show it in its name. With `addexp` it also gives
    // more experience.
    void StrengthenAttack(MonsterStrength strength, bool addexp);
    void StrengthenDefence(MonsterStrength strength, bool addexp);
    void StrengthenHp(MonsterStrength strength, bool addexp);
    void StrengthenGold(MonsterStrength strength, bool addexp);
    void StrengthenExp(MonsterStrength strength);
};
