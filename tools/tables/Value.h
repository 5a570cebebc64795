#pragma once
#include <stdexcept>
#include <string>
#include <variant>

struct Sheet;

// A place in a sheet. Between two rows a number is interpolated.
struct RowRef {
    const Sheet* sheet;
    double place;
};

using Value = std::variant<double, std::string, RowRef>;

// What is wrong with a source, told to its author.
struct SourceError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

double AsNumber(const Value& value);
std::string AsText(const Value& value);
