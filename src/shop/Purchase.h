#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Player;

// Every purchase for money ends up here. No payment service is asked: it grants at once, raises the totals, tells the
// player and saves to the cloud. False when it is refused or there is no such product; nothing has changed then.
bool BtnPayClick(std::string_view productId);

// One pair of a grant list. Its id names an item, a product, or nothing.
struct Granted {
    std::string id;
    int count;
};
using GrantList = std::vector<Granted>;
// Reads a grant list. None when a pair has no count, or an item's count isn't a positive number.
std::optional<GrantList> ReadGrantList(std::string_view goods);

// Whether these are the goods of a pack that the role has had and gets only once. If so, the player hears it.
bool RefusesOncePerRolePack(const Player& role, std::string_view goods);

// Packs that were meant for this role alone count against its quota; those that everybody gets don't.
enum class Receiver { TheRole, Everybody };
// Gives all that a sound list holds, products too, notes the code as used and saves; or changes nothing and says why.
bool Grant(Player& role, const std::string& code, std::string_view goods, Receiver receiver);
