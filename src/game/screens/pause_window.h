#pragma once

#include "game/foundation/talents_and_factors.h"
#include "game/game.h"

// Stops a run: who plays, what has been learnt, and the ways on.
class UIWindowPause : public Behaviour {
public:
    bool awake = false;  // open
    Sprite unKnown_buff_sprite;
    std::vector<Sprite> buff_sprite_list;  // by emBuff

    void ShowWindow() { UNBUILT("the pause window"); }
    void BtnContinueClick() { UNBUILT("the pause window"); }
    void UpdateInfo() { UNBUILT("the pause window"); }
    void SetPlayerImg() { UNBUILT("the pause window"); }
};
