#pragma once
#include "Value.h"
#include <filesystem>
#include <map>
#include <memory>
#include <string_view>
#include <vector>

// Where a row was written, for messages.
struct Origin {
    std::string file;
    int line;
    std::string pass; // which one of the rows that a single line makes: "level=3"

    std::string Text() const; // "ranks.tsv:7 (level=3)"
};

// A source with all its formulas worked out.
struct Sheet {
    struct Row {
        Origin origin;
        std::vector<Value> cells;
    };
    std::vector<std::string> names;
    std::vector<bool> onlyForFormulas; // not for the game: columns in brackets, and "for"
    std::vector<Row> rows;

    int ColumnOf(std::string_view name) const; // -1 without it

    // The row of a key. For a text, it's the row with it in the first column; for a number, the last row whose first
    // column isn't above it.
    double RowOf(const Value& key) const;

    // Where the number belongs in the first column: a fraction between two rows, outside all of them the nearest row.
    double PlaceOf(double key) const;
    Value At(double place, std::string_view column) const;
};

// The sources of one folder, each read when it is first asked for.
class Library {
public:
    explicit Library(std::filesystem::path folder);

    const Sheet& Read(const std::string& path); // below the folder, without .tsv
    const Sheet* Find(std::string_view name);   // by the file's name alone

    const std::filesystem::path folder;

private:
    std::map<std::string, std::unique_ptr<Sheet>> sheets;
    std::map<std::string, std::string, std::less<>> paths;
};
