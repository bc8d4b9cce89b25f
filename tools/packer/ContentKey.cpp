/*
 * Derives one key file from the fixed strings of the class when a ContentKey is built, and
 * encrypts texts with the same strings.
 */
#include "ContentKey.h"

#include <algorithm>
#include <regex>
#include <stdexcept>

#include "Util/crypto.h"

namespace packer {

namespace crypto = vorlane::crypto;

ContentKey::ContentKey() {
    if (!crypto::makeKeyFile(_file, crypto::kContentKeyPosition, _password, _salt, _vector)) throw std::logic_error("the content key is none");
}

std::string ContentKey::encrypt(const std::string& text) const {
    std::string file;
    if (!crypto::encryptText(text, file, _password, _salt, _vector)) throw std::runtime_error("the content key does not encrypt");
    return file;
}

bool isEncrypted(const std::string& name) {
    // Built on the first call and matched against the whole name. \\1 repeats a number:
    // city_3/common/city_3.json matches, city_3/common/city_4.json does not.
    static const std::regex names[] = {
        std::regex("(exclusive_cases|cities_status)\\.json"), std::regex("data/content/(rules|flashvars|city_1|city_2)\\.json"),
        std::regex("data/content/city_(\\d+)/common/city_\\1\\.json"),
        std::regex("data/content/city_\\d+/case_(\\d+)/C\\1\\.json"),  // the graph of a case
    };
    return std::any_of(std::begin(names), std::end(names), [&name](const std::regex& pattern) { return std::regex_match(name, pattern); });
}

}  // namespace packer
