/*
 * Finds the user's language and writes prices in its manner. A locale that was set wins over the
 * environment, and formatCurrency looks it up at each call, so a change takes effect with the next
 * price. The currency decides sign and decimals, while the language decides separators and the
 * side on which the sign stands.
 */
#include "system/Locale.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <optional>

namespace os {

namespace {

std::optional<Locale> chosenLocale;

// "de_AT.UTF-8" is German as in Austria; "C" and "POSIX" name no language.
Locale readLocale(const std::string& name) {
    const std::string tag = name.substr(0, name.find_first_of(".@"));
    if (tag == "C" || tag == "POSIX") return {};
    const std::size_t line = tag.find('_');
    return {tag.substr(0, line), line == std::string::npos ? "" : tag.substr(line + 1), ""};
}

struct Currency {
    const char *code, *sign;
    int decimals;
};
constexpr Currency kCurrencies[] = {
    {"USD", "$", 2},   {"EUR", "€", 2},   {"GBP", "£", 2},  {"JPY", "¥", 0},   {"CNY", "CN¥", 2}, {"KRW", "₩", 0},
    {"TWD", "NT$", 2}, {"HKD", "HK$", 2}, {"BRL", "R$", 2}, {"MXN", "MX$", 2}, {"CAD", "CA$", 2}, {"AUD", "A$", 2},
    {"CHF", "CHF", 2}, {"RUB", "₽", 2}, {"TRY", "₺", 2},  {"IDR", "Rp", 0},  {"INR", "₹", 2},   {"crumbs", "crumbs", 0},
};

// How a language writes an amount.
struct Style {
    const char* language;
    const char *thousands, *decimals;
    bool signInFront;
};
constexpr Style kStyles[] = {
    {"de", ".", ",", false},      {"es", ".", ",", false}, {"it", ".", ",", false}, {"fr", "\u00A0", ",", false},
    {"ru", "\u00A0", ",", false}, {"pt", ".", ",", true},  {"id", ".", ",", true},  {"tr", ".", ",", true},
};
constexpr Style kEnglishStyle{"en", ",", ".", true};  // and every other language

const Style& styleOf(const std::string& language) {
    for (const Style& style : kStyles) {
        if (language == style.language) return style;
    }
    return kEnglishStyle;
}

std::string formatNumber(float amount, int decimals, const Style& style) {
    char digits[64];
    std::snprintf(digits, sizeof digits, "%.*f", decimals, std::abs(amount));
    std::string text = digits;
    // Without decimals there is no point, and the place is the end of the text. Separators then go
    // in from right to left, so places further left stay valid: "1234567.50" starts at 7, gets one
    // at 4 and one at 1, and becomes "1,234,567.50".
    std::size_t place = std::min(text.find('.'), text.size());
    if (decimals > 0) text.replace(place, 1, style.decimals);
    while (place > 3) text.insert(place -= 3, style.thousands);
    return text;
}

}  // namespace

Locale getPreferredLocale() {
    if (chosenLocale) return *chosenLocale;
    // The first variable that is set and not empty decides, even if it names no language.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (value && *value) return readLocale(value);
    }
    return {};
}

void setPreferredLocale(const Locale& locale) { chosenLocale = locale; }

std::string formatCurrency(const std::string& code, float amount) {
    const auto* known = std::find_if(std::begin(kCurrencies), std::end(kCurrencies), [&](const Currency& c) { return code == c.code; });
    // An unknown code serves as its own sign, with two decimals. The pointers borrow from the
    // argument, which outlives them here.
    const Currency currency = known == std::end(kCurrencies) ? Currency{code.c_str(), code.c_str(), 2} : *known;
    const Style& style = styleOf(getPreferredLocale().language);
    const std::string number = formatNumber(amount, currency.decimals, style), sign = currency.sign;
    // A sign that starts with a small letter is a word to be counted, so it follows the number
    // even in English: "500 crumbs".
    const bool isNoun = std::islower(static_cast<unsigned char>(sign.front()));
    if (!style.signInFront || isNoun) return number + "\u00A0" + sign;
    // Letters would run into the digits: "CHF" gets a space that doesn't break, "CA$" gets none.
    const bool isWord = std::isalpha(static_cast<unsigned char>(sign.back()));
    return sign + (isWord ? "\u00A0" : "") + number;
}

}  // namespace os
