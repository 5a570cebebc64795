/*
 * Runs a real HttpServer on the loopback interface and talks to it through raw sockets, to see
 * whom it serves, in which order, and when it hangs up. Serve starts it on a free port, Post
 * writes a request, and a Caller sends it and waits for the server to end the connection before
 * reading the answer. Handlers that must be slow wait for a semaphore, so the tests decide when
 * work goes on. Those semaphores and counters are declared before the server, so that they outlive
 * it.
 */
#include "game_server/HttpServer.h"
#include <arpa/inet.h>
#include <atomic>
#include <gmock/gmock.h>
#include <list>
#include <poll.h>
#include <semaphore>
#include <thread>
#include <unistd.h>

using testing::EndsWith;

namespace {

constexpr int Patience = 20'000; // milliseconds; only a test that fails waits that long

// A connection from one of this machine's loopback addresses.
class Caller {
public:
    Caller(const HttpServer& server, int from, const std::string& text) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK + from);
        EXPECT_EQ(bind(socket, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(std::stoi(server.Address().substr(server.Address().rfind(':') + 1)));
        EXPECT_EQ(connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        Send(text);
    }
    ~Caller() { close(socket); }

    // Without MSG_NOSIGNAL, writing to a connection that the server has ended would raise SIGPIPE
    // and kill the test program.
    void Send(const std::string& text) const { send(socket, text.data(), text.size(), MSG_NOSIGNAL); }
    bool IsEnded(int wait) const {
        // POLLRDHUP reports the other side's hanging up even while data lies unread, and data
        // alone does not count as an end.
        pollfd state{socket, POLLRDHUP, 0};
        return poll(&state, 1, wait) > 0;
    }
    std::string Answer() const {
        EXPECT_TRUE(IsEnded(Patience));
        std::string text(1000, '\0');
        // A connection that ends without an answer gives 0 or -1 here, and both become an empty
        // text.
        text.resize(std::max<ssize_t>(0, recv(socket, text.data(), text.size(), MSG_DONTWAIT)));
        return text;
    }

    int socket = ::socket(AF_INET, SOCK_STREAM, 0);
};

std::string Post(const std::string& path, const std::string& body) {
    return "POST " + path + " HTTP/1.1\r\nHost: game\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
           body;
}

HttpServer::Endpoint Echo() {
    return {"POST", "/echo", 100, 1, [](const std::string& body, auto&) { return HttpServer::Reply{200, body}; }};
}

HttpServer Serve(std::vector<HttpServer::Endpoint> endpoints,
                 std::chrono::milliseconds deadline = std::chrono::minutes(1)) {
    // Port 0 lets the system choose a free one, which callers read from Address(). The default
    // deadline is longer than Patience, so it stays out of the way of tests that set none.
    return {{"127.0.0.1", 0, "", deadline}, std::move(endpoints), [](int) { return "refused"; }};
}

}

TEST(HttpServer, SlowConnectionsHoldNobodyUpAndAnAddressHasFew) {
    HttpServer server = Serve({Echo()});
    // A list builds its callers in place and does not move them; a copied Caller would close the
    // same socket twice.
    std::list<Caller> slow;
    for (int from = 1; from <= 3; from++)
        for (int i = 0; i < HttpServer::MostConnectionsOfAnAddress; i++)
            slow.emplace_back(server, from, "POST /echo HTTP/1.1\r\n");
    EXPECT_EQ(Caller(server, 1, Post("/echo", "one too many")).Answer(), "");
    EXPECT_THAT(Caller(server, 4, Post("/echo", "hello")).Answer(), EndsWith("hello"));
    EXPECT_FALSE(slow.front().IsEnded(0));
}

TEST(HttpServer, TheDeadlineEndsSlowSendersAndThoseWhoDoNotRead) {
    // With 32 MiB to send, the server cannot hand over the whole answer while deaf reads nothing.
    auto large = [](auto&, auto&) { return HttpServer::Reply{200, std::string(32 << 20, 'x')}; };
    HttpServer server = Serve({{"POST", "/large", 0, 1, large}}, std::chrono::milliseconds(300));
    Caller deaf(server, 1, Post("/large", "")), dripping(server, 1, "POST /large HTTP/1.1\r\nX: ");
    // A byte about every 20 ms keeps this connection busy, so a limit on idle time would not end
    // it; the deadline has to cover the request as a whole.
    for (int waited = 0; waited < Patience && !dripping.IsEnded(20); waited += 20)
        dripping.Send("x");
    EXPECT_TRUE(dripping.IsEnded(0));
    EXPECT_TRUE(deaf.IsEnded(Patience));
}

TEST(HttpServer, ARushOnOneEndpointDelaysNoOtherAndWhoGaveUpIsDropped) {
    std::counting_semaphore<> begun(0), goOn(0);
    std::atomic<int> worked = 0;
    auto slow = [&](auto&, auto&) {
        worked++;
        begun.release();
        goOn.acquire();
        return HttpServer::Reply{200, "done"};
    };
    HttpServer server = Serve({Echo(), {"POST", "/slow", 0, 1, slow}});
    Caller first(server, 1, Post("/slow", ""));
    // From here on the handler is busy with first, so the next slow requests have to wait in line.
    begun.acquire();
    {
        Caller impatient(server, 2, Post("/slow", ""));
        EXPECT_THAT(Caller(server, 3, Post("/echo", "hello")).Answer(), EndsWith("hello"));
    }
    Caller last(server, 4, Post("/slow", ""));
    // Two permits should do. The third lets a wrongly begun request of the caller who left finish
    // too, so that the count below fails instead of the test hanging.
    goOn.release(3);
    EXPECT_THAT(last.Answer(), EndsWith("done"));
    EXPECT_EQ(worked, 2);
}

TEST(HttpServer, GoesOnWhenTheSystemRefusesItAThread) {
    std::counting_semaphore<> goOn(0);
    auto slow = [&](auto&, auto&) {
        goOn.acquire();
        return HttpServer::Reply{200, "done"};
    };
    HttpServer server = Serve({Echo(), {"POST", "/slow", 0, 2, slow}});
    // No memory has room for such a stack, so from now on no thread starts.
    pthread_attr_t usual, huge;
    pthread_getattr_default_np(&usual);
    pthread_attr_init(&huge);
    pthread_attr_setstacksize(&huge, std::size_t{1} << 60);
    ASSERT_EQ(pthread_setattr_default_np(&huge), 0);
    Caller one(server, 1, Post("/slow", "")), other(server, 2, Post("/slow", ""));
    Caller(server, 3, Post("/echo", "both are in line")).Answer();
    // The default applies to the whole process, so it is put back before the handlers may go on.
    pthread_setattr_default_np(&usual);
    goOn.release(2);
    EXPECT_THAT(one.Answer(), EndsWith("done"));
    EXPECT_THAT(other.Answer(), EndsWith("done"));
}

TEST(HttpServer, ANewcomerWaitsForOneRequestOfEachOtherAddress) {
    std::counting_semaphore<> goOn(0);
    int worked = 0;
    auto slow = [&](auto&, auto&) {
        goOn.acquire();
        return HttpServer::Reply{200, "turn " + std::to_string(++worked)};
    };
    HttpServer server = Serve({Echo(), {"POST", "/slow", 0, 1, slow}});
    // When the second answer is there, the server has accepted all connections made before the first.
    auto letIn = [&] {
        for (int i = 0; i < 2; i++)
            Caller(server, 3, Post("/echo", "")).Answer();
    };
    std::list<Caller> rush;
    for (int i = 0; i < 10; i++)
        rush.emplace_back(server, 1, Post("/slow", ""));
    letIn();
    Caller late(server, 2, Post("/slow", ""));
    letIn();
    goOn.release(11);
    // The first of the rush may be at work already and one more may go ahead, which makes late
    // second or third. In plain order of arrival it would be turn 11.
    EXPECT_THAT(late.Answer(), testing::ContainsRegex("turn [23]$"));
}

TEST(HttpServer, EndpointsOfOnePathShareItsRequestsButNotTheirThreads) {
    std::counting_semaphore<> begun(0), goOn(0);
    HttpServer::Endpoint guild = Echo();
    guild.wants = [](std::string_view body) { return body == "guild"; };
    guild.answer = [&](auto&, auto&) {
        begun.release();
        goOn.acquire();
        return HttpServer::Reply{200, "merged"};
    };
    // guild takes the bodies that its wants accepts, and the plain Echo on the same path gets the
    // others. With guild blocked, "save" can be answered only if the two do not wait for each
    // other.
    HttpServer server = Serve({guild, Echo()});
    Caller member(server, 1, Post("/echo", "guild"));
    begun.acquire();
    EXPECT_THAT(Caller(server, 2, Post("/echo", "save")).Answer(), EndsWith("save"));
    goOn.release();
    EXPECT_THAT(member.Answer(), EndsWith("merged"));
}

TEST(HttpServer, WhatCouldHardlyBeAnsweredInTimeIsNotBegun) {
    using namespace std::chrono_literals;
    std::counting_semaphore<> goOn(0);
    std::atomic<int> worked = 0;
    auto slow = [&](auto&, auto&) {
        worked++;
        goOn.acquire();
        return HttpServer::Reply{200, "done"};
    };
    HttpServer server = Serve({Echo(), {"POST", "/slow", 0, 1, slow}}, 900ms);
    Caller one(server, 1, Post("/slow", "")), other(server, 2, Post("/slow", ""));
    Caller(server, 3, Post("/echo", "both are in line")).Answer();
    // Leaves at most 250 of the 900 ms when the first handler goes on, too little to begin another
    // request of the kind that has just taken 650.
    std::this_thread::sleep_for(650ms);
    goOn.release(2);
    one.Answer();
    other.Answer();
    // At most one rather than exactly one, since on a busy machine even the first may come too
    // late to be begun.
    EXPECT_LE(worked, 1);
}
