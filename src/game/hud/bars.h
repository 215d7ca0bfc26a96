// Health over enemies' heads, and the card and bar of a boss.
#pragma once

#include "game/game.h"

class RGEBossController;
class WeaponItemBase;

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
    bool animBegun = false, animEnd = false;  // the card is there from the level's start, long before it plays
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
    void HonourFall();  // the sign that the hall is clear, which comes now, names them and is larger than others

private:
    void ShowFaces();  // beside the bar: whose health it sums, and who has fallen already
};

// A flash over the whole screen.
class UIFlicker : public Behaviour {
public:
    static constexpr const char* FLICKER_OBJECT = "ui_flicker";

    static void StartFlicker();
    void ShowFlicker();
};

// The weapon's button also shows what is fixed to the weapon.
class WeaponIcon : public Behaviour {
public:
    Sprite normalButtonSprite, weaponItemButtonSprite;
    Ref<Image> button_image, weapon_item_image;

    void WhenCreated() override;
    void FlushIcon(Ref<WeaponItemBase> weapon_item);
};
