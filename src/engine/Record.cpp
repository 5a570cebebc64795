#include "engine/RecordCode.h"
#include <charconv>
#include <rapidjson/document.h>

namespace record {

namespace {

const rapidjson::Value& Json(const void* json) {
    return *static_cast<const rapidjson::Value*>(json);
}

std::string_view TextOf(const rapidjson::Value& json) {
    return {json.GetString(), json.GetStringLength()};
}

// Numbers arrive as their digits, so that each is read straight into its own type and comes back exactly.
template <class T>
void ReadNumber(const void* json, T& target) {
    if (!Json(json).IsString())
        return;
    std::string_view digits = TextOf(Json(json));
    T number{};
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error == std::errc{})
        target = number;
}

template <class T>
void AppendNumber(std::string& text, T value) {
    char digits[64];
    auto [end, error] = std::to_chars(digits, digits + sizeof digits, value);
    text.append(digits, end);
}

template <class T>
T Finite(T value) {
    if (std::isfinite(value))
        return value;
    return value < 0 ? std::numeric_limits<T>::lowest() : std::numeric_limits<T>::max();
}

}

void Writer::Comma() {
    if (!first)
        text += ',';
    first = false;
}

void Writer::Key(std::string_view name) {
    Comma();
    text += '"';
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
        // Lists of records are joined and cut with '#'.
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

bool Value::IsNull() const {
    return Json(json).IsNull();
}

bool Value::IsObject() const {
    return Json(json).IsObject();
}

std::size_t Value::Size() const {
    return Json(json).IsArray() ? Json(json).Size() : 0;
}

Value Value::operator[](std::size_t index) const {
    return Value(&Json(json)[static_cast<rapidjson::SizeType>(index)]);
}

void Value::Read(bool& target) const {
    if (Json(json).IsBool())
        target = Json(json).GetBool();
}

void Value::Read(std::int64_t& target) const {
    // A peer may write a whole number as 3.0 or 1E+07.
    double number = static_cast<double>(target);
    ReadNumber(json, number);
    if (std::abs(number) < 9e15)
        target = static_cast<std::int64_t>(number);
    else
        ReadNumber(json, target);
}

void Value::Read(float& target) const {
    ReadNumber(json, target);
}

void Value::Read(double& target) const {
    ReadNumber(json, target);
}

void Value::Read(std::string& target) const {
    if (Json(json).IsString())
        target = TextOf(Json(json));
}

void Value::EachMember(void* context, void (*visit)(void*, std::string_view, Value)) const {
    if (!IsObject())
        return;
    for (const auto& member : Json(json).GetObject())
        visit(context, TextOf(member.name), Value(&member.value));
}

std::string Write(const void* record, void (*write)(const void*, Writer&)) {
    Writer out;
    out.Open('{');
    write(record, out);
    out.Close('}');
    return std::move(out.text);
}

bool Read(std::string_view text, void* record, void (*read)(void*, const Value&)) {
    rapidjson::Document document;
    // Without recursion: a text of nothing but brackets would overflow the stack.
    document.Parse<rapidjson::kParseIterativeFlag | rapidjson::kParseNumbersAsStringsFlag>(text.data(), text.size());
    if (document.HasParseError() || !document.IsObject())
        return false;
    read(record, Value(&document));
    return true;
}

}
