// Adverts, by the place that asks for one. Whoever offers a video asks whether one is ready, sets both listeners, and shows it.
#pragma once

#include "game/game.h"

struct AdsUtil {
    static constexpr int MAX_DAILY_COIN_TIMES = 5;
    static constexpr const char *TvGold = "TvGold", *RoomSeller = "RoomSeller", *Reborn = "Reborn", *GemShop = "GemShop";  // videos
    static constexpr const char *Statement = "Statement", *pause_ = "pause";                                               // interstitials

    inline static std::function<void()> OnVideoComplete, OnVideoFail;
    inline static std::string lastShowVideoAdPlaceId, lastShowIntertistAdPlaceId;

    static void Init() {}
    static std::string GetADChannelName() { return "None"; }
    static bool SupportVideos();
    static void SetVideoCompleteListener(std::function<void()> action);  // hears of one video
    static void SetVideoFailListener(std::function<void()> action);
    static bool IsRewardVideoReady(const std::string& placementId);  // else one is loaded
    static void LoadRewardVideo(const std::string& placementId);
    static void ShowRewardVideo(const std::string& placementId);
    static bool IsInterstitialVideoReady(const std::string& placementId);
    static void LoadInterstitialVideo(const std::string& placementId);
    static void ShowInterstitialVideo(const std::string& placementId);
};
