// A box that breaks, and sometimes gives something up.
#pragma once

#include "game/game.h"

// One that stands in a room is broken for all players as soon as one device has seen it break: shots fly a little differently on each.
// What it gives up is each device's own.
class RGBox : public Behaviour {
public:
    int hp = 3;
    Template explode;               // what is seen when it breaks
    Ref<Object> the_source_object;  // who placed it
    int camp = -1;

    void WhenStarted() override;
    virtual bool Hit(int damage, Ref<Object> source_object, int camp);  // whether it counted
    virtual void BoxDestroy(Ref<Object> source_object);
    virtual void SetSourceObject(Ref<Object> value) { the_source_object = value; }
    void SyncDead(const Ref<Object>& breaker);  // another device has seen it break
    void SyncDeadNoSource() { SyncDead({}); }

protected:
    bool Break(const Ref<Object>& breaker);  // false if it was broken already

private:
    bool broken = false, told = false;
};
