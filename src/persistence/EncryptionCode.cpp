#include "persistence/EncryptionCode.h"
#include <array>
#include <openssl/evp.h>

std::string EncryptionCode::GetMD5(std::string_view text) {
    static constexpr char hex[] = "0123456789abcdef";
    std::array<unsigned char, 16> digest{};
    EVP_Digest(text.data(), text.size(), digest.data(), nullptr, EVP_md5(), nullptr);
    std::string result;
    for (unsigned char byte : digest)
        result += {hex[byte >> 4], hex[byte & 15]};
    return result;
}
