// The Priest's first weapon. It doesn't shoot: light falls on the foes nearest to it, and harder on one who stands alone.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/util/sight.h"
#include "game/weapons/weapon.h"

class GunInitPriest : public RGWeapon, public WeaponInterface {
public:
    int multiCount = 3;      // foes struck at once
    int atk_single_add = 2;  // damage added where there is only one, or none
    float null_offset = 1;   // units before its holder that it strikes without a foe
    LayerMask target_layer = MaskOf(layer_body_e);
    LayerMask obstacle_layer = hides_foes;

    emWeaponType default_type() override { return emWeaponType::Staff; }
    void StartUseWeapon() override;
    std::array<std::string, 4> texts() override;
    void Attack() override;

private:
    std::vector<Ref<Object>> GetAttackTarget();
    void CreateBullet(const Ref<Object>& target, Vec2 position, int damage);  // it follows the target, if there is one
};
