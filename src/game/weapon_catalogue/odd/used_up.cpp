// Weapons that do their real work only once.
#include "game/bosses/boss_controller.h"
#include "game/bullets/flight/magic_stone.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/weapons/hand.h"
#include "game/weapons/volleys.h"

// A potion that is carried like a weapon. The first attack drinks it; after that there is a bottle to throw, for free.
class GunPot : public RGWeapon, public WeaponInterface {
public:
    Sprite emptySprite;
    Sound drinkClip;
    int hp = 0, energy = 0;  // what it gives back
    bool isEmpty = false;    // as the row of the empty flask has it

    emWeaponType default_type() override { return emWeaponType::Strange; }
    void WhenStarted() override;
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return isEmpty && RGWeapon::TakesHeldKey(); }
    void CopyFrom(Ref<RGWeapon> proto) override;
    void Attack() override;
    void Attack2() { Attack(); }
    void Prepare() { PictureRenderer()->object()->SetActive(true); }
    void BeDrunk();
    bool OffersToPeers(std::string_view method) const override { return method == "BeDrunk" || RGWeapon::OffersToPeers(method); }

private:
    bool drinks = false;  // its clip is on the way

    void Drink();
    void BecomeEmpty();
};

void GunPot::WhenStarted() {
    RGWeapon::WhenStarted();
    if (!BattleData::data().HasBuff(emBuff::ExpertPot)) return;
    hp *= 2;
    energy *= 2;
}

void GunPot::SetAttack(bool down, bool manual) {
    if (isEmpty)
        RGWeapon::SetAttack(down, manual);
    else if (down)
        drinks = true, Trigger("atk_t");
}

void GunPot::CopyFrom(Ref<RGWeapon> proto) {
    RGWeapon::CopyFrom(proto);
    const Ref<GunPot> other = proto->Get<GunPot>();
    if (!other) return;
    isEmpty = other->isEmpty;
    if (isEmpty) BecomeEmpty();
}

void GunPot::Attack() {
    if (std::exchange(drinks, false) && isEmpty) return;  // on its hero's own device it was a moment earlier
    if (isEmpty) {
        Shoot(*this, GetBulletInfo(0), GetDamageInfo(0));
        AfterBulletCreateEvent();
        PlayAttackSound();
    } else {
        Drink();
        PlaySound(drinkClip);
        MakeConsume();
        NetPlayerController::ChangeWeaponAtOnce(Hero(), object(), "BeDrunk");
    }
    AfterAttackEvent();
}

void GunPot::BeDrunk() {
    if (isEmpty) return;
    BecomeEmpty();
    CheckAutoAttack();
}

void GunPot::Drink() {
    const Ref<RGController> hero = Hero();
    if (!hero) {
        if (controller && controller->Get<NpcMercenaryController>()) controller->attribute()->RestoreHealth(hp, false);
    } else if (hp > 0 && energy > 0) {
        hero->role_attribute->RestoreHealthAndEnergy(hp, energy, false);
        if (hero->mount && hero->mount->isCreature) hero->mount->RestoreHealth(hp);
    } else if (hp > 0)
        hero->role_attribute->RestoreHealth(hp, false);
    else if (energy > 0)
        hero->role_attribute->RestoreEnergy(energy, false, true);
}

void GunPot::BecomeEmpty() {
    // A run keeps a weapon's name alone: the row of that name is empty from the beginning.
    if (!Name().ends_with('x')) object()->name += 'x';
    consume = 0;
    isEmpty = true;
    ChangeSprite(emptySprite);
    FlushIcon();
}

// A stone that strikes a bargain: every boss nearby grows stronger, and its hero's energy flows back for the rest of the level.
class GunMagicStone : public RGWeapon, public WeaponInterface {
public:
    void BeGone() {
        if (!struck && controller) Strike();
        if (const Ref<RGController> hero = Hero())
            NetPlayerController::InTurn(hero, [&] { hero->hand->RemoveWeapon(this); });
        else
            Destroy(object());
    }
    bool OffersToPeers(std::string_view method) const override { return method == "BeGone" || RGWeapon::OffersToPeers(method); }
    bool TakesHeldKey() override { return false; }
    void Attack() override;

private:
    bool struck = false;  // the bargain; the stone goes when the host has heard of it

    std::vector<Ref<RGEBossController>> AwakeBosses();
    void Strike();
};

std::vector<Ref<RGEBossController>> GunMagicStone::AwakeBosses() {
    std::array<Hit, 8> hits;
    const int found = Physics::CircleCastAll(controller->Position(), 20, {}, 0, hits, MaskOf(layer_body_e));
    std::vector<Ref<RGEBossController>> bosses;
    for (const Hit& hit : std::span(hits).first(found))
        if (const Ref<RGEBossController> boss = hit.collider->Get<RGEBossController>(); boss && boss->awake) bosses.push_back(boss);
    return bosses;
}

void GunMagicStone::Attack() {
    const Ref<RGController> hero = Hero();
    if (struck || (hero && !hero->IsLocalPlayer())) return;  // a friend's strikes when his device has told that it goes
    if (AwakeBosses().empty()) return Refuse();
    Strike();
    if (!hero) return Destroy(object());
    NetPlayerController::ChangeWeaponForGood(hero, object(), "BeGone");
}

void GunMagicStone::Strike() {
    struck = true;
    PlayAttackSound();
    for (const Ref<RGEBossController>& boss : AwakeBosses())
        Clone(bullet(), gun_point->Position(), {}, Hits::TempObjects())->Get<BulletMagicStone>()->SetTarget(boss->object());
    // Its holder gets back the pace that it has while it attacks.
    StopWeapon();
    if (const Ref<RGController> hero = Hero()) hero->StartRoutine(hero->role_attribute->RestoringEnergy());
}

CLASS(GunPot, RGWeapon) {
    FIELDS(emptySprite, drinkClip, hp, energy, isEmpty);
    METHODS(Attack, Attack2, Prepare, BeDrunk);
    CLIP_EVENTS("Attack");
}
CLASS(GunMagicStone, RGWeapon) {
    METHODS(Attack, BeGone);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
