#pragma once
#include "model/BaseItem.h"
#include "model/Enums.h"
#include "model/Guarded.h"

// One piece of equipment.
class Equipment : public BaseItem {
    LARGE_RECORD(Equipment, BaseItem)

    // Where a piece is worn. From Fashion on they are accessories, which grow with the role.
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
    FIELD(bool, playerMade);         // Made by the player's forge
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
    FIELD(int, HuanHua);   // Transformation level

    GUARDED(int, Organ, organ, organCode)

    bool operator==(const Equipment&) const = default;

    // A found or crafted piece for slot 0 to 7; none below level 10. The material grade (mq) 2 to 5 raises the chance
    // of stars; from 6 on it is the level the piece gets. With stars given, qq is the quality that goes with them.
    static std::shared_ptr<Equipment> CreatEquipment(int slot, int lv, const std::string& made = "", int mq = 0,
                                                     bool god = false, int star = -1, float qq = 0);
    // A gift piece without chance, put into the bag. Ask for level 260: it comes out wearable from the start.
    static std::shared_ptr<Equipment> Customized(int slot, int lv);

    // Sells a piece of the bag. False, after a tip, when this one isn't for sale. With log the sale is told even while
    // sales are silent.
    static bool Recovery(const std::shared_ptr<Equipment>& piece, bool log, bool save);

    void GetQualityName(int star);
    int WornAt() const; // its place
    int Stars() const;
    bool IsGod() const;          // its name has の: it can be blessed, and never sold
    std::string NewName() const; // "+12" when it is intensified

    // Combat power. The gems in its holes count while it is worn.
    void GetCe(ItemState state);

    // What blessing adds to the piece's points, as a fraction.
    float GetOrgan() const;
    // The same for an accessory, from the lowest blessing among the worn main pieces.
    static float GetAdder(int organ);
    // Blessing stones for the step from this blessing level to the next.
    static int ReduceStone(int organ);
};

// Ring to boots: what is found, made and worked on.
inline constexpr int MainSlots = Equipment::Fashion;
