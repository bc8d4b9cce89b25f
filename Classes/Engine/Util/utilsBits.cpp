/*
 * Packs a list of flags into printable text and back, 32 flags to a word and five base 85 digits
 * to each word. Both directions share one digit table and put the first flag and the highest digit
 * first, so one reads what the other writes.
 */
#include "Util/utilsBits.h"

#include <algorithm>

namespace vorlane::utils {

namespace {

constexpr char kBase85[] = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz!#$%&()*+-;<=>?@^_`{|}~";

std::string encodeBase85Word(uint32_t word) {
    std::string group(5, '0');
    for (int i = 4; i >= 0; --i, word /= 85) group[static_cast<std::size_t>(i)] = kBase85[word % 85];
    return group;
}

}  // namespace

std::string bitsToString(const std::vector<bool>& bits) {
    std::string text;
    for (std::size_t start = 0; start < bits.size(); start += 32) {
        uint32_t word = 0;
        // Places past the end count as 0, so 33 flags become ten characters and come back as 64
        // flags.
        for (std::size_t i = start; i < start + 32; ++i) word = word << 1 | (i < bits.size() && bits[i] ? 1 : 0);
        text += encodeBase85Word(word);
    }
    return text;
}

uint32_t decodeBase85Word(const std::string& group) {
    if (group.size() != 5) return 0;
    uint32_t word = 0;
    // A character outside the table is found at index 85, which the remainder turns into digit 0.
    for (const char c : group) word = word * 85 + static_cast<uint32_t>(std::max<long>(0, std::find(kBase85, kBase85 + 85, c) - kBase85) % 85);
    return word;
}

std::vector<bool> bitsFromString(const std::string& text) {
    std::vector<bool> bits;
    if (text.size() % 5 != 0) return bits;
    for (std::size_t i = 0; i < text.size(); i += 5) {
        const uint32_t word = decodeBase85Word(text.substr(i, 5));
        for (int bit = 31; bit >= 0; --bit) bits.push_back(word >> bit & 1);
    }
    return bits;
}

}  // namespace vorlane::utils
