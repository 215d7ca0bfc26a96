/*
 * Swings a blade once per attack, either way round, and pays after each swing. If claws sit on the
 * same object, taking the weapon up raises the hero's attack and lends it to the blade, and
 * putting it away undoes both.
 */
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

    int lent = 0;  // to the claws' own damage, which items and talents raise, too
    // Takes the whole loan wanted, not an addition: with 3 lent, Lend(5) adds 2 and Lend(0) takes
    // 3 away.
    void Lend(int more) { sword()->ChangeAtk(float(more - std::exchange(lent, more)), emChangeValueType::Add); }
};

void Gun006Paw::StartUseWeapon() {
    const Ref<Gun006> claws = sword();
    if (!claws->controller) return;
    const Ref<RGController> hero = claws->controller->Get<RGController>();
    // Such a holder has no role_attribute to raise, so the blade gets a flat 3.
    if (!hero) return Lend(3);
    StopWeapon();  // what it had lent, it lends once
    lastController = hero;
    // Raised first, so that the loan contains it: a hero's 2 and the claws' 1 lend 3.
    hero->role_attribute->atk += atk;
    Lend(hero->role_attribute->atk);
}

void Gun006Paw::StopWeapon() {
    if (!lastController) return;
    lastController->role_attribute->atk -= atk;
    lastController = {};
    Lend(0);
}

// What the run does to its own damage isn't done to what is lent.
void Gun006::WhenStarted() {
    const Ref<Gun006Paw> paw = Get<Gun006Paw>();
    const bool worn = paw && paw->lent;
    // StopWeapon returns early if no hero was raised, so Lend(0) takes back the flat 3; after a
    // full StopWeapon it adds 0.
    if (worn) paw->StopWeapon(), paw->Lend(0);
    RGWeapon::WhenStarted();
    if (worn) paw->StartUseWeapon();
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
