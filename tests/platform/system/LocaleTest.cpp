/*
 * Sets the locale variables of the environment and checks the language, country and price format
 * that follow from them. Both tests unset the variables at the end, so that later tests don't
 * inherit them.
 */
#include "system/Locale.h"

#include <gtest/gtest.h>

namespace {

void setEnvironment(const char* all, const char* messages, const char* lang) {
    const std::pair<const char*, const char*> variables[] = {{"LC_ALL", all}, {"LC_MESSAGES", messages}, {"LANG", lang}};
    // A null value removes the variable, while "" leaves it set but empty; the cases expect both
    // to be passed over.
    for (const auto& [name, value] : variables) value ? setenv(name, value, 1) : unsetenv(name);
}

}  // namespace

TEST(Locale, ComesFromTheFirstVariableThatSaysSomething) {
    // "C" does say something: it ends the search with no language, even though the later variables
    // name German.
    const struct {
        const char *all, *messages, *lang, *language, *country;
    } cases[] = {
        {nullptr, nullptr, nullptr, "", ""},
        {"C", "de_DE", "de_DE", "", ""},
        {"", "", "C.UTF-8", "", ""},
        {"", "de_AT.UTF-8", "fr_FR", "de", "AT"},
        {nullptr, nullptr, "sr_RS@latin", "sr", "RS"},
        {"ja", "de_DE", "de_DE", "ja", ""},
    };
    for (const auto& c : cases) {
        setEnvironment(c.all, c.messages, c.lang);
        const os::Locale locale = os::getPreferredLocale();
        EXPECT_EQ(std::string(c.language) + "/" + c.country, locale.language + "/" + locale.country);
    }
    setEnvironment(nullptr, nullptr, nullptr);
}

TEST(Locale, WritesPricesAsTheLanguageDoes) {
    // Decimals depend on the currency: 12000 yen has none, while the unknown XYZ gets two. The
    // game's own "crumbs" come after the amount, without decimals.
    const struct {
        const char *language, *code;
        float amount;
        const char* expected;
    } cases[] = {
        {"en", "GBP", 4.99f, "£4.99"},          {"de", "GBP", 4.99f, "4,99\u00A0£"},
        {"ja", "JPY", 12000, "¥12,000"},        {"en", "USD", 1234567.5f, "$1,234,567.50"},
        {"id", "IDR", 75000, "Rp\u00A075.000"}, {"", "XYZ", 0.5f, "XYZ\u00A00.50"},
        {"en", "crumbs", 20, "20\u00A0crumbs"},
    };
    for (const auto& c : cases) {
        setEnvironment(nullptr, nullptr, c.language);
        EXPECT_EQ(c.expected, os::formatCurrency(c.code, c.amount));
    }
    setEnvironment(nullptr, nullptr, nullptr);
}
