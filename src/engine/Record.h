#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Records that are saved or sent. Each names its fields once, in the order they are written:
//
//     struct LianTi {
//         RECORD(LianTi)
//         FIELD(int, lv, 0);
//         FIELD(std::string, nick, "星芒");
//     };
//
// and its .cpp holds RECORD_CODE(LianTi) from "engine/RecordCode.h". From that come ToJson, FromJson and DeepCopy.
// A record built on another one names it too: RECORD(Equipment, BaseItem). The base's members are written first.
// Members declared without FIELD are not saved. At most one field a line: a field is found by its line.

namespace record {

template <int N>
struct Line {};

template <class Owner, class Type>
struct Field {
    const char* name;
    Type Owner::*member;
    // A numbered field is an array that is written as one member an entry: p1, p2 …
    bool numbered = false;
};

class Writer;
class Value;

struct NoBase {};
template <class T = NoBase, class...>
struct First {
    using type = T;
};

}

#define RECORD(Name, ...)                                                                                              \
public:                                                                                                                \
    using Self = Name;                                                                                                 \
    using Base = record::First<__VA_ARGS__>::type;                                                                     \
    static constexpr int FirstLine = __LINE__;                                                                         \
    static void FieldOn(record::Line<0>);                                                                              \
    void WriteFields(record::Writer& out) const;                                                                       \
    void ReadFields(const record::Value& in);                                                                          \
    void CopyFields(const Name& from);

#define FIELD(Type, name, ...)                                                                                         \
    static constexpr auto FieldOn(record::Line<__LINE__>) {                                                            \
        return record::Field<Self, Type>{#name, &Self::name};                                                          \
    }                                                                                                                  \
    Type name {                                                                                                        \
        __VA_ARGS__                                                                                                    \
    }

#define NUMBERED_FIELD(Type, name)                                                                                     \
    static constexpr auto FieldOn(record::Line<__LINE__>) {                                                            \
        return record::Field<Self, Type>{#name, &Self::name, true};                                                    \
    }                                                                                                                  \
    Type name

// A sub-record that is built when it is first touched. Most records that could have one never do: a stage holds over
// a hundred monsters, and each could carry everything a player owns.
template <class T>
class Lazy {
public:
    Lazy() = default;
    Lazy(const Lazy& other) : value(other.value ? std::make_unique<T>(*other.value) : nullptr) {}
    Lazy(Lazy&&) noexcept = default;
    Lazy& operator=(const Lazy& other) {
        value = other.value ? std::make_unique<T>(*other.value) : nullptr;
        return *this;
    }
    Lazy& operator=(Lazy&&) noexcept = default;

    T& operator*() { return Get(); }
    T* operator->() { return &Get(); }
    const T& operator*() const { return Get(); }
    const T* operator->() const { return &Get(); }

private:
    T& Get() {
        if (!value)
            value = std::make_unique<T>();
        return *value;
    }
    const T& Get() const {
        static const T untouched;
        return value ? *value : untouched;
    }

    std::unique_ptr<T> value;
};

// The record as JSON: members in declaration order, '#' inside texts written \u0023, every number exact.
template <class T>
std::string ToJson(const T& record);

// Overwrites the members that the text has and leaves the others. False when the text is no JSON object; the record
// is then unchanged.
template <class T>
bool FromJson(std::string_view text, T& record);

// A new record with the saved fields of this one; what isn't saved has its defaults, and nothing is shared.
template <class T>
T DeepCopy(const T& record) {
    T copy;
    copy.CopyFields(record);
    return copy;
}

namespace record {

std::string Write(const void* record, void (*write)(const void*, Writer&));
bool Read(std::string_view text, void* record, void (*read)(void*, const Value&));

}

template <class T>
std::string ToJson(const T& value) {
    return record::Write(&value,
                         [](const void* r, record::Writer& out) { static_cast<const T*>(r)->WriteFields(out); });
}

template <class T>
bool FromJson(std::string_view text, T& value) {
    return record::Read(text, &value, [](void* r, const record::Value& in) { static_cast<T*>(r)->ReadFields(in); });
}
