#include "game_server/SharedRecords.h"
#include "engine/Resources.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>
#include <stdexcept>

namespace {

// What players are told and given is written by those who run the server only.
constexpr std::string_view Announcements[] = {"NoticeAccount", "CDKAccount"};

// A record's maintenance switch has one of these names.
constexpr std::string_view Switches[] = {"error", "sw", "erro"};

bool IsObject(Connection& db, std::string_view json) {
    Rows answer = db.Ask("SELECT CASE WHEN json_valid(?1) THEN json_type(?1) = 'object' ELSE 0 END", json);
    return answer.Next() && answer.Whole(0);
}

std::string Patched(Connection& db, std::string_view json, std::string_view members) {
    Rows answer = db.Ask("SELECT json_patch(?, ?)", json, members);
    answer.Next();
    return answer.Text(0);
}

std::string WithSwitchesOf(Connection& db, const std::string& stored, std::string json) {
    for (std::string_view name : Switches) {
        Rows values = db.Ask("SELECT ? -> ?3, ?2 -> ?3", stored, json, name);
        values.Next();
        std::string before = values.Text(0);
        if (!before.empty() && before != values.Text(1))
            json = Patched(db, json, "{\"" + std::string(name) + "\":" + before + "}");
    }
    return json;
}

}

SharedRecords::SharedRecords(Database& database) : database(database) {
    database.Read([&](Connection& db) {
        Rows records = db.Ask("SELECT key, value FROM json_each(?)", Resources::Text("Server/shared_records"));
        while (records.Next())
            first[records.Text(0)] = records.Text(1);
        return true;
    });
}

std::vector<std::string> SharedRecords::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, record] : first)
        names.push_back(name);
    return names;
}

SharedRecords::Stored SharedRecords::ReadFrom(Connection& db, const std::string& account, int area) {
    Rows stored = db.Ask("SELECT version, record FROM shared WHERE account = ? AND area = ?", account, area);
    if (stored.Next())
        return {stored.Whole(0), stored.Text(1)};
    return {0, first.at(account)};
}

SharedRecords::Stored SharedRecords::Read(const std::string& account, int area) {
    return database.Read([&](Connection& db) { return ReadFrom(db, account, area); });
}

void SharedRecords::Store(Connection& db, const std::string& account, int area, const Stored& record) {
    db.Do("INSERT OR REPLACE INTO shared VALUES (?, ?, ?, ?)", account, area, record.version, record.json);
}

SharedRecords::Outcome SharedRecords::Write(const Session& session, const std::string& packed) {
    if (std::ranges::find(Announcements, session.shared) != std::end(Announcements))
        return Outcome::ReadOnly;
    std::string json;
    try {
        json = EncryptionCode::DecompressString(packed);
    } catch (const std::runtime_error&) {
        return Outcome::NoRecord;
    }
    return database.Write([&](Connection& db) {
        if (!IsObject(db, json))
            return Outcome::NoRecord;
        Stored stored = ReadFrom(db, session.shared, session.area);
        // Asked again in here: two uploads with one token may arrive together.
        Rows token = db.Ask("SELECT version FROM tokens WHERE digest = ?", session.digest);
        if (!token.Next() || token.Whole(0) != stored.version)
            return Outcome::Outdated;
        Store(db, session.shared, session.area, {stored.version + 1, WithSwitchesOf(db, stored.json, json)});
        db.Do("UPDATE tokens SET version = ? WHERE digest = ?", stored.version + 1, session.digest);
        return Outcome::Written;
    });
}

bool SharedRecords::Edit(const std::string& account, int area, const std::string& members) {
    return database.Write([&](Connection& db) {
        if (!IsObject(db, members))
            return false;
        Stored stored = ReadFrom(db, account, area);
        Store(db, account, area, {stored.version + 1, Patched(db, stored.json, members)});
        return true;
    });
}
