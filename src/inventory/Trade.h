#pragma once
#include "model/Equipment.h"
#include "model/Item.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// One thing for another: everything is taken and given, or nothing.
//
//     Trade trade;
//     trade.Take("龙鳞", 100);
//     trade.Give("龙血石", 50);
//     if (!trade.Settle(Source))
//         return; // the player knows why
class Trade {
public:
    void Take(std::string_view item, int count);
    void TakeIngots(double count) { ingots += count; }
    void TakeGold(double count) { gold += count; }
    void Give(std::string_view item, int count);
    void Give(const Item& item, int count);
    void Give(std::shared_ptr<Equipment> piece);

    // For callers with words of their own; Settle asks again.
    bool CanPay() const;
    // Takes and gives all, or says what is missing. The source tells what for.
    bool Settle(int source);

private:
    struct Goods {
        std::shared_ptr<const Item> item; // none when there is no such item
        std::string name;
        int count;
    };
    static void Add(std::vector<Goods>& list, std::shared_ptr<const Item> item, std::string_view name, int count);
    bool RoomForItems() const;
    bool RoomForPieces() const;
    double Left(const Item& stack) const;
    std::string Missing() const;

    std::vector<Goods> costs, gifts;
    std::vector<std::shared_ptr<Equipment>> pieces;
    double ingots = 0, gold = 0;
};
