/*
 * Lists the first generation's titles and opens a chosen one into a full view with picture, video
 * and store button. WhenStarted fills the list and, if a title has news, opens it a second later.
 * ShowFullContent grows the view out of the list item and starts the video, or asks first on
 * mobile data. The video's end leads by timed calls to the store and then to the reward. These
 * steps share selectedIndex, which Selected checks before it is used.
 */
#include "game/sdk/promotion/promotion_window.h"

#include "engine/app/addresses.h"
#include "game/account/server_addresses.h"
#include "game/foundation/language/script_localization.h"
#include "game/sdk/analytics.h"

CLASS(UIResizer, Behaviour) { FIELDS(speed); }
CLASS(UITolvaPromotion, Behaviour) {
    METHODS(ShowSelectedFullContent, PlayCompletedInvoke, GetReward, ItemsRotateIn, ItemsRotateOut, DestroySelf);
    METHODS(OnClickDownload, OnClickZoomOut, OnClickClose, OnClickContinuePlay, OnClickCancelPlay);
    PATHS("panel/list/view/content/item/image", "panel/panel_dialog", "panel/title/text_cn", "panel/title/text_en", "controller",
          "panel/full_root/full_content/panel/btn_download/text", "panel/full_root/full_content/panel/videos/image_mask/video_img");
    CLIP_EVENTS("DestroySelf");
}

void UIResizer::Resize(Ref<Place> from, Ref<Place> to, std::function<void()> onResized) {
    // A call during a running resize is dropped together with its callback. Both areas are read
    // now, so later moves of either place don't bend the path.
    if (!isResizing) StartRoutine(Resizing(from->Area(), to->Area(), std::move(onResized)));
}

Routine UIResizer::Resizing(Rect from, Rect to, std::function<void()> onResized) {
    isResizing = true;
    const Ref<Place> place = Get<Place>();
    // speed is the share covered in a second, so 2 would take half a second. The cap at 1 makes
    // the last step land exactly on the target.
    for (float share = 0;; share = std::min(1.f, share + speed * Time::RealDelta())) {
        place->SetSize(Lerp(Vec2{from.w, from.h}, Vec2{to.w, to.h}, share));
        // Areas share one space, while the position set here counts from the parent's centre: a
        // centre at (300, 200) under a parent centred on (100, 50) becomes (200, 150).
        place->SetAt(Lerp(from.Centre(), to.Centre(), share) - object()->Parent()->Get<Place>()->Area().Centre());
        if (share >= 1 || (from.w == to.w && from.Centre() == to.Centre())) break;
        co_await NextFrame{};
    }
    // Cleared before the callback, so that it may start another resize.
    isResizing = false;
    if (onResized) onResized();
}

void UITolvaPromotion::WhenCreated() {
    trItemRoot = Find("panel/list/view/content");
    // The first child is the pattern for Refresh: it stays off, and its clones are switched on.
    trItem = trItemRoot->Child(0);
    trFullContent = Find("panel/full_root");
    trDialog = Find("panel/panel_dialog");
    fullExpand = trFullContent->Find("full_content")->Get<UIResizer>();
    download = fullExpand->Find("panel/btn_download");
    txDownload = download->Find("text")->Get<Text>();
    const Ref<Object> screen = fullExpand->Find("panel/videos/image_mask");
    fullImage = screen->Find("image")->Get<Image>();
    videoImage = screen->Find("video_img")->Get<RawImage>();
    trLoading = screen->Find("loading");
    for (const Ref<Object>& hidden : {trDialog, trItem, trFullContent, trLoading, videoImage->object()}) hidden->SetActive(false);

    // The player is a child: it never outlives the window.
    videoPlayer = Find("controller")->Get<VideoPlayer>();
    videoPlayer->on_prepared.Add([this] {
        Log("video started");
        videoImage->texture = videoPlayer->texture;
        videoImage->object()->SetActive(true);
        download->SetActive(false);
        if (onPlay) onPlay();
    });
    videoPlayer->on_frame_dropped.Add([this] { trLoading->SetActive(true); });
    videoPlayer->on_frame_ready.Add([this] { trLoading->SetActive(false); });
    videoPlayer->on_end.Add(this, &UITolvaPromotion::OnPlayCompleted);
    FirebaseUtil::LogEvent("PromoteWinowShow");
}

void UITolvaPromotion::Setup(Action shown, Action hidden, Action reward, Action play, Action zoomOut, float audioVolumn) {
    onShown = shown, onHidden = hidden, onReward = reward, onPlay = play, onZoomOut = zoomOut;
    // The player is found in WhenCreated, so Setup must come after the window has been created.
    // The callbacks may be empty, as each is tested before its call.
    videoPlayer->volume = audioVolumn;
}

void UITolvaPromotion::WhenStarted() {
    if (Scene::Name() == "Scene_Splash") return;
    Refresh();
    if (onShown) onShown();
    const std::vector<PromotionInfo>& titles = PromotionInfo::infos();
    if (const auto news = std::find_if(titles.begin(), titles.end(), [](const auto& t) { return t.needShow(); }); news != titles.end()) {
        selectedIndex = int(news - titles.begin());
        // The player has a second to choose first. ShowFullContent cancels this call, so a choice
        // made sooner stands.
        CallLater("ShowSelectedFullContent", 1);
    }
    if (titles.empty()) return;
    if (!titles[0].rewardTitle.empty()) Find("panel/title/text_cn")->Get<Text>()->SetText(titles[0].rewardTitle);
    if (!titles[0].rewardTitleEn.empty()) Find("panel/title/text_en")->Get<Text>()->SetText(titles[0].rewardTitleEn);
}

void UITolvaPromotion::Refresh() {
    for (const Ref<Object>& item : std::exchange(itemList, {})) DestroyNow(item);
    for (const PromotionInfo& title : PromotionInfo::infos()) {
        const Ref<Object> item = Clone(trItem, trItemRoot);
        item->SetActive(true);
        item->Find("image")->Get<Image>()->sprite = PictureFromFile(title.titleImgPath());
        // The index is taken before push_back, so it equals the title's place in the list.
        item->Get<Button>()->on_click.Add([this, index = int(itemList.size())] { ShowFullContent(index); });
        itemList.push_back(item);
    }
    if (!itemList.empty()) itemList[0]->Get<Button>()->Select();
}

const PromotionInfo* UITolvaPromotion::Selected() const {
    // The list may have changed since the items were built, so the index must fit both: with three
    // titles and two items, 2 gives none. The pointer leads into the list, so it shouldn't be
    // kept.
    const bool listed = selectedIndex >= 0 && selectedIndex < int(std::min(PromotionInfo::infos().size(), itemList.size()));
    return listed ? &PromotionInfo::infos()[selectedIndex] : nullptr;
}

void UITolvaPromotion::ShowSelectedFullContent() {
    if (selectedIndex != -1) ShowFullContent(selectedIndex);
}

void UITolvaPromotion::ShowFullContent(int index) {
    CancelCalls("ShowSelectedFullContent");
    selectedIndex = index;
    const PromotionInfo* title = Selected();
    if (!title) return;
    trFullContent->SetActive(true);
    txDownload->SetText(ScriptLocalization::Get(title->isPublished ? "promote/download" : "promote/reserve"));
    fullImage->sprite = PictureFromFile(title->fullImgPath());
    // Another title's video may have been left before its end.
    videoImage->object()->SetActive(false);
    download->SetActive(true);
    download->Get<Button>()->Select();
    // This stores the version, but an unrewarded title still counts as news afterwards.
    title->MarkSeen();
    fullExpand->Resize(itemList[index]->Get<Place>(), trFullContent->Get<Place>());
    // A video on disk plays on any connection, even none. Without one, the local network plays it
    // at once, mobile data asks first, and with no connection the picture and button stay.
    if (Files::Exists(VideoDownloader::GetVideosPath(title->gameId)) || IPManager::Reachability() == IPManager::local_network) {
        FirebaseUtil::LogEvent("PromitionEnter", "Type", "Wifi Video");
        PlayVideos();
    } else if (IPManager::Reachability() == IPManager::mobile_data)
        ShowDialog();
}

void UITolvaPromotion::OnClickContinuePlay() {
    trDialog->SetActive(false);
    PlayVideos();
    FirebaseUtil::LogEvent("PromitionEnter", "Type", "Carrier Video");
}
void UITolvaPromotion::OnClickCancelPlay() {
    trDialog->SetActive(false);
    FirebaseUtil::LogEvent("PromitionEnter", "Type", "Carrier Pictrue");
}

void UITolvaPromotion::PlayVideos() {
    const PromotionInfo* title = Selected();
    if (!title) return;
    const std::string cached = VideoDownloader::GetVideosPath(title->gameId);
    if (Files::Exists(cached))
        videoPlayer->SetFile(cached);
    else
        videoPlayer->SetAddress(title->adUrl);
    videoPlayer->Play();
}

void UITolvaPromotion::OnPlayCompleted() {
    FirebaseUtil::LogEvent("PromotionVideosPlayComplete");
    videoImage->object()->SetActive(false);
    download->SetActive(true);
    const Ref<CanvasGroup> fading = download->GetOrAdd<CanvasGroup>();
    TweenValue(0, 1, downloadButtonShowTime, [fading](float alpha) { fading->alpha = alpha; }).SetEase(Ease::linear).SetTarget(download);
    // Three seconds after the end, a title not yet rewarded opens its store without a click.
    CallLater("PlayCompletedInvoke", 3);
}

void UITolvaPromotion::PlayCompletedInvoke() {
    if (Selected() && !Selected()->rewarded()) OnClickDownload();
}

void UITolvaPromotion::OnClickDownload() {
    if (!Selected()) return;
    OpenAddress(Selected()->downloadUrl);
    FirebaseUtil::LogEvent("PromotionClickDownload");
    CallLater("GetReward", 1);
}

void UITolvaPromotion::GetReward() {
    // The flag makes the reward a single payment for each title, even when a higher adVersion
    // brings it back as news.
    if (!Selected() || Selected()->rewarded() || !onReward) return;
    onReward();
    Selected()->SetRewarded(true);
    FirebaseUtil::LogEvent("PromotionGetReward");
}

void UITolvaPromotion::OnClickZoomOut() {
    // Must come before Stop, after which Playing would no longer tell that a video was cut short.
    if (videoPlayer->Playing()) lastIndex = selectedIndex;
    videoPlayer->Stop();
    // The view goes off only after it has shrunk back into its item, or the motion wouldn't be
    // seen.
    if (Selected())
        fullExpand->Resize(trFullContent->Get<Place>(), itemList[selectedIndex]->Get<Place>(), [this] { trFullContent->SetActive(false); });
    if (onZoomOut) onZoomOut();
}

void UITolvaPromotion::OnClickClose() {
    // With the full view open, closing only leads back to the list; the window itself closes from
    // there.
    if (trFullContent->ActiveSelf()) return OnClickZoomOut();
    if (onHidden) onHidden();
    Get<Animator>()->SetTrigger("close");
}

void UITolvaPromotion::ItemsRotate(float from, float to, float duration) {
    const auto turn = [this](float degrees) {
        for (const Ref<Object>& item : itemList) item->Get<Place>()->turn = degrees;
    };
    // duration is in milliseconds: 500 gives a turn of half a second. Each step reads itemList
    // anew, so items rebuilt meanwhile turn too.
    TweenValue(from, to, duration / 1000, turn).SetEase(Ease::linear).SetTarget(object());
}
