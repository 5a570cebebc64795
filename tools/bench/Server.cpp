/*
 * Measures how many requests a second the game's server answers to sixteen clients at once. It
 * starts a server on a temporary folder, makes an account for each client and logs it in for a
 * token, then prepares the upload bodies. Only after that does it count three kinds of requests in
 * turn, so preparing them costs no measured time.
 */
#include "Bench.h"
#include "engine/Files.h"
#include "game_server/GameServer.h"
#include "persistence/EncryptionCode.h"
#include "server/WireRecords.h"
#include <atomic>
#include <chrono>
#include <cstdio>
#include <functional>
#include <httplib.h>
#include <thread>
#include <vector>

namespace {

constexpr int Games = 16;
constexpr auto MeasuredTime = std::chrono::seconds(2);

// Makes a new client for each request, so the figures include connecting. A request without a
// reply gives an empty text, which the callers' checks count as failed.
std::string Ask(const std::string& address, const std::string& endpoint, const std::string& body) {
    httplib::Client client(address);
    auto reply = client.Post("/" + endpoint, body, "application/x-www-form-urlencoded");
    return reply ? reply->body : "";
}

// Prints how many requests a second the server answers to many games at once, each of which sends its next request when
// the last was answered.
void CountRequests(const std::string& name, const std::function<bool(int game)>& request) {
    std::atomic<int> answered = 0, failed = 0;
    auto end = std::chrono::steady_clock::now() + MeasuredTime;
    std::vector<std::thread> games;
    for (int game = 0; game < Games; game++)
        games.emplace_back([&, game] {
            // The time is checked only between requests, so the last ones may end a little after
            // it and are still counted.
            while (std::chrono::steady_clock::now() < end)
                (request(game) ? answered : failed)++;
        });
    for (auto& game : games)
        game.join();
    std::printf("%8.0f a second  %s%s\n", answered / std::chrono::duration<double>(MeasuredTime).count(), name.c_str(),
                failed ? (", " + std::to_string(failed) + " failed").c_str() : "");
    std::fflush(stdout);
}

}

void MeasureServer() {
    TemporaryFolder folder;
    GameServer server({"127.0.0.1", 0, folder.path, ""});
    std::string address = server.Address();
    // Drops the address's last character, as `Ask` puts a slash before the endpoint itself.
    address.pop_back();

    std::string noise;
    // Scattered numbers, such as 7919 for 1 and 2944 for 13, keep the text from being compressed
    // to almost nothing.
    for (int i = 0; i < 30000; i++)
        noise += std::to_string(i * 7919LL % 100003);
    PGSave save;
    save.playerData1 = save.playerData2 = save.playerData3 = EncryptionCode::CompressString(noise);
    std::string size = std::to_string(3 * save.playerData1.size() / 1000) + " kB";

    std::vector<std::string> accounts(Games), uploads(Games);
    for (int game = 0; game < Games; game++) {
        PlayerData account;
        account.account = "bench" + std::to_string(game);
        account.password = "1234567";
        account.areaId = 1;
        accounts[game] = ToJson(account);
        // The account has to exist before the login that fetches its token.
        Ask(address, "role", accounts[game]);
        PGData login;
        FromJson(Ask(address, "login", accounts[game]), login);
        UpRole envelope;
        envelope.update = ToJson(save);
        envelope.token = login.token;
        uploads[game] = ToJson(envelope);
    }
    // An upload's reply holds the code as a quoted text, a login's as a bare number, hence the
    // separate check below.
    auto succeeds = [&](const std::string& word, const std::string& body) {
        return Ask(address, word, body).find("\"200\"") != std::string::npos;
    };
    CountRequests("notices read", [&](int) {
        return Ask(address, "getRole", R"({"account":"NoticeAccount","areaId":"1","token":""})").size() > 30;
    });
    CountRequests("saves of " + size + " uploaded", [&](int game) { return succeeds("update", uploads[game]); });
    CountRequests("players logged in", [&](int game) {
        return Ask(address, "login", accounts[game]).find("\"code\":200") != std::string::npos;
    });
}
