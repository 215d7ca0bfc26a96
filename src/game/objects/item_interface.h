// What a hero can use by walking up to it.
#pragma once

#include "game/game.h"

class RGController;

class ItemInterface {
public:
    virtual ~ItemInterface() = default;
    virtual void ItemTrigger(Ref<RGController> controller) = 0;                            // the hero pressed the button here
    virtual void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) = 0;  // the host agreed
    virtual bool CanUse() = 0;                                                             // may take the one use that there is
    virtual int GetItemValue() { return 0; }
    virtual int GetItemLevel() { return 0; }  // index of its rarity's colour
    virtual std::string GetItemName() { return "name"; }
};
