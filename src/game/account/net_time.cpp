/*
 * Keeps the game's idea of the current time, taken from a server where possible and carried
 * forward by the device's uptime, which a change of the device's clock doesn't touch.
 * UpdateNetTime asks the gateway or the login server, Take judges the answer, and Know stores it
 * together with the uptime at that moment, from which Renew works out the time later. Listeners of
 * GetNetTimeCallback hear whether an answer was good. The readers of public clocks further down
 * return a time to their caller instead.
 */
#include "game/account/net_time.h"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <ctime>
#include <pugixml.hpp>

#include "game/account/login_api.h"
#include "game/account/server_addresses.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/language/text_util.h"

using namespace std::chrono;

namespace {

// Holds up the calling thread until the answer is there. A missing setting or a bad answer throws;
// GetBeijingTime catches that, GetNetTime passes it on.
std::string Ask(const std::string& setting, const std::string& path) {
    const std::string host = BuildSettings::Text(setting);
    if (host.empty()) throw std::runtime_error("this build knows no such clock");
    WebRequest ask;
    ask.url = host + path;
    const WebAnswer answer = SendNow(ask);
    if (!answer.Good()) throw std::runtime_error("the clock doesn't answer: " + answer.error);
    return answer.body;
}

// Seconds since the device was started, asleep or not.
std::int64_t Uptime() {
#ifdef CLOCK_BOOTTIME
    constexpr clockid_t clock = CLOCK_BOOTTIME;
#else
    constexpr clockid_t clock = CLOCK_MONOTONIC;  // elsewhere it doesn't stop in sleep
#endif
    timespec now{};
    clock_gettime(clock, &now);
    return now.tv_sec;
}

}  // namespace

std::int64_t NetTime::known_at = Uptime();

DateTime& NetTime::Time() {
    // Created on first use, so it is ready even for code that runs during static initialisation.
    // Until a server has answered it holds the device's time.
    static DateTime time = DateTime::Now();
    return time;
}

int NetTime::DaysSince(int& noted) {
    const int today = Today();
    // A noted day in the future is pulled back to today, so the result is never negative: with 120
    // noted and today 118, noted becomes 118 and the result is 0.
    noted = std::min(noted, today);
    return today - noted;
}

// Time and uptime must be set together, since Renew adds the uptime that has passed since
// known_at. Known at uptime 1000 and renewed at 1600, the time moves on by 600 seconds, and
// known_at becomes 1600 so that they aren't added twice.
void NetTime::Know(const DateTime& time) {
    Time() = time;
    known_at = Uptime();
    networkTime = true;
}

void NetTime::Renew(Ref<Behaviour> executor) {
    // Without a server's time there is nothing to carry forward, so the device's clock is taken,
    // and no server is asked here.
    if (!networkTime) return void(Time() = DateTime::Now());
    // The answer comes too late for this visit, or not at all.
    Know(Time().AddSeconds(Uptime() - known_at));
    UpdateNetTime(std::move(executor));
}
Event<void(bool)>& NetTime::GetNetTimeCallback() {
    static Event<void(bool)> listeners;
    return listeners;
}

void NetTime::UpdateNetTime(Ref<Behaviour> executor) {
    if (!IPManager::IsNetworkReachability()) {
        Log("GetNetTime IsNetworkReachability:False");
        GetNetTimeCallback()(false);
        return;
    }
    try {
        const Ref<LoginApi> servers = LoginApi::Inst();
        // The gateway is preferred. The executor is needed only without one, to run the coroutine,
        // and must then be a live behaviour.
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
    // The time is stored before the listeners are called, so they can read the new one.
    Know(DateTime::FromUnix(seconds));
    GetNetTimeCallback()(true);
    Log("GetNetTime cr callback:" + Time().ToText("%Y/%m/%d %H:%M:%S:0000"));
}

DateTime NetTime::GetNetTime() {
    const std::optional<DateTime> time = DateTime::Parse(Ask("time_service", "/cgi-bin/cgi_svrtime"));
    if (!time) throw std::runtime_error("the clock's answer is no date");
    return *time;
}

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
    // Parts are joined in the order of the document, each with its separator: 2024, 5, 6, 7, 8 and
    // 9 give "2024-5-6 7:8:9". Names are compared letter for letter, "minite" included, and
    // unknown ones are skipped.
    for (const pugi::xpath_node& time : document.select_nodes("/ntsc/time"))
        for (const pugi::xml_node& part : time.node().children()) {
            const std::string name = part.name();
            for (const auto& [known, after] : std::initializer_list<std::pair<const char*, const char*>>{
                     {"year", "-"}, {"month", "-"}, {"day", " "}, {"hour", ":"}, {"minite", ":"}, {"second", ""}})
                if (name == known) text += part.text().as_string() + std::string(after);
        }
    // Text that is no date gives the device's time, and the caller can't tell the difference.
    return DateTime::Parse(text).value_or(DateTime::Now());
}

DateTime NetTime::GetBeijingTime() {
    try {
        return ReadBeijingTime(Ask("national_time_service", "/timeflash.asp?user=flash"));
    } catch (const std::exception&) { return DateTime::Now(); }
}

DateTime NetTime::ReadInternetTime(const std::string& text) {
    const std::vector<std::string> fields = Split(text, ' ');
    // Takes the second and third fields: "60000 24-05-06 07:08:09" becomes "2024-05-06 07:08:09".
    // The prefix limits this to the years 2000 to 2099.
    const auto time = fields.size() > 2 ? DateTime::Parse("20" + fields[1] + " " + fields[2]) : std::nullopt;
    if (!time) throw std::runtime_error("the clock's answer is no time");
    return DateTime::Local(time->Seconds());
}

DateTime NetTime::GetInternetTime(const std::string& hostName, int port) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_socktype = SOCK_STREAM;
    if (getaddrinfo(hostName.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0)
        throw std::runtime_error("no such host: " + hostName);
    const int line = socket(found->ai_family, found->ai_socktype | SOCK_CLOEXEC, found->ai_protocol);
    // Five seconds for each wait. Both are set before connect because on Linux the send timeout
    // limits connecting as well.
    const timeval patience{5, 0};
    setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    setsockopt(line, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
    const bool connected = connect(line, found->ai_addr, found->ai_addrlen) == 0;
    freeaddrinfo(found);
    char bytes[8192];
    // MSG_NOSIGNAL turns a closed connection into an error instead of a signal that would end the
    // process. If the other side closes without a word, got is 0, and ReadInternetTime throws for
    // want of fields.
    const ssize_t got = connected && send(line, "Hello", 5, MSG_NOSIGNAL) == 5 ? recv(line, bytes, sizeof bytes, 0) : -1;
    close(line);
    if (got < 0) throw std::runtime_error(hostName + " doesn't answer");
    return ReadInternetTime(std::string(bytes, got));
}

DateTime NetTime::GetTime(const std::string& timeStamp) {
    Log("GetTime:" + timeStamp);
    // The text counts units of 100 nanoseconds, ten million to a second. Text that doesn't begin
    // with a number makes stoll throw.
    return DateTime::FromUnix(std::stoll(timeStamp) / 10'000'000);
}

void NetTime::RespCallBack(const WebAnswer& answer) {
    const bool taken = answer.Good() && ReadCallBack(answer.body);
    if (!taken) Log("The clock's answer is no time " + answer.error);
    GetNetTimeCallback()(taken);
}

bool NetTime::ReadCallBack(const std::string& text) {
    constexpr std::size_t from = 2, digits = 13;
    // The length is checked first, then that no character other than a digit comes before position
    // 15. If there is none at all, npos is larger than any position and passes.
    if (text.size() < from + digits || text.find_first_not_of("0123456789", from) < from + digits) return false;
    // Four zeros turn milliseconds into the units GetTime expects: 1700000000999 becomes
    // 17000000009990000 and then 1700000000 seconds, without the fraction.
    Know(GetTime(text.substr(from, digits) + "0000"));
    Log("NetTime:" + Time().ToText("%Y/%-m/%-d    %-H:%-M:%-S"));
    return true;
}
