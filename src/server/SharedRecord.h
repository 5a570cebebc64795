#pragma once
#include "persistence/EncryptionCode.h"
#include "server/LoginRole.h"
#include "server/Untrusted.h"

// Where a record that all players share is kept on the server, and what is said when it can't be reached.
struct SharedAccount {
    std::string name; // its password is a setting
    int area = 0;
    int readCode = 7, writeCode = 9; // numbers at the end of the error messages
    std::string failure = "CCC";     // marks the message about a write that was refused
    bool android = false;            // kept by the Android server whatever the platform
    std::size_t shortestPacked = 0;  // a packed record shorter than that is damaged and isn't written
    std::string unreadable = {};     // said when a read brings neither a record nor a reason
    std::string afterMessage = {};   // if that read brings an answer: said after its message, in place of `unreadable`
    // Tells the player of a failure, in place of the role's screen. It may also stay silent.
    void (*showMessage)(const std::string& text) = nullptr;

    void Tell(const std::string& text) const;
};

// The exchange behind SharedRecord.
class SharedAccess {
public:
    // Who asks: the player, or the game by itself, which reports a lost connection once only.
    using By = LoginRole::By;

    // The packed record, or none after the player was told why.
    static TaskOf<std::optional<std::string>> Read(SharedAccount account, By by);
    // Logs in as the account, lets `change` work on the copy that comes with the login, and writes the result. The
    // server merges it with what others wrote in between; where it can't, all of it happens again. An empty text from
    // `change` leaves the record as it is.
    static TaskOf<bool> Change(SharedAccount account, std::function<std::string(const std::string&)> change);
    // Tells the player that the record can't be used.
    static void TellDamaged(const SharedAccount& account, int code);

private:
    static TaskOf<std::optional<std::string>> Ask(SharedAccount account, std::string word, std::string body, By by);
    static TaskOf<std::optional<std::string>> LogIn(SharedAccount account);
    // The record as it is now, with the token for one write of it.
    static TaskOf<std::optional<PGData>> Borrow(SharedAccount account);
    static TaskOf<std::optional<PCode>> HandBack(SharedAccount account, std::string token, std::string packed);
    // Why the reply holds no record; "" when it does.
    static std::string Fault(const std::string& reply, const PlayerData& stored, const std::string& message, int code);
};

// A record that all players read and change: a guild, an event, the horn. It is stored whole, so a change is always
// made on a fresh copy:
//
//     SharedRecord<SuoNaType> horn({.name = "SuoNa", .area = 7});
//     std::optional<SuoNaType> read = co_await horn.Read();
//     bool written = co_await horn.Change([=](SuoNaType& fresh) {
//         fresh.radioID = id;
//         return true; // false leaves the record as it is
//     });
//
// What the server takes of a change is stated for each record in game_server/RecordShapes.cpp, where a new field needs
// its line, and how it merges the changes of many in RecordRules.cpp.
// The change may run several times, each time on a newer copy. Run it on the kept object when it costs the player
// something: leaving the page must not end it halfway.
template <class T>
class SharedRecord {
public:
    explicit SharedRecord(SharedAccount account) : account(std::move(account)) {}

    TaskOf<std::optional<T>> Read(SharedAccess::By by = SharedAccess::By::Player) const { return Fetch(account, by); }
    TaskOf<bool> Change(std::function<bool(T&)> change) const {
        return SharedAccess::Change(account,
                                    [account = account, change = std::move(change)](const std::string& packed) {
                                        std::optional<T> record = UnpackUntrusted<T>(packed);
                                        if (!record)
                                            SharedAccess::TellDamaged(account, account.writeCode);
                                        return record && change(*record) ? Pack(*record) : "";
                                    });
    }

private:
    static TaskOf<std::optional<T>> Fetch(SharedAccount account, SharedAccess::By by) {
        std::optional<std::string> packed = co_await SharedAccess::Read(account, by);
        std::optional<T> record = packed ? UnpackUntrusted<T>(*packed) : std::nullopt;
        if (packed && !record && by == SharedAccess::By::Player)
            SharedAccess::TellDamaged(account, account.readCode);
        co_return record;
    }

    SharedAccount account;
};
