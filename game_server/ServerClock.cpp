/*
 * Adds a stored offset to the machine's time to get the time of the game. The offset is read once
 * at the start, and Set writes it to the database before using it. By comparing the machine's
 * displayed clock with its running one, IsInDoubt notices a jump and starts a period of doubt,
 * which Set ends.
 */
#include "game_server/ServerClock.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include <charconv>
#include <cstdlib>
#include <ctime>

namespace {

// Records hold the time in 32 bits, and a time before 1971 would be taken for a missing one.
constexpr std::int64_t Earliest = 365 * DateTime::Day, Latest = 2147483647;

constexpr std::int64_t SecondsInDoubt = 10 * DateTime::Minute;

// Needs a text that begins with a sign, as Set ensures: "-2h" gives -7200.
std::optional<std::int64_t> StepIn(std::string_view text) {
    std::int64_t count = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), count);
    // Exactly one character must follow the digits, so "+5" is refused before *end is read. A
    // second sign, as in "+-5m", makes the count negative and is refused too.
    if (error != std::errc{} || count < 0 || count > Latest || end + 1 != text.data() + text.size())
        return std::nullopt;
    if (text[0] == '-')
        count = -count;
    switch (*end) {
    case 'd':
        return count * DateTime::Day;
    case 'h':
        return count * DateTime::Hour;
    case 'm':
        return count * DateTime::Minute;
    case 's':
        return count;
    default:
        return std::nullopt;
    }
}

}

MachineTime MachineTime::Now() {
    return {std::time(nullptr), numbers::ToLong(Clock::MachineSeconds())};
}

ServerClock::ServerClock(Database& database, std::function<MachineTime()> machine)
    : database(database), machine(std::move(machine)), ahead(database.Read([](Connection& db) {
          Rows stored = db.Ask("SELECT value FROM settings WHERE name = 'clock ahead'");
          return stored.Next() ? stored.Whole(0) : 0;
      })) {
    Doubt(SecondsInDoubt);
}

std::int64_t ServerClock::Now() const {
    // The offset also counts while the clock stands, so Set can still move it.
    return Machine() + ahead;
}

std::int64_t ServerClock::Machine() const {
    return standsAt ? standsAt.load() : machine().shown;
}

void ServerClock::Doubt(std::int64_t seconds) {
    auto [shown, running] = machine();
    lead = shown - running;
    doubtEnds = running + seconds;
}

bool ServerClock::IsInDoubt(std::int64_t known) {
    std::lock_guard lock(watching);
    auto [shown, running] = machine();
    // The lead stays as it was after a smaller change, so several small ones add up until they
    // exceed a minute.
    if (std::int64_t jump = shown - running - lead; std::abs(jump) > DateTime::Minute) {
        Log::Error(std::string("the machine's clock has jumped ") + (jump > 0 ? "ahead" : "back") +
                   ". Events follow it in ten minutes");
        // Takes the new lead, so that the same jump isn't reported again.
        Doubt(SecondsInDoubt);
        jumped = true;
    }
    // Without a jump, as after a start, only a time earlier than `known` is doubtful.
    return running < doubtEnds && (jumped || Now() < known);
}

bool ServerClock::Set(std::string_view text) {
    std::optional<std::int64_t> step;
    if (text.starts_with('+') || text.starts_with('-'))
        step = StepIn(text);
    else if (auto reading = DateTime::Parse(text))
        step = *reading - DateTime::InChina(Now());
    if (!step || Now() + *step < Earliest || Now() + *step > Latest)
        return false;
    // Stored first: if that fails, the clock must stay as it is, and not change for this run only.
    database.Write([&](Connection& db) {
        return db.Do("INSERT OR REPLACE INTO settings VALUES ('clock ahead', ?)", ahead + *step);
    });
    ahead += *step;
    std::lock_guard lock(watching);
    // Zero seconds end any doubt at once.
    Doubt(0);
    return true;
}
