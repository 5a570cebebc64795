/*
 * Loads a flat JSON object into a sorted map of texts and keeps file and map in step. Reading
 * turns each member's value into a text; Set, Delete and Clear change the map first and then have
 * Write put out the whole map, not just the change. Calls that change nothing in Set and Delete
 * skip the write.
 */
#include "engine/KeyValueFile.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include <algorithm>
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <rapidjson/prettywriter.h>
#include <stdexcept>

namespace {

// A string is taken without its quotes, by length, so a null character inside doesn't cut it.
// Other values become their JSON: true gives "true", a list gives "[1,2]".
std::string TextOf(const rapidjson::Value& value) {
    if (value.IsString())
        return {value.GetString(), value.GetStringLength()};
    rapidjson::StringBuffer text;
    rapidjson::Writer<rapidjson::StringBuffer> writer(text);
    value.Accept(writer);
    return text.GetString();
}

// "line 4: Missing a comma or } after an object member."
std::string FaultOf(const rapidjson::Document& json, std::string_view contents) {
    auto lines = std::ranges::count(contents.substr(0, json.GetErrorOffset()), '\n') + 1;
    return "line " + numbers::Text(lines) + ": " + rapidjson::GetParseError_En(json.GetParseError());
}

}

KeyValueFile::Map KeyValueFile::Read(const std::filesystem::path& file) {
    auto contents = Files::Read(file);
    if (!contents)
        return {};
    rapidjson::Document json;
    json.Parse(contents->data(), contents->size());
    // After a parse error the document's root is null, so this one test catches both broken JSON
    // and valid JSON of another kind, such as a list. An existing but empty file throws, too.
    if (!json.IsObject())
        throw std::runtime_error(file.string() + " is not a list of settings" +
                                 (json.HasParseError() ? "; " + FaultOf(json, *contents) : ""));
    Map texts;
    for (const auto& member : json.GetObject())
        texts[TextOf(member.name)] = TextOf(member.value);
    return texts;
}

KeyValueFile::KeyValueFile(std::filesystem::path path) : file(std::move(path)) {
    try {
        texts = Read(file);
    } catch (const std::runtime_error& error) {
        Log::Error(error.what());
    }
}

KeyValueFile& KeyValueFile::SwitchTo(const std::filesystem::path& wanted) {
    if (file == wanted)
        return *this;
    Files::MakePrivate(wanted);
    return *this = KeyValueFile(wanted);
}

// The pointer leads into the map: it is valid until that entry is deleted, or the map is cleared
// or replaced by SwitchTo.
const std::string* KeyValueFile::Find(std::string_view name) const {
    auto found = texts.find(name);
    return found == texts.end() ? nullptr : &found->second;
}

void KeyValueFile::Set(std::string_view name, std::string_view value) {
    if (const std::string* known = Find(name); known && *known == value)
        return;
    texts.insert_or_assign(std::string(name), value);
    Write();
}

void KeyValueFile::Delete(std::string_view name) {
    auto found = texts.find(name);
    if (found == texts.end())
        return;
    texts.erase(found);
    Write();
}

void KeyValueFile::Clear() {
    texts.clear();
    Write();
}

void KeyValueFile::Write() const {
    rapidjson::StringBuffer text;
    rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(text);
    writer.StartObject();
    for (const auto& [name, value] : texts) {
        writer.Key(name.data(), static_cast<rapidjson::SizeType>(name.size()));
        // Values are written as strings, so a 5 that was read comes back as "5"; TextOf gives the
        // same text for both.
        writer.String(value.data(), static_cast<rapidjson::SizeType>(value.size()));
    }
    writer.EndObject();
    Files::ReplacePrivate(file, text.GetString());
}
