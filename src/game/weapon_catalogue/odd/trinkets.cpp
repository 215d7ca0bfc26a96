// Things that are carried like weapons and fire nothing.
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/buffs/buff.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/weapons/cool_down.h"
#include "game/weapons/weapon.h"

// A rocket on a strap, which throws its holder upwards.
class GunJetPack : public RGWeapon, public WeaponInterface {
public:
    void Attack() override {
        if (!controller) return;
        controller->AddForce({0, 1}, 20, 100);
        PlayAttackSound();
    }
};

// A card that puts its blessing on whoever plays it, and is grey for a while afterwards. The blessing is the template of its record.
class GunTrump : public RGWeapon, public WeaponInterface {
public:
    Material gray_mat, color_mat;
    bool is_ready = true;

    float ready_cd() const { return BattleData::data().HasBuff(emBuff::SkillCd) ? 9 : 12; }  // seconds
    void EveryFrame() override;
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return false; }
    void Attack() override;
    void TurnReady();

private:
    CoolDown attackStartTime;
};

void GunTrump::SetAttack(bool down, bool) {
    if (!activate || !Affordable()) return Refuse();
    if (!down || !is_ready) return;
    Trigger("atk_t");
    PlayAttackSound();
}

void GunTrump::Attack() {
    MakeConsume();
    AfterAttackEvent();
    is_ready = false;
    attackStartTime.Begin();
    PictureRenderer()->material = gray_mat;
    const Ref<RGController> hero = Hero();
    AttachBuff(bullet(), controller->object(), false, controller->object(), bool(hero));  // a phantom plays it again and again
    if (hero) NetPlayerController::PutWeaponAway(hero);
}

void GunTrump::EveryFrame() {
    if (is_ready || !attackStartTime.Past(ready_cd())) return;
    attackStartTime.Clear();
    TurnReady();
}

void GunTrump::TurnReady() {
    is_ready = true;
    PictureRenderer()->material = color_mat;
}

CLASS(GunJetPack, RGWeapon) {
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(GunTrump, RGWeapon) {
    FIELDS(gray_mat, color_mat);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
