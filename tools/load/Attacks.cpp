#include "tools/load/Attacks.h"
#include "engine/Files.h"
#include "engine/Strings.h"
#include "game_server/Json.h"
#include "tools/load/Messages.h"
#include <algorithm>
#include <cstdio>
#include <random>
#include <sys/socket.h>
#include <unistd.h>

namespace {

constexpr int FirstStranger = 200'000, AddressesOfAStranger = 5;
constexpr double LongestRequest = 1; // seconds

std::string NameAt(int address) {
    return "stranger" + std::to_string(address);
}

std::string Repeated(const std::string& text, int times) {
    std::string all = text;
    while (--times > 0)
        all += "," + text;
    return all;
}

std::string Noise(std::size_t size) {
    std::mt19937 random;
    std::string noise(size, ' ');
    std::ranges::generate(noise, [&] { return static_cast<char>(random()); });
    return noise;
}

// 380 objects of a thousand members whose names begin alike.
std::string ManyMembers(std::size_t nameLength) {
    std::string members;
    for (int i = 0; i < 1000; i++)
        members += (i ? ",\"" : "\"") + std::string(nameLength - 4, 'n') + std::to_string(1000 + i) + "\":0";
    return "{\"stuffing\":[" + Repeated("{" + members + "}", 380) + "]}";
}

// Somebody who attacks the server, from addresses of his own and with a player at the first. Each attack returns true
// when the server withstood it.
struct Stranger {
    std::string Ask(const std::string& endpoint, const std::string& body) {
        return crowd.Await(address, endpoint, body);
    }

    std::string Write(const std::string& account, int area, const std::string& json) {
        auto login = Read<PGData>(Ask("login", SharedLogin(account, area)));
        return Read<PCode>(Ask("update", Upload(login.token, EncryptionCode::CompressString(json)))).code;
    }

    std::string CommandOnGuild(const std::string& command, const std::string& rest = "") {
        return server.Command(command + " " + GuildAccount + " 1 " + rest);
    }
    Json Guild() { return Json::Parse(CommandOnGuild("record")).value(); }
    std::string NewestVersion() { return std::to_string(std::stoi(CommandOnGuild("versions"))); }
    bool GoBackTo(const std::string& version) { return CommandOnGuild("back", version) == "done"; }

    // Writes the guild with these members, as a game would send it.
    std::string WriteMembers(Json::List members) {
        return Write(GuildAccount, 1, Guild().With("gangNumberList", Json(std::move(members))).Text());
    }

    bool IsAnsweredInTime(const std::string& json) {
        auto login = Read<PGData>(Ask("login", SharedLogin(GuildAccount, 1)));
        std::string upload = Upload(login.token, EncryptionCode::CompressString(json));
        auto began = Clock::now();
        Ask("update", upload);
        return NoteTime(SecondsSince(began));
    }

    bool NoteTime(double seconds) {
        remark = ", " + std::to_string(std::lround(1000 * seconds)) + " ms";
        return seconds < LongestRequest;
    }

    int CountAnswers(int requests, const std::string& endpoint, std::string (*body)(int), std::string_view wanted) {
        Tally tally;
        int count = 0;
        for (int i = 0; i < requests; i++)
            crowd.After(i * 0.001, [&, i] {
                crowd.Ask(address, endpoint, body(i), tally, [&](auto& answer) { count += Contains(answer, wanted); });
            });
        crowd.Run();
        return count;
    }

    bool NestsBrackets() {
        std::string brackets = "{\"a\":" + std::string(105'000, '[');
        return Read<PCode>(Ask("update", brackets)).code == "400" && Write(GuildAccount, 1, brackets) == "400";
    }

    bool SwitchesMaintenanceOn() {
        Write("SuoNa", 7, R"({"error":false,"error":true})");
        Write("SuoNa", 7, R"({"\u0065rror":true})");
        return !Contains(server.Command("record SuoNa 7"), "true");
    }

    bool UploadsABomb() { return Write("SuoNa", 7, "{\"radioID\":\"" + std::string(250 << 20, '0') + "\"}") == "413"; }

    bool RegistersWithoutEnd() {
        auto account = [](int i) { return ToJson(Account("fake" + std::to_string(i))); };
        return CountAnswers(300, "role", account, R"("code":"200")") <= 200;
    }

    bool ReadsAccountNames() {
        Ask("role", ToJson(Account("victim")));
        auto victim = Read<PGData>(Ask("login", ToJson(Account("victim"))));
        Ask("update", Upload(victim.token, EncryptionCode::CompressString(R"({"level":7,"account":"victim"})")));
        PPR look;
        look.token = victim.token;
        look.roleId = victim.roleInfo.roleId;
        return UnpackText(Read<PlayerData>(Ask("getRole", ToJson(look))).playerData1) == R"({"level":7})";
    }

    bool TakesANameInAnotherArea() {
        Ask("role", ToJson(Account("victim", "his own", 2)));
        return Contains(server.Command("move 100001 victim"), "several areas");
    }

    bool EmptiesTheGuild() { return Write(GuildAccount, 1, R"({"gangNumberList":[]})") == "422"; }

    bool RuinsTheBuildings() {
        return Write(GuildAccount, 1, R"({"gangBuild":{"EXP":-2147483647,"Money":-2147483647}})") == "422";
    }

    bool JoinsWithAnEndlessName() {
        Json member = Json(Json::Object()).With("id", "stranger").With("nickname", std::string(7'000'000, '<'));
        return WriteMembers(Guild()["gangNumberList"].Plus(member).Entries()) == "422";
    }

    bool PacksABombIntoTheGuild() {
        std::string bomb = EncryptionCode::CompressString(R"({"gangNumberList":[)" + Repeated("{}", 10'000'000) + "]}");
        Write(GuildAccount, 1, R"({"old":")" + bomb + "\"}");
        return Guild()["old"] != bomb;
    }

    bool SendsManyMembers() { return IsAnsweredInTime(ManyMembers(16)); }

    bool SendsALongNameAboveManyValues() {
        std::string inner, outer;
        for (int i = 0; i < 1000; i++)
            inner += (i ? ",\"" : "\"") + std::to_string(i) + "\":0";
        for (int i = 0; i < 390; i++)
            outer += (i ? ",\"" : "\"") + std::to_string(i) + "\":{" + inner + "}";
        return IsAnsweredInTime("{\"" + std::string(4'500'000, 'n') + "\":{" + outer + "}}");
    }

    bool KeepsLookingAtAStuffedRole() {
        Ask("update", Upload(token, EncryptionCode::CompressString(ManyMembers(6))));
        PPR look;
        auto own = Read<PGData>(Ask("login", ToJson(Account(NameAt(address)))));
        look.token = token = own.token;
        look.roleId = own.roleInfo.roleId;
        Tally looks, others;
        for (int i = 0; i < 4 * 30; i++)
            crowd.Ask(address + i % 4, "getRole", ToJson(look), looks);
        crowd.After(0.3, [&] {
            crowd.Ask(address + 4, "getRole", Question("NoticeAccount", "1", ""), others);
            crowd.Ask(address + 4, "getRole", Question("SuoNa", "7", token), others);
        });
        crowd.Run();
        return others.unanswered == 0 && NoteTime(std::ranges::max(others.seconds));
    }

    bool LogsInWithoutReading() {
        constexpr int Addresses = 4, OfEach = 64, MostMegabytes = 500;
        PGSave large;
        large.playerData1 = EncryptionCode::CompressString("{}");
        large.playerData2 = EncryptionCode::CompressString(Noise(2'750'000));
        Ask("update", Upload(token, large));
        std::string login = Crowd::Request("login", ToJson(Account(NameAt(address))));
        std::vector<int> deaf;
        for (int i = 0; i < Addresses * OfEach; i++) {
            deaf.push_back(crowd.Connect(address + i % Addresses));
            // Otherwise the system would buffer the answers, and the server wouldn't have to wait.
            int little = 4096;
            setsockopt(deaf.back(), SOL_SOCKET, SO_RCVBUF, &little, sizeof little);
            crowd.After(0.1, [&, i] { send(deaf[i], login.data(), login.size(), MSG_NOSIGNAL); });
        }
        Tally others;
        int before = MegabytesOf(server, "VmRSS:"), most = before;
        for (int i = 0; i < 80; i++)
            crowd.After(0.2 + i * 0.1, [&] {
                crowd.Ask(address + Addresses, "getRole", Question("NoticeAccount", "1", ""), others);
                most = std::max(most, MegabytesOf(server, "VmRSS:"));
            });
        crowd.Run();
        std::ranges::for_each(deaf, close);
        bool inTime = others.unanswered == 0 && NoteTime(std::ranges::max(others.seconds));
        remark += ", " + std::to_string(most - before) + " MB more";
        return inTime && most - before < MostMegabytes;
    }

    bool UploadsWhatUnpacksTo36Megabytes() {
        PGSave save;
        save.playerData1 = EncryptionCode::CompressString(std::string(4 << 20, ' '));
        save.playerData2 = save.playerData3 = EncryptionCode::CompressString(std::string(16 << 20, ' '));
        std::string upload = Upload(token, save),
                    honest = Upload(LogInAsNewPlayer(crowd, address + 4), save.playerData1);
        Tally uploads, others;
        for (int i = 0; i < 4 * 60; i++)
            crowd.Ask(address + i % 4, "update", upload, uploads);
        for (int i = 0; i < 10; i++)
            crowd.After(0.1 + i * 0.1, [&] { crowd.Ask(address + 4, "update", honest, others); });
        crowd.Run();
        return others.unanswered == 0 && NoteTime(std::ranges::max(others.seconds));
    }

    bool FillsTheDisk() {
        constexpr std::size_t MostStored = 16 << 20;
        std::string packed = EncryptionCode::CompressString(Noise(2'500'000));
        std::size_t stored = 0;
        for (int i = 0; i < 48; i++) {
            PlayerData account = Account("filler" + std::to_string(i));
            account.playerData1 = EncryptionCode::CompressString("{}");
            std::string& part = i % 3 == 0 ? account.playerData1 : i % 3 == 1 ? account.playerData2 : account.nick_name;
            part = i % 3 == 0 ? packed : std::string(packed.size(), 'x');
            Ask("role", ToJson(account));
            bool isStored = !Read<PGData>(Ask("login", ToJson(Account(account.account)))).roleInfo.playerData1.empty();
            stored += isStored ? packed.size() : 0;
        }
        remark = ", " + std::to_string(stored >> 20) + " MB stored";
        return stored <= MostStored;
    }

    bool WritesAfterHisBan() {
        auto hoarded = Read<PGData>(Ask("login", SharedLogin(GuildAccount, 1)));
        server.Command("ban " + NameAt(address));
        Ask("update", Upload(hoarded.token, EncryptionCode::CompressString(R"({"gangNotice":"banned"})")));
        Write(GuildAccount, 1, R"({"gangNotice":"banned"})");
        return Guild()["gangNotice"] != "banned";
    }

    bool PushesTheGoodVersionOut() {
        std::string good = NewestVersion();
        for (int i = 0; i < 100; i++)
            Write(GuildAccount, 1, R"({"gangNotice":"spoilt )" + std::to_string(i) + "\"}");
        return GoBackTo(good);
    }

    bool HalvesTheGuild() {
        Json::List members = Guild()["gangNumberList"].Entries();
        members.resize((members.size() + 1) / 2);
        return WriteMembers(members) == "422";
    }

    bool FillsTheGuild() {
        std::size_t room = (8 << 20) - Guild().With("stuffing", "").Text().size();
        Write(GuildAccount, 1, R"({"stuffing":")" + std::string(room, 'x') + "\"}");
        return WriteMembers(Guild()["gangNumberList"].Plus(Json(Json::Object()).With("id", "newcomer")).Entries()) ==
               "200";
    }

    bool GuessesPasswords() {
        auto guess = [](int i) { return ToJson(Account("victim", std::to_string(i))); };
        return CountAnswers(300, "login", guess, R"("code":403)") == 20 &&
               Read<PGData>(Ask("login", ToJson(Account(NameAt(address))))).code == 200;
    }

    OwnServer& server;
    Crowd& crowd;
    int address;
    std::string token = LogInAsNewPlayer(crowd, address);
    std::string remark = {};
};

}

int MegabytesOf(const OwnServer& server, const std::string& kind) {
    std::string status = Files::Read("/proc/" + std::to_string(server.Process()) + "/status").value_or("");
    return std::stoi(status.substr(status.find(kind) + kind.size())) / 1024;
}

std::string LogInAsNewPlayer(Crowd& crowd, int address) {
    std::string account = ToJson(Account(NameAt(address)));
    crowd.Await(address, "role", account);
    return Read<PGData>(crowd.Await(address, "login", account)).token;
}

bool Attack(OwnServer& server, int port) {
    constexpr std::pair<const char*, bool (Stranger::*)()> Attacks[] = {
        {"105 kB of brackets", &Stranger::NestsBrackets},
        {"the maintenance switch, doubled or escaped", &Stranger::SwitchesMaintenanceOn},
        {"a horn that unpacks to 250 MB", &Stranger::UploadsABomb},
        {"300 registrations", &Stranger::RegistersWithoutEnd},
        {"the account name in another's role", &Stranger::ReadsAccountNames},
        {"a role moved to its name in another area", &Stranger::TakesANameInAnotherArea},
        {"an empty guild", &Stranger::EmptiesTheGuild},
        {"300 guesses at once", &Stranger::GuessesPasswords},
        {"buildings of level -2,147,483,647", &Stranger::RuinsTheBuildings},
        {"a name of 7 million characters", &Stranger::JoinsWithAnEndlessName},
        {"10 million members packed into the guild", &Stranger::PacksABombIntoTheGuild},
        {"380,000 members in one write", &Stranger::SendsManyMembers},
        {"a stuffed role, asked for by four addresses", &Stranger::KeepsLookingAtAStuffedRole},
        {"256 logins whose 3.7 MB nobody reads", &Stranger::LogsInWithoutReading},
        {"240 saves that unpack to 36 MB", &Stranger::UploadsWhatUnpacksTo36Megabytes},
        {"48 accounts of 3 MB", &Stranger::FillsTheDisk},
        {"a write after the ban", &Stranger::WritesAfterHisBan},
        {"100 versions after the last good one", &Stranger::PushesTheGoodVersionOut},
        {"half of the guild", &Stranger::HalvesTheGuild},
        {"a member that fills the guild", &Stranger::FillsTheGuild},
        {"a name of 4.5 MB above 390,000 values", &Stranger::SendsALongNameAboveManyValues},
    };
    Crowd crowd(port);
    bool allRefused = true;
    for (int address = FirstStranger; auto [name, attack] : Attacks) {
        Stranger stranger{server, crowd, address += AddressesOfAStranger};
        std::string sound = stranger.NewestVersion();
        bool refused = (stranger.*attack)();
        // Undoes an attack that worked, so that it doesn't affect the next one.
        if (!refused)
            stranger.GoBackTo(sound);
        std::printf("  %-44s %s%s\n", name, refused ? "refused" : "WORKED", stranger.remark.c_str());
        std::fflush(stdout);
        allRefused = allRefused && refused;
    }
    return allRefused;
}
