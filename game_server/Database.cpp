#include "game_server/Database.h"
#include <cerrno>
#include <cstring>
#include <ctime>
#include <fcntl.h>
#include <unistd.h>

namespace {

constexpr int BusyTimeoutMilliseconds = 10000;

// A file keeps the columns that it was made with, so a new column needs a table of its own. The tests wouldn't
// notice, since each makes a new file.
constexpr const char* Tables[] = {
    // An account is known by its name and area; its role by a number of its own.
    "CREATE TABLE IF NOT EXISTS accounts (role_id INTEGER PRIMARY KEY, account TEXT NOT NULL, area INTEGER NOT NULL, "
    "password TEXT NOT NULL, registered INTEGER NOT NULL, last_ip TEXT NOT NULL DEFAULT '', "
    "banned INTEGER NOT NULL DEFAULT 0, reads REAL NOT NULL DEFAULT 1, most_reads REAL NOT NULL DEFAULT 1, "
    "UNIQUE (account, area))",
    "CREATE TABLE IF NOT EXISTS saves (role_id INTEGER PRIMARY KEY, role TEXT NOT NULL, equipment TEXT NOT NULL, "
    "bag TEXT NOT NULL, name TEXT NOT NULL, level TEXT NOT NULL, client TEXT NOT NULL, saved INTEGER NOT NULL)",
    "CREATE TABLE IF NOT EXISTS versions (account TEXT NOT NULL, area INTEGER NOT NULL, number INTEGER NOT NULL, "
    "time INTEGER NOT NULL, writer TEXT NOT NULL, packed TEXT NOT NULL, UNIQUE (account, area, number))",
    "CREATE TABLE IF NOT EXISTS sessions (role_id INTEGER PRIMARY KEY, digest TEXT NOT NULL, area INTEGER NOT NULL, "
    "ends INTEGER NOT NULL)",
    "CREATE TABLE IF NOT EXISTS ranks (role_id INTEGER PRIMARY KEY, area INTEGER NOT NULL, name TEXT NOT NULL, "
    "icon INTEGER NOT NULL, sect TEXT NOT NULL, level REAL NOT NULL, ce REAL NOT NULL, pvp REAL NOT NULL, "
    "endles REAL NOT NULL, answer REAL NOT NULL)",
    "CREATE INDEX IF NOT EXISTS by_area_level ON ranks (area, level DESC, role_id)",
    "CREATE INDEX IF NOT EXISTS by_area_ce ON ranks (area, ce DESC, role_id)",
    "CREATE INDEX IF NOT EXISTS by_area_pvp ON ranks (area, pvp DESC, role_id)",
    "CREATE INDEX IF NOT EXISTS by_area_endles ON ranks (area, endles DESC, role_id)",
    "CREATE INDEX IF NOT EXISTS by_area_answer ON ranks (area, answer DESC, role_id)",
    "CREATE TABLE IF NOT EXISTS locks (version TEXT PRIMARY KEY) WITHOUT ROWID",
    "CREATE TABLE IF NOT EXISTS settings (name TEXT PRIMARY KEY, value INTEGER NOT NULL) WITHOUT ROWID",
    // What earlier servers left.
    "DROP TABLE IF EXISTS tokens",
    "DROP INDEX IF EXISTS ranks_level",
    "DROP INDEX IF EXISTS ranks_ce",
    "DROP INDEX IF EXISTS ranks_pvp",
    "DROP INDEX IF EXISTS ranks_endles",
    "DROP INDEX IF EXISTS ranks_answer",
};

// Waits until the disk has a file's content, or the names in a folder.
void BringToDisk(const std::filesystem::path& path, int (*sync)(int) = fsync) {
    int opened = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    bool done = opened >= 0 && sync(opened) == 0;
    int cause = errno;
    if (opened >= 0)
        close(opened);
    if (!done)
        throw std::runtime_error("database: can't save " + path.string() + ": " + std::strerror(cause));
}

// Keeps other users of the machine from the database's files. Earlier servers let everybody read them, and so may a
// copy that is put back.
void MakePrivate(const std::filesystem::path& folder) {
    using std::filesystem::perms;
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(folder, ignored))
        if (file.path().filename().string().starts_with(Database::FileName))
            std::filesystem::permissions(file, perms::group_all | perms::others_all,
                                         std::filesystem::perm_options::remove, ignored);
}

[[noreturn]] void Fail(sqlite3* database) {
    std::string reason = std::string("database: ") + sqlite3_errmsg(database);
    int code = sqlite3_errcode(database) & 0xFF, exactly = sqlite3_extended_errcode(database);
    // A full disk may be called an I/O error.
    if (int cause = sqlite3_system_errno(database); cause && (code == SQLITE_IOERR || code == SQLITE_CANTOPEN))
        reason += std::string(": ") + std::strerror(cause);
    // Our own statements and texts are sound, so SQLITE_ERROR and SQLITE_TOOBIG mean damage, too.
    if (code == SQLITE_NOTADB || code == SQLITE_CORRUPT || code == SQLITE_TOOBIG || code == SQLITE_ERROR ||
        exactly == SQLITE_IOERR_READ || exactly == SQLITE_IOERR_CORRUPTFS) // a bad sector
        throw UnreadableDatabase(reason);
    throw std::runtime_error(reason);
}

}

Rows::Rows(sqlite3* database, const char* sql) {
    sqlite3_stmt* prepared = nullptr;
    if (sqlite3_prepare_v2(database, sql, -1, &prepared, nullptr) != SQLITE_OK)
        Fail(database);
    statement.reset(prepared);
}

bool Rows::Next() {
    int state = sqlite3_step(statement.get());
    if (state != SQLITE_ROW && state != SQLITE_DONE)
        Fail(sqlite3_db_handle(statement.get()));
    return state == SQLITE_ROW;
}

std::string Rows::Text(int column) const {
    const void* text = sqlite3_column_blob(statement.get(), column);
    return {static_cast<const char*>(text), static_cast<std::size_t>(sqlite3_column_bytes(statement.get(), column))};
}

void Rows::Bind(int place, std::int64_t value) {
    sqlite3_bind_int64(statement.get(), place, value);
}

void Rows::Bind(int place, double value) {
    sqlite3_bind_double(statement.get(), place, value);
}

void Rows::Bind(int place, std::string_view value) {
    // An empty view may have no address, which would bind NULL.
    sqlite3_bind_text(statement.get(), place, value.empty() ? "" : value.data(), static_cast<int>(value.size()),
                      SQLITE_TRANSIENT);
}

Connection::Connection(const std::filesystem::path& file) {
    sqlite3* opened = nullptr;
    int state = sqlite3_open(file.c_str(), &opened);
    database.reset(opened);
    if (state != SQLITE_OK)
        Fail(opened);
    sqlite3_busy_timeout(opened, BusyTimeoutMilliseconds);
}

ServerLock::ServerLock(const std::filesystem::path& folder) : FolderLock(folder) {
    if (IsHeldByAnother())
        throw std::runtime_error("another server is running on " + folder.string());
}

Database::Database(const std::filesystem::path& folder)
    : file((std::filesystem::create_directories(folder), FileIn(folder))), alone(file.parent_path()), writer(file) {
    MakePrivate(folder);
    writer.Do("PRAGMA journal_mode=WAL");
    writer.Do("PRAGMA synchronous=NORMAL");
    for (const char* table : Tables)
        writer.Do(table);
}

std::filesystem::path Database::FileIn(const std::filesystem::path& folder) {
    auto file = folder / FileName;
    // Opening creates a missing file, which would stay in a folder that another server holds; so only links are opened.
    return std::filesystem::is_symlink(file) ? Connection(file).File() : file;
}

void Database::Sync() {
    std::int64_t own = written;
    std::lock_guard lock(syncing);
    if (synced >= own)
        return;
    std::int64_t upTo = written;
    BringToDisk(file.string() + "-wal", fdatasync);
    synced = upTo;
}

void Database::RefuseLoneLog(const std::filesystem::path& folder) {
    auto file = folder / FileName, log = file;
    log += "-wal";
    std::error_code ignored;
    auto liesHere = [&](const auto& path) { return is_regular_file(symlink_status(path, ignored)); };
    if (liesHere(log) && !std::filesystem::is_empty(log) && !liesHere(file))
        throw std::runtime_error("database: " + log.string() +
                                 " has the latest saves of a file that isn't beside it any more. Bring the two "
                                 "together again, as NAME and NAME-wal, or delete it");
}

void Database::Examine(const std::filesystem::path& folder) {
    // SQLite would open a read-only file all the same, and then refuse each write.
    for (const auto& needed : {folder, folder / FileName})
        if (access(needed.c_str(), W_OK) != 0 && errno != ENOENT)
            throw std::runtime_error("database: " + needed.string() + " can't be written: " + std::strerror(errno));
    if (!std::filesystem::exists(folder / FileName))
        return;
    if (std::filesystem::is_empty(folder / FileName)) // which SQLite would take for a new one
        throw UnreadableDatabase("database: the file is empty");
    Connection connection(folder / FileName);
    Rows findings = connection.Ask("PRAGMA integrity_check(1)");
    if (findings.Next() && findings.Text(0) != "ok")
        throw UnreadableDatabase("database: " + findings.Text(0));
    if (connection.IsReadOnly())
        throw UnreadableDatabase("database: a wrong byte in the file's header forbids writing");
}

std::filesystem::path Database::Replace(const std::filesystem::path& file, const std::filesystem::path& by) {
    if (std::filesystem::exists(by.string() + "-wal"))
        throw std::runtime_error("database: the disk couldn't store all of " + by.string());
    BringToDisk(by);
    auto aside = file;
    aside += ".unreadable-" + std::to_string(std::time(nullptr));
    // Linked rather than renamed: if the server dies here, the next start must not find the folder empty.
    std::error_code noLinksHere;
    std::filesystem::create_hard_link(file, aside, noLinksHere);
    if (noLinksHere)
        std::filesystem::rename(file, aside);
    // The log of a file that SQLite couldn't read is still there, and would ruin the new file.
    if (std::string log = file.string() + "-wal"; std::filesystem::exists(log))
        std::filesystem::rename(log, aside.string() + "-wal");
    std::filesystem::remove(file.string() + "-shm");
    std::filesystem::rename(by, file);
    BringToDisk(file.parent_path());
    return aside;
}

std::unique_ptr<Connection> Database::TakeReader() {
    std::lock_guard lock(pooling);
    if (readers.empty())
        return std::make_unique<Connection>(file);
    auto connection = std::move(readers.back());
    readers.pop_back();
    return connection;
}

void Database::GiveBack(std::unique_ptr<Connection> connection) {
    std::lock_guard lock(pooling);
    readers.push_back(std::move(connection));
}
