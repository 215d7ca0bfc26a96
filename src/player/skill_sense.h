// When the scripted player presses the skill button, and how a skill changes the way it fights.
#pragma once

#include "game/characters/controller.h"

// Whether the button should be down. What is cast by a press gets one whenever this turns true.
bool WantsSkill(RGController& hero, bool threatened);
bool MustStandStill(RGController& hero);  // the stick would spoil its aim
bool MustCloseIn(RGController& hero);     // the skill fights at arm's length, whatever the weapon
bool MustStayClose(RGController& hero);   // ... and makes up for the armour that is gone
