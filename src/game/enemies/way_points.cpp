/*
 * Leads walkers along a chain of points and draws random places from rectangles. Each point keeps
 * its own list of walkers, checks their distance every frame and registers those that arrive with
 * the next point.
 */
#include "game/enemies/way_points.h"

#include <algorithm>

#include "game/enemies/enemy_controller.h"

void WayPointer::Register(Ref<RGEController> walker) {
    walker->SetDefaultTarget(object());
    // Registering twice renews the target but adds no second entry.
    if (std::find(walkers.begin(), walkers.end(), walker) == walkers.end()) walkers.push_back(walker);
}

void WayPointer::EveryFrame() {
    // Runs backwards, so that erasing an entry doesn't shift those still to be checked.
    for (int i = int(walkers.size()) - 1; i >= 0; --i) {
        const Ref<RGEController> walker = walkers[i];
        if (walker && Distance(walker->Position(), Position()) >= minDistance) continue;
        if (walker && nextPoint) {
            // Set here as well as in Register, for a next point that has no WayPointer.
            walker->SetDefaultTarget(nextPoint);
            if (const Ref<WayPointer> next = nextPoint->Get<WayPointer>()) next->Register(walker);
        }
        walkers.erase(walkers.begin() + i);
    }
}

Vec2 PositionProvider::GetPosition() {
    if (rects.empty()) return Position();
    // Each rectangle is as likely as another, whatever its size.
    const Area& area = rects[rg_random.Range(0, int(rects.size()))];
    const float x = rg_random.Range(area.x, area.x + area.width);
    const float y = rg_random.Range(area.y, area.y + area.height);
    return Position() + Vec2{x, y};
}

CLASS(WayPointer, Behaviour) { FIELDS(minDistance, nextPoint); }
using ProvidedArea = PositionProvider::Area;
RECORD(ProvidedArea) { FIELDS(x, y, width, height); }
CLASS(PositionProvider, SerializedRandomBahaviour) { FIELDS(rects); }
