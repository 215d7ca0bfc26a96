#pragma once

#include "game/objects/box.h"

// A crate that goes off when it breaks. Whoever broke it is credited with what follows.
class RGTBox : public RGBox {
public:
    void BoxDestroy(Ref<Object> source_object) override;

protected:
    Ref<Object> GoOff();  // its `explode`, where it stands and as large as it is
};
