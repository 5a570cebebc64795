#pragma once
#include "model/ItemNames.h"
#include "model/Trade.h"
#include <string>
#include <variant>
#include <vector>

// An amount of an item, by its name, or of a currency.
struct Charge {
    std::variant<std::string, Currency> what;
    double amount;

    bool operator==(const Charge&) const = default;
};

// What some work or an exchange costs. The same list is shown to the player and paid, so the two can't differ.
using Price = std::vector<Charge>;

// What work on god pieces costs: two kinds of stones, always five to one.
Price StonePrice(int starStones);

// A trade that takes the price; what it buys is still to be added.
Trade Paying(const Price& price);
bool CanPay(const Price& price);

// How many of an item the bag holds.
double Held(std::string_view item);
// The price as text, such as "玄星石*61".
std::string Listed(const Price& price, std::string_view between);
// The price with what the role has of it, such as "玄星石:12/61", coloured by whether it is enough.
std::string HeldOfNeeded(const Price& price, std::string_view between = "  ");
// What the role has of the price, as a footnote for a question.
std::string Footnote(const Price& price);

// Ends an exchange: updates the pages, saves the game and shows the player the result.
void Announce(const std::string& result);
// Settles the trade and announces the result. If refused, tells the player why and returns false.
bool Conclude(Trade trade, int source, const std::string& result);
