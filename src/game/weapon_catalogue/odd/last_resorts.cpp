// Weapons that end in one great blast, and are gone with it.
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_hand.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/effects/blasts/delay_explode.h"
#include "game/effects/blasts/explode.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_util.h"
#include "game/weapons/hand.h"

// The rocket is only seen to leave: what comes down is another thing.
static void SendUp(const Template& rocket, Vec2 from, Vec2 launcher) {
    // The copy hangs among the temporary objects and not on the weapon, so it flies on when the
    // launcher is removed.
    MoveTo(Clone(rocket, from, {}, Hits::TempObjects()), launcher + Vec2{0, 20}, 2);
}

// A launcher with one rocket, which comes down in the middle of the room.
class GunNuclear : public RGWeapon, public WeaponInterface {
public:
    Template upBomb;
    Sound nuclearWarn;
    Vec2 targetPosition;
    // Set by the first shot that is paid for; it keeps a second press from firing again while the
    // weapon is on its way out.
    bool launched = false;

    void StartUseWeapon() override;
    void OnSwitchWeapon(bool toFront, bool isPick) override;
    bool TakesHeldKey() override { return false; }
    void Attack() override;
    // Outside a hero's hand the launcher fires in this one scene and refuses everywhere else.
    bool IsRGController() { return InHeroHand() || Scene::Name() == "WeaponEventTest"; }
    void LaunchNuclearBomb();
    void BeGone();
    bool OffersToPeers(std::string_view method) const override { return method == "BeGone" || RGWeapon::OffersToPeers(method); }

private:
    Vec2 ChooseTarget();
    static Routine Warning(Sound siren);
};

void GunNuclear::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    // It lies on the shoulder, behind the head.
    GetInChildren<SpriteRenderer>(true)->order = 3;
}

void GunNuclear::OnSwitchWeapon(bool toFront, bool isPick) {
    RGWeapon::OnSwitchWeapon(toFront, isPick);
    // Only a launcher that goes to the back is moved to the hand and turned straight; without a
    // hero it is just turned straight.
    if (toFront) return;
    if (const Ref<RGController> hero = Hero()) SetPosition(hero->hand->Position());
    object()->SetLocalRotation({});
}

// Takes the middle of the current room if the holder is in it or near its edge, else the holder's
// target, else the weapon's own place. A room 21 wide and 12 high gives 21 / 2 + 2 = 12 and 12 / 2
// + 2 = 8 as the greatest distances from the middle, as the halves are whole numbers.
Vec2 GunNuclear::ChooseTarget() {
    const Ref<MapManager> map = MapManager::Instance();
    const Ref<MapManagerLevel> level = PartOf<MapManagerLevel>(map);
    if (const Ref<RGRoomX> room = level ? level->the_room : Ref<RGRoomX>()) {
        const Vec2 middle = room->Middle(), off = middle - controller->Position();
        if (std::abs(off.x) <= float(room->room_width / 2 + 2) && std::abs(off.y) <= float(room->room_height / 2 + 2)) return middle;
    }
    return controller->target_obj ? controller->target_obj->Position() : Position();
}

// Static, with the sound as its own copy, and started on the controller: the launcher may be gone
// before the second is over.
Routine GunNuclear::Warning(Sound siren) {
    co_await Seconds{1};
    PlaySound(siren);
}

void GunNuclear::Attack() {
    if (!controller || launched) return;
    if (!IsRGController() || !Affordable()) return Refuse();
    launched = true;
    targetPosition = ChooseTarget();
    MakeConsume();
    SendUp(upBomb, gun_point->Position(), Position());
    PlayAttackSound();
    controller->StartRoutine(Warning(nuclearWarn));
    // This has to come last, since it sets off the removal of the weapon, whose fields the steps
    // above still read.
    LaunchNuclearBomb();
}

void GunNuclear::LaunchNuclearBomb() {
    StopWeapon();
    // The bullet's values come from this weapon, so it is made before either way of removal below.
    BulletFactory::CreateBullet(GetBulletInfo(0).SetPosition(targetPosition).SetAngle(0), GetDamageInfo(0));
    // A hero's weapons are known to all players, so the removal goes by name through the net
    // controller; a mercenary simply drops the launcher and it is destroyed.
    if (const Ref<RGController> hero = Hero()) return NetPlayerController::ChangeWeaponForGood(hero, object(), "BeGone");
    const Ref<NpcMercenaryController> hired = controller->Get<NpcMercenaryController>();
    if (!hired) return;
    hired->hand->DropWeapon();
    Destroy(object());
}

void GunNuclear::BeGone() {
    const Ref<RGController> hero = Hero();
    if (!hero) return Destroy(object());
    NetPlayerController::InTurn(hero, [&] {
        // A launcher in front is dropped before it is destroyed; one that has meanwhile gone to
        // the back is taken out by the hand itself.
        if (hero->hand->front_weapon == this)
            hero->DropWeapon(), Destroy(object());
        else
            hero->hand->RemoveWeapon(this);
    });
}

// A mech's last weapon: its driver jumps off, and it blows itself up.
class GunMechBoom : public RGWeapon, public WeaponInterface {
public:
    float explodeDelay = 1;    // seconds
    Ref<Object> damageSource;  // who drove it

    bool TakesHeldKey() override { return false; }
    void Attack() override;
    virtual void Explode();

protected:
    Ref<RGMountController> Mech() { return GetInParents<RGMountController>(true); }
};

void GunMechBoom::Attack() {
    if (!activate) return;
    activate = false;
    const Ref<RGMountController> mech = Mech();
    // Noted before the mech lands and lets its driver off, because the blast needs a source when
    // there is no driver any more.
    damageSource = mech->driver ? mech->driver->object() : Ref<Object>();
    mech->canTakeoff = true;
    mech->deadObject = {};
    mech->Land();
    mech->CancelCalls();
    if (const Ref<Collider> hull = mech->Get<Collider>()) hull->SetEnabled(false);
    mech->anim->SetEnabled(true);
    mech->anim->SetTrigger("self_destruction");
    PlayAttackSound();
    // The name leads to the override, so in GunMechNuclear this call does nothing.
    CallLater("Explode", explodeDelay);
}

void GunMechBoom::Explode() {
    StopWeapon();
    Mech()->Dead();
    const Ref<Object> blast = Clone(bullet(), gun_point->Position(), {}, Hits::TempObjects());
    blast->SetLocalScale(2.5f);
    // The leading colons are needed: inside this class the plain name means the method. The damage
    // is read now, not when the key was pressed.
    blast->Get<::Explode>()->damage = GetDamageInfo().damage;
    blast->Get<OffensiveInterface>()->SetSourceObject(damageSource);
    // Facing left, the angle is mirrored: 30 becomes 150.
    if (controller) blast->SetAngle(controller->facing() < 0 ? 180 - object()->Angle() : object()->Angle());
}

// A mech's last weapon: the whole mech goes up as a rocket, and comes down on its driver's target.
class GunMechNuclear : public GunMechBoom {
public:
    Template upBomb;
    Vec2 targetPosition;

    void Attack() override;
    void Explode() override {}  // the weapon is gone by then; the scene drops the blast
};

void GunMechNuclear::Attack() {
    if (!activate) return;
    const Ref<RGMountController> mech = Mech();
    // Read before the base Attack below, which lands the mech; afterwards the driver and the
    // target could not be asked through it.
    targetPosition = mech->driver && mech->driver->target_obj ? mech->driver->target_obj->Position() : Position();
    SendUp(upBomb, Position(), Position());
    GunMechBoom::Attack();
    // The handler is copied first, so that it stays whole while it runs even if it clears the
    // mech's field.
    if (const std::function<void()> told = mech->onDead) told();  // it is gone without dying
    StopWeapon();
    // Everything the blast needs is copied into the function, since mech and weapon are destroyed
    // below, before the delay is over.
    After(explodeDelay, [bomb = bullet(), at = targetPosition, damage = GetDamageInfo().damage, driver = damageSource] {
        const Ref<Object> blast = Clone(bomb, at, {}, Hits::TempObjects());
        blast->Get<DelayExplode>()->damage = damage;
        blast->Get<OffensiveInterface>()->SetSourceObject(driver);
    });
    const Ref<RGController> driver = PartOf<RGController>(damageSource);
    // In a shared game the driver's own device sends the removal by the mech's net id; in the
    // other cases the local copy is destroyed directly.
    if (GameUtil::IsMultiGame() && RGController::IsLocalPlayer(driver))
        RGGameInfo::Inst()->SendDestroyMessage(RGGetPath::GetNetId(mech->object()), 0);
    else
        Destroy(mech->object());
}

CLASS(GunNuclear, RGWeapon) {
    FIELDS(upBomb, nuclearWarn);
    METHODS(Attack, BeGone);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(GunMechBoom, RGWeapon) {
    FIELDS(explodeDelay);
    METHODS(Attack, Explode);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(GunMechNuclear, GunMechBoom) { FIELDS(upBomb); }
