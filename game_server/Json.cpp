/*
 * Reads, writes, compares and edits immutable JSON values. When parsing, the reader sends its
 * events through Limits into a rapidjson document, and JsonText::From turns that document into a
 * Json, reusing the storage of an older value wherever the two are equal. Texts, lists and objects
 * are held by shared pointers to const data, so an edit copies one level and shares what lies
 * below it. Comparing and measuring rely on the same pointers: where two values hold the same one,
 * nothing beneath needs a visit.
 */
#include "game_server/Json.h"
#include "engine/Numbers.h"
#include "model/SharedLimits.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <rapidjson/document.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/writer.h>

namespace {

using shared_limits::MostValues;

constexpr int Deepest = 32;
constexpr unsigned MostMembers = 1000;
// A double holds whole numbers exactly up to 2^53, about 9.007e15, so below this bound the
// conversion to an integer loses nothing.
constexpr double LargestExactWhole = 9e15;

// A reference to this is what a lookup returns for a missing member, so it must outlive every
// caller and lookups can be chained.
const Json Nothing;

template <class T>
std::optional<T> NumberIn(std::string_view digits) {
    T number{};
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // The whole text has to be used up: as an integer "12" gives 12, but "1.5" stops at the point
    // and gives none, as does a number out of range.
    return error == std::errc{} && end == digits.data() + digits.size() ? std::optional(number) : std::nullopt;
}

template <class T>
std::string Digits(T number) {
    // The longest shortest form of a double, such as -1.7976931348623157e+308, takes 24
    // characters.
    char digits[32];
    return {digits, std::to_chars(digits, digits + sizeof digits, number).ptr};
}

std::string_view TextOf(const rapidjson::Value& json) {
    // The length is passed because a JSON text may contain a null character. The view points into
    // the document and ends with it.
    return {json.GetString(), json.GetStringLength()};
}

// Sits between the reader and its document: keeps the limits, and reads numbers exactly, which the reader doesn't.
class Limits : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Limits> {
public:
    explicit Limits(rapidjson::Document& document) : document(document) {}

    bool Null() { return Counted() && document.Null(); }
    bool Bool(bool truth) { return Counted() && document.Bool(truth); }
    // Tries an integer first, so that 9007199254740993 keeps its last digit, which a double would
    // lose. Fractions, exponents and integers beyond 64 bits fall through to a double. One that
    // doesn't fit there either, such as 1e400, returns false, which ends the parse.
    bool RawNumber(const char* digits, unsigned length, bool) {
        if (auto whole = NumberIn<std::int64_t>({digits, length}))
            return Counted() && document.Int64(*whole);
        auto real = NumberIn<double>({digits, length});
        return real && Counted() && document.Double(*real);
    }
    bool String(const char* text, unsigned length, bool) { return Counted() && document.String(text, length, true); }
    // A key isn't counted, since the value that follows it is.
    bool Key(const char* text, unsigned length, bool) { return document.Key(text, length, true); }
    bool StartObject() { return ++depth <= Deepest && Counted() && document.StartObject(); }
    // The reader closes only what it has opened, so depth is at least 1 here and the test serves
    // just to lower it. The number of members is known only now, at the end of the object.
    bool EndObject(unsigned count) { return depth-- && count <= MostMembers && document.EndObject(count); }
    bool StartArray() { return ++depth <= Deepest && Counted() && document.StartArray(); }
    bool EndArray(unsigned count) { return depth-- && document.EndArray(count); }

private:
    bool Counted() { return ++values <= MostValues; }

    rapidjson::Document& document;
    int depth = 0, values = 0;
};

// Counts a value with all that it contains. The count exceeds MostValues as soon as one object has too many members.
std::int64_t CountValues(const Json& json) {
    std::int64_t count = json.Members().size() > MostMembers ? MostValues + 1 : 1;
    for (const Json& entry : json.Entries())
        count += CountValues(entry);
    for (const auto& [name, member] : json.Members())
        count += CountValues(member);
    return count;
}

}

// Converts between a Json and the library that reads and writes its text.
struct JsonText {
    using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

    static Json Plain(const rapidjson::Value& read) {
        if (read.IsBool())
            return read.GetBool();
        // This has to come before IsNumber, which is true for integers too and would send them
        // through a double.
        if (read.IsInt64())
            return read.GetInt64();
        if (read.IsNumber())
            return read.GetDouble();
        return read.IsString() ? Json(std::string(TextOf(read))) : Json();
    }

    // Compares without building a Json, so unchanged parts cost no allocation. Order counts: the
    // same members in another order are not the same.
    static bool Same(const rapidjson::Value& read, const Json& json) {
        if (read.IsString())
            return json.Held<std::string>() && json.String() == TextOf(read);
        if (read.IsArray())
            return json.IsList() &&
                   std::equal(read.Begin(), read.End(), json.Entries().begin(), json.Entries().end(), Same);
        if (!read.IsObject())
            return Plain(read).value == json.value;
        return json.IsObject() && std::equal(read.MemberBegin(), read.MemberEnd(), json.Members().begin(),
                                             json.Members().end(), [](const auto& one, const auto& other) {
                                                 return TextOf(one.name) == other.first &&
                                                        Same(one.value, other.second);
                                             });
    }

    // Returns a copy of `like` itself when nothing has changed, which shares its pointer.
    // Otherwise it builds this level anew and asks the same question of each part, so after one
    // changed member only the objects on the way to it are new.
    static Json From(const rapidjson::Value& read, const Json& like) {
        if (Same(read, like))
            return like;
        if (read.IsArray()) {
            Json::List entries;
            entries.reserve(read.Size());
            // Entries are paired by place. After an insertion at the front each is compared with
            // its former neighbour, and shared only if it happens to equal that one.
            for (unsigned i = 0; i < read.Size(); i++)
                entries.push_back(From(read[i], i < like.Entries().size() ? like.Entries()[i] : Nothing));
            return Json(std::move(entries));
        }
        if (!read.IsObject())
            return Plain(read);
        Json::Object members;
        members.reserve(read.MemberCount());
        for (const auto& member : read.GetObject())
            members.emplace_back(TextOf(member.name), From(member.value, like[TextOf(member.name)]));
        return Json(std::move(members));
    }

    static void Write(const Json& json, Writer& out) {
        if (json.IsObject()) {
            out.StartObject();
            for (const auto& [name, member] : json.Members()) {
                out.Key(name.data(), static_cast<unsigned>(name.size()));
                Write(member, out);
            }
            out.EndObject();
        } else if (json.IsList()) {
            out.StartArray();
            for (const Json& entry : json.Entries())
                Write(entry, out);
            out.EndArray();
        } else if (const auto* text = json.Held<std::string>()) {
            out.String(text->data(), static_cast<unsigned>(text->size()));
        } else if (const auto* whole = std::get_if<std::int64_t>(&json.value)) {
            out.Int64(*whole);
        } else if (const auto* real = std::get_if<double>(&json.value)) {
            // These are the shortest digits that read back as the same double. They are always
            // valid JSON, because the constructor never stores an infinity or NaN.
            std::string digits = Digits(*real);
            out.RawValue(digits.data(), digits.size(), rapidjson::kNumberType);
        } else if (const auto* truth = std::get_if<bool>(&json.value)) {
            out.Bool(*truth);
        } else {
            out.Null();
        }
    }
};

// Turns 3.0 into the integer 3 and keeps 2.5 and 1e16 as doubles. NaN and the infinities fail both
// tests and leave the value nothing, which is written as null.
Json::Json(double number) {
    if (std::abs(number) < LargestExactWhole && number == std::trunc(number))
        value = numbers::ToLong(number);
    else if (std::isfinite(number))
        value = number;
}

// Goes through the float's shortest digits: 0.1 stays 0.1, while widening the float directly would
// give 0.10000000149011612.
Json Json::Single(double number) {
    return NumberIn<double>(Digits(numbers::ToFloat(number))).value_or(0);
}

std::optional<Json> Json::Parse(std::string_view text, const Json& like) {
    // The iterative flag keeps nested text from using up the call stack. Without the other flag,
    // numbers would go to the base class's handlers, which drop them, instead of to RawNumber.
    constexpr unsigned How = rapidjson::kParseIterativeFlag | rapidjson::kParseNumbersAsStringsFlag;
    auto read = [text](rapidjson::Document& document) {
        Limits limits(document);
        rapidjson::MemoryStream stream(text.data(), text.size());
        return !rapidjson::Reader().Parse<How>(stream, limits).IsError();
    };
    rapidjson::Document document;
    // Populate leaves the document null when `read` returns false, so this one test covers failed
    // parses and roots of another kind.
    if (!document.Populate(read).IsObject())
        return std::nullopt;
    return JsonText::From(document, like);
}

std::string Json::Text() const {
    rapidjson::StringBuffer text;
    JsonText::Writer out(text);
    JsonText::Write(*this, out);
    return {text.GetString(), text.GetSize()};
}

bool Json::IsWithinLimits() const {
    return CountValues(*this) <= MostValues;
}

// Integers beyond 2^53 are rounded here, so large ids should be compared as Json values and not by
// this.
double Json::Number() const {
    if (const auto* whole = std::get_if<std::int64_t>(&value))
        return static_cast<double>(*whole);
    const auto* real = std::get_if<double>(&value);
    return real ? *real : 0;
}

std::string_view Json::String() const {
    return Held<std::string>() ? *Held<std::string>() : std::string_view();
}

// The reference points into shared storage and stays valid as long as this value or a copy of it
// lives.
const Json::List& Json::Entries() const {
    static const List none;
    return IsList() ? *Held<List>() : none;
}

const Json::Object& Json::Members() const {
    static const Object none;
    return IsObject() ? *Held<Object>() : none;
}

const Json& Json::operator[](std::string_view name) const {
    for (const auto& [own, member] : Members())
        if (own == name)
            return member;
    return Nothing;
}

// Each step looks up one name, and a missing step gives nothing, in which the next finds nothing
// again. Lists can't be entered this way.
const Json& Json::At(std::string_view path) const {
    std::size_t cut = path.find('/');
    return cut == path.npos ? (*this)[path] : (*this)[path.substr(0, cut)].At(path.substr(cut + 1));
}

// An existing member keeps its place and a new one goes to the end. On a value that isn't an
// object, this starts from an empty one.
Json Json::With(std::string_view name, Json member) const {
    Object members = Members();
    auto found = std::ranges::find(members, name, &Object::value_type::first);
    // The insertion may move the vector's storage, so the iterator has to be taken anew.
    if (found == members.end())
        found = members.emplace(found, name, Json());
    if (member.IsNothing())
        members.erase(found);
    else
        found->second = std::move(member);
    return Json(std::move(members));
}

Json Json::Plus(Json entry) const {
    List entries = Entries();
    entries.push_back(std::move(entry));
    return Json(std::move(entries));
}

bool Json::operator==(const Json& other) const {
    // For texts, lists and objects this compares pointers, so shared parts are equal at once,
    // whatever their size. Only separate storage of the same kind is compared by content below.
    if (value == other.value)
        return true;
    if (value.index() != other.value.index())
        return false;
    if (IsList())
        return Entries() == other.Entries();
    if (IsObject())
        return Members() == other.Members();
    return Held<std::string>() && String() == other.String();
}

// Counts storage and not differences: equal contents that were built separately count as unshared.
// Numbers and truth values lie inside the Json and add nothing of their own. A list of two
// numbers, compared with nothing, gives 64 + 2 * sizeof(Json).
std::size_t Json::BytesNotSharedWith(const Json& other) const {
    constexpr std::size_t Allocation = 64;
    if (value == other.value || !(IsList() || IsObject() || Held<std::string>()))
        return 0;
    std::size_t bytes = Allocation + String().size();
    for (std::size_t i = 0; i < Entries().size(); i++)
        bytes +=
            sizeof(Json) + Entries()[i].BytesNotSharedWith(i < other.Entries().size() ? other.Entries()[i] : Nothing);
    for (const auto& [name, member] : Members())
        bytes += sizeof(Object::value_type) + name.size() + member.BytesNotSharedWith(other[name]);
    return bytes;
}
