// What the workshop's windows do alike: lists made of a hidden first row, pictures of things, the refusal.
#pragma once

#include "game/game.h"

class RGUIWindow;

Ref<Object> AddRow(const Ref<Object>& pattern);  // a shown copy, at the end of the list in which the pattern lies
void ClearRows(const Ref<Object>& list, int patterns = 1);

void SetLabel(const Ref<Object>& label, const std::string& text);
// Sizes the image so that the picture fits the room, with at most `pixel` canvas pixels for one of its own. None hides the image.
void FitPicture(const Ref<Object>& image, Sprite picture, Vec2 room, float pixel = canvas_pixel);
// Something that is carried home, with the flag that tells what it becomes on the image's first child.
void ShowPickable(const Ref<Object>& image, const Template& item, float room);
Sprite PictureOf(const Template& thing, int child = 0);

void HideOnly(RGUIWindow& window);  // closes it without a sound, and without removing it
void SayTooFewMaterials(float seconds);
// Links the controls for the pad in the next frame, when they have their places.
Routine LinkControls(std::vector<Ref<Object>> controls, float maxAngle);
