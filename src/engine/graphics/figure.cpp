/*
 * Climbs from the part itself through its parents to an enabled figure; without one the result is
 * empty.
 */
#include "engine/graphics/figure.h"

namespace engine {

Ref<Figure> Figure::Of(Ref<Object> part) {
    for (; part; part = part->Parent())
        if (const Ref<Figure> figure = part->Get<Figure>(); figure && figure->Enabled()) return figure;
    return {};
}

}  // namespace engine

using namespace engine;

CLASS(Figure, Component) { FIELDS(order); }
