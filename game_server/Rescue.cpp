#include "game_server/Rescue.h"
#include "engine/Files.h"
#include "engine/Strings.h"
#include "game_server/Accounts.h"
#include <fstream>
#include <functional>
#include <map>

namespace {

using Names = std::vector<std::string>;

Names NamesIn(Rows rows) {
    Names names;
    while (rows.Next())
        names.push_back(rows.Text(0));
    return names;
}

// Runs a statement. Returns false when it met a damaged page, as any may. Other failures, such as a full disk, end the
// rescue.
bool Try(auto statement) {
    try {
        statement();
        return true;
    } catch (const UnreadableDatabase&) {
        return false;
    }
}

// A file's header tells SQLite how to read it; the rest of the first page says where the tables are.
constexpr std::size_t HeadBytes = 100, PageBytes = 4096, PageCountAt = 28;

std::string FirstBytes(const std::filesystem::path& file, std::size_t count) {
    std::string bytes(count, '\0');
    std::ifstream(file, std::ios::binary).read(bytes.data(), static_cast<std::streamsize>(count));
    return bytes;
}

bool HasRightHead(const std::filesystem::path& damaged, const std::filesystem::path& fresh) {
    constexpr std::size_t Counters = 24, Schema = 44, Rest = 60;
    std::string head = FirstBytes(damaged, HeadBytes), right = FirstBytes(fresh, HeadBytes);
    std::uintmax_t pages = 0;
    for (char byte : head.substr(PageCountAt, 4))
        pages = pages << 8 | static_cast<unsigned char>(byte);
    return head.substr(0, Counters) == right.substr(0, Counters) &&
           head.substr(Schema, Rest - Schema) == right.substr(Schema, Rest - Schema) &&
           pages * PageBytes >= std::filesystem::file_size(damaged);
}

// A copy of the damaged file, its first bytes replaced by those of a new one.
std::filesystem::path CopyWithNewStart(const std::filesystem::path& damaged, const std::filesystem::path& fresh,
                                       std::size_t bytes) {
    std::string copy = fresh.string() + ".damaged";
    for (const char* end : {"", "-wal"})
        if (!(std::ofstream(copy + end) << Files::ReadWhatIsLeft(damaged.string() + end)).flush())
            throw std::runtime_error("database: there is no room for a copy of " + damaged.string());
    std::fstream(copy) << FirstBytes(fresh, bytes).replace(PageCountAt, 4, 4, '\0'); // then SQLite counts them
    return copy;
}

// The row numbers that a statement finds until it meets a damaged page.
std::set<std::int64_t> Numbers(Connection& db, const std::string& statement) {
    constexpr std::int64_t Highest = 1 << 30; // a damaged page may name any
    std::set<std::int64_t> numbers;
    Try([&] {
        for (Rows rows = db.Ask(statement.c_str()); rows.Next();)
            if (std::int64_t number = rows.Whole(0); number > 0 && number < Highest)
                numbers.insert(number);
    });
    return numbers;
}

// In how many tables and indexes each row number was found.
using Traces = std::map<std::int64_t, int>;

Traces TracesIn(Connection& db, const Names& tables) {
    Traces traces;
    auto count = [&](const std::set<std::int64_t>& numbers) {
        for (std::int64_t number : numbers)
            traces[number]++;
    };
    for (const std::string& table : tables) {
        std::string rows = "SELECT rowid FROM damaged." + table, inOrder = rows + " NOT INDEXED ORDER BY rowid";
        auto numbers = Numbers(db, inOrder);
        numbers.merge(Numbers(db, inOrder + " DESC")); // from the other end to the last damaged page
        count(numbers);
        for (const std::string& index : NamesIn(db.Ask("SELECT name FROM pragma_index_list(?, 'main')", table)))
            count(Numbers(db, rows + " INDEXED BY " + index));
    }
    return traces;
}

// The columns that a table has in both files. No name in a statement comes from the damaged one.
std::string Columns(Connection& db, const std::string& table) {
    return Joined(NamesIn(db.Ask("SELECT name FROM pragma_table_info(?1, 'main') "
                                 "WHERE name IN (SELECT name FROM pragma_table_info(?1, 'damaged'))",
                                 table)),
                  ", ", std::identity());
}

std::string CopyOf(const std::string& table, const std::string& columns) {
    return "INSERT OR IGNORE INTO main." + table + " (" + columns + ") SELECT " + columns + " FROM damaged." + table;
}

// Copies a table row by row, since one whose long text is damaged can be stepped over.
void CopyRows(Connection& db, const std::string& table, const Traces& traces) {
    // In a table of roles the rowid is the role's number, even if a damaged schema no longer says so.
    std::string copy = CopyOf(table, Columns(db, table) + ", rowid") + " NOT INDEXED WHERE rowid = ?";
    for (auto [number, count] : traces)
        Try([&] { db.Do(copy.c_str(), number); });
}

// The tables that both files have and that meet the condition `which`.
Names Tables(Connection& db, const std::string& which) {
    std::string both = "SELECT name FROM pragma_table_list AS list WHERE schema = 'main' AND type = 'table' "
                       "AND name NOT LIKE 'sqlite_%' "
                       "AND name IN (SELECT name FROM pragma_table_list WHERE schema = 'damaged') AND ";
    return NamesIn(db.Ask((both + which).c_str()));
}

bool Finds(Connection& db, const char* question) {
    bool found = false;
    Try([&] { found = db.Ask(question).Next(); });
    return found;
}

// Whether a damaged first page hides tables of the attached file. An earlier server's file lacks some as well, but its
// tables begin at other pages than those of a new one.
bool HidesTables(Connection& db) {
    constexpr auto Missing = "SELECT name FROM pragma_table_list WHERE schema = 'main' "
                             "EXCEPT SELECT name FROM pragma_table_list WHERE schema = 'damaged'";
    constexpr auto Elsewhere =
        "SELECT 1 FROM pragma_table_list AS shown JOIN damaged.sqlite_schema AS its USING (name) "
        "JOIN main.sqlite_schema AS own USING (name) "
        "WHERE shown.schema = 'damaged' AND its.rootpage <> own.rootpage";
    return Finds(db, Missing) && !Finds(db, Elsewhere);
}

void Attach(Connection& db, const std::filesystem::path& damaged, const std::filesystem::path& fresh) {
    auto showsAccounts = [&](const std::filesystem::path& file) {
        return Try([&] { db.Do("ATTACH ? AS damaged", file.string()); }) &&
               Try([&] { db.Do("SELECT 1 FROM damaged.accounts LIMIT 0"); });
    };
    if (showsAccounts(HasRightHead(damaged, fresh) ? damaged : CopyWithNewStart(damaged, fresh, HeadBytes)) &&
        !HidesTables(db))
        return;
    Try([&] { db.Do("DETACH damaged"); });
    showsAccounts(CopyWithNewStart(damaged, fresh, PageBytes));
}

// The roles that have no account in the new file. A wrong bit can make up a number, but hardly the same one in two
// places.
std::set<std::int64_t> LostAccounts(Connection& db, const Traces& roles) {
    std::set<std::int64_t> lost;
    for (auto [number, count] : roles)
        if (count > 1 && !db.Ask("SELECT 1 FROM main.accounts WHERE role_id = ?", number).Next())
            lost.insert(number);
    return lost;
}

}

Rescued Rescue(const std::filesystem::path& damaged, const std::filesystem::path& fresh) {
    // Each statement by itself: a transaction that has met damage writes nothing more.
    Connection db(fresh);
    db.Do("PRAGMA wal_checkpoint");     // writes the header into the file itself
    db.Do("PRAGMA synchronous=OFF");    // safe, as the file is only used once it is complete
    db.Do("PRAGMA writable_schema=ON"); // lets SQLite open a file that was cut short
    const std::string ofRoles = "'role_id' IN (SELECT name FROM pragma_table_info(list.name))";

    Rescued rescued;
    Try([&] {
        Attach(db, damaged, fresh);
        for (const std::string& table : Tables(db, "wr")) // without row numbers: a few short rows on one page
            Try([&] { db.Do(CopyOf(table, Columns(db, table)).c_str()); });
        for (const std::string& table : Tables(db, "NOT wr AND NOT " + ofRoles))
            CopyRows(db, table, TracesIn(db, {table}));

        // A role's number that one of these tables has lost may survive in another.
        Names tables = Tables(db, ofRoles);
        Traces roles = TracesIn(db, tables);
        roles.erase(roles.begin(), roles.lower_bound(Accounts::FirstRoleId)); // no role has these: damage made them up
        for (const std::string& table : tables)
            CopyRows(db, table, roles);
        // An account with a damaged password would keep its player from logging in and from registering again.
        db.Do("DELETE FROM main.accounts WHERE password <> '' AND (password NOT GLOB '$argon2id$*' "
              "OR length(password) < length(CAST(password AS BLOB)))"); // it holds a byte that isn't ASCII
        rescued.anyRole = !roles.empty();
        rescued.lostAccounts = LostAccounts(db, roles);
        rescued.allAccounts =
            rescued.lostAccounts.empty() && Try([&] { db.Do("SELECT rowid FROM damaged.accounts NOT INDEXED"); });
    });
    return rescued;
}
