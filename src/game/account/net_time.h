// What day it is: for daily stock, tasks and gifts, for play-time limits and mails. The device's clock tells, until a server has.
#pragma once

#include "game/foundation/util/date_time.h"
#include "game/game.h"

struct NetTime {
    static DateTime& Time();                         // the best known; it moves on when it is renewed, and stands still in between
    inline static bool networkTime = false;          // a server has answered
    static std::int64_t known_at;                    // when Time was, in seconds of a clock that nobody can turn
    static Event<void(bool)>& GetNetTimeCallback();  // once for each attempt

    static int Today() { return TimeUtil::ToDuskwardDay(Time()); }
    // How many days have begun since one that was noted. One that lies ahead was noted by a wrong clock: it becomes today.
    static int DaysSince(int& noted);

    static void Renew(Ref<Behaviour> executor);  // whenever the player comes home: nobody has to end the game for a new day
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

private:
    static void Know(const DateTime& time);  // from a server
};
