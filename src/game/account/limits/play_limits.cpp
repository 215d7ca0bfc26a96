/*
 * Works out from the day, the age, the time played and the rules how much a player still earns,
 * how long they may play and which warning applies. The answers are computed on each call and
 * nothing is stored. The kind of day picks the full limit, on which thresholds, factor and time
 * left depend.
 */
#include "game/account/limits/play_limits.h"

#include <algorithm>
#include <span>

#include "game/account/real_name.h"

namespace {

struct Days {
    int year, month, first, last;
};
// Both ends of a range count, and a range lies within one month. Days outside the tables fall back
// on the weekday.
constexpr Days holidays[] = {{2020, 1, 1, 1}, {2020, 1, 24, 30}, {2020, 4, 4, 6}, {2020, 5, 1, 5}};
constexpr Days workdays[] = {{2020, 1, 19, 19}, {2020, 2, 1, 1}, {2020, 4, 26, 26}, {2020, 5, 9, 9}};  // at weekends

bool Among(std::span<const Days> table, const DateTime& time) {
    return std::ranges::any_of(table, [&](const Days& days) {
        return days.year == time.year && days.month == time.month && days.first <= time.day && time.day <= days.last;
    });
}

bool IsWeekend(const DateTime& time) {
    const std::chrono::weekday day(std::chrono::year(time.year) / time.month / time.day);
    return day == std::chrono::Saturday || day == std::chrono::Sunday;
}

int SecondsIn(float hours) { return int(hours * 3600); }

}  // namespace

bool IsHoliday(const DateTime& day) { return Among(holidays, day); }
bool IsWorkedWeekend(const DateTime& day) { return Among(workdays, day); }

// A holiday wins over the weekday, and a worked weekend over the weekend rule: the Sunday that
// opens the workdays table is no rest day.
bool PlayLimits::IsRestDay() const { return IsHoliday(now) || (!IsWorkedWeekend(now) && IsWeekend(now)); }
bool PlayLimits::IsNight() const {
    return rules->openAntiAdditionNight && registered && age < rules->nightLimitAge && TimeUtil::AtNight(now);
}

int PlayLimits::HalfTime() const { return SecondsIn(rules->halfHour); }
int PlayLimits::FullTime() const { return SecondsIn(IsRestDay() ? rules->zeroHourVacation : rules->zeroHour); }
std::vector<int> PlayLimits::Thresholds() const { return rules->forceQuit ? std::vector{FullTime()} : std::vector{HalfTime(), FullTime()}; }

// The order matters: night stops income before the clock is looked at. A played time equal to a
// limit already counts as having reached it.
float PlayLimits::Factor() const {
    if (Free()) return 1;
    if (IsNight()) return 0;
    if (!rules->openAntiAdditionTime) return 1;
    if (!registered) return played < guest_seconds ? 1 : 0;
    if (rules->forceQuit) return played < FullTime() ? 1 : 0;
    if (played < HalfTime()) return 1;
    return played < FullTime() ? rules->halfFactor : rules->zeroFactor;
}

int PlayLimits::TimeLeft() const { return Free() ? unlimited : std::max(0, (registered ? FullTime() : guest_seconds) - played); }

int PlayLimits::Warning() const {
    if (Free()) return no_warning;
    if (!registered) return Factor() == 0 ? guest_warning : no_warning;
    if (IsNight()) return night_warning;
    if (!rules->openAntiAdditionTime) return no_warning;
    const std::vector<int> thresholds = Thresholds();
    // Walks down to the highest threshold passed. With 5400 and 10800, a played time of 6000 gives
    // 0, and exactly 5400 gives -1.
    int index = int(thresholds.size()) - 1;
    while (index >= 0 && thresholds[index] >= played) --index;
    return index;
}

bool PlayLimits::FactorChanges(int from, int to) const {
    return std::ranges::any_of(registered ? Thresholds() : std::vector{guest_seconds},
                               [&](int limit) { return (from < limit) != (to < limit); });
}

// The sum already spent is tested, not a price: at age 15, 199 passes and 200 does not.
bool PlayLimits::MayBuy(int spent_this_month) const { return age >= adult_age || (age >= 8 && spent_this_month < (age < 16 ? 200 : 400)); }
