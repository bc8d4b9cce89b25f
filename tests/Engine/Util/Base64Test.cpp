/*
 * Checks that bytes and base64 text turn into each other, in the standard alphabet and in a
 * variant that drops the padding and writes - and ~ for + and /.
 */
#include "Util/base64.h"

#include <gtest/gtest.h>

using namespace vorlane;

TEST(Base64, EncodesBothForms) {
    const struct {
        std::string bytes, standard, variant;
    } cases[] = {
        {"", "", ""}, {"a", "YQ==", "YQ"}, {"ab", "YWI=", "YWI"}, {"abc", "YWJj", "YWJj"}, {"\xFB\xFF", "+/8=", "-~8"},
    };
    for (const auto& c : cases) {
        std::string text;
        base64EncodeString(c.bytes, text);
        EXPECT_EQ(text, c.standard);
        base64EncodeVariant(c.bytes, text);
        EXPECT_EQ(text, c.variant);
    }
}

TEST(Base64, DecodesWithAnyPaddingAndRefusesTheRest) {
    std::string bytes;
    for (const char* text : {"YWI=", "YWI", "YWI=="}) {
        ASSERT_TRUE(base64Decode(text, bytes)) << text;
        EXPECT_EQ(bytes, "ab");
    }
    ASSERT_TRUE(base64Decode("AP/+gA==", bytes));
    // The length is given because the first byte is zero and would end a C string at once.
    EXPECT_EQ(bytes, std::string("\x00\xFF\xFE\x80", 4));
    // Refused are a fifth character, which is too short for a byte, padding without data, white
    // space and the variant's alphabet.
    for (const char* text : {"YWJjZ", "====", "YW Jj", "YWJj\n", "-~8"}) EXPECT_FALSE(base64Decode(text, bytes)) << text;
}
