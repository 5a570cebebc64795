/*
 * Reads colours from names and hexadecimal digits and works out how rectangles meet. Parse tries
 * the names first and writes to `color` only on success, so a caller's default survives a bad
 * text.
 */
#include "engine/Geometry.h"
#include <algorithm>
#include <charconv>
#include <map>

namespace {

// Chosen for the dark background, on which a pure blue or black can't be read.
const std::map<std::string_view, Color> names{
    {"white", {255, 255, 255}},   {"black", {139, 150, 148}},     {"grey", {147, 161, 157}},
    {"gray", {147, 161, 157}},    {"red", {255, 105, 92}},        {"orange", {255, 164, 74}},
    {"yellow", {250, 222, 92}},   {"gold", {241, 197, 80}},       {"green", {104, 214, 122}},
    {"lime", {150, 232, 92}},     {"cyan", {98, 220, 224}},       {"aqua", {98, 220, 224}},
    {"blue", {112, 176, 255}},    {"navy", {112, 150, 220}},      {"purple", {205, 142, 255}},
    {"magenta", {240, 120, 225}}, {"fuchsia", {240, 120, 225}},   {"brown", {200, 150, 110}},
    {"maroon", {220, 110, 100}},  {"olive", {190, 190, 100}},     {"silver", {200, 206, 204}},
    {"teal", {100, 190, 180}},    {"lightblue", {160, 205, 255}}, {"darkblue", {112, 150, 220}}};

}

bool Color::Parse(std::string_view text, Color& color) {
    if (auto found = names.find(text); found != names.end()) {
        color = found->second;
        return true;
    }
    if (text.empty() || text.front() != '#')
        return false;
    text.remove_prefix(1);
    std::uint32_t number = 0;
    // Digits must fill the whole rest: "#", "#12g" and numbers over 32 bits are refused.
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
    if (error != std::errc{} || end != text.data() + text.size())
        return false;
    auto byte = [&](int shift) { return static_cast<std::uint8_t>(number >> shift & 255); };
    // Times 17 doubles a hexadecimal digit: 8 becomes 136, which is 88, and f becomes 255.
    auto digit = [&](int shift) { return static_cast<std::uint8_t>((number >> shift & 15) * 17); };
    // The count of digits decides, not the value, since leading zeros don't show in the number.
    switch (text.size()) {
    case 3:
        color = {digit(8), digit(4), digit(0), 255};
        return true;
    case 4:
        color = {digit(12), digit(8), digit(4), digit(0)};
        return true;
    case 6:
        color = {byte(16), byte(8), byte(0), 255};
        return true;
    case 8:
        color = {byte(24), byte(16), byte(8), byte(0)};
        return true;
    default:
        return false;
    }
}

bool Rect::Overlaps(Rect other) const {
    // Rectangles that only share an edge don't overlap: one from 0 to 10 and one from 10 to 20
    // stay apart.
    return x < other.Right() && other.x < Right() && y < other.Bottom() && other.y < Bottom();
}

Rect Rect::CutTo(Rect frame) const {
    float left = std::max(x, frame.x), top = std::max(y, frame.y);
    // Cutting 0 to 10 by a frame from 20 to 30 would give a width of 10 - 20 = -10; it becomes 0.
    return {left, top, std::max(0.f, std::min(Right(), frame.Right()) - left),
            std::max(0.f, std::min(Bottom(), frame.Bottom()) - top)};
}
