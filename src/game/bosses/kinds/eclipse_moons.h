// One of the balls around BossAI06. It has no health: it sits on its point and fires when told, or hunts on its own until it is called
// home.
#pragma once

#include "game/bullets/offensive_interface.h"
#include "game/enemies/enemy_controller.h"

class BossAI06Child : public Behaviour, public OffensiveInterface {
public:
    enum Shot { aimed_shot, fan, energy_ball };

    Template aim;                           // the line that warns of the aimed shot
    Template bullet01, bullet02, bullet03;  // the aimed shot; of the fan and the energy ball's stream; the energy ball
    Sound atk_clip1, atk_clip2;             // of the aimed shot, of the fan
    bool free_move = false;                 // it hunts
    bool get_target = true;                 // it has arrived, and is held there

    void WhenCreated() override;
    void EveryStep() override;
    void SetParentPoint(Ref<Object> value, Ref<RGEController> value2);
    void SetSourceObject(Ref<Object>) override {}
    Ref<Object> GetSourceObject() override { return controller ? controller->object() : Ref<Object>(); }
    void SetAngrySprite(Sprite value);
    void Attack(int value);
    void SetFreeMove();
    void BackToParent();

    void GetNextPoint();
    void EndAtk03();

private:
    Ref<Body> rigibody2d;
    Ref<Object> gun_point, parent_point, target, the_aim;
    Ref<RGEController> controller;
    Vec2 target_point;
    bool lock_target = true;  // a free one turns to its target
    bool in_atk3 = false;     // the energy ball is on
    float speed = 10;         // units a second

    void FindTarget();
    void GetToTarget();
    float Pointing() const { return object()->Right().Angle(); }
    void HopLater() { CallLater("GetNextPoint", Random::Range(.5f, 1.5f)); }
    Routine Atk1();
    void Atk02();
    Routine Atk03();
};
