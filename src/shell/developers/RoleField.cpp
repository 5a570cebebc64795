/*
 * Reads and sets the live role's fields by way of its JSON form. Find walks a path through the
 * parsed text, for reading as for setting. A change is first tried on a copy of the role and
 * compared by Holds, and reaches the live role only if the copy kept it.
 */
#include "shell/developers/RoleField.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include <algorithm>
#include <cmath>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace {

using Json = rapidjson::Value;

rapidjson::Document Parsed(const std::string& text) {
    rapidjson::Document document;
    document.Parse<rapidjson::kParseFullPrecisionFlag>(text.c_str());
    return document;
}

std::string Written(const Json& json) {
    rapidjson::StringBuffer text;
    rapidjson::Writer<rapidjson::StringBuffer> writer(text);
    json.Accept(writer);
    return text.GetString();
}

Json* Member(Json* json, const std::string& name) {
    if (!json || !json->IsObject())
        return nullptr;
    auto found = json->FindMember(name.c_str());
    return found == json->MemberEnd() ? nullptr : &found->value;
}

// Gets "2]" for the step "[2]" and cuts it at the bracket. Text that is no number becomes -1,
// which like an index past the end gives null.
Json* Entry(Json* json, std::string_view number) {
    int index = numbers::ParseInt(number.substr(0, number.find(']')), -1);
    bool there = json && json->IsArray() && index >= 0 && index < static_cast<int>(json->Size());
    return there ? &(*json)[index] : nullptr;
}

// "mo.skillList[2]" goes to the member "mo", its member "skillList" and then entry 2. Once a step
// finds nothing, null is handed through the remaining ones.
Json* Find(Json& role, const std::string& path) {
    Json* json = &role;
    if (path.empty())
        return json;
    for (std::string_view step : Split(path, ".")) {
        auto pieces = Split(step, "[");
        json = Member(json, std::string(pieces[0]));
        for (std::size_t i = 1; i < pieces.size(); i++)
            json = Entry(json, pieces[i]);
    }
    return json;
}

// Whether a field holds all the wanted values. Reading JSON into a role silently skips what doesn't fit.
bool Holds(Json* field, const Json& wanted) {
    constexpr double floatPrecision = 1e-6;
    if (!field)
        return false;
    // A role may keep a number as a float: 0.1 comes back as about 0.1000000015, well within the
    // 0.0000001 allowed here. A wanted 0 must match exactly.
    if (wanted.IsNumber() && field->IsNumber())
        return std::abs(field->GetDouble() - wanted.GetDouble()) <= floatPrecision * std::abs(wanted.GetDouble());
    // Only the wanted members are compared; the field may have others.
    if (wanted.IsObject() && field->IsObject())
        return std::all_of(wanted.MemberBegin(), wanted.MemberEnd(), [&](const auto& member) {
            return Holds(Member(field, member.name.GetString()), member.value);
        });
    if (!wanted.IsArray() || !field->IsArray())
        return *field == wanted;
    for (rapidjson::SizeType i = 0; i < wanted.Size(); i++)
        if (i >= field->Size() || !Holds(&(*field)[i], wanted[i]))
            return false;
    return true;
}

}

std::optional<std::string> RoleField(const std::string& path) {
    if (!Player::current)
        return std::nullopt;
    auto role = Parsed(ToJson(*Player::current));
    Json* field = Find(role, path);
    return field ? std::optional(Written(*field)) : std::nullopt;
}

bool SetRoleField(const std::string& path, const std::string& json) {
    auto wanted = Parsed(json);
    if (!Player::current || path.empty() || wanted.HasParseError())
        return false;
    // Only the member that the path begins with is read anew: panels hold on to pieces and skills of the others.
    auto change = Parsed(ToJson(*Player::current));
    std::string first = path.substr(0, path.find_first_of(".["));
    // For "mo.skillList[2]" all but "mo" is erased. EraseMember returns the iterator to go on
    // from, so the loop doesn't step forward after it.
    for (auto member = change.MemberBegin(); member != change.MemberEnd();)
        member = member->name.GetString() == first ? member + 1 : change.EraseMember(member);
    Json* field = Find(change, path);
    if (!field)
        return false;
    // The copy has to use the allocator of `change`, the document that it becomes part of.
    field->CopyFrom(wanted, change.GetAllocator());

    // FromJson gives no sign of what it skipped, so the copy is written out again and searched for
    // the wanted value.
    Player trial = DeepCopy(*Player::current);
    FromJson(Written(change), trial);
    auto outcome = Parsed(ToJson(trial));
    if (!Holds(Find(outcome, path), wanted))
        return false;
    FromJson(Written(change), *Player::current);
    RunSetters(*Player::current);
    return true;
}
