#pragma once
#include "model/BaseRole.h"
#include "model/Equipment.h"
#include "model/Guarded.h"
#include "model/Heart.h"
#include "model/Item.h"
#include "model/Skill.h"
#include <span>

using Holes = std::array<Item, 4>;
using SkillSlots = std::array<std::shared_ptr<Skill>, 5>;
using WornPieces = std::array<std::shared_ptr<Equipment>, 13>;

// A fighter with hearts, skills, worn equipment and gems.
class BasePlayer : public BaseRole {
    LARGE_RECORD(BasePlayer, BaseRole)

    FIELD(float, maxExp, 13); // Experience needed for the next level, refreshed from the level table by AddExp
    FIELD(int, vip);
    FIELD(std::vector<std::string>, vl); // Claimed VIP-level gifts
    FIELD(std::string, vipCode, "1");
    FIELD(bool, cardlv); // Gold month card owned
    FIELD(bool, cardLV); // Diamond month card owned
    // Set at every entry to the main scene from the configured list of privileged role ids; several panels unlock
    // extras when it is true
    FIELD(bool, cardB);
    FIELD(float, doubleExp, 1); // only kept for older saves
    FIELD(float, thirdExp, 1);  // only kept for older saves
    FIELD(float, speExp, 1);    // Experience multiplier applied by AddExp and AddExp2
    FIELD(float, speGold, 1);   // Gold multiplier applied by AddGold
    // Extra hit chance in units of 1/100000, set by the attribute pass and added in the fight's hit test
    FIELD(float, speHitrate, 1);
    // Extra dodge chance in units of 1/100000, stored negated by the attribute pass and added to the monster's hit
    // chance in the fight
    FIELD(float, speDodge, 1);
    // Extra crit chance in units of 1/100000, set by the attribute pass and added in the fight's crit test
    FIELD(float, speCrit, 1);
    FIELD(Rebirth, artifact);  // Stars of the magic weapon
    FIELD(Rebirth, artifact2); // The "+" of the magic weapon
    FIELD(std::string, score); // only kept for older saves
    FIELD(int, rank);          // only kept for older saves
    FIELD(float, eAttack);     // Sums over the worn equipment, rebuilt by each attribute pass
    FIELD(float, eDefence);
    FIELD(float, eDodge);
    FIELD(float, eHitrate);
    FIELD(float, eHp);
    FIELD(float, eCrit);
    FIELD(float, eCritRisistance);
    FIELD(int, honor); // only kept for older saves
    // The nine heart methods. Their names and texts come anew from the skill table at every start
    FIELD(Heart, heart1, Heart(1));
    FIELD(Heart, heart2, Heart(2));
    FIELD(Heart, heart3, Heart(3));
    FIELD(Heart, heart4, Heart(4));
    FIELD(Heart, heart5, Heart(5));
    FIELD(Heart, heart6, Heart(6));
    FIELD(Heart, heart7, Heart(7));
    FIELD(Heart, heart8, Heart(8));
    FIELD(Heart, heart9, Heart(9));
    FIELD(SkillSlots, skill); // Skills in the five active slots
    // Worn equipment; entry n holds the piece whose madeType is n, if one is worn
    FIELD(WornPieces, equipmentlist);
    // Gems of the four holes of equipment slots 0 to 11.
    FIELD(Holes, E1hole);
    FIELD(Holes, E2hole);
    FIELD(Holes, E3hole);
    FIELD(Holes, E4hole);
    FIELD(Holes, E5hole);
    FIELD(Holes, E6hole);
    FIELD(Holes, E7hole);
    FIELD(Holes, E8hole);
    FIELD(Holes, E9hole);
    FIELD(Holes, E10hole);
    FIELD(Holes, E11hole);
    FIELD(Holes, E12hole);
    // Bonuses of the worn suits.
    float suitAttack = 0;
    float suitDefence = 0;
    float suitRate = 0;
    float suitDodge = 0;
    float suitCrit = 0;
    float suitCritTime = 0;
    float suitAllpoint = 0;
    float suitFinal = 0;
    float suitReduce = 0;

    GUARDED(int, Vip, vip, vipCode)

    // The piece worn in a slot; null for an empty slot, and for a number that is no slot, as a save may contain.
    Equipment* PieceInSlot(int slot) const;
    // The gems of a slot's four holes; none for a slot without holes.
    std::span<Item> HoleList(int slot);
    std::span<const Item> HoleList(int slot) const { return const_cast<BasePlayer*>(this)->HoleList(slot); }
    // The heart method with that number, 1 to 9.
    Heart& HeartAt(int index);
    const Heart& HeartAt(int index) const { return const_cast<BasePlayer*>(this)->HeartAt(index); }

    // Learns a heart method; with `check`, only tests whether the role may. If it may not, tells the player why and
    // returns false.
    bool LearnHeart(Heart& heart, bool check);

    // Sums the bonuses of the worn suits into the suit fields.
    void SumSuitBonuses();
    // The equipment view's text about the suit that a worn piece forms with others; "" when it forms none.
    std::string SuitText(const std::string& pieceId) const;

    void AddGems(const Item& gem); // adds a gem's value to the fighting value that it raises
    float CalALLpoint() const;     // the all-attribute points for VIP score, times the sky-tower floor
    void GetCE();                  // works out the combat power

    // Bonuses of the role's sponsor level.
    float GetVIPATT() const;     // share of attack, 0 to 0.2
    float GetVIPLingshi() const; // share of spirit stones, 0 to 1
    float GetVIPMB() const;      // factor of gained magic coins, 1 to 3

    // Factors from the filled slots of the immortal realm: holy attire, holy relics, pet assists and war souls.
    float GetHolyAtt() const;
    float GetSacraments() const;
    float GetPetHelp() const;
    float GetFireInfinite() const;
    float GetSzZhuling() const; // the share that infusions add; 0 without any
};
