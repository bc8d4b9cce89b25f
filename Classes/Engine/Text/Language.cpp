/*
 * Keeps the game language as one locale code and answers questions about it and about single
 * UTF-16 units, for breaking lines. initDeviceLanguage sets the code; until then the language
 * tests see "en_US". Those tests compare whole codes, so "de" alone matches nothing. Of the
 * character tests, only isJapaneseSentenceEnd depends on the language.
 */
#include "Text/Language.h"

#include "Util/FileUtils.h"
#include "cocos2d/files/CCUnicode.h"
#include "system/Locale.h"

namespace vorlane {

namespace {

std::string language = "en_US";

// Indonesian stands twice because some systems still report it by its old code "in". The device
// code carries no region, so "zh" leads to zh_TW and "pt" to pt_BR.
constexpr struct {
    const char *device, *game;
} kLanguages[] = {
    {"de", "de_DE"}, {"es", "es_ES"}, {"fr", "fr_FR"}, {"it", "it_IT"}, {"id", "id_ID"}, {"in", "id_ID"},
    {"ru", "ru_RU"}, {"ja", "ja_JP"}, {"pt", "pt_BR"}, {"ko", "ko_KR"}, {"tr", "tr_TR"}, {"zh", "zh_TW"},
};

// Texts that are part of the program would stand among those of another language.
bool hasTexts(const std::string& code) { return !FileUtils::resolveContentPath("languages/text_content_" + code + ".strings").empty(); }

bool isOneOf(char16_t unit, const std::u16string& units) { return units.find(unit) != std::u16string::npos; }

}  // namespace

void initDeviceLanguage() {
    const std::string device = os::getPreferredLocale().language;
    language = "en_US";
    // A device language that isn't listed, or has no texts, leaves "en_US" standing: "fr" becomes
    // "fr_FR" only if text_content_fr_FR.strings is found.
    for (const auto& known : kLanguages) {
        if (device == known.device && hasTexts(known.game)) language = known.game;
    }
}

std::string getLanguage() { return language; }
bool isLanguage(const std::string& code) { return language == code; }
bool isCJKLanguage() { return isLanguage("zh_TW") || isLanguage("zh_CN") || isLanguage("ja_JP") || isLanguage("ko_KR"); }
bool isKoreanLanguage() { return isLanguage("ko_KR"); }
bool isRussianLanguage() { return isLanguage("ru_RU"); }
bool isLatinLanguage() { return !isCJKLanguage() && !isRussianLanguage(); }

bool isOpeningBracket(char16_t unit) {
    return isOneOf(unit,
                   u"([{\u201A\u201E\u2308\u230A\u2329\u2768\u276A\u276C\u276E\u2770\u27E8\u27EA\u2E22\u2E24\u3008\u300C\u300E\u3010"
                   u"\u301D\uFF3B\u300A");
}

bool isClosingPunctuation(char16_t unit) {
    return isOneOf(unit,
                   u")]}!?.,\u2309\u230B\u232A\u2769\u276B\u276D\u276F\u2771\u27E9\u27EB\u2E23\u2E25\u3009\u300D\u300F\u3011\u301E\u301F"
                   u"\u309A\u309C\uFF3D\uFF01\uFF0C\uFF1F\uFF1B\uFF1A\u3002\u300B\u2026\u3001\u2025");
}

bool isJapaneseSentenceEnd(char16_t unit) { return isLanguage("ja_JP") && isOneOf(unit, u"\u3002\uFF1F?\uFF01!"); }

// The no-break space is excluded by hand. U+30FB is no space but allows a break, and isNoBreakMark
// lists it too, so the two tests don't exclude each other.
bool isBreakingSpace(char16_t unit) { return (cocos2d::ccIsSpace(unit) && unit != u'\u00A0') || unit == u'\u30FB'; }

bool isNoBreakMark(char16_t unit) {
    return isOneOf(unit, u"\"'`\u00B4\u2018\u2019\u201C\u201D\u309B\u309C\u30FC\u30FD\u30FE\u3099\u2027\u2014\u30FB\u301C\u3063");
}

bool isHiragana(char16_t unit) { return unit >= 0x3041 && unit <= 0x3096; }
bool isKatakana(char16_t unit) { return unit >= 0x30A1 && unit <= 0x30FB; }
bool isSmallKana(char16_t unit) { return isOneOf(unit, u"\u3041\u3043\u3045\u3047\u3049\u3063\u3083\u3085\u3087"); }

}  // namespace vorlane
