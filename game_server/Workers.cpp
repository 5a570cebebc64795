/*
 * Runs jobs on a pool of threads so that no address crowds out the others. Add queues a job under
 * its address, GiveTurn enters the address in `turns`, and each thread in Work takes the front
 * address and runs one of its jobs. GiveTurn expects its caller to hold `guard`.
 */
#include "game_server/Workers.h"
#include <algorithm>
#include <system_error>

Workers::Workers(std::size_t most) : most(most) {
    threads.emplace_back([this] { Work(); });
}

Workers::~Workers() {
    {
        std::lock_guard lock(guard);
        ending = true;
    }
    added.notify_all();
    for (std::thread& thread : threads)
        thread.join();
}

void Workers::Add(const std::string& address, std::function<void()> work) {
    std::lock_guard lock(guard);
    queues[address].waiting.push_back(std::move(work));
    if (threads.size() < std::min(most, ++jobs))
        try {
            threads.emplace_back([this] { Work(); });
        } catch (const std::system_error&) {
            // The system allows no more threads; those that run take the job.
        }
    GiveTurn(address);
}

// Gives the address a turn if it has a job that may begin. An address without jobs is forgotten.
void Workers::GiveTurn(const std::string& address) {
    // With 16 threads one address may have 4 jobs under way; with 3 the quotient is 0, so it is
    // raised to 1.
    std::size_t mostForOne = std::max<std::size_t>(1, most / 4);
    JobQueue& line = queues.at(address);
    if (line.waiting.empty() && line.underWay == 0) {
        queues.erase(address);
    } else if (!line.hasTurn && !line.waiting.empty() && line.underWay < mostForOne) {
        line.hasTurn = true;
        turns.push_back(address);
        added.notify_one();
    }
}

void Workers::Work() {
    std::unique_lock lock(guard);
    while (true) {
        added.wait(lock, [this] { return ending || !turns.empty(); });
        if (ending)
            return;
        std::string address = std::move(turns.front());
        turns.pop_front();
        JobQueue& line = queues.at(address);
        auto work = std::move(line.waiting.front());
        line.waiting.pop_front();
        line.hasTurn = false;
        line.underWay++;
        GiveTurn(address);

        lock.unlock();
        work();
        work = nullptr;
        lock.lock();
        // `line` is still valid: an address with a job under way isn't erased, and a rehash
        // doesn't move the map's elements.
        line.underWay--;
        jobs--;
        GiveTurn(address);
    }
}
