#include "game/weapon_catalogue/melee/sword.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/run/music_manager.h"
#include "game/weapons/volleys.h"

// Claws: they strengthen the very hand that wears them.
class Gun006Paw : public Behaviour {
public:
    int atk = 0;
    Ref<RGController> lastController;

    Ref<Gun006> sword() { return Get<Gun006>(); }
    void StartUseWeapon();
    void StopWeapon();
};

void Gun006Paw::StartUseWeapon() {
    const Ref<Gun006> claws = sword();
    if (!claws->controller) return;
    const Ref<RGController> hero = claws->controller->Get<RGController>();
    if (!hero) return claws->ChangeAtk(float(atk + 3), emChangeValueType::Set);
    StopWeapon();  // what it had lent, it lends once
    lastController = hero;
    hero->role_attribute->atk += atk;
    claws->ChangeAtk(float(atk + hero->role_attribute->atk), emChangeValueType::Set);
}

void Gun006Paw::StopWeapon() {
    if (!lastController) return;
    lastController->role_attribute->atk -= atk;
    lastController = {};
    sword()->ChangeAtk(float(atk), emChangeValueType::Set);
}

void Gun006::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    if (const Ref<Gun006Paw> paw = Get<Gun006Paw>()) paw->StartUseWeapon();
}
void Gun006::StopWeapon() {
    RGWeapon::StopWeapon();
    if (const Ref<Gun006Paw> paw = Get<Gun006Paw>()) paw->StopWeapon();
}

void Gun006::Attack() {
    CreateBullet(sword_reverse);
    MakeConsume();
}
void Gun006::Attack2() {
    CreateBullet(!sword_reverse);
    MakeConsume();
}

void Gun006::CreateBullet(bool reverse) {
    const BulletInfo info = GetBulletInfo(0);
    const Ref<Object> strike = Swing(*this, info, GetDamageInfo(0), reverse);
    RGMusicManager::GetInstance()->PlayEffect(audio_clip);
    BulletCreateEvent(strike);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

CLASS(Gun006, RGWeapon) {
    FIELDS(sword_reverse);
    METHODS(Attack, Attack2);
    CLIP_EVENTS("Attack");
}
CLASS(Gun006Paw, Behaviour) { FIELDS(atk); }
