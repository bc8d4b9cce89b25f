/*
 * Converts text between UTF-8 and UTF-16 by way of single code points, and tells which UTF-16
 * units are blank. Towards UTF-16, readCode takes one code off the bytes and appendUtf16 writes
 * it; the first invalid sequence ends the conversion. Towards UTF-8, lone surrogates are replaced
 * and the conversion goes on.
 */
#include "cocos2d/files/CCUnicode.h"

#include <algorithm>
#include <iterator>

namespace cocos2d {

namespace {

constexpr char32_t kReplacement = 0xFFFD, kInvalid = 0xFFFFFFFF;

// The lead byte tells how many bytes follow and the lowest code that needs so many.
struct LeadByte {
    unsigned char first, last;
    int following;
    char32_t lowest;
};
// 0xC0, 0xC1 and 0xF5 to 0xFF are in no row, nor are the continuation bytes 0x80 to 0xBF, so none
// of them can start a code.
constexpr LeadByte kLeadBytes[] = {{0x00, 0x7F, 0, 0}, {0xC2, 0xDF, 1, 0x80}, {0xE0, 0xEF, 2, 0x800}, {0xF0, 0xF4, 3, 0x10000}};

// Moves place past the bytes it has accepted. After kInvalid, place may stand inside a sequence,
// so the caller has to stop there.
char32_t readCode(const std::string& utf8, std::size_t& place) {
    const auto lead = static_cast<unsigned char>(utf8[place++]);
    const auto* form =
        std::find_if(std::begin(kLeadBytes), std::end(kLeadBytes), [lead](const LeadByte& f) { return lead >= f.first && lead <= f.last; });
    if (form == std::end(kLeadBytes)) return kInvalid;
    // The shift leaves the payload bits of the lead byte. For E2 82 AC, following is 2 and the
    // mask 0x0F: the code grows from 0x2 to 0x82 to 0x20AC.
    char32_t code = form->following == 0 ? lead : lead & (0x3F >> form->following);
    for (int i = 0; i < form->following; ++i, ++place) {
        if (place == utf8.size() || (utf8[place] & 0xC0) != 0x80) return kInvalid;
        code = code << 6 | (utf8[place] & 0x3F);
    }
    const bool surrogate = code >= 0xD800 && code < 0xE000;
    // Refuses codes written longer than needed: E0 80 80 has the right form but yields 0, below
    // 0x800.
    return code < form->lowest || code > 0x10FFFF || surrogate ? kInvalid : code;
}

void appendUtf16(char32_t code, std::u16string& out) {
    if (code < 0x10000) {
        out += static_cast<char16_t>(code);
        return;
    }
    // 0x1F600 less 0x10000 is 0xF600: the upper ten bits give 0xD83D, the lower ten 0xDE00.
    out += static_cast<char16_t>(0xD800 + ((code - 0x10000) >> 10));
    out += static_cast<char16_t>(0xDC00 + ((code - 0x10000) & 0x3FF));
}

void appendUtf8(char32_t code, std::string& out) {
    if (code < 0x80) {
        out += static_cast<char>(code);
        return;
    }
    constexpr char32_t kLeadBits[] = {0, 0xC0, 0xE0, 0xF0};
    const int following = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
    out += static_cast<char>(kLeadBits[following] | code >> (6 * following));
    for (int i = following - 1; i >= 0; --i) out += static_cast<char>(0x80 | (code >> (6 * i) & 0x3F));
}

}  // namespace

bool ccUtf8ToUtf16(const std::string& utf8, std::u16string& out) {
    out.clear();
    for (std::size_t place = 0; place < utf8.size();) {
        const char32_t code = readCode(utf8, place);
        if (code == kInvalid) {
            out.clear();
            return false;
        }
        appendUtf16(code, out);
    }
    return true;
}

std::string ccUtf16ToUtf8(const std::u16string& utf16) {
    std::string out;
    for (std::size_t i = 0; i < utf16.size(); ++i) {
        char32_t code = utf16[i];
        const bool high = code >= 0xD800 && code < 0xDC00, low = code >= 0xDC00 && code < 0xE000;
        if (high && i + 1 < utf16.size() && (utf16[i + 1] & 0xFC00) == 0xDC00) {
            // The increment consumes the second half as well, so that the loop doesn't meet it
            // again as a lone one.
            code = 0x10000 + ((code - 0xD800) << 10) + (utf16[++i] - 0xDC00u);
        } else if (high || low) {
            code = kReplacement;  // half of a pair
        }
        appendUtf8(code, out);
    }
    return out;
}

bool ccIsSpace(char16_t unit) {
    constexpr char16_t kSpaces[] = {32, 133, 160, 5760, 8232, 8233, 8239, 8287, 12288};
    return (unit >= 9 && unit <= 13) || (unit >= 8192 && unit <= 8202) ||
           std::find(std::begin(kSpaces), std::end(kSpaces), unit) != std::end(kSpaces);
}

}  // namespace cocos2d
