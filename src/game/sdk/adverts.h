// Adverts, by the place that asks for one.
#pragma once

#include "game/game.h"

struct AdsUtil {
    static constexpr const char *Reborn = "Reborn", *Statement = "Statement", *pause_ = "pause";

    // This build has none to show.
    static bool IsRewardVideoReady(const std::string& /*placementId*/) { return UNBUILT("adverts"), false; }
    static void ShowRewardVideo(const std::string& /*placementId*/) { UNBUILT("adverts"); }
    static bool IsInterstitialVideoReady(const std::string& /*placementId*/) { return UNBUILT("adverts"), false; }
    static void ShowInterstitialVideo(const std::string& /*placementId*/) { UNBUILT("adverts"); }
};
