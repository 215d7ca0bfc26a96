#include "game/run/music_manager.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapons/volleys.h"

// Two swings, then a stroke from above on its holder's target. The step of the combo outlasts a change of weapons.
// Its bullets: the swing, and the holy strike.
class GunRefixHolySword : public StrikesForFree<RestsOnBack<RGWeapon>>, public WeaponInterface {
public:
    int index() { return anim->GetInteger("index"); }
    void Attack() override;
    void SwordAttack() { Announce(Swing(*this, GetBulletInfo(0), GetDamageInfo(0), index() == 1)); }
    void HolyAttack();

private:
    void Announce(const Ref<Object>& strike) {
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Sword);
        BulletCreateEvent(strike);
    }
};

void GunRefixHolySword::Attack() {
    anim->SetInteger("index", (index() + 1) % 3);
    if (index() == 2)
        HolyAttack();
    else
        SwordAttack();
    if (Affordable()) MakeConsume();
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunRefixHolySword::HolyAttack() {
    constexpr float ahead = 3;
    const Ref<Object> target = GetControllerTarget();
    const Vec2 place = (target ? target : object()->Parent())->Position();
    const Ref<Object> strike = BulletFactory::TakeBullet(GetBulletInfo(1).SetPosition(place).SetAngle(0), GetDamageInfo(1));
    if (!target) strike->Translate({ahead * float(controller->facing()), 0});
    Announce(strike);
}

CLASS(GunRefixHolySword, RGWeapon) {
    METHODS(Attack);
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 2);
}
