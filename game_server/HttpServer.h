#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Takes requests from the internet, and withstands hostile ones. One thread reads and writes all connections, so a slow
// one holds nobody up; each endpoint has threads of its own, so a rush on one doesn't delay the others. A
// connection carries one request and has one deadline for all of it.
class HttpServer {
public:
    struct Options {
        std::string host;
        int port = 0;
        std::string proxy; // the address whose X-Forwarded-For is believed
        std::chrono::milliseconds deadline;
    };
    struct Reply {
        int status = 200;
        std::string json;
    };
    struct Endpoint {
        std::string method, path;
        std::size_t longestBody;
        std::size_t threads;
        // Answers a request, and must not throw. `from` is the player's address.
        std::function<Reply(const std::string& body, const std::string& from)> answer;
        // Whether this endpoint wants a request; without this function it wants all. Several may share a method, a path
        // and its longest body; the first that wants a request answers it. This runs on the thread that serves all
        // connections, so it must be quick.
        bool (*wants)(std::string_view body) = nullptr;
    };
    // Returns the text for a request that no endpoint takes. The status is 404 or 413.
    using Refusal = std::function<std::string(int status)>;

    static constexpr int MostConnectionsOfAnAddress = 64;

    // Throws a std::runtime_error when it can't listen.
    HttpServer(const Options& options, std::vector<Endpoint> endpoints, Refusal refusal);
    ~HttpServer();

    std::string Address() const; // "http://127.0.0.1:41234/"

private:
    class Inside;
    std::unique_ptr<Inside> inside;
};
