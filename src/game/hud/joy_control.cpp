/*
 * Turns keys, pads and screen buttons into orders for one hero, the local controller or the
 * networked one, as joy_state says. SetupControl picks the target and UnUseController drops it;
 * without one, EveryFrame only looks for the keys that leave the hero room. Screen buttons and
 * polled keys meet in the same click methods, which check state and reference before they pass
 * anything on. Several inputs share the attack, so its release counts only when HoldsAttack finds
 * none of them still down.
 */
#include "game/hud/joy_control.h"

#include "game/data/saves/data_util.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/input_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/screens/home/hero_choice.h"
#include "game/screens/run/pause_window.h"
#include "game/windows/window.h"
#include "game/workshop/shop_window.h"

CLASS(RGJoyControl, Behaviour) {}
CLASS(JoyButton, Selectable) {}
CLASS(RGJoyBtn, JoyButton) {}
CLASS(RGJoyBtnSkill, JoyButton) {}
CLASS(RGJoyBtnSpecial, JoyButton) {}
CLASS(RGJoyBtnWeapon, JoyButton) {}

// Between -.1 and .1 the shared axis counts as at rest; above lies the right trigger, below the
// left.
static constexpr float pulled = .1f;  // of a trigger

static Ref<UIWindowPause> PauseWindow(const Component& canvas) {
    const Ref<Object> window = canvas.Find("window_pause");
    return window ? window->Get<UIWindowPause>() : nullptr;
}

void RGJoyControl::SetupControl() {
    controller = Focus::OwnHero();
    window_pause = PauseWindow(*this);
    joy_state = Simple;
}
void RGJoyControl::SetupControl(Ref<NetPlayerController> value) {
    net_controller = value;
    window_pause = PauseWindow(*this);
    joy_state = Multiplayer;
}
// SetupControl leaves the other kind's reference as it was, since joy_state alone decides which is
// used. Here both go.
void RGJoyControl::UnUseController() {
    window_pause = nullptr;
    controller = nullptr;
    net_controller = nullptr;
    joy_state = NotSetup;
}

// --- What is passed on ---

void RGJoyControl::Move(MovementInput input) {
    if (joy_state == Simple && controller) controller->RoleMove(input);
    if (joy_state == Multiplayer && net_controller) net_controller->ChangeMovementInput(input.dir.x, input.dir.y, input.weight);
}
bool RGJoyControl::HoldsAttack() const {
    const Ref<RGJoyBtn> drawn = GetInChildren<RGJoyBtn>();
    return Input::Button("BtnA") || Input::Button("BtnR2") || is_3rdAxisR || (drawn && drawn->Held());
}
void RGJoyControl::OnAtkBtnClick(bool isDown) {
    const Ref<RGController> own = Focus::OwnHero();
    // Whoever shoots with one button, and taps another to take something, shoots on. And nothing ends of which he hasn't heard.
    if (!isDown && (HoldsAttack() || (own && own->attack_key == AttackKey::Up))) return;
    // mashing.Press() stands first in the chain, so it is told of each press, hero or not. Only if
    // the other tests hold too does the press end here, without reaching BtnAtkClick.
    if (isDown && mashing.Press() && own && own->PassesBy()) return own->SpendPress(0);
    if (joy_state == Simple && controller) controller->BtnAtkClick(isDown);
    if (joy_state == Multiplayer && net_controller) net_controller->RoleAtk(isDown);
}
void RGJoyControl::OnSkillBtnClick(bool isDown) {
    if (joy_state == Simple && controller) controller->BtnSkillClick(isDown);
    if (joy_state == Multiplayer && net_controller) net_controller->RoleSkill(isDown);
}
void RGJoyControl::OnSpecialBtnClick(bool isDown) {
    if (joy_state == Simple && controller) controller->BtnSpecialClick(isDown, SpecialBtnType);
    if (joy_state == Multiplayer && net_controller) net_controller->WeaponSpecial(isDown, SpecialBtnType);
}
void RGJoyControl::OnWeaponBtnClick() {
    if (joy_state == Simple && controller) controller->BtnSwitchWeaponClick();
    if (joy_state == Multiplayer && net_controller) net_controller->SwitchWeapon();
}

void RGJoyBtn::Press() {
    // A window that opens leaves the button there for a moment.
    if (joy_controller && !RGUIWindow::Takes("BtnA")) joy_controller->OnAtkBtnClick(true);
}
// Asks no window, so that a press begun before one opened can still end.
void RGJoyBtn::Release(bool) {
    if (joy_controller) joy_controller->OnAtkBtnClick(false);
}
// A finger may have come down behind a window, before the hero was there, or in the last scene.
void RGJoyBtn::HearEarlyFinger() {
    // Goes through a copy, so the list may change while Release runs.
    for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
        // touched is negative until the first frame that sees a finger, so one already resting on
        // the screen then counts as just come down.
        const bool begins = touch.phase == Touch::began || touched < 0;
        const Ref<Object> below = Interface::At(touch.position);
        const Ref<JoyButton> answers = below ? below->GetInParents<JoyButton>() : Ref<JoyButton>();  // another's area may overlap this one
        const bool here = Get<Place>()->ScreenArea().Contains(touch.position) && (!answers || answers == this);
        if (begins && here && !Pressed()) early = touch.finger;
        if (touch.finger != early || (touch.phase != Touch::ended && touch.phase != Touch::cancelled)) continue;
        // Forgotten before Release, which leads to HoldsAttack and from there to Held: a finger
        // still noted would count as holding and block its own release.
        early = nobody;
        Release(true);
    }
}
void RGJoyBtn::EveryFrame() {
    constexpr double patience = 5;                 // seconds: some walk with keys and strike with the mouse
    constexpr float faint = .36f, readable = .6f;  // the small ones tell of the skill and the weapon
    HearEarlyFinger();
    if (!Input::Touches().empty()) touched = Time::Real();
    if (joy_controller && joy_controller->in_using) steered = Time::Real();
    // With the last touch at 8 s, steering at 12 s changes nothing, but at 13.1 s it fades the
    // controls. Both times start equal, so they are solid at first; if nobody has touched the
    // screen, the first steering fades them at once.
    const bool untouched = steered > touched + patience;
    for (int i = 0; i < object()->Parent()->ChildCount(); ++i) {
        const Ref<Object> control = object()->Parent()->Child(i);
        // This button and siblings without a JoyButton fade to .36, the other buttons only to .6.
        const bool small = control->Get<JoyButton>() && control != object();
        control->GetOrAdd<CanvasGroup>()->alpha = !untouched ? 1 : small ? readable : faint;
    }
}
void RGJoyBtnSkill::Press() {
    if (joy_controller) joy_controller->OnSkillBtnClick(true);
}
void RGJoyBtnSkill::Release(bool) {
    if (joy_controller) joy_controller->OnSkillBtnClick(false);
}
void RGJoyBtnSpecial::Press() {
    if (joy_controller) joy_controller->OnSpecialBtnClick(true);
}
void RGJoyBtnSpecial::Release(bool) {
    if (joy_controller) joy_controller->OnSpecialBtnClick(false);
}
// Switching happens on the press alone, so there is no release to pass on.
void RGJoyBtnWeapon::Press() {
    if (joy_controller) joy_controller->OnWeaponBtnClick();
}

// --- Keys and pads ---

MovementInput RGJoyControl::GetKeyboardMovementInput() {
    // Opposite keys cancel out: both down give 1 - 1 = 0.
    const auto way = [](const char* more, const char* less) { return float(Input::Key(more)) - float(Input::Key(less)); };
    // Up and right together give {1, 1}, shortened to about {.71, .71}, so a diagonal is no
    // stronger than a straight line. With no key down the weight is still 1, so callers must look
    // at the direction.
    return {Vec2{way("d", "a"), way("w", "s")}.Normalized(), 1};
}
MovementInput RGJoyControl::GetJoystickMovementInput() {
    const Vec2 tilt{Input::Axis("Horizontal"), Input::Axis("Vertical")};
    // Full weight comes at two thirds of the tilt: .4 gives .6, while .8 gives 1.2, cut to 1.
    return {tilt, std::min(1.5f * tilt.Length(), 1.f)};
}

void RGJoyControl::EveryFrame() {
    if (joy_state == NotSetup) return LeaveHeroRoom();
    // Read before the updates below, which rely on it for movement and triggers.
    behind_window = RGUIWindow::AnyOpen();
    UpdateMovement();
    UpdateMenu();
    UpdateBtnAtkClick();
    UpdateBtnSwitchWeaponClick();
    UpdateBtnSkillClick();
    UpdateBtnSpecialClick();
    // Doesn't ask for windows, so a trigger let go behind one still ends the skill.
    if (is_3rdAxisL && Input::Axis("3rdAxis") > -pulled) {
        is_3rdAxisL = false;
        OnSkillBtnClick(false);
    }
}

void RGJoyControl::UpdateMovement() {
    MovementInput input = GetKeyboardMovementInput();
    // Keys go before the stick, which counts only while they give no direction.
    if (input.dir.Length() == 0) input = GetJoystickMovementInput();
    if (input.dir.Length() != 0 && !behind_window) {
        Move(input);
        in_using = true;
    } else if (in_using) {
        // in_using makes the stop go out once, when the keys are let go or a window opens. Sent
        // every frame, it would work against the touch stick, which moves the same hero.
        Move({{0, 0}, 0});
        in_using = false;
    }
}

bool RGJoyControl::Pressed(const char* button) { return Input::ButtonDown(button) && !RGUIWindow::Takes(button); }

bool RGJoyControl::ChoosingHero() const {
    const Ref<Object> window = Find("ui_chose");
    const Ref<UIChoseHero> choice = window ? window->Get<UIChoseHero>() : nullptr;
    return choice && choice->awake;
}

void RGJoyControl::UpdateMenu() {
    if (!InputManager::IsPassMenuKey() && !InputManager::IsPassCancelKey()) return;
    if (RGUIWindow::Takes("Menu")) return;
    // A networked game opens the pause window without looking at the hero.
    if (joy_state == Multiplayer) {
        if (window_pause) window_pause->ShowWindow();
        return;
    }
    if (!controller || !controller->awake || ChoosingHero()) return;
    // An open promotion window takes the key for itself; the pause window needs another press.
    if (const Ref<Object> promotion = Find("window_promotion"))
        promotion->Send("OnClickClose");
    else if (window_pause)
        window_pause->ShowWindow();
}

void RGJoyControl::LeaveHeroRoom() {
    if (!InputManager::IsPassMenuKey() && !InputManager::IsPassCancelKey()) return;
    if (RGUIWindow::AnyOpen() || !DataUtil::IsHeroRoom() || ChoosingHero() || GetInChildren<UIWinodwShop>()) return;
    if (const Ref<UICanvas> canvas = Get<UICanvas>()) canvas->BtnRetryClick();
}

void RGJoyControl::UpdateBtnAtkClick() {
    if (Pressed("BtnA")) OnAtkBtnClick(true);
    if (Input::ButtonUp("BtnA")) OnAtkBtnClick(false);
    if (Pressed("BtnR2")) OnAtkBtnClick(true);
    if (Input::ButtonUp("BtnR2")) OnAtkBtnClick(false);
    const float trigger = Input::Axis("3rdAxis");
    // An axis has no down or up event, so the flag makes them: going from .05 to .3 is one press,
    // staying there is nothing, and falling back to .05 is the release.
    if (!is_3rdAxisR && trigger > pulled) {
        // Set behind a window too, so that HoldsAttack knows of the trigger and the check at the
        // end can make up for the press once the window is gone.
        is_3rdAxisR = true;
        if (!behind_window) OnAtkBtnClick(true);
    }
    if (is_3rdAxisR && trigger < pulled) {
        // Cleared before the call, because HoldsAttack reads it and would swallow the release.
        is_3rdAxisR = false;
        OnAtkBtnClick(false);
    }
    // It went down behind a window, or before the hero was there.
    const Ref<RGController> own = Focus::OwnHero();
    if (own && own->attack_key == AttackKey::Up && !RGUIWindow::Takes("BtnA") && HoldsAttack()) own->SpendPress();
}
void RGJoyControl::UpdateBtnSwitchWeaponClick() {
    if (Pressed("BtnB")) OnWeaponBtnClick();
}
void RGJoyControl::UpdateBtnSkillClick() {
    if (Pressed("BtnX")) OnSkillBtnClick(true);
    if (Pressed("BtnL2")) OnSkillBtnClick(true);
    // Here the flag stays unset behind a window, so a trigger still pulled when it closes presses
    // the skill then.
    if (!behind_window && !is_3rdAxisL && Input::Axis("3rdAxis") < -pulled) {
        is_3rdAxisL = true;
        OnSkillBtnClick(true);
    }
    // Releases go out whatever window is open, or a skill begun before it would stay pressed.
    if (Input::ButtonUp("BtnX")) OnSkillBtnClick(false);
    if (Input::ButtonUp("BtnL2")) OnSkillBtnClick(false);
}
void RGJoyControl::UpdateBtnSpecialClick() {
    if (Pressed("BtnL2")) OnSpecialBtnClick(true);
    if (Pressed("BtnY")) OnSpecialBtnClick(true);
    if (Input::ButtonUp("BtnL2")) OnSpecialBtnClick(false);
    if (Input::ButtonUp("BtnY")) OnSpecialBtnClick(false);
}
