#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "vorlane.h"

// Texts: byte strings that hold UTF-8. A "character" is a UTF-16 unit, which is what text fields count.
namespace vorlane::utils {

// --- strings
std::vector<std::string> split(const std::string& text, const std::string& delimiter);  // "a,b," gives "a", "b" and ""
std::string join(const std::vector<std::string>& pieces, const std::string& separator);
std::string concat(const std::string& a, const std::string& b);
// Searches from the start again after each round, so that what a replacement joins is replaced too. A replacement that holds the
// pattern itself is left behind instead.
void replace(std::string& text, const std::string& pattern, const std::string& replacement, bool firstOnly = false);
std::string trim(const std::string& text);     // spaces only
std::string toLower(const std::string& text);  // ASCII letters only
int utf8Length(const std::string& text);
int findUtf8(const std::string& text, const std::string& pattern, int startIndex);  // -1 when there is none
// Lines of at most so many characters. The tags "{}" and "{/}" don't count.
std::string wrapText(const std::string& text, int maxChars);

// --- addresses
CCDictionary* parseUrlQuery(const std::string& url);  // key to text, as written
std::string urlEncode(const std::string& text);
std::string urlDecode(const std::string& text);
std::string byteToHex(unsigned char byte);

// --- numbers and times in the player's language
std::string formatNumber(const std::string& digits);
std::string formatCount(int count);                  // where there is little room: "99+" from 100 on
std::string formatClock(int64_t seconds, int mode);  // 0: as short as possible, 1: SS, 2: MM:SS, 3: HH:MM:SS
std::string formatDuration(int64_t seconds);
std::string formatShortDuration(int64_t seconds);  // the largest unit alone

std::string getFileExtension(const std::string& fileName);  // without the dot

// --- prices before a reduction, with the price's own digits behind the first decimal
float priceBeforeDiscount(float percent, float price);
float priceBeforeBonus(float base, float bonus, float price);

}  // namespace vorlane::utils
