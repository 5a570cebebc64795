/*
 * Runs coroutines that wait for game time, real time, the next frame or a signal. Tasks::Run
 * starts one at once; where it waits, Wait::Begin lists the wait with the coroutine to resume, and
 * Tasks::Advance resumes those that are due until none is left. The lists of runs and waits are
 * shared without a lock, so all of this belongs on one thread.
 */
#include "engine/Task.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include <algorithm>
#include <list>
#include <memory>

// Holds a coroutine together with its owner. The promise points back at the run, which must
// therefore stay at one address; the list keeps it behind a unique_ptr.
class TaskRun {
public:
    TaskRun(const void* owner, Task task) : owner(owner), task(std::move(task)) {
        this->task.frame.promise().run = this;
    }

    void Begin() { Resume(task.frame); }
    // A coroutine must not be destroyed while it executes, and the flag tells EndIfOver and
    // StopWhere when that is.
    void Resume(std::coroutine_handle<> frame) {
        running = true;
        frame.resume();
        running = false;
    }
    bool Done() const { return task.frame.done(); }
    void ReportError() const {
        try {
            if (task.frame.promise().error)
                std::rethrow_exception(task.frame.promise().error);
        } catch (const std::exception& error) {
            Log::Error(std::string("a waiting task failed: ") + error.what());
        }
    }

    const void* owner;
    bool running = false;
    bool stopped = false;

private:
    Task task;
};

namespace {

std::list<std::unique_ptr<TaskRun>> runs;
std::vector<Wait*> waits;

// When the running task was due, so that its next wait starts there and not at the end of the frame. But a loop that
// waits a second each time doesn't make up for the hours of a pause.
double gameNow = 0, realNow = 0;
bool advancing = false;

void Unlist(Wait* wait) {
    std::erase(waits, wait);
}

// Frees a task that is done or was stopped, unless it is still running: one that was stopped from inside ends here, at
// its next wait.
void EndIfOver(TaskRun* run) {
    if (run->running || !(run->stopped || run->Done()))
        return;
    if (run->Done())
        run->ReportError();
    auto place = std::ranges::find(runs, run, &std::unique_ptr<TaskRun>::get);
    // Taken out of the list before it is destroyed, since its end may call back into Tasks.
    auto ended = std::move(*place);
    runs.erase(place);
}

template <class Matches>
void StopWhere(Matches matches) {
    // Ended runs are destroyed after the loop, so that nothing they set off changes the list
    // during the walk. One that is executing is only marked, and without its owner later calls no
    // longer match it.
    std::vector<std::unique_ptr<TaskRun>> ended;
    for (auto place = runs.begin(); place != runs.end();) {
        if (!matches(**place)) {
            ++place;
        } else if ((*place)->running) {
            (*place)->stopped = true;
            (*place)->owner = nullptr;
            ++place;
        } else {
            ended.push_back(std::move(*place));
            place = runs.erase(place);
        }
    }
}

}

// Where the signal has fired already, this waits for a frame instead of for another Fire.
Wait::Wait(Signal& signal) : Wait(signal.fired ? Kind::Frame : Kind::Signal, 0) {
    this->signal = &signal;
    signal.wait = this;
}

Wait::~Wait() {
    if (listed)
        Unlist(this);
    if (signal)
        signal->wait = nullptr;
}

void Wait::Begin(std::coroutine_handle<> waiting, TaskRun* itsRun) {
    caller = waiting;
    run = itsRun;
    // Inside Advance the time counts from when the resumed wait was due: if that was 10.0 and the
    // frame comes at 10.3, a further second ends at 11.0, not 11.3.
    if (kind == Kind::GameTime)
        due = (advancing ? gameNow : Clock::Game()) + seconds;
    else if (kind == Kind::RealTime)
        due = (advancing ? realNow : Clock::Real()) + seconds;
    // A wait of no time still lets a frame pass, or a loop of such waits would never end.
    if (seconds <= 0 && kind != Kind::Signal)
        kind = Kind::Frame;
    if (kind == Kind::Frame)
        due = static_cast<double>(Clock::Frames()) + 1;
    listed = true;
    waits.push_back(this);
}

Signal::~Signal() {
    if (wait)
        wait->signal = nullptr;
}

void Signal::Fire() {
    fired = true;
    // The waiter isn't resumed in here but becomes a wait for the next frame, so Fire returns
    // before the task goes on.
    if (wait && wait->listed) {
        wait->kind = Wait::Kind::Frame;
        wait->due = static_cast<double>(Clock::Frames()) + 1;
    }
}

void Tasks::Run(const void* owner, Task task) {
    TaskRun* run = runs.emplace_back(std::make_unique<TaskRun>(owner, std::move(task))).get();
    run->Begin();
    EndIfOver(run);
}

void Tasks::Stop(const void* owner) {
    StopWhere([&](const TaskRun& run) { return owner && run.owner == owner; });
}

bool Tasks::HasUnfinished(const void* owner) {
    return std::ranges::any_of(runs, [&](const auto& run) { return run->owner == owner && !run->stopped; });
}

double Tasks::SecondsUntilDue(double atMost) {
    // Signals have no time to count. Game time is turned into real time: 3 game seconds at scale 2
    // are 1.5. At scale 0 it stands still and is left out.
    for (const Wait* wait : waits)
        if (wait->kind == Wait::Kind::Frame)
            return 0;
        else if (wait->kind == Wait::Kind::RealTime)
            atMost = std::min(atMost, wait->due - Clock::Real());
        else if (wait->kind == Wait::Kind::GameTime && Clock::Scale() > 0)
            atMost = std::min(atMost, (wait->due - Clock::Game()) / Clock::Scale());
    return std::max(atMost, 0.0);
}

void Tasks::Advance() {
    auto isDue = [](const Wait* wait) {
        switch (wait->kind) {
        case Wait::Kind::GameTime:
            return wait->due <= Clock::Game();
        case Wait::Kind::RealTime:
            return wait->due <= Clock::Real();
        case Wait::Kind::Frame:
            return wait->due <= static_cast<double>(Clock::Frames());
        case Wait::Kind::Signal:
            return false;
        }
        return false;
    };
    // How long ago a wait was due, which orders game and real waits among each other.
    auto lateness = [](const Wait* wait) {
        if (wait->kind == Wait::Kind::GameTime)
            return Clock::Game() - wait->due;
        if (wait->kind == Wait::Kind::RealTime)
            return Clock::Real() - wait->due;
        return 0.0;
    };

    advancing = true;
    // Takes the most overdue wait and searches anew each time, because the resumed task may add or
    // remove waits. A short wait can come due again within the same call; a frame wait is set for
    // a later frame, which keeps this loop from going on forever.
    while (true) {
        Wait* next = nullptr;
        for (Wait* wait : waits)
            if (isDue(wait) && (!next || lateness(wait) > lateness(next)))
                next = wait;
        if (!next)
            break;
        gameNow = next->kind == Wait::Kind::GameTime ? next->due : Clock::Game();
        realNow = next->kind == Wait::Kind::RealTime ? std::max(next->due, Clock::Real() - Clock::LongestFrame)
                                                     : Clock::Real();
        // Unlisted first, so that it isn't picked again. The run is read before resuming, because
        // the wait may be gone afterwards.
        Unlist(next);
        next->listed = false;
        TaskRun* run = next->run;
        run->Resume(next->caller);
        EndIfOver(run);
    }
    advancing = false;
}
