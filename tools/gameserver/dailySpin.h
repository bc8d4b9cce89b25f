#pragma once

#include <nlohmann/json.hpp>
#include <random>

// The daily wheel, and that behind a link: what lies on them, and what a turn wins. The daily one brings more with each day in a row, up to
// the fifth.
namespace dailySpin {

constexpr int kMaxSpins = 5;  // a day, the free one included

nlohmann::json listParts(int day);                                  // each a type and a quantity; the first one is the jackpot
nlohmann::json turn(int spinCount, int day, std::mt19937& chance);  // the answer to the turn of that number
nlohmann::json turnLinkWheel(std::mt19937& chance);

}  // namespace dailySpin
