/*
 * Turns the sheets and plain files that the index names into the texts the game reads. Build goes
 * through the index from top to bottom and keeps each text in memory, with the origin of each of
 * its rows. Names in later sources are looked up in texts already built, so the order of the index
 * matters. Check and Write work on the finished texts and need Build first; Check uses the origins
 * to say where a faulty row was written.
 */
#include "Builder.h"
#include "engine/Files.h"
#include "engine/Lists.h"
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include <cmath>

using tables::Form;
using tables::Kind;

namespace {

// One per cent is 10000 of these, so chances are kept down to 0.0001 per cent and anything finer
// is rounded.
constexpr double DropsOutOf = 1000000;

// The ids of drops that aren't fixed items: such a piece is made when the monster drops it.
const std::map<std::string_view, std::string_view> MadeDrops = {
    {"戒指", "70000"}, {"护符", "70001"}, {"武器", "70002"}, {"项链", "70003"},
    {"裤子", "70004"}, {"衣服", "70005"}, {"头盔", "70006"}, {"靴子", "70007"},
};

// A plain file gives one entry per line or, if it begins with "===", one below each line that does.
void ReadEntries(const std::string& name, const std::string& text, std::vector<std::string>& entries,
                 std::vector<Origin>& origins) {
    bool headed = text.starts_with("===");
    int line = 1;
    for (std::string_view entry : Split(text, headed ? "\n===" : "\n")) {
        auto lines = std::count(entry.begin(), entry.end(), '\n') + 1;
        if (headed)
            entry.remove_prefix(std::min(entry.find('\n'), entry.size()));
        entry = Trim(entry);
        // An empty entry under a title still counts, so that the entries after it keep their
        // places. In a file without titles blank lines are dropped, though they are still counted
        // for the line numbers.
        if (headed || !entry.empty()) {
            entries.emplace_back(entry);
            origins.push_back({name, line, ""});
        }
        line += static_cast<int>(lines);
    }
}

}

// The form in which the game reads a list of names with their numbers.
struct Builder::ListForm {
    std::string_view table; // that knows the names
    const char *beforeNumber, *betweenEntries;
    bool chances = false; // written in per cent
};

Builder::Builder(std::filesystem::path sources) : library(std::move(sources)) {}

void Builder::Build() {
    // This reference stays in use while the loop reads further sheets through the same library, so
    // reading a sheet must not move earlier ones.
    const Sheet& index = library.Read("index");
    for (const auto& row : index.rows) {
        std::string path = AsText(row.cells[0]);
        const Form* form = tables::FormOf(path);
        if (!form)
            throw SourceError(row.origin.Text() + ": the game reads no " + path);
        Build(*form, AsText(row.cells[1]));
    }
}

void Builder::Build(const Form& form, std::string_view sources) {
    Text& text = texts[form.path];
    std::vector<std::string> rows;
    // Fills the rows above the first one that holds data with the column titles, and "0" for a
    // column without a name, so that data starts at the row the form expects.
    for (int row = 0; row < form.firstRow; row++) {
        std::string titles = form.At(0) ? form.At(0)->name : "0";
        for (int i = 1; i < form.width; i++)
            titles += form.columnEnd + (form.At(i) ? form.At(i)->name : "0");
        rows.push_back(titles);
        // Every row pushed needs exactly one origin at the same place, for Check finds the origin
        // by the number of the row.
        text.rows.push_back({"index.tsv", 1, ""});
    }
    for (std::string_view source : Split(sources, " "))
        for (std::string& row : RowsOf(form, std::string(source), text.rows))
            rows.push_back(std::move(row));
    for (std::size_t i = 0; i < rows.size(); i++)
        text.content += (i ? form.rowEnd : "") + rows[i];
}

// Sources ending in ".txt" are plain files, all others are sheets of the library. An empty sheet
// returns early, because the code for sheets takes its first row for granted.
std::vector<std::string> Builder::RowsOf(const Form& form, const std::string& source, std::vector<Origin>& origins) {
    if (!source.ends_with(".txt")) {
        const Sheet& sheet = library.Read(source);
        if (sheet.rows.empty())
            return {};
        return form.path == "Config/Card" ? PackRows(sheet, origins) : SheetRows(form, sheet, origins);
    }
    auto content = Files::ReadText(library.folder / source);
    if (!content)
        throw SourceError("there is no " + source);
    // A form without a row end is one single text, so the file is taken whole, with one origin.
    if (form.rowEnd.empty()) {
        origins.push_back({source, 1, ""});
        return {std::string(Trim(*content))};
    }
    std::vector<std::string> entries;
    ReadEntries(source, *content, entries, origins);
    // A plain file has one value per entry, so the kind of the first column holds for all of them.
    for (std::string& entry : entries)
        entry = CellText(form.columns[0].kind, entry);
    return entries;
}

std::vector<std::string> Builder::SheetRows(const Form& form, const Sheet& sheet, std::vector<Origin>& origins) {
    // For each column of the form, its place in the sheet, or -1. With the form's columns a, b, c
    // and a sheet with c, a, this is 1, -1, 0, and b is written as "0".
    std::vector<int> places(form.width, -1);
    for (std::size_t i = 0; i < sheet.names.size(); i++)
        if (auto column = form.Find(sheet.names[i]))
            places[column->index] = static_cast<int>(i);
        else if (!sheet.onlyForFormulas[i])
            throw SourceError(sheet.rows.front().origin.file + ": " + form.path + " has no column '" + sheet.names[i] +
                              "'; write (" + sheet.names[i] + ") for one that only formulas use");

    std::vector<std::string> rows;
    for (const auto& source : sheet.rows) {
        std::string row;
        for (int i = 0; i < form.width; i++) {
            row += i ? form.columnEnd : "";
            if (places[i] < 0)
                row += "0";
            else
                row += CellTextOf(source, form.At(i)->kind, places[i]);
        }
        rows.push_back(std::move(row));
        origins.push_back(source.origin);
    }
    return rows;
}

// Packs are written as lists of goods. The game wants a column for each good that any pack holds, its id in the first
// row and its amounts below, then two columns without an id: the daily claim and a last one that holds no number.
std::vector<std::string> Builder::PackRows(const Sheet& sheet, std::vector<Origin>& origins) {
    // Goes through the packs twice, as the columns are known only once all goods have been seen.
    // Packs with 2 of A and 1 of B, and with 3 of B, give the rows "0,0,A,B,-,-", then "0,0,2,1,"
    // and "1,0,0,3,", each followed by its claim and "-".
    std::vector<std::string> goodIds;
    std::vector<std::map<std::string, std::string>> packs;
    int contents = sheet.ColumnOf("contents"), claim = sheet.ColumnOf("claim");
    if (contents < 0 || claim < 0)
        throw SourceError(sheet.rows.front().origin.file + ": packs need the columns 'contents' and 'claim'");
    for (const auto& row : sheet.rows) {
        // One pack for each row of the sheet, also in order, so that the same number finds both
        // below.
        packs.emplace_back();
        std::string goods = CellTextOf(row, Kind::Amounts, contents);
        for (std::string_view entry : Split(goods, "+")) {
            auto parts = Split(entry, "/");
            std::string id(parts[0]);
            packs.back()[id] = parts[1];
            if (!Has(goodIds, id))
                goodIds.push_back(id);
        }
    }
    std::vector<std::string> rows{"0,0"};
    for (const std::string& id : goodIds)
        rows[0] += "," + id;
    rows[0] += ",-,-";
    // The row of ids is written nowhere in the sheet, so it borrows the origin of the first pack.
    origins.push_back(sheet.rows.front().origin);
    for (std::size_t i = 0; i < packs.size(); i++) {
        std::string row = std::to_string(i) + ",0";
        for (const std::string& id : goodIds)
            row += "," + (packs[i].contains(id) ? packs[i][id] : "0");
        rows.push_back(row + "," + AsText(sheet.rows[i].cells[claim]) + ",-");
        origins.push_back(sheet.rows[i].origin);
    }
    return rows;
}

// Errors from reading a value know nothing of its place; this puts the row's origin in front of
// them.
std::string Builder::CellTextOf(const Sheet::Row& row, Kind kind, int cell) {
    try {
        return CellText(kind, row.cells[cell]);
    } catch (const SourceError& error) {
        throw SourceError(row.origin.Text() + ": " + error.what());
    }
}

// Numbers are rounded only where the kind asks for whole ones: 12.6 becomes 13. Text in such a
// cell is kept as it is, and an empty cell becomes "0".
std::string Builder::CellText(Kind kind, const Value& value) {
    std::string text = AsText(value);
    switch (kind) {
    case Kind::Whole:
        if (std::holds_alternative<double>(value))
            return AsText(std::round(std::get<double>(value)));
        [[fallthrough]];
    case Kind::Number:
        return text.empty() ? "0" : text;
    case Kind::Drops:
        return Listed(text, {"Config/BaseProp", "*", "^", true});
    case Kind::Monsters:
        return Listed(text, {"Config/MonsterTable", "/", "+"});
    case Kind::Amounts:
        return Listed(text, {"Config/BaseProp", "/", "+"});
    case Kind::Packed:
        return EncryptionCode::CompressString(text);
    default:
        return text;
    }
}

// "面包 2%, 武器 0.5%" becomes "6001394*20000^70002*5000", and "野狼 3, 竹叶青 1" "5010011/3+5010051/1".
std::string Builder::Listed(std::string_view text, const ListForm& form) {
    std::string list;
    for (std::string_view entry : Split(text, ",")) {
        entry = Trim(entry);
        if (entry.empty())
            continue;
        // The last blank parts name and number, so names may contain blanks themselves.
        auto gap = entry.rfind(' ');
        if (gap == std::string_view::npos)
            throw SourceError("'" + std::string(entry) + "' needs a name, a blank and a number");
        std::string number(entry.substr(gap + 1));
        if (form.chances) {
            if (!number.ends_with("%"))
                throw SourceError("the chance of '" + std::string(entry) + "' needs a %");
            number.pop_back();
        }
        list += list.empty() ? "" : form.betweenEntries;
        list += IdOf(form.table, std::string(entry.substr(0, gap))) + form.beforeNumber +
                AsText(std::round(AsNumber(number) * (form.chances ? DropsOutOf / 100 : 1)));
    }
    return list;
}

// Looks a name up in the text already built for that path, where the second column holds the id
// and the third the name. Pieces made on dropping come first, as they have fixed ids and need no
// row in any table.
std::string Builder::IdOf(std::string_view path, const std::string& name) {
    if (auto made = MadeDrops.find(name); made != MadeDrops.end())
        return std::string(made->second);
    auto& known = ids[std::string(path)];
    // The names are collected at the first question that finds any rows and then kept, so the text
    // must be complete by then. While nothing is found the next question tries again.
    if (known.empty()) {
        const Form& form = *tables::FormOf(path);
        for (std::string_view row : Split(texts[form.path].content, form.rowEnd)) {
            auto pieces = Split(row, form.columnEnd);
            if (pieces.size() > 2)
                known.emplace(pieces[2], pieces[1]);
        }
    }
    auto id = known.find(name);
    if (id == known.end())
        throw SourceError(std::string(path) + " knows no '" + name +
                          "': it may be misspelt, here or in a sheet that this row reads, or its line in index.tsv "
                          "must come earlier");
    return id->second;
}

const std::string& Builder::Content(std::string_view path) const {
    // Callers get a reference, so there must be an empty text that outlives the call.
    static const std::string none;
    auto text = texts.find(path);
    return text == texts.end() ? none : text->second.content;
}

std::vector<std::string> Builder::Check() const {
    std::vector<std::string> messages;
    for (const tables::Fault& fault : tables::Check([this](const std::string& path) { return Content(path); })) {
        std::string where;
        // A fault may concern a whole text or a row that has no origin here; it is then told
        // without a place.
        if (auto text = texts.find(fault.path);
            text != texts.end() && fault.row >= 0 && fault.row < static_cast<int>(text->second.rows.size()))
            where = "data/" + text->second.rows[fault.row].Text() + ": ";
        messages.push_back(where + tables::Describe(fault));
    }
    return messages;
}

// Writes one text after another and stops at the first that fails, so those before it are already
// replaced. Where the form says so, the whole text is compressed, apart from any packing of single
// cells.
void Builder::Write(const std::filesystem::path& folder) const {
    for (const auto& [path, text] : texts) {
        auto file = folder / (path + ".txt");
        std::filesystem::create_directories(file.parent_path());
        bool packed = tables::FormOf(path)->packed;
        if (!Files::Replace(file, packed ? EncryptionCode::CompressString(text.content) : text.content))
            throw SourceError("can't write " + file.string());
    }
}
