#pragma once
#include "engine/Application.h"
#include "persistence/EncryptionCode.h"
#include "server/WireRecords.h"

// The messages that a game sends to the server, and how it reads the answers.

constexpr auto GuildAccount = "VuzuZodurud2";

inline PlayerData Account(const std::string& name, const std::string& password = "123456789012", int area = 1) {
    PlayerData account;
    account.account = name;
    account.password = password;
    account.areaId = area;
    return account;
}

inline std::string SharedLogin(const std::string& name, int area) {
    return ToJson(Account(name, Application::Setting("password." + name), area));
}

inline std::string Question(const std::string& name, const std::string& area, const std::string& token) {
    PGRole question;
    question.account = name;
    question.areaId = area;
    question.token = token;
    return ToJson(question);
}

inline std::string Upload(const std::string& token, const PGSave& save) {
    UpRole envelope;
    envelope.update = ToJson(save);
    envelope.token = token;
    return ToJson(envelope);
}

inline std::string Upload(const std::string& token, const std::string& packed) {
    PGSave save;
    save.playerData1 = packed;
    return Upload(token, save);
}

template <class Reply>
Reply Read(const std::string& answer) {
    Reply reply;
    FromJson(answer, reply);
    return reply;
}
