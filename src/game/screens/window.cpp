/*
 * Sizes an image by its longer side and keeps its proportions: 200 by 100 with maxSize 50 becomes
 * 50 by 25.
 */
#include "game/screens/window.h"

CLASS(RGUIWindow, Behaviour) {}

void RGUIWindow::SetImageSize(Ref<Image> image, float maxSize) {
    const Vec2 size = image->sprite.Size();
    const float longer = std::max(size.x, size.y);
    if (const Ref<Place> place = image->Get<Place>(); place && longer > 0) place->SetSize(size * (maxSize / longer));
}
