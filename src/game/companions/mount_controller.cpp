// Getting on a mount, riding it, and getting off. Its weapons and its health are in mounts/.
#include "game/companions/mount_controller.h"

#include <algorithm>

#include "engine/graphics/figure.h"
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mounts/mount_parts.h"
#include "game/companions/mounts/multi_hand.h"
#include "game/companions/mounts/special_attacks.h"
#include "game/data/saves/item_data.h"
#include "game/dungeon/map_manager.h"
#include "game/effects/buffs/statue.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/foundation/util/sight.h"
#include "game/hud/bars.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/mech_cockpit.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/focus.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

void RGMountController::WhenCreated() {
    RGGetPath::RegisterTransform(object());
    attribute = Get<RoleAttributePlayer>();
    drivePosition = Find("img/drive_container/drive_position")->Get<DrivePos>();
    col = Find("collider")->Get<Collider>();
    anim = Get<Animator>();
    if (hasHp) hpBar = Find("mount_hp")->Get<MountHp>();
    renderers = Find("img")->GetAllInChildren<SpriteRenderer>(true);
    shadowLock = Find("shadow_lock");
    if (!hands.empty()) hand = hands[0];

    const BattleData& run = BattleData::data();
    if (run.isBadass() && !isCreature) ++defence;
    RefreshWeaponOutlook();
    // The maximum grows first, by half in whole numbers, and the health is filled to it: 11
    // becomes 16 for both.
    if (run.HasBuff(emBuff::ExpertPet)) attribute->hp = attribute->max_hp += attribute->max_hp / 2;

    mountSpecialAttack = Get<IMountSpecialAttack>();
    // Between its press and its beginning, a key that stays down has been pressed again, and its release wouldn't be heard.
    if (mountSpecialAttack) mountSpecialAttack->OnAttackStart().Add([this] { hand->SetAttack(false); });
    if (mountSpecialAttack && mountSpecialAttack->ShouldHideWeapon()) {
        mountSpecialAttack->OnAttackStart().Add(this, &RGMountController::OnNormalWeaponHide);
        mountSpecialAttack->OnAttackEnd().Add(this, &RGMountController::OnNormalWeaponShow);
    }
}

void RGMountController::WhenStarted() {
    if (isCreature) return;
    const Ref<Object> img = Find("img");
    if (GameUtil::HasFactor(emBattleFactor::Huge)) img->SetLocalScale(img->LocalScale() * RGGameConst::CHALLENGE_HUGE_SCALE);
    if (GameUtil::HasFactor(emBattleFactor::Tiny)) img->SetLocalScale(img->LocalScale() * RGGameConst::CHALLENGE_TINY_SCALE);
}

bool RGMountController::unlocked() const { return ItemData::data().GetBluePrintStatus(unlock_key) == emBluePrintStatus::Researched; }
bool RGMountController::RiderIsLocal() const { return RGController::IsLocalPlayer(driver); }

// Takes the lift off: a hero at (4, 6) on a mount has his feet at (4, 5). On a mount with
// coverController he isn't lifted, and his position counts as it is.
Vec2 FeetOf(const Ref<Object>& somebody) {
    const Ref<RGController> hero = somebody->Get<RGController>();
    return somebody->Position() - Vec2{0, hero && hero->mount && !hero->mount->coverController ? 1.f : 0.f};
}

// Adds the same lift back, so that FeetOf gives `floor` afterwards: feet for (2, 3) put a lifted
// rider at (2, 4).
void PutFeet(const Ref<Object>& somebody, Vec2 floor) { somebody->SetPosition(floor + somebody->Position() - FeetOf(somebody)); }

bool SitsInWall(const Ref<Object>& somebody) {
    constexpr float arms_length = .8f;
    const Vec2 seat = somebody->Position(), hand{0, .3f};
    // Somebody who isn't lifted has feet and seat in one place, and the answer is no without a
    // look at the walls.
    return FeetOf(somebody) != seat && Physics::OverlapCircle(seat + hand, arms_length, stops_shots);
}

// Getting on.

Ref<Object> RGMountController::GetParent(Ref<RGController> rider) { return rider->Find("img"); }

void RGMountController::Mount(Ref<RGController> rider) {
    if (driver && driver != rider) return;
    if (rider->mount) rider->mount->Land();
    // Land does nothing where canTakeoff is false, so the rider may still have his old mount here.
    if (rider->mount || dead) {
        can_use = !dead && !driver;  // the host has used it up for this attempt
        return;
    }
    // Read before Seat, which hangs the mount under the rider; both are then put on this place.
    const Vec2 place = Position();
    Seat(rider);
    // RoleSkill doesn't land while this is set, so a key pressed in the same moment can't take him
    // off again.
    justMount = true;
    CallLater("UnJustMount", .1f);
    // At once: until the frame's end his feet would stand in the wall below, and be pushed out on either side.
    rider->SetPosition(place);
    object()->SetPosition(place);
    KeepRiderOnSeat();
    if (runAnim) rider->anim->SetBool("run", false);
    ResetWeapons(true);
    ShowControls();
    MountEvent mounted;
    mounted.mount_name = Name();
    SimpleEventManager::Raise(mounted);
}

// Unlike Mount it gives health, and it neither raises a MountEvent nor asks whether the rider sits
// on another mount.
void RGMountController::SetUp(Ref<RGController> rider) {
    const bool repaired = rider->GetHeroType() == emHero::Engineer && !isCreature;
    // Half of the maximum is given in whole numbers, so 13 gives 6; an Engineer gives a machine
    // all of it.
    RestoreHealth(repaired ? attribute->max_hp : attribute->max_hp / 2);
    Seat(rider);
    KeepRiderOnSeat();
    ShowControls();
}

void RGMountController::Seat(const Ref<RGController>& rider) {
    driver = rider;
    rider->mount = this;
    ChangeDriveStatus(true);
    object()->SetParent(GetParent(rider));
    object()->SetLocalRotation({});
    drivePosition->ResetPosition(rider->role_attribute->c_index, Find("img")->LocalScale());
}

void RGMountController::ShowControls() {
    if (!RiderIsLocal()) return;
    if (!isCreature) UIMech::LoadFx(Name(), driver);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowBtnSpecial(ShouldShowBtnSpecial(driver), false);
}

// Getting off has to undo what getting on did, and both work through driver: Seat sets it before
// this call, and Land clears it only afterwards.
void RGMountController::ChangeDriveStatus(bool isMount) {
    driver->OnMount(isMount);
    HandCameraOver(isMount);
    if (!coverController) LiftRider(isMount);
    shadowLock->SetActive(isMount);
    if (const Ref<Figure> own = Get<Figure>()) own->SetEnabled(!isMount);  // rider and mount are drawn as one
    for (const Ref<BuffStatue>& statue : driver->object()->GetAllInChildren<BuffStatue>(true)) statue->OnMount(isMount);

    // The same amount is added and taken away, so speedRate must not change during a ride, or the
    // rider would keep the difference.
    driver->role_attribute->speed_rate += isMount ? speedRate : -speedRate;
    col->SetEnabled(false);
    // The order is shifted by 10 and back, not set, so the parts keep their order among
    // themselves.
    if (coverController)
        for (const Ref<SpriteRenderer>& part : renderers)
            if (part) part->order += isMount ? 10 : -10;
    if (isMount) {
        anim->SetEnabled(true);
        // Off during the ride; Land turns it on again through EnableCollider.
        Get<Collider>()->SetEnabled(false);
        if (hasHp) hpBar->ShowBar();
        UpdateHpBar();
    } else {
        if (runAnim) anim->SetBool("run", false);
        if (!dead && !idleAnim) anim->Play("idle");  // it doesn't stop in mid-stride
        // A dead mount or one with idleAnim goes on moving; another stops once it has been put
        // into the idle pose.
        anim->SetEnabled(dead || idleAnim);
        if (hasHp) hpBar->HideBar();
    }
    OnDriveStatusChanged(isMount);
}

// A camera that follows the rider himself, and not what he looks at, follows the mount while he sits on it.
void RGMountController::HandCameraOver(bool isMount) {
    const Ref<CameraFollow> follow = RiderIsLocal() ? GameUtil::CameraFollower() : Ref<CameraFollow>();
    if (!follow) return;
    const Ref<Object> own = Find("focus"), from = isMount ? driver->object() : own, to = isMount ? own : driver->object();
    if (std::ranges::none_of(follow->targets, [&](const CameraFollow::Target& target) { return target.object == from; })) return;
    follow->targets.clear();
    follow->AddTarget(to);
}

// The rider sits about a unit above the floor; what walls stop and shots hit stays down where the mount is.
void RGMountController::LiftRider(bool isMount) {
    driver->shadow_lock->SetEnabled(!isMount);
    if (const Ref<Figure> figure = driver->Get<Figure>()) figure->lift = isMount ? 1 : 0;
    float& shadow = driver->bodyRenderer->shadow;
    // Kept for getting off, so the two calls must alternate: a second mounting would store the 0.
    if (isMount) rider_shadow = shadow;
    shadow = isMount ? 0 : rider_shadow;

    const Ref<BoxCollider> body = driver->Get<BoxCollider>();
    for (const Ref<Collider>& part : {driver->Find("collider")->Get<Collider>(), Ref<Collider>(body)})
        part->SetOffset(part->offset + Vec2{0, isMount ? -1.f : 1.f});
    // 1.6 times .625 is 1, so the body gets its old size back on landing. Under the Huge factor it
    // isn't widened at all.
    if (!GameUtil::HasFactor(emBattleFactor::Huge)) body->SetSize(body->size * (isMount ? 1.6f : .625f));
}

// Riding.

void RGMountController::AfterFrames() {
    if (driver) KeepRiderOnSeat();
}

void RGMountController::KeepRiderOnSeat() {
    const Vec2 off = driver->Position() - drivePosition->Position();
    if (off.LengthSquared() < 1e-6f) return;
    // The mount hangs under the rider and moves with him, so it is moved back by as much. With the
    // rider at 5 and the seat at 4, he goes to 4, the seat to 3 and then to 4 again.
    driver->object()->Translate(-off);
    object()->Translate(off);
}

void RGMountController::RoleMove(Vec2 direction, float) {
    const bool runs = direction != Vec2();
    // Goes on only at a change between standing and running, not at each step of a run.
    if (!driver || !runAnim || anim->GetBool("run") == runs) return;
    anim->SetBool("run", runs);
    CreateSmoke();
}

void RGMountController::CreateSmoke() {
    if (!driver || !anim->GetBool("run")) return;
    if (const Template smoke = PrefabManager::GetPrefab(PrefabName::smoke))
        PrefabPool::Inst()->Take(smoke, Position())->SetLocalScale({driver->move_dir.x > 0 ? 1.f : -1.f, 1});
    // A stop and a new start in quick succession could leave an older call waiting; cancelling it
    // keeps one chain of puffs. The chain ends at the test above once the run is over.
    CancelCalls("CreateSmoke");
    CallLater("CreateSmoke", Random::Range(.3f, 1.f));
}

// Getting off.

void RGMountController::RoleSkill() {
    if (driver && !justMount) Land();
}

void RGMountController::Land() {
    if (!canTakeoff || !driver) return;
    // A special attack that is held down is let go while driver is still set.
    if (isSpecialDown) SpecialClick(false);
    ChangeDriveStatus(false);
    // Taken from the rider before he is lowered by the unit, or the mount would go down with him.
    object()->SetParent(Hits::TempObjects());
    EnableCollider();
    if (!coverController) driver->object()->Translate({0, -1});
    can_use = !dead;
    ResetWeapons(false);

    // Asked before driver is cleared, since the answer comes from it.
    const bool local = RiderIsLocal();
    driver->mount = {};
    driver->Land();
    driver = {};
    if (local && !isCreature) UIMech::unloadFx();
}

// Standing in a room.

void RGMountController::EnableCollider() {
    // A dead mount stays switched off, so its trigger doesn't offer it to heroes.
    if (!dead) Get<Collider>()->SetEnabled(true);
}

std::string RGMountController::GetItemName() { return NameUtil::GetMechName(Name()); }

void RGMountController::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || Focus::IsFigure(hero) || driver || RGGameSceneManager::FightIsOn()) return;
    hero->SetItemtf(object());
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas || !hero->IsLocalPlayer()) return;
    constexpr int health_icon = 1, defence_icon = 2, speed_icon = 8;
    canvas->ShowObjectInfo(Position() + Vec2{0, 3}, GetItemName(), itemLevel);
    // The rate is cut to whole percent: .25 reads "25%".
    canvas->ShowItemInfo({health_icon, defence_icon, speed_icon},
                         {std::to_string(attribute->hp), std::to_string(defence), std::to_string(int(speedRate * 100)) + "%"}, 0);
    if (!hero->mount) canvas->ShowBtnSpecial(false, false);
}

static void LetGo(const Ref<RGController>& hero) {
    hero->SetItemtf({});
    if (hero->IsLocalPlayer()) Focus::HideLabels();
}

void RGMountController::TriggerExit(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    // Coming near is ignored during a fight, but leaving isn't: whoever stood here before it began
    // must still be let go.
    if (!hero || driver) return;
    Focus::LeaveWithPanel(hero, object());
    if (const Ref<RGWeapon> front = hero->hand->front_weapon) front->FlushIcon();
}

void RGMountController::ItemTrigger(Ref<RGController> hero) {
    // A fight can have begun since he came near, so it is asked again at the press.
    if (RGGameSceneManager::FightIsOn() || MapManager::RoomInFight()) {
        if (hero->IsLocalPlayer()) LetGo(hero);
        return;
    }
    Focus::Press(object(), hero, [&] {
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
        LetGo(hero);
        Mount(hero);
        if (!GameUtil::IsMultiGame()) return;
        BattleData::data().mountName = Name();
        BattleData::data().mountHp = attribute->hp;
    });
}

// Does what a press in ItemTrigger does, but doesn't ask about a fight and writes nothing into the
// battle data.
void RGMountController::SyncItemTrigger(Ref<RGController> hero, std::string) {
    Focus::Release(object());
    hero->SetItemtf({});
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    Mount(hero);
}

// Looks.

void RGMountController::ShowUp() {
    const auto parts = object()->GetAllInChildren<SpriteRenderer>(true);
    // The parts are captured by value, as the tween goes on for .75 seconds after ShowUp has
    // returned; a part can be gone by then, so each is tested.
    const auto show = [parts](float alpha) {
        for (const Ref<SpriteRenderer>& part : parts)
            if (part) part->colour = Colour::white.Alpha(alpha);
    };
    show(0);
    TweenValue(0, 1, .75f, show).SetTarget(object());
}

void RGMountController::CheckGray() {
    const bool grey = !unlocked();
    // The switch is set either way, so another call after the research takes the grey off.
    for (const Ref<SpriteRenderer>& part : object()->GetAllInChildren<SpriteRenderer>(true)) part->material.Switch("GRAY_ON", grey);
}

// These two only say what a template is.
class MountArmor : public RGMountController {};
class MountCreature : public RGMountController {};

CLASS(RGMountController, Behaviour) {
    PATHS("img/body", "img/drive_container/drive_position", "collider", "shadow_lock", "focus");
    FIELDS(unlock_key, itemLevel, itemValue, defence, canTriggerItem, deadObject, deadClip, speedRate, hands);
    FIELDS(useControllerWeapon, coverController, runAnim, idleAnim, hideInactiveWeapon, isCreature, hasHp, canTakeoff, can_use);
    // CallLater asks for UnJustMount and CreateSmoke by these names as strings, so a rename has to
    // reach those calls too.
    METHODS(UnJustMount, CreateSmoke, DeadExplode, EnableCollider, SyncDead, SyncDeadNoSource);
}
CLASS(MountArmor, RGMountController) {}
CLASS(MountCreature, RGMountController) {}
