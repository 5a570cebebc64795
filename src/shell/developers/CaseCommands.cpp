/*
 * Carries out the text commands by which a driven game is looked into and set up. A handler gets
 * the text after its command, and for role, bag and record ReadAssignment splits it into a name
 * and an optional value: without a value it reads, with one it changes. Changes to the role end in
 * ShowAndSave, while record and clock go to the server as text through RunOnServer. What can't be
 * done is thrown as Refused, and an empty answer means that a change was made.
 */
#include "shell/developers/CaseCommands.h"
#include "engine/Driver.h"
#include "engine/Http.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "server/OwnServer.h"
#include "shell/developers/RoleField.h"
#include <algorithm>
#include <cmath>

namespace {

using Refused = Driver::Refused;

constexpr int FirstPieceLevel = 10, LastOrdinaryLevel = 255;
constexpr int OrdinaryStars = 5;
constexpr float OrdinaryQuality = 0.83F;

// What follows a command: "NAME" asks for a value, "NAME := VALUE" sets it.
struct Assignment {
    std::string name;
    std::optional<std::string> value;
};

// Splits at the first ":=" and trims both sides, so "level := 20" gives "level" and "20". "level
// :=" gives an empty value, not a missing one, and so still counts as setting. Without the sign
// the text is returned as it stands.
Assignment ReadAssignment(std::string_view rest) {
    auto sign = rest.find(":=");
    if (sign == rest.npos)
        return {std::string(rest), std::nullopt};
    return {std::string(Trim(rest.substr(0, sign))), std::string(Trim(rest.substr(sign + 2)))};
}

Player& LiveRole() {
    if (!Player::current)
        throw Refused("there is no role yet");
    return *Player::current;
}

// The attributes are worked out first, so that the display and the save come after the change has
// taken full effect.
std::string ShowAndSave() {
    LiveRole().CalculateBaseAttribute();
    Game().UpdateTopUI(false, false);
    Game().SaveGame(false);
    return "";
}

// Changes what the game itself changes together with a field.
void UpdateDependents(Player& role, const std::string& field) {
    // At level 10 this looks up the entry for 11 and takes maxExp from that entry's `level`
    // member. Without such an entry this step leaves maxExp alone.
    if (field == "level")
        if (const LevelUp* next = LoadConfig::instance->Level(numbers::ToInt(role.level) + 1))
            role.maxExp = next->level;
    if (field == "vipscore")
        role.UpdateVIP();
    if (field == "rb")
        role.Cmax();
    if (field == "art") {
        role.InitArt();
        role.GetMainAttribute();
    }
    // Runs after a change to any field, not just those named above.
    role.CountMaxExp();
}

// The field is read even when it is to be set, so an unknown path is refused before anything
// changes.
std::string Role(const std::string& rest) {
    auto [path, json] = ReadAssignment(rest);
    Player& role = LiveRole();
    auto field = RoleField(path);
    if (!field)
        throw Refused("the role has no " + path);
    if (!json)
        return *field;
    // Compares the text itself, so "1.0" is refused although it is the same number as "1".
    if (path == "art" && !std::ranges::count(Words("-100 0 1 2 3 4 5"), *json))
        throw Refused("there is no sect " + *json);
    if (!SetRoleField(path, *json))
        throw Refused(path + " can't hold " + *json);
    // Must follow SetRoleField, because it works from the new values. The reference `role` still
    // holds, as the field was written into the same Player.
    UpdateDependents(role, path);
    return ShowAndSave();
}

std::string ListBag(const Knapsack& bag) {
    std::string lines;
    for (const auto& stack : bag.itemList)
        lines += stack->nickName + " " + numbers::Text(stack->Count()) + "\n";
    for (const auto& piece : bag.equipmentList)
        lines += piece->nickName + piece->NewName() + " Lv." + numbers::Text(piece->level) + "\n";
    return std::string(Trim(lines));
}

// Text that is no number becomes -1 and fails the range. The negated test also refuses NaN, for
// which every comparison is false. 2.5 is refused because its whole part is 2; 0 is allowed.
double StackSize(const std::string& wanted) {
    double count = numbers::Parse(wanted, -1);
    if (!(count >= 0 && count <= Knapsack::LargestStack) || count != std::trunc(count))
        throw Refused("a stack can't hold " + wanted);
    return count;
}

// Works through the first PartnerBag panel instead of the role's own bag. Names are looked up in
// the whole catalogue, so an item can be counted or set whether or not the partner holds it.
std::string BagOfPartner(std::string_view rest) {
    auto bags = Panel::All<PartnerBag>();
    if (bags.empty() || LiveRole().pc.nick.empty())
        throw Refused("there is no partner yet");
    PartnerBag& bag = *bags.front();
    if (rest.empty())
        return std::string(Trim(bag.List()));
    auto [name, wanted] = ReadAssignment(rest);
    const auto& catalogue = LoadConfig::instance->itemlist;
    auto item = std::ranges::find(catalogue, name, &Item2::nick);
    if (item == catalogue.end())
        throw Refused("the partner has no item " + name);
    if (!wanted)
        return numbers::Text(bag.Count(*item));
    bag.SetCount(*item, numbers::ToLong(StackSize(*wanted)));
    return "";
}

std::string Bag(const std::string& rest) {
    if (constexpr std::string_view Partner = "partner"; rest.starts_with(Partner))
        return BagOfPartner(Trim(std::string_view(rest).substr(Partner.size())));
    Knapsack& bag = LiveRole().bag;
    if (rest.empty())
        return ListBag(bag);
    auto [name, wanted] = ReadAssignment(rest);
    auto held = bag.FindItem(name);
    // A stack that isn't held yet is made here but joins the bag only further down, so asking for
    // a count leaves the bag as it was.
    auto stack = held ? held : GetItem(name, ByName);
    if (!stack)
        throw Refused("there is no item " + name);
    if (!wanted)
        return numbers::Text(bag.Count(name));

    double count = StackSize(*wanted);
    // Ignores the bag's own rules: a case may need a fuller bag than they allow.
    stack->SetCount(count);
    // A count of 0 takes the stack out, so no empty one stays in the list. If it was never in the
    // bag, the erasing finds nothing.
    if (count == 0)
        std::erase(bag.itemList, stack);
    else if (!held)
        bag.itemList.push_back(stack);
    return ShowAndSave();
}

std::string Wear(const std::string& rest) {
    Player& role = LiveRole();
    // 300 is lowered to 255, while 9 is refused below.
    int level = std::min(numbers::ParseInt(rest), LastOrdinaryLevel);
    if (level < FirstPieceLevel)
        throw Refused("a level from 10 on is expected, not \"" + rest + "\"");
    for (int slot = Equipment::Ring; slot <= Equipment::Boots; slot++) {
        auto piece = Equipment::CreatEquipment(slot, level, "", level, false, OrdinaryStars, OrdinaryQuality);
        if (!piece)
            throw Refused("there are no pieces of level " + rest);
        // The piece is marked as worn before it takes the slot. What was there before is replaced,
        // not put into the bag.
        piece->use = true;
        role.equipmentlist[slot] = std::move(piece);
    }
    return ShowAndSave();
}

std::string RunOnServer(OwnServer* server, const std::string& command) {
    constexpr std::string_view refusal = "refused: ";
    if (!server)
        throw Refused("the server takes such commands only where it was started");
    // Called by hand because this command doesn't go through Http. DrivenGame's hook brings the
    // server's clock up to the game's time first; it has to be set before a command gets here.
    Http::beforeRequest();
    std::string answer = server->Command(command);
    // The server reports a failure as text: "refused: no such area" becomes Refused with "no such
    // area".
    if (answer.starts_with(refusal))
        throw Refused(answer.substr(refusal.size()));
    return answer;
}

std::string Record(OwnServer* server, const std::string& rest) {
    auto [which, json] = ReadAssignment(rest);
    // A missing value isn't equal to "", so "ACCOUNT AREA" alone passes as a question, while
    // "ACCOUNT AREA :=" is refused.
    if (Words(which).size() != 2 || json == "")
        throw Refused("ACCOUNT AREA [:= JSON] is expected");
    std::string record = RunOnServer(server, "record " + which + " " + json.value_or(""));
    return json ? "" : record;
}

}

// `server` may be null: record and clock are still added, but refuse when they are used. Both keep
// the pointer, so a server has to outlive their use.
void AddCaseCommands(Driver& driver, OwnServer* server) {
    driver.Add(
        "role",
        "FIELD.FIELD[2] [:= JSON] · a saved field of the live role; sets it and works the role's values out anew",
        Role);
    driver.Add("bag",
               "[partner] [NAME [:= COUNT]] · lists the role's or the partner's bag, or counts one item in it, or "
               "changes that count",
               Bag);
    driver.Add("wear", "LEVEL · ordinary pieces of that level (10 to 255) in the eight main slots", Wear);
    driver.Add("record", "ACCOUNT AREA [:= JSON] · a shared record of the game server; stores the members given",
               [server](const std::string& rest) { return Record(server, rest); });
    driver.Add("clock", "[2026-01-05 10:00:00 | +1d] · reads the game server's clock, or sets it",
               [server](const std::string& time) { return RunOnServer(server, "clock " + time); });
}
