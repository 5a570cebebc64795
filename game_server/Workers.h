#pragma once
#include <condition_variable>
#include <functional>
#include <list>
#include <mutex>
#include <set>
#include <string>
#include <thread>
#include <vector>

// Threads that do jobs in the order they came, but only a few for one address at a time. They are started as they are
// needed. Jobs that haven't begun are dropped with it.
class Workers {
public:
    explicit Workers(std::size_t most) : most(most) {}
    ~Workers();

    void Add(std::string address, std::function<void()> work);

private:
    struct Job {
        std::string address;
        std::function<void()> work;
    };
    void Work();
    std::list<Job>::iterator NextJob();

    const std::size_t most;
    std::mutex guard;
    std::condition_variable added;
    std::list<Job> waiting;
    std::multiset<std::string> served; // the address of each job under way
    bool ending = false;
    std::vector<std::thread> threads;
};
