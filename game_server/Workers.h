#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

// Threads that serve the addresses in turn, with only a few jobs of one address at a time: a newcomer waits for one job
// of each address before him, however many those have lined up. It has one thread at first and starts more as needed.
// Jobs that haven't begun are dropped when this is destroyed.
class Workers {
public:
    explicit Workers(std::size_t most);
    ~Workers();

    void Add(const std::string& address, std::function<void()> work);

private:
    // The jobs of one address.
    struct JobQueue {
        std::list<std::function<void()>> waiting;
        std::size_t underWay = 0;
        bool hasTurn = false;
    };
    void Work();
    void GiveTurn(const std::string& address);

    const std::size_t most;
    std::mutex guard;
    std::condition_variable added;
    std::unordered_map<std::string, JobQueue> queues;
    std::deque<std::string> turns;
    std::size_t jobs = 0; // waiting and under way
    bool ending = false;
    std::vector<std::thread> threads;
};
