#include "game/windows/fitting.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/channel_manager.h"

static constexpr int frames_between_looks = 5;

static int AskDevice(const char* question) {
    try {
        return std::max(std::atoi(Bridge::Call(question).c_str()), 0);
    } catch (const std::exception& error) { return LogError(error.what()), 0; }
}
int CutOut::Height() { return AskDevice("getCutOutHeight"); }
int CutOut::StatusBarHeight() { return AskDevice("getStatusBarHeight"); }
emOrientation CutOut::Orientation() {
    return AskDevice("getOrientation") == int(emOrientation::LandscapeRight) ? emOrientation::LandscapeRight : emOrientation::LandscapeLeft;
}

// Tells the engine where the cut-out is, for everything with a SafeAreaFitter; the phone may be turned at any time.
class SafeAreaKeeper : public Behaviour {
public:
    void EveryFrame() override {
        if (frame_count++ % frames_between_looks != 0) return;
        const float cut = float(CutOut::Height()), left = CutOut::Orientation() == emOrientation::LandscapeLeft ? cut : 0;
        if (cut > 0 || had_one)
            Screen::SetSafeArea(cut > 0 ? Rect{left, 0, float(Screen::Width()) - cut, float(Screen::Height())} : Rect{});
        had_one = cut > 0;
    }

private:
    unsigned frame_count = 0;
    bool had_one = false;
};

void LimitCanvas::WhenCreated() {
    rectTrans = Get<Place>();
    originAnchorMax = rectTrans->anchor_high;
    originAnchorMin = rectTrans->anchor_low;
    originDeltaSize = rectTrans->size;
    is_ipx = is_ipx || CutOut::Height() != 0;
    Log(" is_ipx " + BoolText(is_ipx));
}

void LimitCanvas::WhenStarted() {
    if (!ChannelConfig::IsOPPO()) return;
    needAdjust = is_ipx = Bridge::Call("hasSystemFeature", {"com.oppo.feature.screen.heteromorphism"}) == "true";
    Log("OPPO is cutout");
}

void LimitCanvas::EveryFrame() {
    if (!needAdjust || ++frame_count % frames_between_looks != 0) return;
    const bool beside = is_ipx && CutOut::Orientation() == activateOnOrientation;
    const float cut = !beside ? 0 : float(ChannelConfig::IsOPPO() ? CutOut::StatusBarHeight() : CutOut::Height());
    if (mode == emAdaptMode::Size) return rectTrans->SetSize(originDeltaSize + Vec2{cut, 0});
    const Vec2 offset{(activateOnOrientation == emOrientation::LandscapeLeft ? cut : -cut) / float(Screen::Width()), 0};
    if (!(rectTrans->anchor_low == originAnchorMin + offset)) rectTrans->SetAnchors(originAnchorMin + offset, originAnchorMax + offset);
}

// Pulls its panel to the left, out of the round corners that one maker's phones have.
class RoundCornAdapter : public Behaviour {
public:
    int offset = 25;  // canvas pixels; below 0 to the right

    void WhenStarted() override {
        if (!ChannelConfig::Is(emChannel::HuaWei)) return;
        const Ref<Place> panel = Get<Place>();
        panel->SetSize(panel->size - Vec2{float(offset), 0});
        panel->SetAt(panel->at - Vec2{float(offset), 0});
    }
};

// Chooses by the screen's shape whether its canvas is scaled by the width or by the height. The sandbox's panels need all their width.
class ScreenRatioAdapter : public Behaviour {
public:
    float ratio_4_3 = .3f, ratio_other = 1;  // as Canvas::match

    void WhenStarted() override { EveryFrame(); }
    // A phone keeps its shape; a computer's window may be pulled into another one.
    void EveryFrame() override {
        const float ratio = float(Screen::Width()) / float(Screen::Height());
        if (std::exchange(fitted, ratio) != ratio) Fit(ratio);
    }

private:
    float fitted = 0;  // the shape that it was chosen for

    void Fit(float ratio) const {
        const Ref<Canvas> canvas = Get<Canvas>();
        if (!canvas || canvas->world) return;
        const BattleData& run = BattleData::data();
        const bool sandbox = Scene::Name() == RGGameConst::SCENE_GAME && (run.IsSandbox() || run.IsSandboxEditing());
        canvas->match = sandbox && ratio <= 1.61f ? 0 : ratio <= 1.35f ? ratio_4_3 : ratio_other;
    }
};

// A mark that a panel may carry; it does nothing.
class CanvasCreator : public Behaviour {};

using emAdaptMode = LimitCanvas::emAdaptMode;
ENUM(emOrientation) { VALUES(LandscapeLeft, LandscapeRight); }
ENUM(emAdaptMode) { VALUES(Anchor, Size); }
CLASS(SafeAreaKeeper, Behaviour) {}
CLASS(LimitCanvas, Behaviour) { FIELDS(activateOnOrientation, mode); }
CLASS(RoundCornAdapter, Behaviour) { FIELDS(offset); }
CLASS(ScreenRatioAdapter, Behaviour) { FIELDS(ratio_4_3, ratio_other); }
CLASS(CanvasCreator, Behaviour) {}
