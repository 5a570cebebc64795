/*
 * Answers a path such as "a.b[2]" with the JSON text of that part of the current role. The role is
 * written to JSON anew for each call, parsed, and walked step by step; a step that leads nowhere
 * ends the search with no value.
 */
#include "shell/RoleField.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace {

const rapidjson::Value* Member(const rapidjson::Value* json, const std::string& name) {
    if (!json->IsObject())
        return nullptr;
    auto found = json->FindMember(name.c_str());
    return found == json->MemberEnd() ? nullptr : &found->value;
}

// The number still carries its closing "]", since the path is split at "[" only. An index outside
// the array gives null, like a missing member.
const rapidjson::Value* Entry(const rapidjson::Value* json, std::string_view number) {
    int index = numbers::ParseInt(number, -1);
    bool there = json->IsArray() && index >= 0 && index < static_cast<int>(json->Size());
    return there ? &(*json)[index] : nullptr;
}

}

std::optional<std::string> RoleField(const std::string& path) {
    if (!Player::current)
        return std::nullopt;
    std::string role = ToJson(*Player::current);
    if (path.empty())
        return role;
    rapidjson::Document document;
    // Full precision keeps the numbers from changing slightly on their way through the parser.
    document.Parse<rapidjson::kParseFullPrecisionFlag>(role.c_str());
    const rapidjson::Value* json = &document;
    for (std::string_view step : Split(path, ".")) {
        // "b[2][0]" becomes "b", "2]" and "0]": first the member, then one array entry for each
        // further piece.
        auto pieces = Split(step, "[");
        json = Member(json, std::string(pieces[0]));
        for (std::size_t i = 1; json && i < pieces.size(); i++)
            json = Entry(json, pieces[i]);
        if (!json)
            return std::nullopt;
    }
    // The result is JSON again, so a text comes back in quotes.
    rapidjson::StringBuffer text;
    rapidjson::Writer<rapidjson::StringBuffer> writer(text);
    json->Accept(writer);
    return text.GetString();
}
