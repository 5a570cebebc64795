#include "game_server/Sessions.h"
#include "game_server/Passwords.h"
#include <ctime>
#include <sodium.h>

namespace {

// By the machine's clock: the players' clock may be set to any day.
constexpr std::int64_t TokenLasts = 30 * 86400;

std::string Digest(const std::string& token) {
    unsigned char digest[crypto_generichash_BYTES];
    crypto_generichash(digest, sizeof digest, reinterpret_cast<const unsigned char*>(token.data()), token.size(),
                       nullptr, 0);
    char text[2 * sizeof digest + 1];
    return sodium_bin2hex(text, sizeof text, digest, sizeof digest);
}

}

Sessions::Sessions(Database& database) : database(database) {
    database.Read([&](Connection& db) {
        Rows stored = db.Ask("SELECT digest, role_id, area, ends FROM sessions WHERE ends >= ?", std::time(nullptr));
        while (stored.Next()) {
            byDigest[stored.Text(0)] = {stored.Whole(1), static_cast<int>(stored.Whole(2)), stored.Whole(3)};
            digestOfRole[stored.Whole(1)] = stored.Text(0);
        }
        return true;
    });
}

std::string Sessions::Begin(std::int64_t roleId, int area) {
    std::string token = Passwords::NewToken(), digest = Digest(token);
    Session session{roleId, area, std::time(nullptr) + TokenLasts};
    std::lock_guard inTurn(beginning);
    database.WriteIfPossible([&](Connection& db) {
        return db.Do("INSERT OR REPLACE INTO sessions VALUES (?, ?, ?, ?)", roleId, digest, area, session.ends);
    });
    std::lock_guard lock(guard);
    Forget(roleId);
    byDigest[digest] = session;
    digestOfRole[roleId] = digest;
    return token;
}

void Sessions::End(std::int64_t roleId) {
    {
        std::lock_guard lock(guard);
        Forget(roleId);
    }
    database.Write([&](Connection& db) { return db.Do("DELETE FROM sessions WHERE role_id = ?", roleId); });
}

void Sessions::Forget(std::int64_t roleId) {
    if (auto known = digestOfRole.extract(roleId))
        byDigest.erase(known.mapped());
}

std::optional<Session> Sessions::Find(const std::string& token) {
    std::string digest = Digest(token);
    std::lock_guard lock(guard);
    auto found = byDigest.find(digest);
    if (found == byDigest.end() || found->second.ends < std::time(nullptr))
        return std::nullopt;
    return found->second;
}
