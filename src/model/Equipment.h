#pragma once
#include "model/BaseItem.h"
#include "model/Enums.h"
#include "model/Guarded.h"

// One piece of the role's equipment.
class Equipment : public BaseItem {
    LARGE_RECORD(Equipment, BaseItem)

    // Where a piece is worn. From Fashion on they are accessories, which are raised with materials.
    enum Place {
        Ring,
        Amulet,
        Weapon,
        Necklace,
        Trousers,
        Armour,
        Helmet,
        Boots,
        Fashion,
        Mount,
        MagicWeapon,
        HiddenWeapon
    };

    FIELD(std::string, madein);      // Maker's name shown on the piece
    FIELD(bool, playerMade);         // only kept for older saves
    FIELD(std::string, qualityName); // Star text of the piece
    FIELD(float, durability, 100);   // only kept for older saves
    FIELD(float, sellingPrice, 100);
    FIELD(float, buyPrice);  // only kept for older saves
    FIELD(float, holeCount); // only kept for older saves
    FIELD(int, suit);        // Suit grade 1 to 3; 0 means no suit
    FIELD(int, ad, 1);       // Suit kind: 0 attack, 1 defence
    FIELD(int, organ);       // Blessing level
    FIELD(std::string, organCode, "1");
    int inscriptionMax = 100;
    FIELD(int, awaken);    // only kept for older saves
    FIELD(int, echanting); // only kept for older saves
    FIELD(int, HuanHua);   // only kept for older saves

    GUARDED(int, Organ, organ, organCode)

    bool operator==(const Equipment&) const = default;

    // Makes a found or crafted piece for slot 0 to 7; null below level 10. A material grade `mq` of 2 to 5 raises the
    // chance of stars; from 6 on it is the level that the piece gets. With `star` given, `qq` is the quality that goes
    // with it.
    static std::shared_ptr<Equipment> CreatEquipment(int slot, int lv, const std::string& made = "", int mq = 0,
                                                     bool god = false, int star = -1, float qq = 0);
    // Makes a gift piece with fixed values and puts it into the bag. With `lv` 260 its level is 0 to 8, by slot.
    static std::shared_ptr<Equipment> Customized(int slot, int lv);

    // Sells a piece of the bag. Returns false, after a tip, when it isn't for sale. With `log` the sale is reported
    // even while World::selllog is off.
    static bool Recovery(const std::shared_ptr<Equipment>& piece, bool log, bool save);

    void GetQualityName(int star); // sets `qualityName`
    int WornAt() const;            // the Place where it is worn
    int Stars() const;
    bool IsGod() const;          // its name contains の: it can be blessed, and never sold
    std::string NewName() const; // "+12" for an intensified piece, otherwise ""

    // Works out the combat power `ce`. With `state` OnBody, the gems in its slot count.
    void GetCe(ItemState state);

    // What blessing adds to the piece's points, as a fraction.
    float GetOrgan() const;
    // What blessing adds to an accessory's points, as a fraction. `organ` is the lowest blessing among the worn main
    // pieces.
    static float GetAdder(int organ);
    // Blessing stones for the step from this blessing level to the next, before BlessingPrice multiplies them.
    static int ReduceStone(int organ);
};

// The number of main slots, Ring to Boots. Their pieces are found, made and worked on.
inline constexpr int MainSlots = Equipment::Fashion;
