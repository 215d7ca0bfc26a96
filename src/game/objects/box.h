// A box that breaks, and sometimes gives something up.
#pragma once

#include "game/game.h"

class RGBox : public Behaviour {
public:
    int hp = 3;
    Template explode;               // what is seen when it breaks
    Ref<Object> the_source_object;  // who placed it
    int camp = -1;

    virtual bool Hit(int damage, Ref<Object> source_object, int camp);  // whether it counted
    virtual void BoxDestroy(Ref<Object> source_object);
    virtual void SetSourceObject(Ref<Object> value) { the_source_object = value; }
};
