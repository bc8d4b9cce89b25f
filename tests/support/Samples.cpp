/*
 * Turns pairs of hex digits into the bytes they stand for; a last digit without a partner is
 * dropped.
 */
#include "support/Samples.h"

namespace samples {

std::string fromHex(const std::string& digits) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < digits.size(); i += 2) bytes += static_cast<char>(std::stoi(digits.substr(i, 2), nullptr, 16));
    return bytes;
}

}  // namespace samples
