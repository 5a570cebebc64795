#include "game_server/Salvage.h"
#include "engine/Strings.h"
#include "game_server/Database.h"
#include <algorithm>
#include <functional>
#include <optional>

namespace {

using Names = std::vector<std::string>;

Names NamesIn(Rows rows) {
    Names names;
    while (rows.Next())
        names.push_back(rows.Text(0));
    return names;
}

// Says whether it went through: any statement may meet a damaged page. Another failure, such as a full disk, ends all.
bool Tried(auto statement) {
    try {
        statement();
        return true;
    } catch (const UnreadableDatabase&) {
        return false;
    }
}

// The columns of a table that both files have. No name in a statement comes from the damaged one.
std::string Columns(Connection& db, const std::string& table) {
    return Joined(NamesIn(db.Ask("SELECT name FROM pragma_table_info(?1, 'main') "
                                 "WHERE name IN (SELECT name FROM pragma_table_info(?1, 'damaged'))",
                                 table)),
                  ", ", std::identity());
}

// Behind a damaged page: the number after which rows can be read again. None when none follow.
std::optional<std::int64_t> NextReadable(Connection& db, const std::string& rowsAfter, std::int64_t number) {
    constexpr std::int64_t LongestGap = std::int64_t{1} << 32;
    auto isReadable = [&](std::int64_t from) { return Tried([&] { db.Ask(rowsAfter.c_str(), from).Next(); }); };
    std::int64_t step = 1;
    for (; !isReadable(number + step); step *= 2)
        if (step == LongestGap)
            return std::nullopt;
    for (; step > 1; step /= 2)
        if (!isReadable(number + step / 2))
            number += step / 2;
    return number + 1;
}

// False also for a row that a damaged page has made up.
bool CopyRow(Connection& db, const std::string& copy, std::int64_t number) {
    int copied = 0;
    return Tried([&] { copied = db.Do(copy.c_str(), number); }) && copied == 1;
}

// Row by row, since one whose long text is damaged can be stepped over. Says whether all were read.
bool CopyRows(Connection& db, const std::string& table) {
    std::string columns = Columns(db, table), from = " FROM damaged." + table + " NOT INDEXED WHERE rowid ";
    if (columns.empty()) // an earlier server had no such table
        return false;
    std::string rowsAfter = "SELECT rowid" + from + "> ? ORDER BY rowid";
    std::string copy = "INSERT OR IGNORE INTO main." + table + " (" + columns + ") SELECT " + columns + from + "= ?";
    bool all = true;
    for (std::optional<std::int64_t> last = 0; last;) {
        bool atEnd = Tried([&] {
            for (Rows rows = db.Ask(rowsAfter.c_str(), *last); rows.Next();) {
                std::int64_t number = rows.Whole(0);
                last = std::max(*last, number);
                all = CopyRow(db, copy, number) && all;
            }
        });
        if (atEnd)
            return all;
        all = false;
        last = NextReadable(db, rowsAfter, *last);
    }
    return false;
}

// For tables without row numbers, which have a few short rows on one page.
void CopyAtOnce(Connection& db, const std::string& table) {
    std::string columns = Columns(db, table);
    if (!columns.empty())
        db.Do(
            ("INSERT INTO main." + table + " (" + columns + ") SELECT " + columns + " FROM damaged." + table).c_str());
}

// A page that the disk never wrote is whole, but old. The index still knows the accounts that it lacks.
bool LacksAccounts(Connection& db) {
    bool lacks = false;
    Tried([&] {
        lacks = db.Ask("SELECT 1 FROM damaged.accounts INDEXED BY sqlite_autoindex_accounts_1 "
                       "WHERE role_id NOT IN (SELECT role_id FROM main.accounts)")
                    .Next();
    });
    return lacks;
}

// Says whether every account was read.
bool Copy(const std::filesystem::path& damaged, const std::filesystem::path& folder) {
    Database fresh(folder);
    if (std::filesystem::is_empty(damaged)) // SQLite would delete its log
        return false;
    // Each statement by itself: a transaction that has met damage writes nothing more.
    Connection db(fresh.File());
    db.Do("PRAGMA synchronous=OFF");    // it counts only when it is complete
    db.Do("PRAGMA writable_schema=ON"); // makes it open a file that was cut short
    constexpr auto Tables = "SELECT name FROM pragma_table_list WHERE type = 'table' AND name NOT LIKE 'sqlite_%' "
                            "AND wr = ?";
    Names numbered = NamesIn(db.Ask(Tables, 0)), others = NamesIn(db.Ask(Tables, 1));
    if (!Tried([&] { db.Do("ATTACH ? AS damaged", damaged.string()); }))
        return false;
    for (const std::string& table : others)
        Tried([&] { CopyAtOnce(db, table); });
    bool allAccounts = false;
    for (const std::string& table : numbered)
        Tried([&] {
            bool all = CopyRows(db, table);
            allAccounts = allAccounts || (table == "accounts" && all);
        });
    return allAccounts && !LacksAccounts(db);
}

}

std::filesystem::path Salvage(const std::filesystem::path& folder, Loss allowed) {
    auto damaged = Database::FileIn(folder), unfinished = damaged;
    unfinished += ".salvage"; // named like the file: behind a link, the folder may hold other things
    ServerLock alone(damaged.parent_path());
    if (allowed == Loss::NoAccount && std::filesystem::is_empty(damaged))
        throw std::runtime_error(damaged.string() + " is empty: restore a copy, or delete it for a new world");
    std::filesystem::remove_all(unfinished); // of one that was ended
    bool allAccounts = Copy(damaged, unfinished);
    if (allowed == Loss::NoAccount && !allAccounts) {
        std::filesystem::remove_all(unfinished);
        throw std::runtime_error(damaged.string() +
                                 " is damaged, and not every account in it can be read: restore a copy");
    }
    auto aside = Database::Replace(damaged, unfinished / Database::FileName);
    std::filesystem::remove_all(unfinished);
    return aside;
}
