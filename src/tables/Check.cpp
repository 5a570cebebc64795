/*
 * Tests the game's tables in three stages, each run only while no fault has been found: the form
 * of the cells, then the rules of the tables, then trade. Check makes one Checker, which loads a
 * text when it is first asked for and cuts it into rows. The checks read cells through Row and add
 * to the checker's shared list of faults, which Describe can put into words.
 */
#include "tables/Check.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "persistence/EncryptionCode.h"
#include "tables/Checker.h"

namespace tables {

namespace {

// Allows one leading minus, digits and, unless whole, one dot that isn't last: "-1.5" and ".5"
// pass, while "5.", "1e5" and a lone "-" fail.
bool IsNumber(std::string_view text, bool whole) {
    std::size_t start = text.starts_with("-") ? 1 : 0;
    return text.size() > start && text.find_first_not_of(whole ? "0123456789" : "0123456789.", start) == text.npos &&
           text.find('.') == text.rfind('.') && text.back() != '.';
}

std::string FaultOf(const Column& column, std::string_view piece) {
    bool whole = column.kind == Kind::Whole;
    // Must come first, since front() and back() below need at least one character.
    if (piece.empty())
        return "is empty";
    if (piece.front() == ' ' || piece.back() == ' ')
        return "begins or ends with a space";
    if ((whole || column.kind == Kind::Number) && !IsNumber(piece, whole))
        return (whole ? "is no whole number: " : "is no number: ") + std::string(piece);
    return "";
}

}

std::string Describe(const Fault& fault) {
    std::string text = fault.path;
    if (fault.row >= 0)
        text += ", row " + std::to_string(fault.row);
    const Form* form = FormOf(fault.path);
    if (const Column* column = form ? form->At(fault.column) : nullptr)
        text += ", column " + column->name;
    return text + ": " + fault.message;
}

std::vector<Fault> Check(const TextSource& texts) {
    Checker checker(texts);
    CheckForms(checker);
    // The rules of the tables may rely on their form.
    if (checker.faults.empty())
        for (auto check : {CheckItems, CheckRole, CheckWorld, CheckPartner, CheckWords})
            check(checker);
    // Trade follows the ids from map to monster to item.
    if (checker.faults.empty())
        CheckTrade(checker);
    // A member isn't moved by a plain return; without std::move the list would be copied.
    return std::move(checker.faults);
}

// The path must have a form, which tells whether the text is packed. An empty text is returned as
// it is, without unpacking.
std::string ResourceText(const std::string& path) {
    std::string text = Resources::Read(path);
    return FormOf(path)->packed && !text.empty() ? EncryptionCode::DecompressString(text) : text;
}

Row::Row(Checker& checker, const Form& form, int index, std::string_view text)
    : checker(&checker), form(&form), index(index), pieces(Split(text, form.columnEnd)) {}

std::string_view Row::Text(std::string_view column) const {
    const Column* found = form->Find(column);
    return found ? (*this)[found->index] : "";
}

double Row::Number(std::string_view column) const {
    return numbers::Parse(Text(column));
}

std::string_view Row::operator[](int column) const {
    return column < Columns() ? pieces[column] : "";
}

void Row::Fault(std::string_view column, std::string message) const {
    const Column* found = form->Find(column);
    checker->Fault(form->path, std::move(message), index, found ? found->index : -1);
}

// Loads and splits a path once; later calls get the stored entry, even when its text is empty. The
// path must have a form.
Checker::LoadedText& Checker::Get(const std::string& path) {
    auto [place, isNew] = read.try_emplace(path);
    LoadedText& entry = place->second;
    if (!isNew)
        return entry;
    const Form& form = *FormOf(path);
    entry.text = texts(path);
    auto rows = Split(entry.text, form.rowEnd);
    // Rows before firstRow are left out, but the others keep their number in the text: with a
    // firstRow of 1, the first stored row has the index 1.
    for (int row = form.firstRow; row < static_cast<int>(rows.size()); row++)
        entry.rows.emplace_back(*this, form, row, rows[row]);
    return entry;
}

const std::vector<Row>& Checker::Rows(const std::string& path) {
    return Get(path).rows;
}

const std::string& Checker::Text(const std::string& path) {
    return Get(path).text;
}

void Checker::Fault(const std::string& path, std::string message, int row, int column) {
    faults.push_back({path, row, column, std::move(message)});
}

void CheckForms(Checker& checker) {
    for (const Form& form : Forms()) {
        if (checker.Text(form.path).empty()) {
            checker.Fault(form.path, "is missing or empty");
            continue;
        }
        for (const Row& row : checker.Rows(form.path)) {
            // A width of 0 leaves the number of columns open. A row of the wrong width gets one
            // fault and its cells are skipped, as shifted cells would only add misleading ones.
            if (form.width > 0 && row.Columns() != form.width) {
                row.Fault("", "has " + std::to_string(row.Columns()) + " columns instead of " +
                                  std::to_string(form.width) + ": is a separator in a text?");
                continue;
            }
            for (const Column& column : form.columns)
                if (std::string fault = FaultOf(column, row[column.index]); !fault.empty())
                    row.Fault(column.name, std::move(fault));
        }
    }
}

// For a repeated value emplace keeps the first row, which NeedUnique relies on. The map points
// into the rows, so they must outlive it.
std::map<std::string_view, const Row*> ByText(const std::vector<Row>& rows, std::string_view column) {
    std::map<std::string_view, const Row*> found;
    for (const Row& row : rows)
        found.emplace(row.Text(column), &row);
    return found;
}

// Compares each row with the first that has its value: three equal rows give two faults, both
// naming the first.
void NeedUnique(const std::vector<Row>& rows, std::string_view column) {
    auto first = ByText(rows, column);
    for (const Row& row : rows)
        if (const Row* other = first[row.Text(column)]; other != &row)
            row.Fault(column, "repeats row " + std::to_string(other->Index()) + ": " + std::string(row.Text(column)));
}

}
