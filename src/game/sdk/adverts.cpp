/*
 * Passes the game's wishes for adverts to the SDK manager and hears how they ended through the
 * slots of SdkCallback. A completed video calls OnVideoComplete; a closed one withdraws the
 * completion slot and calls OnVideoFail. Interstitials use the same onAdClose slot, so showing one
 * displaces the video's fail listener, and both listeners have to be set anew before the next
 * video. The last placement of each kind is remembered for loading again and for the statistics.
 */
#include "game/sdk/adverts.h"

#include "game/data/saves/player_save_data.h"
#include "game/sdk/analytics.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"

static constexpr const char *video = SdkCallback::AD_VIDEO, *interstitial = SdkCallback::AD_INTERSTITIAL;
static constexpr int interstitials_a_day = 3;

static void AfterVideo(std::function<void()> listener) {  // a copy: it may set the next one
    if (listener) listener();
    // Called for its side effect: if no video is ready for that place, it starts loading one.
    if (SdkTagUtil::HasTag(emSdkTag::NeedLoadVideoAdAgain)) AdsUtil::IsRewardVideoReady(AdsUtil::lastShowVideoAdPlaceId);
}

bool AdsUtil::SupportVideos() { return SdkTagUtil::HasTag(emSdkTag::VideoAd); }

void AdsUtil::SetVideoCompleteListener(std::function<void()> action) {
    OnVideoComplete = std::move(action);
    SdkCallback::onAdComplete = [](SdkText kind) {
        // Emptied before the listener runs; done afterwards, it would wipe out a listener set for
        // the next video.
        SdkCallback::onAdComplete = nullptr;
        if (kind != video) return;
        AfterVideo(OnVideoComplete);
        TAUtil::Track("ad_claim_rewards", "ad_id", lastShowVideoAdPlaceId);
    };
}

void AdsUtil::SetVideoFailListener(std::function<void()> action) {
    OnVideoFail = std::move(action);
    SdkCallback::onAdClose = [](SdkText kind) {
        if (kind != video) return;
        // The reward of a video that was left early must not come with another place's video.
        SdkCallback::onAdComplete = nullptr;
        AfterVideo(OnVideoFail);
    };
}

bool AdsUtil::IsRewardVideoReady(const std::string& placementId) {
    if (SupportVideos() && SdkManager::Instance()->canShowAd(video, placementId)) return true;
    LoadRewardVideo(placementId);
    return false;
}
void AdsUtil::LoadRewardVideo(const std::string& placementId) { SdkManager::Instance()->loadAd(video, placementId); }

void AdsUtil::ShowRewardVideo(const std::string& placementId) {
    SdkManager::Instance()->showAd(video, placementId);
    lastShowVideoAdPlaceId = placementId;
    TAUtil::Track("ad_play", "ad_id", placementId);
}

bool AdsUtil::IsInterstitialVideoReady(const std::string& placementId) {
    // With a limit of three, counts of 0, 1 and 2 still allow an advert. ChannelAgent::showAd
    // raises the count. A debug run passes over both the limit and the readiness, but not the tag
    // below.
    const bool offered = SdkManager::Instance()->canShowAd(interstitial, placementId) && PlayerSaveData::show_ad_time < interstitials_a_day;
    return SdkTagUtil::HasTag(emSdkTag::Interstitial) && (offered || Application::Given().debug);
}
void AdsUtil::LoadInterstitialVideo(const std::string& placementId) { SdkManager::Instance()->loadAd(interstitial, placementId); }

void AdsUtil::ShowInterstitialVideo(const std::string& placementId) {
    SdkManager::Instance()->showAd(interstitial, placementId);
    SdkCallback::onAdClose = [](SdkText kind) {
        // The place is read when the advert closes, so the next one is loaded for the place shown
        // last.
        if (kind == interstitial) LoadInterstitialVideo(lastShowIntertistAdPlaceId);
    };
    lastShowIntertistAdPlaceId = placementId;
}
