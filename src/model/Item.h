#pragma once
#include "model/Guarded.h"

// An item of the catalogue, or a stack of it in a bag.
class Item {
    LARGE_RECORD(Item)

    FIELD(std::string, id); // Such as "6001336"
    FIELD(std::string, idCode5, "1");
    FIELD(std::string, gemid); // only kept for older saves
    FIELD(std::string, nickName);
    FIELD(float, level);
    FIELD(float, quality); // Quality step
    FIELD(std::string, introduce);
    FIELD(float, binding);
    FIELD(float, maxAdd);
    FIELD(double, count, 1);
    FIELD(std::string, countCode2, "1");
    FIELD(float, sale);
    FIELD(bool, use); // Can be used; of a gem: sits in a hole
    FIELD(float, getInShop);
    FIELD(float, yBprice); // Price, in ingots unless PricedIn names another currency; for gems also the gem points
    FIELD(std::string, ybCode, "1");
    FIELD(float, MBprice);
    FIELD(float, price);
    FIELD(std::string, typeIntroduce); // Category text
    FIELD(float, bigtype);             // Big category (3 = gem)
    FIELD(float, madeType);            // Kind within the big type
    FIELD(int, smalltype);             // Small category (2 = gem with two hole values)
    FIELD(float, hole1, -1);           // First hole value of a gem
    FIELD(float, hole2, -1);           // Second hole value of a gem
    FIELD(bool, lockItem);             // Locked against selling, clearing and use

    GUARDED(float, Count, count, countCode2)
    GUARDED(float, YBprice, yBprice, ybCode)
    const std::string& Id() const { return id; }
    void SetId(const std::string& newId);

    bool operator==(const Item&) const = default;

    // Takes this gem's whole stack out of the bag and pays gem points for what was taken.
    void RecoveryGem() const;
    // Updates the item from today's catalogue. An item that the catalogue no longer knows stays as it is.
    void SynChronization();
};
