/*
 * Turns names, numbers and the time into the short texts that the partner's windows show.
 */
#include "partner/Words.h"
#include "engine/Strings.h"
#include "model/Equipment2.h"
#include "model/Item2.h"
#include <ctime>

namespace partner {
namespace {

constexpr const char* Colors[] = {"#3DFF00", "#4DA6FF", "#E060E0", "#FFFF00", "#FF0000",
                                  "#D04040", "#FFFF00", "#FF0000", "#EE00A1", "#FFEBCD"};

// Qualities count from 1, so quality 3 takes Colors[2]; one outside the table is written in white.
// A name containing "の" gets its own colour whatever its quality.
std::string InQuality(int quality, const std::string& name) {
    std::string color = quality >= 1 && quality <= std::ssize(Colors) ? Colors[quality - 1] : "white";
    if (Contains(name, "の"))
        color = "#ee0099";
    return InColor(color, name);
}

}

std::string GetQualityColor(const Item2& item) {
    return InQuality(item.quality, item.nick);
}

std::string GetQualityColor(const Equipment2& piece) {
    return InQuality(piece.quality, piece.nick);
}

std::string Short(double number) {
    // A text such as "3.0万" loses its ".0", while "2.5万" stays as it is.
    return Replace(::ConvertNum2(number), ".0", "");
}

std::string Percent(float fraction) {
    return numbers::Fixed(fraction * 100, 0) + "%";
}

std::string Lv(int level) {
    return "Lv." + Text(level);
}

std::string LocalTime(const char* strftimeFormat) {
    std::time_t now = std::time(nullptr);
    std::tm here{};
    localtime_r(&now, &here);
    char text[32];
    // strftime returns the length written, or 0 when the text doesn't fit in the buffer, which
    // gives an empty string.
    return {text, std::strftime(text, sizeof text, strftimeFormat, &here)};
}

}
