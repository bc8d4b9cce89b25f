#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Flags as text, five characters for 32 of them. The game server reads them, too.
namespace vorlane::utils {

std::string bitsToString(const std::vector<bool>& bits);
std::vector<bool> bitsFromString(const std::string& text);
uint32_t decodeBase85Word(const std::string& group);

}  // namespace vorlane::utils
