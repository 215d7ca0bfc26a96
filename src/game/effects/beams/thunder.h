// An arc of lightning from one to another. It follows both, fades, and goes back to the pool.
#pragma once

#include "game/bullets/prefab_pool.h"

class Thunder : public Behaviour, public IPrefabPoolObject {
public:
    std::vector<float> gradient{1, 1, 0};  // how bright it is in the course of its life
    float speed = .5f;                     // its picture runs along it, in pictures a second
    Ref<LineRenderer> line;
    Ref<Object> head_transform, tail_transform;
    Ref<SpriteRenderer> head_sprite, tail_sprite;
    Ref<Object> from, to;
    float start_time = 0;  // its age
    float life_time = .3f;
    float size = 0;
    Vec2 texture_offset;

    void WhenCreated() override;
    void AfterFrames() override;
    void OnTaken() override;

    void SetUp(Ref<Object> from, Ref<Object> to, float life_time, float size);
    void Destroying();
    void UpdatePosition();
    void AlphaSetting(float alpha);

    // One from the pool. It is as thick as whom it strikes.
    static void Strike(const Template& kind, const Ref<Object>& from, const Ref<Object>& to, float life_time);
};
