/*
 * Turns bytes into base64 text and back. Every encoder ends in encode, which gets the alphabet and
 * the padding as arguments; decoding knows the standard alphabet alone. Results replace what out
 * held, so out must not be the string being read.
 */
#include "Util/base64.h"

#include <cstring>

namespace vorlane {

namespace {

constexpr char kStandard[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr char kVariant[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-~";
constexpr uint32_t kLongestInput = 3179391370u;  // the text has to stay below 2^32 characters

void encode(const unsigned char* bytes, uint32_t length, const char* alphabet, bool padded, std::string& out) {
    out.clear();
    // Too long an input leaves out empty, with no other sign. The limit also keeps i from wrapping
    // round in the loop.
    if (length > kLongestInput) return;
    out.reserve((static_cast<std::size_t>(length) + 2) / 3 * 4);
    for (uint32_t i = 0; i < length; i += 3) {
        const uint32_t left = length - i;
        // Missing bytes count as zero bits: "Hi" gives 0x486900, of which three characters are
        // written, then one "=", so "SGk=".
        const uint32_t group = bytes[i] << 16 | (left > 1 ? bytes[i + 1] << 8 : 0) | (left > 2 ? bytes[i + 2] : 0);
        const uint32_t characters = left > 2 ? 4 : left + 1;
        for (uint32_t k = 0; k < characters; ++k) out += alphabet[group >> (18 - 6 * k) & 63];
        if (padded) out.append(4 - characters, '=');
    }
}

int valueOf(char character) {
    if (character == '=') return 0;
    // strchr would also find the closing zero of the alphabet, so a zero character is turned away
    // first.
    const char* place = character ? std::strchr(kStandard, character) : nullptr;
    return place ? static_cast<int>(place - kStandard) : -1;
}

}  // namespace

void base64Encode(const void* bytes, uint32_t length, std::string& out) {
    encode(static_cast<const unsigned char*>(bytes), length, kStandard, true, out);
}

void base64EncodeString(const std::string& bytes, std::string& out) { base64Encode(bytes.data(), static_cast<uint32_t>(bytes.size()), out); }

void base64EncodeVariantData(const void* bytes, uint32_t length, std::string& out) {
    encode(static_cast<const unsigned char*>(bytes), length, kVariant, false, out);
}

void base64EncodeVariant(const std::string& bytes, std::string& out) {
    base64EncodeVariantData(bytes.data(), static_cast<uint32_t>(bytes.size()), out);
}

bool base64Decode(const std::string& text, std::string& out) {
    out.clear();
    return text.size() <= UINT32_MAX && base64DecodeData(text.data(), static_cast<uint32_t>(text.size()), out);
}

bool base64DecodeData(const char* characters, uint32_t length, std::string& out) {
    out.clear();
    if (length == 0) return true;
    while (length > 0 && characters[length - 1] == '=') --length;
    // One character over a multiple of four holds six bits, too few for a byte.
    if (length == 0 || length % 4 == 1) return false;
    out.reserve(static_cast<std::size_t>(length) * 3 / 4);
    uint32_t group = 0;
    for (uint32_t i = 0; i < length; ++i) {
        const int value = valueOf(characters[i]);
        // What was decoded before the bad character stays in out.
        if (value < 0) return false;
        group = group << 6 | static_cast<uint32_t>(value);
        if (i % 4 == 0) continue;  // the first character of a group completes no byte
        // Older bits stay in group and the cast drops them: for "SGk", 1158 >> 4 gives 72 ("H"),
        // then 74148 >> 2 ends in the byte 105 ("i").
        out += static_cast<char>(group >> (6 - 2 * (i % 4)));
    }
    return true;
}

}  // namespace vorlane
