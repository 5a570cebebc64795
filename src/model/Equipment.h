#pragma once
#include "model/BaseItem.h"
#include "model/Guarded.h"

// One piece of equipment.
class Equipment : public BaseItem {
    RECORD(Equipment, BaseItem)

    FIELD(std::string, madein);         // Maker's name shown on the piece
    FIELD(bool, playerMade);            // Made by the player's forge
    FIELD(std::string, qualityName);    // Star text of the piece
    FIELD(float, durability, 100);      // Durability
    FIELD(float, sellingPrice, 100);    // Selling price
    FIELD(float, buyPrice);             // Buying price
    FIELD(float, holeCount);            // Number of gem holes
    FIELD(int, suit);                   // Suit grade 1 to 3; 0 means no suit
    FIELD(int, ad, 1);                  // Suit kind: 0 attack, 1 defence
    FIELD(int, organ);                  // Blessing level
    FIELD(std::string, organCode, "1"); // digest of organ
    int inscriptionMax = 100;           // Inscription limit
    FIELD(int, awaken);                 // Awakening level
    FIELD(int, echanting);              // Enchanting level
    FIELD(int, HuanHua);                // Transformation level

    GUARDED(int, Organ, organ, organCode)
};
