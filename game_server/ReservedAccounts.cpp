#include "game_server/ReservedAccounts.h"
#include "engine/Numbers.h"
#include "game_server/Accounts.h"
#include "game_server/Json.h"
#include "persistence/EncryptionCode.h"
#include <ctime>

namespace {

// All roles that have an account, a save, a rank, a session or a place in a guild.
std::set<std::int64_t> KnownRoles(Connection& db) {
    std::set<std::int64_t> known;
    for (Rows roles = db.Ask("SELECT role_id FROM accounts UNION SELECT role_id FROM saves "
                             "UNION SELECT role_id FROM ranks UNION SELECT role_id FROM sessions");
         roles.Next();)
        known.insert(roles.Whole(0));
    // Members' games write these numbers themselves. Newcomers get those after the highest, so huge ones don't count.
    constexpr std::int64_t MostBehindTheLast = 10'000;
    std::int64_t highest = (known.empty() ? Accounts::FirstRoleId : *known.rbegin()) + MostBehindTheLast;
    for (Rows guilds = db.Ask("SELECT packed FROM versions WHERE account = 'VuzuZodurud2'"); guilds.Next();)
        if (auto guild = Json::Parse(UnpackText(guilds.Text(0)).value_or("")))
            for (const Json& member : (*guild)["gangNumberList"].Entries())
                if (int number = numbers::ParseInt(member["id"].String());
                    number >= Accounts::FirstRoleId && number <= highest)
                    known.insert(number);
    return known;
}

}

std::set<std::int64_t> ReserveAccounts(Database& database, std::set<std::int64_t> lost) {
    return database.Write([&](Connection& db) {
        std::set<std::int64_t> reserved;
        lost.merge(KnownRoles(db));
        for (std::int64_t number : lost)
            // No game may send such a name or area, and no password has this hash. Numbers are given out in order, so
            // the player registered no earlier than the one before him.
            if (db.Do("INSERT OR IGNORE INTO accounts (role_id, account, area, password, registered) "
                      "VALUES (?1, '', -?1, '', coalesce((SELECT registered FROM accounts WHERE role_id < ?1 "
                      "ORDER BY role_id DESC LIMIT 1), ?2))",
                      number, std::time(nullptr)))
                reserved.insert(number);
        return reserved;
    });
}
