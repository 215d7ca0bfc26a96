// A held beam. It runs to the first wall, hurts whatever is inside it again and again, and grows stronger the longer it is held.
#pragma once

#include "game/bullets/damage_carrier.h"

class RGEController;

class RGLaser : public DamageCarrier, public IPrefabPoolObject {
public:
    bool setup = false;  // it has its records, and isn't parked
    Template hit_object;
    Ref<Object> bullet;  // the beam's picture: its scale is length and width
    Ref<Object> end, start, end_img, start_img;
    Ref<RGWeapon> weapon;
    Vec2 direction;  // of its push
    Ref<Animator> anim;
    float rate = .2f;  // seconds between two hits
    int damage = 1;
    float repel = 3;
    float shoot_max_time = 2;  // seconds of holding that add half its damage
    bool need_start_end_scale = false;
    float shoot_time = 0;
    float speedFactor = 1, holdSpeed = 1;  // of its weapon
    bool isReflect = false;                // it goes on where another one met a wall
    float scale_factor = 1;
    bool isSplitted = false;

    void WhenCreated() override;
    void EveryFrame() override;
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void OnTaken() override;
    virtual void ShowCollider();  // one round of hits
    virtual void OnHit(Ref<RGEController>) {}

    void FlushInfo() { UpdateInfo(bulletInfo, damageInfo); }
    void EndLaser();      // it fades, with its reflections
    void DestoryLaser();  // they go back to the pool
    void Faded();         // its clip says so
    Ref<RGLaser> next_laser();
    bool needComsume() const { return !isReflect && !isSplitted; }

private:
    void DoUpdate();
    void Stretch(float length, bool at_wall);
    void Burn(const Ref<Collider>& other);
    bool Live() const { return anim->IsState("b_laser"); }

    Ref<RGLaser> _next_laset;
    std::array<Ref<Collider>, 16> hit_list;
};

// A beam that hums is quiet for those who have switched sounds off.
void HumIfHeard(const Ref<Object>& source, bool wanted = true);
