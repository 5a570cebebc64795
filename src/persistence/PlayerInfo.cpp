#include "persistence/PlayerInfo.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>
#include <array>
#include <filesystem>
#include <pugixml.hpp>
#include <sstream>

namespace fs = std::filesystem;

namespace {
constexpr auto FileName = "data2.xml";
constexpr int Parts = 3;
constexpr auto PackedStart = "H4sIAAAAAAA";
constexpr auto PackedSigns = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=";

// The parts are told apart by these attributes alone: older files name and order their elements differently.
std::string* PartOf(pugi::xml_node element, std::string& role, std::string& equipmentList, std::string& itemList) {
    auto has = [&](const char* name, std::string_view value) { return element.attribute(name).value() == value; };
    if (has("Player", "1"))
        return &role;
    if (has("Equipment", "2"))
        return &equipmentList;
    if (has("Bag", "3"))
        return &itemList;
    return nullptr;
}

// Calls the action for each part of the save, and says how many there are.
template <class Action>
int ForEachPart(const pugi::xml_document& file, std::string& role, std::string& equipmentList, std::string& itemList,
                Action action) {
    int parts = 0;
    for (pugi::xml_node messages : file.child("PLAYER").children()) {
        if (messages.attribute("id").value() != std::string_view("1"))
            continue;
        for (pugi::xml_node element : messages.children()) {
            if (std::string* part = PartOf(element, role, equipmentList, itemList)) {
                action(element, *part);
                parts++;
            }
        }
    }
    return parts;
}

void Build(pugi::xml_document& file, const std::string& role, const std::string& equipmentList,
           const std::string& itemList) {
    file.reset();
    pugi::xml_node messages = file.append_child("PLAYER").append_child("messages");
    messages.append_attribute("id") = "1";
    auto add = [&](const char* name, const char* attribute, const char* value, const std::string& text) {
        pugi::xml_node element = messages.append_child(name);
        element.append_attribute(attribute) = value;
        element.text() = text.c_str();
    };
    add("contents", "Equipment", "2", equipmentList);
    add("mission", "Player", "1", role);
    add("mission", "Bag", "3", itemList);
}

std::string TextOf(const pugi::xml_document& file) {
    std::ostringstream text;
    file.save(text, "", pugi::format_raw, pugi::encoding_utf8);
    return std::move(text).str();
}

bool IsWhole(const std::string& part) {
    return part.empty() || (part.starts_with(PackedStart) && UnpackText(part));
}

// A game packs all its parts or none, so one that has lost its mark is known by the others. What damage took from the
// bag is saved as "", but a role never is.
bool IsDamaged(std::array<const std::string*, Parts> parts) {
    return std::ranges::any_of(parts, [](const std::string* part) { return IsPacked(*part); }) &&
           (parts[0]->empty() || !std::ranges::all_of(parts, [](const std::string* part) { return IsWhole(*part); }));
}

// What is whole in a damaged file, and of one save. The damage may have taken tags, and the disk may have put a piece of
// an earlier save there: of two roles the longer is the later one, and a role names the digests of its lists.
void Rescue(std::string_view file) {
    std::vector<std::string_view> texts;
    for (std::size_t at = 0; (at = file.find(PackedStart, at)) != file.npos; at += texts.back().size())
        texts.push_back(file.substr(at, file.find_first_not_of(PackedSigns, at) - at));
    std::string role;
    for (std::string_view text : texts)
        if (auto json = UnpackText(text); json && json->ends_with('}') && json->size() > role.size()) {
            role = std::move(*json);
            PlayerInfo::player = text;
        }
    for (std::string_view text : texts) {
        std::string digest = EncryptionCode::GetMD5(text) + '"';
        if (Contains(role, R"("eqi":")" + digest))
            PlayerInfo::equipment = text;
        if (Contains(role, R"("bag":")" + digest))
            PlayerInfo::bag = text;
    }
}

// "data2.kept-1.xml", beside the save file. A name that the save file itself has is free.
fs::path FreeName(const std::string& reason) {
    fs::path path(PlayerInfo::filepath), free;
    std::error_code error;
    for (int number = 1; free.empty() || (fs::exists(free, error) && !fs::equivalent(free, path, error)); number++)
        free = path.parent_path() / (path.stem().string() + "." + reason + "-" + numbers::Text(number) + ".xml");
    return free;
}

// The name that the save file takes when the next save replaces it: some disks know no second name.
fs::path laterName;

// A second name for the save file. The first stays until a save takes it, which may never happen: the disk may be full.
std::string KeepFileFor(const std::string& reason) {
    fs::path free = FreeName(reason);
    std::error_code error;
    fs::create_hard_link(PlayerInfo::filepath, free, error);
    if (error)
        laterName = free;
    return free.filename().string();
}

// A save from before there was a file; it is dropped once.
bool DropOldestSave() {
    if (Preferences::GetText("PlayerInformation").size() <= 3)
        return false;
    for (const char* key : {"PlayerInformation", "equipmentList", "itemList"})
        Preferences::SetText(key, "99");
    return true;
}
}

const std::string& PlayerInfo::GetFilepath(const std::string& filename) {
    filepath = Application::HomeFolder() + "/" + filename;
    return filepath;
}

void PlayerInfo::ReadGame(bool changePath) {
    if (changePath)
        GetFilepath(FileName);
    if (DropOldestSave())
        Reset();
    damaged = false;
    std::error_code error;
    if (!fs::exists(filepath, error))
        return;
    pugi::xml_document file;
    bool whole = file.load_file(filepath.c_str()); // otherwise it holds what stood before the fault
    Reset();
    int parts = ForEachPart(file, player, equipment, bag,
                            [](pugi::xml_node element, std::string& part) { part = element.text().get(); });
    damaged = !whole || parts < Parts || IsDamaged({&player, &equipment, &bag});
    if (damaged) {
        Reset();
        Rescue(Files::ReadWhatIsLeft(filepath));
    }
}

bool PlayerInfo::SaveGame(const std::string& role, const std::string& equipmentList, const std::string& itemList) {
    if (filepath.empty())
        GetFilepath(FileName);
    std::string texts[] = {role, equipmentList, itemList};
    pugi::xml_document file;
    bool known = !damaged && file.load_file(filepath.c_str()) &&
                 ForEachPart(file, texts[0], texts[1], texts[2],
                             [](pugi::xml_node element, std::string& part) { element.text() = part.c_str(); }) == Parts;
    if (damaged)
        SetAside();
    if (!known)
        Build(file, role, equipmentList, itemList);
    unwritten = !Files::Replace(filepath, TextOf(file), laterName);
    if (!unwritten)
        laterName.clear();
    return !unwritten;
}

void PlayerInfo::SetAside() {
    damaged = false;
    setAside = KeepFileFor("unreadable");
}

void PlayerInfo::KeepFile() {
    kept = KeepFileFor("kept");
}

bool PlayerInfo::Keep(const std::string& role, const std::string& equipmentList, const std::string& itemList) {
    fs::path free = FreeName("kept");
    pugi::xml_document file;
    Build(file, role, equipmentList, itemList);
    kept = Files::Replace(free, TextOf(file)) ? free.filename().string() : "";
    return !kept.empty();
}

void PlayerInfo::Reset() {
    player.clear();
    equipment.clear();
    bag.clear();
}

void PlayerInfo::Delete() {
    GetFilepath(FileName);
    player = equipment = bag = " ";
    Preferences::SetInt("SERVER", 0);
    SaveGame(player, equipment, bag);
}

void PlayerInfo::DeletePath() {
    std::error_code ignored;
    fs::remove(filepath, ignored);
}
