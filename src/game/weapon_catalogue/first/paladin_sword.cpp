#include "game/weapon_catalogue/charged/hold_sword.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapons/volleys.h"

// The Paladin's first weapon: a blade on a chain, which comes down when the button is let go. After a full charge it reaches twice
// as far, and its blow is twice as large.
class GunInitPaladin : public RestsOnBack<GunHoldSword> {
public:
    float offset = 1, max_offset = 2;  // units before the hand: of a plain blow, of a charged one
    float scale = 1, max_scale = 2;
    int max_atk_add = 2, max_critical_add = 35;
    std::vector<int> extraSortingLayers{1, 1, 1, 2};  // of the three links and the blade, over the hilt

    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return activate; }
    void AttackStop() override;
    void StopWeapon() override;
    void SpriteLayerSetting(int target_layer, bool is_pet) override;
    std::array<std::string, 4> texts() override;
    void HoldMax() override { anim->SetBool("max", true); }
    void Attack() override;
};

void GunInitPaladin::SetAttack(bool down, bool manual) {
    if (activate) {
        if (down)
            AttackKeyDown(manual);
        else
            AttackKeyUp(manual);
    }
    if (manual) attackPressed = down;
}

void GunInitPaladin::AttackStop() {
    RGWeapon::AttackStop();
    ForgetCharge();
}

void GunInitPaladin::StopWeapon() {
    anim->SetBool("max", false);
    GunHoldSword::StopWeapon();
}

void GunInitPaladin::Attack() {
    const bool charged = anim->GetBool("max");
    anim->SetBool("max", false);
    const Vec2 place = object()->Parent()->Position() + object()->Right() * (charged ? max_offset : offset);
    const BulletInfo blow = GetBulletInfo().SetPosition(place).SetBulletSize(charged ? max_scale : scale).SetAngle(0);
    const int chance = critical() + (charged ? max_critical_add : 0);
    Shoot(*this, blow, GetDamageInfo().AddDamage(charged ? max_atk_add : 0).SetCritic(chance));
    PlayAttackSound();
    AfterBulletCreateEvent();
    AfterAttackEvent();
    CheckAutoAttack();
}

void GunInitPaladin::SpriteLayerSetting(int target_layer, bool) {
    // Held behind his shield, all of it has to stay behind his body.
    const int order = target_layer == 4 ? 2 : target_layer;
    Find("w/hilt")->Get<SpriteRenderer>()->order = order;
    Ref<Object> piece = Find("w/chain");
    for (const int above : extraSortingLayers) {
        piece->Get<SpriteRenderer>()->order = order + above;
        piece = piece->Child(0);
    }
}

std::array<std::string, 4> GunInitPaladin::texts() {
    std::array<std::string, 4> lines = RGWeapon::texts();
    lines[0] += "/" + std::to_string(damageFinal() + max_atk_add);
    lines[2] += "/" + std::to_string(criticalFinal() + max_critical_add);
    return lines;
}

CLASS(GunInitPaladin, GunHoldSword) {
    FIELDS(offset, max_offset, scale, max_scale, max_atk_add, max_critical_add, extraSortingLayers);
    PATHS("w/hilt", "w/chain/link/link/blade");
}
