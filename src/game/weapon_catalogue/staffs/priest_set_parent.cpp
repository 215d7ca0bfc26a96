/*
 * While it follows, the object is put back on its parent's origin in each frame; SetParent ends
 * that before it changes the parent.
 */
#include "game/weapon_catalogue/staffs/priest_set_parent.h"

#include "game/bullets/hits.h"

void PriestSetParent::SetParent() {
    shouldFollow = false;
    object()->SetParent(Hits::TempObjects());
}

void PriestSetParent::EveryFrame() {
    if (shouldFollow) object()->SetLocalPosition({});
}

CLASS(PriestSetParent, Behaviour) { METHODS(SetParent); }
