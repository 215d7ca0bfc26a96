#pragma once

#include "game/objects/item.h"

// Where blueprints are researched. Its light is on while one of them could be.
class ItemWeaponStation : public RGItem {
public:
    void WhenStarted() override;
    void EveryFrame() override;
    void FlushStation();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    bool looks_again = true;  // in the next frame
};
