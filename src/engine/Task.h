#pragma once
#include <coroutine>
#include <exception>
#include <optional>
#include <utility>

// Waiting tasks: coroutines on the main thread, written in the order in which things happen.
//
//     Task Shop::CloseLater() {
//         co_await Seconds(2);
//         node.Hide();
//     }
//
// Start one with Component::Run. One task may wait for another and take its result: `int n = co_await Count();` where
// Count returns TaskOf<int>. Take parameters by value, unless they outlive the task: the caller is gone when it wakes
// up. For the same reason a lambda that captures must not be a task itself.
//
// The game is built with clang because of them: GCC 12 drops a body that begins with `if (co_await Sure())`, and frees
// the record of `co_await Record({.name = "a"}).Read()` twice.

class TaskRun;

namespace task {

struct Promise {
    TaskRun* run = nullptr;
    std::coroutine_handle<> waiting; // the task that waits for this one
    std::exception_ptr error;

    struct End {
        bool await_ready() noexcept { return false; }
        template <class P>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<P> ended) noexcept {
            auto waiting = ended.promise().waiting;
            return waiting ? waiting : std::noop_coroutine();
        }
        void await_resume() noexcept {}
    };

    std::suspend_always initial_suspend() noexcept { return {}; }
    End final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
};

template <class T>
struct Result : Promise {
    std::optional<T> value;
    void return_value(T result) { value = std::move(result); }
    T Take() { return std::move(*value); }
};

template <>
struct Result<void> : Promise {
    void return_void() {}
    void Take() {}
};

}

template <class T>
class [[nodiscard]] TaskOf {
public:
    struct promise_type : task::Result<T> {
        TaskOf get_return_object() { return TaskOf(std::coroutine_handle<promise_type>::from_promise(*this)); }
    };

    TaskOf(TaskOf&& other) noexcept : frame(std::exchange(other.frame, {})) {}
    TaskOf& operator=(TaskOf&& other) noexcept {
        std::swap(frame, other.frame);
        return *this;
    }
    ~TaskOf() {
        if (frame)
            frame.destroy();
    }

    bool await_ready() const { return false; }
    template <class P>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<P> caller) {
        frame.promise().waiting = caller;
        frame.promise().run = caller.promise().run;
        return frame;
    }
    T await_resume() {
        if (frame.promise().error)
            std::rethrow_exception(frame.promise().error);
        return frame.promise().Take();
    }

private:
    friend class TaskRun;
    explicit TaskOf(std::coroutine_handle<promise_type> frame) : frame(frame) {}
    std::coroutine_handle<promise_type> frame;
};

using Task = TaskOf<void>;

class Signal;

// Something a task waits for. It leaves the list of waits by itself when the task ends first.
class Wait {
public:
    enum class Kind { GameTime, RealTime, Frame, Signal };

    Wait(Kind kind, double seconds) : kind(kind), seconds(seconds) {}
    explicit Wait(Signal& signal);
    ~Wait();
    Wait(const Wait&) = delete;
    Wait& operator=(const Wait&) = delete;

    bool await_ready() const { return false; }
    template <class P>
    void await_suspend(std::coroutine_handle<P> caller) {
        Begin(caller, caller.promise().run);
    }
    void await_resume() {}

private:
    friend class Tasks;
    friend class Signal;
    void Begin(std::coroutine_handle<> caller, TaskRun* run);

    Kind kind;
    double seconds;
    double due = 0;
    bool listed = false;
    std::coroutine_handle<> caller;
    TaskRun* run = nullptr;
    Signal* signal = nullptr;
};

// Waits follow each other without a gap: ten waits of 0.1 seconds take one second, whatever the frames' length up to a
// third of a second. What a longer frame has held up isn't made up for.
inline Wait Seconds(double gameTime) {
    return {Wait::Kind::GameTime, gameTime};
}
inline Wait RealSeconds(double realTime) {
    return {Wait::Kind::RealTime, realTime};
}
inline Wait NextFrame() {
    return {Wait::Kind::Frame, 0};
}

// Lets a task wait for something that code reports: `co_await signal.Fired();`. The task goes on in the next frame.
class Signal {
public:
    Signal() = default;
    ~Signal();
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;

    void Fire();
    Wait Fired() { return Wait(*this); }

private:
    friend class Wait;
    bool fired = false;
    Wait* wait = nullptr;
};

// All tasks that have been started.
class Tasks {
public:
    // Starts a task. Stop ends all tasks of an owner. A task whose owner is null only ends by itself.
    static void Run(const void* owner, Task task);
    static void Stop(const void* owner);
    static bool HasUnfinished(const void* owner);
    // Wakes the tasks that are due by the clock. Called once per frame.
    static void Advance();
    // Real seconds until the next task wakes, at most `atMost`.
    static double SecondsUntilDue(double atMost);
};
