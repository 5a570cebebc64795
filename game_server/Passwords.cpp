#include "game_server/Passwords.h"
#include <semaphore>
#include <sodium.h>
#include <stdexcept>

namespace {

// About 20 ms each. Only a few at a time, or a rush of logins would take all memory.
constexpr unsigned long long Rounds = 2;
constexpr std::size_t Memory = 19 << 20;
std::counting_semaphore<> turns(4);

class Turn {
public:
    Turn() { turns.acquire(); }
    ~Turn() { turns.release(); }
};

}

std::string Passwords::Hash(const std::string& password) {
    Turn turn;
    char hash[crypto_pwhash_STRBYTES];
    if (crypto_pwhash_str(hash, password.data(), password.size(), Rounds, Memory) != 0)
        throw std::runtime_error("no memory to hash a password");
    return hash;
}

bool Passwords::Match(const std::string& password, const std::string& hash) {
    Turn turn;
    return crypto_pwhash_str_verify(hash.c_str(), password.data(), password.size()) == 0;
}

bool Passwords::Same(const std::string& one, const std::string& other) {
    return one.size() == other.size() && sodium_memcmp(one.data(), other.data(), one.size()) == 0;
}
