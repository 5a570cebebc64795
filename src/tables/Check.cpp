#include "tables/Check.h"
#include <charconv>

namespace tables {

namespace {

bool IsNumber(std::string_view text, bool whole) {
    std::size_t start = text.starts_with("-") ? 1 : 0;
    return text.size() > start && text.find_first_not_of(whole ? "0123456789" : "0123456789.", start) == text.npos &&
           text.find('.') == text.rfind('.') && text.back() != '.';
}

void CheckPiece(const Column& column, std::string_view piece, const std::function<void(std::string)>& report) {
    if (piece.empty())
        report("is empty");
    else if (piece.front() == ' ' || piece.back() == ' ')
        report("has a blank at its end");
    else if ((column.kind == Kind::Number || column.kind == Kind::Whole) &&
             !IsNumber(piece, column.kind == Kind::Whole))
        report("is no " + std::string(column.kind == Kind::Whole ? "whole " : "") + "number: " + std::string(piece));
}

void CheckForm(const Form& form, const std::string& text, std::vector<Fault>& faults) {
    if (text.empty())
        return;
    auto rows = Split(text, form.rowEnd);
    if (static_cast<int>(rows.size()) <= form.firstRow)
        faults.push_back({form.path, -1, -1, "has no rows"});
    for (int row = form.firstRow; row < static_cast<int>(rows.size()); row++) {
        auto pieces = Split(rows[row], form.columnEnd);
        if (form.width > 0 && static_cast<int>(pieces.size()) != form.width) {
            faults.push_back({form.path, row, -1,
                              "has " + std::to_string(pieces.size()) + " columns instead of " +
                                  std::to_string(form.width) + ": is a separator in a text?"});
            continue;
        }
        for (const Column& column : form.columns)
            CheckPiece(column, pieces[column.index], [&](std::string message) {
                faults.push_back({form.path, row, column.index, std::move(message)});
            });
    }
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

std::vector<Fault> Check(const Texts& texts) {
    std::vector<Fault> faults;
    for (const Form& form : Forms())
        CheckForm(form, texts(form.path), faults);
    return faults;
}

}
