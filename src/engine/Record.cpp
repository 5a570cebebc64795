/*
 * Writes records as JSON text and reads them back, by way of a Form: a table of member names,
 * offsets and codecs. Writing walks the table and lets each codec append to one Writer. Reading
 * parses the whole text first, then looks up each name it finds in the table and hands the value
 * to that member's codec. The codecs come back here for single texts, numbers and bools, through
 * Writer and Value.
 */
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include <charconv>
#include <optional>
#include <rapidjson/document.h>

namespace record {

namespace {

// Value holds its JSON as a void pointer, so that RecordCode.h needs no rapidjson header. The cast
// back is made here.
const rapidjson::Value& Json(const void* json) {
    return *static_cast<const rapidjson::Value*>(json);
}

std::string_view TextOf(const rapidjson::Value& json) {
    return {json.GetString(), json.GetStringLength()};
}

std::ptrdiff_t Distance(const void* from, const void* to) {
    return static_cast<const char*>(to) - static_cast<const char*>(from);
}

// Reads a number. It arrives as its digits, so that it is read straight into its own type and comes back exactly. But
// texts arrive in the same way, and one that says "nan" or "inf" would spoil every sum that it enters.
template <class T>
std::optional<T> NumberIn(const void* json) {
    if (!Json(json).IsString())
        return std::nullopt;
    // The whole text must be the number: for an integer, "3.0" stops at the point and gives
    // nothing. A number too large for T gives nothing either.
    std::string_view digits = TextOf(Json(json));
    T number{};
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    bool isNumber = error == std::errc{} && end == digits.data() + digits.size() && std::isfinite(number);
    return isNumber ? std::optional(number) : std::nullopt;
}

template <class T>
void AppendNumber(std::string& text, T value) {
    // Room for the longest results, about 20 characters for an int64 and 24 for a double. Without
    // a precision, to_chars writes the shortest form that reads back as the same value.
    char digits[64];
    auto [end, error] = std::to_chars(digits, digits + sizeof digits, value);
    text.append(digits, end);
}

template <class T>
T Finite(T value) {
    if (std::isfinite(value))
        return value;
    // JSON has no infinity or NaN. NaN fails the comparison and so becomes the largest value, like
    // plus infinity.
    return value < 0 ? std::numeric_limits<T>::lowest() : std::numeric_limits<T>::max();
}

}

// Called before each key and each value. Open and Key set `first`, so what follows a bracket or a
// colon gets no comma.
void Writer::Comma() {
    if (!first)
        text += ',';
    first = false;
}

void Writer::Key(std::string_view name) {
    Comma();
    text += '"';
    // Not escaped: the field macros make names from C++ identifiers.
    text += name;
    text += "\":";
    first = true;
}

void Writer::String(std::string_view value) {
    static constexpr char hex[] = "0123456789abcdef";
    Comma();
    text += '"';
    for (char c : value) {
        if (c == '"' || c == '\\')
            text += '\\', text += c;
        else if (c == '\n')
            text += "\\n";
        // Lists of records are joined and split at '#'.
        else if (static_cast<unsigned char>(c) < 0x20 || c == '#')
            text += "\\u00", text += hex[c >> 4], text += hex[c & 15];
        else
            text += c;
    }
    text += '"';
}

void Writer::Number(std::int64_t value) {
    Comma();
    AppendNumber(text, value);
}

void Writer::Number(float value) {
    Comma();
    AppendNumber(text, Finite(value));
}

void Writer::Number(double value) {
    Comma();
    AppendNumber(text, Finite(value));
}

bool Value::IsObject() const {
    return Json(json).IsObject();
}

std::size_t Value::Size() const {
    return Json(json).IsArray() ? Json(json).Size() : 0;
}

Value Value::operator[](std::size_t index) const {
    // The index must be below Size().
    return Value(&Json(json)[static_cast<rapidjson::SizeType>(index)]);
}

void Value::Read(bool& target) const {
    if (Json(json).IsBool())
        target = Json(json).GetBool();
}

void Value::Read(std::int64_t& target) const {
    // A peer may write a whole number as 3.0 or 1E+07.
    if (auto whole = NumberIn<std::int64_t>(json))
        target = *whole;
    else if (auto real = NumberIn<double>(json))
        target = numbers::ToLong(*real);
}

void Value::Read(float& target) const {
    target = NumberIn<float>(json).value_or(target);
}

void Value::Read(double& target) const {
    target = NumberIn<double>(json).value_or(target);
}

// The parser delivers numbers as strings, so a bare 12 is accepted here and becomes "12".
void Value::Read(std::string& target) const {
    if (Json(json).IsString())
        target = TextOf(Json(json));
}

// Only the codec's address is kept, so the codec must outlive the form.
void Form::Add(std::string_view name, const void* record, const void* member, const Codec& codec) {
    Add({std::string(name), Distance(record, member), &codec});
}

void Form::AddBase(const Form& form, const void* record, const void* base) {
    // With the base 16 bytes into the record, a member at offset 8 of the base lies at 24. Setters
    // expect the base itself, so their pointer is moved by the same amount.
    std::ptrdiff_t start = Distance(record, base);
    for (const auto& [name, offset, codec] : form.members)
        Add({name, start + offset, codec});
    for (const auto& run : form.setters)
        AddSetter([run, start](void* whole) { run(static_cast<char*>(whole) + start); });
}

void Form::Add(Member member) {
    // Comes before the push, as the size is then the new member's index and the name hasn't been
    // moved away. For a repeated name the later member is the one that Read finds.
    places[member.name] = members.size();
    members.push_back(std::move(member));
}

void Form::Write(Writer& out, const void* record) const {
    out.Open('{');
    for (const auto& [name, offset, codec] : members) {
        out.Key(name);
        codec->write(out, static_cast<const char*>(record) + offset);
    }
    out.Close('}');
}

void Form::Read(const Value& in, void* record) const {
    if (!in.IsObject())
        return;
    // Goes by the text's members: unknown names are skipped, members that the text lacks keep
    // their values, and a name given twice is read twice, in order.
    for (const auto& given : Json(in.json).GetObject())
        if (auto place = places.find(TextOf(given.name)); place != places.end()) {
            const Member& member = members[place->second];
            member.codec->read(Value(&given.value), static_cast<char*>(record) + member.offset);
        }
}

void Form::Copy(const void* from, void* to) const {
    for (const Member& member : members)
        member.codec->copy(static_cast<const char*>(from) + member.offset, static_cast<char*>(to) + member.offset);
}

void Form::RunSetters(void* record) const {
    // The record's own setters run first, those of its base included, then those inside its
    // members.
    for (const auto& run : setters)
        run(record);
    for (const Member& member : members)
        member.codec->runSetters(static_cast<char*>(record) + member.offset);
}

void RunSetters(const Form& form, void* record) {
    form.RunSetters(record);
}

std::string Write(const Form& form, const void* record) {
    Writer out;
    form.Write(out, record);
    return std::move(out.text);
}

void Copy(const Form& form, const void* from, void* to) {
    form.Copy(from, to);
}

bool Read(const Form& form, std::string_view text, void* record) {
    // Values and the views from TextOf point into this document, so it has to live until the form
    // has been read.
    rapidjson::Document document;
    // Without recursion: a text of nothing but brackets would overflow the stack.
    document.Parse<rapidjson::kParseIterativeFlag | rapidjson::kParseNumbersAsStringsFlag>(text.data(), text.size());
    // Checked before any member is touched, which leaves the record unchanged on failure.
    if (document.HasParseError() || !document.IsObject())
        return false;
    form.Read(Value(&document), record);
    return true;
}

}
