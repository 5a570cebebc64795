#pragma once
#include <string>
#include <string_view>
#include <vector>

// A text table that comes with the game. Rows and columns count from 0, empty ones too. Name and text must outlive it.
//
//     for (TableRow row : Table("Config/LevelUp", text, Table::Config).CompleteRows(1, 15)) {
//         LevelUp level{.level = row.Number(1)};
//         if (row.Good())
//             levels[row.Whole(0)] = level;
//     }
class TableRow {
public:
    TableRow(std::string_view table, int index, std::string_view text, std::string_view separator);

    int Index() const { return index; }
    std::string_view FullText() const { return all; }
    int Columns() const { return static_cast<int>(columns.size()); }

    // Asking for a number that isn't one, or for a column that isn't there, spoils the row.
    std::string Text(int column);
    float Number(int column);
    int Whole(int column);

    // Whether the row is good; reports its first fault, with table, row and column, if not. The caller then leaves it
    // out.
    bool Good() const { return fault.empty() || Report(); }
    void Spoil(int column, const std::string& reason);

private:
    std::string_view Column(int column);
    bool Report() const;

    std::string_view table;
    int index;
    std::string_view all;
    std::vector<std::string_view> columns;
    std::string fault;
};

class Table {
public:
    struct Separators {
        const char *row, *column;
    };
    static constexpr Separators Config{"#", ","};    // the tables of the folder Config
    static constexpr Separators NewConfig{"&", "^"}; // the tables of the folder A_New_Config
    static constexpr Separators MonsterSoar{"&", ","};

    Table(std::string_view name, std::string_view text, Separators separators);

    // The rows from `first` on that aren't empty. A row with fewer than `columns` columns is reported and left out.
    std::vector<TableRow> CompleteRows(int first, int columns) const;

private:
    std::string_view name;
    std::vector<std::string_view> rows;
    std::string_view separator;
};
