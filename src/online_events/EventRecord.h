#pragma once
#include "online_events/Entrant.h"
#include "server/SharedRecord.h"

// An event's shared record as this game last saw it.
//
// Whatever a player does in an event takes the same steps. The record is read, and a rule says whether he may. The
// fight is worked out once. For the write a fresh copy is read, the same rule is asked again, and the fight is booked
// in it. Only when the server has accepted that does the role pay or get anything.
template <class T>
class EventRecord {
public:
    // Returns why the player may not act, in words for him; "" when he may.
    using Rule = std::function<std::string(const T&, const Entrant&)>;
    // Changes the record. It may run several times, each time on a newer copy.
    using Change = std::function<void(T&, const Entrant&)>;

    explicit EventRecord(SharedAccount account) : account(std::move(account)) {}

    explicit operator bool() const { return held.has_value(); }
    const T& operator*() const { return *held; }
    const T* operator->() const { return &*held; }

    // Reads the record, and asks the rule about it. Returns false after the player was told why not.
    TaskOf<bool> Read(Rule rule = {}) {
        std::optional<T> read = co_await SharedRecord<T>(account).Read();
        if (!read)
            co_return false;
        held = std::move(read);
        co_return Allows(rule);
    }

    // Makes the change if the rule allows it. Returns whether the server has it by now; false after the player was told
    // why not.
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
