// The stick under the left thumb.
#pragma once

#include "game/game.h"

class NetPlayerController;
class RGController;

// Lies on the knob. Keys and pads steer through RGJoyControl, independently of it.
class RGJoyStick : public Behaviour {
public:
    float joyStickRadius = 70;  // how far the knob goes, in canvas pixels
    int joy_state = 0;          // whom it steers: 0 nobody, 1 the hero of this device, 2 the player of a networked game
    Ref<RGController> controller;
    Ref<NetPlayerController> net_controller;
    Ref<Object> centerBall;
    int lastFingerID = -1;  // -1: none steers
    bool centerBallMoving = false;
    float move_value = 0;  // how far it is pushed, 0 to 1
    Ref<Image> img_ball, img_bg;
    Ref<Place> bg_recttransform;
    bool free_mode = true;      // it comes to the thumb
    bool axis_mode = true;      // any direction, or only eight
    bool track_finger = false;  // in free mode it goes along with a thumb that leaves it
    bool staticPosChecked = false;

    static const std::array<Vec2, 8> MoveTable;  // from the left, counter-clockwise

    void WhenCreated() override;
    void EveryFrame() override;

    void SetupControl();
    void SetupControl(Ref<NetPlayerController> value);
    void UnUseController();
    void SwitchControl(int mode);  // 0 free, 1 fixed, 2 free and follows the thumb
    void SwitchAxis(int value) { axis_mode = value == 0; }

    static Vec2 ClampVec8Way(float x, float y);
    static float SignedAngle(Vec2 a, Vec2 b);
    Routine CheckStaticPosition(int checkCount);

private:
    int early = -1;       // a finger that has come down here, and doesn't steer yet
    bool awaits = false;  // it has seen which fingers were down before it was there

    void Await();
    bool OnAButton(const Touch& touch) const;
    bool Held() const;
    void JoyStickFree();
    void JoyStickStatic();
    void Hold(const Touch& touch);
    void LetGo();
    void Send(Vec2 direction, float weight);
    Vec2 Offset(const Touch& touch) const;  // from the middle, in canvas pixels
    float Pixels() const;                   // of the screen, for one of the canvas
};
