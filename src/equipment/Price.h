#pragma once
#include "model/ItemNames.h"
#include "model/Trade.h"
#include "progression/Looks.h"
#include <string>
#include <variant>
#include <vector>

// So many of an item, by its name, or so much of a currency.
struct Charge {
    std::variant<std::string, Currency> what;
    double amount;

    bool operator==(const Charge&) const = default;
};

// What a piece of work takes. The same list is shown to the player and paid, so the two can't differ.
using Price = std::vector<Charge>;

// The two stones that god pieces live on, always five to one.
Price StonePrice(int starStones);

// A trade that takes the price; what it buys is still to be added.
Trade Paying(const Price& price);
bool CanPay(const Price& price);

// How many of an item the bag holds.
double Held(std::string_view item);
// "玄星石*61"
std::string Listed(const Price& price, std::string_view between);
// "玄星石:12/61", coloured by whether it is enough.
std::string HeldOfNeeded(const Price& price, std::string_view between = "  ");
// The same as a footnote for a question.
std::string Footnote(const Price& price);

// Ends an exchange: the pages follow, the game is saved, and the player reads the result.
void Announce(const std::string& result);
// Settles and announces. False when the trade was refused; the player knows why.
bool Conclude(Trade trade, int source, const std::string& result);
