/*
 * Builds, at the first call of a record's RecordForm, the table by which it is saved. FieldLines
 * finds at compile time which source lines declare a field, FormOf turns each into a member with
 * an offset and a codec, and the base's members go in ahead of them. A codec is four functions on
 * untyped pointers; they lead to the templates WriteValue, ReadValue, CopyValue and RunSettersIn,
 * which choose by type and come back to RecordForm for nested records.
 */
#pragma once
#include "engine/Record.h"
#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <type_traits>
#include <unordered_map>
#include <utility>

// What turns a record's field list into code. Included by the .cpp files that define records, nowhere else: it
// costs compile time.

namespace record {

// Appends JSON to one string. Commas take care of themselves, but the caller must pair Open with
// Close and follow each Key with one value.
class Writer {
public:
    std::string text;

    // The bracket is itself an entry and may need a comma before it. Close clears `first`, so in
    // [[1],[2]] the second inner list gets its comma.
    void Open(char bracket) { Comma(), text += bracket, first = true; }
    void Close(char bracket) { text += bracket, first = false; }
    void Key(std::string_view name);
    void String(std::string_view value);
    void Number(std::string_view digits) { Comma(), text += digits; }
    // The string_view has to be spelled out: a plain literal would rather convert to bool, and
    // this function would call itself without end.
    void Number(bool value) { Number(std::string_view(value ? "true" : "false")); }
    void Number(std::int64_t value);
    void Number(float value);
    void Number(double value);
    // Spelled out here too, as a plain "null" would pick the bool overload and write true.
    void Null() { Number(std::string_view("null")); }

private:
    void Comma();
    bool first = true;
};

// A view of one value in a parsed text.
class Value {
public:
    explicit Value(const void* json) : json(json) {}

    bool IsObject() const;
    std::size_t Size() const; // entries of an array; 0 for anything else
    Value operator[](std::size_t index) const;

    // These leave the target as it is when the value doesn't fit it.
    void Read(bool& target) const;
    void Read(std::int64_t& target) const;
    void Read(float& target) const;
    void Read(double& target) const;
    void Read(std::string& target) const;

private:
    // Form::Read walks the members of an object through the raw pointer.
    friend class Form;
    // Not owned, and valid only while the parsed document lives.
    const void* json;
};

// How the values of one type are written, read and copied.
struct Codec {
    // Each pointer must lead to a value of the very type that the codec was made for, as the
    // functions cast it back unchecked.
    void (*write)(Writer& out, const void* value);
    void (*read)(const Value& in, void* value);
    void (*copy)(const void* from, void* to);
    void (*runSetters)(void* value);
};

// The members of a record are a table, rather than code for each record: the role's code alone took ten seconds to
// compile.
class Form {
public:
    // `record` is any record of its type: a member's offset is the same in all of them.
    void Add(std::string_view name, const void* record, const void* member, const Codec& codec);
    void AddSetter(std::function<void(void* record)> run) { setters.push_back(std::move(run)); }
    void AddBase(const Form& form, const void* record, const void* base);

    void Write(Writer& out, const void* record) const;
    void Read(const Value& in, void* record) const;
    void Copy(const void* from, void* to) const;
    void RunSetters(void* record) const;

private:
    struct Member {
        std::string name;
        std::ptrdiff_t offset;
        const Codec* codec;
    };
    // Together with equal_to<>, this lets Read look up a string_view without building a string.
    struct NameHash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    void Add(Member member);

    // In the order of writing, base first.
    std::vector<Member> members;
    std::vector<std::function<void(void* record)>> setters;
    // From a name to its index in members. An index stays right when the vector grows and moves
    // its entries.
    std::unordered_map<std::string, std::size_t, NameHash, std::equal_to<>> places;
};

// A line without a field has no matching FieldOn, and the one for Line<0> returns void, which has
// no member. The FieldOn functions of a derived record hide its base's, so the base's fields
// aren't found a second time.
template <class T, int N>
concept HasFieldOn = requires {
    T::FieldOn(Line<N>{}).member;
};

// The lines of the record that declare a field, in order.
template <class T>
constexpr auto FieldLines = [] {
    constexpr auto has = []<int... Offset>(std::integer_sequence<int, Offset...>) {
        return std::array<bool, LongestRecord>{HasFieldOn<T, T::FirstLine + Offset>...};
    }
    (std::make_integer_sequence<int, LongestRecord>{});
    // The count is known at compile time and sizes the array exactly.
    std::array<int, std::ranges::count(has, true)> lines{};
    for (int offset = 0, found = 0; offset < LongestRecord; offset++)
        if (has[offset])
            lines[found++] = T::FirstLine + offset;
    return lines;
}();

// These are false in general and true for the one template named. WriteValue and its companions
// choose their branch by them.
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

// Enums and integers all go out as int64. The const access to a Lazy record doesn't build it: an
// untouched one is written with its defaults.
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
        // A vector<bool> hands out proxies, not bools. The cast turns them into bool, so that the
        // right branch is chosen.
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
    else
        value.RecordForm().Write(out, &value);
}

// Texts, numbers and bools that don't fit leave the old value. Reading into a Lazy record builds
// it.
template <class T>
void ReadValue(const Value& in, T& value) {
    if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, bool> || std::is_floating_point_v<T>)
        in.Read(value);
    else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) {
        // Starts from the present value, so if Read finds no number, the assignment below changes
        // nothing.
        std::int64_t number = static_cast<std::int64_t>(value);
        in.Read(number);
        // A number outside T's range is dropped: 300 leaves a uint8_t as it was. Enums skip this
        // check, and the int in the condition is there because in_range compiles for integer types
        // only.
        if (std::is_enum_v<T> || std::in_range<std::conditional_t<std::is_enum_v<T>, int, T>>(number))
            value = static_cast<T>(number);
    } else if constexpr (IsVector<T>) {
        // Clearing first makes every entry start from its default instead of an old value.
        // Anything that isn't an array has size 0 and so empties the vector.
        value.clear();
        value.resize(in.Size());
        for (std::size_t i = 0; i < value.size(); i++) {
            // Read on the side, since an entry of a vector<bool> can't be bound to a bool
            // reference.
            typename T::value_type entry{};
            ReadValue(in[i], entry);
            value[i] = std::move(entry);
        }
    } else if constexpr (IsArray<T>) {
        // With 5 entries here and 3 in the text, the last 2 keep their values; surplus entries in
        // the text are ignored.
        for (std::size_t i = 0; i < std::min(value.size(), in.Size()); i++)
            ReadValue(in[i], value[i]);
    } else if constexpr (IsShared<T>) {
        // An object in the text always makes a new record, so others who share the old one don't
        // see it change. Null and everything else that isn't an object give an empty pointer.
        value = in.IsObject() ? std::make_shared<typename T::element_type>() : nullptr;
        if (value)
            ReadValue(in, *value);
    } else if constexpr (IsLazy<T>)
        ReadValue(in, *value);
    else
        value.RecordForm().Read(in, &value);
}

// Shared records are copied, not shared. A Lazy one uses its own copy constructor instead, and
// with it T's, which takes unsaved members along and leaves shared pointers inside shared.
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
    else if constexpr (requires { from.RecordForm(); })
        from.RecordForm().Copy(&from, &to);
    else
        to = from;
}

template <class T>
void RunSettersIn(T& value) {
    if constexpr (IsVector<T> || IsArray<T>) {
        // Numbers and bools have no setters. Skipping them also keeps the loop away from
        // vector<bool>, whose proxies auto& can't bind.
        if constexpr (std::is_class_v<typename T::value_type>)
            for (auto& entry : value)
                RunSettersIn(entry);
    } else if constexpr (IsShared<T>) {
        if (value)
            RunSettersIn(*value);
    } else if constexpr (IsLazy<T>)
        RunSettersIn(*value);
    else if constexpr (requires { value.RecordForm(); })
        value.RecordForm().RunSetters(&value);
}

// One constant for each type, alive as long as the program, so forms can keep its address.
template <class T>
constexpr Codec CodecOf = {
    [](Writer& out, const void* value) { WriteValue(out, *static_cast<const T*>(value)); },
    [](const Value& in, void* value) { ReadValue(in, *static_cast<T*>(value)); },
    [](const void* from, void* to) { CopyValue(*static_cast<const T*>(from), *static_cast<T*>(to)); },
    [](void* value) { RunSettersIn(*static_cast<T*>(value)); },
};

template <class T, class Type>
void AddField(Form& form, const T& record, Field<T, Type> field) {
    form.Add(field.name, &record, &(record.*field.member), CodecOf<Type>);
}

template <class T, class Array>
void AddField(Form& form, const T& record, NumberedField<T, Array> field) {
    // An array p of three entries becomes the members p1, p2 and p3. The entries must lie inside
    // the record, as those of a std::array do, because their offsets are used for all records of
    // the type.
    int number = 0;
    for (const auto& entry : record.*field.member)
        form.Add(field.name + std::to_string(++number), &record, &entry, CodecOf<typename Array::value_type>);
}

template <class T, class Type>
void AddField(Form& form, const T&, Setter<T, Type> setter) {
    // The setter gets the value that its own field already holds.
    form.AddSetter([setter](void* place) {
        T& record = *static_cast<T*>(place);
        (record.*setter.set)(record.*setter.member);
    });
}

// The record serves only for measuring offsets. Fields are added in the order of their lines.
template <class T, std::size_t... I>
Form FormOf(const T& record, std::index_sequence<I...>) {
    Form form;
    if constexpr (!std::is_same_v<typename T::Base, NoBase>) {
        const typename T::Base& base = record;
        // The base's form already includes that of its own base, so longer chains need nothing
        // more.
        form.AddBase(base.RecordForm(), &record, &base);
    }
    (AddField(form, record, T::FieldOn(Line<FieldLines<T>[I]> {})), ...);
    return form;
}

}

// Copies the record if there is one, so two Lazy objects never own the same one.
template <class T>
Lazy<T>::Lazy(const Lazy& other) : value(other.value ? new T(*other.value) : nullptr) {}

template <class T>
Lazy<T>::~Lazy() {
    delete value;
}

template <class T>
T& Lazy<T>::Build() {
    // Reached only while value is null, so no earlier record is lost.
    return *(value = new T());
}

template <class T>
const T& Lazy<T>::Untouched() {
    // One default record stands for all untouched ones of this type. It is const, so reading
    // through it can't alter it for the others.
    static const T untouched;
    return untouched;
}

// The form is never freed: a record may be saved after the statics of other files have ended.
#define RECORD_CODE(Name)                                                                                              \
    const record::Form& Name::RecordForm() const {                                                                     \
        static const auto& form =                                                                                      \
            *new record::Form(record::FormOf(*this, std::make_index_sequence<record::FieldLines<Name>.size()>{}));     \
        return form;                                                                                                   \
    }

// Goes with LARGE_RECORD, which only declares these six members. With RECORD_CODE alone they would
// be undefined when linking.
#define LARGE_RECORD_CODE(Name)                                                                                        \
    RECORD_CODE(Name)                                                                                                  \
    Name::Name() = default;                                                                                            \
    Name::Name(const Name&) = default;                                                                                 \
    Name::Name(Name&&) noexcept = default;                                                                             \
    Name& Name::operator=(const Name&) = default;                                                                      \
    Name& Name::operator=(Name&&) noexcept = default;                                                                  \
    Name::~Name() = default;
