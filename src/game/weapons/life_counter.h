// A bar under something that lies on the floor for a while only. When it is empty, the thing vanishes.
#pragma once

#include "game/bullets/prefab_pool.h"

class LifeCounter : public Behaviour, public IPrefabPoolObject {
public:
    float totalTime = 0;  // seconds
    float _time = 0;      // seconds left
    Ref<Slider> slideBar;
    Ref<Object> target;

    // A weapon that is picked up in time loses its counter.
    static Ref<LifeCounter> SetLifeTime(Ref<Object> target, Vec2 offset, float lifeTime);
    void SetLifeTime(float time) { totalTime = _time = time; }
    void Stop();

    void WhenCreated() override;
    void EveryStep() override;
    void OnTaken() override { _time = totalTime; }

private:
    void DestroyTarget();
};
