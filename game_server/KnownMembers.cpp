/*
 * Checks a written value against two models at once, the shipped record and an optional Shape.
 * Require walks down the written value and takes the matching part of both models along. Where a
 * shape is known it decides the kind, otherwise the shipped value does, and the first mismatch
 * throws with the member's name.
 */
#include "game_server/KnownMembers.h"
#include <algorithm>
#include <stdexcept>

namespace {

using Kind = Shape::Kind;

std::string_view KindOf(const Json& value) {
    if (value.IsNothing())
        return "";
    if (value.IsObject())
        return "an object";
    if (value.IsList())
        return "a list";
    if (value.IsString())
        return "a text";
    return value.IsNumber() ? "a number" : "true or false";
}

std::string_view KindOf(const Shape& shape) {
    switch (shape.kind) {
    case Kind::Boolean:
        return "true or false";
    case Kind::Text:
    case Kind::Date:
        return "a text";
    case Kind::Given:
        return KindOf(shape.given);
    case Kind::Object:
        return "an object";
    case Kind::List:
    case Kind::NewList:
        return "a list";
    default:
        return "a number";
    }
}

const Shape* MemberOf(const Shape* object, std::string_view name) {
    if (!object || object->kind != Kind::Object)
        return nullptr;
    auto found = std::ranges::find(object->parts, name, &Shape::name);
    return found == object->parts.end() ? nullptr : &*found;
}

void Require(const Json& written, const Json& shipped, const Shape* shape, const std::string& name) {
    std::string_view kind = shape ? KindOf(*shape) : KindOf(shipped);
    // Without a shape, a name that the shipped record lacks ends here, even if null is written for
    // it.
    if (kind.empty())
        throw std::runtime_error("it has no " + name);
    // A written null has an empty kind, so it never passes.
    if (KindOf(written) != kind)
        throw std::runtime_error(name + " must be " + std::string(kind));
    for (const auto& [member, value] : written.Members())
        Require(value, shipped[member], MemberOf(shape, member), member);

    // Kept outside the loop because the calls below hold pointers into it.
    std::optional<Shape> entryShape;
    if (shape && written.IsList())
        entryShape = shape->entry ? shape->entry({}, {}) : shape->parts.front();
    // The first shipped entry stands for all. With neither that nor a shape, the entries aren't
    // checked.
    const Json entryShipped = shipped.Entries().empty() ? Json() : shipped.Entries().front();
    if (entryShape || !entryShipped.IsNothing())
        for (const Json& entry : written.Entries())
            Require(entry, entryShipped, entryShape ? &*entryShape : nullptr, "an entry of " + name);
}

}

void RequireKnown(const Json& written, const Json& shipped, const std::optional<Shape>& shape) {
    Require(written, shipped, shape ? &*shape : nullptr, "the record");
}
