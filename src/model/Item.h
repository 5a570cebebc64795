#pragma once
#include "model/Guarded.h"

// An item of the catalogue, or a stack of it in a bag.
class Item {
    RECORD(Item)

    FIELD(std::string, id); // The catalogue id (column 1 of "Config/BaseProp"), numeric text such as "6001336"
    FIELD(std::string, idCode5, "1");    // Integrity shadow of id; its text is the id followed by introduce
    FIELD(std::string, gemid);           // Id of a gem set into a piece of equipment
    FIELD(std::string, nickName);        // Display name; the name lookups use it
    FIELD(float, level);                 // Level needed to use the item
    FIELD(float, quality);               // Quality step
    FIELD(std::string, introduce);       // Description; for gems it holds the hole values in place of "ef1" and "ef2"
    FIELD(float, binding);               // Binding flag
    FIELD(float, maxAdd);                // Stack limit
    FIELD(double, count, 1);             // Stack size
    FIELD(std::string, countCode2, "1"); // digest of count
    FIELD(float, sale);                  // Sale value
    FIELD(bool, use);                    // Usable (catalogue column 9); for gems in holes: set
    FIELD(float, getInShop);             // Shop flag
    FIELD(float, yBprice);               // Ingot price; for gems also the gem-point value
    FIELD(std::string, ybCode, "1");     // digest of yBprice
    FIELD(float, MBprice);               // MB price
    FIELD(float, price);                 // Gold price
    FIELD(std::string, typeIntroduce);   // Category text
    FIELD(float, bigtype);               // Big category (3 = gem)
    FIELD(float, madeType);              // Sub-kind of the catalogue row (column 15)
    FIELD(int, smalltype);               // Small category (2 = gem with two hole values)
    FIELD(float, hole1, -1);             // First hole value of a gem
    FIELD(float, hole2, -1);             // Second hole value of a gem
    FIELD(bool, lockItem);               // Locked by the player

    GUARDED(float, Count, count, countCode2)
    GUARDED(float, YBprice, yBprice, ybCode)
    const std::string& Id() const { return id; }
    void SetId(const std::string& newId);

    // Takes this gem's whole stack out of the bag and pays gem points for what was taken.
    void RecoveryGem() const;
    // Takes over what the catalogue says of it today. An item the catalogue no longer knows stays as it is.
    void SynChronization();
};
