/*
 * Checks the text coding helpers from the outside. Packed text must come back unchanged through
 * both DecompressString and Decrypt, while damaged packed text must throw instead of yielding
 * something half right. Fixed pairs of text and result pin the stored forms, so a change of format
 * fails here before it makes existing data unreadable. Unpack gets the same broken inputs, but
 * answers with an empty result.
 */
#include "persistence/EncryptionCode.h"
#include "server/WireRecords.h"
#include <gtest/gtest.h>
#include <stdexcept>

TEST(EncryptionCode, PacksAnyTextAndUnpacksIt) {
    std::string large;
    // The steps modulo 100003 give a text of more than 900,000 digits with little to repeat, so
    // packing and unpacking have to deal with long data.
    for (int i = 0; i < 200000; i++)
        large += std::to_string(i * 7919LL % 100003);
    for (const std::string& text : {std::string(), std::string("a"), std::string("修仙 #\n\"道\""), large}) {
        std::string packed = EncryptionCode::CompressString(text);
        EXPECT_EQ(packed.substr(0, 11), "H4sIAAAAAAA");
        EXPECT_TRUE(EncryptionCode::DecompressString(packed) == text);
        EXPECT_TRUE(EncryptionCode::Decrypt(packed) == text);
    }
}

TEST(EncryptionCode, RefusesWhatIsNoPackedText) {
    std::string packed = EncryptionCode::CompressString("a text that is long enough to be cut in the middle");
    // The cut falls on a multiple of four characters, so the base64 groups stay whole and the
    // compressed data is what ends too early. The others hold a byte outside the alphabet, padding
    // in the middle, and a beginning with nothing behind it.
    for (std::string broken : {packed.substr(0, packed.size() / 8 * 4), "H4sIAA" + std::string(1, '\xff') + packed,
                               packed.substr(0, 20) + "==" + packed.substr(22), std::string("H4sIAAAAAAAA")}) {
        EXPECT_THROW(EncryptionCode::DecompressString(broken), std::runtime_error) << broken;
        EXPECT_FALSE(Unpack<PGSave>(broken));
    }
    // Unpacks well but holds no record, which must also end in an empty result.
    EXPECT_FALSE(Unpack<PGSave>(EncryptionCode::CompressString("no record")));
}

TEST(EncryptionCode, ReadsEveryStoredForm) {
    EXPECT_EQ(EncryptionCode::Decrypt(""), "");
    EXPECT_EQ(EncryptionCode::Decrypt("nGqhZRE4F3Y="), "abc");
    EXPECT_EQ(EncryptionCode::Encrypt("abc"), "nGqhZRE4F3Y=");
    EXPECT_THROW(EncryptionCode::Decrypt("a plain text"), std::runtime_error);
    // One character differs from the stored form above; the damage must show as an exception and
    // not as another text.
    EXPECT_THROW(EncryptionCode::Decrypt("nGqhZRE4F3A="), std::runtime_error);
    // Plain JSON is accepted too. Its short names are written out, m both as a key and as a value,
    // while the packed text inside is left as it stands.
    EXPECT_EQ(EncryptionCode::Decrypt(R"([{"id":"1","a":"m","m":"H4sIAAAAAAA"}])"),
              R"([{"id":"1","nickname":"丐帮","丐帮":"H4sIAAAAAAA"}])");
}

TEST(EncryptionCode, DigestsAreLowerCase) {
    EXPECT_EQ(EncryptionCode::GetMD5("1"), "c4ca4238a0b923820dcc509a6f75849b");
    EXPECT_EQ(EncryptionCode::GetMD5(""), "d41d8cd98f00b204e9800998ecf8427e");
}

TEST(EncryptionCode, APurchaseCodeHasALetterForEachDigit) {
    std::string code = EncryptionCode::StrToNum(1000);
    ASSERT_EQ(code.size(), 4);
    // Compares letters with each other and names none: 1000 is the letter for 1 and then three
    // times the letter for 0.
    EXPECT_EQ(code.substr(1), std::string(3, EncryptionCode::StrToNum(0)[0]));
    EXPECT_NE(code[0], code[1]);
}
