/*
 * Tries the engine's services against the real system: sockets, processes, files and environment
 * variables. The Http tests talk to a LocalServer in the same process, and Await drives the engine
 * by hand until the reply is there. The tests of stored settings work in a Home, and look at what
 * lies on the disk as well as at what the engine returns.
 */
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Http.h"
#include "engine/Music.h"
#include "engine/Preferences.h"
#include "engine/Resources.h"
#include "engine/Scene.h"
#include "tests/EnvironmentVariable.h"
#include "tests/FakeServer.h"
#include "tests/Home.h"
#include <SDL.h>
#include <csignal>
#include <gtest/gtest.h>
#include <latch>
#include <sys/wait.h>
#include <unistd.h>

namespace {

class LocalServer {
public:
    // Releases a request that still waits in Answer, before the members are destroyed; its thread
    // would otherwise never come back.
    ~LocalServer() { ending.count_down(); }
    std::string Address(const std::string& word) const { return server.Address() + word; }

private:
    void Answer(const httplib::Request& request, httplib::Response& response) const {
        if (request.path == "/echo")
            response.set_content(request.get_header_value("Content-Type") + "|" + request.body, "text/plain");
        else if (request.path == "/never")
            ending.wait();
        else
            response.status = 404;
    }

    // Stands before the server, so that it still exists while the server is being torn down.
    std::latch ending{1};
    FakeServer server{std::bind_front(&LocalServer::Answer, this)};
};

HttpReply Await(TaskOf<HttpReply> request) {
    std::optional<HttpReply> reply;
    // The request is a parameter and not a capture, so that the coroutine's own frame holds it.
    // The reply is written through a reference, which stays good because Await doesn't return
    // before it is set.
    auto wait = [](TaskOf<HttpReply> request, std::optional<HttpReply>& reply) -> Task {
        reply = co_await std::move(request);
    };
    Tasks::Run(nullptr, wait(std::move(request), reply));
    while (!reply) {
        // Nothing else moves the request on or wakes the waiting task, as a test has no game loop.
        Http::Advance(0.01);
        Scene::Advance(0.01);
    }
    EXPECT_FALSE(Http::IsBusy());
    return *reply;
}

}

TEST(Http, RequestsAreAnsweredWhileTheGameGoesOn) {
    LocalServer server;
    HttpReply reply = Await(Http::Post(server.Address("echo"), "{\"名\":\"剑\"}"));
    EXPECT_EQ(reply.status, 200);
    EXPECT_EQ(reply.error, "");
    EXPECT_EQ(reply.text, "application/x-www-form-urlencoded|{\"名\":\"剑\"}");

    std::string save(3'000'000, 'x');
    EXPECT_EQ(Await(Http::Post(server.Address("echo"), save, "text/plain")).text, "text/plain|" + save);
}

TEST(Http, SaysWhatWentWrong) {
    LocalServer server;
    HttpReply unknown = Await(Http::Get(server.Address("unknown")));
    EXPECT_EQ(unknown.status, 404);
    EXPECT_NE(unknown.error, "");
    EXPECT_NE(Await(Http::Get("http://127.0.0.1:1/")).error, "");
    EXPECT_NE(Await(Http::Get("file:///etc/passwd")).error, "");

    // The limit is shared with later tests, so it is put back as soon as the reply is there.
    double usual = std::exchange(Http::TimeLimit, 0.05);
    HttpReply late = Await(Http::Get(server.Address("never")));
    Http::TimeLimit = usual;
    EXPECT_EQ(late.status, 0);
    EXPECT_NE(late.error, "");
}

TEST(Http, OnlyOtherMachinesAreReachedThroughTheProxy) {
    LocalServer server; // as a proxy it is asked for a full address, which it answers with 404
    EnvironmentVariable proxy{"http_proxy", server.Address("")}, exceptions{"no_proxy", ""};
    EXPECT_EQ(Await(Http::Get(server.Address("echo"))).status, 200);
    // Names under .invalid don't resolve, so only the proxy can have given this 404. Once no_proxy
    // lists the name, the request goes direct and ends with status 0.
    EXPECT_EQ(Await(Http::Get("http://elsewhere.invalid/echo")).status, 404);
    setenv("no_proxy", "elsewhere.invalid", 1);
    EXPECT_EQ(Await(Http::Get("http://elsewhere.invalid/echo")).status, 0);
}

TEST(Http, ARequestEndsWithTheTaskThatWaits) {
    LocalServer server;
    int owner = 0;
    auto wait = [](std::string address) -> Task { co_await Http::Get(address); };
    Tasks::Run(&owner, wait(server.Address("never")));
    EXPECT_TRUE(Http::IsBusy());
    Tasks::Stop(&owner);
    EXPECT_FALSE(Http::IsBusy());
}

TEST(Preferences, OutliveAKilledGame) {
    Home home;
    Preferences::SetText("name", "before");
    pid_t game = fork();
    if (game == 0) {
        // Written before the counter, so they must be on the disk once the counter is seen there.
        // The endless loop makes it likely that the kill falls in the middle of a write.
        Preferences::SetText("name", "李白 \"x\"");
        Preferences::SetInt("MYAREA", 7);
        for (int i = 0;; i++)
            Preferences::SetInt("counter", i);
    }
    // Another process changes the file, so it is opened anew before each look.
    while (Preferences::GetInt("counter") < 100)
        home.Reopen();
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    home.Reopen();
    EXPECT_EQ(Preferences::GetText("name"), "李白 \"x\"");
    EXPECT_EQ(Preferences::GetInt("MYAREA"), 7);
    EXPECT_GE(Preferences::GetInt("counter"), 100);
}

TEST(Resources, TheMarkThatAnEditorPutsBeforeATextIsNoPartOfIt) {
    TemporaryFolder folder;
    Files::Replace(folder.path / "marked.txt", "\xEF\xBB\xBF李白");
    Resources::AddFolder(folder.path);
    EXPECT_EQ(Resources::Read("marked"), "李白");
}

TEST(Credentials, AreNotReadableInTheirFiles) {
    Home home;
    Credentials::Set("PASSWORDING", "秘密666");
    EXPECT_EQ(Credentials::Get("PASSWORDING"), "秘密666");
    for (const auto& file : std::filesystem::directory_iterator(home.path))
        EXPECT_EQ(Files::Read(file)->find("秘密666"), std::string::npos) << file;
    // A copied file without its key tells nothing.
    std::filesystem::remove(home.path / "credentials.key");
    EXPECT_EQ(Credentials::Get("PASSWORDING"), "");
}

TEST(Application, AReleaseTakesNoDevelopersSettingFromThePlayersFolder) {
    Home home;
    Files::Replace(home.path / "options.json", R"({"development":"true","version":"9.9.9"})");
    Application::Set("release", "true");
    EXPECT_FALSE(Application::IsForDevelopers());
    EXPECT_NE(Application::Version(), "9.9.9");
}

TEST(Preferences, AreReadByTheirOwnerAlone) {
    Home home;
    auto file = home.path / "preferences.json";
    using std::filesystem::perms;
    Files::Replace(file, R"({"SERVER":"1"})");
    for (int area : {1, 2}) { // as an earlier game left them, and written anew
        Preferences::SetInt("SERVER", area);
        EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);
    }
}

TEST(Application, TheDeviceOutlivesItsPreferences) {
    Home home;
    std::string device = Application::DeviceIdentifier();
    Preferences::DeleteAll();
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(home.path / "device").permissions(), perms::owner_read | perms::owner_write);
    EXPECT_EQ(Application::DeviceIdentifier(), device);
    // Another home has no device file yet, so an identifier of its own is made.
    Home another;
    EXPECT_NE(Application::DeviceIdentifier(), device);
}

TEST(Music, MutingItLeavesTheWindowItsInput) {
    // SDL counts how often a subsystem is started, and audio starts the events along with itself.
    // This holds one count, as a window does, so that a quit too many would show. The first round
    // takes the mute off before it was ever set.
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    for (bool muted : {false, true, false})
        Music::Mute(muted);
    EXPECT_TRUE(SDL_WasInit(SDL_INIT_EVENTS));
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}
