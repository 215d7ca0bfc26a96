/*
 * Copies a layer name and an order to the object's trail once, at its start; without a
 * TrailRenderer it does nothing.
 */
#include "game/game.h"

// Sets where a trail lies among the layers.
class TrailSortingLayer : public Behaviour {
public:
    std::string sortingLayerName = "Effect";
    int sortingOrder = 0;

    void WhenStarted() override {
        const Ref<TrailRenderer> trail = Get<TrailRenderer>();
        if (!trail) return;
        trail->SetSortingLayer(sortingLayerName);
        trail->order = sortingOrder;
    }
};

CLASS(TrailSortingLayer, Behaviour) { FIELDS(sortingLayerName, sortingOrder); }
