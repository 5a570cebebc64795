#pragma once
#include "Value.h"
#include <functional>
#include <string_view>

// What a formula may name.
struct Names {
    std::function<Value(std::string_view name)> value;        // a column of the row, a variable of its 'for'
    std::function<const Sheet*(std::string_view name)> sheet; // another sheet, by its file's name
};

// The value of a cell: after '=' a formula, else a text in which {formula} stands for its result.
Value Evaluate(std::string_view cell, const Names& names);
Value EvaluateFormula(std::string_view formula, const Names& names);
