// The second promotion window: a pile of pages, one for each title. All of it moves in real time.
#pragma once

#include "engine/video/video_player.h"
#include "game/sdk/promotion.h"
#include "game/windows/window.h"

class UIPromotionPage : public Button {
public:
    PromotionGameInfo info;
    bool hasVideos = false;
    Ref<VideoPlayer> videoPlayer;  // the window's

    void Setup(const PromotionGameInfo& title);
    void ChangeImage();
    void OnShow();  // it has come to the front
    void OnHide();
    void PlayVideos();
    void OnVideoStart();
    void JumpToUrl();

    // A finger that drags it, and up and down on keys and pad, turn the pile.
    bool Drags() const override { return true; }
    void Press() override { dragged_from.reset(); }
    void Drag(Vec2 to) override;
    void Release(bool inside) override;
    bool Move(Vec2 direction) override;

private:
    Ref<RawImage> videoImage() const { return Find("video_mask/video_img")->Get<RawImage>(); }
    std::optional<Vec2> dragged_from;
};

// Lays its children out as a fanned pile, the last in front, and turns it.
class UIImageFlipper : public Behaviour {
public:
    bool fliping = false;
    Vec2 offsetPosition, deltaPosition;  // the pile's middle, and from one page to the next
    Vec2 deltaDrag;

    void PageDown(bool isUp);  // the front page goes to the back
    void EndDrag();
    Vec2 GetImagePosition(int slot) const;
    static Colour GetImageColor(bool isFront) { return isFront ? Colour::white : Colour{.35f, .35f, .35f}; }
    void ResetPositionAndColor();
    Ref<UIPromotionPage> Front() const { return object()->Child(object()->ChildCount() - 1)->Get<UIPromotionPage>(); }

private:
    void Settle();
};

class UITolvaPromotion2 : public RGUIWindow {
public:
    using Action = std::function<void()>;
    Ref<UIImageFlipper> flipper;
    int pageOffset = 0;  // the title in front
    Action onShown, onHidden, onReward;
    bool isClosing = false;

    static Ref<UITolvaPromotion2> ShowWindow(Ref<Object> parent, const std::string& gameId);
    void Setup(Action shown, Action hidden, Action reward) { onShown = shown, onHidden = hidden, onReward = reward; }
    void WhenCreated() override;
    void WhenStarted() override;
    void Refresh();
    void ShowAnim();
    void CloseAnim();
    void OnClickDownload(int index, Ref<UIPromotionPage> page);
    Routine GettingReward(PromotionGameInfo title);
    void GetReward(const PromotionGameInfo& title);
    void OnClickClose();
    void CloseBtnClick() override { OnClickClose(); }
    void DestroySelf() { Destroy(object()); }

private:
    Tween Slide(bool in);
    int rewards_due = 0;
};
