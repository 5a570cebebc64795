#pragma once
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/Tags.h"

class Equipment2;
class Item2;

// How the partner's things and numbers are written.
namespace partner {

using numbers::Text;

// The name of the item or piece, in the colour of its quality.
std::string GetQualityColor(const Item2& item);
std::string GetQualityColor(const Equipment2& piece);

// Writes prices and counts, which ConvertNum0 would round by too much: "2.5万", "3万".
std::string Short(double number);
std::string Percent(float fraction); // "35%"
std::string Lv(int level);           // "Lv.12"

// Ends a refusal when the partner's shop sells what is missing.
inline constexpr auto InTheShop = "\n洞府》灵石商店里有";

// The time of day on this device; the rules go by the server's.
std::string LocalTime(const char* strftimeFormat);

}
