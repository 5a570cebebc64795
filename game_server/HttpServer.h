#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Takes requests from the internet and outlasts those who mean harm. One thread reads and writes all connections, so a
// slow one holds nobody up; each word is answered by threads of its own, so a rush for one doesn't delay the others.
// A connection carries one request and has one deadline for all of it.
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
    struct Word {
        std::string method, path;
        std::size_t longestBody;
        std::size_t threads;
        // `from` is the player's address. It must not throw.
        std::function<Reply(const std::string& body, const std::string& from)> answer;
        // Words may share a method, a path and its longest body. The first that wants a request answers it; one that
        // doesn't say wants all. Asked on the thread of all connections, so it must be quick.
        bool (*wants)(std::string_view body) = nullptr;
    };
    // The text for a request that no word takes: 404 or 413.
    using Refusal = std::function<std::string(int status)>;

    static constexpr int MostConnectionsOfAnAddress = 64;

    // Throws a std::runtime_error when it can't listen.
    HttpServer(const Options& options, std::vector<Word> words, Refusal refusal);
    ~HttpServer();

    std::string Address() const; // "http://127.0.0.1:41234/"

private:
    class Inside;
    std::unique_ptr<Inside> inside;
};
