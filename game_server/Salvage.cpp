#include "game_server/Salvage.h"
#include "engine/Strings.h"
#include "game_server/Database.h"

namespace {

using Names = std::vector<std::string>;

Names NamesIn(Rows rows) {
    Names names;
    while (rows.Next())
        names.push_back(rows.Text(0));
    return names;
}

// Says whether it went through: any statement may meet a damaged page.
bool Tried(auto statement) {
    try {
        statement();
        return true;
    } catch (const std::runtime_error&) {
        return false;
    }
}

// A table of the new file, and how its rows lie. No name in a statement comes from the damaged one.
struct Table {
    std::string name;
    Names columns, order;
};

Table Describe(Connection& db, const std::string& name) {
    Table table{name,
                NamesIn(db.Ask("SELECT name FROM pragma_table_info(?1, 'main') "
                               "WHERE name IN (SELECT name FROM pragma_table_info(?1, 'damaged'))",
                               name)),
                {"rowid"}};
    if (db.Ask("SELECT 1 FROM pragma_table_list(?) WHERE schema = 'main' AND wr", name).Next())
        table.order = NamesIn(db.Ask("SELECT name FROM pragma_table_info(?, 'main') WHERE pk ORDER BY pk", name));
    else
        table.columns.emplace_back("rowid"); // so that no row comes twice
    return table;
}

// Row by row, since one whose long text is damaged can be stepped over. A damaged page of the table itself can't.
void CopyFromOneEnd(Connection& db, const Table& table, const char* direction) {
    std::string columns = Joined(table.columns, ", ", std::identity());
    std::string order = Joined(table.order, ", ", [&](const std::string& column) { return column + direction; });
    std::string row = " FROM damaged." + table.name + " NOT INDEXED ORDER BY " + order + " LIMIT 1 OFFSET ?";
    std::string find = "SELECT 1" + row;
    std::string copy = "INSERT OR IGNORE INTO main." + table.name + " (" + columns + ") SELECT " + columns + row;
    bool found = false;
    for (int number = 0; Tried([&] { found = db.Ask(find.c_str(), number).Next(); }) && found; number++)
        Tried([&] { db.Do(copy.c_str(), number); });
}

}

void Salvage(const std::filesystem::path& damaged, const std::filesystem::path& folder) {
    Database fresh(folder);
    // Each statement by itself: a transaction that has met damage writes nothing more.
    Connection db(fresh.File());
    db.Do("PRAGMA synchronous=NORMAL");
    db.Do("PRAGMA writable_schema=ON"); // makes it open a file that was cut short
    if (!Tried([&] { db.Do("ATTACH ? AS damaged", damaged.string()); }))
        return;
    for (const std::string& name : NamesIn(db.Ask("SELECT name FROM main.sqlite_schema WHERE type = 'table'")))
        Tried([&] {
            Table table = Describe(db, name);
            for (const char* direction : {" ASC", " DESC"})
                CopyFromOneEnd(db, table, direction);
        });
}
