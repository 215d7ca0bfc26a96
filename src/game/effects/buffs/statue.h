// A statue's blessing. It floats beside its hero while it is ready, and joins in when he uses his skill.
#pragma once

#include "game/game.h"

class RGController;

class BuffStatue : public Behaviour {
public:
    float cd = 5;  // seconds
    Sound audio_clip;
    float this_time = 0;  // seconds since it was used

    void WhenStarted() override;
    void EveryFrame() override;
    virtual void UseSkill();
    void OnCoolDown();
    void OnMount(bool isMount);
    bool Ready() const { return cd <= this_time; }
    Ref<SpriteRenderer> buff_img() const { return Get<SpriteRenderer>(); }

protected:
    virtual void Cast(RGController&) {}

private:
    Routine Casting(int castTimes);
};
