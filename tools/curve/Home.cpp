#include "Home.h"
#include "engine/Application.h"
#include "engine/Driver.h"
#include "engine/Log.h"
#include "guild/Gang.h"
#include "model/Calendar.h"
#include "model/Player.h"
#include "model/World.h"
#include "online_events/Twilight.h"
#include "server/OwnServer.h"
#include "shell/developers/DrivenGame.h"
#include "tools/late_game/LateGame.h"

namespace {

constexpr auto GuildRecord = "record VuzuZodurud2 1 ";
constexpr std::int64_t Morning = 8 * DateTime::Hour;

// Registers the account: a start without a save goes as far as the choice of a name, and leaves nothing else. Returns
// the number of errors.
int Register(OwnServer& server) {
    constexpr double arrival = 2; // seconds
    World::Set(nullptr);
    Player::current.reset();
    DrivenGame game(&server, 540, 960, "Start");
    Driver::Play(arrival);
    return Log::ErrorCount();
}

int Save(Player& role) {
    role.log->battleHH = twilight::FurtherAttacksPerSignIn;
    role.log->birthtime = role.log->signlist.front();
    role.log->exittime = ServerTime().Format(LogSetting::timeformat);
    return WriteSave() ? 0 : 1;
}

// Stores the guild on the server, where it keeps the name, icon and notice that it is shipped with.
void StoreGuild(OwnServer& server, Gang guild, const Player& role) {
    GangGroup* member = guild.Member(role.id);
    Gang shipped;
    if (!member || !FromJson(server.Command(GuildRecord), shipped))
        return;
    member->UpdateGroup(role);
    for (auto name : {&Gang::gangId, &Gang::gangNickname, &Gang::gangIcon, &Gang::gangNotice, &Gang::gangCreatTime})
        guild.*name = shipped.*name;
    server.Command(GuildRecord + ToJson(guild));
}

}

void WriteHome(const std::filesystem::path& folder, Player& role, const Gang& guild) {
    if (!std::filesystem::create_directories(folder))
        throw std::runtime_error(folder.string() + " is there already");
    OwnServer server(folder / "server");
    Application::Set("home", folder);
    Application::Set("server", server.Address());
    Application::Set("sound", "off");

    // The two steps below run in copies of this process, so the simulation that is being played goes on untouched.
    server.Command("clock stand"); // the server must register him in the very second that his claims name
    server.SetClock(CreatedAt(role, ServerTime()));
    if (InOwnProcess([&] { return Register(server); }).status != 0 ||
        InOwnProcess([&] { return Save(role); }).status != 0)
        throw std::runtime_error("no game can be left in " + folder.string());
    server.SetClock(ServerTime().Midnight() + DateTime::Day + Morning);
    StoreGuild(server, guild, role);
}
