#pragma once
#include <string>
#include <string_view>

class Equipment;
class Item;

// The colour tag of a quality step, 1 to 20. A name with "の" is pink whatever its quality.
std::string GetColor(int quality, std::string_view name);

// The name in its quality's colour, or the opening tag alone.
std::string GetQualityColor(bool onlyPrefix, float quality, std::string_view name);
std::string GetQualityColor(const Equipment& piece); // by its stars
std::string GetQualityColor(const Item& item);
// An item's name in the colour of its quality, whether or not the role has any.
std::string ColouredName(std::string_view item);
