#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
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
};

// An array that is written as one member per entry: p1, p2 …
template <class Owner, class Array>
struct NumberedField {
    const char* name;
    Array Owner::*member;
};

// A field with a setter that keeps something else up to date, such as the field's digest.
template <class Owner, class Type>
struct Setter {
    Type Owner::*member;
    void (Owner::*set)(Type);
};

// Lines that a record may span, its comments included.
constexpr int LongestRecord = 400;

// A record's saved members: their names, where they lie and how they are written.
class Form;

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
    const record::Form& RecordForm() const;

// For a record so large that each file that makes, copies or destroys one would compile a page of code for it. With
// this, that code is compiled once, by LARGE_RECORD_CODE(Name) in place of RECORD_CODE.
#define LARGE_RECORD(Name, ...)                                                                                        \
    RECORD(Name, __VA_ARGS__)                                                                                          \
    Name();                                                                                                            \
    Name(const Name&);                                                                                                 \
    Name(Name&&) noexcept;                                                                                             \
    Name& operator=(const Name&);                                                                                      \
    Name& operator=(Name&&) noexcept;                                                                                  \
    ~Name();

// Adds a Field, a NumberedField or a Setter to the record's list.
#define RECORD_ENTRY(...)                                                                                              \
    static_assert(__LINE__ - FirstLine < record::LongestRecord, "this far down a field would not be saved");           \
    static constexpr auto FieldOn(record::Line<__LINE__>) {                                                            \
        return __VA_ARGS__;                                                                                            \
    }

#define FIELD(Type, name, ...)                                                                                         \
    RECORD_ENTRY(record::Field<Self, Type>{#name, &Self::name})                                                        \
    Type name {                                                                                                        \
        __VA_ARGS__                                                                                                    \
    }

#define NUMBERED_FIELD(Type, name)                                                                                     \
    RECORD_ENTRY(record::NumberedField<Self, Type>{#name, &Self::name})                                                \
    Type name

// A sub-record that is built when it is first touched. Most records that could have one never do: a stage may hold
// over a hundred monsters, and each could carry everything a player owns.
//
// The code that builds and destroys it is compiled once, by `template class Lazy<Name>;` beside the record's code. A
// unique_ptr here would add a twentieth of a second to the compilation of every file that includes the role.
template <class T>
class Lazy {
public:
    Lazy() = default;
    Lazy(const Lazy& other);
    Lazy(Lazy&& other) noexcept : value(std::exchange(other.value, nullptr)) {}
    Lazy& operator=(Lazy other) noexcept {
        std::swap(value, other.value);
        return *this;
    }
    ~Lazy();

    T& operator*() { return value ? *value : Build(); }
    T* operator->() { return &**this; }
    const T& operator*() const { return value ? *value : Untouched(); }
    const T* operator->() const { return &**this; }

private:
    T& Build();
    static const T& Untouched();

    T* value = nullptr;
};

namespace record {

std::string Write(const Form& form, const void* record);
bool Read(const Form& form, std::string_view text, void* record);
void Copy(const Form& form, const void* from, void* to);
void RunSetters(const Form& form, void* record);

}

// The record as JSON: members in declaration order, '#' inside texts written \u0023, every number exact.
template <class T>
std::string ToJson(const T& value) {
    const typename T::Self& self = value;
    return record::Write(self.RecordForm(), &self);
}

// Overwrites the members that the text has and leaves the others. False when the text is no JSON object; the record
// is then unchanged.
template <class T>
bool FromJson(std::string_view text, T& value) {
    typename T::Self& self = value;
    return record::Read(self.RecordForm(), text, &self);
}

// A new record with the saved fields of this one; what isn't saved has its defaults. Nothing is shared, except records
// that a Lazy one points to.
template <class T>
T DeepCopy(const T& value) {
    T copy;
    const typename T::Self& from = value;
    typename T::Self& to = copy;
    record::Copy(from.RecordForm(), &from, &to);
    return copy;
}

// Calls each setter with its field's value, in the record and in all that it holds, since FromJson bypasses the
// setters.
template <class T>
void RunSetters(T& value) {
    typename T::Self& self = value;
    record::RunSetters(self.RecordForm(), &self);
}
