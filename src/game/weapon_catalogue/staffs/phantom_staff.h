// A staff that calls up a phantom of its hero, which fights with a copy of the weapon on the hero's back.
// The template of its record is the phantom.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/staffs/staff.h"

class NpcMercenaryController;

class GunPhantom : public Staff {
public:
    using Phantoms = std::vector<Ref<NpcMercenaryController>>;
    Event<void(const Phantoms&)> beforePhantomsUpdate, afterPhantomsUpdated;
    Event<void(Ref<NpcMercenaryController>)> onRemovePhantom;
    Phantoms phantoms;  // the oldest first
    int count = 1;      // how many it keeps

    emWeaponType default_type() override { return emWeaponType::Sword; }
    void WhenStarted() override;
    void WhenDestroyed() override;
    void Attack() override;

private:
    bool DismissOutdated(const Ref<RGWeapon>& model);  // false when all phantoms are as a new one would be
    Ref<NpcMercenaryController> CallPhantom(const Ref<RGController>& hero);
};
