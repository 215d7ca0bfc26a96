/*
 * Gets the date from a game or login server, or from other clocks, and keeps the best known one in
 * a shared value that begins as the device's time. UpdateNetTime starts an attempt and Take
 * receives its result; RespCallBack does the same for an answer in another form. Both store the
 * time before they tell the listeners, who can then read it. Dates are plain fields without a
 * zone, so the offset is added while one is made from a count of seconds.
 */
#include "game/foundation/io/net_time.h"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <pugixml.hpp>

#include "game/account/login_api.h"
#include "game/account/server_addresses.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/startup/build_settings.h"

using namespace std::chrono;

namespace {

std::chrono::year_month_day DateOf(const DateTime& time) {
    return std::chrono::year(time.year) / std::chrono::month(time.month) / std::chrono::day(time.day);
}
sys_days DayOf(const DateTime& time) { return sys_days(DateOf(time)); }

DateTime FromSeconds(std::int64_t seconds_of_clock) {
    // Rounds down, also before 1970: second -1 gives day -1 and a rest of 86399, which is 23:59:59
    // on 31 December 1969. Plain division would give day 0 and a negative rest.
    const std::int64_t days_gone = (seconds_of_clock >= 0 ? seconds_of_clock : seconds_of_clock - 86399) / 86400;
    const year_month_day date{sys_days{days{days_gone}}};
    const int rest = int(seconds_of_clock - days_gone * 86400);
    return {int(date.year()), int(unsigned(date.month())), int(unsigned(date.day())), rest / 3600, rest / 60 % 60, rest % 60};
}

std::int64_t HoursAhead(std::time_t at) {  // of the device's clock, in seconds
    // The offset is the one in force at that moment, summer time included.
    std::tm local{};
    localtime_r(&at, &local);
    return local.tm_gmtoff;
}

std::string Ask(const std::string& setting, const std::string& path) {
    const std::string host = BuildSettings::Text(setting);
    if (host.empty()) throw std::runtime_error("this build knows no such clock");
    WebRequest ask;
    ask.url = host + path;
    const WebAnswer answer = SendNow(ask);
    if (!answer.Good()) throw std::runtime_error("the clock doesn't answer: " + answer.error);
    return answer.body;
}

}  // namespace

DateTime DateTime::Now() {
    const std::int64_t clock = engine::Time::Clock();
    DateTime now = FromSeconds(clock / 1000 + HoursAhead(std::time_t(clock / 1000)));
    now.millisecond = int(clock % 1000);
    return now;
}

// The device's offset on the first day of all counts: servers and mails reckon the same way.
DateTime DateTime::FromUnix(std::int64_t seconds) { return FromSeconds(seconds + HoursAhead(0)); }

std::optional<DateTime> DateTime::Parse(const std::string& text) {
    DateTime time;
    char a, b;
    // The count tells what was there: 5 is a date alone, 7 lacks the seconds, which stay 0, and 8
    // is complete. An hour without minutes gives 6 and is refused.
    const int read = std::sscanf(text.c_str(), "%d%c%d%c%d%*[ T]%d:%d:%d", &time.year, &a, &time.month, &b, &time.day, &time.hour,
                                 &time.minute, &time.second);
    // The count is checked first, since the separators may be unset below 5. The calendar check
    // refuses days such as 30 February.
    const bool good = (read == 5 || read >= 7) && a == b && (a == '-' || a == '/') && DateOf(time).ok() && time.hour >= 0 &&
                      time.hour < 24 && time.minute >= 0 && time.minute < 60 && time.second >= 0 && time.second < 60;
    return good ? std::optional(time) : std::nullopt;
}

std::int64_t DateTime::Seconds() const { return DayOf(*this).time_since_epoch().count() * 86400LL + hour * 3600 + minute * 60 + second; }
int DateTime::DayOfYear() const { return int((DayOf(*this) - sys_days(std::chrono::year(year) / 1 / 1)).count()) + 1; }
DateTime DateTime::AddDays(int count) const {
    DateTime later = FromSeconds(Seconds() + count * 86400LL);
    later.millisecond = millisecond;
    return later;
}
std::string DateTime::ToText(const std::string& form) const {
    const std::time_t at = Seconds();
    std::tm parts{};
    // The fields are split as UTC because they already hold their own clock's time; localtime_r
    // would add the offset a second time.
    gmtime_r(&at, &parts);
    char text[128];
    return std::string(text, std::strftime(text, sizeof text, form.c_str(), &parts));
}

DateTime& NetTime::Time() {
    static DateTime time = DateTime::Now();
    return time;
}
Event<void(bool)>& NetTime::GetNetTimeCallback() {
    static Event<void(bool)> listeners;
    return listeners;
}

// Without a network the listeners hear false at once. Otherwise the game server is asked if it can
// be used, else the login server, through a routine that runs on the executor; both hand their
// result to Take.
void NetTime::UpdateNetTime(Ref<Behaviour> executor) {
    if (!IPManager::IsNetworkReachability()) {
        Log("GetNetTime IsNetworkReachability:False");
        GetNetTimeCallback()(false);
        return;
    }
    try {
        const Ref<LoginApi> servers = LoginApi::Inst();
        if (servers->CanUseGameServer())
            servers->GetNetTimeByGameServer(Take);
        else
            executor->StartRoutine(servers->GetNetTimeByLoginSvr(Take));
    } catch (const std::exception& error) {
        GetNetTimeCallback()(false);
        LogError(std::string("GetNetTime cr callback fail:") + error.what());
    }
}

void NetTime::Take(bool success, std::int64_t seconds) {
    if (!success || seconds <= 0) {
        Log("Cannot GetNetTime cr callback:");
        GetNetTimeCallback()(false);
        return;
    }
    Time() = DateTime::FromUnix(seconds);
    networkTime = true;
    GetNetTimeCallback()(true);
    Log("GetNetTime cr callback:" + Time().ToText("%Y/%m/%d %H:%M:%S:0000"));
}

DateTime NetTime::GetNetTime() {
    const std::optional<DateTime> time = DateTime::Parse(Ask("time_service", "/cgi-bin/cgi_svrtime"));
    if (!time) throw std::runtime_error("the clock's answer is no date");
    return *time;
}

// Waits without holding up the thread. An unset host, a failed call or an unreadable answer leaves
// Time as it was, and no listener is called.
Routine NetTime::_GetNetTime() {
    const std::string host = BuildSettings::Text("time_service");
    if (host.empty()) co_return;
    WebRequest ask;
    ask.url = host + "/cgi-bin/cgi_svrtime";
    const std::shared_ptr<WebCall> call = Send(ask);
    co_await std::shared_ptr<Wait>(call);
    if (const auto time = DateTime::Parse(call->Answer().body); time && call->Answer().Good()) Time() = *time;
}

DateTime NetTime::ReadBeijingTime(const std::string& xml) {
    pugi::xml_document document;
    document.load_buffer(xml.data(), xml.size());
    std::string text;
    for (const pugi::xpath_node& time : document.select_nodes("/ntsc/time"))
        for (const pugi::xml_node& part : time.node().children()) {
            const std::string name = part.name();
            // Pairs each element's name with the separator that follows its text, so the parts
            // join to "2020-12-31 23:59:58". Names must match the answer's to the letter; others
            // are passed over.
            for (const auto& [known, after] : std::initializer_list<std::pair<const char*, const char*>>{
                     {"year", "-"}, {"month", "-"}, {"day", " "}, {"hour", ":"}, {"minite", ":"}, {"second", ""}})
                if (name == known) text += part.text().as_string() + std::string(after);
        }
    return DateTime::Parse(text).value_or(DateTime::Now());
}

DateTime NetTime::GetBeijingTime() {
    try {
        return ReadBeijingTime(Ask("national_time_service", "/timeflash.asp?user=flash"));
    } catch (const std::exception&) { return DateTime::Now(); }
}

DateTime NetTime::ReadInternetTime(const std::string& text) {
    const std::vector<std::string> fields = Split(text, ' ');
    const auto time = fields.size() > 2 ? DateTime::Parse("20" + fields[1] + " " + fields[2]) : std::nullopt;
    if (!time) throw std::runtime_error("the clock's answer is no time");
    // The answer is taken as UTC: on a device 8 hours ahead, 16:00 becomes midnight of the next
    // day.
    return FromSeconds(time->Seconds() + HoursAhead(std::time_t(time->Seconds())));
}

DateTime NetTime::GetInternetTime(const std::string& hostName, int port) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_socktype = SOCK_STREAM;
    if (getaddrinfo(hostName.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0)
        throw std::runtime_error("no such host: " + hostName);
    const int line = socket(found->ai_family, found->ai_socktype | SOCK_CLOEXEC, found->ai_protocol);
    const timeval patience{5, 0};
    // Five seconds limit each wait for sending and receiving, so a silent host can't hold the
    // thread for good.
    setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    setsockopt(line, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
    const bool connected = connect(line, found->ai_addr, found->ai_addrlen) == 0;
    freeaddrinfo(found);
    char bytes[8192];
    // MSG_NOSIGNAL turns a closed connection into an error instead of a signal that could end the
    // process. A failed connection or send counts as -1, so the socket is closed before the error
    // is raised.
    const ssize_t got = connected && send(line, "Hello", 5, MSG_NOSIGNAL) == 5 ? recv(line, bytes, sizeof bytes, 0) : -1;
    close(line);
    if (got < 0) throw std::runtime_error(hostName + " doesn't answer");
    return ReadInternetTime(std::string(bytes, got));
}

DateTime NetTime::GetTime(const std::string& timeStamp) {
    Log("GetTime:" + timeStamp);
    return DateTime::FromUnix(std::stoll(timeStamp) / 10'000'000);
}

void NetTime::RespCallBack(const WebAnswer& answer) {
    const bool taken = answer.Good() && ReadCallBack(answer.body);
    if (!taken) Log("The clock's answer is no time " + answer.error);
    GetNetTimeCallback()(taken);
}

bool NetTime::ReadCallBack(const std::string& text) {
    // Thirteen digits of milliseconds with "0000" behind them are ticks of 100 ns: 1609459199000
    // becomes 16094591990000000, which GetTime divides down to 1609459199 seconds.
    constexpr std::size_t from = 2, digits = 13;
    if (text.size() < from + digits || text.find_first_not_of("0123456789", from) < from + digits) return false;
    Time() = GetTime(text.substr(from, digits) + "0000");
    networkTime = true;
    Log("NetTime:" + Time().ToText("%Y/%-m/%-d    %-H:%-M:%-S"));
    return true;
}

DateTime TimeUtil::FromDuskwardDay(int dayIndex) { return DateTime{2000, 1, 1}.AddDays(dayIndex - 1); }
// Day 1 is 1 January 2000: 730000 + 1 - 730000. With 365 days to a year, 31 December 2000 and 1
// January 2001 are both day 366.
int TimeUtil::ToDuskwardDay(const DateTime& time) { return time.year * 365 + time.DayOfYear() - 730000; }

TimeUtil::TimeUnit TimeUtil::GetTimeMaxUnitFromDay2Minute(milliseconds span, int& units) {
    // Whole minutes, rounded down: 90 minutes give 1 hour, 1440 give 1 day. A span above zero but
    // under a minute counts as 1 minute.
    const std::int64_t whole = span.count() / 60000;
    units = 0;
    if (span.count() <= 0) return TimeUnit::Invalid;
    if (whole >= 1440) return units = int(whole / 1440), TimeUnit::Day;
    if (whole >= 60) return units = int(whole / 60), TimeUnit::Hour;
    return units = std::max(1, int(whole)), TimeUnit::Minute;
}
