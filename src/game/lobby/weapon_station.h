#pragma once

#include "game/objects/item.h"

// Where blueprints are researched. Its light is on while one of them could be.
class ItemWeaponStation : public RGItem {
public:
    static inline bool NeedFlashStation = true;  // it looks again in the next frame

    void WhenStarted() override;
    void EveryFrame() override;
    void FlushStation();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};
