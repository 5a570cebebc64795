#pragma once
#include "engine/Record.h"
#include <algorithm>
#include <cmath>
#include <limits>
#include <tuple>
#include <type_traits>
#include <unordered_map>
#include <utility>

// What turns a record's field list into code. Included by the .cpp files that define records, nowhere else: it
// costs compile time.

namespace record {

class Writer {
public:
    std::string text;

    void Open(char bracket) { Comma(), text += bracket, first = true; }
    void Close(char bracket) { text += bracket, first = false; }
    void Key(std::string_view name);
    void String(std::string_view value);
    void Number(std::string_view digits) { Comma(), text += digits; }
    void Number(bool value) { Number(std::string_view(value ? "true" : "false")); }
    void Number(std::int64_t value);
    void Number(float value);
    void Number(double value);
    void Null() { Number(std::string_view("null")); }

private:
    void Comma();
    bool first = true;
};

// A look at one value of a parsed text.
class Value {
public:
    explicit Value(const void* json) : json(json) {}

    bool IsNull() const;
    bool IsObject() const;
    std::size_t Size() const; // entries of an array; 0 for anything else
    Value operator[](std::size_t index) const;

    // Each leaves the target as it is when the value doesn't fit it.
    void Read(bool& target) const;
    void Read(std::int64_t& target) const;
    void Read(float& target) const;
    void Read(double& target) const;
    void Read(std::string& target) const;

    // Calls a function with each member's name and value.
    template <class Visit>
    void Members(Visit visit) const {
        EachMember(&visit, [](void* f, std::string_view name, Value value) { (*static_cast<Visit*>(f))(name, value); });
    }

private:
    void EachMember(void* context, void (*visit)(void*, std::string_view, Value)) const;
    const void* json;
};

template <class T, int N>
concept HasFieldOn = requires {
    T::FieldOn(Line<N>{}).member;
};

// Lines that a record may span, its comments included.
constexpr int LongestRecord = 400;

// The lines of the record that declare a field, in order.
template <class T>
constexpr auto FieldLines = [] {
    constexpr auto has = []<int... Offset>(std::integer_sequence<int, Offset...>) {
        return std::array<bool, LongestRecord>{HasFieldOn<T, T::FirstLine + Offset>...};
    }
    (std::make_integer_sequence<int, LongestRecord>{});
    std::array<int, std::ranges::count(has, true)> lines{};
    for (int offset = 0, found = 0; offset < LongestRecord; offset++)
        if (has[offset])
            lines[found++] = T::FirstLine + offset;
    return lines;
}();

// Calls visit.operator()<L>() for each of them.
template <class T, class Visit>
constexpr void EachField(Visit visit) {
    [&]<std::size_t... I>(std::index_sequence<I...>) {
        (visit.template operator()<FieldLines<T>[I]>(), ...);
    }
    (std::make_index_sequence<FieldLines<T>.size()>{});
}

template <class T, int L>
constexpr auto FieldOf = T::FieldOn(Line<L>{});

template <class T>
constexpr bool IsVector = false;
template <class T>
constexpr bool IsVector<std::vector<T>> = true;
template <class T>
constexpr bool IsArray = false;
template <class T, std::size_t N>
constexpr bool IsArray<std::array<T, N>> = true;
template <class T>
constexpr bool IsShared = false;
template <class T>
constexpr bool IsShared<std::shared_ptr<T>> = true;
template <class T>
constexpr bool IsLazy = false;
template <class T>
constexpr bool IsLazy<Lazy<T>> = true;

template <class T>
void WriteValue(Writer& out, const T& value) {
    if constexpr (std::is_same_v<T, std::string>)
        out.String(value);
    else if constexpr (std::is_same_v<T, bool>)
        out.Number(bool(value));
    else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>)
        out.Number(static_cast<std::int64_t>(value));
    else if constexpr (std::is_floating_point_v<T>)
        out.Number(value);
    else if constexpr (IsVector<T> || IsArray<T>) {
        out.Open('[');
        for (const auto& entry : value)
            WriteValue(out, static_cast<const typename T::value_type&>(entry));
        out.Close(']');
    } else if constexpr (IsShared<T>) {
        if (value)
            WriteValue(out, *value);
        else
            out.Null();
    } else if constexpr (IsLazy<T>)
        WriteValue(out, *value);
    else {
        out.Open('{');
        value.WriteFields(out);
        out.Close('}');
    }
}

template <class T>
void ReadValue(const Value& in, T& value) {
    if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, bool> || std::is_floating_point_v<T>)
        in.Read(value);
    else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) {
        std::int64_t number = static_cast<std::int64_t>(value);
        in.Read(number);
        if (std::is_enum_v<T> || std::in_range<std::conditional_t<std::is_enum_v<T>, int, T>>(number))
            value = static_cast<T>(number);
    } else if constexpr (IsVector<T>) {
        value.clear();
        value.resize(in.Size());
        for (std::size_t i = 0; i < value.size(); i++) {
            typename T::value_type entry{};
            ReadValue(in[i], entry);
            value[i] = std::move(entry);
        }
    } else if constexpr (IsArray<T>) {
        for (std::size_t i = 0; i < std::min(value.size(), in.Size()); i++)
            ReadValue(in[i], value[i]);
    } else if constexpr (IsShared<T>) {
        value = in.IsObject() ? std::make_shared<typename T::element_type>() : nullptr;
        if (value)
            value->ReadFields(in);
    } else if constexpr (IsLazy<T>)
        ReadValue(in, *value);
    else
        value.ReadFields(in);
}

template <class T>
void CopyValue(const T& from, T& to) {
    if constexpr (IsVector<T> || IsArray<T>) {
        if constexpr (IsVector<T>) {
            to.clear();
            to.resize(from.size());
        }
        for (std::size_t i = 0; i < from.size(); i++) {
            typename T::value_type entry{};
            CopyValue(static_cast<const typename T::value_type&>(from[i]), entry);
            to[i] = std::move(entry);
        }
    } else if constexpr (IsShared<T>)
        to = from ? std::make_shared<typename T::element_type>(DeepCopy(*from)) : nullptr;
    else if constexpr (IsLazy<T>)
        to = from;
    else if constexpr (requires { to.CopyFields(from); })
        to.CopyFields(from);
    else
        to = from;
}

template <class T>
void WriteRecord(Writer& out, const T& value) {
    if constexpr (!std::is_same_v<typename T::Base, NoBase>)
        value.T::Base::WriteFields(out);
    EachField<T>([&]<int L>() {
        constexpr auto field = FieldOf<T, L>;
        if constexpr (field.numbered) {
            int number = 0;
            for (const auto& entry : value.*field.member) {
                out.Key(field.name + std::to_string(++number));
                WriteValue(out, entry);
            }
        } else {
            out.Key(field.name);
            WriteValue(out, value.*field.member);
        }
    });
}

template <class T>
struct MemberReader {
    void (*read)(T&, const Value&, int entry);
    int entry;
};

template <class T>
const std::unordered_map<std::string, MemberReader<T>>& MemberReaders() {
    static const auto readers = [] {
        std::unordered_map<std::string, MemberReader<T>> map;
        EachField<T>([&]<int L>() {
            constexpr auto field = FieldOf<T, L>;
            if constexpr (field.numbered) {
                for (std::size_t i = 0; i < std::tuple_size_v<std::remove_cvref_t<decltype(T().*field.member)>>; i++)
                    map[field.name + std::to_string(i + 1)] = {
                        [](T& r, const Value& in, int entry) { ReadValue(in, (r.*FieldOf<T, L>.member)[entry]); },
                        static_cast<int>(i)};
            } else
                map[field.name] = {[](T& r, const Value& in, int) { ReadValue(in, r.*FieldOf<T, L>.member); }, 0};
        });
        return map;
    }();
    return readers;
}

// Takes the member when this record or one below it has a field of that name.
template <class T>
void ReadMember(T& value, const std::string& name, const Value& in) {
    const auto& readers = MemberReaders<T>();
    if (auto reader = readers.find(name); reader != readers.end())
        reader->second.read(value, in, reader->second.entry);
    else if constexpr (!std::is_same_v<typename T::Base, NoBase>)
        ReadMember<typename T::Base>(value, name, in);
}

template <class T>
void ReadRecord(T& value, const Value& in) {
    std::string key;
    in.Members([&](std::string_view name, Value member) {
        key = name;
        ReadMember(value, key, member);
    });
}

template <class T>
void CopyRecord(const T& from, T& to) {
    if constexpr (!std::is_same_v<typename T::Base, NoBase>)
        to.T::Base::CopyFields(from);
    EachField<T>([&]<int L>() { CopyValue(from.*FieldOf<T, L>.member, to.*FieldOf<T, L>.member); });
}

}

#define RECORD_CODE(Name)                                                                                              \
    void Name::WriteFields(record::Writer& out) const {                                                                \
        record::WriteRecord(out, *this);                                                                               \
    }                                                                                                                  \
    void Name::ReadFields(const record::Value& in) {                                                                   \
        record::ReadRecord(*this, in);                                                                                 \
    }                                                                                                                  \
    void Name::CopyFields(const Name& from) {                                                                          \
        record::CopyRecord(from, *this);                                                                               \
    }
