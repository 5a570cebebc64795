#include "game_server/Admission.h"
#include "model/SharedLimits.h"
#include <algorithm>
#include <cmath>

namespace {

using Kind = Shape::Kind;

struct Impossible {};

void Require(bool possible) {
    if (!possible)
        throw Impossible();
}

// Whether a value that is neither an object nor a list has the shape's type and keeps its limits.
bool Fits(const Json& value, const Shape& shape) {
    if (shape.kind == Kind::Boolean)
        return value == true || value == false;
    if (shape.kind == Kind::Text)
        return value.IsString() && static_cast<double>(value.String().size()) <= shape.most;
    if (shape.kind == Kind::Date)
        return value.IsString() && value.String().size() <= shared_limits::LongestName &&
               static_cast<double>(DateTime::ParseOrZero(value.String()).Seconds()) <= shape.most;
    double number = value.Number();
    return value.IsNumber() && number >= shape.least && number <= shape.most &&
           (shape.kind != Kind::Whole || number == std::trunc(number));
}

// The number as every game will write it back from a float. One too small for a float becomes 0, since games can't read
// it.
Json AsGamesWriteIt(double number) {
    return std::abs(number) < std::numeric_limits<float>::min() ? Json(0) : Json::Single(number);
}

// The length of all texts before JSON escapes them, which turns one control character into six bytes.
std::size_t BytesOfTexts(const Json& json) {
    std::size_t bytes = json.String().size();
    for (const Json& entry : json.Entries())
        bytes += BytesOfTexts(entry);
    for (const auto& [name, member] : json.Members())
        bytes += BytesOfTexts(member);
    return bytes;
}

// Tells the entries of one list apart: by their ids or, where they have none, by everything in them.
struct Identity {
    bool AreSame(const Json& one, const Json& other) const {
        return one == other ||
               (rule && std::ranges::all_of(rule->ids, [&](auto id) { return one.At(id) == other.At(id); }));
    }
    // Whether a game has put its default in place of an id that an operator left out or gave the wrong type.
    bool IsMended(const Json& listed, const Json& sent) const {
        return rule && std::ranges::any_of(rule->ids, [&](auto id) {
                   return listed.At(id).IsString() != sent.At(id).IsString() ||
                          listed.At(id).IsNumber() != sent.At(id).IsNumber();
               });
    }
    bool IsNamed(const Json& entry) const {
        return !rule || std::ranges::none_of(rule->ids, [&](auto id) { return entry.At(id).IsNothing(); });
    }
    std::ptrdiff_t CountIn(const Json::List& list, const Json& entry) const {
        return rule ? std::ranges::count_if(list, [&](const Json& listed) { return AreSame(listed, entry); }) : 0;
    }

    const RecordRules::List* rule;
};

// Works out what an upload makes of a record. It walks the shape, not what was sent, so that made-up names and deep
// nesting cost nothing.
class Admission {
public:
    explicit Admission(const RecordRules& rules) : rules(rules) {}

    Json Value(const Shape& shape, const Json& base, const Json& sent, const std::string& path) {
        if (shape.stays || (shape.once && !base.IsNothing()))
            return base;
        if (shape.kind == Kind::Given)
            return shape.given;
        if (sent.IsNothing() || sent == base)
            return base;
        std::size_t deedsBefore = deeds;
        Json taken = Taken(shape, base, sent, path);
        Require(shape.possible || deeds == deedsBefore);
        return taken;
    }

private:
    Json Taken(const Shape& shape, const Json& base, const Json& sent, const std::string& path) {
        if (shape.kind == Kind::Object)
            return Object(shape, base, sent, path);
        if (shape.kind == Kind::List)
            return List(shape, base, sent, path);
        return shape.kind == Kind::NewList ? NewList(shape, sent, path) : Plain(shape, base, sent);
    }

    // A game writes back all members of a record as it holds them. Filling in what was missing, rounding to a float or
    // correcting what was out of range doesn't count as a deed of its player.
    Json Plain(const Shape& shape, const Json& base, const Json& sent) {
        Require(Fits(sent, shape));
        auto held = [&](const Json& value) {
            return shape.kind == Kind::Single ? AsGamesWriteIt(value.Number()) : value;
        };
        if (!Fits(base, shape))
            return held(sent);
        double step = held(sent).Number() - held(base).Number();
        if (sent.IsNumber() && step == 0)
            return base;
        Require(step <= shape.rises && -step <= shape.falls);
        deeds++;
        return held(sent);
    }

    Json Object(const Shape& shape, const Json& base, const Json& sent, const std::string& path) {
        Require(sent.IsObject());
        Json object = base.IsObject() ? base : Json(Json::Object());
        for (const Shape& member : shape.parts) {
            const Json& before = base[member.name];
            if (Json taken = Value(member, before, sent[member.name], MemberPath(path, member.name)); taken != before)
                object = object.With(member.name, std::move(taken));
        }
        return object;
    }

    Json List(const Shape& shape, const Json& base, const Json& sent, const std::string& path) {
        Require(sent.IsList());
        Identity identity{RuleFor(rules.lists, path)};
        Shape::Edits left = shape.edits;
        Json::List entries;
        entries.reserve(base.Entries().size() + left.adds);
        auto next = sent.Entries().begin(), end = sent.Entries().end();
        for (const Json& before : base.Entries()) {
            if (next != end && (identity.AreSame(before, *next) || identity.IsMended(before, *next))) {
                entries.push_back(Changed(shape, before, *next++, path, left));
            } else if (left.removes > 0) { // checked first: thousands may leave at once, and each search is long
                Use(left.removes);
            } else if (identity.CountIn(entries, before) > 0) {
                // A master's game drops duplicate members.
            } else {
                Require(next != end && left.mayGetAnotherId && left.mayGetAnotherId(before));
                Require(identity.IsNamed(*next) && identity.CountIn(sent.Entries(), *next) == 1);
                left.mayGetAnotherId = nullptr;
                entries.push_back(Changed(shape, before, *next++, path, left));
            }
        }
        for (; next != end; ++next) {
            Use(left.adds);
            Require(identity.IsNamed(*next) && identity.CountIn(entries, *next) == 0);
            entries.push_back(Made(shape, *next, path));
        }
        return Json(std::move(entries));
    }

    Json NewList(const Shape& shape, const Json& sent, const std::string& path) {
        Require(sent.IsList() && static_cast<double>(sent.Entries().size()) <= shape.most);
        Json::List entries;
        for (const Json& entry : sent.Entries())
            entries.push_back(Made(shape, entry, path));
        Json list(std::move(entries));
        Require(static_cast<double>(BytesOfTexts(list)) <= (shape.most + 1) * shared_limits::LongestLine);
        return list;
    }

    Json Made(const Shape& list, const Json& sent, const std::string& path) {
        Require(!sent.IsNothing());
        if (!list.entry)
            return Value(list.parts.front(), {}, sent, path);
        Shape entry = list.entry({}, sent);
        Require(entry.possible); // adding an entry is a deed, whatever it holds
        return Value(entry, {}, sent, path);
    }

    Json Changed(const Shape& list, const Json& before, const Json& sent, const std::string& path, Shape::Edits& left) {
        if (sent == before)
            return before;
        std::size_t deedsBefore = deeds;
        Json changed = Value(list.entry ? list.entry(before, sent) : list.parts.front(), before, sent, path);
        if (deeds > deedsBefore)
            Use(left.changes);
        return changed;
    }

    void Use(std::size_t& edits) {
        Require(edits-- > 0);
        deeds++;
    }

    const RecordRules& rules;
    std::size_t deeds = 0; // changes of values that were sound, and edits of lists
};

}

std::optional<Json> Admitted(const RecordRules& rules, const Json& base, const Json& sent, DateTime now) try {
    Json admitted = Admission(rules).Value(rules.shape(base, sent, now), base, sent, "");
    return rules.complete ? rules.complete(base, admitted) : admitted;
} catch (const Impossible&) {
    return std::nullopt;
}
