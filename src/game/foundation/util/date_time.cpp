/*
 * Turns counts of seconds into calendar dates and back, and dates into text and back. FromSeconds
 * and Seconds are opposites and know no time zones; the device's offset is added before
 * FromSeconds, so a DateTime holds the figures of a clock but not its zone. AddSeconds goes
 * through both, which carries over into days, months and years.
 */
#include "game/foundation/util/date_time.h"

#include "game/game.h"

using namespace std::chrono;

namespace {

std::chrono::year_month_day DateOf(const DateTime& time) {
    return std::chrono::year(time.year) / std::chrono::month(time.month) / std::chrono::day(time.day);
}
sys_days DayOf(const DateTime& time) { return sys_days(DateOf(time)); }

DateTime FromSeconds(std::int64_t seconds_of_clock) {
    // Division cuts towards zero, so seconds before 1970 are moved down first: -1 gives -86400 /
    // 86400 = -1, the last day of 1969, and leaves a rest of 86399, which is 23:59:59.
    const std::int64_t days_gone = (seconds_of_clock >= 0 ? seconds_of_clock : seconds_of_clock - 86399) / 86400;
    const year_month_day date{sys_days{days{days_gone}}};
    const int rest = int(seconds_of_clock - days_gone * 86400);
    return {int(date.year()), int(unsigned(date.month())), int(unsigned(date.day())), rest / 3600, rest / 60 % 60, rest % 60};
}

std::int64_t HoursAhead(std::time_t at) {  // of the device's clock, in seconds
    std::tm local{};
    localtime_r(&at, &local);
    return local.tm_gmtoff;
}

}  // namespace

DateTime DateTime::Now() {
    const std::int64_t clock = engine::Time::Clock();
    DateTime now = Local(clock / 1000);
    now.millisecond = int(clock % 1000);
    return now;
}

// The offset is looked up for that very moment, so it follows summer time.
DateTime DateTime::Local(std::int64_t seconds) { return FromSeconds(seconds + HoursAhead(std::time_t(seconds))); }
// The device's offset on the first day of all counts: servers and mails reckon the same way.
DateTime DateTime::FromUnix(std::int64_t seconds) { return FromSeconds(seconds + HoursAhead(0)); }

std::optional<DateTime> DateTime::Parse(const std::string& text) {
    DateTime time;
    char a, b;
    const int read = std::sscanf(text.c_str(), "%d%c%d%c%d%*[ T]%d:%d:%d", &time.year, &a, &time.month, &b, &time.day, &time.hour,
                                 &time.minute, &time.second);
    // sscanf counts 5 fields for a date alone, 7 with hour and minute and 8 with seconds; 6 would
    // be an hour without minutes and is refused. ok() refuses days such as 30 February.
    const bool good = (read == 5 || read >= 7) && a == b && (a == '-' || a == '/') && DateOf(time).ok() && time.hour >= 0 &&
                      time.hour < 24 && time.minute >= 0 && time.minute < 60 && time.second >= 0 && time.second < 60;
    return good ? std::optional(time) : std::nullopt;
}

std::int64_t DateTime::Seconds() const { return DayOf(*this).time_since_epoch().count() * 86400LL + hour * 3600 + minute * 60 + second; }
int DateTime::DayOfYear() const { return int((DayOf(*this) - sys_days(std::chrono::year(year) / 1 / 1)).count()) + 1; }
DateTime DateTime::AddSeconds(std::int64_t seconds) const {
    DateTime later = FromSeconds(Seconds() + seconds);
    later.millisecond = millisecond;
    return later;
}
std::string DateTime::ToText(const std::string& form) const {
    const std::time_t at = Seconds();
    std::tm parts{};
    // The figures are already those of the wanted clock, so localtime_r would add the offset a
    // second time.
    gmtime_r(&at, &parts);
    char text[128];
    return std::string(text, std::strftime(text, sizeof text, form.c_str(), &parts));
}

DateTime TimeUtil::FromDuskwardDay(int dayIndex) { return DateTime{2000, 1, 1}.AddDays(dayIndex - 1); }
// 1 January 2000 gives 730000 + 1 - 730000 = 1. 31 December 2000 and 1 January 2001 both give 366.
int TimeUtil::ToDuskwardDay(const DateTime& time) { return time.year * 365 + time.DayOfYear() - 730000; }

TimeUtil::TimeUnit TimeUtil::GetTimeMaxUnitFromDay2Minute(milliseconds span, int& units) {
    const std::int64_t whole = span.count() / 60000;
    units = 0;
    if (span.count() <= 0) return TimeUnit::Invalid;
    if (whole >= 1440) return units = int(whole / 1440), TimeUnit::Day;
    if (whole >= 60) return units = int(whole / 60), TimeUnit::Hour;
    // Less than a minute still counts as 1, so a span that isn't over never shows 0.
    return units = std::max(1, int(whole)), TimeUnit::Minute;
}
