/*
 * Turns a line typed by an operator into one call on the server's state and a one-line answer.
 * CarryOut finds the command by the first word and runs its function, which takes the remaining
 * words from Arguments in the order they were typed. Functions refuse by throwing:
 * std::invalid_argument is answered with the command's usage, other exceptions with their own
 * message. So a function should check everything before it changes anything, since "refused: "
 * tells the operator that nothing was done.
 */
#include "game_server/Commands.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include <sstream>

namespace {

constexpr auto Done = "done";

// The words after a command's name. Throws when one is missing or wrong.
class Arguments {
public:
    Arguments(ServerState& server, const std::string& line) : server(server), words(line) { words >> name; }

    template <class T>
    T Next() {
        T word{};
        if (!(words >> word))
            throw std::invalid_argument(name);
        return word;
    }

    // Takes all that is left, inner blanks included, as a time or a JSON text may have them. Empty
    // when nothing is left, which the callers take for an omitted argument.
    std::string Rest() {
        std::string text;
        std::getline(words >> std::ws, text);
        return text;
    }

    std::pair<std::string, int> NextRecord() {
        auto account = Next<std::string>();
        // A negative area in the rules means that the record isn't bound to one, and any valid
        // area will do.
        int area = Next<int>(), own = RecordRules::Of(account).area;
        if (own >= 0 && area != own) // no game reads it there
            throw std::runtime_error(account + " is in area " + std::to_string(own));
        if (!server.shared.Has(account) || !ServerState::IsArea(area))
            throw std::runtime_error("no such record");
        return {account, area};
    }

    // Accepts a role's number or an account's name, but only if it leads to a single role. For a
    // name in two areas the refusal lists the choices, such as "100001 (area 1) 100007 (area 2)",
    // so that the operator can repeat the command with a number.
    std::int64_t NextRole() {
        auto word = Next<std::string>();
        auto roles = server.accounts.RolesOf(word);
        if (roles.size() == 1)
            return roles[0].id;
        std::string problem = roles.empty() ? "no such role: " + word : word + " exists in several areas; name one of";
        for (const auto& role : roles)
            problem += " " + std::to_string(role.id) + " (area " + std::to_string(role.area) + ")";
        throw std::runtime_error(problem);
    }

    std::string name;

private:
    ServerState& server;
    std::istringstream words;
};

std::string TimeText(std::int64_t time) {
    return DateTime::InChina(time).Format("yyyy-MM-dd HH:mm:ss");
}

// Without an argument it changes nothing and just tells the time.
std::string Clock(ServerState& server, Arguments& arguments) {
    std::string time = arguments.Rest();
    if (time == "stand")
        server.clock.Stand();
    else if (!time.empty() && !server.clock.Set(time))
        throw std::runtime_error("no such time");
    return TimeText(server.clock.Now());
}

std::string Record(ServerState& server, Arguments& arguments) {
    auto [account, area] = arguments.NextRecord();
    std::string members = arguments.Rest();
    if (!members.empty())
        server.shared.Edit(account, area, members);
    return server.shared.Text(account, area);
}

std::string Versions(ServerState& server, Arguments& arguments) {
    auto [account, area] = arguments.NextRecord();
    std::string list;
    for (const auto& version : server.shared.Versions(account, area))
        list += std::to_string(version.number) + " " + TimeText(version.time) + " " + version.writer + " · ";
    // Version 0 ends the list even when no other version is kept.
    return list + "0 as shipped";
}

std::string Back(ServerState& server, Arguments& arguments) {
    auto [account, area] = arguments.NextRecord();
    if (!server.shared.GoBack(account, area, arguments.Next<std::int64_t>()))
        throw std::runtime_error("that version isn't kept");
    return Done;
}

std::string VersionIn(Arguments& arguments) {
    std::string version = arguments.Rest();
    return version.empty() ? Application::Version() : version;
}

std::string Locked(ServerState& server) {
    std::string list = server.locks.List();
    return "locked: " + (list.empty() ? "none" : list);
}

std::string Lock(ServerState& server, Arguments& arguments) {
    if (!server.locks.Lock(VersionIn(arguments)))
        throw std::runtime_error("no such version");
    return Locked(server);
}

std::string Unlock(ServerState& server, Arguments& arguments) {
    server.locks.Unlock(VersionIn(arguments));
    return Locked(server);
}

// The level in the save itself: the table has none for a save that came with its registration.
double LevelOf(const PlayerData& save) {
    // A text that can't be unpacked or parsed counts as level 0 instead of stopping the command.
    auto text = UnpackText(save.playerData1);
    auto role = text ? Json::Parse(*text) : std::nullopt;
    return role ? (*role)["level"].Number() : 0;
}

std::string Move(ServerState& server, Arguments& arguments) {
    // Declarators are initialized from left to right, so the first word is `from`. As two
    // arguments of one call, their order would be open.
    std::int64_t from = arguments.NextRole(), to = arguments.NextRole();
    PlayerData moved = server.accounts.SaveOf(from), replaced = server.accounts.SaveOf(to);
    if (moved.playerData1.empty())
        throw std::runtime_error("that role has no save");
    // An equal level passes: 30 may replace 30, but not 31.
    if (LevelOf(replaced) > LevelOf(moved))
        throw std::runtime_error("level " + numbers::Text(LevelOf(replaced)) + " of " + std::to_string(to) +
                                 " would be lost for level " + numbers::Text(LevelOf(moved)) + " of " +
                                 std::to_string(from));
    // The session ends first, so that the game which runs on the new computer can't overwrite the copy.
    server.sessions.End(to);
    server.accounts.Move(from, to);
    return Done;
}

std::string Reads(ServerState& server, Arguments& arguments) {
    std::int64_t role = arguments.NextRole();
    server.accounts.AllowReads(role, arguments.Next<int>());
    return Done;
}

std::string Ban(ServerState& server, Arguments& arguments) {
    std::int64_t role = arguments.NextRole();
    // Banning before the session ends leaves no moment in which the role has lost its session but
    // isn't banned yet.
    server.accounts.Ban(role, true);
    server.sessions.End(role);
    return Done;
}

std::string Unban(ServerState& server, Arguments& arguments) {
    server.accounts.Ban(arguments.NextRole(), false);
    return Done;
}

std::string Who(ServerState& server, Arguments& arguments) {
    auto address = arguments.Next<std::string>();
    // Joins the roles in session at the address with those whose account has it as last address.
    // The set names a role found both ways once, and sorts them.
    std::set<std::int64_t> roles = server.sessions.RolesAt(address);
    for (std::int64_t role : server.accounts.RolesAt(address))
        roles.insert(role);
    return roles.empty() ? "nobody" : Joined(roles, " ", [](std::int64_t role) { return std::to_string(role); });
}

std::string Free(ServerState& server, Arguments& arguments) {
    std::int64_t role = arguments.NextRole();
    // Dropping the save can't be undone here, so only a banned role may lose it. The ban itself
    // stays.
    if (!server.accounts.IsBanned(role))
        throw std::runtime_error("that role isn't banned");
    server.accounts.DropSave(role);
    return Done;
}

struct Command {
    std::string_view name, arguments;
    std::string (*run)(ServerState&, Arguments&);

    std::string Usage() const { return std::string(name) + " " + std::string(arguments); }
    // Whether the line has the right number of words; a command with optional ones takes any. A surplus word may be a
    // second role, which the operator would believe banned, too.
    bool Takes(const std::string& line) const {
        // "ban ROLE" has two words, so "ban 100001 100002" is refused before anything runs. A "["
        // in the usage switches this check off, so a new command with optional words needs the
        // brackets.
        return Contains(arguments, "[") || Words(line).size() == Words(Usage()).size();
    }
};

constexpr Command Commands[] = {
    {"clock", "[2026-01-05 10:00:00 | +1d | -2h | stand]", Clock},
    {"record", R"(ACCOUNT AREA [{"member":value}])", Record},
    {"versions", "ACCOUNT AREA", Versions},
    {"back", "ACCOUNT AREA VERSION", Back},
    {"lock", "[VERSION]", Lock},
    {"unlock", "[VERSION]", Unlock},
    {"move", "FROM TO", Move},
    {"reads", "ROLE COUNT", Reads},
    {"who", "ADDRESS", Who},
    {"ban", "ROLE", Ban},
    {"unban", "ROLE", Unban},
    {"free", "ROLE", Free},
};

}

std::string CarryOut(ServerState& server, const std::string& line) {
    Arguments arguments(server, line);
    std::string help;
    for (const Command& command : Commands) {
        // The help grows with each command passed, so it is complete only when no name matched,
        // which is the one case that uses it.
        help += (help.empty() ? "" : " · ") + command.Usage();
        if (command.name != arguments.name)
            continue;
        try {
            if (!command.Takes(line))
                throw std::invalid_argument(line);
            return command.run(server, arguments);
        } catch (const std::invalid_argument&) {
            // This handler has to stand before the one for std::exception, its base class, which
            // would otherwise take the error and answer without the usage.
            return "refused: " + command.Usage();
        } catch (const std::exception& error) {
            return std::string("refused: ") + error.what();
        }
    }
    // An unknown or missing name gets the same list as "help", but marked as refused.
    return arguments.name == "help" ? help : "refused: " + help;
}
