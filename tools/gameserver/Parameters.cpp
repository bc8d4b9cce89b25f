/*
 * Puts the season into the encrypted parameters: decrypts them, sets two entries and encrypts them
 * again with the same password, salt and vector. When a step fails, the packed text goes out as it
 * was read.
 */
#include "gameserver/Parameters.h"

#include <nlohmann/json.hpp>

#include "Util/crypto.h"
#include "gameserver/calendar.h"
#include "gameserver/readFile.h"

namespace crypto = vorlane::crypto;

std::string Parameters::read(const calendar::Season& season) const {
    const std::string packed = readFile(_folder / "flashvars.json");
    std::string password, salt, vector, text, changed;
    const std::string key = readFile(_folder / "fuzd.hul");
    if (season.name.empty() || !crypto::parseKeyFile(key, crypto::kContentKeyPosition, password, salt, vector)) return packed;
    if (!crypto::decryptText(packed, text, password, salt, vector)) return packed;
    // Parsed without exceptions: bad text gives a discarded value, which is no object.
    nlohmann::ordered_json parameters = nlohmann::ordered_json::parse(text, nullptr, false);
    if (!parameters.is_object()) return packed;
    parameters["seasonal_event"] = season.name;
    parameters["seasonal_event_end"] = season.end;
    return crypto::encryptText(parameters.dump(), changed, password, salt, vector) ? changed : packed;
}
