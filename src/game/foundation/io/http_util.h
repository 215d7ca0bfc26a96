// Requests to any web address. Answers come on the main thread, as long as whoever asked is there.
#pragma once

#include "game/game.h"

struct HttpUtil {
    using Parameters = OrderedMap<std::string, std::string>;
    struct FormValue {
        std::string value;
        bool binary = false;
    };
    using Answered = std::function<void(const std::string&)>;

    static void SendGet(const std::string& url, const Parameters& parameters, Ref<Behaviour> executor, Answered onComplete,
                        Answered onError);
    static std::string GetParams(const Parameters& parameters);  // a=1&b=x%20y
    static void SendPost(const std::string& url, const Parameters& form, Ref<Behaviour> executor, Answered onComplete, Answered onError);
    static void SendForm(const std::string& url, const OrderedMap<std::string, FormValue>& form, Ref<Behaviour> executor,
                         Answered onComplete, Answered onError);  // in parts, so that bytes go as they are
    static void SendPut(const std::string& url, const std::string& bytes, Ref<Behaviour> executor, Answered onComplete, Answered onError);
    static std::string SendPost(const std::string& url, const std::string& bytes);  // waits; raises an error if it fails
};
