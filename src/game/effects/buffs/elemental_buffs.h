// Fire, poison, ice, lightning and spells, as they go on on whomever they have caught.
#pragma once

#include "game/bullets/offensive_interface.h"
#include "game/effects/buffs/buff.h"

class RGController;
class RGEController;

// Hurts again and again.
class BuffOverTime : public RGBuff, public OffensiveInterface {
public:
    Ref<Object> source_object;

    void SetSourceObject(Ref<Object> value) override { source_object = value; }
    Ref<Object> GetSourceObject() override { return source_object; }
    virtual void GetHurt() = 0;

protected:
    Ref<RGEController> Enemy() const;  // whom it hangs on; none if that is somebody else
    Ref<RGController> Hero() const;
};

class BuffFire : public BuffOverTime {
public:
    void WhenStarted() override;
    void GetHurt() override;
};

// Slows, too.
class BuffPoison : public BuffOverTime {
public:
    void WhenStarted() override;
    void GetHurt() override;
};

// Of the necromancer: it tells him whom it has killed.
class BuffPlague : public BuffPoison {
public:
    bool isStrengthen = false;

    void WhenStarted() override;

private:
    void OnEnemyDead(Ref<RGEController> enemy);
};

// Holds its victim in a block, which then breaks.
class BuffIce : public RGBuff, public OffensiveInterface {
public:
    Sprite ice_end;
    Sound audio_clip;

    void SetSourceObject(Ref<Object> value) override;
    Ref<Object> GetSourceObject() override { return {}; }
    void BuffEnd() override;
    void Disappear();
};

class BuffElectric : public RGBuff, public OffensiveInterface {
public:
    void WhenStarted() override;
    void SetSourceObject(Ref<Object>) override {}
    Ref<Object> GetSourceObject() override { return {}; }
};

// Whenever its victim is hurt, lightning strikes it and its neighbours.
class BuffElectrification : public RGBuff, public OffensiveInterface {
public:
    int max_distance = 6;
    int multiCount = 3;  // whom one discharge strikes
    int atk = 1;
    float cooling_time = .4f;  // seconds
    Sound audio_clip;
    Template thunder_object, thunder_buff;
    Ref<Object> source_object;
    Ref<RGEController> target_controller;
    bool available = true;

    void WhenStarted() override;
    void WhenDestroyed() override;
    void SetSourceObject(Ref<Object> value) override;
    Ref<Object> GetSourceObject() override { return source_object; }
    void OnTargetHurt(Ref<Object> source);
    void TurnAvailable() { available = true; }

private:
    void Lightning(const Ref<Object>& target);
};

// Slows a hero's weapons.
class BuffCurse : public RGBuff, public OffensiveInterface {
public:
    float changeValue = 0;
    Ref<Object> source_object;

    void WhenStarted() override;
    void SetSourceObject(Ref<Object> value) override { source_object = value; }
    Ref<Object> GetSourceObject() override { return source_object; }
};

// Left is right, for a while.
class BuffInversDir : public RGBuff, public OffensiveInterface {
public:
    Ref<Object> source_objcet;

    void WhenStarted() override;
    void WhenDestroyed() override;
    void SetSourceObject(Ref<Object> value) override { source_objcet = value; }
    Ref<Object> GetSourceObject() override { return source_objcet; }
    void BuffEnd() override;

private:
    void TakeBack();
    Ref<RGController> reversed;
};

class BuffChangeSpeed : public RGBuff, public OffensiveInterface {
public:
    float changeValue = 0;  // added to the speed rate

    void WhenStarted() override;
    void SetSourceObject(Ref<Object> value) override;
    Ref<Object> GetSourceObject() override { return {}; }
};
