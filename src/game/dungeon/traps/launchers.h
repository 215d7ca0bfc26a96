// Traps that let something fly.
#pragma once

#include "game/game.h"

// Shoots the way it is turned, on a steady beat, whoever is there.
class ArrowRest : public Behaviour {
public:
    Sound audio_clip;
    float interval = .3f;  // seconds
    float bullet_speed = 10;
    int atk = 0, repel = 0;
    bool can_through = false;
    Template bullet;
    Ref<Object> fire_point;
    float run_time = 0;

    void WhenCreated() override { fire_point = Find("w/fire_point"); }
    void EveryFrame() override;
    void Attack();
    void CreateBullet();
};

// A stand of rockets. A shot or a blow lights it while the hero is near; fire makes it blow up instead.
// Its first child is what stands in the way, its second the sparks of a fuse.
class FireWork : public Behaviour {
public:
    Template explode, fireFx;
    float explodeScale = 1;
    Vec2 fireFxPosition, explodePosition;
    float hitDistance = 0;  // how near the hero must be
    Sound fireworkNormal, fireworkExplodePrepare, fireworkPlay;
    Ref<Object> player;

    bool shouldFire() const;
    void TriggerEnter(Ref<Collider> other) override;
    bool ShouldPlay(const Ref<Object>& other);
    static bool ShouldFire(const Ref<Object>& other);

    // By its clips.
    void OnPlayFireWork();
    void OnExplode();
    void FireWorkInit();

private:
    void SetReady(bool ready);
};
