#pragma once
#include "engine/DateTime.h"
#include "engine/Record.h"
#include <cstdint>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

struct TextTooLong : std::runtime_error {
    TextTooLong() : std::runtime_error("the text is too long") {}
};

// The one codec for texts that are stored or sent.
//
// A packed text is its UTF-8 compressed with gzip and written in Base64; every one begins with "H4sIAAAAAAA". What
// can't be read throws a std::runtime_error; Unpack returns none instead.
class EncryptionCode {
public:
    // No save comes near this. A longer text, which may be meant to exhaust the memory, throws TextTooLong.
    static constexpr std::size_t LongestText = 32 << 20;

    static std::string CompressString(std::string_view text);
    static std::string DecompressString(std::string_view packed, std::size_t longest = LongestText);
    // Whether DecompressString would succeed. This takes no memory for the text.
    static bool Unpacks(std::string_view packed, std::size_t longest);
    // These compress and decompress bytes, without the Base64.
    static std::string Compress(std::string_view data);
    static std::string Decompress(std::string_view data, std::size_t longest = LongestText);

    // A stretch of a text, compressed by itself: it can be kept and joined again while its neighbours change.
    struct Stretch {
        std::string deflated;
        std::uint32_t checksum = 0;
        std::size_t length = 0;
    };
    static Stretch CompressStretch(std::string_view text);
    // Returns one packed text that holds the texts of all stretches, one after the other.
    static std::string Join(std::span<const Stretch> stretches);

    // Reads a stored text of any form: packed, a ranking with short keys, or the old cipher.
    static std::string Decrypt(std::string_view stored);
    // A ranking text with its short keys written out.
    static std::string DecryptionRank(std::string_view text);

    // The old cipher: DES in CBC mode. Old texts are still read; nothing new is written with it.
    static std::string Decrption(std::string_view secret);
    static std::string Encrypt(std::string_view text);

    // 32 lower-case hexadecimal digits. Not for several threads at once.
    static std::string GetMD5(std::string_view text);

    // The local time on this device, from the seconds since 1970. The offset is the one that its time zone had in 1970.
    static DateTime GetDateTime(std::int64_t timeStamp);
    // The seconds from 1970-01-01 00:00:00 to that reading of a clock, whatever its time zone.
    static std::int64_t GetDateTime(DateTime reading) { return reading.Seconds(); }

    // An upper-case letter for each digit, for purchase codes.
    static std::string StrToNum(std::int64_t number);
};

// Whether a text has the mark of a packed one. It may be damaged all the same.
bool IsPacked(std::string_view text);
// The text that was packed; none when it wasn't.
std::optional<std::string> UnpackText(std::string_view packed, std::size_t longest = EncryptionCode::LongestText);

// A record as a packed text, and back. None when the text isn't a packed record.
template <class T>
std::string Pack(const T& value) {
    return EncryptionCode::CompressString(ToJson(value));
}

template <class T>
std::optional<T> Unpack(std::string_view packed) {
    std::optional<std::string> text = UnpackText(packed);
    T value;
    if (text && FromJson(*text, value))
        return value;
    return std::nullopt;
}
