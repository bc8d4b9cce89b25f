#pragma once

#include <string>

// The user's language, and prices as people write them.
namespace os {

struct Locale {
    std::string language, country, script;  // all empty: English
};
Locale getPreferredLocale();
void setPreferredLocale(const Locale& locale);
std::string formatCurrency(const std::string& code, float amount);

}  // namespace os
