#pragma once
#include <string>
#include <string_view>

class LogSetting;
class LogSetting2;
class MMOrpg;

// What can be bought for money. Most members belong to one family of products and are empty in the others.
struct PayProduct {
    std::string id, name;
    int yuan;
    std::string goods = {}; // its grant list: "6001362-25+6001692-300", ids of items and how many
    std::string tip = {};   // told in place of the list of goods

    bool LogSetting::*once = nullptr; // a role gets these goods only once, in whatever way
    int MMOrpg::*monthly = nullptr;   // counts its purchases of the month
    int tier = 0;                     // of the membership
    int kCoins = 0;                   // for the partner
    int LogSetting2::*card = nullptr; // the partner's month card, and its days
    int days = 0;

    // A gift code names the product by `giftId`, which no item has, and then shows `giftText`.
    std::string giftId = {}, giftText = {};
};

// These return null when there is no such product.
const PayProduct* GetProductById(std::string_view id);
const PayProduct* ProductOfGift(std::string_view giftId);
const PayProduct* OncePerRolePackOf(std::string_view goods);
// The product that raises the membership from one tier, or from none, to a higher one.
const PayProduct* MembershipProduct(int from, int to);
