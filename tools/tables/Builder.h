#pragma once
#include "Sheet.h"
#include "tables/Check.h"

// Writes the game's texts from the sources that data/index.tsv names.
class Builder {
public:
    explicit Builder(std::filesystem::path sources);

    void Build();
    std::vector<std::string> Check() const;
    void Write(const std::filesystem::path& folder) const;
    const std::string& Content(std::string_view path) const; // the text built for that path; "" for others

    Library library;

private:
    struct ListForm;
    struct Text {
        std::string content;
        std::vector<Origin> rows; // where each row of the content was written
    };

    void Build(const tables::Form& form, std::string_view sources);
    // The rows that a source gives, as the game reads them. Adds to `origins` where each was written.
    std::vector<std::string> RowsOf(const tables::Form& form, const std::string& source, std::vector<Origin>& origins);
    std::vector<std::string> SheetRows(const tables::Form& form, const Sheet& sheet, std::vector<Origin>& origins);
    std::vector<std::string> PackRows(const Sheet& sheet, std::vector<Origin>& origins);
    std::string CellTextOf(const Sheet::Row& row, tables::Kind kind, int cell);
    std::string CellText(tables::Kind kind, const Value& value);
    std::string Listed(std::string_view text, const ListForm& form);
    std::string IdOf(std::string_view path, const std::string& name);

    std::map<std::string, Text, std::less<>> texts;
    std::map<std::string, std::map<std::string, std::string>> ids; // by text and name
};
