/*
 * Makes a stick out of touches and sends its direction and weight to the local or the networked
 * hero. Each frame Await notes in early a finger that may steer, even with no hero set up. Then
 * JoyStickFree or JoyStickStatic, as SwitchControl chose, takes it over through Hold once no
 * window covers it, moves the ball and calls Send. From then on lastFingerID names the steering
 * finger, until LetGo frees the stick and stops the hero. In both fields -1 means no finger.
 */
#include "game/hud/joystick.h"

#include <cmath>

#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/content/channels.h"
#include "game/hud/joy_control.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/screens/run/pause_window.h"
#include "game/sdk/channel_manager.h"
#include "game/windows/window.h"

CLASS(RGJoyStick, Behaviour) { FIELDS(joyStickRadius); }

static constexpr float aslant = .70710678f;
// Runs counter-clockwise from the left in steps of 45 degrees; ClampVec8Way finds its entry by
// this order.
const std::array<Vec2, 8> RGJoyStick::MoveTable = {
    {{-1, 0}, {-aslant, -aslant}, {0, -1}, {aslant, -aslant}, {1, 0}, {aslant, aslant}, {0, 1}, {-aslant, aslant}}};

static constexpr float still = .2f;  // below it the hero keeps going as before

void RGJoyStick::WhenCreated() {
    centerBall = object();
    img_ball = Get<Image>();
    const Ref<Object> background = object()->Parent();
    img_bg = background->Get<Image>();
    bg_recttransform = background->Get<Place>();
}

void RGJoyStick::SetupControl() {
    joy_state = 1;
    controller = Focus::OwnHero();
}
void RGJoyStick::SetupControl(Ref<NetPlayerController> value) {
    net_controller = value;
    joy_state = 2;
}
void RGJoyStick::UnUseController() {
    joy_state = 0;
    controller = nullptr;
    net_controller = nullptr;
}

// Screen pixels to one canvas unit. Offset divides by it, so joyStickRadius holds at any canvas
// scale.
float RGJoyStick::Pixels() const {
    const Ref<Canvas> canvas = GetInParents<Canvas>(true);
    return canvas ? canvas->Scale() : 1;
}

void RGJoyStick::SwitchControl(int mode) {
    // Modes 0 and 2 put the stick where the thumb lands, and 2 also draws the base along behind
    // it. In other modes the base stays in place.
    free_mode = mode == 0 || mode == 2;
    track_finger = mode == 2;
    if (free_mode && Held()) return;  // it stays under the thumb
    // Measured on 1280 by 720: a screen of 1920 by 1080 gives {390, 210}.
    if (mode == 0)
        bg_recttransform->SetPosition({260 * float(Screen::Width()) / 1280, 140 * float(Screen::Height()) / 720});
    else  // where CONTROLS shows it, on a screen of any shape. The first lesson explains the controls as they were shipped
        bg_recttransform->SetAt((Scene::Name() == "Scene_Tutorial" ? SettingData() : SettingData::data()).movePosition);
    if (mode != 1) return;
    img_ball->SetEnabled(true);
    img_bg->SetEnabled(true);
    if (!staticPosChecked && ChannelManager::Instance().Channel == emChannel::MeiZu) StartRoutine(CheckStaticPosition(6));
}

// The phones of one channel lay the screen out a few frames too late.
Routine RGJoyStick::CheckStaticPosition(int checkCount) {
    if (staticPosChecked || PlayerSaveData::control_mode == 0) co_return;
    // Set before the loop, since SwitchControl(1) below would otherwise start this routine again.
    staticPosChecked = true;
    while (checkCount-- >= 1) {
        co_await NextFrame{};
        if (Distance(bg_recttransform->at, SettingData::data().movePosition) > .01f) SwitchControl(1);
    }
}

// The turn from a to b, above -180 and up to 180. From 170 to -170 degrees the difference is -340,
// which becomes 20.
float RGJoyStick::SignedAngle(Vec2 a, Vec2 b) {
    constexpr float degrees = 57.29578f;
    float angle = std::fmod((std::atan2(b.y, b.x) - std::atan2(a.y, a.x)) * degrees, 360.f);
    if (angle < 0) angle += 360;
    return angle > 180 ? angle - 360 : angle;
}
// 202.5 is 180 plus half a sector, so each direction lies in the middle of its own 45 degrees. 10
// degrees gives 212.5 / 45, entry 4, right; 180 gives 382.5 / 45, which is 8 and wraps to 0, left.
Vec2 RGJoyStick::ClampVec8Way(float x, float y) { return MoveTable[int((SignedAngle({1, 0}, {x, y}) + 202.5f) / 45) % 8]; }

void RGJoyStick::EveryFrame() {
    Await();
    if (joy_state == 0) return;
    if (free_mode)
        JoyStickFree();
    else
        JoyStickStatic();
}

bool RGJoyStick::Held() const {
    for (const Touch& touch : Input::Touches())
        if (touch.finger == lastFingerID) return true;
    return false;
}
Vec2 RGJoyStick::Offset(const Touch& touch) const { return (touch.position - bg_recttransform->Position()) / Pixels(); }
void RGJoyStick::Hold(const Touch& touch) {
    early = -1;
    lastFingerID = touch.finger;
    centerBallMoving = true;
}

// The stick must not jump to where a window is worked.
static bool Covered(const Touch& touch) {
    const Ref<Object> touched = Interface::At(touch.position);
    return touched && (touched->name == "curtain" || touched->GetInParents<RGUIWindow>() || touched->GetInParents<UIWindowPause>() ||
                       touched->GetInParents<UIWindowSandbox>());
}
// Whoever presses a button steers nothing with that finger. Those under the thumbs count also while they are hidden.
bool RGJoyStick::OnAButton(const Touch& touch) const {
    const Ref<Object> touched = Interface::At(touch.position);
    const Ref<Selectable> pressed = touched ? touched->GetInParents<Selectable>() : Ref<Selectable>();
    // Any other kind of control bars the finger at once; a JoyButton is left to the tests below.
    if (pressed && !pressed->Get<JoyButton>()) return true;
    if (!free_mode && Offset(touch).Length() <= joyStickRadius) return false;  // the player has put both there
    for (const Ref<JoyButton>& button : bg_recttransform->object()->Parent()->GetAllInChildren<JoyButton>())
        if (button->Get<Place>()->ScreenArea().Contains(touch.position)) return true;
    return false;
}

// A thumb steers as soon as it can, though it has come down behind a window, before the hero was there, or in the last scene.
void RGJoyStick::Await() {
    for (const Touch& touch : Input::Touches()) {
        // On the first call awaits is false, so fingers already down count as beginning.
        const bool begins = touch.phase == Touch::began || !awaits, ends = touch.phase == Touch::ended || touch.phase == Touch::cancelled;
        const float r = std::nearbyint(Offset(touch).Length());
        const bool near = free_mode ? touch.position.x < float(Screen::Width() / 3) : r <= 3 * joyStickRadius;
        // A finger number can come back for a new touch, so a beginning drops the old note just as
        // an end does, and the next line judges it afresh.
        if (touch.finger == early && (begins || ends)) early = -1;
        if (begins && !ends && near && early < 0 && !Held() && !OnAButton(touch)) early = touch.finger;
    }
    awaits = true;
}

void RGJoyStick::JoyStickFree() {
    const bool held = Held();
    for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
        // A covered finger stays in early and is tried again next frame.
        if (!held && touch.finger == early && !Covered(touch)) {
            bg_recttransform->SetPosition(touch.position);
            Hold(touch);
        }
        // Read after the base may have moved under the finger, so a fresh hold starts with no
        // tilt.
        const Vec2 offset = Offset(touch);
        if (touch.finger != lastFingerID || !centerBallMoving) continue;
        const float r = std::nearbyint(offset.Length());
        if (r <= joyStickRadius)
            centerBall->SetPosition(touch.position);
        else {
            // The base trails just over one radius behind: with a radius of 100 and 2 pixels to a
            // unit, 202 pixels. The finger is then 101 units away, still outside, and the ball
            // stays on the rim.
            if (held && track_finger)
                bg_recttransform->SetPosition(touch.position - offset.Normalized() * (joyStickRadius * 1.01f * Pixels()));
            centerBall->SetLocalPosition(offset.Normalized() * joyStickRadius);
        }
        // Full weight comes at half the radius: of 100, 30 gives .6 and 50 gives 1. Up to 10
        // nothing is sent.
        move_value = std::min(r / joyStickRadius * 2, 1.f);
        if (move_value > still) Send(offset, move_value);
        // Comes after Send, so that the stop is the last order the hero gets.
        if (touch.phase == Touch::ended || touch.phase == Touch::cancelled) LetGo();
    }
}

void RGJoyStick::JoyStickStatic() {
    const bool held = Held();
    for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
        const Vec2 offset = Offset(touch);
        const float r = std::nearbyint(offset.Length());
        // The base doesn't move here, so a finger that lands off its middle steers in the same
        // frame.
        if (!held && touch.finger == early && !Covered(touch)) Hold(touch);
        if (touch.finger != lastFingerID || !centerBallMoving) continue;
        if (r <= joyStickRadius)
            centerBall->SetPosition(touch.position);
        else
            centerBall->SetLocalPosition(offset.Normalized() * joyStickRadius);
        move_value = std::min(r / joyStickRadius * 2, 1.f);
        if (move_value > still) Send(offset, move_value);
        if (touch.phase == Touch::ended || touch.phase == Touch::cancelled) LetGo();
    }
}

void RGJoyStick::LetGo() {
    centerBall->SetLocalPosition({0, 0});
    lastFingerID = -1;
    centerBallMoving = false;
    move_value = 0;
    // Doesn't go through Send, where ClampVec8Way would turn a zero direction into {1, 0}.
    if (joy_state == 1 && controller) controller->RoleMove({{0, 0}, 0});
    if (joy_state == 2 && net_controller) net_controller->ChangeMovementInput(0, 0, 0);
}

void RGJoyStick::Send(Vec2 direction, float weight) {
    // Without axis_mode the direction becomes one of eight of length 1; with it the offset goes on
    // as it is, in canvas units.
    if (!axis_mode) direction = ClampVec8Way(direction.x, direction.y);
    if (joy_state == 1 && controller) controller->RoleMove({direction, weight});
    if (joy_state == 2 && net_controller) net_controller->ChangeMovementInput(direction.x, direction.y, weight);
}
