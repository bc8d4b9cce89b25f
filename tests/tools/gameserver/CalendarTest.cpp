/*
 * Checks happy hours and seasons at fixed times in several time zones. A Zone changes TZ for the
 * whole process as long as it lives, so it must be set before the calendar is asked and still
 * stand while local hours are compared.
 */
#include "gameserver/calendar.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>
#include <set>

namespace {

// The zone of this computer, as in TZ.
struct Zone {
    explicit Zone(const char* name) { set(name); }
    ~Zone() { before.empty() ? set(nullptr) : set(before.c_str()); }
    static void set(const char* name) {
        name ? setenv("TZ", name, 1) : unsetenv("TZ");
        tzset();
    }
    // Filled in before the constructor's body changes TZ, so it holds the former value for the
    // destructor.
    const std::string before = std::getenv("TZ") ? std::getenv("TZ") : "";
};
constexpr const char *kTokyo = "JST-9", *kCalifornia = "PST8PDT,M3.2.0,M11.1.0";

TEST(Calendar, HappyHoursAreThoseOfTheEvening) {
    constexpr std::time_t kMarch = 1772712000;  // noon of 5 March 2026 UTC, three days before summer time in California
    for (const char* name : {kTokyo, kCalifornia, "UTC0"}) {
        const Zone zone(name);
        const std::time_t midnight = kMarch - kMarch % 86400;
        for (const calendar::HappyHour& each : calendar::listHappyHours(kMarch)) {
            // A start found by adding 86400 s a day would come out as 19 in California after the
            // change to summer time.
            EXPECT_EQ(std::localtime(&each.start)->tm_hour, 18) << name;
            EXPECT_EQ(each.end - each.start, 2 * 3600);
            EXPECT_GT(each.end, midnight);
        }
    }
    std::set<int> kinds;  // of seven Thursdays
    // The same weekday has to bring another kind in each of the seven weeks.
    for (int week = 0; week < 7; ++week) kinds.insert(calendar::listHappyHours(kMarch + week * 7 * 86400).front().kind);
    EXPECT_EQ(kinds.size(), 7);
}

TEST(Calendar, SeasonsLastUpToTheirLastMidnight) {
    // The end is the first moment outside a season. 1771081200 is the midnight that ends the 14th
    // in Tokyo, so nothing is found there; in California 1771113600 still has eight hours to go,
    // 28800 s.
    const struct {
        const char* zone;
        int64_t time;
        const char* season;
        int64_t end;
    } days[] = {
        // noon of 7, 8, 14 and 15 February 2026; Easter Monday 2026, 2025 and 2038
        {"UTC0", 1770465600, "", 0},
        {"UTC0", 1770552000, "valentine", 1771113600},
        {"UTC0", 1771070400, "valentine", 1771113600},
        {"UTC0", 1771156800, "", 0},
        {"UTC0", 1775476800, "easter", 1775520000},
        {"UTC0", 1745236800, "easter", 1745280000},
        {"UTC0", 2155896000, "easter", 2155939200},
        {"UTC0", 2155982400, "", 0},
        {kCalifornia, 1771113600, "valentine", 1771142400},  // four in the afternoon
        {kTokyo, 1771081200, "", 0},
    };
    for (const auto& day : days) {
        const Zone zone(day.zone);
        const calendar::Season season = calendar::findSeason(day.time);
        EXPECT_EQ(season.name, day.season) << day.zone << " " << day.time;
        EXPECT_EQ(season.end, day.end) << day.zone << " " << day.time;
    }
}

}  // namespace
