// A caster: slow shots, a line of gas, a beam, and tentacles out of the floor. It can't be hurt for a moment after it has stood in its gas.
#pragma once

#include "game/bosses/boss_ai.h"

class BossAI05 : public BossAI {
public:
    Template bullet01, bullet02;  // its single shots; the second one moves by itself
    Template bullet03, bullet04;  // the gas, the beam
    Template tentacle;
    bool invisible = false;  // hits pass through it

    BossAI05() { habits = {.sounds = 5, .aims_at_hit_point = true, .rests_from_choice = true}; }
    void WhenCreated() override;
    int ChooseAttack(int draw) override;
    void StartAttack(int index) override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void Dizzy(float duration, bool isFreeze) override;
    void BossAngry() override;
    void ChildDead() override;

    void TurnInvisible();  // called by violet gas
    void BackInvisible();

    void InAtk01();
    void InAtk02();
    void InAtk03();
    void EndAtk03();
    void InAtk04();
    void EndAtk04() { FinishAttack(); }  // the last tentacle calls it; no clip may
    void TurnLockTarget() { weapon_lock_target = true; }

private:
    Ref<Object> point_1;
    int atk4_index = 0;  // tentacles called so far
};
