#pragma once
#include "online_events/Entrant.h"
#include "server/SharedRecord.h"

// An event's shared record as this game last saw it.
//
// Whatever a player does to an event goes the same way: the record is read, and a rule says why he may not; the fight
// is worked out once; on the copy that comes with the write the same rule is asked again, and the fight is booked; and
// only when the server has taken that does the role pay or get anything.
template <class T>
class EventRecord {
public:
    // Why the player may not, in words for him; "" when he may.
    using Rule = std::function<std::string(const T&, const Entrant&)>;
    // May run several times, each time on a newer copy.
    using Change = std::function<void(T&, const Entrant&)>;

    explicit EventRecord(SharedAccount account) : account(std::move(account)) {}

    explicit operator bool() const { return held.has_value(); }
    const T& operator*() const { return *held; }
    const T* operator->() const { return &*held; }

    // False after the player was told why not.
    TaskOf<bool> Read(Rule rule = {}) {
        std::optional<T> read = co_await SharedRecord<T>(account).Read();
        if (!read)
            co_return false;
        held = std::move(read);
        co_return Allows(rule);
    }

    // Whether the server has the change by now; false after the player was told why not.
    TaskOf<bool> Write(Rule rule, Change change) {
        std::optional<T> changed;
        bool needless = false;
        bool written = co_await SharedRecord<T>(account).Change([&](T& fresh) {
            held = fresh;
            if (!Allows(rule))
                return false;
            change(fresh, Entrant::Current());
            needless = ToJson(fresh) == ToJson(*held);
            changed = fresh;
            return !needless;
        });
        if (written)
            held = std::move(changed);
        co_return written || needless;
    }

    // Asks the rule about the copy that is held, and tells the player its refusal.
    bool Allows(const Rule& rule) const {
        std::string refusal = rule ? rule(*held, Entrant::Current()) : "";
        if (!refusal.empty())
            account.Tell(refusal);
        return refusal.empty();
    }

private:
    SharedAccount account;
    std::optional<T> held;
};
