// Whoever comes out of a cage has something to say first, and only then does business.
#pragma once

#include "game/game.h"

// Templates carry it disabled; the cage enables it.
class TalkEscapeCage : public Behaviour {
public:
    std::string escape_talk;     // a term
    Ref<Object> talk_transform;  // who says it; none: its own object
    float label_height = 2.5f;

    void WhenStarted() override;
    void ShowEscapeTalk();
    virtual void GetHelp() {}  // it has had its say
};
