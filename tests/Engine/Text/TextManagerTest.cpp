/*
 * Writes text files as if downloaded or shipped, loads them for a language and checks the texts
 * that come out. Most tests share a fixture that sets the device to French and cleans up
 * afterwards. The parser of .strings files is also tested alone, and so are markup and capitals,
 * which need no files.
 */
#include "Text/TextManager.h"

#include <gtest/gtest.h>

#include <sstream>

#include "Text/DialogKey.h"
#include "Text/NativeStrings.h"
#include "Util/FileUtils.h"
#include "cocos2d/base/CCArray.h"
#include "support/TemporaryFolders.h"
#include "support/speak.h"

using namespace vorlane;

namespace {

void write(const std::string& name, const std::string& text) {
    ASSERT_TRUE(FileUtils::writeFileAtomically(text.data(), text.size(), FileUtils::getContentUpdatePath() + name, true));
}

// Texts as if they had been downloaded.
class TextManagerTest : public testing::Test {
protected:
    void SetUp() override {
        speak("fr");
        TextManager::init();
    }
    void TearDown() override {
        // Downloaded files would otherwise be found by the next test, and the language has to go
        // back as well.
        FileUtils::removeDirectory(FileUtils::getContentUpdatePath());
        os::setPreferredLocale({"en", "", ""});
        initDeviceLanguage();
    }
};

std::string parseFault(const std::string& text) {
    std::istringstream stream(text);
    try {
        NativeStrings::parse(stream);
    } catch (const NativeStrings::ParseException& fault) {
        return fault.what();
    }
    return "";
}

}  // namespace

TEST_F(TextManagerTest, FillsTextsAndFallsBackToTheDefault) {
    // The first colon ends the key, so Two begins with "a:b". A line that starts with a colon
    // continues the value on a new line. {2} stays because two arguments are passed, and a key
    // that's missing gets DefaultText.
    write("languages/text_content_fr_FR.strings",
          "# general\nDefaultText:???\nHello:Bonjour {0}, {1} {2}\nTwo:a:b\n:second\\nthird\nSum:{{add(1, 2)}} l\u2019ami\n");
    EXPECT_EQ(TextManager::getText("Hello"), "");
    TextManager::setLanguage("fr_FR");
    EXPECT_EQ(TextManager::getTextWithArgs("Hello", {"Ann", "Bo"}), "Bonjour Ann, Bo {2}");
    EXPECT_EQ(TextManager::getText("Two"), "a:b\nsecond\nthird");
    EXPECT_EQ(TextManager::getText("Sum"), "3 l'ami");
    EXPECT_EQ(TextManager::getText("Missing"), "???");
}

TEST_F(TextManagerTest, ABrokenFileGivesWayToTheNext) {
    const TemporaryFolders folders;
    // Both downloaded street files are broken in their own way, so the shipped .json is used. The
    // pack falls back likewise, and Hello shows that its greet() can be called from a text.
    write("street_fr_FR.strings", "no colon here\n");
    write("street_fr_FR.json", "{\"Key\": \"lam");
    folders.ship("data/content/street_fr_FR.json", "{\"Key\": \"lampe\", \"Number\": 3}");
    write("languages/native/pack_fr_FR.native", "greet: conc");
    folders.ship("data/content/languages/native/pack_fr_FR.native", "greet: concat('Bonjour ', $1)");
    write("languages/text_content_fr_FR.strings", "Hello:{{greet('Ann')}}\n");
    TextManager::setLanguage("fr_FR");
    TextManager::loadStageTexts("street");
    EXPECT_EQ(TextManager::getText("Key"), "lampe");
    EXPECT_EQ(TextManager::getText("Hello"), "Bonjour Ann");
}

TEST(NativeStringsTest, TellsFaultsWithTheirLine) {
    // The number is the line where reading stopped, and blank lines count. A remark has to be
    // followed directly by another remark or an entry. Keys may have 100 characters but not 101.
    const struct {
        std::string text, fault;
    } cases[] = {
        {"a:1\r\nb:2\n\n", ""},
        {"a:1\n\n:more\n", "3: invalid format, expected key:value line"},
        {"# note\n\na:1\n", "2: unexpected empty line after a comment, #comment-continuation or key:value expected"},
        {"a:1\nwords\n", "2: invalid format, expected key:value or :value_continuation line"},
        {"a:1\na:2\n", "2: duplicate key [a]"},
        {"a :1\n", "1: invalid key format"},
        {std::string(101, 'k') + ":1\n", "1: invalid key format"},
        {std::string(100, 'k') + ":1\n", ""},
        {"a:\xC0\x80\n", "1: malformed value UTF-8 string"},
    };
    for (const auto& c : cases) EXPECT_EQ(parseFault(c.text), c.fault.empty() ? "" : "Parse error at line " + c.fault) << c.text;
}

TEST_F(TextManagerTest, MarksRangesOfDialogLines) {
    CCArray* keys = CCArray::create();
    EXPECT_EQ(TextManager::replaceUserMarkup("The {502}knife{/} is {x}red{/}!", keys, false), "The knife is red!");
    ASSERT_EQ(keys->count(), 2);
    const auto* knife = static_cast<DialogKey*>(keys->objectAtIndex(0));
    EXPECT_EQ(knife->key, "502");
    EXPECT_EQ(knife->start, 4);
    // Both ends belong to the range: "The " fills 0 to 3, and the five letters of "knife" 4 to 8.
    EXPECT_EQ(knife->end, 8);

    std::string text = "a{}bc{/}d";
    // The tags are cut out of the text itself, and the range, again with both ends included,
    // refers to what is left: 1 to 2 is "bc" in "abcd".
    EXPECT_EQ(TextManager::extractMarkupRanges(text), (std::vector<int>{1, 2}));
    EXPECT_EQ(text, "abcd");
}

TEST_F(TextManagerTest, WritesCapitalsOfTheLanguage) {
    EXPECT_EQ(TextManager::toUpperCase("h\u00E9 \u0436 i"), "H\u00C9 \u0416 I");
    // The two numbers are the first and the last position to change. A start of -1 changes
    // nothing.
    EXPECT_EQ(TextManager::toUpperCase("abcd", 1, 2), "aBCd");
    EXPECT_EQ(TextManager::toUpperCase("abcd", -1, 3), "abcd");
    // Turkish has a dotted capital for i, so the same letter gives another result than above.
    TextManager::setLanguage("tr_TR");
    EXPECT_EQ(TextManager::toUpperCase("i"), "\u0130");
}
