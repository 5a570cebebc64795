#pragma once
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/Tags.h"

class Equipment2;
class Item2;

// How the partner's things and numbers are written.
namespace partner {

using numbers::Text;

// The name in its quality's colour.
std::string GetQualityColor(const Item2& item);
std::string GetQualityColor(const Equipment2& piece);

// For prices and counts, which ConvertNum0 would round by too much: "2.5万", "3万".
std::string Short(double number);
std::string Percent(float fraction); // "35%"
std::string Lv(int level);           // "Lv.12"

// Ends a refusal for want of something that is sold there.
inline constexpr auto InTheShop = "\n洞府》灵石商店里有";

// The time of day on this device; the rules go by the server's.
std::string LocalTime(const char* strftimeFormat);

}
