#pragma once
#include "model/Guarded.h"

// The fields that fighters and pieces of equipment share.
class BaseItem {
    RECORD(BaseItem)

    // The id of a monster in its table, the number of the role on its server, or the id that a piece of equipment gets
    // when it is made
    FIELD(std::string, id);
    FIELD(std::int64_t, sky, 1); // The highest sky-tower floor reached
    FIELD(std::string, skyCode, "1");
    FIELD(int, skycount, 10); // Tries at the sky tower left today; the daily reset sets it back to 10
    FIELD(bool, outfield);    // Set while the role's values are calculated for the sky tower, which adds to them
    FIELD(bool, use);         // Set when a piece of equipment is first worn, and never cleared
    FIELD(std::string, type); // The kind of a piece of equipment, as the player reads it
    FIELD(float, bigtype);    // 1 for a piece of equipment
    FIELD(float, madeType);   // Equipment slot number (0 to 11) of a piece of equipment
    FIELD(std::string, nickName, "空");
    FIELD(std::string, oldName); // The name that a piece of equipment was made with; nothing reads it
    FIELD(float, ce);            // Combat power; that of some roles has a ceiling
    FIELD(float, ce2);           // The role's combat power without that ceiling
    FIELD(float, level, 1);
    FIELD(float, lvv, 1); // Running sum of the levels reached: each level-up adds the new level
    FIELD(int, htc);      // rounds fought against the city's boss
    FIELD(int, chtc);     // Black-market goods bought
    FIELD(int, shtc, 30); // Black-market purchases left; see "model/BlackMarket.h"
    FIELD(int, hit);      // Rises together with `allhit`; nothing reads it
    FIELD(int, allhit);   // Total damage dealt to the city world boss, in units of 1e16
    FIELD(int, yzyyhit);  // times that 越战越勇 has struck a boss
    FIELD(int, xxhit);    // times that the guild's boss gained life by draining
    FIELD(int, dgjjhit);  // times that 独孤九剑 has struck a boss
    FIELD(int, tfhit);    // times that 天罚 has struck a boss
    FIELD(int, diehit);   // defeats by the guild's boss and the twilight boss
    FIELD(std::string, introduce);
    FIELD(float, count, 1); // A piece of equipment with less than 0 can't be sold
    FIELD(float, quality);  // The factor of a piece's values; a monster is a boss from 4.95 on
    FIELD(bool, boss);
    FIELD(int, fiveP); // 五行潜能丹 eaten
    FIELD(float, lxc); // Only shown, as "增加暴击" in per cent; no fight reads it
    FIELD(float, smh); // Only shown, as "增加命中" in per cent; no fight reads it
    FIELD(float, baseAttack);
    FIELD(float, baseDefence);
    FIELD(float, baseDodge);
    FIELD(float, baseHitrate);
    FIELD(float, baseHp);
    FIELD(float, baseCrit);
    FIELD(float, baseCritRisistance);
    FIELD(float, attack2);
    FIELD(float, hitRate);
    FIELD(float, crit);
    FIELD(float, critRisistance);
    FIELD(float, defence2);
    FIELD(float, maxHp2);
    FIELD(float, dodge);
    FIELD(float, strongPoint);
    FIELD(float, healthPoint);
    FIELD(float, staminaPoint);
    FIELD(float, bodyPoint); // Agility points ("身法")
    FIELD(float, allPoint);
    FIELD(float, critTime);        // Critical damage multiplier ("暴伤", times)
    FIELD(float, hpAbsorb);        // Life absorption ("吸收"), always 0
    FIELD(float, hpReply);         // regeneration of a monster; nothing reads it
    FIELD(float, luck);            // luck of a monster; nothing reads it
    FIELD(float, strengthenCount); // only kept for older saves
    FIELD(float, finalHit);        // Final damage multiplier ("最终伤害")
    FIELD(float, reduceHit);       // Damage reduction as a fraction ("减免伤害")
    FIELD(int, speBattleCry);      // Special effect level: battle cry
    FIELD(int, speNoDie);          // Special effect level: no death
    FIELD(int, speGreenFire);      // Special effect level: green fire
    FIELD(bool, lockItem);         // Locked against selling, clearing and reforging
    FIELD(float, intensifyLV);
    FIELD(float, intensifyAttack);
    FIELD(float, intensifyDefence);
    FIELD(float, intensifyDodge);
    FIELD(float, intensifyHitrate);
    FIELD(float, intensifyHp);
    FIELD(float, intensifyCrit);
    FIELD(std::string, AtCode, "1");
    FIELD(std::string, DeCode, "1");
    FIELD(std::string, DoCode, "1");
    FIELD(std::string, HiCode, "1");
    FIELD(float, attackPercent, 1);  // only kept for older saves
    FIELD(float, defencePercent, 1); // only kept for older saves
    FIELD(float, hpPercent, 1);
    FIELD(float, hitratePercent, 1); // only kept for older saves
    FIELD(float, inscription);

    GUARDED(std::int64_t, Sky3, sky, skyCode)
    GUARDED(float, IntensifyAttack, intensifyAttack, AtCode)
    GUARDED(float, IntensifyDefence, intensifyDefence, DeCode)
    GUARDED(float, IntensifyDodge, intensifyDodge, DoCode)
    GUARDED(float, IntensifyHitrate, intensifyHitrate, HiCode)

    BaseItem() = default;
    virtual ~BaseItem() = default;
    BaseItem(const BaseItem&) = default;
    BaseItem& operator=(const BaseItem&) = default;
    bool operator==(const BaseItem&) const = default;
};
