#pragma once
#include "partner/Partner.h"

// Strengthening. It belongs to a slot, whatever piece is worn there. A blessing goes by its id, "" for none.
namespace partner {

inline constexpr int EnhanceLevel = 80; // of the partner
inline constexpr int FirstBlessed = 8, FirstRisky = 12, MostEnhanced = 30;

inline constexpr auto TooYoungToEnhance = "80级开启装备强化功能", TooEarlyToBless = "强化等级>=8才可以使用祝福道具",
                      FullyEnhanced = "强化等级已达上限";

// The luck of all attempts, drawn when the partner is made, so that a restart can't change it.
std::vector<int> DrawLuck();
int GetFO(PlayerCopy& pc);

// The chance that the player is shown, in 10,000.
int GetPerson(const Partner& p, std::size_t slot, const std::string& blessing);
// Why it can't be used at that enhancement; "" when it can.
std::string BlessingRefusal(const Item2& blessing, int enhancement);
// Those in the bag that can.
std::vector<Stack> BlessingsFor(const Partner& p, std::size_t slot);

enum class Attempt {
    Refused,
    Made,
    Last // the same again makes no sense: the slot is at its best, or the blessing has done what it is for
};
Attempt Enhance(Partner& p, std::size_t slot, const std::string& blessing);

}
