/*
 * Turns numbers into short texts with Chinese units. The formatters search one table from the
 * largest unit down and take the first that fits, so its order matters. InUnits serves the general
 * ones and InPartnerUnits the partner's, while BriefText picks its decimals by the size of the
 * result.
 */
#include "model/NumberFormat.h"
#include "engine/Numbers.h"
#include "model/Brief.h"
#include <cmath>
#include <limits>
#include <span>

namespace {

struct Unit {
    const char* sign;
    double factor;
    double above;
    // Decimals for ConvertNum2 and ConvertNum3; the other formatters bring their own.
    int decimals2, decimals3;
};

// The limits of the four largest units are floats, since numbers this large come from floats.
constexpr Unit Units[] = {
    {"沟", 1e-32, 1e32f, 1, 1}, {"穰", 1e-28, 1e28f, 1, 1}, {"秭", 1e-24, 1e24f, 1, 1}, {"垓", 1e-20, 1e20f, 1, 1},
    {"京", 1e-16, 1e16, 2, 2},  {"兆", 1e-12, 1e12, 1, 3},  {"亿", 1e-8, 1e8, 1, 3},    {"万", 1e-4, 1e4, 1, 3},
};
constexpr std::span AllUnits{Units};
constexpr std::span UnitsToZi = AllUnits.subspan(2);

// The limit itself doesn't count as exceeded: 10,000 stays "10000".
template <class Decimals>
std::string InUnits(double number, std::span<const Unit> units, Decimals decimals) {
    number = std::abs(number);
    for (const Unit& unit : units)
        if (number > unit.above)
            return numbers::Fixed(number * unit.factor, decimals(unit)) + unit.sign;
    return numbers::Fixed(number, 0);
}

// `wholeUpTo` raises the limits of the units below it. With 1e6, 500,000 stays whole although it
// exceeds 万, and 2,500,000 becomes "250.00万".
std::string InPartnerUnits(float number, float wholeUpTo, int decimals) {
    std::string sign = number < 0 ? "-" : "";
    number = std::abs(number);
    for (const Unit& unit : UnitsToZi)
        if (number > std::max(static_cast<float>(unit.above), wholeUpTo))
            return sign + numbers::Fixed(number * unit.factor, decimals) + unit.sign;
    return sign + numbers::Fixed(number, 0);
}

}

std::string ConvertNum2(double number) {
    return InUnits(number, AllUnits, [](const Unit& unit) { return unit.decimals2; });
}

std::string ConvertNum3(double number) {
    return InUnits(number, AllUnits, [](const Unit& unit) { return unit.decimals3; });
}

std::string ConvertNum3_ALL(double number) {
    return InUnits(number, UnitsToZi, [](const Unit&) { return 3; });
}

std::string ConvertNum0(double number) {
    return InUnits(number, AllUnits, [](const Unit&) { return 0; });
}

// A number just short of a unit already moves up to it. Otherwise 99,996,000 would be 9999.6万 and
// round to 10000万; as 0.99996亿 it rounds to one 亿.
std::string BriefText(double number) {
    constexpr double RoundsToAUnit = 0.99995;
    number = std::abs(number);
    for (const Unit& unit : Units) {
        double count = number * unit.factor;
        if (count < RoundsToAUnit)
            continue;
        // Keeps about four significant digits: 1.234, 12.34, 123.4, 1234.
        int decimals = count < 10 ? 3 : count < 100 ? 2 : count < 1000 ? 1 : 0;
        return numbers::Text(numbers::Parse(numbers::Fixed(count, decimals))) + unit.sign;
    }
    return numbers::Fixed(number, 0);
}

// A negative count is below the limit whatever its size, so it gets WholeText and keeps clear of
// the abs in BriefText.
std::string QuantityText(double count) {
    return count < 1e6 ? numbers::WholeText(count) : BriefText(count);
}

std::string StatText(double value) {
    return value > std::numeric_limits<int>::max() ? BriefText(value) : numbers::WholeText(value);
}

std::string ToPercent(float share) {
    return numbers::Fixed(share * 100, 2) + "%";
}

std::string partner::ConvertNum2(float number) {
    return InPartnerUnits(number, 1e6f, 2);
}

std::string partner::ConvertNum0(float number) {
    return InPartnerUnits(number, 1e4f, 0);
}
