#pragma once
#include "model/Currency.h"
#include "model/Equipment.h"
#include "model/Item.h"
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// An exchange of one thing for another: either everything is taken and given, or nothing.
//
//     Trade trade;
//     trade.Take("龙鳞", 100);
//     trade.Take(Currency::Gold, 5e8);
//     trade.Give("龙血石", 50);
//     if (!trade.Settle(Source))
//         return; // the player knows why
//
// Amounts are doubles, so that a price times a quantity can't overflow; of an item the whole part counts. One below 0
// is refused. Only CanPay, Refusal and Settle look at the role, so a trade may wait for the answer to a question.
class Trade {
public:
    void Take(std::string_view item, double count);
    void Take(Currency currency, double amount);
    void Give(std::string_view item, double count);
    void Give(const Item& item, double count);
    void Give(std::shared_ptr<Equipment> piece);
    void Give(Currency currency, double amount); // with the role's bonus, where the currency has one

    // Whether the role has all that the trade takes. Settle checks again.
    bool CanPay() const;
    // Why the trade can't be settled as things stand, in words for the player; "" when it can. Shows nothing itself.
    std::string Refusal() const;
    // Takes and gives everything, or tells the player why not and returns false. A full bag first clears itself.
    // `source` is the number of the reason: for some, the ingots paid count as spending.
    bool Settle(int source);

private:
    struct Goods {
        std::string name;
        double count;
        std::shared_ptr<const Item> item; // only of a gift; null when the catalogue lacks it
    };
    // Whether the amount is above 0. One that is below 0, or not a number, makes the whole trade invalid.
    bool CheckAmount(double amount);
    void Add(std::vector<Goods>& list, Goods goods);

    std::string Unknown() const;
    std::string Missing() const;
    std::string OverTheLimit() const;
    std::string RefusalIgnoringRoom() const;
    double LeftOf(const Item& kind) const;
    bool RoomForItems() const;
    bool RoomForPieces() const;
    void MakeRoom() const;
    bool MoveGoods(int source) const;

    std::vector<Goods> costs, gifts;
    std::vector<std::shared_ptr<Equipment>> pieces;
    std::map<Currency, double> prices, payouts;
    bool amountsValid = true; // every amount was a number from 0 up
};
