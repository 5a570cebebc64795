/*
 * Computes the values of cells that hold formulas. Evaluate decides whether a cell is one formula
 * or text with formulas in braces, and hands each to a Reader. The Reader computes while it reads:
 * each level of precedence calls the next tighter one, and all move the same position forward.
 * What a name or sheet means is asked of the Names that the caller gives.
 */
#include "Formula.h"
#include "Sheet.h"
#include <charconv>
#include <cmath>
#include <vector>

namespace {

// Rounds to three significant digits, since tables are read by people.
double Neat(double x) {
    // Zero has no logarithm.
    if (x == 0)
        return 0;
    // The value of the third digit: 1234 has the unit 10 and becomes 1230, 0.012345 has 0.0001 and
    // becomes 0.0123. Below 1 the code divides by the whole number 10000, since 0.0001 isn't exact
    // in binary and multiplying by it could leave stray digits.
    double unit = std::pow(10, std::floor(std::log10(std::abs(x))) - 2);
    return unit >= 1 ? std::round(x / unit) * unit : std::round(x / unit) / std::round(1 / unit);
}

// Reads a formula from left to right, with one function for each level of precedence.
class Reader {
public:
    Reader(std::string_view text, const Names& names) : text(text), names(names) {}

    Value Whole() {
        Value value = Comparison();
        SkipBlanks();
        // Anything left over, as in "1 2", is an error and not silently dropped.
        if (at != text.size())
            throw Unreadable();
        return value;
    }

private:
    Value Comparison() {
        Value left = Sum();
        // The longer signs come first, or "<=" would be taken for "<". Only one comparison is read
        // here, so "1<2<3" is refused unless brackets part it.
        for (std::string_view sign : {"<=", ">=", "<", ">", "="})
            if (Take(sign)) {
                Value right = Sum();
                // Equality compares texts, so it works for words as well as numbers; the other
                // signs need numbers.
                if (sign == "=")
                    return AsText(left) == AsText(right) ? 1. : 0.;
                double a = AsNumber(left), b = AsNumber(right);
                return (sign == "<=" ? a <= b : sign == ">=" ? a >= b : sign == "<" ? a < b : a > b) ? 1. : 0.;
            }
        return left;
    }

    // Works on from the left, so 10-4-3 is 3 and not 9.
    Value Sum() {
        Value value = Product();
        for (;;)
            if (Take("+"))
                value = AsNumber(value) + AsNumber(Product());
            else if (Take("-"))
                value = AsNumber(value) - AsNumber(Product());
            else
                return value;
    }

    Value Product() {
        Value value = Power();
        for (;;)
            if (Take("*"))
                value = AsNumber(value) * AsNumber(Power());
            else if (Take("/"))
                value = AsNumber(value) / AsNumber(Power());
            else
                return value;
    }

    // The minus sign binds more loosely than the power, so -2^2 is -4. A power calls itself for
    // its exponent: 2^3^2 is 2^9 = 512, and 2^-1 works too.
    Value Power() {
        if (Take("-"))
            return -AsNumber(Power());
        Value value = Operand();
        if (Take("^"))
            return std::pow(AsNumber(value), AsNumber(Power()));
        return value;
    }

    Value Operand() {
        Value value = Start();
        // A loop, so that a column which itself gives a row can be followed by another dot.
        while (Take(".")) {
            auto row = std::get_if<RowRef>(&value);
            if (!row)
                throw SourceError("only a row has columns: " + std::string(text));
            value = row->sheet->At(row->place, Name());
        }
        return value;
    }

    Value Start() {
        if (Take("(")) {
            Value value = Comparison();
            Expect(")");
            return value;
        }
        if (Take("\"")) {
            // The text is taken as it stands up to the next quote, blanks included; there is no
            // way to write a quote inside.
            auto end = text.find('"', at);
            if (end == std::string_view::npos)
                throw SourceError("a text without its closing \" in " + std::string(text));
            std::string value(text.substr(at, end - at));
            at = end + 1;
            return value;
        }
        SkipBlanks();
        // Digits are tested before names, so a name can't begin with one.
        if (at < text.size() && (std::isdigit(static_cast<unsigned char>(text[at])) || text[at] == '.'))
            return Number();
        std::string_view name = Name();
        if (Take("("))
            return Call(name);
        if (Take("[")) {
            Value key = Comparison();
            Expect("]");
            // Square brackets find a row by its key, while round ones, at the end of Call, find it
            // by a number.
            return RowRef{Find(name), Find(name)->RowOf(key)};
        }
        return names.value(name);
    }

    // All values are computed before the function is chosen, so "if" computes both branches, and
    // an error in the one not taken still counts.
    Value Call(std::string_view name) {
        std::vector<Value> given;
        do
            given.push_back(Comparison());
        while (Take(","));
        Expect(")");
        auto value = [&](std::size_t i) {
            if (i >= given.size())
                throw SourceError(std::string(name) + " needs more values in " + std::string(text));
            return given[i];
        };
        auto number = [&](std::size_t i) { return AsNumber(value(i)); };
        if (name == "if")
            return value(number(0) != 0 ? 1 : 2);
        if (name == "min")
            return std::min(number(0), number(1));
        if (name == "max")
            return std::max(number(0), number(1));
        if (name == "floor")
            return std::floor(number(0));
        if (name == "round")
            return std::round(number(0));
        if (name == "neat")
            return Neat(number(0));
        // A name that is no function is taken for a sheet, so a sheet named like a function can't
        // be asked this way.
        return RowRef{Find(name), Find(name)->PlaceOf(number(0))};
    }

    const Sheet* Find(std::string_view name) { return names.sheet(name); }

    void SkipBlanks() {
        while (at < text.size() && text[at] == ' ')
            at++;
    }

    // Moves past the sign only if it is there, so callers can try one sign after another. Blanks
    // are skipped either way.
    bool Take(std::string_view sign) {
        SkipBlanks();
        if (text.substr(at, sign.size()) != sign)
            return false;
        at += sign.size();
        return true;
    }

    void Expect(std::string_view sign) {
        if (!Take(sign))
            throw SourceError("'" + std::string(sign) + "' is missing in " + std::string(text));
    }

    SourceError Unreadable() const {
        return SourceError("can't read '" + std::string(text.substr(at)) + "' in " + std::string(text));
    }

    double Number() {
        double number = 0;
        // from_chars ignores the locale, so the decimal sign is a point on every machine.
        auto [end, error] = std::from_chars(text.data() + at, text.data() + text.size(), number);
        if (error != std::errc{})
            throw Unreadable();
        at = static_cast<std::size_t>(end - text.data());
        return number;
    }

    std::string_view Name() {
        SkipBlanks();
        std::size_t start = at;
        while (at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] == '_'))
            at++;
        if (at == start)
            throw Unreadable();
        return text.substr(start, at - start);
    }

    std::string_view text;
    const Names& names;
    std::size_t at = 0;
};

}

Value EvaluateFormula(std::string_view formula, const Names& names) {
    return Reader(formula, names).Whole();
}

// A cell that begins with "=" keeps the type of its result, be it number, text or row. Any other
// cell gives text: "Level {1+2}" becomes "Level 3".
Value Evaluate(std::string_view cell, const Names& names) {
    if (cell.starts_with("="))
        return EvaluateFormula(cell.substr(1), names);
    std::string text;
    for (;;) {
        auto open = cell.find('{'), close = cell.find('}', open);
        text += cell.substr(0, open);
        // Tested before the closing brace, so that the end of the text returns, and a "}" without
        // an opening one stays as it is.
        if (open == std::string_view::npos)
            return text;
        if (close == std::string_view::npos)
            throw SourceError("'{' without '}'");
        text += AsText(EvaluateFormula(cell.substr(open + 1, close - open - 1), names));
        cell.remove_prefix(close + 1);
    }
}
