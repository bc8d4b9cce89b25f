#include "gameserver/Parameters.h"

#include <ctime>
#include <nlohmann/json.hpp>

#include "Util/crypto.h"
#include "gameserver/readFile.h"

namespace crypto = vorlane::crypto;

namespace {

// Days since 1970 of Easter Sunday, by the rule of Gauss, Meeus and Jones.
int64_t findEaster(int year) {
    const int a = year % 19, b = year / 100, c = year % 100, h = (19 * a + b - b / 4 - (b - (b + 8) / 25 + 1) / 3 + 15) % 30;
    const int l = (32 + 2 * (b % 4) + 2 * (c / 4) - h - c % 4) % 7, m = (a + 11 * h + 22 * l) / 451, day = h + l - 7 * m + 114;
    std::tm date = {};
    date.tm_year = year - 1900;
    date.tm_mon = day / 31 - 1;
    date.tm_mday = day % 31 + 1;
    return timegm(&date) / 86400;
}

}  // namespace

// The week up to Valentine's day, and the one from Palm Sunday to Easter Monday. Days are those of UTC.
std::string Parameters::findSeason(int64_t time) {
    const std::time_t seconds = time;
    std::tm date = {};
    gmtime_r(&seconds, &date);
    if (date.tm_mon == 1 && date.tm_mday >= 8 && date.tm_mday <= 14) return "valentine";
    const int64_t daysAfterEaster = time / 86400 - findEaster(date.tm_year + 1900);
    return daysAfterEaster >= -7 && daysAfterEaster <= 1 ? "easter" : "";
}

std::string Parameters::read(const std::string& season) const {
    const std::string packed = readFile(_folder / "flashvars.json");
    std::string password, salt, vector, text, changed;
    const std::string key = readFile(_folder / "fuzd.hul");
    if (season.empty() || !crypto::parseKeyFile(key, crypto::kContentKeyPosition, password, salt, vector)) return packed;
    if (!crypto::decryptText(packed, text, password, salt, vector)) return packed;
    nlohmann::ordered_json parameters = nlohmann::ordered_json::parse(text, nullptr, false);
    if (!parameters.is_object()) return packed;
    parameters["seasonal_event"] = season;
    return crypto::encryptText(parameters.dump(), changed, password, salt, vector) ? changed : packed;
}
