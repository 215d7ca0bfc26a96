// The date that daily gifts, play-time limits and mails go by: asked from clocks on the net.
#pragma once

#include "game/foundation/util/date_time.h"
#include "game/game.h"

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
