#pragma once
#include "engine/Strings.h"
#include "tables/Check.h"
#include <map>

// What the rules of the single tables are written with.
namespace tables {

class Rules;

// A row of a text, its columns asked for by name. One that isn't there reads as "".
class Row {
public:
    Row(Rules& rules, const Form& form, int index, std::string_view text);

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
    Rules* rules;
    const Form* form;
    int index;
    std::vector<std::string_view> pieces;
};

class Rules {
public:
    explicit Rules(const Texts& texts) : texts(texts) {}

    // Those after the titles.
    const std::vector<Row>& Rows(const std::string& path);
    const std::string& Text(const std::string& path);

    void Fault(const std::string& path, std::string message, int row = -1, int column = -1);

    std::vector<tables::Fault> faults;

private:
    struct Read {
        std::string text;
        std::vector<Row> rows;
    };
    Read& Get(const std::string& path);

    const Texts& texts;
    std::map<std::string, Read> read;
};

// Every table on its own, then each with those it names.
void CheckForms(Rules& rules);
void CheckItems(Rules& rules);
void CheckTrade(Rules& rules);
void CheckRole(Rules& rules);
void CheckWorld(Rules& rules);
void CheckPartner(Rules& rules);
void CheckWords(Rules& rules);

std::map<std::string_view, const Row*> ByText(const std::vector<Row>& rows, std::string_view column);
void NeedUnique(const std::vector<Row>& rows, std::string_view column);

}
