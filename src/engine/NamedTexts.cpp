/*
 * Keeps named texts in memory and mirrors them to one JSON file. The constructor fills the map
 * from that file, lookups use the map alone, and a change rewrites the whole file through Write.
 * Since Write puts out strings only, a number or switch in the file becomes a string with the
 * first rewrite.
 */
#include "engine/NamedTexts.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include <rapidjson/document.h>
#include <rapidjson/prettywriter.h>

namespace {

std::string TextOf(const rapidjson::Value& value) {
    if (value.IsString())
        return {value.GetString(), value.GetStringLength()};
    // Anything but a string is turned back into JSON: 5 gives "5" and true gives "true".
    rapidjson::StringBuffer text;
    rapidjson::Writer<rapidjson::StringBuffer> writer(text);
    value.Accept(writer);
    return text.GetString();
}

}

NamedTexts::NamedTexts(std::filesystem::path path) : file(std::move(path)) {
    auto contents = Files::Read(file);
    if (!contents)
        return;
    rapidjson::Document json;
    json.Parse(contents->data(), contents->size());
    // A failed parse leaves the document null, so this catches broken JSON as well as an array or
    // a bare value.
    if (!json.IsObject()) {
        Log::Error(file.string() + " is not a list of settings");
        return;
    }
    for (const auto& member : json.GetObject())
        texts[TextOf(member.name)] = TextOf(member.value);
}

NamedTexts& NamedTexts::Follow(const std::filesystem::path& wanted) {
    // With the same path, the texts in memory stay and the file isn't read again.
    if (file == wanted)
        return *this;
    Files::MakePrivate(wanted);
    return *this = NamedTexts(wanted);
}

const std::string* NamedTexts::Find(std::string_view name) const {
    auto found = texts.find(name);
    return found == texts.end() ? nullptr : &found->second;
}

void NamedTexts::Set(std::string_view name, std::string_view value) {
    // An unchanged value costs no write.
    if (const std::string* known = Find(name); known && *known == value)
        return;
    texts.insert_or_assign(std::string(name), value);
    Write();
}

void NamedTexts::Delete(std::string_view name) {
    auto found = texts.find(name);
    if (found == texts.end())
        return;
    texts.erase(found);
    Write();
}

void NamedTexts::Clear() {
    texts.clear();
    Write();
}

void NamedTexts::Write() const {
    rapidjson::StringBuffer text;
    rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(text);
    writer.StartObject();
    for (const auto& [name, value] : texts) {
        writer.Key(name.data(), static_cast<rapidjson::SizeType>(name.size()));
        writer.String(value.data(), static_cast<rapidjson::SizeType>(value.size()));
    }
    writer.EndObject();
    Files::ReplacePrivate(file, text.GetString());
}
