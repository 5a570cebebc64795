#pragma once
#include "engine/Application.h"
#include "game_server/Admission.h"
#include "model/Player.h"
#include "tests/ServerFixture.h"

// Three roles whose games change one shared record at the same moment, by the game's real rules, on a real server.
template <class Record>
class AtOnce : public GameServerTest {
protected:
    using Change = std::function<bool(Record&, const Player&)>;

    AtOnce(std::string account, int area) : account(std::move(account)), area(area) {
        NewPlayer("member");
        for (int id = 0; Player & role : roles) {
            role.id = std::to_string(++id);
            role.nickName = "一二三四五六七";
            role.attack2 = role.maxHp2 = role.ce2 = 1e9f;
            role.SetGold(1e15);
            role.log->signlist = {"2026-01-05"};
        }
    }

    PGData Borrow() const { return Login(Account(account, area, Application::Setting("password." + account))); }
    Record Stored() const { return Unpack<Record>(Borrow().roleInfo.playerData1).value(); }

    // Lets all three roles make the change on the same copy of the record, and returns how many writes were accepted. A
    // game that is told to read the record again does so, and tries once more.
    int CountAccepted(const Change& change) {
        std::vector<PGData> copies;
        for (std::size_t i = 0; i < roles.size(); i++)
            copies.push_back(Borrow());
        int taken = 0;
        for (std::size_t i = 0; i < roles.size(); i++) {
            std::string code = Write(copies[i], change, roles[i]);
            if (code == "409")
                code = Write(Borrow(), change, roles[i]);
            EXPECT_TRUE(code == "200" || code.empty()) << code;
            taken += code == "200";
        }
        return taken;
    }
    std::string Write(const PGData& copy, const Change& change, const Player& role) const {
        Record record = Unpack<Record>(copy.roleInfo.playerData1).value();
        if (!change(record, role))
            return "";
        ExpectTakenWhole(UnpackText(copy.roleInfo.playerData1).value(), record);
        return Upload("update", copy.token, Save(ToJson(record))).code;
    }
    // Expects the server to take over all that a game has sent. It silently drops what it doesn't expect a game to
    // write.
    void ExpectTakenWhole(const std::string& lent, Record sent) const {
        auto admitted = Admitted(RecordRules::Of(account), Json::Parse(lent).value(), Json::Parse(ToJson(sent)).value(),
                                 DateTime::ParseOrZero(server->Command("clock")));
        Record taken;
        FromJson(admitted.value_or(Json()).Text(), taken);
        // The server itself works out these two members.
        if constexpr (requires { sent.old; })
            sent.old = taken.old;
        if constexpr (requires { sent.logWin; })
            sent.lv = taken.lv;
        EXPECT_TRUE(ToJson(taken) == ToJson(sent)) << ToJson(taken).substr(0, 3000) << "\n"
                                                   << ToJson(sent).substr(0, 3000);
    }

    std::string account;
    int area;
    std::array<Player, 3> roles;
};
