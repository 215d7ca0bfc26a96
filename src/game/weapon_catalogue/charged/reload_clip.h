// The bar over somebody who charges or reloads. Whoever shows it makes it, and destroys it when the charge ends.
#pragma once

#include "game/game.h"

class ReloadClip : public Behaviour {
public:
    bool reloading = false;
    Ref<Animator> anim;

    void WhenCreated() override { anim = Get<Animator>(); }
    void PlayReloadAnim(float time);         // fills once, in so many seconds
    void SetReloadProgress(float progress);  // stands still there, 0 to 1
    void EndReload() { anim->SetTrigger("hide"); }
    void FlnishReload() { reloading = false; }
};
