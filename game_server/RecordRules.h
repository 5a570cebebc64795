#pragma once
#include "engine/DateTime.h"
#include "game_server/Shape.h"
#include "model/SharedLimits.h"
#include <algorithm>
#include <limits>

// What the server has to know about one shared record so that many may write it at once. RecordRules.cpp states it for
// each record.
//
// A game changes the copy that came with its login and uploads all of it. What it changed is carried over to the record
// as it is by then. If somebody else has changed the same member in the meantime, even to the same value, the game is
// told to look again and repeats its change on a fresh copy. So without a special rule, each change happens only once.
//
// Paths lead through objects and the entries of lists alike: "gangNumberList/contribution".
struct RecordRules {
    using Paths = std::vector<std::string_view>;

    // A list whose entries are added, changed and removed each by itself.
    struct List {
        std::string_view path;
        Paths ids = {"id"}; // the members that tell its entries apart
    };

    // A number to which each write adds what it added to its copy. A write that would take it below 0 has to look
    // again.
    struct Sum {
        std::string_view path;
        double most = std::numeric_limits<double>::max();
        bool single = false; // the game holds it in a float
    };

    // A turning point, such as a kill or a result.
    struct TurningPoint {
        std::string_view mark; // the member that changes with it
        Paths excludes = {};   // if another write changes one of these meanwhile, the later of the two looks again
    };

    // One object as it was lent, as the writer changed it, as others have changed it meanwhile, and with both changes.
    struct ThreeWayMerge {
        const Json &base, &mine, &theirs;
        Json merged;
    };
    // Recalculates what follows from the other members of an object that both sides changed. False makes the writer
    // look again.
    struct Reconciliation {
        std::string_view path; // "" is the record itself
        bool (*reconcile)(ThreeWayMerge&);
    };

    // What the time between two readings of the server's clock does to the record. `since` is DateTime() when a record
    // that was never stored is first read. It equals `now` after the clock was set back: no period ends then, but dates
    // that now lie in the future must be corrected. A change made here invalidates all copies that are lent out.
    using Renewal = Json (*)(Json record, DateTime since, DateTime now);

    static constexpr int EachOpenArea = -1, NoArea = -2;

    int area = NoArea;                                                          // where players may write the record
    Shape (*shape)(const Json& base, const Json& sent, DateTime now) = nullptr; // what players may write
    // Adds to an admitted write what only the server itself may write.
    Json (*complete)(const Json& base, const Json& admitted) = nullptr;
    std::size_t longest = shared_limits::LongestRecord; // the most bytes of its unpacked text
    bool isPublic = false;                              // shown, though not lent, where no player is logged in
    std::vector<List> lists = {};
    std::vector<Sum> sums = {};
    Paths lastWriteWins = {}; // members that follow from the rest, or are the same from everybody: the later write wins
    std::vector<TurningPoint> turningPoints = {};
    std::vector<Reconciliation> reconciliations = {};
    Renewal renew = nullptr;

    // Returns an account's rules. A record without any is read only.
    static const RecordRules& Of(std::string_view account);
};

inline std::string MemberPath(const std::string& path, std::string_view name) {
    return path.empty() ? std::string(name) : path + "/" + std::string(name);
}

template <class Rule>
const Rule* RuleFor(const std::vector<Rule>& rules, std::string_view path) {
    auto found = std::ranges::find(rules, path, &Rule::path);
    return found == rules.end() ? nullptr : &*found;
}
