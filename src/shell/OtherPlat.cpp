/*
 * Cuts a text table into rows at "#" and columns at ",", and copies one row into the fields of an
 * OtherPlat.
 */
#include "shell/OtherPlat.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"

namespace {
constexpr std::size_t Columns = 7;
}

OtherPlat OtherPlat::Read(std::string_view table) {
    OtherPlat plat;
    auto rows = Split(table, "#");
    // Row 0 holds the number itself, so "2#a,…#b,…" picks the row that begins with b. A negative
    // number becomes a huge index and fails the check below.
    std::size_t row = static_cast<std::size_t>(numbers::ParseInt(rows[0]));
    auto columns = row < rows.size() ? Split(rows[row], ",") : std::vector<std::string_view>();
    if (columns.size() < Columns) {
        Log::Error("The platform table names no row with " + numbers::Text(int{Columns}) + " columns");
        return plat;
    }
    plat.plat = Trim(columns[0]);
    plat.prefix = columns[1];
    plat.addGroup = columns[2] == "1";
    plat.addContackGM = columns[3] == "1";
    plat.gmQQ = Trim(columns[4]);
    plat.ggroup = Trim(columns[5]);
    plat.url = Trim(columns[6]);
    return plat;
}
