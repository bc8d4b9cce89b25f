/*
 * Pins down which files are encrypted, judged by their names, and what a fixed text looks like
 * once encrypted.
 */
#include "ContentKey.h"

#include <gtest/gtest.h>

using namespace packer;

// The number in the name has to be that of the folder: in case_12, C12.json is encrypted and
// C1.json is not.
TEST(ContentKey, EncryptsWhatTheGameReadsEncrypted) {
    const struct {
        const char* name;
        bool encrypted;
    } cases[] = {
        {"exclusive_cases.json", true},
        {"data/content/rules.json", true},
        {"data/content/city_3/common/city_3.json", true},
        {"data/content/city_1/case_12/C12.json", true},
        {"data/content/city_1/common/city_map.json", false},
        {"data/content/city_1/case_12/C1.json", false},
        {"data/content/city_1/case_1/c1_street.json", false},
        {"data/app/asset_colors.json", false},
    };
    for (const auto& c : cases) EXPECT_EQ(isEncrypted(c.name), c.encrypted) << c.name;
}

// Packs of different days open each other's files.
TEST(ContentKey, StaysTheSame) { EXPECT_EQ(ContentKey().encrypt("text"), "0sA+p17F7NQLtYKrAz6GTA=="); }
