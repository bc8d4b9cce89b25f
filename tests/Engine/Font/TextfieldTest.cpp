/*
 * Checks how text fields break, measure, colour, reveal and scale their text. Line breaks are read
 * from the shown string, while what is really drawn is judged by counting lit pixels on the
 * canvas. Widths and expected breaks belong together with the font size of 32 that makeField sets.
 */
#include "Font/Textfield.h"

#include "Font/FontManager.h"
#include "Text/TextManager.h"
#include "cocos2d/cocos2d.h"
#include "support/Canvas.h"
#include "support/speak.h"

using namespace vorlane;

namespace {

class TextfieldTest : public Canvas {
protected:
    // Language, texts and fonts are shared by all tests of the program, so each test here starts
    // with English and leaves English behind.
    TextfieldTest() { useLanguage("en"); }
    ~TextfieldTest() override { useLanguage("en"); }

    static void useLanguage(const std::string& language) {
        speak(language);
        TextManager::init();
        FontManager::getInstance()->loadFont(0, FontManager::kLatinCharacters, {});
        if (isCJKLanguage()) addLetters();
    }

    // The game ships no font for Asian letters, as it has no texts in them.
    static void addLetters() {
        const std::string face = FontManager::getInstance()->getFontFiles(2, true).front();
        const std::string letters = FileUtils::readFile("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc");
        // The system has to have this font. Without it the test is marked as failed, but the
        // assertion leaves only this function and the test runs on.
        ASSERT_FALSE(letters.empty());
        FileUtils::writeFileAtomically(letters.data(), letters.size(), FileUtils::getContentUpdatePath() + "font/" + face + "_added.ttf", true);
        FontManager::getInstance()->reloadAddedFonts();
    }

    // The size of the font is that of the atlas, so that the pixels of a letter are points.
    static Textfield* makeField(const std::string& text, float width = 0, float height = 0) {
        TextStyle style(32);
        style.japaneseBreaking = true;
        return Textfield::createWithStyle(text, style, {width, height});
    }

    // How much of the box is covered by letters.
    static int countLit(const Picture& picture, const CCRect& box) {
        int lit = 0;
        for (int y = static_cast<int>(box.getMinY()); y < static_cast<int>(box.getMaxY()); ++y) {
            // Green decides: white letters have it, while red ones count as dark. The right and
            // upper edges of the box are left out.
            for (int x = static_cast<int>(box.getMinX()); x < static_cast<int>(box.getMaxX()); ++x) lit += picture.at(x, y).g > 128;
        }
        return lit;
    }
};

}  // namespace

TEST_F(TextfieldTest, BreaksLinesAsTheLanguageDoes) {
    // A width of 0 sets no limit. Spaces at a break vanish, empty lines stay, and a no-break space
    // is no place to break. Chinese breaks between its signs, Korean at spaces. In the Japanese
    // case five signs fit, yet the first line has four: the full stop may not begin a line, so the
    // sign before it moves down, too.
    const struct {
        const char *language, *text;
        float width;
        const char* shown;
    } cases[] = {
        {"en", "one two three", 0, "one two three"},
        {"en", "one two three", 130, "one two\nthree"},
        {"en", "one  extraordinary  day", 100, "one\nextraordinary\nday"},
        {"en", "one\n\ntwo three", 70, "one\n\ntwo\nthree"},
        {"en", "a\u00A0b c", 40, "a\u00A0b\nc"},
        {"zh", "犯人是誰呢今天", 136, "犯人是誰\n呢今天"},
        {"ko", "범인은 누구인가 오늘", 170, "범인은\n누구인가\n오늘"},
        {"ja", "犯人は誰だ。「彼」だ", 170, "犯人は誰\nだ。「彼」\nだ"},
    };
    for (const auto& c : cases) {
        useLanguage(c.language);
        EXPECT_EQ(makeField(c.text, c.width)->getShownString(), c.shown) << c.text;
    }
}

TEST_F(TextfieldTest, LeavesNoWordOfASentenceAloneOnItsLastLine) {
    // Filling the first line would leave "four" alone, so "three" goes down with it.
    EXPECT_EQ(makeField("one two three four", 210)->getShownString(), "one two\nthree four");  // "one two three" fits
}

TEST_F(TextfieldTest, LeavesNoFirstWordOfASentenceAtTheEndOfALine) {
    const struct {
        const char* text;
        float width;
        const char* shown;
    } cases[] = {
        {"One two! Three four five", 240, "One two!\nThree four five"},
        {"One two: three four five", 240, "One two:\nthree four five"},
        {"One two! Three four five", 150, "One two!\nThree four\nfive"},
        {"One two! Three four five", 115, "One\ntwo!\nThree\nfour\nfive"},  // too narrow for both
    };
    // In the case of 150 "five" stays alone: taking "four" down to it would leave "Three", the
    // first word of its sentence, at the end of a line. The colon counts like the end of a
    // sentence, even before a small letter.
    for (const auto& c : cases) EXPECT_EQ(makeField(c.text, c.width)->getShownString(), c.shown) << c.width;
}

TEST_F(TextfieldTest, KeepsWordsOfOneColourOnOneLine) {
    const struct {
        const char *colored, *shown;
    } cases[] = {
        {"two three", "one two three\nfour"}, {"one two three four", "one two\nthree four"},  // more than a line holds
    };
    for (const auto& c : cases) {
        Textfield* field = makeField("one two three four", 240);
        // Keeping a coloured run together comes before company for the last word, so "four" stands
        // alone in the first case. In the second the run is the whole text, which no line holds,
        // and the usual breaks apply.
        field->setColorForSubstring(c.colored, {255, 0, 0});
        EXPECT_EQ(field->getShownString(), c.shown);
    }
}

// The font of the game has no such character.
TEST_F(TextfieldTest, LeavesTheRoomOfNoBreakSpaces) {
    EXPECT_EQ(makeField("a\u00A0\u00A0b")->boundingBox().size.width, makeField("a  b")->boundingBox().size.width);
}

TEST_F(TextfieldTest, ClocksStandStillWhileTheyRun) {
    // With a colon, the narrow 1 takes as much room as the other digits; without one it keeps its
    // own width.
    EXPECT_EQ(makeField("11:11")->boundingBox().size.width, makeField("04:48")->boundingBox().size.width);
    EXPECT_LT(makeField("1111")->boundingBox().size.width, makeField("0448")->boundingBox().size.width);
}

TEST_F(TextfieldTest, ShowsWholeLinesOfItsBoxOnly) {
    const float line = makeField("A")->boundingBox().size.height;
    // Room for two and a half lines: the third is left out as a whole, not cut in half. The boxes
    // below are counted from the bottom, each one line high.
    Textfield* field = makeField("A\nA\nA", 0, 2.5f * line);
    field->setAnchorPoint(CCPointZero);
    const Picture picture = draw(field);
    EXPECT_GT(countLit(picture, {0, 1.3f * line, 40, line}), 20);
    EXPECT_GT(countLit(picture, {0, 0.3f * line, 40, line}), 20);
    EXPECT_EQ(countLit(picture, {0, 2.3f * line, 40, line}), 0);
}

TEST_F(TextfieldTest, KeepsRunsUntilTheTextChanges) {
    Textfield* field = makeField("IIII IIII");
    field->setAnchorPoint(CCPointZero);
    field->setColorForSubstring("I I", {255, 0, 0});
    // The run is set before the size, so it has to survive the new layout.
    field->setFontSize(64);
    const CCSize size = field->boundingBox().size;
    // The left quarter holds only white letters; the middle fifth, from 0.4 to 0.6 of the width,
    // only the space and red ones.
    const CCRect left{0, 0, size.width / 4, size.height}, middle{size.width * 0.4f, 0, size.width / 5, size.height};
    Picture picture = draw(field);
    EXPECT_GT(countLit(picture, left), 50);
    EXPECT_EQ(countLit(picture, middle), 0);  // red has no green
    // New text drops the run, so the middle turns white and is counted again.
    field->setString("IIIIIIIII");
    picture = draw(field);
    EXPECT_GT(countLit(picture, middle), 50);
}

TEST_F(TextfieldTest, TypesLetterByLetter) {
    Textfield* field = makeField("AB");
    field->setAnchorPoint(CCPointZero);
    field->startTypewriter();
    EXPECT_EQ(countLit(draw(field), {0, 0, 100, 60}), 0);
    // The first call shows A and gives false, as B is still to come. The second shows B and gives
    // true, and so does a call after the end.
    EXPECT_FALSE(field->showNextLetter());
    const int one = countLit(draw(field), {0, 0, 100, 60});
    EXPECT_TRUE(field->showNextLetter());
    EXPECT_TRUE(field->showNextLetter());
    EXPECT_GT(one, 20);
    EXPECT_GT(countLit(draw(field), {0, 0, 100, 60}), one);
}

TEST_F(TextfieldTest, ScalesByItsFontSize) {
    Textfield* field = makeField("Scale");
    const float width = field->boundingBox().size.width;
    field->setScale(2);
    // An even scale shows in the font size: 32 * 2 is 64, and the measured box doubles with it.
    EXPECT_EQ(field->getFontSize(), 64);
    EXPECT_EQ(field->getScale(), 2);
    EXPECT_NEAR(field->boundingBox().size.width, 2 * width, 0.1);
    field->setScale(3, 1);
    EXPECT_EQ(field->getScaleX(), 3);
    EXPECT_EQ(field->getScaleY(), 1);
}

// A restart of the game drops the letters that came after its start.
TEST_F(TextfieldTest, OutlivesTheLettersOfItsFont) {
    Textfield* field = makeField("Start");
    field->setAnchorPoint(CCPointZero);
    const Picture before = draw(field);
    std::string many;
    // From 0xC0 to 0x24F, 400 letters that the first field didn't need.
    for (char16_t unit = 0xC0; unit < 0x250; ++unit) many += ccUtf16ToUtf8(std::u16string(1, unit));
    Textfield* late = makeField(many);
    late->setAnchorPoint(CCPointZero);
    const Picture letters = draw(late);
    FontManager::getInstance()->reloadAtlases();
    // Both pictures have to match pixel for pixel: reloading must neither spoil the letters of the
    // first field nor lose the late ones.
    EXPECT_TRUE(draw(field) == before);
    EXPECT_TRUE(draw(late) == letters);
}

TEST_F(TextfieldTest, IsAsLargeAsItsRoomAllowsWhenItBreaksAnew) {
    const CCSize room(300, 120);
    const struct {
        const char* text;
        float width, smallest, largest;
    } cases[] = {
        {"one", room.width, 1, 1},
        {"one two three four five six seven eight nine ten eleven twelve", room.width, 0.6f, 0.99f},  // 5 lines at full size
        {"one two three four five six seven eight nine ten eleven twelve", 0, 0.3f, 0.4f},            // in one line
        {"extraordinarily-long-word", room.width, 0.7f, 0.99f},                                       // without a place to break
    };
    for (const auto& c : cases) {
        Textfield* field = makeField(c.text, c.width);
        // With a width, smaller letters also mean fewer lines, so the long text needs to shrink
        // far less than the same text without one, which has to fit as a single line. The bounds
        // are wide, as the exact scale depends on the font.
        field->fitInto(room);
        const CCSize size = field->boundingBox().size;
        EXPECT_TRUE(size.width <= room.width && size.height <= room.height) << c.text;
        EXPECT_TRUE(field->getScale() >= c.smallest && field->getScale() <= c.largest) << c.text << ": " << field->getScale();
    }
}

TEST_F(TextfieldTest, EndsNoLineWithTheFirstWordOfASentenceWhereItsRoomAllowsThat) {
    const struct {
        float height;
        const char* shown;
        float smallest;
    } cases[] = {
        {130, "One two!\nThree four\nfive", 1}, {90, "One two!\nThree four five", 0.9f},  // no room for another line
    };
    for (const auto& c : cases) {
        Textfield* field = makeField("One two! Three four five", 190);
        // A height of 130 has room for three lines at full size, so "five" may stand alone. At 90
        // there is room for two, and the text shrinks a little, to no less than 0.9, until "Three
        // four five" fits in one line.
        field->fitInto({190, c.height});
        EXPECT_EQ(field->getShownString(), c.shown);
        EXPECT_GE(field->getScale(), c.smallest);
    }
}
