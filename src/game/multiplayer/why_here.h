// Why a player stands where he didn't mean to go. The answer goes along to the next screen, which tells him.
#pragma once

#include <string>

#include "engine/net/network_types.h"

enum class WhyHere {
    meant_to,  // nothing needs to be said
    host_left,
    line_broke,
    nobody_there,
    other_version,
    no_place,
    level_loads,
    another_run,  // than the one that he has saved
    run_begun,    // and he has saved none
    joins_next_level,
};

std::string Words(WhyHere why);
WhyHere WhyItEnded(engine::NetworkError error, bool had_player);  // a connection to a host
