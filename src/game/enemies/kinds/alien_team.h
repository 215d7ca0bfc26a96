// A line of five that a boss calls into its room: they stand still, fire when they are told, and are called back.
#pragma once

#include "game/enemies/enemy_controller.h"

// Places the team, orders its volleys and recalls it. It hangs above the boss, who finds it among its parents.
class EnemyAiAlienParent : public RandomBehaviour {
public:
    Template alien1_obj;  // the captain
    Template alien2_obj;  // a follower
    bool angry = false;   // three volleys instead of two
    // The team is the same one for every leader.
    inline static Ref<Object> alien1;
    inline static std::vector<Ref<Object>> alien2_list;
    std::vector<Ref<Object>> alien_effect_list;  // the marks on the floor

    void WhenStarted() override;
    bool IsEndAtk() const { return !alien1 && alien2_list.empty() && alien_effect_list.empty(); }
    void CallAlienTeam();  // begins anew if a call is still running
    void CallBackAlienTeam();
    void AlienShoot();
    Ref<Object> CreateAlien(Template kind, Vec2 local_position);  // answers the mark where it will appear
    static void AddAlien1(Ref<Object> alien) { alien1 = alien; }
    static void AddAlien2(Ref<Object> alien) { alien2_list.push_back(alien); }

private:
    Routine CallAlien();
};

// One of the team. Followers aim the way their captain aims; none of them can be hit.
class EnemyAIAlien : public RGEController {
public:
    bool need_tap = true;  // it winds up before it shoots
    bool is_captain = false;
    inline static Ref<EnemyAIAlien> captain_ai;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override;
    void RunReflection() override;
    void ShootReflection() override;
    void FixedRotation() override;
    void Shoot();  // the leader's order
};
