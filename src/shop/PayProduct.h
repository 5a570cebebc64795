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

    bool LogSetting::*once = nullptr; // a role gets these goods only once, by whatever road
    int MMOrpg::*monthly = nullptr;   // counts its purchases of the month
    int tier = 0;                     // of the membership
    int kCoins = 0;                   // for the partner
    int LogSetting2::*card = nullptr; // the partner's month card, and its days
    int days = 0;

    // A gift code holds the product by an id that no item has, and then says this.
    std::string giftId = {}, giftText = {};
};

// None when there is no such product.
const PayProduct* GetProductById(std::string_view id);
const PayProduct* ProductOfGift(std::string_view giftId);
const PayProduct* SinglePackOf(std::string_view goods);
// From one tier of the membership, or from none, to a higher one.
const PayProduct* MembershipProduct(int from, int to);
