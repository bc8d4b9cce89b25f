/*
 * Takes texts apart and puts them together, measures and wraps them, and turns numbers, durations
 * and prices into what a player reads. The functions share no state and can be called in any
 * order; where the language matters it is asked for during the call. split() carries several of
 * the others and gives at least one piece, even for an empty text. Durations below zero count as
 * zero.
 */
#include "Util/utilsText.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "Text/TextManager.h"
#include "Util/utilsMath.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCUnicode.h"

namespace vorlane::utils {

// --- strings

std::vector<std::string> split(const std::string& text, const std::string& delimiter) {
    std::vector<std::string> pieces;
    std::size_t start = 0;
    // An empty delimiter would be found again and again at the same place, so it is tested first
    // and the whole text becomes the one piece.
    for (std::size_t end; !delimiter.empty() && (end = text.find(delimiter, start)) != std::string::npos; start = end + delimiter.size()) {
        pieces.push_back(text.substr(start, end - start));
    }
    pieces.push_back(text.substr(start));
    return pieces;
}

std::string join(const std::vector<std::string>& pieces, const std::string& separator) {
    std::string text;
    for (std::size_t i = 0; i < pieces.size(); ++i) text += (i ? separator : "") + pieces[i];
    return text;
}

std::string concat(const std::string& a, const std::string& b) { return a + b; }

void replace(std::string& text, const std::string& pattern, const std::string& replacement, bool firstOnly) {
    if (pattern.empty()) return;
    // Starting over would find the pattern inside the new text for ever, so such a replacement is
    // stepped over: with "a" to "aa" the search goes on 2 bytes after the place. With "{}" to ""
    // in "{{}}" it returns to 0 and the outer pair goes too.
    const bool holdsItself = replacement.find(pattern) != std::string::npos;
    std::size_t place = text.find(pattern);
    while (place != std::string::npos) {
        text.replace(place, pattern.size(), replacement);
        if (firstOnly) return;
        place = text.find(pattern, holdsItself ? place + replacement.size() : 0);
    }
}

std::string trim(const std::string& text) {
    const std::size_t first = text.find_first_not_of(' ');
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

std::string toLower(const std::string& text) {
    std::string lower = text;
    for (char& c : lower) {
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    }
    return lower;
}

int utf8Length(const std::string& text) {
    std::u16string units;
    ccUtf8ToUtf16(text, units);
    return static_cast<int>(units.size());
}

int findUtf8(const std::string& text, const std::string& pattern, int startIndex) {
    std::u16string units, wanted;
    if (!ccUtf8ToUtf16(text, units) || !ccUtf8ToUtf16(pattern, wanted)) return -1;
    if (startIndex < 0 || startIndex >= static_cast<int>(units.size())) return -1;
    const std::size_t place = units.find(wanted, static_cast<std::size_t>(startIndex));
    return place == std::u16string::npos ? -1 : static_cast<int>(place);
}

namespace {

int shownLength(std::string text) {
    replace(text, "{}", "");
    replace(text, "{/}", "");
    return utf8Length(text);
}

// Grows a candidate word by word and remembers the last space that still fitted; when the next
// word is too much, the line is cut there. "aa bb cc" with 5 characters accepts "aa" and "aa bb",
// refuses all 8, pushes "aa bb" and goes on at "cc".
void wrapParagraph(const std::string& text, int maxChars, std::vector<std::string>& lines) {
    std::size_t lineStart = 0, lastBreak = std::string::npos;
    std::size_t nextSpace = text.find(' ');
    for (;;) {
        const std::string candidate = text.substr(lineStart, nextSpace == std::string::npos ? nextSpace : nextSpace - lineStart);
        if (shownLength(candidate) <= maxChars) {
            if (nextSpace == std::string::npos) {
                lines.push_back(candidate);
                return;
            }
            lastBreak = nextSpace;
            nextSpace = text.find(' ', nextSpace + 1);
            continue;
        }
        const std::size_t end = lastBreak != std::string::npos ? lastBreak : nextSpace;  // a word that is too long stands alone
        lines.push_back(text.substr(lineStart, end == std::string::npos ? end : end - lineStart));
        if (end == std::string::npos) return;
        // Leaves out the one space at the break; a second space there opens the next line.
        lineStart = end + 1;
        lastBreak = std::string::npos;
        nextSpace = text.find(' ', lineStart);
    }
}

}  // namespace

std::string wrapText(const std::string& text, int maxChars) {
    std::vector<std::string> lines;
    // Hard line breaks are taken apart first, so the count starts anew after each, and an empty
    // paragraph still gives an empty line.
    for (const std::string& paragraph : split(text, "\n")) wrapParagraph(paragraph, maxChars, lines);
    return join(lines, "\n");
}

// --- addresses

CCDictionary* parseUrlQuery(const std::string& url) {
    CCDictionary* values = CCDictionary::create();
    // Without a "?" rfind() gives npos, and adding 1 wraps it to 0, so the whole text is read as
    // the query.
    for (const std::string& piece : split(url.substr(url.rfind('?') + 1), "&")) {
        const std::vector<std::string> parts = split(piece, "=");
        // A piece such as "a" or "a=1=2" is passed over, while "a=" is kept with an empty text.
        if (parts.size() == 2) values->setObject(CCString::create(parts[1]), parts[0]);
    }
    return values;
}

std::string byteToHex(unsigned char byte) {
    constexpr char kDigits[] = "0123456789abcdef";
    return {kDigits[byte >> 4], kDigits[byte & 15]};
}

std::string urlEncode(const std::string& text) {
    // Apart from ASCII letters and digits these alone stay. The rest is written byte by byte, so a
    // space becomes "%20" and "é" becomes "%c3%a9".
    const std::string kept = "!'()*~";
    std::string encoded;
    for (const char c : text) {
        const bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || kept.find(c) != std::string::npos;
        if (isPlain) encoded += c;
        else encoded += "%" + byteToHex(static_cast<unsigned char>(c));
    }
    return encoded;
}

std::string urlDecode(const std::string& text) {
    const auto digit = [](char c) {
        if (c >= '0' && c <= '9') return c - '0';
        c = static_cast<char>(c | 0x20);
        return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
    };
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A "%" without two hex digits after it stays as written, as in "100%". "%2F" gives 2 * 16
        // + 15 = 47, a slash.
        const bool isEscape = text[i] == '%' && i + 2 < text.size() && digit(text[i + 1]) >= 0 && digit(text[i + 2]) >= 0;
        decoded += isEscape ? static_cast<char>(digit(text[i + 1]) * 16 + digit(text[i + 2])) : text[i];
        if (isEscape) i += 2;
    }
    return decoded;
}

// --- numbers and times

namespace {

// What stands between groups of three digits; "," where a language is not listed.
std::string digitSeparator() {
    const std::string language = getLanguage();
    for (const char* code : {"de_DE", "pt_BR", "it_IT", "tr_TR", "id_ID"}) {
        if (language == code) return ".";
    }
    for (const char* code : {"es_ES", "fr_FR", "ru_RU"}) {
        if (language == code) return " ";
    }
    return ",";
}

std::string twoDigits(int64_t value) { return (value < 10 ? "0" : "") + std::to_string(value); }

}  // namespace

std::string formatNumber(const std::string& digits) {
    if (isLanguage("zh_CN") && std::strtoll(digits.c_str(), nullptr, 10) <= 9999) return digits;
    const std::string separator = digitSeparator();
    std::string grouped;
    for (std::size_t i = 0; i < digits.size(); ++i) {
        // Counts from the right: "1234567" gets a separator where 6 and 3 digits remain. The test
        // for "-" keeps one from following the sign in "-123456".
        if (i > 0 && digits[i - 1] != '-' && (digits.size() - i) % 3 == 0) grouped += separator;
        grouped += digits[i];
    }
    return grouped;
}

std::string formatCount(int count) {
    constexpr int kMostShown = 99;
    return count > kMostShown ? std::to_string(kMostShown) + "+" : std::to_string(count);
}

std::string formatClock(int64_t seconds, int mode) {
    if (mode < 0) return "";
    const int64_t s = std::max<int64_t>(seconds, 0);
    const int fields = mode > 0 ? std::min(mode, 3) : s >= 3600 ? 3 : s >= 60 ? 2 : 1;
    // Built from the right: 3725 seconds grow from "05" to "02:05" and "01:02:05". The hours are
    // not cut at 24, so 90000 seconds give "25:00:00".
    std::string text = twoDigits(s % 60);
    if (fields > 1) text = twoDigits(s / 60 % 60) + ":" + text;
    if (fields > 2) text = twoDigits(s / 3600) + ":" + text;
    return text;
}

std::string formatDuration(int64_t seconds) {
    const int64_t s = std::max<int64_t>(seconds, 0);
    const int64_t days = s / kDay, hours = s / 3600 % 24, minutes = s / 60 % 60;
    std::string text;
    if (days > 0) text += TextManager::getTextWithArgs("TimeFormatShortDay", {std::to_string(days)}) + " ";
    // A smaller unit stays once a larger one is shown, even at zero: 3605 seconds give hour 01,
    // minute 00 and second 05.
    if (days > 0 || hours > 0) text += TextManager::getTextWithArgs("TimeFormatShortHour", {twoDigits(hours)}) + " ";
    if (days > 0 || hours > 0 || minutes > 0) text += TextManager::getTextWithArgs("TimeFormatShortMinute", {twoDigits(minutes)}) + " ";
    return text + TextManager::getTextWithArgs("TimeFormatShortSecond", {twoDigits(s % 60)});
}

std::string formatShortDuration(int64_t seconds) {
    const int64_t s = std::max<int64_t>(seconds, 0);
    if (s >= 3600) return std::to_string(s / 3600) + TextManager::getText("TimeHourShortName");
    if (s >= 60) return std::to_string(s / 60) + TextManager::getText("TimeMinuteShortName");
    return std::to_string(s) + TextManager::getText("TimeSecondShortName");
}

std::string getFileExtension(const std::string& fileName) {
    const std::vector<std::string> parts = split(fileName, ".");
    CCAssert(parts.size() == 2, "utils::getFileExtension() : Didn't find ONE dot in the fileName (there is either 0 or >1)");
    return parts.size() > 1 ? parts[1] : "";
}

// --- prices

namespace {

float upToOneDecimal(float value) { return std::ceil(value * 10) / 10; }

}  // namespace

// Works from the rounded price, then takes the rounding off again so that the ending returns: 50
// percent and 3.99 give 4 / 0.5 = 8, less 0.01, so 7.99. The percentage has to stay below 100,
// where the divisor is zero.
float priceBeforeDiscount(float percent, float price) {
    const float rounded = upToOneDecimal(price);
    return upToOneDecimal(rounded / (1 - percent / 100)) - (rounded - price);
}

// The same way for a bonus: base 100, bonus 50 and 3.99 give 4 * 150 / 100 = 6, less 0.01, so
// 5.99. The base must not be zero.
float priceBeforeBonus(float base, float bonus, float price) {
    const float rounded = upToOneDecimal(price);
    return upToOneDecimal(rounded * (base + bonus) / base) - (rounded - price);
}

}  // namespace vorlane::utils
