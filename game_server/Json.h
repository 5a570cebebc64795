#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// A JSON value that never changes. A copy costs nothing, and a changed one shares all it can with the original: that
// is how many versions of a large record are kept and compared.
class Json {
public:
    using List = std::vector<Json>;
    using Object = std::vector<std::pair<std::string, Json>>;

    Json() = default; // nothing: null, or a member that isn't there
    Json(bool truth) : value(truth) {}
    Json(int number) : value(std::int64_t{number}) {}
    Json(std::int64_t number) : value(number) {}
    Json(double number);
    Json(std::string text) : value(std::make_shared<const std::string>(std::move(text))) {}
    Json(const char* text) : Json(std::string(text)) {}
    explicit Json(List entries) : value(std::make_shared<const List>(std::move(entries))) {}
    explicit Json(Object members) : value(std::make_shared<const Object>(std::move(members))) {}
    // The number as a game writes it back after it has held it in a float.
    static Json Single(double number);

    // Returns none when the text isn't a JSON object, or is deeper or larger than any record. Where two members have
    // the same name, only the first is found. Parts equal to those of `like` are shared with it.
    static std::optional<Json> Parse(std::string_view text, const Json& like = {});
    std::string Text() const;
    bool IsWithinLimits() const; // small enough to be parsed again

    bool IsNothing() const { return value.index() == 0; }
    bool IsNumber() const {
        return std::holds_alternative<std::int64_t>(value) || std::holds_alternative<double>(value);
    }
    bool IsString() const { return Held<std::string>() != nullptr; }
    bool IsList() const { return Held<List>() != nullptr; }
    bool IsObject() const { return Held<Object>() != nullptr; }

    // For another kind of value, these return 0, something empty, or nothing.
    double Number() const;
    std::string_view String() const;
    const List& Entries() const;
    const Object& Members() const;
    const Json& operator[](std::string_view name) const;
    const Json& At(std::string_view path) const; // "captain/id"

    // A copy with this member set. Setting it to nothing removes it.
    Json With(std::string_view name, Json member) const;
    // A copy with one more entry.
    Json Plus(Json entry) const;

    bool operator==(const Json& other) const;
    // Roughly the memory that this value doesn't share with the other.
    std::size_t BytesNotSharedWith(const Json& other) const;

private:
    friend struct JsonText;
    template <class T>
    using Shared = std::shared_ptr<const T>;
    template <class T>
    const T* Held() const {
        const Shared<T>* held = std::get_if<Shared<T>>(&value);
        return held ? held->get() : nullptr;
    }

    // A whole number below 9e15 is always held as one, so that 3, 3.0 and 3e0 are equal.
    std::variant<std::monostate, bool, std::int64_t, double, Shared<std::string>, Shared<List>, Shared<Object>> value;
};
