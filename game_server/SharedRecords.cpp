#include "game_server/SharedRecords.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "game_server/Admission.h"
#include "game_server/KnownMembers.h"
#include "game_server/Merge.h"
#include "game_server/Passwords.h"
#include "persistence/EncryptionCode.h"
#include <set>
#include <utility>

namespace {

// How many tokens and old copies are kept. Games with an older token or copy have to look again; even in a rush both
// last longer than a game waits.
constexpr std::size_t MostTickets = 50'000, MostReplacedBytes = 64 << 20;

// The mark of a loan's token. Neither a player's token nor a packed text has a dot.
constexpr auto TokenMark = "loan.";

std::optional<Json> Unpacked(const std::optional<std::string>& packed) {
    auto text = packed ? UnpackText(*packed) : std::nullopt;
    return text ? Json::Parse(*text) : std::nullopt;
}

// Returns `json` with the patch applied. Objects are changed member by member, anything else is replaced.
Json Patched(Json json, const Json& patch) {
    if (!patch.IsObject() || !json.IsObject())
        return patch;
    for (const auto& [name, member] : patch.Members())
        json = json.With(name, Patched(json[name], member));
    return json;
}

}

struct SharedRecords::Copy {
    Json json;
    int era = 0; // a new period or going back to a version begins a new era; changes are never merged across eras
};

// A write that waits for its turn.
struct SharedRecords::Change {
    std::shared_ptr<const Copy> base;
    Json mine;
    std::string writer;
    std::promise<Outcome> outcome = {}; // throws when the disk doesn't take it
};

struct SharedRecords::Record {
    Record(const RecordRules& rules, int area, RecordHistory history)
        : rules(rules), area(area), history(std::move(history)) {}

    const RecordRules& rules;
    const int area;
    RecordHistory history;

    std::mutex changing;
    std::int64_t version = 0;
    std::int64_t storedAt = 0;               // the time of that version
    std::atomic<std::int64_t> renewedAt = 0; // the clock's changes are made up to this time; 0 before the first ones
    std::int64_t overflowedAt = 0;           // the time at which the clock's change was last found not to fit

    std::shared_ptr<const Copy> current;
    std::shared_ptr<const std::string> packed;
    std::vector<Change> queue;
};

SharedRecords::SharedRecords(Database& database, ServerClock& clock, std::function<bool(int)> isOpen)
    : database(database), clock(clock), isOpen(std::move(isOpen)) {
    auto written = Json::Parse(Resources::Text("Server/shared_records"));
    if (!written)
        throw std::runtime_error("Server/shared_records.json is no JSON object");
    shippedRecords = *written;
    RecordHistory::Upgrade(database, clock.Now());
}

SharedRecords::~SharedRecords() = default;

std::vector<std::string> SharedRecords::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, record] : shippedRecords.Members())
        names.push_back(name);
    return names;
}

// ---- reading

std::unique_ptr<SharedRecords::Record> SharedRecords::Load(const std::string& account, int area) {
    auto record = std::make_unique<Record>(RecordRules::Of(account), area, RecordHistory(database, account, area));
    Json json = shippedRecords[account];
    for (const auto& version : record->history.Versions()) {
        record->version = std::max(record->version, version.number);
        if (auto stored = Unpacked(record->history.Packed(version.number))) {
            json = *stored;
            record->renewedAt = record->storedAt = version.time;
            break;
        }
        Log::Error("version " + std::to_string(version.number) + " of " + account + " is damaged and passed over");
    }
    record->current = std::make_shared<Copy>(Copy{json});
    record->packed = std::make_shared<std::string>(EncryptionCode::CompressString(json.Text()));
    return record;
}

SharedRecords::Record& SharedRecords::AsStored(const std::string& account, int area) {
    std::lock_guard lock(opening);
    auto& known = records[{account, area}];
    if (!known)
        known = Load(account, area);
    return *known;
}

SharedRecords::Record& SharedRecords::Open(const std::string& account, int area) {
    Record& record = AsStored(account, area);
    // Periods begin on the minute, so one check a minute is enough; with more, readers would wait for all writers.
    if (record.rules.renew && record.renewedAt / DateTime::Minute != clock.Now() / DateTime::Minute) {
        std::lock_guard changing(record.changing);
        Renew(record);
    }
    return record;
}

std::string SharedRecords::Packed(const std::string& account, int area) {
    Record& record = Open(account, area);
    std::unique_lock lock(guard);
    auto packed = record.packed;
    lock.unlock();
    return *packed;
}

SharedRecords::Loan SharedRecords::Lend(const std::string& account, int area, const std::string& borrower) {
    Record& record = Open(account, area);
    std::string token = TokenMark + Passwords::NewToken();
    std::unique_lock lock(guard);
    tickets[token] = {&record, record.current, borrower};
    ticketsByAge.push_back(token);
    if (ticketsByAge.size() > MostTickets) {
        tickets.erase(ticketsByAge.front());
        ticketsByAge.pop_front();
    }
    auto packed = record.packed;
    lock.unlock();
    return {*packed, token};
}

std::optional<std::string> SharedRecords::BorrowerOf(const std::string& token) {
    std::lock_guard lock(guard);
    auto ticket = tickets.find(token);
    return ticket == tickets.end() ? std::nullopt : std::optional(ticket->second.borrower);
}

bool SharedRecords::MayHoldToken(std::string_view text) {
    return Contains(text, TokenMark);
}

// ---- writing

bool SharedRecords::MayWrite(const Record& record) const {
    return record.rules.area == RecordRules::EachOpenArea ? isOpen(record.area) : record.rules.area == record.area;
}

SharedRecords::Outcome SharedRecords::Write(const std::string& token, const std::string& packed) {
    std::unique_lock lock(guard);
    auto found = tickets.find(token);
    if (found == tickets.end())
        return Outcome::LookAgain;
    Ticket ticket = found->second;
    if (ticket.outcome.valid()) {
        lock.unlock();
        return ticket.outcome.get();
    }
    std::packaged_task<Outcome()> redeem([&] { return Redeem(ticket, packed); });
    auto outcome = found->second.outcome = redeem.get_future().share();
    lock.unlock();
    redeem();
    return outcome.get();
}

SharedRecords::Outcome SharedRecords::Redeem(const Ticket& ticket, const std::string& packed) {
    auto base = ticket.copy.lock();
    if (!base)
        return Outcome::LookAgain;
    Record& record = *ticket.record;
    if (!MayWrite(record))
        return Outcome::ReadOnly;

    std::optional<Json> sent;
    try {
        sent = Json::Parse(EncryptionCode::DecompressString(packed, record.rules.longest), base->json);
    } catch (const TextTooLong&) {
        return Outcome::TooLong;
    } catch (const std::runtime_error&) {
        return Outcome::Malformed;
    }
    if (!sent)
        return Outcome::Malformed;
    auto mine = Admitted(record.rules, base->json, *sent, DateTime::InChina(clock.Now()));
    if (!mine)
        return Outcome::Impossible;
    return Commit(record, {base, *mine, ticket.borrower});
}

// Queues a change, and returns its outcome. Packing and storing a large record takes longer than merging many changes,
// so the first in the queue also handles all that have come in the meantime.
SharedRecords::Outcome SharedRecords::Commit(Record& record, Change change) {
    auto outcome = change.outcome.get_future();
    std::unique_lock lock(guard);
    record.queue.push_back(std::move(change));
    bool isFirst = record.queue.size() == 1;
    lock.unlock();
    if (isFirst) {
        std::lock_guard changing(record.changing);
        lock.lock();
        std::vector<Change> changes = std::exchange(record.queue, {});
        lock.unlock();
        Renew(record);
        Merge(record, changes);
    }
    return outcome.get();
}

void SharedRecords::Merge(Record& record, std::span<Change> changes) {
    Copy next = *record.current;
    std::set<const Change*> taken;
    std::set<std::string> writers;
    for (const Change& change : changes) {
        if (change.base->era != next.era)
            continue;
        if (auto merged = Merged(record.rules, change.base->json, change.mine, next.json)) {
            next.json = *merged;
            taken.insert(&change);
            writers.insert(change.writer);
        }
    }
    auto answer = [&](Outcome ofTaken) {
        for (Change& change : changes)
            change.outcome.set_value(taken.contains(&change) ? ofTaken : Outcome::LookAgain);
    };
    try {
        Store(record, next, Joined(writers, ",", std::identity()), TimeOf(record));
        answer(Outcome::Written);
    } catch (const TextTooLong&) {
        if (changes.size() == 1)
            return answer(Outcome::TooLong);
        // Halving singles out the change that was too much, so that the others don't fail with it.
        Merge(record, changes.first(changes.size() / 2));
        Merge(record, changes.subspan(changes.size() / 2));
    } catch (const std::exception&) {
        for (Change& change : changes)
            change.outcome.set_exception(std::current_exception());
    }
}

std::int64_t SharedRecords::TimeOf(const Record& record) const {
    return record.rules.renew ? record.renewedAt.load() : clock.Now();
}

void SharedRecords::Renew(Record& record) {
    std::int64_t now = clock.Now(), since = record.renewedAt;
    // Once a second is enough: finding this out takes long, and readers who queue up for it hold up everybody's login.
    if (record.overflowedAt == now)
        throw TextTooLong();
    if (!record.rules.renew || (since && clock.IsInDoubt(since)))
        return;
    if (MayWrite(record)) {
        DateTime then = since ? DateTime::InChina(std::min(since, now)) : DateTime();
        Json renewed = record.rules.renew(record.current->json, then, DateTime::InChina(now));
        try {
            Store(record, {renewed, record.current->era + 1}, "clock", now);
        } catch (const TextTooLong&) {
            record.overflowedAt = now;
            throw;
        }
    }
    record.renewedAt = now;
}

void SharedRecords::Store(Record& record, Copy next, const std::string& writer, std::int64_t time) {
    // Unchanged records aren't stored again. But after a restart the latest version tells the last known time, so one
    // from before the clock was set back must be replaced.
    if (next.json == record.current->json && record.storedAt <= time)
        return;
    std::string text = next.json.Text();
    // Writes that are each within the limits may exceed them together, and such a record couldn't be read again.
    if (text.size() > record.rules.longest || !next.json.IsWithinLimits())
        throw TextTooLong();
    auto packed = std::make_shared<const std::string>(EncryptionCode::CompressString(text));
    record.history.Add({record.version + 1, time, writer}, *packed);
    record.version++;
    record.storedAt = time;
    record.overflowedAt = 0;

    std::size_t bytes = record.current->json.BytesNotSharedWith(next.json);
    std::vector<Replaced> forgotten; // freed after the lock
    std::lock_guard lock(guard);
    record.packed = packed;
    replaced.push_back({std::exchange(record.current, std::make_shared<Copy>(std::move(next))), bytes});
    for (replacedBytes += bytes; replacedBytes > MostReplacedBytes; replaced.pop_front()) {
        replacedBytes -= replaced.front().bytes;
        forgotten.push_back(std::move(replaced.front()));
    }
}

// ---- for those who run the server

std::string SharedRecords::Text(const std::string& account, int area) {
    return EncryptionCode::DecompressString(Packed(account, area));
}

void SharedRecords::Edit(const std::string& account, int area, const std::string& members) {
    auto patch = Json::Parse(members);
    if (!patch)
        throw std::runtime_error("not a JSON object");
    // Not the members of the stored record, which may already contain an operator's slip.
    const Json& shipped = shippedRecords[account];
    auto shape = RecordRules::Of(account).shape;
    RequireKnown(*patch, shipped, shape ? std::optional(shape(shipped, shipped, DateTime())) : std::nullopt);
    Record& record = Open(account, area);
    std::lock_guard changing(record.changing);
    Store(record, {Patched(record.current->json, *patch), record.current->era}, "operator", TimeOf(record));
}

std::vector<RecordHistory::Version> SharedRecords::Versions(const std::string& account, int area) {
    return AsStored(account, area).history.Versions();
}

bool SharedRecords::GoBack(const std::string& account, int area, std::int64_t version) {
    Record& record = AsStored(account, area);
    auto old = version == 0 ? shippedRecords[account] : Unpacked(record.history.Packed(version));
    if (!old)
        return false;
    std::lock_guard changing(record.changing);
    std::int64_t now = clock.Now();
    Store(record, {*old, record.current->era + 1}, "operator", now);
    record.renewedAt = now; // what the clock has changed since that version isn't done again
    return true;
}
