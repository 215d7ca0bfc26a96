/*
 * Plays the bar's animation once over a given time, or holds it still at a given progress with
 * speed 0.
 */
#include "game/weapon_catalogue/charged/reload_clip.h"

void ReloadClip::PlayReloadAnim(float time) {
    if (reloading) return;
    anim->speed = 1 / std::max(time, .001f);
    anim->SetTrigger("play");
    reloading = true;
}

void ReloadClip::SetReloadProgress(float progress) {
    anim->speed = 0;
    anim->Play("reloading", 0, progress);
}

CLASS(ReloadClip, Behaviour) { METHODS(EndReload, FlnishReload); }
