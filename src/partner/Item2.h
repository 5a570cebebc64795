/*
 * Describes one kind of item by its id, with the texts, prices and limits that the bag, the shop
 * and the item effects read.
 */
#pragma once
#include "engine/Record.h"

// An item of the partner's catalogue.
class Item2 {
    RECORD(Item2)
    FIELD(std::string, id);
    FIELD(std::string, nick);
    FIELD(std::string, introduce);
    FIELD(int, LSprice);
    FIELD(int, YBprice);
    FIELD(int, MBprice);
    FIELD(int, Goldprice);
    FIELD(int, useLevel);
    FIELD(int, quality);
    FIELD(std::string, use);
    FIELD(std::string, bigType);
    FIELD(std::string, smallType);
    FIELD(std::string, getAccess);
    FIELD(int, att);
    FIELD(int, useMax);
    // 1 puts the item on sale from useLevel on.
    FIELD(int, shop);
};
