/*
 * Checks the characters of a typed text before parsing it, so that a minus sign, a comma or a
 * letter gives 0.
 */
#include "shell/TypedNumber.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include <algorithm>

double TypedNumber(std::string_view text) {
    text = Trim(text);
    bool digits = text.find_first_not_of("0123456789.") == text.npos && std::ranges::count(text, '.') <= 1;
    return digits ? numbers::Parse(text) : 0;
}

int TypedCount(std::string_view text) {
    // Any point refuses the text, even in "7.0", so nothing is ever rounded.
    return text.find('.') == text.npos ? numbers::ToInt(TypedNumber(text)) : 0;
}
