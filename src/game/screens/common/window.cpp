/*
 * Keeps the open windows in one shared list, the topmost last, and lets only that one hear keys.
 * Raise puts a window on top; closing merely clears its awake mark, and Opened drops it at the
 * next look. Behind then sets what lies underneath: the pause, the curtain with the HUD, and the
 * gem count.
 */
#include "game/screens/common/window.h"

#include "game/foundation/run/music_manager.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/input_manager.h"
#include "game/multiplayer/game_info.h"

CLASS(RGUIWindow, Behaviour) {
    FIELDS(pauses, curtain, shows_gems, keys, sounds, once);
    METHODS(CloseBtnClick, Confirm);
}

std::vector<Ref<RGUIWindow>>& RGUIWindow::Opened() {
    static std::vector<Ref<RGUIWindow>> windows;
    // Each look at the list first removes windows that are destroyed, asleep or inactive, so
    // back() is a window really open.
    std::erase_if(windows, [](const Ref<RGUIWindow>& window) { return !window || !window->awake || !window->object()->Active(); });
    return windows;
}
// Still true in the frame in which a window closed, so the press that closed it isn't also taken
// by the game.
bool RGUIWindow::AnyOpen() { return !Opened().empty() || changed == Time::Frame(); }

void RGUIWindow::WhenCreated() { anim = Get<Animator>(); }

// One press closes one window, and the button that opened a window doesn't confirm it.
bool RGUIWindow::Hears() const { return awake && keys && changed != Time::Frame() && !Opened().empty() && Opened().back() == this; }

void RGUIWindow::EveryFrame() {
    if (!Hears()) return;
    const bool confirms = Input::ButtonDown("BtnR");
    // Escape counts as cancelling only if BtnR isn't down in the same frame; the pass-cancel key
    // wins over both.
    if (InputManager::IsPassCancelKey() || (Input::KeyDown("escape") && !confirms))
        CloseBtnClick();
    else if (confirms)
        Confirm();
}

bool RGUIWindow::Open() {
    if (awake) return false;
    if (anim) anim->SetBool("show", true);
    Raise();
    if (sounds) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
    return true;
}

void RGUIWindow::Sleep() {
    // Must come before awake is cleared: Opened drops sleeping windows, and the count would then
    // be zero.
    slept_open = std::count(Opened().begin(), Opened().end(), Ref<RGUIWindow>(this)) > 0;
    awake = false;
}
void RGUIWindow::Wake() {
    awake = true;
    if (std::exchange(slept_open, false)) Raise();
}

void RGUIWindow::Raise() {
    // Taken out first, so a window raised again moves to the top instead of standing in the list
    // twice.
    std::erase(Opened(), Ref<RGUIWindow>(this));
    awake = true;
    Opened().push_back(this);
    changed = Time::Frame();
    Behind(true);
    SelectFirst(object());
}

bool RGUIWindow::Close() {
    if (!CloseQuietly()) return false;
    if (sounds) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
    return true;
}
bool RGUIWindow::CloseQuietly() {
    if (!awake) return false;
    // Cleared before Behind runs, so this window no longer counts among those that still need the
    // curtain or the gems.
    awake = false;
    changed = Time::Frame();
    if (anim) anim->SetBool("show", false);
    Behind(false);
    // Real time: the game may stand still for another window.
    if (once) AfterReal(UICommon::WindowCloseDelay(), [window = object()] { Destroy(window); });
    return true;
}

void RGUIWindow::Behind(bool open) const {
    // Another window may lie open below this one, and still needs it.
    const auto others = [](bool RGUIWindow::*rule) {
        return std::any_of(Opened().begin(), Opened().end(), [&](const Ref<RGUIWindow>& window) { return window.Get()->*rule; });
    };
    if (pauses) open ? RGGameInfo::Inst()->PauseGame(object()) : RGGameInfo::Inst()->ContinueGame(object());

    const Ref<UICanvas> screen = UICanvas::GetInstance();
    if (!screen) return;
    if (curtain && screen->anim && (open || !others(&RGUIWindow::curtain))) {
        static bool shown = true;  // before the first one opened: where a hero is chosen, the HUD isn't there yet
        // Noted only while no curtain is up. A second window would find the HUD already hidden by
        // the first, and closing both would leave it hidden.
        if (open && !screen->anim->GetBool("curtain_alpha")) shown = screen->anim->GetBool("show");
        screen->anim->SetBool("show", !open && shown);
        screen->anim->SetBool("curtain_alpha", open);
    }
    if (!shows_gems || (!open && others(&RGUIWindow::shows_gems))) return;
    if (open) screen->UpdateGemText();
    if (const Ref<Object> gems = screen->Find("text_gems")) gems->Get<Animator>()->SetBool("show", open);
}

void RGUIWindow::SelectFirst(const Ref<Object>& window) {
    for (const Ref<Selectable>& control : window->GetAllInChildren<Selectable>())
        if (control->first) return control->Select();
}

void RGUIWindow::SetImageSize(Ref<Image> image, float maxSize) {
    const Vec2 size = image->sprite.Size();
    const float longer = std::max(size.x, size.y);
    // The longer side becomes maxSize and the shape is kept: 200 by 100 with 50 gives 50 by 25.
    // Smaller pictures are enlarged, and an empty one is left alone, which avoids dividing by
    // zero.
    if (const Ref<Place> place = image->Get<Place>(); place && longer > 0) place->SetSize(size * (maxSize / longer));
}
