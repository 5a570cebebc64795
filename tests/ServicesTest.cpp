#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Http.h"
#include "engine/Preferences.h"
#include "engine/Scene.h"
#include "tests/Home.h"
#include <csignal>
#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// A server on a free port that answers for this test alone.
struct LocalServer {
    LocalServer() {
        server.Post("/echo", [](const httplib::Request& in, httplib::Response& out) {
            out.set_content(in.get_header_value("Content-Type") + "|" + in.body, "text/plain");
        });
        server.Get("/never", [this](const httplib::Request&, httplib::Response&) {
            while (!ending)
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
        });
        server.set_keep_alive_max_count(1);
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running())
            std::this_thread::yield();
    }
    ~LocalServer() {
        ending = true;
        server.stop();
        thread.join();
    }
    std::string Address(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }

    httplib::Server server;
    std::thread thread;
    std::atomic<bool> ending = false;
    int port = 0;
};

HttpReply Await(TaskOf<HttpReply> request) {
    std::optional<HttpReply> reply;
    auto wait = [](TaskOf<HttpReply> request, std::optional<HttpReply>& reply) -> Task {
        reply = co_await std::move(request);
    };
    Tasks::Run(nullptr, wait(std::move(request), reply));
    while (!reply) {
        Http::Advance(0.01);
        Scene::Advance(0.01);
    }
    EXPECT_FALSE(Http::Busy());
    return *reply;
}

}

TEST(Http, RequestsAnswerWhileTheGameGoesOn) {
    LocalServer server;
    HttpReply reply = Await(Http::Post(server.Address("/echo"), "{\"名\":\"剑\"}"));
    EXPECT_EQ(reply.status, 200);
    EXPECT_EQ(reply.error, "");
    EXPECT_EQ(reply.text, "application/x-www-form-urlencoded|{\"名\":\"剑\"}");

    std::string save(3'000'000, 'x');
    EXPECT_EQ(Await(Http::Post(server.Address("/echo"), save, "text/plain")).text, "text/plain|" + save);
}

TEST(Http, SaysWhatWentWrong) {
    LocalServer server;
    HttpReply unknown = Await(Http::Get(server.Address("/unknown")));
    EXPECT_EQ(unknown.status, 404);
    EXPECT_NE(unknown.error, "");
    EXPECT_NE(Await(Http::Get("http://127.0.0.1:1/")).error, "");
    EXPECT_NE(Await(Http::Get("file:///etc/passwd")).error, "");

    double usual = std::exchange(Http::TimeLimit, 0.05);
    HttpReply late = Await(Http::Get(server.Address("/never")));
    Http::TimeLimit = usual;
    EXPECT_EQ(late.status, 0);
    EXPECT_NE(late.error, "");
}

TEST(Http, ARequestEndsWithTheTaskThatWaits) {
    LocalServer server;
    int owner = 0;
    auto wait = [](std::string address) -> Task { co_await Http::Get(address); };
    Tasks::Run(&owner, wait(server.Address("/never")));
    EXPECT_TRUE(Http::Busy());
    Tasks::Stop(&owner);
    EXPECT_FALSE(Http::Busy());
}

TEST(Preferences, OutliveAKilledGame) {
    Home home;
    Preferences::SetText("name", "before");
    pid_t game = fork();
    if (game == 0) {
        Preferences::SetText("name", "李白 \"x\"");
        Preferences::SetInt("MYAREA", 7);
        for (int i = 0;; i++)
            Preferences::SetInt("counter", i);
    }
    while (Preferences::GetInt("counter") < 100)
        home.Reopen();
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    home.Reopen();
    EXPECT_EQ(Preferences::GetText("name"), "李白 \"x\"");
    EXPECT_EQ(Preferences::GetInt("MYAREA"), 7);
    EXPECT_GE(Preferences::GetInt("counter"), 100);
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

TEST(Application, TheDeviceOutlivesItsPreferences) {
    Home home;
    std::string device = Application::DeviceIdentifier();
    Preferences::DeleteAll();
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(home.path / "device").permissions(), perms::owner_read | perms::owner_write);
    EXPECT_EQ(Application::DeviceIdentifier(), device);
    Home another;
    EXPECT_NE(Application::DeviceIdentifier(), device);
}
