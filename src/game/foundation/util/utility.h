// Small services without a state of their own.
#pragma once

#include "game/foundation/util/bytes.h"
#include "game/foundation/util/shapes.h"

struct Utility : Bytes, Shapes {
    static std::int64_t GetTimeNow();  // milliseconds since 1970, by the device's clock as it shows
    static std::int64_t NowMillisecond() { return GetTimeNow() + 62'135'596'800'000; }  // since the first day of the year 1

    static std::string GetMD5HashFromFile(const std::string& fileName);  // empty for a missing file
    static std::string GetMD5HashFromString(const std::string& text);
};
