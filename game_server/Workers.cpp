#include "game_server/Workers.h"
#include <algorithm>

Workers::~Workers() {
    {
        std::lock_guard lock(guard);
        ending = true;
    }
    added.notify_all();
    for (std::thread& thread : threads)
        thread.join();
}

void Workers::Add(std::string address, std::function<void()> work) {
    std::lock_guard lock(guard);
    waiting.push_back({std::move(address), std::move(work)});
    if (threads.size() < std::min(most, served.size() + waiting.size()))
        threads.emplace_back([this] { Work(); });
    added.notify_one();
}

std::list<Workers::Job>::iterator Workers::NextJob() {
    std::size_t mostForOne = std::max<std::size_t>(1, most / 4);
    return std::ranges::find_if(waiting, [&](const Job& job) { return served.count(job.address) < mostForOne; });
}

void Workers::Work() {
    std::unique_lock lock(guard);
    while (!ending) {
        auto next = NextJob();
        if (next == waiting.end()) {
            added.wait(lock);
            continue;
        }
        auto work = std::move(next->work);
        auto place = served.insert(std::move(next->address));
        waiting.erase(next);
        lock.unlock();
        work();
        work = nullptr;
        lock.lock();
        served.erase(place);
        // Another job of that address may have waited for this one.
        if (!waiting.empty())
            added.notify_one();
    }
}
