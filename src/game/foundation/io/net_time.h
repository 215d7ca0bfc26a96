// The date that daily gifts, play-time limits and mails go by, and the game's own count of days.
#pragma once

#include <chrono>
#include <ctime>

#include "game/game.h"

struct DateTime {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;

    static DateTime Now();                                          // of the device, local
    static DateTime FromUnix(std::int64_t);                         // seconds, as the clocks at home showed them
    static std::optional<DateTime> Parse(const std::string& text);  // "2020-12-31 23:59:59", also with "/" and without the time
    std::int64_t Seconds() const;                                   // since the start of 1970, in its own clock
    int DayOfYear() const;
    DateTime AddDays(int days) const;
    std::string ToText(const std::string& form) const;  // strftime's letters
    bool operator==(const DateTime&) const = default;
};

struct NetTime {
    static DateTime& Time();                         // the best known; it doesn't move by itself
    inline static bool networkTime = false;          // a server has answered
    static Event<void(bool)>& GetNetTimeCallback();  // once for each attempt

    static void UpdateNetTime(Ref<Behaviour> executor);
    static void Take(bool success, std::int64_t seconds);

    // Other clocks, asked from a thread that may wait. The first two raise an error if there is no answer.
    static DateTime GetNetTime();
    static Routine _GetNetTime();
    static DateTime GetInternetTime(const std::string& hostName, int port);
    static DateTime GetBeijingTime();
    static DateTime GetTime(const std::string& timeStamp);  // ticks of 100 ns since 1970
    // For a call that was sent without waiting, to a clock whose answer holds 13 digits of milliseconds from its third letter on.
    static void RespCallBack(const WebAnswer& answer);
    static bool ReadCallBack(const std::string& text);  // false if it holds no time
    static DateTime ReadBeijingTime(const std::string& xml);
    static DateTime ReadInternetTime(const std::string& text);
};

struct TimeUtil {
    enum class TimeUnit { Invalid, Tick, Second, Minute, Hour, Day, Month, Year };
    static DateTime FromDuskwardDay(int dayIndex);
    static int ToDuskwardDay(const DateTime& time);  // leap days don't count: servers and mails count the same way
    static bool AtNight(const DateTime& time) { return time.hour > 21 || time.hour < 8; }
    static TimeUnit GetTimeMaxUnitFromDay2Minute(std::chrono::milliseconds span, int& units);
};
