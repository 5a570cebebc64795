/*
 * Wraps names in colour tags chosen by quality. The overloads for pieces and items pass their
 * quality and name to the general one, which takes its tag from GetColor.
 */
#include "model/QualityColor.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Equipment.h"
#include "model/Item.h"
#include "model/LoadConfig.h"

namespace {

constexpr const char* Colors[] = {"#808a87", "#f5f5f5", "#00ff00", "#66ccff", "#1e90ff", "#FFFF00", "#ff00ff",
                                  "#FF6103", "#ff0000", "#808a87", "#f5f5f5", "#00ff00", "#00ffff", "#66ccff",
                                  "#1e90ff", "#FFFF00", "#ff00ff", "#FF6103", "#ff0000", "#ee0099"};
constexpr int Steps = std::size(Colors);

}

std::string GetColor(int quality, std::string_view name) {
    // Step 1 is the first entry and 20 the last; 0, 21 and the like give white, unless the name
    // check below overrides it.
    const char* color = quality >= 1 && quality <= Steps ? Colors[quality - 1] : "white";
    if (Contains(name, "の"))
        color = "#ee0099";
    return std::string("<color=") + color + ">";
}

// With onlyPrefix the caller has to add the closing tag after its own text.
std::string GetQualityColor(bool onlyPrefix, float quality, std::string_view name) {
    std::string tag = GetColor(numbers::ToInt(quality), name);
    return onlyPrefix ? tag : tag + std::string(name) + "</color>";
}

std::string GetQualityColor(const Equipment& piece) {
    return GetQualityColor(false, static_cast<float>(piece.Stars()), piece.nickName);
}

std::string GetQualityColor(const Item& item) {
    return GetQualityColor(false, item.quality, item.nickName);
}

// A name that the tables don't know comes back plain, without a tag.
std::string ColouredName(std::string_view item) {
    const Item* known = LoadConfig::instance->FindItem(std::string(item));
    return known ? GetQualityColor(*known) : std::string(item);
}
