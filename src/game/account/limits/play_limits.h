#pragma once

#include <climits>
#include <memory>
#include <vector>

#include "game/account/net_time.h"

struct RealNameConfig;

// What somebody may do at a moment. It follows from these six values, and asks nobody else.
struct PlayLimits {
    static constexpr int adult_age = 18;
    static constexpr int guest_seconds = 3600, guest_days = 15;  // of play, in so many days
    static constexpr int unlimited = INT_MAX;
    static constexpr int no_warning = -1, night_warning = 999, guest_warning = 1000;  // the others count the thresholds

    bool limited = false;     // here minors and guests are limited
    bool registered = false;  // else a guest
    int age = -1;             // -1 if nobody knows
    int played = 0;           // seconds that count today, or of a guest's hour
    DateTime now;
    std::shared_ptr<const RealNameConfig> rules;

    bool Free() const { return !limited || (registered && age >= adult_age); }
    bool IsRestDay() const;
    bool IsNight() const;                 // for them
    int HalfTime() const;                 // seconds of play after which a minor earns less ...
    int FullTime() const;                 // ... and after which the day is over
    std::vector<int> Thresholds() const;  // those of a minor that count

    float Factor() const;                        // the share of all rewards that they get
    int TimeLeft() const;                        // seconds
    int Warning() const;                         // the highest that is due
    bool FactorChanges(int from, int to) const;  // between two lengths of play
    bool MayBuy(int spent_this_month) const;
};

bool IsHoliday(const DateTime& day);
bool IsWorkedWeekend(const DateTime& day);  // a Saturday or Sunday that is a working day
