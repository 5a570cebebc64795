#pragma once
#include "partner/Partner.h"

// An enhancement belongs to a slot, whatever piece is worn there. Blessings are passed by id, "" for none.
namespace partner {

inline constexpr int LevelToEnhance = 80; // of the partner
inline constexpr int BlessableFrom = 8, LevelLossFrom = 12, HighestEnhancement = 30;

inline constexpr auto TooYoungToEnhance = "80级开启装备强化功能", TooEarlyToBless = "强化等级>=8才可以使用祝福道具",
                      FullyEnhanced = "强化等级已达上限";

// Draws the luck of all future attempts. It is saved with the partner, so that a restart can't change it.
std::vector<int> DrawLuck();
// Uses up the next attempt's luck, from 0 to 9,999. The lower it is, the better.
int GetFO(PlayerCopy& pc);

// The next attempt's chance of success as the player is shown it, out of 10,000.
int GetPerson(const Partner& p, std::size_t slot, const std::string& blessing);
// Why the blessing can't be used at that enhancement; "" when it can.
std::string BlessingRefusal(const Item2& blessing, int enhancement);
// The blessings in the bag that can be used on the slot.
std::vector<Stack> BlessingsFor(const Partner& p, std::size_t slot);

enum class Attempt {
    Refused,
    Made,
    Last // another attempt makes no sense: the slot is at its best, or the blessing has done its work
};
Attempt Enhance(Partner& p, std::size_t slot, const std::string& blessing);

}
