// The first promotion window: a row of titles, each of which grows into a full view with its video.
#pragma once

#include "engine/video/video_player.h"
#include "game/sdk/promotion.h"

// Grows or shrinks its place from one rectangle to another.
class UIResizer : public Behaviour {
public:
    float speed = 5;  // of the whole way a second
    bool isResizing = false;

    void Resize(Ref<Place> from, Ref<Place> to, std::function<void()> onResized = {});  // ignored while one runs

private:
    Routine Resizing(Rect from, Rect to, std::function<void()> onResized);
};

class UITolvaPromotion : public Behaviour {
public:
    using Action = std::function<void()>;
    int selectedIndex = -1;
    int lastIndex = -1;                  // whose video was playing when the full view closed
    float downloadButtonShowTime = .5f;  // seconds
    std::vector<Ref<Object>> itemList;
    Action onShown, onHidden, onPlay, onZoomOut, onReward;

    void WhenCreated() override;
    void WhenStarted() override;
    void Setup(Action shown, Action hidden, Action reward, Action play, Action zoomOut, float audioVolumn);
    void Refresh();
    void ShowFullContent(int index);
    void ShowSelectedFullContent();
    void PlayVideos();
    void ShowDialog() { trDialog->SetActive(true); }
    void OnPlayCompleted();
    void PlayCompletedInvoke();
    void GetReward();

    // Buttons.
    void OnClickDownload();
    void OnClickZoomOut();
    void OnClickClose();
    void OnClickContinuePlay();
    void OnClickCancelPlay();

    // For its clips; durations in milliseconds.
    void ItemsRotateIn(float duration) { ItemsRotate(-90, 0, duration); }
    void ItemsRotateOut(float duration) { ItemsRotate(0, 90, duration); }
    void ItemsRotate(float from, float to, float duration);
    void DestroySelf() { Destroy(object()); }

private:
    const PromotionInfo* Selected() const;
    Ref<Object> trItemRoot, trItem, trFullContent, trDialog, trLoading, download;
    Ref<Text> txDownload;
    Ref<UIResizer> fullExpand;
    Ref<Image> fullImage;
    Ref<RawImage> videoImage;
    Ref<VideoPlayer> videoPlayer;
};
