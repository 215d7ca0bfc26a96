// Days and hours, as daily gifts, play-time limits and mails count them.
#pragma once

#include <chrono>
#include <ctime>
#include <optional>
#include <string>

struct DateTime {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;

    static DateTime Now();                                          // of the device, local
    static DateTime Local(std::int64_t seconds);                    // since 1970, as the device's clock shows that moment
    static DateTime FromUnix(std::int64_t);                         // seconds, as the clocks at home showed them
    static std::optional<DateTime> Parse(const std::string& text);  // "2020-12-31 23:59:59", also with "/" and without the time
    std::int64_t Seconds() const;                                   // since the start of 1970, in its own clock
    int DayOfYear() const;
    DateTime AddSeconds(std::int64_t seconds) const;
    DateTime AddDays(int days) const { return AddSeconds(days * 86400LL); }
    std::string ToText(const std::string& form) const;  // strftime's letters
    bool operator==(const DateTime&) const = default;
};

struct TimeUtil {
    enum class TimeUnit { Invalid, Tick, Second, Minute, Hour, Day, Month, Year };
    static DateTime FromDuskwardDay(int dayIndex);
    static int ToDuskwardDay(const DateTime& time);  // leap days don't count: servers and mails count the same way
    static bool AtNight(const DateTime& time) { return time.hour > 21 || time.hour < 8; }
    static TimeUnit GetTimeMaxUnitFromDay2Minute(std::chrono::milliseconds span, int& units);
};
