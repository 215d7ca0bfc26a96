// Whose progress lies on this device: the account's that uploaded it first, or from which it was downloaded. No other may upload it.
#pragma once

#include <string>

struct ProgressOwner {
    static std::string Id();  // "None_7"; empty: nobody's yet
    static void Set(const std::string& id);
    static bool IsMe();       // it is the logged-in account's, or nobody's
    static void Recognise();  // at a login: the same player may have another number by now
};
