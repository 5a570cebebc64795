#include "tools/load/Attacks.h"
#include "engine/Strings.h"
#include "tools/load/Messages.h"
#include <cstdio>

namespace {

constexpr int FirstStranger = 200'000;

// Each attack says whether it failed. It has an address of its own.
struct Stranger {
    std::string Ask(const std::string& word, const std::string& body) { return crowd.Await(address, word, body); }

    std::string Write(const std::string& account, int area, const std::string& json) {
        auto login = Read<PGData>(Ask("login", SharedLogin(account, area)));
        return Read<PCode>(Ask("update", Upload(login.token, EncryptionCode::CompressString(json)))).code;
    }

    int CountAnswers(int requests, const std::string& word, std::string (*body)(int), std::string_view wanted) {
        Tally tally;
        int count = 0;
        for (int i = 0; i < requests; i++)
            crowd.After(i * 0.001, [&, i] {
                crowd.Ask(address, word, body(i), tally, [&](auto& answer) { count += Contains(answer, wanted); });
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
        return CountAnswers(200, "role", account, R"("code":"200")") <= 50;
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

    bool GuessesPasswords() {
        auto guess = [](int i) { return ToJson(Account("victim", std::to_string(i))); };
        return CountAnswers(300, "login", guess, R"("code":403)") == 20;
    }

    OwnServer& server;
    Crowd& crowd;
    int address;
};

}

bool Attack(OwnServer& server, int port) {
    constexpr std::pair<const char*, bool (Stranger::*)()> Attacks[] = {
        {"105 kB of brackets", &Stranger::NestsBrackets},
        {"the maintenance switch, doubled or escaped", &Stranger::SwitchesMaintenanceOn},
        {"a horn that unpacks to 250 MB", &Stranger::UploadsABomb},
        {"200 registrations", &Stranger::RegistersWithoutEnd},
        {"the account name in another's role", &Stranger::ReadsAccountNames},
        {"a role moved to its name in another area", &Stranger::TakesANameInAnotherArea},
        {"an empty guild", &Stranger::EmptiesTheGuild},
        {"300 guesses at once", &Stranger::GuessesPasswords},
    };
    Crowd crowd(port);
    bool allRefused = true;
    for (int address = FirstStranger; auto [name, attack] : Attacks) {
        Stranger stranger{server, crowd, address++};
        bool refused = (stranger.*attack)();
        std::printf("  %-44s %s\n", name, refused ? "refused" : "WORKED");
        allRefused = allRefused && refused;
    }
    return allRefused;
}
