#pragma once
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>

// A list of records as a save holds it: each one's JSON followed by '#', all of it packed. Keep one for each list.
//
// Most saves find their lists unchanged. This class compares them with a copy of what it packed last, so code that
// changes an entry needn't report it. A long list is compressed in runs, and only those that differ are done again.
template <std::equality_comparable T>
class PackedList {
public:
    using List = std::vector<std::shared_ptr<T>>;

    const std::string& Pack(const List& list) {
        std::size_t runs = (list.size() + RunLength - 1) / RunLength;
        bool changed = packed.empty() || runs != last.size();
        last.resize(runs);
        stretches.resize(runs);
        for (std::size_t run = 0; run < runs; run++) {
            auto rest = std::span(list).subspan(run * RunLength);
            changed |= Renew(run, rest.first(std::min(rest.size(), RunLength)));
        }
        if (changed)
            packed = EncryptionCode::Join(stretches);
        return packed;
    }

    // Leaves out entries that aren't records.
    static List Unpack(std::string_view packed, std::size_t longest = EncryptionCode::LongestText) {
        List list;
        std::string text = UnpackText(packed, longest).value_or("");
        if (std::ranges::count(text, '#') > MostShortEntries + std::ssize(text) / ShortestEntry)
            return list;
        for (std::string_view entry : Split(text, "#"))
            if (auto record = std::make_shared<T>(); !entry.empty() && FromJson(entry, *record))
                list.push_back(std::move(record));
        return list;
    }

private:
    static constexpr std::size_t RunLength = 256;
    // A real entry has all its members, and so takes some hundred bytes. But "{}" is a record, too, and an attacker
    // could fill the memory with a text of millions of them.
    static constexpr std::ptrdiff_t ShortestEntry = 100, MostShortEntries = 10'000;

    // Packs a run again if its entries have changed. Returns whether they have.
    bool Renew(std::size_t run, std::span<const std::shared_ptr<T>> entries) {
        if (std::ranges::equal(entries, last[run], [](const auto& entry, const T& copy) { return *entry == copy; }))
            return false;
        std::string text;
        last[run].clear();
        for (const auto& entry : entries) {
            text.append(ToJson(*entry)) += '#';
            last[run].push_back(*entry);
        }
        stretches[run] = EncryptionCode::CompressStretch(text);
        return true;
    }

    std::vector<std::vector<T>> last;
    std::vector<EncryptionCode::Stretch> stretches;
    std::string packed;
};
