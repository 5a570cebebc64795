#include "game_server/Passwords.h"
#include <sodium.h>
#include <stdexcept>

namespace {

// A password is twelve digits that no player has chosen, so no word list finds it. Half a millisecond of Argon2
// makes each one in a stolen database cost years of a processor, and lets everybody in at once after maintenance.
constexpr unsigned long long Rounds = 1;
constexpr std::size_t Memory = 512 << 10;

}

std::string Passwords::Hash(const std::string& password) {
    char hash[crypto_pwhash_STRBYTES];
    if (crypto_pwhash_str(hash, password.data(), password.size(), Rounds, Memory) != 0)
        throw std::runtime_error("no memory to hash a password");
    return hash;
}

bool Passwords::Matches(const std::string& password, const std::string& hash) {
    return crypto_pwhash_str_verify(hash.c_str(), password.data(), password.size()) == 0;
}

bool Passwords::IsOutdated(const std::string& hash) {
    return crypto_pwhash_str_needs_rehash(hash.c_str(), Rounds, Memory) != 0;
}

bool Passwords::AreEqualSecrets(const std::string& one, const std::string& other) {
    return one.size() == other.size() && sodium_memcmp(one.data(), other.data(), one.size()) == 0;
}

std::string Passwords::NewToken() {
    unsigned char bytes[24];
    randombytes_buf(bytes, sizeof bytes);
    char text[sodium_base64_ENCODED_LEN(sizeof bytes, sodium_base64_VARIANT_URLSAFE_NO_PADDING)];
    return sodium_bin2base64(text, sizeof text, bytes, sizeof bytes, sodium_base64_VARIANT_URLSAFE_NO_PADDING);
}
