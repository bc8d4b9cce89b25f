/*
 * Holds digests, a signature and encrypted files against fixed results, so that a change of format
 * shows even when encrypting and decrypting still agree with each other. It also follows the key
 * material: encrypt fills in an empty password, salt and vector, and a key file carries the three
 * from a given position on.
 */
#include "Util/crypto.h"

#include <gtest/gtest.h>

#include "Util/base64.h"

using namespace vorlane;

namespace {

// Worked out with other programs: the password is "lamp, ladder & key", the salt "saltsalt", the vector counts from 0 to 15.
const std::string kPassword = "bGIocZuaaSFeBQOoWOVhn2G0", kSalt = "c2FsdHNhbHQ=", kVector = "AAECAwQFBgcICQoLDA0ODw==";
// Padding is added even to a full block: 0 and 14 characters give 16 bytes, 24 in base64, while 16
// characters give 32 bytes, 44 in base64.
const struct {
    std::string text, file;
} kEncrypted[] = {
    {"", "JXjpjviFva12/n2EPvWAJQ=="},
    {"{\"coins\": 100}", "GmtYfC+8RlemTAU/tGeGcQ=="},
    {"sixteen letters!", "8+XlFsmsg38kZGjJmRW2/gGDrhNAzC65xSidpQ7CaTA="},
};

}  // namespace

TEST(Crypto, DigestsAndSigns) {
    EXPECT_EQ(crypto::sha1HexOfString("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(crypto::sha1HexOfCString(""), "da39a3ee5e6b4b0d3255bfef95601890afd80709");
    EXPECT_EQ(crypto::signPayload(R"({"a":1,"name":"Ann?>"})", "local play for fun"),
              "Hr6u0PYrRzvivyU~9Nkhn-~8fMzDaDXFX1U66c6mpW4.eyJhIjoxLCJuYW1lIjoiQW5uPz4ifQ");
}

TEST(Crypto, EncryptsAndDecryptsFiles) {
    for (const auto& c : kEncrypted) {
        std::string file, text;
        ASSERT_TRUE(crypto::encryptText(c.text, file, kPassword, kSalt, kVector));
        EXPECT_EQ(file, c.file);
        ASSERT_TRUE(crypto::decryptText(c.file, text, kPassword, kSalt, kVector));
        EXPECT_EQ(text, c.text);
    }
    std::string text;
    EXPECT_FALSE(crypto::decryptText(kEncrypted[1].file, text, "d3Jvbmc=", kSalt, kVector));
    EXPECT_FALSE(crypto::decryptText("{\"plain\": 1}", text, kPassword, kSalt, kVector));
    // Neither failure may leave half-decrypted bytes to a caller that overlooks the result.
    EXPECT_EQ(text, "");
}

TEST(Crypto, DrawsMissingKeyMaterial) {
    std::string password, salt, vector, cipher, key, plain;
    ASSERT_TRUE(crypto::encrypt("text", cipher, password, salt, vector));
    EXPECT_EQ(password.size(), 684u);
    EXPECT_EQ(salt.size(), 12u);
    EXPECT_EQ(vector.size(), 24u);
    // encrypt hands the password out as base64, but decrypt takes its raw bytes; salt and vector
    // stay base64 for both.
    ASSERT_TRUE(base64Decode(password, key));
    ASSERT_TRUE(crypto::decrypt(cipher, plain, key, salt, vector));
    EXPECT_EQ(plain, "text");

    // These decode to seven and nine bytes, and the salt has to have eight.
    for (std::string wrongSalt : {"c2FsdHNhbA==", "c2FsdHNhbHRz"}) EXPECT_FALSE(crypto::encrypt("text", cipher, password, wrongSalt, vector));
}

TEST(Crypto, KeyFilesHoldWholeRecordsOrNone) {
    std::string file, password = kPassword, salt = kSalt, vector = kVector;
    ASSERT_TRUE(crypto::makeKeyFile(file, crypto::kStoresKeyPosition, password, salt, vector));
    std::string readPassword, readSalt, readVector;
    ASSERT_TRUE(crypto::parseKeyFile(file, crypto::kStoresKeyPosition, readPassword, readSalt, readVector));
    EXPECT_EQ(readPassword + readSalt + readVector, kPassword + kSalt + kVector);

    std::string endless = file;
    // 0x7F leaves the sign bit clear, so the length turns huge, not negative, and has to be held
    // against the bytes that are left.
    endless[crypto::kStoresKeyPosition + 27] = '\x7F';  // the length's highest byte
    for (const std::string& broken : {std::string(), file.substr(0, crypto::kStoresKeyPosition + 20), file.substr(0, file.size() - 1), endless}) {
        EXPECT_FALSE(crypto::parseKeyFile(broken, crypto::kStoresKeyPosition, readPassword, readSalt, readVector));
    }
}
