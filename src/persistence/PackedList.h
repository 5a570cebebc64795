#pragma once
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>

// A list of records as a save holds it: each one's JSON followed by '#', all of it packed. Keep one for each list.
//
// Most saves find their lists as they were. It sees that by comparing with a copy of what it packed last, so nobody
// who changes an entry has to say so.
template <std::equality_comparable T>
class PackedList {
public:
    using List = std::vector<std::shared_ptr<T>>;

    const std::string& Pack(const List& list) {
        if (!packed.empty() && Unchanged(list))
            return packed;
        std::string text;
        last.clear();
        for (const auto& entry : list) {
            text.append(ToJson(*entry)) += '#';
            last.push_back(*entry);
        }
        return packed = EncryptionCode::CompressString(text);
    }

    // Leaves out what is no record.
    static List Unpack(std::string_view packed) {
        List list;
        std::string text = UnpackText(packed).value_or("");
        for (std::string_view entry : Split(text, "#"))
            if (auto record = std::make_shared<T>(); !entry.empty() && FromJson(entry, *record))
                list.push_back(std::move(record));
        return list;
    }

private:
    bool Unchanged(const List& list) const {
        return std::equal(list.begin(), list.end(), last.begin(), last.end(),
                          [](const auto& entry, const T& copy) { return *entry == copy; });
    }

    std::vector<T> last;
    std::string packed;
};
