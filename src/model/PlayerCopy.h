#pragma once
#include "model/GemStone2.h"
#include "model/Ints.h"
#include "model/LogSetting2.h"

class Equipment2;

// How many of an item the partner has ever gained; or spent, as a negative sum.
class LogPropAdd {
    RECORD(LogPropAdd)
    FIELD(std::string, nick);
    FIELD(int, count);
};
using LogPropReduce = LogPropAdd;

// One of the partner's skill slots.
class SkillInfo {
    RECORD(SkillInfo)
    FIELD(std::string, id, "0"); // "0" while it is empty
    FIELD(int, level, 1);
};

// A record that is only kept for older saves.
class PlantData {
    RECORD(PlantData)
    FIELD(bool, oldK, true);
    FIELD(int, earthSize, 1);
    FIELD(std::string, plantTime);
};

// The partner: a second character with fights of its own, whose values add to the role's. Its rules are in src/partner.
class PlayerCopy {
    LARGE_RECORD(PlayerCopy)

    FIELD(int, id, 1000); // the account's role id
    FIELD(int, level, 1);
    FIELD(std::int64_t, killdog); // monsters killed in fights (魔核)
    FIELD(std::int64_t, killoff); // monsters killed in seclusion; with `killdog` they make the prestige
    FIELD(int, joblv);            // official rank: a row of LoadConfig::joblist
    FIELD(std::string, account);  // only kept for older saves
    FIELD(std::string, passwor);  // only kept for older saves
    FIELD(int, area);             // only kept for older saves
    FIELD(LogSetting2, log);
    FIELD(std::vector<LogPropAdd>, logadd); // one entry per item name
    FIELD(std::vector<LogPropReduce>, logreduce);
    FIELD(float, CE3);        // combat power
    FIELD(float, ce, 600000); // only kept for older saves
    FIELD(double, lingshi);   // K coins; a float would lose small gains of a full purse
    FIELD(float, exp);
    FIELD(float, maxExp, 50); // what the next level needs
    FIELD(float, gold);
    FIELD(std::string, jobs);          // 战士, 法师, 骑士, 龙语者 or none
    FIELD(int, jobQuality);            // grade 1 to 20 in `jobs`
    FIELD(std::string, nick);          // empty until the partner is made
    FIELD(std::string, nicklist, "_"); // its first name and each that the player gave, followed by '_'
    FIELD(float, attack, 20);
    FIELD(float, defence, 2);
    FIELD(float, hp);
    FIELD(float, maxHp, 100);
    FIELD(bool, sex, true);     // true for a boy
    FIELD(float, attackPoint);  // 力量
    FIELD(float, defencePoint); // 耐力
    FIELD(float, hpPoint);      // 体力
    FIELD(float, allPoint);
    FIELD(std::vector<std::string>, cdklist);  // only kept for older saves
    FIELD(std::vector<std::string>, viplist);  // only kept for older saves
    FIELD(std::vector<std::string>, signlist); // "yyyy/MM/dd" of each sign-in
    // The twelve worn slots, their enhancement and their sockets. Slots and sockets are there once the partner is made.
    FIELD(std::vector<std::shared_ptr<Equipment2>>, equipList);
    FIELD(std::vector<std::shared_ptr<Equipment2>>, equipList2); // only kept for older saves
    FIELD(Ints<12>, strongList);
    FIELD(std::vector<GemStone2>, gemList);
    FIELD(std::vector<int>, fo); // the enhancement's luck, drawn beforehand so that a restart can't change it
    FIELD(std::vector<SkillInfo>, skilllist, std::vector<SkillInfo>(5));
    FIELD(int, foindex);     // the next entry of fo
    FIELD(int, levelAttack); // points from the level's row of its table
    FIELD(int, levelDefence);
    FIELD(int, levelHP);
    FIELD(float, finalHit, 1);               // a factor
    FIELD(float, reduceHit, 1);              // a fraction
    FIELD(float, YB);                        // only kept for older saves
    FIELD(float, MB);                        // only kept for older saves
    FIELD(std::string, icon, "102");         // only kept for older saves
    FIELD(std::string, iconFrame, "800003"); // only kept for older saves
    FIELD(int, lvv, 1);                      // sum of the levels reached
    FIELD(int, vip);                         // membership 0 to 8
    FIELD(std::string, title, "筑基一阶");   // only kept for older saves
    FIELD(std::string, forbid);              // only kept for older saves
    FIELD(float, logperson, 1);              // factor of the fights' rewards; it falls after many kills in a day
    FIELD(int, dayHitCount);                 // kills today
    FIELD(int, normalLV, 5000001);           // the id of the next stage of each kind
    FIELD(int, copyLV, 1000001);
    FIELD(int, bossLV, 2000001);
    FIELD(int, mijingLV, 3000001);      // only kept for older saves
    FIELD(int, maxBag, 100);            // shown only: the bag has no limit
    FIELD(float, moreExp, 1);           // factor of experience
    FIELD(float, moreSkill, 1);         // factor of skill damage
    FIELD(int, autoMapBattle, 5000001); // the highest normal stage won
    FIELD(int, lingshouLV);             // floor of the spirit-beast tower
    FIELD(bool, clearLST);              // the tower was swept since the partner's last sign-in
    FIELD(PlantData, plant);            // only kept for older saves
};
