/*
 * Clones the seller again and again and reads what his containers offer, until one sells a thing
 * of the expected name or the attempts run out. Prepare opens the form at once, but its actions
 * stay idle until the scene is ready and canRefresh is set; isRolling then shuts them out while
 * Roll runs. Both actions go through MakeSeller, which replaces the seller before it.
 */
#include "game/debug/weapon_drop_test.h"

#include "game/debug/debug_form.h"
#include "game/debug/mocks.h"
#include "game/objects/shops/containers.h"

Routine WeaponDropTest::Prepare() {
    WeaponDropMockUICanvas::Put();
    const auto idle = [this] { return Idle(); };
    DebugForm::Open("test_form", object())
        ->Row()
        .Number("chestLevel", chestLevel)
        .Action(
            "UpdateWeapon", [this] { UpdateWeapon(); }, idle)
        .Row()
        .Words("expectWeaponName", expectWeaponName)
        .Number("randomMaxTimes", randomMaxTimes)
        .Action(
            "StartRandom", [this] { StartRandom(); }, idle);
    co_await PrepareTestScene(bundleNames);
    MakeSeller();
    canRefresh = true;
}

std::vector<Ref<RGContainer>> WeaponDropTest::MakeSeller() {
    Destroy(sellManGo);
    sellManGo = Clone(sellMan, Vec2());
    const bool best = chestLevel == 6;
    // Level 6 is not passed to the map: the map gets 0 and each container gets 2. With chestLevel
    // 3 the map gets 3 and the containers 0.
    MockMapManager::OfScene()->mapChestLevel = best ? 0 : chestLevel;
    const std::vector<Ref<RGContainer>> containers = sellManGo->GetAllInChildren<RGContainer>();
    for (const Ref<RGContainer>& container : containers) container->level = best ? 2 : 0;
    return containers;
}

void WeaponDropTest::UpdateWeapon() {
    if (Idle()) MakeSeller();
}

void WeaponDropTest::StartRandom() {
    if (Idle()) StartRoutine(Roll());
}

Routine WeaponDropTest::Roll() {
    isRolling = true;
    bool found = false;
    for (int attempt = 0; attempt < randomMaxTimes && !found; ++attempt) {
        const std::vector<Ref<RGContainer>> containers = MakeSeller();
        // The new containers get waitTime seconds before they are read. One without a sell_obj
        // counts as no match.
        co_await Seconds{waitTime};
        for (const Ref<RGContainer>& container : containers) found |= container->sell_obj && container->sell_obj->name == expectWeaponName;
    }
    if (found)
        Log("[武器掉落测试]已找到'" + expectWeaponName + "'");
    else
        LogWarning("[武器掉落测试]未找到'" + expectWeaponName + "'");
    isRolling = false;
}

CLASS(WeaponDropTest, Behaviour) { FIELDS(bundleNames, sellMan, chestLevel, waitTime, randomMaxTimes, expectWeaponName); }
