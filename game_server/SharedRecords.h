#pragma once
#include "game_server/RecordHistory.h"
#include "game_server/RecordRules.h"
#include "game_server/ServerClock.h"
#include <deque>
#include <functional>
#include <future>
#include <map>
#include <span>
#include <unordered_map>

// The records that all players read and change together, each under an account of its own. Until somebody writes one,
// it is what resources/Server/shared_records.json says; how writes are merged is in RecordRules.h. Only what is on the
// disk is ever handed out or confirmed.
class SharedRecords {
public:
    // `isOpen` says whether players play in an area.
    SharedRecords(Database& database, ServerClock& clock, std::function<bool(int area)> isOpen);
    ~SharedRecords();

    bool Has(const std::string& account) const { return shippedRecords[account].IsObject(); }
    std::vector<std::string> Names() const;

    std::string Packed(const std::string& account, int area);

    // A copy to be changed, and the token for one write of it.
    struct Loan {
        std::string packed, token;
    };
    Loan Lend(const std::string& account, int area, const std::string& borrower);
    // The address that the token was lent to; none for an unknown token.
    std::optional<std::string> BorrowerOf(const std::string& token);
    // Whether a text contains what looks like the token of a loan. It proves nothing.
    static bool MayHoldToken(std::string_view text);

    enum class Outcome { Written, LookAgain, Impossible, TooLong, Malformed, ReadOnly };
    // Writes a changed copy. A repeated upload changes nothing and gets the same answer as the first: a game's HTTP
    // library repeats one by itself when the connection to a proxy breaks, and if the game were told to look again, it
    // would make its change twice.
    Outcome Write(const std::string& token, const std::string& packed);

    // The rest of the public functions serve those who run the server.
    std::string Text(const std::string& account, int area);
    // Overwrites the members that the JSON object `members` has. Throws when it isn't one, or when no game would read a
    // member.
    void Edit(const std::string& account, int area, const std::string& members);
    std::vector<RecordHistory::Version> Versions(const std::string& account, int area);
    // Makes an earlier version the current one; 0 is the record before anybody wrote it. Returns false when that
    // version isn't kept.
    bool GoBack(const std::string& account, int area, std::int64_t version);

private:
    struct Copy;
    struct Record;
    struct Change;
    struct Ticket {
        Record* record = nullptr;
        std::weak_ptr<const Copy> copy;
        std::string borrower;
        std::shared_future<Outcome> outcome = {}; // once it is used
    };
    struct Replaced {
        std::shared_ptr<const Copy> copy;
        std::size_t bytes;
    };

    // Returns the record with all that the clock has done to it by now.
    Record& Open(const std::string& account, int area);
    // Returns the record without the clock's latest changes. In a spoilt record these may no longer fit, and going back
    // must still work.
    Record& AsStored(const std::string& account, int area);
    std::unique_ptr<Record> Load(const std::string& account, int area);
    bool MayWrite(const Record& record) const;
    // The time for the record's next version. While the clock is in doubt, a record that it changes keeps the last time
    // that was certain.
    std::int64_t TimeOf(const Record& record) const;
    Outcome Redeem(const Ticket& ticket, const std::string& packed);
    Outcome Commit(Record& record, Change change);

    // These three are called with the record's `changing` locked.
    void Renew(Record& record);
    void Merge(Record& record, std::span<Change> changes);
    void Store(Record& record, Copy next, const std::string& writer, std::int64_t time);

    Database& database;
    ServerClock& clock;
    std::function<bool(int area)> isOpen;
    Json shippedRecords;

    std::mutex opening; // guards `records`
    std::map<std::pair<std::string, int>, std::unique_ptr<Record>> records;

    std::mutex guard; // guards what follows, and each record's current version and queue; never held for long
    std::unordered_map<std::string, Ticket> tickets;
    std::deque<std::string> ticketsByAge;
    std::deque<Replaced> replaced; // versions that games may still be changing
    std::size_t replacedBytes = 0;
};
