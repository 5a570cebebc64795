#pragma once
#include "engine/Files.h"
#include "engine/Log.h"
#include <atomic>
#include <concepts>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <mutex>
#include <sqlite3.h>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Thrown when the database file is damaged, or isn't one of ours.
struct UnreadableDatabase : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The result of a query, one row at a time.
class Rows {
public:
    bool Next();
    std::int64_t Whole(int column) const { return sqlite3_column_int64(statement.get(), column); }
    double Real(int column) const { return sqlite3_column_double(statement.get(), column); }
    std::string Text(int column) const;

private:
    friend class Connection;
    Rows(sqlite3* database, const char* sql);
    void Bind(int place, std::int64_t value);
    void Bind(int place, double value);
    void Bind(int place, std::string_view value);

    std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> statement{nullptr, sqlite3_finalize};
};

// A connection to a database file. It throws every failure as a std::runtime_error.
class Connection {
public:
    explicit Connection(const std::filesystem::path& file);

    // The real path of the file, which may have been opened through a link.
    std::filesystem::path File() const { return sqlite3_db_filename(database.get(), "main"); }

    // Whether the file's permissions or its own header forbid writing; the header is known once something was read.
    bool IsReadOnly() const { return sqlite3_db_readonly(database.get(), "main") != 0; }

    // Starts a query. The values take the places of its question marks.
    template <class... Values>
    Rows Ask(const char* sql, const Values&... values) {
        Rows rows(database.get(), sql);
        int place = 0;
        (rows.Bind(++place, Plain(values)), ...);
        return rows;
    }
    // Runs a statement, and returns how many rows it changed.
    template <class... Values>
    int Do(const char* sql, const Values&... values) {
        Rows rows = Ask(sql, values...);
        while (rows.Next())
            ;
        return sqlite3_changes(database.get());
    }

private:
    static std::int64_t Plain(std::integral auto value) { return value; }
    static double Plain(std::floating_point auto value) { return value; }
    static std::string_view Plain(std::string_view value) { return value; }

    std::unique_ptr<sqlite3, decltype(&sqlite3_close_v2)> database{nullptr, sqlite3_close_v2};
};

// Keeps a second server off the folder, since a server holds much of its file in memory.
class ServerLock : public FolderLock {
public:
    // Throws a std::runtime_error when another server has the folder.
    explicit ServerLock(const std::filesystem::path& folder);
};

// The server's one file. Many threads read at the same time while one writes.
class Database {
public:
    static constexpr auto FileName = "game.db";

    explicit Database(const std::filesystem::path& folder);
    // The folder's database file, or the one that it links to. The log, the lock and what is left of a damaged file are
    // beside it.
    static std::filesystem::path FileIn(const std::filesystem::path& folder);
    // Throws when the log is there without its database file. After a crash it has the latest saves, and SQLite would
    // delete it.
    static void RefuseLoneLog(const std::filesystem::path& folder);
    // Reads every page of the file, and throws UnreadableDatabase when one is damaged. Throws another
    // std::runtime_error when the file can't be written.
    static void Examine(const std::filesystem::path& folder);
    // Replaces `file` by another. Returns the path at which the old one is kept, for a rescue by hand.
    static std::filesystem::path Replace(const std::filesystem::path& file, const std::filesystem::path& by);

    const std::filesystem::path& File() const { return file; }

    template <class Look>
    auto Read(Look look) {
        auto connection = TakeReader();
        auto result = look(*connection);
        GiveBack(std::move(connection));
        return result;
    }

    // Makes a change as a whole or not at all. When this returns, the change is on the disk and outlives a power cut.
    template <class Change>
    auto Write(Change change) {
        auto result = WriteWithoutSync(std::move(change));
        Sync();
        return result;
    }
    // Makes a change without waiting for the disk. A power cut may undo it; a crash of the server doesn't.
    template <class Change>
    auto WriteWithoutSync(Change change) {
        std::lock_guard lock(writing);
        writer.Do("BEGIN IMMEDIATE");
        try {
            auto result = change(writer);
            writer.Do("COMMIT");
            written++;
            return result;
        } catch (...) {
            try {
                writer.Do("ROLLBACK");
            } catch (const std::exception&) {
                // Some failures have rolled back by themselves.
            }
            throw;
        }
    }
    // Makes a change, and only logs a failure: a full disk must not keep a player out.
    template <class Change>
    void WriteIfPossible(Change change) {
        try {
            WriteWithoutSync(std::move(change));
        } catch (const std::runtime_error& error) {
            Log::Error(error.what());
        }
    }

private:
    // Waits until the disk has all that was written before. Threads that come while another syncs share the next sync.
    void Sync();
    std::unique_ptr<Connection> TakeReader();
    void GiveBack(std::unique_ptr<Connection> connection);

    std::filesystem::path file;
    ServerLock alone;
    std::mutex writing, syncing, pooling;
    std::atomic<std::int64_t> written = 0;
    std::int64_t synced = 0;
    Connection writer;
    std::vector<std::unique_ptr<Connection>> readers;
};
