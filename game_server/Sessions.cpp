/*
 * Keeps the players' logins in memory, with a stored copy that the constructor reads back after a
 * restart. Begin replaces a role's session and hands out a token, Find turns a token back into its
 * session, and End drops it. Three maps describe the same sessions, by digest, by role and by
 * address, and must change together. The disk is written outside `guard`, so that lookups don't
 * wait for it.
 */
#include "game_server/Sessions.h"
#include "game_server/Passwords.h"
#include <algorithm>
#include <ctime>
#include <sodium.h>

namespace {

// In seconds by the machine's clock: the players' clock may be set to any day. Each start of a game begins a new
// session, so only a game that is never closed needs this long.
constexpr std::int64_t TokenLasts = 400 * 86400;
// Some networks send each connection of a player from another address.
constexpr std::size_t MostAddresses = 8;

std::string Digest(const std::string& token) {
    unsigned char digest[crypto_generichash_BYTES];
    // Without a key, a token has the same digest after a restart and is found among the stored
    // ones.
    crypto_generichash(digest, sizeof digest, reinterpret_cast<const unsigned char*>(token.data()), token.size(),
                       nullptr, 0);
    // Two hex digits a byte and the closing zero: 32 bytes need 65 characters.
    char text[2 * sizeof digest + 1];
    return sodium_bin2hex(text, sizeof text, digest, sizeof digest);
}

}

Sessions::Sessions(Database& database, Accounts& accounts) : database(database), accounts(accounts) {
    database.Read([&](Connection& db) {
        Rows stored = db.Ask("SELECT digest, role_id, sessions.area, ends, last_ip FROM sessions "
                             "JOIN accounts USING (role_id) WHERE ends >= ? AND NOT banned",
                             std::time(nullptr));
        while (stored.Next())
            Add(stored.Text(0), {stored.Whole(1), static_cast<int>(stored.Whole(2)), stored.Whole(3)}, stored.Text(4));
        return true;
    });
}

std::string Sessions::Begin(std::int64_t roleId, int area, const std::string& address) {
    std::string token = Passwords::NewToken(), digest = Digest(token);
    Session session{roleId, area, std::time(nullptr) + TokenLasts};
    std::lock_guard inTurn(beginning);
    database.WriteIfPossible([&](Connection& db) {
        return db.Do("INSERT OR REPLACE INTO sessions VALUES (?, ?, ?, ?)", roleId, digest, area, session.ends);
    });
    std::lock_guard lock(guard);
    // This must come before Add, which overwrites the role's digest: the old session could then no
    // longer be found and removed.
    Forget(roleId);
    Add(digest, session, address);
    return token;
}

void Sessions::End(std::int64_t roleId) {
    {
        std::lock_guard lock(guard);
        Forget(roleId);
    }
    database.Write([&](Connection& db) { return db.Do("DELETE FROM sessions WHERE role_id = ?", roleId); });
}

std::optional<Session> Sessions::Find(const std::string& token, const std::string& address) {
    std::string digest = Digest(token);
    std::unique_lock lock(guard);
    auto found = byDigest.find(digest);
    if (found == byDigest.end() || found->second.session.ends < std::time(nullptr))
        return std::nullopt;
    // This is a copy, since another login of the role may erase the entry once the lock is
    // released.
    Session session = found->second.session;
    bool moved = Arrive(found->second, address);
    lock.unlock();
    if (moved)
        accounts.SetLastIp(session.roleId, address);
    return session;
}

bool Sessions::IsAnybodyAt(const std::string& address) {
    std::lock_guard lock(guard);
    auto there = byAddress.find(address);
    // The set is ordered by end, so its last entry tells whether any session still runs. Leave
    // removes empty sets, so there is a last entry.
    return there != byAddress.end() && there->second.rbegin()->first >= std::time(nullptr);
}

std::set<std::int64_t> Sessions::RolesAt(const std::string& address) {
    std::lock_guard lock(guard);
    std::set<std::int64_t> roles;
    if (auto there = byAddress.find(address); there != byAddress.end())
        for (auto [ends, roleId] : there->second)
            roles.insert(roleId);
    return roles;
}

void Sessions::Add(const std::string& digest, Session session, const std::string& address) {
    Arrive(byDigest[digest] = {session}, address);
    digestOfRole[session.roleId] = digest;
}

bool Sessions::Arrive(OpenSession& open, const std::string& address) {
    if (std::ranges::find(open.addresses, address) != open.addresses.end())
        return false;
    // A ninth address pushes out the one that arrived first. Using a known address again doesn't
    // move it back in this order.
    if (open.addresses.size() == MostAddresses) {
        Leave(open, open.addresses.front());
        open.addresses.erase(open.addresses.begin());
    }
    open.addresses.push_back(address);
    byAddress[address].emplace(open.session.ends, open.session.roleId);
    return true;
}

void Sessions::Leave(const OpenSession& open, const std::string& address) {
    auto& there = byAddress.at(address);
    // The pair must equal the one that Arrive put in, so `ends` must not change while a session is
    // open.
    there.erase({open.session.ends, open.session.roleId});
    if (there.empty())
        byAddress.erase(address);
}

void Sessions::Forget(std::int64_t roleId) {
    auto known = digestOfRole.extract(roleId);
    if (!known)
        return;
    // Add fills both maps, so a role with a digest has its session here.
    OpenSession open = std::move(byDigest.extract(known.mapped()).mapped());
    for (const std::string& address : open.addresses)
        Leave(open, address);
}
