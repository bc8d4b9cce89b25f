#include "gameserver/calendar.h"

#include <ctime>

namespace calendar {

namespace {

// Days since 1970, by the date alone.
int64_t toDay(std::tm date) { return timegm(&date) / 86400; }

int64_t findDay(int year, int month, int day) {
    std::tm date = {};
    date.tm_year = year - 1900;
    date.tm_mon = month - 1;
    date.tm_mday = day;
    return toDay(date);
}

std::tm findLocalDate(int64_t time) {
    const std::time_t seconds = time;
    std::tm date = {};
    localtime_r(&seconds, &date);
    return date;
}

// When the clocks here show that hour of a day.
int64_t findTime(int64_t day, int hour) {
    const std::time_t seconds = day * 86400;
    std::tm date = {};
    gmtime_r(&seconds, &date);
    date.tm_hour = hour;
    date.tm_isdst = -1;
    return std::mktime(&date);
}

// Easter Sunday, by the rule of Gauss, Meeus and Jones.
int64_t findEaster(int year) {
    const int a = year % 19, b = year / 100, c = year % 100, h = (19 * a + b - b / 4 - (b - (b + 8) / 25 + 1) / 3 + 15) % 30;
    const int l = (32 + 2 * (b % 4) + 2 * (c / 4) - h - c % 4) % 7, m = (a + 11 * h + 22 * l) / 451, day = h + l - 7 * m + 114;
    return findDay(year, day / 31, day % 31 + 1);
}

}  // namespace

// The week up to Valentine's day, and the one from Palm Sunday to Easter Monday.
Season findSeason(int64_t now) {
    const std::tm date = findLocalDate(now);
    const int year = date.tm_year + 1900;
    const int64_t today = toDay(date), valentine = findDay(year, 2, 14), easter = findEaster(year);
    const struct {
        const char* name;
        int64_t first, last;
    } seasons[] = {{"valentine", valentine - 6, valentine}, {"easter", easter - 7, easter + 1}};
    for (const auto& season : seasons) {
        if (today >= season.first && today <= season.last) return {season.name, findTime(season.last + 1, 0)};
    }
    return {};
}

// One each evening, another one each day, also for who plays on the same day each week.
std::vector<HappyHour> listHappyHours(int64_t now) {
    constexpr int kFirstHour = 18, kLastHour = 20, kKinds = 7, kDays = 7;
    std::vector<HappyHour> happyHours;
    const int64_t today = toDay(findLocalDate(now));
    for (int64_t day = today; day < today + kDays; ++day) {
        const int kind = static_cast<int>((day + day / 7) % kKinds) + 1;
        happyHours.push_back({kind, findTime(day, kFirstHour), findTime(day, kLastHour)});
    }
    return happyHours;
}

}  // namespace calendar
