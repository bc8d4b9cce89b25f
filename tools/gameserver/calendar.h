#pragma once

#include <cstdint>
#include <string>
#include <vector>

// What comes by the calendar and the clock on the wall. The server runs on the player's own computer, so its local time is his. Times are
// seconds since 1970.
namespace calendar {

struct Season {
    std::string name;  // "valentine", "easter" or ""
    int64_t end = 0;   // the midnight after its last day
};
Season findSeason(int64_t now);

struct HappyHour {
    int kind;  // by the number that the game's rules give it
    int64_t start, end;
};
std::vector<HappyHour> listHappyHours(int64_t now);  // from today's on

}  // namespace calendar
