// Starts a game server and lets a crowd of games loose on it, on this machine only.
//
//     load [PLAYERS]     10,000 when left out. Takes a minute or two, and 400 MB of the temporary folder
#include "engine/Files.h"
#include "engine/Numbers.h"
#include "game_server/Json.h"
#include "game_server/Network.h"
#include "tools/load/Attacks.h"
#include "tools/load/Messages.h"
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <random>
#include <thread>
#include <unistd.h>

namespace {

constexpr int Members = 3000, ChangesPerSecond = 100, GuildThreads = 4, MostTries = 8;
constexpr int SlowConnections = 3000, FirstSlowAddress = 100'000, SlowFromOneAddress = 60;
constexpr int PlaySeconds = 17; // a little longer than the server's deadline
constexpr int LongestRush = 120;

// A save that is about `size` characters long when packed.
std::string SaveOf(std::size_t size) {
    std::mt19937 random;
    std::string text;
    while (text.size() < size * 8)
        text +=
            R"({"nickName":"青锋剑","use":false,"introduce":"","level":1,"attack":)" + std::to_string(random()) + "},";
    return EncryptionCode::CompressString(text);
}

std::string Guild() {
    std::mt19937 random;
    std::string members;
    for (int id = 0; id < Members; id++) {
        auto some = [&](unsigned most) { return std::to_string(random() % most); };
        members += (id ? "," : "") + (R"({"server":"1","nickname":"道友)" + some(1'000'000)) + R"(","id":")" +
                   std::to_string(id) + R"(","contribution":0,"level":)" + some(700) + R"(,"allCon":)" +
                   some(9'000'000) + R"(,"art":"天山","idt":1,"kill":)" + some(63) + R"(,"k2":)" + some(120) +
                   R"(,"k3":)" + some(800) + R"(,"joinTime":"","nc":)" + some(31) + R"(,"allCount":)" + some(9000) +
                   R"(,"cycleCount":60,"dayCount":30,"allHit":)" + some(9'999'999) + R"(e9,"cycleHit":)" +
                   some(9'999'999) + R"(e7,"dayHit":)" + some(9'999'999) + R"(e6,"aAttack":"2026-01-05 10:00"})";
    }
    return R"({"gangNumberList":[)" + members + "]}";
}

// Adds one to the number behind `label`. This changes the text itself, since reading the record would leave less of
// the machine to the server.
void CountUp(std::string& json, const std::string& label) {
    std::size_t at = json.find(label) + label.size(), length = json.find(',', at) - at;
    json.replace(at, length, numbers::Text(numbers::ParseInt(json.substr(at, length)) + 1));
}

class Trial {
public:
    explicit Trial(int players) : tokens(players) {}

    void Register() {
        Tally tally;
        int next = 0;
        Crowd::Then another = [&](const std::string&) {
            if (int player = next++; player < Players()) {
                PlayerData account = Account(std::to_string(player) + "X");
                account.playerData1 = Save(player);
                crowd.Ask(player, "role", ToJson(account), tally, another);
            }
        };
        for (int atOnce = 0; atOnce < 32; atOnce++)
            another("");
        crowd.Run();
        tally.Print("registrations");
        server.Command(std::string("record ") + GuildAccount + " 1 " + Guild());
    }

    bool ComeBackAtOnce() {
        Tally notices, logins;
        auto began = Clock::now();
        std::function<void(int)> start = [&](int player) {
            crowd.Ask(player, "getRole", Question("NoticeAccount", "1", ""), notices, [&, player](auto&) {
                std::string account = ToJson(Account(std::to_string(player) + "X"));
                crowd.Ask(player, "login", account, logins, [&, player](const std::string& answer) {
                    if (auto login = Read<PGData>(answer); login.code == 200)
                        tokens[player] = login.token;
                    else if (SecondsSince(began) < LongestRush)
                        crowd.After(1, std::bind_front(start, player));
                });
            });
        };
        for (int player = 0; player < Players(); player++)
            start(player);
        crowd.Run();
        notices.Print("notice");
        logins.Print("login");
        auto outside = std::ranges::count(tokens, "");
        std::printf("  %td are in after %.1f s\n", Players() - outside, SecondsSince(began));
        return outside == 0;
    }

    bool Play() {
        Tally time, notice, horn, upload, guild;
        Every(30, [&](int player) { crowd.Ask(player, "time", "", time); });
        Every(83, [&](int player) { crowd.Ask(player, "getRole", Question("SuoNa", "7", tokens[player]), horn); });
        Every(120, [&](int player) { crowd.Ask(player, "getRole", Question("NoticeAccount", "1", ""), notice); });
        Every(120, [&](int player) { crowd.Ask(player, "update", Upload(tokens[player], Save(player)), upload); });
        int before = donated;
        auto began = Clock::now();
        std::vector<Tally> ofGuild(GuildThreads);
        {
            std::vector<std::jthread> threads;
            for (Tally& tally : ofGuild)
                threads.emplace_back([&] { KeepDonating(tally); });
            crowd.Run();
        }
        for (const Tally& tally : ofGuild)
            guild.Add(tally);
        time.Print("time");
        notice.Print("notice");
        horn.Print("horn");
        upload.Print("upload");
        guild.Print("guild");
        std::printf("  %d of %d guild changes confirmed in %.1f s\n", donated - before, PlaySeconds * ChangesPerSecond,
                    SecondsSince(began));
        return NoDonationIsLost();
    }

    // Plays while thousands of slow connections are open. A third never ends its headers, a third drips a body, and a
    // third asks for the guild and doesn't read the answer.
    bool PlayAmongSlowOnes() {
        std::string openings[] = {
            "POST /login HTTP/1.1\r\nX: ", Crowd::Request("update", std::string(100'000, ' ')).substr(0, 30'000),
            Crowd::Request("login", SharedLogin(GuildAccount, 1))};
        for (int address = 0; address < SlowConnections / SlowFromOneAddress; address++)
            LogInAsNewPlayer(crowd, FirstSlowAddress + address);
        std::vector<int> slow;
        for (int i = 0; i < SlowConnections; i++) {
            slow.push_back(crowd.Connect(FirstSlowAddress + i / SlowFromOneAddress));
            crowd.After(0.1, [&, i] { send(slow[i], openings[i % 3].data(), openings[i % 3].size(), MSG_NOSIGNAL); });
            for (int second = 1; second < PlaySeconds && i % 3 < 2; second++)
                crowd.After(second + i * 1e-4, [&, i] { send(slow[i], " ", 1, MSG_NOSIGNAL); });
        }
        bool played = Play();
        // The count misses those that the server has closed while the system still holds an answer that nobody reads.
        std::printf("  %td of them have been cut off; the server has %td files open\n",
                    std::ranges::count_if(slow, Network::PeerHasLeft),
                    std::distance(std::filesystem::directory_iterator(ProcPath("fd")), {}));
        std::ranges::for_each(slow, close);
        return played;
    }

    bool WithstandAttacks() { return Attack(server, port); }

    void PrintMemory() const {
        std::printf("  the server holds %d MB, and held %d MB at most\n", MegabytesOf(server, "VmRSS:"),
                    MegabytesOf(server, "VmHWM:"));
        std::fflush(stdout);
    }

private:
    int Players() const { return static_cast<int>(tokens.size()); }
    const std::string& Save(int player) const { return player % 10 ? youngSave : lateSave; }
    std::string ProcPath(const std::string& what) const {
        return "/proc/" + numbers::Text(server.Process()) + "/" + what;
    }

    // Makes each player do the action once every `seconds`.
    void Every(double seconds, const std::function<void(int player)>& action) {
        double apart = seconds / Players();
        for (int turn = 0; turn * apart < PlaySeconds; turn++)
            crowd.After(turn * apart, std::bind_front(action, turn % Players()));
    }

    void KeepDonating(Tally& tally) {
        Crowd members(port);
        std::function<void(int, int)> donate = [&](int member, int tries) {
            members.Ask(member, "login", SharedLogin(GuildAccount, 1), tally, [&, member, tries](auto& answer) {
                auto login = Read<PGData>(answer);
                auto guild = UnpackText(login.roleInfo.playerData1);
                if (!guild)
                    return;
                CountUp(*guild, R"("gangGoldCurrent":)");
                CountUp(*guild, R"("id":")" + numbers::Text(member) + R"(","contribution":)");
                std::string upload = Upload(login.token, EncryptionCode::CompressString(*guild));
                members.Ask(member, "update", upload, tally, [&, member, tries](auto& reply) {
                    std::string code = Read<PCode>(reply).code;
                    donated += code == "200";
                    if (code == "409" && tries < MostTries)
                        donate(member, tries + 1);
                });
            });
        };
        for (int turn = 0; turn < PlaySeconds * ChangesPerSecond / GuildThreads; turn++)
            members.After(1.0 * turn * GuildThreads / ChangesPerSecond,
                          [&] { donate(nextMember++ % std::min(Members, Players()), 1); });
        members.Run();
    }

    bool NoDonationIsLost() {
        Json guild = Json::Parse(server.Command(std::string("record ") + GuildAccount + " 1")).value_or(Json());
        double contributed = 0, treasury = guild["gangGoldCurrent"].Number();
        for (const Json& member : guild["gangNumberList"].Entries())
            contributed += member["contribution"].Number();
        std::printf("  of %d confirmed so far the treasury has %.0f, the members' entries %.0f\n", donated.load(),
                    treasury, contributed);
        return treasury == donated && contributed == donated;
    }

    TemporaryFolder folder;
    OwnServer server{folder.path, {"--shared"}};
    const int port = std::stoi(server.Address().substr(server.Address().rfind(':') + 1));
    Crowd crowd{port};
    const std::string youngSave = SaveOf(20'000), lateSave = SaveOf(100'000);
    std::vector<std::string> tokens;
    std::atomic<int> nextMember = 0, donated = 0;
};

}

int main(int count, char** words) try {
    Network::AllowManySockets();
    Trial trial(std::max(1, count > 1 ? numbers::ParseInt(words[1]) : 10'000));
    std::puts("Before");
    trial.Register();
    bool fine = true;
    for (auto [title, step] : {std::pair{"All come back in the same second", &Trial::ComeBackAtOnce},
                               {"They play, and 100 a second write a guild of 3,000", &Trial::Play},
                               {"The same among 3,000 slow connections", &Trial::PlayAmongSlowOnes},
                               {"A stranger tries", &Trial::WithstandAttacks}}) {
        std::puts(title);
        fine = (trial.*step)() && fine;
        trial.PrintMemory();
    }
    return fine ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
