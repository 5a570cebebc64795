#include "game_server/Sessions.h"
#include <ctime>
#include <sodium.h>

namespace {

// By the machine's clock: the players' clock may be set to any day.
constexpr std::int64_t PlayersToken = 30 * 86400, SharedToken = 600;

std::string NewToken() {
    unsigned char bytes[24];
    randombytes_buf(bytes, sizeof bytes);
    char text[sodium_base64_ENCODED_LEN(sizeof bytes, sodium_base64_VARIANT_URLSAFE_NO_PADDING)];
    return sodium_bin2base64(text, sizeof text, bytes, sizeof bytes, sodium_base64_VARIANT_URLSAFE_NO_PADDING);
}

std::string Digest(const std::string& token) {
    unsigned char digest[crypto_generichash_BYTES];
    crypto_generichash(digest, sizeof digest, reinterpret_cast<const unsigned char*>(token.data()), token.size(),
                       nullptr, 0);
    char text[2 * sizeof digest + 1];
    return sodium_bin2hex(text, sizeof text, digest, sizeof digest);
}

}

std::string Sessions::Begin(std::int64_t roleId, int area) {
    return Add({"", roleId, "", area, 0}, PlayersToken);
}

std::string Sessions::BeginShared(const std::string& account, int area, std::int64_t version) {
    return Add({"", 0, account, area, version}, SharedToken);
}

std::string Sessions::Add(const Session& session, std::int64_t seconds) {
    std::string token = NewToken();
    std::int64_t now = std::time(nullptr);
    database.WriteSoon([&](Connection& db) {
        db.Do("DELETE FROM tokens WHERE ends < ?", now);
        if (session.roleId)
            db.Do("DELETE FROM tokens WHERE role_id = ?", session.roleId);
        return db.Do("INSERT INTO tokens VALUES (?, ?, ?, ?, ?, ?)", Digest(token), session.roleId, session.shared,
                     session.area, session.version, now + seconds);
    });
    return token;
}

std::optional<Session> Sessions::Find(const std::string& token) {
    std::string digest = Digest(token);
    return database.Read([&](Connection& db) -> std::optional<Session> {
        Rows found = db.Ask("SELECT role_id, shared, area, version FROM tokens WHERE digest = ? AND ends >= ?", digest,
                            std::int64_t{std::time(nullptr)});
        if (!found.Next())
            return std::nullopt;
        return Session{digest, found.Whole(0), found.Text(1), static_cast<int>(found.Whole(2)), found.Whole(3)};
    });
}
