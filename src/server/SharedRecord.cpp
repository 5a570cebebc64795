#include "server/SharedRecord.h"
#include "engine/Application.h"
#include "engine/Numbers.h"
#include "model/World.h"

namespace {

constexpr int MostTries = 8;
constexpr auto WrittenByAnother = "409";

}

bool SharedAccess::HasRecord(const std::string& reply, const PlayerData& stored, const std::string& message, int code) {
    if (reply.size() < LoginRole::ShortestReply)
        Game().ShowTip("账号异常" + numbers::Text(code));
    else if (stored.playerData1.find("H4sIAA") == std::string::npos)
        Game().ShowTip(message + "-账号数据错误" + numbers::Text(code));
    else
        return true;
    return false;
}

TaskOf<std::optional<std::string>> SharedAccess::Read(SharedAccount account, By by) {
    LoginRole& server = *LoginRole::instance;
    PGRole request;
    request.account = account.name;
    request.areaId = numbers::Text(account.area);
    request.token = server.token;
    auto reply = co_await server.Ask("getRole", ToJson(request), by, account.android);
    if (!reply)
        co_return std::nullopt;
    PlayerData stored;
    FromJson(*reply, stored);
    if (!HasRecord(*reply, stored, stored.message, account.readCode))
        co_return std::nullopt;
    server.TakeTime(stored.time);
    co_return stored.playerData1;
}

TaskOf<bool> SharedAccess::Change(SharedAccount account, std::function<std::string(const std::string&)> change) {
    LoginRole& server = *LoginRole::instance;
    PlayerData login;
    login.account = account.name;
    login.password = Application::Setting("password." + account.name);
    login.areaId = account.area;

    PCode written;
    for (int tries = 0; tries < MostTries; tries++) {
        auto reply = co_await server.Ask("login", ToJson(login), By::Player, account.android);
        if (!reply)
            co_return false;
        PGData fresh;
        FromJson(*reply, fresh);
        if (!HasRecord(*reply, fresh.roleInfo, fresh.message, account.writeCode))
            co_return false;
        server.TakeTime(fresh.time);

        PGSave save;
        save.playerData1 = change(fresh.roleInfo.playerData1);
        if (save.playerData1.empty() || save.playerData1.size() < account.least)
            co_return false;

        UpRole envelope;
        envelope.update = ToJson(save);
        envelope.account = account.name;
        envelope.token = fresh.token;
        reply = co_await server.Ask("update", ToJson(envelope), By::Player, account.android);
        if (!reply)
            co_return false;
        written = {};
        FromJson(*reply, written);
        if (written.code != WrittenByAnother)
            break;
    }
    co_return server.Taken(written, account.failure);
}
