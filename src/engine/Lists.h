#pragma once
#include <algorithm>
#include <functional>

// Whether a list has a value or, with a key such as `&Member::id`, an entry that has the value there.

template <class List, class Value, class Key = std::identity>
bool Has(const List& list, const Value& value, Key key = {}) {
    return std::ranges::find(list, value, key) != std::ranges::end(list);
}

// Returns the first entry that has the value at the key, or null.
template <class List, class Value, class Key>
auto* FindIn(List& list, const Value& value, Key key) {
    auto found = std::ranges::find(list, value, key);
    return found == std::ranges::end(list) ? nullptr : &*found;
}

// Returns the first entry that has the value at the key. If there is none, adds one at the end, blank but for its key.
template <class List, class Value, class Key>
auto& FindOrAdd(List& list, const Value& value, Key key) {
    if (auto* found = FindIn(list, value, key))
        return *found;
    auto& added = list.emplace_back();
    std::invoke(key, added) = value;
    return added;
}
