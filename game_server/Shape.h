#pragma once
#include "game_server/Json.h"
#include <functional>
#include <limits>

// What one write may make of a value of a shared record. Whatever has no shape stays as it is, whatever a game sends.
struct Shape {
    enum class Kind { Truth, Whole, Single, Double, Text, Date, Given, Object, List, NewList };
    static constexpr double Any = std::numeric_limits<double>::infinity();

    // Of a list, whose entries keep their order: how many one write may add at its end, change and take out.
    struct Edits {
        std::size_t adds = 0, changes = 0, loses = 0;
        bool (*mayGetAnotherId)(const Json& entry) = nullptr;
    };

    std::string_view name; // empty for the record itself and for a list's entry
    Kind kind;
    double least = 0, most = 0;      // a number, the bytes of a text, the entries of a NewList, or a date in seconds
    double falls = Any, rises = Any; // a number, in one write
    bool stays = false;              // in this write
    bool once = false;               // it is given when its entry is made, and stays from then on
    bool possible = true;            // a change in this write, which is refused otherwise
    Json given = {};                 // in place of what was sent
    Edits edits = {};
    std::vector<Shape> parts = {}; // an object's members, or a list's one entry
    // In place of that one: a list's entry by how it was, which is nothing for a new one, and how it was sent.
    std::function<Shape(const Json& before, const Json& after)> entry = {};

    Shape Steps(double down, double up) && { return falls = down, rises = up, std::move(*this); }
    Shape Rising(double up = Any) && { return std::move(*this).Steps(0, up); }
    Shape Falling() && { return std::move(*this).Steps(Any, 0); }
    Shape If(bool written) && { return stays = !written, std::move(*this); }
    Shape Once() && { return once = true, std::move(*this); }
    Shape Provided(bool due) && { return possible = due, std::move(*this); }
};
