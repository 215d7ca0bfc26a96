// An arrow at the edge of the screen that points to something out of sight. It goes with that thing, or when the chest that it is opens.
#pragma once

#include "game/game.h"

class UIEdgeTips : public Behaviour {
public:
    int angleOffset = 0;     // degrees by which the arrow's picture is turned
    bool forceHide = false;  // its owner keeps it hidden
    Ref<SpriteRenderer> target;

    static Ref<UIEdgeTips> MakeTips(Ref<SpriteRenderer> target, Sprite icon = {});  // else a chest's
    void WhenCreated() override;
    void EveryFrame() override;
    void AddCallback();
    void DestroySelf();
    void UpdatePosition(bool lerp);

private:
    Ref<Place> rectTransform;
    Ref<Object> image, imIcon;
};
