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

// The file is damaged, or none of ours.
struct UnreadableDatabase : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What a question to the database returns, a row at a time.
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

// Every failure is thrown as a std::runtime_error.
class Connection {
public:
    explicit Connection(const std::filesystem::path& file);

    // Where the file itself lies: a link may lead there.
    std::filesystem::path File() const { return sqlite3_db_filename(database.get(), "main"); }

    // By what the file itself says, once something was read.
    bool IsReadOnly() const { return sqlite3_db_readonly(database.get(), "main") != 0; }

    // The values take the places of the question marks.
    template <class... Values>
    Rows Ask(const char* sql, const Values&... values) {
        Rows rows(database.get(), sql);
        int place = 0;
        (rows.Bind(++place, Plain(values)), ...);
        return rows;
    }
    // Runs it; says how many rows changed.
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

// A server holds much of its file in memory, so two can't share a folder.
class ServerLock : public FolderLock {
public:
    // Throws a std::runtime_error when another server has it.
    explicit ServerLock(const std::filesystem::path& folder);
};

// The server's one file. Many threads read at the same time while one writes.
class Database {
public:
    static constexpr auto FileName = "game.db";

    explicit Database(const std::filesystem::path& folder);
    // Where a folder's file lies. Its log, the lock and what is saved of a damaged one have their place beside it.
    static std::filesystem::path FileIn(const std::filesystem::path& folder);
    // After a crash the latest saves are still in the log. SQLite would delete one that its file was taken from.
    static void RefuseLoneLog(const std::filesystem::path& folder);
    // Reads every page of the file, and throws UnreadableDatabase when one is damaged. Another std::runtime_error says
    // that nothing could be written.
    static void Examine(const std::filesystem::path& folder);
    // Puts another file in its place. The old one may still be rescued by hand, at the path that is returned.
    static std::filesystem::path Replace(const std::filesystem::path& file, const std::filesystem::path& by);

    const std::filesystem::path& File() const { return file; }

    template <class Look>
    auto Read(Look look) {
        auto connection = TakeReader();
        auto result = look(*connection);
        GiveBack(std::move(connection));
        return result;
    }

    // All or nothing. When it returns the change is on the disk and outlives a power cut.
    template <class Change>
    auto Write(Change change) {
        auto result = WriteSoon(std::move(change));
        Sync();
        return result;
    }
    // The same without waiting for the disk, for what may be lost with the power: a crash of the server loses nothing.
    template <class Change>
    auto WriteSoon(Change change) {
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
    // For what a player can do without: a full disk must not keep him out.
    template <class Change>
    void WriteIfPossible(Change change) {
        try {
            WriteSoon(std::move(change));
        } catch (const std::runtime_error& error) {
            Log::Error(error.what());
        }
    }

private:
    // Waits until the disk has all that was written before. Who has to wait for another's turn is mostly served by it.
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
