/*
 * Asks the build's settings anew at each call; unset means false.
 */
#pragma once

#include "game/foundation/content/build_settings.h"

struct RGCompiledSetting {
    static bool show_QRcode() { return BuildSettings::Yes("show_QRcode"); }  // on shared pictures
};
