/*
 * Reads and changes packed records that live in shared accounts on the server. Read fetches one
 * with "getRole". Change makes a round of three steps: Borrow logs in for a fresh copy and a
 * token, the caller's function turns that copy into a new one, and HandBack uploads it with the
 * token. The answer "409" starts the next round. An empty optional from any step means that there
 * is nothing to go on with, and the callers pass it up or stop.
 */
#include "server/SharedRecord.h"
#include "engine/Application.h"
#include "engine/Numbers.h"
#include "model/World.h"
#include "server/WaitNote.h"

namespace {

constexpr int MostTries = 8;
constexpr auto WrittenByAnother = "409";

}

void SharedAccount::Tell(const std::string& text) const {
    showMessage ? showMessage(text) : Game().ShowTip(text);
}

void SharedAccess::TellDamaged(const SharedAccount& account, int code) {
    account.Tell("账号数据错误" + numbers::Text(code));
}

// The size is checked first, as a reply that is too short has no message worth showing. With code
// 7 it gives "账号异常7", while a longer reply without a packed record gives the server's message and
// then "-账号数据错误7".
std::string SharedAccess::Fault(const std::string& reply, const PlayerData& stored, const std::string& message,
                                int code) {
    if (reply.size() < LoginRole::ShortestReply)
        return "账号异常" + numbers::Text(code);
    if (!IsPacked(stored.playerData1))
        return message + "-账号数据错误" + numbers::Text(code);
    return "";
}

TaskOf<std::optional<std::string>> SharedAccess::Ask(SharedAccount account, std::string word, std::string body, By by) {
    LoginRole& server = *LoginRole::instance;
    // Without showMessage, LoginRole::Ask makes the request. With it, the request goes through
    // Post, so that a lost connection is told by the account's own function.
    if (!account.showMessage)
        co_return co_await server.Ask(std::move(word), std::move(body), by, account.android);
    WaitNote note(by == By::Player);
    HttpReply reply = co_await server.Post(std::move(word), std::move(body), account.android);
    if (reply.error.empty())
        co_return std::move(reply.text);
    account.Tell(reply.error);
    co_return std::nullopt;
}

TaskOf<std::optional<std::string>> SharedAccess::Read(SharedAccount account, By by) {
    LoginRole& server = *LoginRole::instance;
    PGRole request;
    request.account = account.name;
    request.areaId = numbers::Text(account.area);
    request.token = server.token;
    auto reply = co_await Ask(account, "getRole", ToJson(request), by);
    if (!reply)
        co_return std::nullopt;
    PlayerData stored;
    FromJson(*reply, stored);
    if (std::string fault = Fault(*reply, stored, stored.message, account.readCode); !fault.empty()) {
        // An answer of full length gets `afterMessage` if the account has one. Otherwise
        // `unreadable` replaces the fault only when the server gave no reason of its own.
        if (!account.afterMessage.empty() && reply->size() >= LoginRole::ShortestReply)
            account.Tell(stored.message + account.afterMessage);
        else
            account.Tell(stored.message.empty() && !account.unreadable.empty() ? account.unreadable : fault);
        co_return std::nullopt;
    }
    server.TakeTime(stored.time);
    co_return stored.playerData1;
}

TaskOf<std::optional<std::string>> SharedAccess::LogIn(SharedAccount account) {
    PlayerData login;
    login.account = account.name;
    login.password = Application::Setting("password." + account.name);
    login.areaId = account.area;
    auto reply = co_await Ask(account, "login", ToJson(login), By::Player);
    // Only a readable answer with an empty token leads to the second login below. Any other reply
    // goes back as it is, and Borrow judges it.
    if (PGData answer; !reply || !FromJson(*reply, answer) || !answer.token.empty())
        co_return reply;
    // The server lends records only to addresses with a known player, and a player's address may have changed. This
    // read makes the new one known, as it carries the player's token.
    if (!co_await Read(account, By::Player))
        co_return std::nullopt;
    co_return co_await Ask(account, "login", ToJson(login), By::Player);
}

TaskOf<std::optional<PGData>> SharedAccess::Borrow(SharedAccount account) {
    auto reply = co_await LogIn(account);
    if (!reply)
        co_return std::nullopt;
    PGData fresh;
    FromJson(*reply, fresh);
    if (std::string fault = Fault(*reply, fresh.roleInfo, fresh.message, account.writeCode); !fault.empty()) {
        account.Tell(fault);
        co_return std::nullopt;
    }
    LoginRole::instance->TakeTime(fresh.time);
    co_return fresh;
}

TaskOf<std::optional<PCode>> SharedAccess::HandBack(SharedAccount account, std::string token, std::string packed) {
    // Stops a damaged record before it replaces the good one on the server. The default limit of 0
    // lets every size through.
    if (packed.size() < account.shortestPacked) {
        TellDamaged(account, account.writeCode);
        co_return std::nullopt;
    }
    PGSave save;
    save.playerData1 = std::move(packed);
    UpRole envelope;
    envelope.update = ToJson(save);
    envelope.account = account.name;
    envelope.token = std::move(token);
    auto reply = co_await Ask(account, "update", ToJson(envelope), By::Player);
    if (!reply)
        co_return std::nullopt;
    PCode written;
    FromJson(*reply, written);
    co_return written;
}

TaskOf<bool> SharedAccess::Change(SharedAccount account, std::function<std::string(const std::string&)> change) {
    std::optional<PCode> written;
    // Each round logs in again, because a token is good for one write and `change` must see what
    // the others wrote. After eight answers of "409" the last one is handled below as a refusal.
    for (int tries = 0; tries < MostTries; tries++) {
        auto fresh = co_await Borrow(account);
        // A failed Borrow and a `change` that declines both give "", and both end in false without
        // a write.
        std::string changed = fresh ? change(fresh->roleInfo.playerData1) : "";
        if (changed.empty())
            co_return false;
        written = co_await HandBack(account, fresh->token, std::move(changed));
        if (!written)
            co_return false;
        if (written->code != WrittenByAnother)
            break;
    }
    LoginRole& server = *LoginRole::instance;
    // An account with showMessage gets here only on success; its refusals are worded by RefusalOf
    // and told through Tell.
    if (!account.showMessage || written->code == "200")
        co_return server.CheckAccepted(*written, account.failure);
    account.Tell(server.RefusalOf(account.failure, *written));
    co_return false;
}
