/*
 * Searches a circle on one named layer each frame and tells the listeners who is in it; without
 * listeners it doesn't search.
 */
#include "game/foundation/util/overlap_watch.h"

void OverlapCircleCastBehavior::EveryFrame() {
    if (onColliderUpdate.Empty()) return;
    const int layer = LayerNamed(layerName);
    // A negative layer can't be shifted by, so it counts as nobody near, and the listeners still
    // hear a 0.
    const int count = layer < 0 ? 0 : Physics::OverlapCircleAll(Position(), castRadius, _colliderCache, 1 << layer);
    onColliderUpdate(count, std::span<const Ref<Collider>>(_colliderCache.data(), std::size_t(count)));
}

CLASS(OverlapCircleCastBehavior, Behaviour) { FIELDS(layerName, castRadius); }
