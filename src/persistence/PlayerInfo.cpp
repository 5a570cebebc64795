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

// Calls the action for each part of the save, and returns how many there are.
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

// A game packs either all parts of a save or none, so one packed part gives away another that has lost its mark. After
// a rescue a lost bag is saved as "", but a role never is.
bool IsDamaged(std::array<const std::string*, Parts> parts) {
    return std::ranges::any_of(parts, [](const std::string* part) { return IsPacked(*part); }) &&
           (parts[0]->empty() || !std::ranges::all_of(parts, [](const std::string* part) { return IsWhole(*part); }));
}

// Recovers the undamaged texts of a damaged file, as far as they belong to one save. The XML tags may be gone, and the
// disk may have mixed in parts of an earlier save: of two roles the longer is the later one, and a role names the
// digests of its lists.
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

// Returns a free name beside the save file, such as "data2.kept-1.xml". A name that is only another link to the save
// file counts as free.
fs::path FreeName(const std::string& reason) {
    fs::path path(PlayerInfo::filepath), free;
    std::error_code error;
    for (int number = 1; free.empty() || (fs::exists(free, error) && !fs::equivalent(free, path, error)); number++)
        free = path.parent_path() / (path.stem().string() + "." + reason + "-" + numbers::Text(number) + ".xml");
    return free;
}

// The name under which the next save keeps the old file, on disks that don't support hard links.
fs::path laterName;

// Gives the save file a second name. It also keeps its own until a save replaces it, which a full disk may prevent.
std::string KeepFileFor(const std::string& reason) {
    fs::path free = FreeName(reason);
    std::error_code error;
    fs::create_hard_link(PlayerInfo::filepath, free, error);
    if (error)
        laterName = free;
    return free.filename().string();
}

// Drops a save from before there was a file. Returns false when there is none.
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
    bool whole = file.load_file(filepath.c_str()); // otherwise it holds what was read before the fault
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
    setAsideName = KeepFileFor("unreadable");
}

void PlayerInfo::BackUpFile() {
    keptName = KeepFileFor("kept");
}

bool PlayerInfo::BackUp(const std::string& role, const std::string& equipmentList, const std::string& itemList) {
    fs::path free = FreeName("kept");
    pugi::xml_document file;
    Build(file, role, equipmentList, itemList);
    keptName = Files::Replace(free, TextOf(file)) ? free.filename().string() : "";
    return !keptName.empty();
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
