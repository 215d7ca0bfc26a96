// Hurts one enemy after a while.
#pragma once

#include "game/bullets/offensive_interface.h"

class RGEController;

class DelayHit : public Behaviour, public OffensiveInterface {
public:
    Template hitEffect;
    float delayTime = 1;  // seconds
    Sound startClip, hitClip;
    int damage = 0;
    // Source, damage and target are read only when the delay ends, so a SetSourceObject call in
    // the meantime changes who is credited with the blow.
    Ref<Object> sourceObject;
    Ref<RGEController> target;

    void SetSourceObject(Ref<Object> value) override { sourceObject = value; }
    Ref<Object> GetSourceObject() override { return sourceObject; }
    void UpdateAttribute(Ref<Object> source, Ref<RGEController> enemy, int amount);
    void MakeDamage();
};
