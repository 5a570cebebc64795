#pragma once
#include "engine/Record.h"

// An item of the partner's catalogue, or a stack of it in the partner's bag.
class Item2 {
    RECORD(Item2)

    FIELD(std::string, id);
    FIELD(std::string, nick);
    FIELD(std::int64_t, count); // 0 in the catalogue
    FIELD(int, LSprice);        // in K coins
    FIELD(int, YBprice);
    FIELD(int, MBprice);
    FIELD(int, Goldprice);
    FIELD(int, useLevel);
    FIELD(int, quality);
    FIELD(std::string, bigType);
    FIELD(std::string, smallType);
    FIELD(std::string, use); // "1" when it can be used
    FIELD(std::string, introduce);
    FIELD(std::string, getAccess);
    FIELD(int, useMax);      // of a blessing: its chance, or the enhancement that it sets
    FIELD(int, att);         // the value that it gives; of a gem: in its socket
    FIELD(bool, lockItem);   // can't be used; only older saves have it set
    FIELD(bool, collcetion); // a favourite; saves spell it so
    FIELD(int, shop);

    bool operator==(const Item2&) const = default;
};
