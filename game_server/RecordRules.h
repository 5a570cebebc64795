#pragma once
#include "engine/DateTime.h"
#include "game_server/Shape.h"
#include "model/SharedLimits.h"
#include <algorithm>
#include <limits>

// What the server has to know about one shared record so that many may write it at once. RecordRules.cpp states it for
// each of them.
//
// A game changes the copy that came with its login and uploads all of it. What it changed is carried over to the
// record as that is by now. Where somebody else has changed the same member meanwhile, even to the same value, the
// game is told to look again and makes its change anew on a fresh copy: so whatever no rule speaks of happens once.
//
// Paths lead through objects and the entries of lists alike: "gangNumberList/contribution".
struct RecordRules {
    using Paths = std::vector<std::string_view>;

    // A list whose entries are added, changed and removed each by itself.
    struct List {
        std::string_view path;
        Paths ids = {"id"}; // the members that tell its entries apart
    };

    // A number to which each write adds what it added to its copy. Who would take it below 0 looks again.
    struct Sum {
        std::string_view path;
        double most = std::numeric_limits<double>::max();
        bool single = false; // the game holds it in a float
    };

    // A turning point, such as a kill or a result.
    struct Turn {
        std::string_view mark; // the member that changes with it
        Paths excludes = {};   // of the turn and a change to one of these, made at once, the later one looks again
    };

    // One object as it was handed out, as the writer made it, as others have made it meanwhile, and all that together.
    struct Meeting {
        const Json &base, &mine, &theirs;
        Json merged;
    };
    // Works out anew what follows from the other members of an object that both sides changed. False has the writer
    // look again.
    struct Settlement {
        std::string_view path; // "" is the record itself
        bool (*settle)(Meeting&);
    };

    // What the time between two readings of the server's clock does to the record. `since` is DateTime() for a record
    // that was never stored, and `now` itself once the clock has gone back for good: no period ends then, but what is
    // dated later must not wait until that time comes again. Whoever holds a copy from before a change made here looks
    // again.
    using Renewal = Json (*)(Json record, DateTime since, DateTime now);

    static constexpr int EachOpenArea = -1, NoArea = -2;

    int area = NoArea;                                                          // where players may write it
    Shape (*shape)(const Json& base, const Json& sent, DateTime now) = nullptr; // what they may write there
    // Adds to an admitted write what the server takes from no game.
    Json (*complete)(const Json& base, const Json& admitted) = nullptr;
    std::size_t longest = shared_limits::LongestRecord; // its text, unpacked
    bool isPublic = false;                              // it is shown, though not lent, where no player is logged in
    std::vector<List> lists = {};
    std::vector<Sum> sums = {};
    Paths latest = {}; // worked out from the rest, or the same from everybody: the later write wins
    std::vector<Turn> turns = {};
    std::vector<Settlement> settlements = {};
    Renewal renew = nullptr;

    // A record without rules is read only.
    static const RecordRules& Of(std::string_view account);
};

inline std::string Below(const std::string& path, std::string_view name) {
    return path.empty() ? std::string(name) : path + "/" + std::string(name);
}

template <class Rule>
const Rule* RuleFor(const std::vector<Rule>& rules, std::string_view path) {
    auto found = std::ranges::find(rules, path, &Rule::path);
    return found == rules.end() ? nullptr : &*found;
}
