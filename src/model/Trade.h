#pragma once
#include "model/Currency.h"
#include "model/Equipment.h"
#include "model/Item.h"
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// One thing for another: everything is taken and given, or nothing.
//
//     Trade trade;
//     trade.Take("龙鳞", 100);
//     trade.Take(Currency::Gold, 5e8);
//     trade.Give("龙血石", 50);
//     if (!trade.Settle(Source))
//         return; // the player knows why
//
// Amounts are doubles, so that a price times a quantity can't run over; of an item the whole part counts. One below 0
// is refused. Nothing looks at the role before it is asked to: a trade may wait behind a question.
class Trade {
public:
    void Take(std::string_view item, double count);
    void Take(Currency currency, double amount);
    void Give(std::string_view item, double count);
    void Give(const Item& item, double count);
    void Give(std::shared_ptr<Equipment> piece);
    void Give(Currency currency, double amount); // with the role's bonus, where the currency has one

    // Neither changes or says anything; Settle asks again.
    bool CanPay() const;
    // Why it can't be settled as things stand, in words for the player; "" when it can.
    std::string Refusal() const;
    // Takes and gives all, or says why not. A full bag first clears itself. The source tells what for.
    bool Settle(int source);

private:
    struct Goods {
        std::string name;
        double count;
        std::shared_ptr<const Item> item; // of a gift; none when the catalogue lacks it
    };
    bool Counts(double amount);
    void Add(std::vector<Goods>& list, Goods goods);

    std::string Unknown() const;
    std::string Missing() const;
    std::string OverTheLimit() const;
    std::string RefusalButForRoom() const;
    double LeftOf(const Item& kind) const;
    bool RoomForItems() const;
    bool RoomForPieces() const;
    void MakeRoom() const;
    bool MoveGoods(int source) const;

    std::vector<Goods> costs, gifts;
    std::vector<std::shared_ptr<Equipment>> pieces;
    std::map<Currency, double> prices, payouts;
    bool sound = true; // no amount was below 0, or no number
};
