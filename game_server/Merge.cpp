/*
 * Merges two versions of a record that come from the same base. Merged first refuses pairs that a
 * turning point rules out. Then Merger walks all three from the root: where one side equals the
 * base the other is taken, and where both have changed, the rules for that path decide. A conflict
 * only sets `clash` and the walk goes on, so a result counts only if that is still false at the
 * end.
 */
#include "game_server/Merge.h"
#include <algorithm>
#include <unordered_map>

namespace {

bool Includes(const RecordRules::Paths& paths, std::string_view path) {
    return std::ranges::find(paths, path) != paths.end();
}

// A list's entries by their ids.
class Index {
public:
    // Keeps pointers to the entries, so the list must outlive the index.
    Index(const Json& list, const RecordRules::List& rule) {
        byId.reserve(list.Entries().size());
        for (const Json& entry : list.Entries()) {
            std::string id;
            for (std::string_view path : rule.ids) {
                const Json& part = entry.At(path);
                // The ids "a" and 5 give "a/5/". The slash keeps 1 and 23 apart from 12 and 3.
                id += (part.String().empty() ? part.Text() : std::string(part.String())) + '/';
            }
            // Entries that share an id are told apart by their places.
            auto place = byId.try_emplace(id, &entry);
            // The number added is the entry's place: a second "7/" at place 1 becomes "7/1". Each
            // version counts for itself, so duplicates are matched across versions by place.
            while (!place.second)
                place = byId.try_emplace(id += std::to_string(ids.size()), &entry);
            // An unordered_map doesn't move its keys when it grows, so the pointer stays valid.
            ids.push_back(&place.first->first);
        }
    }

    const Json& operator[](const std::string& id) const {
        static const Json nothing;
        auto found = byId.find(id);
        return found == byId.end() ? nothing : *found->second;
    }

    std::vector<const std::string*> ids; // in the list's order

private:
    std::unordered_map<std::string, const Json*> byId;
};

// Whether two versions of the value at `path` differ in the member to which `rest` leads from there. A new member that
// is empty doesn't count as a change.
bool Changed(const RecordRules& rules, const Json& before, const Json& after, std::string_view rest,
             const std::string& path = "") {
    if (before == after)
        return false;
    // Going from 5 to 0 or to nothing is a change, going from nothing to 0 isn't.
    if (rest.empty())
        return !before.IsNothing() || !(after == 0 || after == Json(Json::List()));
    // `rest` goes on inside each entry, and the path stays that of the list. Only ids in `after`
    // are visited, so a removed entry doesn't count here.
    if (const auto* list = RuleFor(rules.lists, path); list && after.IsList()) {
        Index old(before, *list), now(after, *list);
        return std::ranges::any_of(now.ids, [&](auto id) { return Changed(rules, old[*id], now[*id], rest, path); });
    }
    std::string_view name = rest.substr(0, rest.find('/'));
    // With "captain/id" this leaves "id". At the last name there is no slash to skip, hence the
    // minimum.
    rest.remove_prefix(std::min(name.size() + 1, rest.size()));
    return Changed(rules, before[name], after[name], rest, MemberPath(path, name));
}

class Merger {
public:
    explicit Merger(const RecordRules& rules) : rules(rules) {}

    Json Value(const Json& base, const Json& mine, const Json& theirs, const std::string& path) {
        if (mine == base)
            return theirs;
        if (theirs == base)
            return mine;
        if (base.IsObject() && mine.IsObject() && theirs.IsObject() && HasRulesInside(path))
            return Object(base, mine, theirs, path);
        if (const auto* list = RuleFor(rules.lists, path); list && mine.IsList() && theirs.IsList())
            return List(base, mine, theirs, *list);
        // Adds my change to their value: with base 100, mine 70 and theirs 150 the sum is 120.
        // Equal changes both count, so 10 raised to 15 on each side gives 20.
        if (const auto* sum = RuleFor(rules.sums, path))
            return Sum(theirs.Number() + (mine.Number() - base.Number()), *sum);
        clash = clash || !Includes(rules.lastWriteWins, path);
        return mine;
    }

    bool clash = false;

private:
    // Whether an object is merged member by member. Any other is one value, which only one of two games can change at a
    // time. So when two buildings are raised at once, the later game has to look at the treasury again.
    bool HasRulesInside(const std::string& path) const {
        // The slash keeps a rule for "cityWall" from matching "city". An equal path matters too,
        // since entries are merged under the path of their list.
        auto inside = [&](const auto& rule) { return rule.path == path || rule.path.starts_with(path + "/"); };
        return path.empty() || std::ranges::any_of(rules.lists, inside) || std::ranges::any_of(rules.sums, inside);
    }

    Json Object(const Json& base, const Json& mine, const Json& theirs, const std::string& path) {
        Json::Object members;
        for (const auto& [name, member] : mine.Members())
            if (Json merged = Value(base[name], member, theirs[name], MemberPath(path, name)); !merged.IsNothing())
                members.emplace_back(name, std::move(merged));
        for (const auto& [name, member] : theirs.Members())
            if (mine[name].IsNothing())
                members.emplace_back(name, member);
        RecordRules::ThreeWayMerge merge{base, mine, theirs, Json(std::move(members))};
        if (const auto* reconciliation = RuleFor(rules.reconciliations, path))
            clash = clash || !reconciliation->reconcile(merge);
        return merge.merged;
    }

    Json List(const Json& baseList, const Json& myList, const Json& theirList, const RecordRules::List& rule) {
        Index base(baseList, rule), mine(myList, rule), theirs(theirList, rule);
        std::string path(rule.path);
        Json::List entries;
        entries.reserve(theirs.ids.size() + 1);
        auto merge = [&](const std::string& id) {
            if (Json entry = Value(base[id], mine[id], theirs[id], path); !entry.IsNothing())
                entries.push_back(std::move(entry));
        };
        for (const std::string* id : theirs.ids)
            merge(*id);
        for (const std::string* id : mine.ids)
            if (theirs[*id].IsNothing())
                merge(*id);
        return Json(std::move(entries));
    }

    Json Sum(double total, const RecordRules::Sum& rule) {
        // Both sides may have spent the same stock: with base 100, mine 30 and theirs 40 the total
        // is -30, which is a clash. Too high a total is just cut to the most allowed.
        clash = clash || total < 0;
        total = std::min(total, rule.most);
        return rule.single ? Json::Single(total) : Json(total);
    }

    const RecordRules& rules;
};

bool TurningPointExcludes(const RecordRules& rules, const Json& base, const Json& turning, const Json& other) {
    return std::ranges::any_of(rules.turningPoints, [&](const RecordRules::TurningPoint& turningPoint) {
        return Changed(rules, base, turning, turningPoint.mark) &&
               std::ranges::any_of(turningPoint.excludes, [&](auto path) { return Changed(rules, base, other, path); });
    });
}

}

std::optional<Json> Merged(const RecordRules& rules, const Json& base, const Json& mine, const Json& theirs) {
    // Either side may hold the turning point, so both directions are asked.
    if (TurningPointExcludes(rules, base, mine, theirs) || TurningPointExcludes(rules, base, theirs, mine))
        return std::nullopt;
    Merger merger(rules);
    Json merged = merger.Value(base, mine, theirs, "");
    return merger.clash ? std::nullopt : std::optional(merged);
}
