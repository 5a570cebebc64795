#pragma once
#include <string>
#include <string_view>

// The one codec for texts that are stored or sent.
class EncryptionCode {
public:
    // 32 lower-case hexadecimal digits.
    static std::string GetMD5(std::string_view text);
};
