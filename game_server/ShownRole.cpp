#include "game_server/ShownRole.h"
#include "model/SharedLimits.h"
#include <algorithm>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>
#include <rapidjson/writer.h>

namespace {

constexpr std::size_t Longest = 1 << 20; // a role played for half a year has 150 kB
constexpr int Deepest = 32;
// The members that other players don't get. An account's name is what a player shows to have his role moved; in older
// saves the role's log and its partner repeat it.
constexpr std::string_view Secrets[] = {"account", "ip", "password", "passwor"};

// Writes what the reader reads. A member's name waits until its value is known to be shown.
class Filter : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Filter> {
public:
    bool Null() { return Begin() && out.Null(); }
    bool Bool(bool truth) { return Begin() && out.Bool(truth); }
    bool RawNumber(const char* digits, unsigned length, bool) {
        return Begin() && out.RawValue(digits, length, rapidjson::kNumberType);
    }
    bool String(const char* text, unsigned length, bool) {
        bool isSecret = name && std::ranges::find(Secrets, *name) != std::end(Secrets);
        if (!isSecret && length <= shared_limits::LongestLine)
            return Begin() && out.String(text, length);
        name.reset();
        return true;
    }
    bool Key(const char* text, unsigned length, bool) {
        name.emplace(text, length);
        return length <= shared_limits::LongestName;
    }
    bool StartObject() { return ++depth <= Deepest && Begin() && out.StartObject(); }
    bool EndObject(unsigned) { return depth-- && out.EndObject(); }
    bool StartArray() { return ++depth <= Deepest && Begin() && out.StartArray(); }
    bool EndArray(unsigned) { return depth-- && out.EndArray(); }

    std::string_view Shown() const { return {shown.GetString(), shown.GetSize()}; }

private:
    bool Begin() {
        if (name)
            out.Key(name->data(), static_cast<unsigned>(name->size()));
        name.reset();
        return shown.GetSize() <= Longest;
    }

    rapidjson::StringBuffer shown;
    rapidjson::Writer<rapidjson::StringBuffer> out{shown};
    std::optional<std::string> name;
    int depth = 0;
};

}

std::optional<std::string> ShownRole(std::string_view json) {
    constexpr unsigned How = rapidjson::kParseIterativeFlag | rapidjson::kParseNumbersAsStringsFlag;
    Filter filter;
    rapidjson::MemoryStream stream(json.data(), json.size());
    if (rapidjson::Reader().Parse<How>(stream, filter).IsError() || !filter.Shown().starts_with('{'))
        return std::nullopt;
    return std::string(filter.Shown());
}
