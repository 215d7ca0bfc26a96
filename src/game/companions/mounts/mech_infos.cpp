/*
 * Finds mechs by name in a table that is loaded on first use, and swaps a mount for its better
 * form. The swap lands the rider, clones the new mount where the old one stands, seats him on it
 * and then destroys the old one.
 */
#include "game/companions/mounts/mech_infos.h"

#include <algorithm>

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/content/resources_util.h"

const MechInfos& MechInfos::info() {
    static Ref<MechInfos> table;
    if (!table) table = ResourcesUtil::Load<MechInfos>("mech_infos");
    return *table;
}

const MechInfos::MechInfo* MechInfos::GetMechInfo(const std::string& mechName) const {
    const auto found = std::ranges::find(mechInfos, mechName, &MechInfo::name);
    // Points into the table's own vector, so it holds only while that vector isn't changed.
    return found == mechInfos.end() ? nullptr : &*found;
}

void MechUpdate::UpdateMount() {
    const Ref<RGMountController> old = Get<RGMountController>();
    const Ref<RGController> rider = old->driver;
    // The rider is remembered above, because landing may clear `driver`.
    old->Land();
    const Ref<Object> better = Clone(updatedMountPrefab, Position(), {}, Hits::TempObjects());
    better->name = updatedMountPrefab->name;
    if (rider) better->Get<RGMountController>()->Mount(rider);
    if (const Template flash = PrefabManager::GetPrefab(PrefabName::fusion_effect)) Clone(flash, Position());
    Destroy(object());
}

using MaterialInfo = MechInfos::MaterialInfo;
using MechInfo = MechInfos::MechInfo;
RECORD(MaterialInfo) { FIELDS(material, count); }
RECORD(MechInfo) { FIELDS(name, unlockKey, sprite, maxHp, defence, speed, materials, isHidden); }
CLASS(MechInfos, Behaviour) { FIELDS(mechInfos); }
CLASS(MechUpdate, Behaviour) { FIELDS(updatedMountPrefab); }
