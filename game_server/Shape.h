#pragma once
#include "game_server/Json.h"
#include <functional>
#include <limits>

// What one write may make of a value of a shared record. Whatever has no shape stays as it is, whatever a game sends.
struct Shape {
    enum class Kind { Boolean, Whole, Single, Double, Text, Date, Given, Object, List, NewList };
    static constexpr double Any = std::numeric_limits<double>::infinity();

    // How many entries of a list one write may add at the end, change and remove. The others keep their order.
    struct Edits {
        std::size_t adds = 0, changes = 0, removes = 0;
        bool (*mayGetAnotherId)(const Json& entry) = nullptr;
    };

    std::string_view name; // empty for the record itself and for a list's entry
    Kind kind;
    double least = 0, most = 0;      // of a number, a text's bytes, a NewList's entries, or a date's seconds
    double falls = Any, rises = Any; // how far a number may fall or rise in one write
    bool stays = false;              // a change in this write is ignored
    bool once = false;               // it is set when its entry is made, and stays from then on
    bool possible = true;            // it may change in this write; otherwise a change gets the whole write refused
    Json given = {};                 // the value that replaces what was sent
    Edits edits = {};
    std::vector<Shape> parts = {}; // an object's members, or a list's one entry
    // Chooses the shape of a list's entry, in place of `parts`, by what the entry was (nothing for a new one) and what
    // was sent.
    std::function<Shape(const Json& before, const Json& after)> entry = {};

    Shape Steps(double down, double up) && { return falls = down, rises = up, std::move(*this); }
    Shape Rising(double up = Any) && { return std::move(*this).Steps(0, up); }
    Shape Falling() && { return std::move(*this).Steps(Any, 0); }
    Shape IgnoredUnless(bool written) && { return stays = !written, std::move(*this); }
    Shape Once() && { return once = true, std::move(*this); }
    Shape RefusedUnless(bool due) && { return possible = due, std::move(*this); }
};
