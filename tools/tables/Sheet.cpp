/*
 * Turns tab-separated sources into sheets of finished values, on demand. Library::Find maps a
 * file's name to a path and Read parses that file once. ReadSheet takes the header and then hands
 * the lines to AddRows, where a Repeater runs the loops of "for" and a RowReader works out one row
 * for each pass. Formulas can ask the Library for further sheets, so reading recurses, and a null
 * entry marks a sheet in progress to stop circles. Finished sheets keep their address, since
 * RowRef values point to them.
 */
#include "Sheet.h"
#include "Formula.h"
#include "engine/Files.h"
#include "engine/Strings.h"
#include <cmath>
#include <optional>
#include <set>
#include <sstream>

namespace {

constexpr std::string_view Repeat = "for", If = " if ", In = " in ", UpTo = "..", Step = " step ";

struct Line {
    Origin origin;
    std::vector<std::string> cells;
    // Null until the source has had a rule line. It points to a local of ReadSheet, so a Line must
    // not be kept beyond that call.
    const std::vector<std::string>* rule; // for the cells left empty
};

using Variables = std::vector<std::pair<std::string, Value>>;

// Reads one row. A column that others name is worked out before them, wherever it stands.
class RowReader {
public:
    // A reader serves one set of variables, because done keeps what was worked out with them. The
    // lambdas hold this, so the reader must stay where it was made.
    RowReader(Library& library, const Sheet& sheet, const Line& line, const Variables& variables)
        : library(library), sheet(sheet), line(line), variables(variables), done(sheet.names.size()) {
        names.value = [this](std::string_view name) { return Named(name); };
        names.sheet = [this](std::string_view name) { return this->library.Find(name); };
    }

    std::vector<Value> Cells() {
        std::vector<Value> cells;
        for (std::size_t i = 0; i < sheet.names.size(); i++)
            cells.push_back(Cell(i));
        return cells;
    }

private:
    Value Named(std::string_view name) {
        // Variables are searched first, so one of them hides a column of the same name.
        for (const auto& [known, value] : variables)
            if (known == name)
                return value;
        int column = sheet.ColumnOf(name);
        if (column < 0)
            throw SourceError("nothing is called '" + std::string(name) + "'");
        return Cell(column);
    }

    // Formulas come back here through Named, so a column is worked out when it is first needed and
    // then kept in done. The set open holds the columns in progress: if a names b and b names a,
    // the second insert of a fails, which ends the circle.
    Value Cell(std::size_t column) {
        if (done[column])
            return *done[column];
        if (!open.insert(column).second)
            throw SourceError("the formulas of '" + sheet.names[column] + "' need each other");
        std::string_view cell = line.cells[column];
        // Both vectors are as long as the header, since ReadSheet resizes a line before it uses it
        // or copies it as the rule.
        if (cell.empty() && line.rule)
            cell = (*line.rule)[column];
        // The loops were already run by the Repeater; their text must not be evaluated as a value.
        if (sheet.names[column] == Repeat)
            cell = "";
        try {
            done[column] = Evaluate(cell, names);
        } catch (const SourceError& error) {
            std::string text = error.what();
            // If a column fails while another one needs it, its name is already in front, so the
            // message keeps the column where the fault lies.
            throw SourceError(text.starts_with("column ") ? text : "column " + sheet.names[column] + ": " + text);
        }
        open.erase(column);
        return *done[column];
    }

    Library& library;
    const Sheet& sheet;
    const Line& line;
    const Variables& variables;
    Names names;
    std::vector<std::optional<Value>> done;
    std::set<std::size_t> open;
};

// "stage in chain, n in 1..20 step 5 if n<stage.level": calls a function for each set of values that passes the test,
// the last one changing fastest.
class Repeater {
public:
    // Keeps views into the text, which must outlive Run. The test is cut off before the split, so
    // a comma in it doesn't divide the loops.
    Repeater(Library& library, std::string_view text, std::function<void(const Variables&)> each)
        : library(library), each(std::move(each)) {
        if (auto at = text.find(If); at != std::string_view::npos) {
            test = text.substr(at + If.size());
            text = text.substr(0, at);
        }
        loops = Split(text, ",");
    }

    void Run() { Loop(0); }

private:
    // Each level binds one variable and goes one deeper; behind the last loop the test decides.
    // Without any loops that point is reached at once, so a line with no "for" makes one row.
    void Loop(std::size_t index) {
        if (index == loops.size() || Trim(loops[index]).empty()) {
            if (test.empty() || Number(test) != 0)
                each(variables);
            return;
        }
        std::string_view loop = Trim(loops[index]);
        auto in = loop.find(In);
        if (in == std::string_view::npos)
            throw SourceError("'for' reads: name in 1..20, or: name in sheet");
        std::string name(Trim(loop.substr(0, in)));
        std::string_view range = Trim(loop.substr(in + In.size()));
        auto dots = range.find(UpTo);
        if (dots == std::string_view::npos) {
            const Sheet* sheet = library.Find(range);
            for (std::size_t row = 0; row < sheet->rows.size(); row++)
                With(name, RowRef{sheet, static_cast<double>(row)}, index);
            return;
        }
        double step = 1;
        if (auto at = range.find(Step); at != std::string_view::npos) {
            step = Number(range.substr(at + Step.size()));
            range = range.substr(0, at);
        }
        // Negated so that NaN is refused too. With a step of 0 the loop below would never end.
        if (!(step > 0))
            throw SourceError("the step of 'for' must be above 0");
        double last = Number(range.substr(dots + UpTo.size()));
        // The upper end is included only if a step lands on it: 1..20 step 5 gives 1, 6, 11 and
        // 16. A range such as 5..1 gives no pass.
        for (double n = Number(range.substr(0, dots)); n <= last; n += step)
            With(name, n, index);
    }

    // Knows the variables bound so far but no columns, as there is no row yet. A range can thus
    // use an earlier loop: "a in 1..3, b in 1..a" makes 1 + 2 + 3 = 6 passes.
    double Number(std::string_view text) {
        Names names{[this](std::string_view name) -> Value {
                        for (const auto& [known, value] : variables)
                            if (known == name)
                                return value;
                        throw SourceError("nothing is called '" + std::string(name) + "'");
                    },
                    [this](std::string_view name) { return library.Find(name); }};
        return AsNumber(EvaluateFormula(text, names));
    }

    // The variable must go before the next value is bound, since lookups take the first match and
    // would keep finding the old one.
    void With(const std::string& name, Value value, std::size_t index) {
        variables.emplace_back(name, std::move(value));
        Loop(index + 1);
        variables.pop_back();
    }

    Library& library;
    std::vector<std::string_view> loops;
    std::string_view test;
    std::function<void(const Variables&)> each;
    Variables variables;
};

std::string DescribePass(const Variables& variables) {
    std::string text;
    for (const auto& [name, value] : variables) {
        // AsText refuses a row, so a row is shown by the cell in its first column.
        auto row = std::get_if<RowRef>(&value);
        text += (text.empty() ? "" : ", ") + name + "=" +
                AsText(row ? row->sheet->rows[static_cast<std::size_t>(row->place)].cells[0] : value);
    }
    return text;
}

void AddRows(Library& library, Sheet& sheet, const Line& line) {
    int repeat = sheet.ColumnOf(Repeat);
    std::string_view loops;
    // The line's own loops replace those of the rule.
    if (repeat >= 0)
        loops = !line.cells[repeat].empty() || !line.rule ? line.cells[repeat] : (*line.rule)[repeat];
    Origin origin = line.origin;
    try {
        Repeater(library, loops, [&](const Variables& variables) {
            // Set before the row is read, so that an error in the row names its pass.
            origin.pass = DescribePass(variables);
            sheet.rows.push_back({origin, RowReader(library, sheet, line, variables).Cells()});
        }).Run();
    } catch (const SourceError& error) {
        std::string text = error.what();
        // A message with ".tsv:" in it already tells its place, for example when another sheet
        // failed while a formula here asked for it.
        throw SourceError(text.find(".tsv:") != std::string::npos ? text : origin.Text() + ": " + text);
    }
}

void NameColumns(Sheet& sheet, const std::vector<std::string>& titles) {
    for (std::string_view title : titles) {
        // Formulas use the name without the brackets: "(cost)" is found as "cost".
        bool isInBrackets = title.starts_with("(") && title.ends_with(")");
        sheet.onlyForFormulas.push_back(isInBrackets || title == Repeat);
        sheet.names.emplace_back(isInBrackets ? title.substr(1, title.size() - 2) : title);
    }
}

Sheet ReadSheet(Library& library, const std::string& name) {
    auto content = Files::ReadText(library.folder / name);
    if (!content)
        throw SourceError("there is no " + name);

    Sheet sheet;
    std::vector<std::string> rule;
    std::istringstream lines(*content);
    std::string text;
    // Skipped lines are counted too, so that messages give the line as an editor shows it.
    for (int number = 1; std::getline(lines, text); number++) {
        if (Trim(text).empty() || text.starts_with("//"))
            continue;
        Line line{{name, number, ""}, {}, rule.empty() ? nullptr : &rule};
        for (std::string_view cell : Split(text, "\t"))
            line.cells.emplace_back(Trim(cell));
        if (sheet.names.empty()) {
            NameColumns(sheet, line.cells);
            continue;
        }
        if (line.cells.size() > sheet.names.size())
            throw SourceError(line.origin.Text() + ": more cells than the header has columns");
        // Cells left off at the end become empty, and so take the rule's.
        line.cells.resize(sheet.names.size());
        // A line with "*" makes no row. It replaces the whole rule for the lines below it, up to
        // the next such line.
        if (line.cells[0].starts_with("*")) {
            rule = line.cells;
            rule[0] = Trim(std::string_view(line.cells[0]).substr(1));
            continue;
        }
        // A line whose every cell follows the rule is written as a single dot.
        if (line.cells[0] == ".")
            line.cells[0].clear();
        AddRows(library, sheet, line);
    }
    return sheet;
}

}

std::string Origin::Text() const {
    return file + ":" + std::to_string(line) + (pass.empty() ? "" : " (" + pass + ")");
}

int Sheet::ColumnOf(std::string_view name) const {
    for (std::size_t i = 0; i < names.size(); i++)
        if (names[i] == name)
            return static_cast<int>(i);
    return -1;
}

double Sheet::RowOf(const Value& key) const {
    // A text that matches no cell is read as a number below, and throws if it isn't one.
    if (auto name = std::get_if<std::string>(&key))
        for (std::size_t row = 0; row < rows.size(); row++)
            if (auto cell = std::get_if<std::string>(&rows[row].cells[0]); cell && *cell == *name)
                return static_cast<double>(row);
    return std::floor(PlaceOf(AsNumber(key)));
}

double Sheet::PlaceOf(double key) const {
    if (rows.empty())
        throw SourceError("the sheet is empty");
    auto keyOf = [this](std::size_t row) { return AsNumber(rows[row].cells[0]); };
    if (key <= keyOf(0))
        return 0;
    // Expects the first column to ascend. With 1, 5, 10 and the key 6, row 2 is the first above
    // it, which gives 1 + (6 - 5) / (10 - 5) = 1.2. The row before is never above the key here, so
    // the divisor is above 0.
    for (std::size_t row = 1; row < rows.size(); row++)
        if (double next = keyOf(row), last = keyOf(row - 1); key < next)
            return static_cast<double>(row - 1) + (key - last) / (next - last);
    return static_cast<double>(rows.size() - 1);
}

Value Sheet::At(double place, std::string_view column) const {
    int index = ColumnOf(column);
    if (index < 0)
        throw SourceError("the sheet has no column '" + std::string(column) + "'");
    auto row = static_cast<std::size_t>(place);
    double part = place - std::floor(place);
    // On a whole place the cell is returned as it is, so it may be a text; only between rows must
    // both cells be numbers.
    if (part == 0)
        return rows[row].cells[index];
    // A fraction from PlaceOf lies before the last row, so there is a next one. Halfway from 100
    // to 400 the result is 100 * 4^0.5 = 200, but halfway from 0 to 400 it is 0 + 400 * 0.5 = 200
    // by the other way.
    double low = AsNumber(rows[row].cells[index]), high = AsNumber(rows[row + 1].cells[index]);
    // Grows by the same factor at every step if both numbers are above 0, otherwise by the same amount.
    return low > 0 && high > 0 ? low * std::pow(high / low, part) : low + (high - low) * part;
}

Library::Library(std::filesystem::path folder) : folder(std::move(folder)) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(this->folder))
        if (entry.path().extension() == ".tsv") {
            std::string path = entry.path().lexically_relative(this->folder).replace_extension().generic_string();
            // An empty path marks a name that several folders use. Find refuses it, while Read can
            // still reach each of the files by its path.
            auto [known, isNew] = paths.emplace(entry.path().stem().string(), path);
            if (!isNew)
                known->second.clear();
        }
}

const Sheet* Library::Find(std::string_view name) {
    auto path = paths.find(name);
    if (path == paths.end())
        throw SourceError("no sheet is called '" + std::string(name) + "'");
    if (path->second.empty())
        throw SourceError("more than one sheet is called '" + std::string(name) + "'");
    return &Read(path->second);
}

const Sheet& Library::Read(const std::string& path) {
    // The null entry is made before the file is read, so a formula that leads back to this sheet
    // finds it and throws instead of recursing forever. Sheets added meanwhile don't invalidate
    // place, as map iterators survive inserts.
    auto [place, isNew] = sheets.try_emplace(path);
    if (!isNew) {
        if (!place->second)
            throw SourceError("the sheet '" + path + "' needs itself");
        return *place->second;
    }
    place->second = std::make_unique<Sheet>(ReadSheet(*this, path + ".tsv"));
    return *place->second;
}
