/*
 * Splits a text table into rows and columns and reads these as text or numbers. CompleteRows hands
 * out the rows that are long enough, and each row then remembers the first fault of its own reads.
 * A failed read still returns a value, so a caller must ask Good after its reads and before it
 * uses them.
 */
#include "model/Table.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include <charconv>

TableRow::TableRow(std::string_view table, int index, std::string_view text, std::string_view separator)
    : table(table), index(index), all(text), columns(Split(text, separator)) {}

std::string_view TableRow::Column(int column) {
    if (column < Columns())
        return columns[column];
    // Number and Whole spoil the row again over the empty text, but Spoil keeps the first reason,
    // so the report says "is missing".
    Spoil(column, "is missing");
    return {};
}

std::string TableRow::Text(int column) {
    return std::string(Column(column));
}

float TableRow::Number(int column) {
    std::string_view text = Column(column);
    double value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // from_chars stops at the first character that doesn't fit: "12a" gives 12 without an error,
    // and only the comparison of `end` catches it.
    if (text.empty() || error != std::errc{} || end != text.data() + text.size())
        Spoil(column, "is no number: \"" + std::string(text) + "\"");
    return numbers::ToFloat(value);
}

int TableRow::Whole(int column) {
    std::string_view text = Column(column);
    int value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // "1.5" fails here, too, as reading stops at the point.
    if (text.empty() || error != std::errc{} || end != text.data() + text.size())
        Spoil(column, "is no whole number: \"" + std::string(text) + "\"");
    return value;
}

void TableRow::Spoil(int column, const std::string& reason) {
    if (fault.empty())
        fault =
            std::string(table) + " row " + std::to_string(index) + ": column " + std::to_string(column) + " " + reason;
}

bool TableRow::Report() const {
    Log::Error(fault);
    return false;
}

Table::Table(std::string_view name, std::string_view text, Separators separators)
    : name(name), rows(Split(text, separators.row)), separator(separators.column) {}

std::vector<TableRow> Table::CompleteRows(int first, int columns) const {
    std::vector<TableRow> found;
    for (int i = first; i < static_cast<int>(rows.size()); i++) {
        if (rows[i].empty())
            continue;
        TableRow row(name, i, rows[i], separator);
        // Columns count from 0, so a row with 3 columns lacks column 3 first.
        if (row.Columns() < columns)
            row.Spoil(row.Columns(), "is missing");
        if (row.Good())
            found.push_back(std::move(row));
    }
    return found;
}
