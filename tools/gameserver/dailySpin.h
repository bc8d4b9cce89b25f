#pragma once

#include <nlohmann/json.hpp>

// The daily wheel, and that behind a link: what lies on them, and what a turn wins.
namespace dailySpin {

constexpr int kMaxSpins = 4;  // a day, the free one included

nlohmann::json listParts();          // each a type and a quantity; the first one is the jackpot
nlohmann::json turn(int spinCount);  // the answer to the turn of that number
nlohmann::json turnLinkWheel();

}  // namespace dailySpin
