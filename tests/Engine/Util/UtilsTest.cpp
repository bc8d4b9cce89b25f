/*
 * Puts general helpers through small tables of cases: text, numbers and clocks, typed reads from
 * dictionaries, easing, asset paths and scales. Language and city are state that outlasts a test,
 * so the tests that change them end by setting English and city 1, case 1; otherwise later results
 * would depend on the order of the tests.
 */
#include "Util/utils.h"

#include <gtest/gtest.h>

#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"
#include "support/speak.h"

using namespace vorlane;

TEST(UtilsText, ReplacesUntilNothingIsLeftAndAlwaysEnds) {
    // The result is searched again: "abb" becomes "ab" and then "a". A replacement that contains
    // the pattern is put in only once for each place, or it would never end, and an empty pattern
    // changes nothing.
    const struct {
        std::string text, pattern, replacement, result;
    } cases[] = {
        {"abb", "ab", "a", "a"},
        {"Hi {0}", "{0}", "{0}{0}", "Hi {0}{0}"},
        {"{n} {n}", "{n}", "x{n}", "x{n} x{n}"},
        {"abc", "", "x", "abc"},
    };
    for (const auto& c : cases) {
        std::string text = c.text;
        utils::replace(text, c.pattern, c.replacement);
        EXPECT_EQ(text, c.result);
    }
}

TEST(UtilsText, SplitsAndWraps) {
    // There is one part more than there are separators, so even empty text gives one part.
    EXPECT_EQ(utils::split("a,,b,", ","), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(utils::split("", ","), std::vector<std::string>{""});
    EXPECT_EQ(utils::trim("  x "), "x");
    EXPECT_EQ(utils::trim("   "), "");
    // Tags in braces take no width. A word longer than the line stays whole, and empty lines are
    // kept.
    EXPECT_EQ(utils::wrapText("{}Hello{/} world", 5), "{}Hello{/}\nworld");
    EXPECT_EQ(utils::wrapText("one two three\n\nextraordinary day", 7), "one two\nthree\n\nextraordinary\nday");
}

TEST(UtilsText, ReadsAndWritesAddresses) {
    CCDictionary* query = utils::parseUrlQuery("x://h/p?a=1&b=&c&d=1=2");
    EXPECT_EQ(query->count(), 2);
    EXPECT_EQ(utils::getStringForKey(query, "a"), "1");
    EXPECT_EQ(utils::urlEncode("a-b.c_d~e"), "a%2db%2ec%5fd~e");
    // Hex digits may be of either case; a plus stays a plus, and a broken escape is left as it
    // stands.
    EXPECT_EQ(utils::urlDecode("a%2Db%c3%a9+%zz%4"), "a-b\u00E9+%zz%4");
}

TEST(UtilsText, WritesNumbersAsTheLanguageDoes) {
    // The sign does not count as a digit: "-600" has four characters but gets no separator.
    const struct {
        const char *language, *digits, *text;
    } cases[] = {
        {"en", "1234567", "1,234,567"}, {"de", "1234567", "1.234.567"}, {"fr", "1000", "1 000"},          {"en", "999", "999"},
        {"ja", "10000", "10,000"},      {"en", "-600", "-600"},         {"en", "-1234567", "-1,234,567"},
    };
    for (const auto& c : cases) {
        speak(c.language);
        EXPECT_EQ(utils::formatNumber(c.digits), c.text) << c.language;
    }
    speak("en");
}

TEST(UtilsText, WritesClocks) {
    // Mode 0 shows only the fields that are needed, while mode 2 drops the hours: 3725 seconds are
    // 1:02:05 and give "02:05". Hours run on past a day, negative time counts as zero, and an
    // unknown mode gives no text.
    const struct {
        int64_t seconds;
        int mode;
        const char* text;
    } cases[] = {
        {59, 0, "59"}, {60, 0, "01:00"}, {3600, 0, "01:00:00"}, {90000, 3, "25:00:00"}, {-5, 0, "00"}, {3725, 2, "02:05"}, {5, -1, ""},
    };
    for (const auto& c : cases) EXPECT_EQ(utils::formatClock(c.seconds, c.mode), c.text);
}

TEST(UtilsText, FlagsComeBackFromTheirText) {
    std::vector<bool> bits(33);
    bits[0] = bits[31] = bits[32] = true;
    const std::string text = utils::bitsToString(bits);
    // 33 flags need two words of 32 bits, and each word takes five characters.
    EXPECT_EQ(text.size(), 10u);
    EXPECT_EQ(utils::bitsToString({true}), "fB*mh");  // 0x80000000 in base 85
    // The text holds whole words only, so the flags come back filled up to 64.
    bits.resize(64);
    EXPECT_EQ(utils::bitsFromString(text), bits);
    EXPECT_TRUE(utils::bitsFromString("1234").empty());
}

TEST(UtilsText, KeepsThePriceEnding) {
    // Twice 0.99 is 1.98, and one and a half times 1.99 is 2.985; both are brought back to an
    // ending of 99.
    EXPECT_NEAR(utils::priceBeforeDiscount(50, 0.99f), 1.99f, 0.001f);
    EXPECT_NEAR(utils::priceBeforeBonus(100, 50, 1.99f), 2.99f, 0.001f);
}

TEST(UtilsData, ReadsValuesWithDefaults) {
    CCDictionary* inner = CCDictionary::create();
    inner->setObject(CCInteger::create(7), "n");
    inner->setObject(CCString::create("12abc"), "text");
    CCDictionary* data = CCDictionary::create();
    data->setObject(inner, "a");

    EXPECT_EQ(utils::getIntForKey(nullptr, "n"), 0);
    EXPECT_EQ(utils::getFloatForKey(inner, "n"), 7);
    EXPECT_EQ(utils::parseIntForKey(inner, "text"), 12);
    EXPECT_EQ(utils::getObjectForPath(data, "a.n"), inner->objectForKey("n"));
    EXPECT_EQ(utils::getObjectForPath(data, "a.n.x"), nullptr);

    utils::PathValue value;
    // The last key may be missing as long as the dictionary that would hold it exists; "b" does
    // not.
    EXPECT_TRUE(utils::getValueForPath(data, "a.missing", utils::ValueKind::Int, value));
    EXPECT_FALSE(utils::getValueForPath(data, "b.n", utils::ValueKind::Int, value));

    EXPECT_EQ(utils::getIntForKey(inner, "text", true), 0);
    EXPECT_EQ(utils::getStringForKey(inner, "text"), "12abc");  // another type stays unless it is checked
    // The third argument lets a getter store its default, the fourth lets it do so over a value of
    // another type. The text is now gone.
    EXPECT_EQ(utils::getIntForKey(inner, "text", true, true), 0);
    EXPECT_EQ(utils::getStringForKey(inner, "text"), "");
    EXPECT_NE(utils::getDictionaryForKey(data, "new", true), nullptr);
    EXPECT_EQ(data->count(), 2);
}

TEST(UtilsMath, ApproachesItsTarget) {
    int value = 0;
    std::vector<int> steps;
    for (int i = 0; i < 6; ++i) {
        // A quarter of the way is left behind each time, rounded up: 10 / 4 gives 3, then 7 / 4
        // gives 2. Rounded down, the value would stick at 7, where 3 / 4 is 0.
        utils::smoothToward(value, 10, 4);
        steps.push_back(value);
    }
    EXPECT_EQ(steps, (std::vector<int>{3, 5, 7, 8, 9, 10}));
    const CCPoint below = utils::getArcControlPoint({0, 0}, {10, 0}, 1, 1);
    EXPECT_NEAR(below.x, 5, 0.01);
    EXPECT_NEAR(below.y, -5, 0.01);
    for (int i = 0; i < 200; ++i) {
        // The bounds may come in either order, and both can be drawn.
        const int drawn = utils::randomInt(5, 2);
        EXPECT_TRUE(drawn >= 2 && drawn <= 5);
    }
}

TEST(UtilsAssets, FindsAssetsOfTheCityAndCase) {
    utils::setCity(3, 12);
    // The prefix "common:" leads to the city's shared folder instead of that of the case, and the
    // extension is exchanged.
    EXPECT_EQ(utils::resolveResourcePath("common:ui/a.png", ".webp"), "city_3/common/ui/a.webp");
    EXPECT_EQ(utils::resolveResourcePath("b.png", ".webp"), "city_3/case_12/b.webp");
    EXPECT_EQ(utils::resolveSoundPath("ho/ho_scoreup"), "sound/ho/ho_scoreup");
    EXPECT_EQ(utils::resolveSoundPath("common:amb"), "city_3/common/sound/amb");
    EXPECT_EQ(utils::getCityTextStyle(7, true), 7);
    utils::setCity(4, 1);
    EXPECT_EQ(utils::getCityTextStyle(7, true), 40);
    EXPECT_EQ(utils::getCityTextStyle(29, true), 29);
    utils::setCity(1, 1);
}

TEST(UtilsNodes, FitsWhatHasNoSizeAtScaleOne) {
    EXPECT_EQ(utils::getNodeFitScale(CCNode::create(), CCSize(10, 10)), 1);
    // The box comes first: 100 / 50 is 2 and 50 / 50 is 1. Fitting takes the smaller scale,
    // filling the larger.
    EXPECT_EQ(utils::getFitScale({100, 50}, 50, 50), 1);
    EXPECT_EQ(utils::getFillScale({100, 50}, 50, 50), 2);
}
