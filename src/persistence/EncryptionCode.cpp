/*
 * Converts texts between plain, packed, ranking and old-cipher form. Packing runs through Deflate
 * and ToBase64, and reading goes back through FromBase64 and Inflater, which hands out pieces so
 * that callers can stop at a length limit. Stretches are compressed without framing, and Join
 * supplies one gzip header and trailer around them. Decrypt picks the reader by the marks it finds
 * in the text. Failures inside travel as std::runtime_error; Unpacks and UnpackText turn them into
 * a plain result.
 */
#include "persistence/EncryptionCode.h"
#include "engine/Application.h"
#include "engine/Strings.h"
#include <array>
#include <ctime>
#include <openssl/evp.h>
#include <stdexcept>
#include <zlib.h>

namespace {

constexpr std::string_view PackedMark = "H4sIAA"; // how gzip's header begins in Base64
// The older cipher writes Base64 too, and may spell the short mark by chance.
constexpr std::string_view WholePackedMark = "H4sIAAAAAAA";
constexpr std::string_view RankMark = R"({"id":")";

// Saves are packed after every settled change: the last eighth of their size isn't worth twice the time.
constexpr int CompressionLevel = 3;
// With MAX_WBITS at 15, 31 selects a gzip header and trailer, and -15 selects bare deflate data
// without either.
constexpr int GzipWindow = MAX_WBITS + 16, BareWindow = -MAX_WBITS; // the offset and the sign tell zlib the framing

// The quotes belong to each short key, so the letter a inside a longer string such as "nickname"
// doesn't match.
constexpr std::array<std::pair<std::string_view, std::string_view>, 13> ShortKeys{{
    {R"("a")", R"("nickname")"},
    {R"("b")", R"("artstr")"},
    {R"("c")", R"("pvpScore")"},
    {R"("d")", R"("answerScore")"},
    {R"("e")", R"("endlessScore")"},
    {R"("f")", R"("level")"},
    {R"("g")", R"("iconpath")"},
    {R"("h")", R"("少林")"},
    {R"("i")", R"("星宿")"},
    {R"("j")", R"("天山")"},
    {R"("k")", R"("明教")"},
    {R"("l")", R"("慕容")"},
    {R"("m")", R"("丐帮")"},
}};

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

std::string ToBase64(std::string_view data) {
    // Every 3 bytes, or a remainder, become 4 characters, and EVP_EncodeBlock also writes a
    // closing zero byte. For 4 bytes that is 6 / 3 * 4 + 1 = 9, of which the resize keeps 8.
    std::string text((data.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(Bytes(text), Bytes(data), static_cast<int>(data.size())));
    return text;
}

std::string FromBase64(std::string_view text) {
    // The decoder takes '=' for a digit, wherever it is.
    std::size_t digits = std::min(text.find('='), text.size());
    std::size_t padding = text.size() - digits;
    std::string data(text.size() / 4 * 3, '\0');
    int length = text.size() % 4 ? -1 : EVP_DecodeBlock(Bytes(data), Bytes(text), static_cast<int>(text.size()));
    // Everything from the first '=' on must be padding, so "QQ=x" is refused although its length
    // fits.
    if (length < 0 || padding > 2 || text.substr(digits) != std::string_view("==").substr(0, padding))
        throw std::runtime_error("not a Base64 text");
    // The decoder counts 3 bytes for each 4 characters, padding included: "QQ==" gives 3, and
    // taking off 2 leaves the single byte "A".
    data.resize(length - padding);
    return data;
}

std::string Deflate(std::string_view data, int window, int ending) {
    constexpr std::size_t FlushMark = 16; // which the bound doesn't count
    z_stream stream{};
    if (deflateInit2(&stream, CompressionLevel, Z_DEFLATED, window, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("no memory to compress");
    // The buffer holds the worst case, which is why a single call to deflate is enough for either
    // ending.
    std::string result(deflateBound(&stream, data.size()) + FlushMark, '\0');
    stream.next_in = const_cast<unsigned char*>(Bytes(data));
    stream.avail_in = static_cast<unsigned>(data.size());
    stream.next_out = Bytes(result);
    stream.avail_out = static_cast<unsigned>(result.size());
    deflate(&stream, ending);
    result.resize(stream.total_out);
    // The buffer was sized for the worst case; stretches may be kept for long, so the spare room
    // is given back.
    result.shrink_to_fit();
    deflateEnd(&stream);
    return result;
}

// Decompresses piece by piece.
class Inflater {
public:
    // Keeps a pointer into `data` without copying it, so the bytes must outlive this object.
    explicit Inflater(std::string_view data) {
        if (inflateInit2(&stream, GzipWindow) != Z_OK)
            throw std::runtime_error("no memory to decompress");
        stream.next_in = const_cast<unsigned char*>(Bytes(data));
        stream.avail_in = static_cast<unsigned>(data.size());
    }
    ~Inflater() { inflateEnd(&stream); }
    // A copy would share zlib's inner state, and both destructors would release it.
    Inflater(const Inflater&) = delete;
    Inflater& operator=(const Inflater&) = delete;

    bool IsOver() const { return state == Z_STREAM_END; }
    // Writes the next piece into `room` and returns its length.
    std::size_t Fill(std::span<char> room) {
        stream.next_out = reinterpret_cast<unsigned char*>(room.data());
        stream.avail_out = static_cast<unsigned>(room.size());
        state = inflate(&stream, Z_NO_FLUSH);
        // Input that runs out early gives Z_BUF_ERROR without a message, hence the fallback text.
        // Empty room would give the same error, so callers pass at least one byte. The end is
        // reported only once the checksum and length in gzip's trailer have matched.
        if (state != Z_OK && state != Z_STREAM_END)
            throw std::runtime_error(stream.msg ? stream.msg : "a packed text is cut short");
        return room.size() - stream.avail_out;
    }

private:
    z_stream stream{};
    int state = Z_OK;
};

// Encrypts or decrypts with the key and start vector from the settings, and throws when either has
// the wrong length or the data can't be processed.
std::string Cipher(std::string_view data, bool encrypt) {
    std::string key = Application::Setting("oldCipherKey"), vector = Application::Setting("oldCipherVector");
    if (key.size() != 8 || vector.size() != 8)
        throw std::runtime_error("the settings for the old cipher must have 8 characters each");
    // Triple DES with one key repeated is plain DES, which OpenSSL no longer offers by default.
    key = key + key + key;

    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 8 bytes: 5 bytes become 8, and 8 become 16, so 8 extra always suffice.
    std::string result(data.size() + 8, '\0');
    int length = 0, rest = 0;
    if (!EVP_CipherInit_ex(context.get(), EVP_des_ede3_cbc(), nullptr, Bytes(key), Bytes(vector), encrypt) ||
        !EVP_CipherUpdate(context.get(), Bytes(result), &length, Bytes(data), static_cast<int>(data.size())) ||
        !EVP_CipherFinal_ex(context.get(), Bytes(result) + length, &rest))
        throw std::runtime_error("not a text of the old cipher");
    result.resize(length + rest);
    return result;
}

}

std::string EncryptionCode::CompressString(std::string_view text) {
    return ToBase64(Compress(text));
}

std::string EncryptionCode::DecompressString(std::string_view packed, std::size_t longest) {
    return Decompress(FromBase64(packed), longest);
}

std::string EncryptionCode::Compress(std::string_view data) {
    return Deflate(data, GzipWindow, Z_FINISH);
}

// The stretch ends on a whole byte and isn't marked as the last, so that others can follow it.
EncryptionCode::Stretch EncryptionCode::CompressStretch(std::string_view text) {
    // Checksum and length describe the plain text. Bare deflate data carries neither, and Join
    // needs both for the trailer.
    return {Deflate(text, BareWindow, Z_SYNC_FLUSH), static_cast<std::uint32_t>(crc32_z(0, Bytes(text), text.size())),
            text.size()};
}

std::string EncryptionCode::Join(std::span<const Stretch> stretches) {
    using namespace std::string_view_literals;
    // The sv suffix keeps the zero bytes; as ordinary C strings both would end at the first one.
    // The last block is appended as whole bytes, which works because each stretch ends on a byte
    // boundary.
    constexpr auto GzipHeader = "\x1f\x8b\x08\0\0\0\0\0\0\x03"sv, EmptyLastBlock = "\x03\0"sv;
    std::string gzip(GzipHeader);
    uLong checksum = 0, length = 0;
    for (const Stretch& stretch : stretches) {
        gzip += stretch.deflated;
        // Derives the checksum of the joined text from the parts, without reading their text
        // again. With no stretches it stays 0, which is right for an empty text.
        checksum = crc32_combine(checksum, stretch.checksum, static_cast<z_off_t>(stretch.length));
        length += stretch.length;
    }
    gzip += EmptyLastBlock;
    // gzip's trailer holds the checksum and then the length, each as 4 bytes with the lowest
    // first: a length of 300 is written as 2C 01 00 00.
    for (uLong number : {checksum, length})
        for (int bits = 0; bits < 32; bits += 8)
            gzip += static_cast<char>(number >> bits);
    return ToBase64(gzip);
}

std::string EncryptionCode::Decompress(std::string_view data, std::size_t longest) {
    Inflater inflater(data);
    std::string result;
    while (!inflater.IsOver()) {
        std::size_t before = result.size();
        // The room starts at 4096 bytes and doubles, but ends one byte past the limit. With a
        // limit of 10000 the sizes are 4096, 8192 and 10001; filling that last byte proves the
        // text too long, while one of exactly 10000 passes.
        result.resize(std::min(before + std::max<std::size_t>(4096, before), longest + 1));
        result.erase(before + inflater.Fill(std::span(result).subspan(before)));
        if (result.size() > longest)
            throw TextTooLong();
    }
    return result;
}

bool EncryptionCode::Unpacks(std::string_view packed, std::size_t longest) {
    try {
        std::string data = FromBase64(packed);
        Inflater inflater(data);
        // Each piece overwrites the one before, since only the length counts. The loop ends as
        // soon as the limit is passed.
        std::array<char, 32 << 10> piece;
        std::size_t length = 0;
        while (!inflater.IsOver() && length <= longest)
            length += inflater.Fill(piece);
        return length <= longest;
    } catch (const std::runtime_error&) {
        return false;
    }
}

std::string EncryptionCode::Decrypt(std::string_view stored) {
    if (stored.empty())
        return "";
    // The mark contains a brace and quotes, which Base64 doesn't use, so neither a packed nor an
    // encrypted text can be taken for a ranking.
    if (Contains(stored, RankMark))
        return DecryptionRank(stored);
    if (Contains(stored, WholePackedMark))
        return DecompressString(stored);
    return Decrption(stored);
}

std::string EncryptionCode::DecryptionRank(std::string_view text) {
    std::string result(text);
    // The search resumes behind each inserted name, so the replacement itself isn't searched again
    // for the same key.
    for (auto [shortKey, key] : ShortKeys)
        for (std::size_t at = 0; (at = result.find(shortKey, at)) != result.npos; at += key.size())
            result.replace(at, shortKey.size(), key);
    return result;
}

std::string EncryptionCode::Decrption(std::string_view secret) {
    return Cipher(FromBase64(secret), false);
}

std::string EncryptionCode::Encrypt(std::string_view text) {
    return ToBase64(Cipher(text, true));
}

// Each change of a balance needs a digest, so what OpenSSL has to look up for one is looked up only once.
std::string EncryptionCode::GetMD5(std::string_view text) {
    static constexpr char hex[] = "0123456789abcdef";
    static const EVP_MD* const md5 = EVP_MD_fetch(nullptr, "MD5", nullptr);
    static EVP_MD_CTX* const context = EVP_MD_CTX_new();
    std::array<unsigned char, 16> digest{};
    EVP_DigestInit_ex2(context, md5, nullptr);
    EVP_DigestUpdate(context, text.data(), text.size());
    EVP_DigestFinal_ex(context, digest.data(), nullptr);
    std::string result(2 * digest.size(), '0');
    for (std::size_t i = 0; i < digest.size(); i++) {
        // The high half of each byte comes first: 0xAF becomes "af".
        result[2 * i] = hex[digest[i] >> 4];
        result[2 * i + 1] = hex[digest[i] & 15];
    }
    return result;
}

DateTime EncryptionCode::GetDateTime(std::int64_t timeStamp) {
    // Asks for the zone's offset at second 0. Where that is 28800, timestamp 0 reads as 08:00.
    std::time_t start = 0;
    std::tm here{};
    localtime_r(&start, &here);
    return DateTime::FromSeconds(timeStamp + here.tm_gmtoff);
}

std::string EncryptionCode::StrToNum(std::int64_t number) {
    std::string letters = Application::Setting("digitLetters"), code = std::to_string(number);
    // If the setting were "ABCDEFGHIJ", 205 would become "CAF". A digit without a letter makes
    // at() throw, and so does the minus sign of a negative number.
    for (char& digit : code)
        digit = letters.at(digit - '0');
    return code;
}

bool IsPacked(std::string_view text) {
    return Contains(text, PackedMark);
}

std::optional<std::string> UnpackText(std::string_view packed, std::size_t longest) {
    if (!IsPacked(packed))
        return std::nullopt;
    try {
        // TextTooLong is a std::runtime_error too, so a text over the limit also yields none.
        return EncryptionCode::DecompressString(packed, longest);
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}
