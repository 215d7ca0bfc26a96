// What most windows share.
#pragma once

#include "game/game.h"

class RGUIWindow : public Behaviour {
public:
    Ref<Animator> anim;  // "show" opens and closes it
    bool awake = false;  // open, and answering the player

    static void SetImageSize(Ref<Image> image, float maxSize);  // its longer side gets that length
};
