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
    std::string pass; // which of the rows that one line stands for: "level=3"

    std::string Text() const; // "ranks.tsv:7 (level=3)"
};

// A source with all its formulas worked out.
struct Sheet {
    struct Row {
        Origin origin;
        std::vector<Value> cells;
    };
    std::vector<std::string> names;
    std::vector<bool> own; // written in brackets: only the sheet's formulas use the column
    std::vector<Row> rows;

    int ColumnOf(std::string_view name) const; // -1 without it

    // The row that a text names in the first column, or the last one that isn't above a number.
    double RowOf(const Value& key) const;

    // The row that a number finds in the first column; between two rows a fraction, outside them the nearest.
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
