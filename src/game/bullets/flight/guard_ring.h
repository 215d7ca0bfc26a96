// A ring of balls that stays on its holder and spins, for as long as its record's duration. Each ball is a child "b".
#pragma once

#include "game/bullets/bullet.h"

class BulletFollow : public RGBullet {
public:
    Ref<Object> target_obj;  // its holder
    Vec2 target_offset;
    float ease_time = 0;           // seconds in which it fades in, and out
    float ballPositionOffset = 2;  // radius
    float start_time = 0;          // its age
    float left_time = 0;           // the age at which it ends
    float current_rotate_speed = 0, smooth_rotate_speed = 0;
    float sprite_alpha = 1, smooth_alpha = 0;
    std::vector<Ref<SpriteRenderer>> sprites;
    std::vector<Ref<Object>> extraChild;

    void WhenCreated() override { FindSprites(); }
    void WhenStarted() override { EveryStep(); }
    void EveryFrame() override;
    void EveryStep() override;
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void OnTaken() override {}  // it neither flies nor counts down as others do

    void SetLife(float seconds) { destroy_time = left_time = seconds; }
    void ReSetDestoryTime() { left_time += destroy_time; }
    void SetSize(float sizeFactor);
    void AddChild(int count);
    void RemoveChild();  // those that were added
    void UpdateDamageInfo(DamageInfo damageInfo);

private:
    void Ease();
    void ShowAlpha();
    void SpaceBalls();
    void FindSprites() { sprites = object()->GetAllInChildren<SpriteRenderer>(); }
};
