/*
 * Checks finding, reading and writing files, the stored user settings, the property list parser
 * and the conversion between UTF-8 and UTF-16. Tests that touch the disk work in temporary
 * folders, which stand in for the shipped files and the library. Property lists are given as text
 * and parsed directly. Much of the checking concerns bad input, which has to end in an empty or
 * failed result.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCFileUtils.h"
#include "cocos2d/files/CCPropertyList.h"
#include "cocos2d/files/CCUnicode.h"
#include "cocos2d/files/CCUserDefault.h"
#include "support/TemporaryFolders.h"
#include "support/outputOf.h"
#include "system/Folders.h"

using namespace cocos2d;

namespace {

CCFileUtils* files() { return CCFileUtils::sharedFileUtils(); }

// Adds the outer element, so an empty content still reaches the parser as a list with nothing in
// it.
CCObject* parse(const std::string& content) { return ccParsePropertyList("<plist>" + content + "</plist>", "test.plist"); }

}  // namespace

TEST(FileUtils, findsShippedFilesByRelativePath) {
    const TemporaryFolders folders;
    // The length is given because the text contains a zero byte: 3 + 1 + 3 = 7. Without it the
    // string would end after "one", and a reader that stops at zero would go unnoticed.
    const std::string path = folders.ship("a.txt", std::string("one\0two", 7));
    EXPECT_EQ(path, files()->fullPathForFilename("a.txt"));
    EXPECT_EQ(std::string("one\0two", 7), files()->getFileData("a.txt"));
    // A folder counts as existing, although reading it fails below.
    EXPECT_TRUE(files()->isFileExist(folders.shipped));
    EXPECT_FALSE(files()->isFileExist("b.txt"));
    for (const std::string& unreadable : {std::string("b.txt"), folders.shipped}) {
        // An unreadable file gives the same empty text as an empty one, so the message is what
        // tells them apart.
        EXPECT_NE("", outputOf([&] { EXPECT_EQ("", files()->getFileData(unreadable)); }));
    }
}

TEST(FileUtils, writesWholeFilesOrNone) {
    const TemporaryFolders folders;
    const std::string path = folders.shipped + "saved";
    EXPECT_TRUE(files()->writeFileData(path, "first"));
    // Writing to an existing file replaces its content and does not append to it.
    EXPECT_TRUE(files()->writeFileData(path, "second"));
    EXPECT_EQ("second", files()->getFileData(path));
    EXPECT_FALSE(files()->writeFileData(folders.shipped, "a folder"));
    // A missing folder is not created on the way; the write fails.
    EXPECT_FALSE(files()->writeFileData(folders.shipped + "missing/saved", "x"));
    std::filesystem::remove(path);
    // Two writes succeeded and two failed. With the one real result removed, anything still here
    // is a leftover of theirs.
    EXPECT_TRUE(std::filesystem::is_empty(folders.shipped)) << "left a temporary file behind";
}

TEST(UserDefault, keepsSettingsInTheLibraryFolder) {
    CCUserDefault* defaults = CCUserDefault::sharedUserDefault();
    const TemporaryFolders first;
    defaults->setBoolForKey("city_7_clicked", true);
    // These characters have a meaning in XML and must come back unchanged.
    defaults->setStringForKey("rated", "<1.0> & \"more\"");
    {
        // The second set of folders brings another library folder. The same shared object must
        // then forget what it read from the first and answer with defaults.
        const TemporaryFolders second;
        EXPECT_FALSE(defaults->getBoolForKey("city_7_clicked"));
        EXPECT_EQ("none", defaults->getStringForKey("rated", "none"));
    }
    // Back in the first folder the values appear again, so they were kept with the folder and not
    // just in memory.
    os::setLibraryPath(first.library);
    EXPECT_TRUE(defaults->getBoolForKey("city_7_clicked"));
    EXPECT_EQ("<1.0> & \"more\"", defaults->getStringForKey("rated"));
    // The key exists but holds a text, so the given default is returned.
    EXPECT_TRUE(defaults->getBoolForKey("rated", true)) << "a text is no truth value";
}

TEST(PropertyList, readsEveryKindOfValueInFileOrder) {
    auto* root = dynamic_cast<CCDictionary*>(parse(R"(<dict>
        <key>z</key><array><integer>-5</integer><integer>5000000000</integer><real>2.5</real></array>
        <key>a &amp; b</key><string>text</string>
        <key>on</key><true/><key>off</key><false/><key>none</key><string></string></dict>)"));
    ASSERT_TRUE(root);
    std::string keys;
    for (CCString* key : root->allKeys()->as<CCString>()) keys += key->getString() + ";";
    // The order of the file, not of the alphabet: z stands before a. The escaped ampersand is
    // resolved in keys too.
    EXPECT_EQ("z;a & b;on;off;none;", keys);
    auto* numbers = dynamic_cast<CCArray*>(root->objectForKey("z"));
    ASSERT_TRUE(numbers);
    EXPECT_EQ(-5, dynamic_cast<CCInteger&>(*numbers->objectAtIndex(0)).getValue());
    // 5000000000 is above 2147483647, the largest 32-bit integer, so it arrives as CCLong, while
    // -5 is a CCInteger. The casts to references throw if the parser chose another type.
    EXPECT_EQ(5000000000, dynamic_cast<CCLong&>(*numbers->objectAtIndex(1)).getValue());
    EXPECT_EQ(2.5f, dynamic_cast<CCFloat&>(*numbers->objectAtIndex(2)).getValue());
    EXPECT_EQ("text", dynamic_cast<CCString&>(*root->objectForKey("a & b")).getString());
    EXPECT_TRUE(dynamic_cast<CCBool&>(*root->objectForKey("on")).getValue());
    EXPECT_FALSE(dynamic_cast<CCBool&>(*root->objectForKey("off")).getValue());
    EXPECT_EQ("", dynamic_cast<CCString&>(*root->objectForKey("none")).getString());
}

TEST(PropertyList, refusesWhatIsNone) {
    std::string deep;
    // A hundred thousand open arrays must be refused like other broken text and must not exhaust
    // the stack.
    for (int i = 0; i < 100000; ++i) deep += "<array>";
    const std::string broken[] = {
        "",
        "<string>alone</string>",
        "<dict><key>a</key></dict>",
        "<dict><string>a</string><true/></dict>",
        "<array><integer>1x</integer></array>",
        "<array><integer>99999999999999999999</integer></array>",
        "<array><unknown/></array>",
        "<dict>",
        deep,
    };
    // The content is cut to 60 characters in the message, because the deepest one has 700000. The
    // number of twenty nines is in the list because it does not fit into 64 bits.
    for (const std::string& content : broken) EXPECT_FALSE(parse(content)) << content.substr(0, 60);
    EXPECT_FALSE(ccReadPropertyList("/missing.plist"));
}

TEST(Unicode, convertsBothWaysAndRefusesInvalidText) {
    // Codes of one to four bytes. Those above U+FFFF need two units in UTF-16: U+1F600 becomes
    // D83D DE00. The third text is the highest code there is.
    const std::pair<std::string, std::u16string> texts[] = {
        {"a\xC3\xA9\xE2\x82\xAC", u"a\u00E9\u20AC"},
        {"\xF0\x9F\x98\x80!", u"\U0001F600!"},
        {"\xF4\x8F\xBF\xBF", u"\U0010FFFF"},
        {"", u""},
    };
    std::u16string utf16;
    for (const auto& [text, expected] : texts) {
        EXPECT_TRUE(ccUtf8ToUtf16(text, utf16));
        EXPECT_EQ(expected, utf16);
        EXPECT_EQ(text, ccUtf16ToUtf8(utf16));
    }
    // Cut, stray, overlong, half of a pair, beyond the last code.
    for (const char* invalid : {"ok\xC3", "\x80", "\xC0\xAF", "\xE0\x80\xAF", "\xED\xA0\x80", "\xF4\x90\x80\x80", "\xFF"}) {
        EXPECT_FALSE(ccUtf8ToUtf16(invalid, utf16)) << invalid;
        // The first text begins with two valid letters, and nothing of them may remain after the
        // failure.
        EXPECT_TRUE(utf16.empty());
    }
    // The way back has no failure to report: a half pair turns into the replacement character
    // U+FFFD, and the x after it is kept.
    EXPECT_EQ("\xEF\xBF\xBDx", ccUtf16ToUtf8({0xD800, u'x'}));
}
