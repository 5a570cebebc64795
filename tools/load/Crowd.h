#pragma once
#include <chrono>
#include <functional>
#include <map>
#include <string>
#include <vector>

using Clock = std::chrono::steady_clock;
double SecondsSince(Clock::time_point then);

// How one kind of request fared.
struct Tally {
    std::vector<double> seconds; // of each that was answered
    int unanswered = 0;

    void Add(const Tally& other);
    void Print(const std::string& name);
};

// Many games on one thread, each at a loopback address of its own, that ask a server at 127.0.0.1.
class Crowd {
public:
    explicit Crowd(int port);
    ~Crowd();
    Crowd(const Crowd&) = delete;
    Crowd& operator=(const Crowd&) = delete;

    // Is called with the answer's body, which is empty when no sound one came within the time that a game waits.
    using Then = std::function<void(const std::string&)>;
    void Ask(int player, const std::string& endpoint, const std::string& body, Tally& tally, Then then = {});
    void After(double seconds, std::function<void()> action);
    // Runs until every request is answered and every action done.
    void Run();

    // Sends one request and waits for its answer.
    std::string Await(int player, const std::string& endpoint, const std::string& body);
    // A socket that is connecting to the server, and the text that a game would send over it.
    int Connect(int player) const;
    static std::string Request(const std::string& endpoint, const std::string& body);

private:
    struct Exchange {
        int socket;
        std::string request, answer;
        std::size_t sent;
        Clock::time_point began;
        Tally* tally;
        Then then;
    };
    void Advance(std::uint64_t number);
    void Finish(std::uint64_t number);

    int port, epoll;
    std::uint64_t asked = 0;
    std::map<std::uint64_t, Exchange> underWay; // the oldest first
    std::multimap<Clock::time_point, std::function<void()>> planned;
};
