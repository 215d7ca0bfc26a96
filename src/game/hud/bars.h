// Health over enemies' heads, and the card and bar of a boss.
#pragma once

#include "game/game.h"

class RGEBossController;

class UIHpBar : public Behaviour {
public:
    Ref<Slider> slider;

    void UpdateHpBar(float value, float maxValue, bool forceShow);
    void SetWidth(int width);
};

// Keeps a piece of the world's canvas above whom it belongs to.
class UIFollowWorldObject : public Behaviour {
public:
    Vec2 offset;
    Ref<Object> parent;

    void WhenStarted() override;
    void EveryFrame() override;
};

// Introduces a boss, then shows what is left of all bosses of the fight.
class BossInfo : public Behaviour {
public:
    Ref<Animator> anim, hp_anim;
    Ref<Text> boss_name;
    Ref<Image> boss_hp;
    std::string boss_id;
    Sound audio_clip;
    std::vector<Ref<RGEBossController>> bosses;
    std::string nextInfoName;  // the card that follows
    bool isNextInfo = false;
    bool animEnd = false;
    int maxHp = 0;

    void WhenCreated() override;
    void WhenStarted() override;
    void RegisterBoss(Ref<RGEBossController> newBoss);
    void UpdateBossMaxHp();
    void UpdateBossHp();
    void ShowBossInfo();
    void NextAnim();
    void EndAnim();
    void HideHpBar();
};
