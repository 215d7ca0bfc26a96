/*
 * Hands hue, saturation and value to the material of the object's SpriteRenderer, if it has one.
 */
#include "game/foundation/util/hsv_shader.h"

void HSVShader::EveryFrame() {
    const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
    if (!picture) return;
    picture->material.Set("_HueShift", hueShift);
    picture->material.Set("_Sat", saturation);
    picture->material.Set("_Val", value);
}

CLASS(HSVShader, Behaviour) { FIELDS(hueShift, saturation, value); }
