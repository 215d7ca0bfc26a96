// A boss with one attack, whose clips do the rest: it lobs shots and eggs, fewer eggs while enough hatchlings live, sends up a big egg
// that comes down as fire, and sprays from its hand. Dead, it walks to the middle of its room before it falls.
#pragma once

#include "game/bosses/boss_ai.h"

class BossAI19 : public BossAI {
public:
    Template bullet01, bullet02, bullet03;  // plain lobbed shots; the third is also sprayed
    Template bullet04, bullet05;            // eggs
    Template bullet07, bullet08;            // the big egg, and its fireball
    Template bullet09, bullet10;            // eggs of its angry half
    float big_egg_offset_y = 15;            // units that the big egg rises
    Ref<Object> point_1;                    // where the spray leaves
    Minions egg_dic;                        // its hatchlings

    BossAI19() { habits = {.sounds = 3}; }
    void WhenCreated() override;
    void StartAttack(int index) override;
    void EndCycle() override;
    void Dead(Ref<Object> source_object, bool sync) override;
    void ShowDeadAnimation() override;

    void AddCallEgg(Ref<Object>, Ref<RGEController> rge_ctrl) { egg_dic.Add(rge_ctrl); }  // called by an egg that hatches
    void SpawnFireBall(Vec2 spawn_pos);                                                   // called by the big egg
    void CreateFireBall();

    void StartAtk01();
    void InAtk01();
    void EndAtk01();
    void InAtk02();
    void CreateBullet();  // the same spray for a clip that holds `shooting` itself
    void EndAtk02();
    void EndAtk03();  // one time in two the attack begins again
    void InAtk04();
    void EndAtk04();

private:
    Ref<Object> back_point;  // where eggs leave
    int atk_fire_ball_count = 0;
    Vec2 tmp_pos;  // of the last fireball

    Template ChooseLobbed();
    void SendBigEgg();
    Routine Spraying();
    Routine DeathWalk();
};
