#pragma once
#include "engine/Strings.h"
#include "tables/Check.h"
#include <map>

// The means by which the rules of each table are written.
namespace tables {

class Checker;

// A row of a text, its columns asked for by name. A missing column reads as "".
class Row {
public:
    Row(Checker& checker, const Form& form, int index, std::string_view text);

    int Index() const { return index; }
    std::string_view Text(std::string_view column) const;
    double Number(std::string_view column) const;
    std::string_view operator[](int column) const; // by its place
    int Columns() const { return static_cast<int>(pieces.size()); }

    void Fault(std::string_view column, std::string message) const;
    void Need(bool holds, std::string_view column, std::string message) const {
        if (!holds)
            Fault(column, std::move(message));
    }

private:
    Checker* checker;
    const Form* form;
    int index;
    std::vector<std::string_view> pieces;
};

class Checker {
public:
    explicit Checker(const TextSource& texts) : texts(texts) {}

    // The rows below the titles.
    const std::vector<Row>& Rows(const std::string& path);
    const std::string& Text(const std::string& path);

    void Fault(const std::string& path, std::string message, int row = -1, int column = -1);

    std::vector<tables::Fault> faults;

private:
    struct LoadedText {
        std::string text;
        std::vector<Row> rows;
    };
    LoadedText& Get(const std::string& path);

    const TextSource& texts;
    std::map<std::string, LoadedText> read;
};

// CheckForms looks at each table by itself, the others also at the tables that it refers to.
void CheckForms(Checker& checker);
void CheckItems(Checker& checker);
void CheckTrade(Checker& checker);
void CheckRole(Checker& checker);
void CheckWorld(Checker& checker);
void CheckPartner(Checker& checker);
void CheckWords(Checker& checker);

std::map<std::string_view, const Row*> ByText(const std::vector<Row>& rows, std::string_view column);
void NeedUnique(const std::vector<Row>& rows, std::string_view column);

}
