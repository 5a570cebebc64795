/*
 * Keeps two JSON files of keys and texts in the home folder, one plain and one whose values are
 * encrypted. Each call asks for its store anew, which passes the current home folder's path to
 * SwitchTo before anything is read or set. Credentials go through Encrypt on their way in and
 * Decrypt on their way out, and both take the key from OwnKey, which reads it from its file on
 * each call.
 */
#include "engine/Preferences.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/KeyValueFile.h"
#include "engine/Numbers.h"
#include <algorithm>
#include <array>
#include <sodium.h>

namespace {

namespace fs = std::filesystem;

KeyValueFile& PreferencesFile() {
    static KeyValueFile store;
    return store.SwitchTo(fs::path(Application::HomeFolder()) / "preferences.json");
}

KeyValueFile& CredentialsFile() {
    static KeyValueFile store;
    return store.SwitchTo(fs::path(Application::HomeFolder()) / "credentials.json");
}

using Key = std::array<unsigned char, crypto_secretbox_KEYBYTES>;

// A random key of this home folder, readable by its owner only.
Key OwnKey() {
    fs::path file = fs::path(Application::HomeFolder()) / "credentials.key";
    Key key;
    // A file that is absent or has another length gives way to a new random key. Credentials
    // encrypted with an earlier key then read as "".
    if (auto stored = Files::Read(file); stored && stored->size() == key.size()) {
        std::ranges::copy(*stored, key.begin());
        return key;
    }
    randombytes_buf(key.data(), key.size());
    Files::ReplacePrivate(file, {reinterpret_cast<const char*>(key.data()), key.size()});
    return key;
}

std::string Encrypt(std::string_view text) {
    // Laid out as nonce, then authentication tag, then encrypted text. A text of 5 bytes makes 24
    // + 16 + 5 = 45 bytes, which become 60 characters of base64.
    std::string box(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + text.size(), '\0');
    auto* bytes = reinterpret_cast<unsigned char*>(box.data());
    // A nonce must not serve twice with the same key, so each call draws a new one. It isn't
    // secret and leads the box, where Decrypt finds it.
    randombytes_buf(bytes, crypto_secretbox_NONCEBYTES);
    crypto_secretbox_easy(bytes + crypto_secretbox_NONCEBYTES, reinterpret_cast<const unsigned char*>(text.data()),
                          text.size(), bytes, OwnKey().data());
    std::string readable(sodium_base64_ENCODED_LEN(box.size(), sodium_base64_VARIANT_ORIGINAL), '\0');
    sodium_bin2base64(readable.data(), readable.size(), bytes, box.size(), sodium_base64_VARIANT_ORIGINAL);
    readable.pop_back(); // the terminating zero
    return readable;
}

// Returns "" for a text that another key has encrypted.
std::string Decrypt(const std::string& readable) {
    std::string box(readable.size(), '\0');
    auto* bytes = reinterpret_cast<unsigned char*>(box.data());
    std::size_t size = 0;
    constexpr std::size_t Overhead = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
    // Decoded bytes are fewer than their base64 characters, so the box is large enough. A text too
    // short for nonce and tag ends here, or the subtraction below would wrap around.
    if (sodium_base642bin(bytes, box.size(), readable.data(), readable.size(), nullptr, &size, nullptr,
                          sodium_base64_VARIANT_ORIGINAL) != 0 ||
        size < Overhead)
        return "";
    std::string text(size - Overhead, '\0');
    bool opened =
        crypto_secretbox_open_easy(reinterpret_cast<unsigned char*>(text.data()), bytes + crypto_secretbox_NONCEBYTES,
                                   size - crypto_secretbox_NONCEBYTES, bytes, OwnKey().data()) == 0;
    // Opening also checks the tag, so an altered box gives "" just as a wrong key does.
    return opened ? text : "";
}

}

int Preferences::GetInt(std::string_view key) {
    return numbers::ParseInt(GetText(key));
}

void Preferences::SetInt(std::string_view key, int value) {
    PreferencesFile().Set(key, numbers::Text(value));
}

std::string Preferences::GetText(std::string_view key) {
    // Find gives null for an unknown key. The caller gets a copy, which later changes to the store
    // don't touch.
    const std::string* text = PreferencesFile().Find(key);
    return text ? *text : "";
}

void Preferences::SetText(std::string_view key, std::string_view value) {
    PreferencesFile().Set(key, value);
}

void Preferences::Delete(std::string_view key) {
    PreferencesFile().Delete(key);
}

void Preferences::DeleteAll() {
    PreferencesFile().Clear();
}

std::string Credentials::Get(std::string_view key) {
    const std::string* box = CredentialsFile().Find(key);
    return box ? Decrypt(*box) : "";
}

void Credentials::Set(std::string_view key, std::string_view value) {
    CredentialsFile().Set(key, Encrypt(value));
}

void Credentials::Delete(std::string_view key) {
    CredentialsFile().Delete(key);
}
