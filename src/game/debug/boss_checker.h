// The outline of a test that takes a boss through its states.
#pragma once

#include "game/game.h"

class BossInfo;
class RGController;
class RGEController;

namespace DevLab::EnemyTest {

enum class SkillType { Bullet, Atk };
using AtkCallBack = std::function<Routine()>;

// One of a boss's attacks: a volley that is only named, or something that a routine brings about.
struct Attack {
    explicit Attack(std::string name) : name(std::move(name)) {}
    Attack(std::string name, AtkCallBack callback)
        : skill_type(SkillType::Atk), name(std::move(name)), atk_call_back(std::move(callback)) {}
    const std::string& ToString() const { return name; }

    SkillType skill_type = SkillType::Bullet;
    std::string name;
    AtkCallBack atk_call_back;
};

class BossChecker {
public:
    std::string boss_room_name, idle_state_name, dead_state_name, run_state_param;
    float wait_after_dead = 0;  // seconds

    virtual ~BossChecker() = default;
    virtual Ref<Object> boss() = 0;
    virtual Ref<RGEController> ai() = 0;
    virtual Ref<RGController> player() = 0;
    virtual Ref<Animator> animator() = 0;
    virtual Ref<BossInfo> health_bar() = 0;

    virtual Routine BeforeRoomStart() = 0;
    virtual Routine InitCheck() = 0;
    virtual Routine DizzyStateBefore() = 0;
    virtual Routine DizzyStateAfter() = 0;
    virtual Routine AngryState() = 0;
    virtual Routine Damage10() = 0;
    virtual Routine BossDead() = 0;
};

}  // namespace DevLab::EnemyTest
