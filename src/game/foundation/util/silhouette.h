// What the player hasn't met or doesn't own yet: black, with a pale edge, so that its shape can be told on any ground.
#pragma once

#include "game/game.h"

// Picture: an Image or a SpriteRenderer.
template <class Picture> void ShowAsSilhouette(Picture& picture, bool unknown) {
    picture.colour = unknown ? Colour::black : Colour::white;
    if (!picture.material && !unknown) return;
    picture.material.Set("_Outline", Colour::Hex(0xb9aef0));
    picture.material.Switch("OUTLINE_ON", unknown);
}
