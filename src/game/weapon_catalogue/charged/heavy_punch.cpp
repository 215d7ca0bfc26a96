/*
 * Fights with a pair of fists that punch, or drag their holder along in a dash. EveryFrame gathers
 * the charge in UpdateHold, and AttackKeyUp then picks by Full(): below it, a trigger starts the
 * punch, whose clip events call Attack and Attack2; at it, StartDash sets isDash. From then on
 * UpdateDash pushes the holder and tests for boxes, walls, enemies and a standstill. Those tests,
 * a release of the key and StopWeapon all end the dash through EndDash, which gives back the
 * friction that StartDash added.
 */
#include "game/bullets/bomb.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/util/sight.h"
#include "game/foundation/util/sixtieths.h"
#include "game/objects/box.h"
#include "game/weapon_catalogue/melee/heavy_punch_drill.h"
#include "game/weapon_catalogue/melee/thrust.h"
#include "game/weapons/charge.h"
#include "game/weapons/double_weapon.h"

// Two fists, its second and third child. A tap punches; a full charge hurls its holder after the right fist until that meets
// something, and ends in a blast. Its clips pay. Its bullets: the punch, the whirl on the fist, and the blast.
class GunHeavyPunch : public ChargeWeapon, public WeaponInterface, public IDoubleWeapon {
public:
    int atttackForce = 20;  // of the lunge that goes with a punch
    Sprite defaultSprite, holdMaxSprite;
    float dashForce = 1;    // added to the holder's push in a sixtieth of a second
    int dashMaxForce = 15;  // the fastest that gets
    float checkRadius = .5f;
    bool hold = false;  // the bar of this charge has been shown
    Ref<Object> leftTransform, rightTransform;
    Ref<SpriteRenderer> left_renderer, right_renderer;
    Ref<Object> gun_point2;  // of the left fist
    bool isDash = false;
    Vec2 dashDir;
    float dashMinTime = 0;  // seconds that the dash has stood still
    Vec2 dashPlace;         // the furthest that its holder has come by it
    int dashFrameCount = 0;
    std::array<Hit, 8> raycastHits;
    Ref<Object> bulletGO;  // the whirl

    emWeaponType default_type() override { return emWeaponType::Strange; }
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EveryFrame() override {
        UpdateHold();
        // UpdateHold may release a full charge by itself, so a dash begun there gets its first
        // push in the same frame.
        if (isDash) UpdateDash();
    }
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return activate; }
    void AttackKeyUp(bool manual) override;
    void MakeConsume() override { SpendAnyway(); }
    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        Trigger("start");
    }
    void StopWeapon() override;
    void SpriteLayerSetting(int target_layer, bool is_pet) override;
    using RGWeapon::SpriteLayerSetting;
    void LockedProcess(float angle) override {
        // During a dash the fists keep the angle from which dashDir was taken.
        if (!isDash) TurnFists(angle);
    }
    std::array<std::string, 4> texts() override {
        return {RangeText(damageFinal(), damageFinal2()), GetDescConsume(), GetDescCritic(), GetDescDeviation()};
    }
    void DoubleWeaponBoostStart() override { SetWeaponSpeed(2, 0); }
    void DoubleWeaponBoostEnd() override { SetWeaponSpeed(.5f, 0); }

    void Attack() override { CreateBullet(gun_point->Position()); }
    void Attack2() { CreateBullet(gun_point2->Position()); }

private:
    static constexpr float dash_glide = .2f;  // added to the holder's friction
    static constexpr float dashSpeedMin = .001f, dashSpeedMinTime = .5f;
    static constexpr int dashMinFrameCount = 3;

    void TurnFists(float angle) {
        leftTransform->SetLocalRotation(angle);
        rightTransform->SetLocalRotation(angle);
    }
    std::span<Hit> Touched(LayerMask layers) {
        // A cast of length 0 finds what overlaps the circle, eight at most. The span points into
        // raycastHits, so the next call overwrites it.
        return std::span<Hit>(raycastHits).first(Physics::CircleCastAll(gun_point->Position(), checkRadius, {}, 0, raycastHits, layers));
    }
    void CreateBullet(Vec2 position);
    void UpdateHold();
    void HoldMax();
    void StartDash();
    void UpdateDash();
    bool CheckBox();
    bool CheckEnemy();
    bool Stuck();
    void EndDash();
};

void GunHeavyPunch::WhenCreated() {
    RGWeapon::WhenCreated();
    // The order of the children matters: each fist's first child carries the renderer, and the
    // first child of that is the muzzle.
    rightTransform = object()->Child(1);
    leftTransform = object()->Child(2);
    right_renderer = rightTransform->Child(0)->Get<SpriteRenderer>();
    left_renderer = leftTransform->Child(0)->Get<SpriteRenderer>();
    gun_point = rightTransform->Child(0)->Child(0);
    gun_point2 = leftTransform->Child(0)->Child(0);
}

void GunHeavyPunch::WhenDestroyed() {
    // The friction belongs to the holder, who may outlive the weapon and would keep the extra .2.
    if (isDash && controller) controller->SetFriction(controller->GetFriction() - dash_glide);
    ChargeWeapon::WhenDestroyed();
}

void GunHeavyPunch::SpriteLayerSetting(int target_layer, bool is_pet) {
    constexpr int in_hand = 7, behind_body = 4;
    if (!is_pet && target_layer != in_hand) return RGWeapon::SpriteLayerSetting(target_layer, is_pet);
    right_renderer->order = target_layer;
    // In hand the fists get 7 and 4; on a pet with layer 9 they get 9 and 7.
    left_renderer->order = is_pet ? target_layer - 2 : behind_body;
}

void GunHeavyPunch::StopWeapon() {
    // First, as EndDash works on the holder and still sets off the blast.
    EndDash();
    ForgetCharge();
    RGWeapon::StopWeapon();
    anim->SetBool("hold_max", false);
    anim->ResetTrigger("atk");
    right_renderer->sprite = defaultSprite;
    TurnFists(0);
}

// Punches.

void GunHeavyPunch::SetAttack(bool down, bool manual) {
    if (!controller) return;
    if (!down)
        AttackKeyUp(manual);
    else if (activate && Affordable())
        AttackKeyDown(manual);
    else if (activate)
        Trigger("atk_t");
}

void GunHeavyPunch::AttackKeyUp(bool manual) {
    // Before the charge is looked at: further down it would end the dash that this release starts.
    EndDash();
    if (atk_b()) {
        if (Full())
            StartDash();
        else
            Trigger("atk");
        ForgetCharge();
    }
    anim->SetBool("hold_max", false);
    RGWeapon::AttackKeyUp(manual);
}

void GunHeavyPunch::CreateBullet(Vec2 position) {
    const Ref<Object> punch = Stab(*this, GetBulletInfo(0).SetPosition(position), GetDamageInfo(0));
    Lunge(*this, punch, float(atttackForce));
    PlayAttackSound();
    BulletCreateEvent(punch);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunHeavyPunch::UpdateHold() {
    if (!atk_b()) {
        hold = false;
        return ForgetCharge();
    }
    if (Full()) return HoldMax();
    Charge();
    // With a max_time of 1 second the bar waits for .2, so a quick tap shows none. hold keeps bar
    // and sound to once a charge.
    if (hold || a_time <= .2f * max_time) return;
    ShowBar();
    hold = true;
    PlaySound(clip_hold);
}

void GunHeavyPunch::HoldMax() {
    anim->SetBool("hold_max", true);
    right_renderer->sprite = holdMaxSprite;
    if (_autoAttack()) SetAttack(false, false);
}

// The dash.

void GunHeavyPunch::StartDash() {
    isDash = true;
    dashDir = rightTransform->Right();
    dashPlace = controller->Position();
    // Added to the present value and later subtracted, rather than saved and restored, so that
    // changes made by others in between survive.
    controller->SetFriction(controller->GetFriction() + dash_glide);
    bulletGO = Clone(bulletInfo2().bulletProto, gun_point->Position(), rightTransform->WorldRotation(), Hits::TempObjects());
    bulletGO->Get<HeavyPunchDrill>()->Init(Ref<RGWeapon>(this), gun_point);
    PlayAttackSound();
}

void GunHeavyPunch::UpdateDash() {
    // A frame of a thirtieth of a second counts as two sixtieths and pushes twice as hard, which
    // evens out the frame rate.
    controller->AddForce(dashDir, dashForce * Sixtieths(), dashMaxForce);
    // Each test runs even if the one before ended the dash, so a box and an enemy met in the same
    // frame are both hit. EndDash ignores the later calls.
    if (CheckBox()) EndDash();
    if (CheckEnemy()) EndDash();
    if (Stuck()) EndDash();
}

bool GunHeavyPunch::CheckBox() {
    bool met = false;
    for (const Hit& hit : Touched(PhysicsUtil::AllObstacleMask))
        if (const Ref<RGBox> box = hit && hit.collider->Tag() == "Box" ? hit.collider->Get<RGBox>() : Ref<RGBox>()) {
            box->Hit(GetDamageInfo(1).damage, object(), controller->camp());
            met = true;
        }
    // He may dash along a wall, and his fist is drawn above the floor.
    const Vec2 fist = LeaveMuzzle(gun_point->Position(), dashDir, controller->object());
    return met || Physics::Ray(fist, dashDir, checkRadius, PhysicsUtil::AllObstacleMask);
}

bool GunHeavyPunch::CheckEnemy() {
    const std::span<Hit> touched = Touched(PhysicsUtil::MonsterMask);
    for (const Hit& hit : touched)
        if (const Ref<RGEController> enemy = hit ? hit.collider->Get<RGEController>() : Ref<RGEController>())
            DamageUtil::HurtDamage(enemy, GetDamageInfo(1), rg_random, object()->Right(), controller->object());
    // Anything on that mask stops the dash, even a collider without an RGEController, which takes
    // no damage.
    return !touched.empty();
}

// By its holder's place, too: a friend's hero is pushed on for ever, and back to where he really is.
bool GunHeavyPunch::Stuck() {
    // Progress is measured from the furthest place, so small steps add up: .006 along dashDir does
    // not count, but another .006 makes .012 and does.
    if (controller->Get<Body>()->Velocity().Length() >= dashSpeedMin && Dot(controller->Position() - dashPlace, dashDir) >= .01f) {
        dashPlace = controller->Position();
        dashMinTime = 0;
        return false;
    }
    dashMinTime += Time::Delta();
    // Both limits must be passed. Counting from 0, two frames of .3 seconds exceed the half second
    // but not the three frames, so one slow frame does not end a dash.
    if (++dashFrameCount <= dashMinFrameCount || dashMinTime <= dashSpeedMinTime) return false;
    dashMinTime = 0;
    dashFrameCount = 0;
    return true;
}

void GunHeavyPunch::EndDash() {
    // After the first call for a dash, further ones do nothing, so callers need not ask whether
    // one is on, and the friction is subtracted once.
    if (!std::exchange(isDash, false)) return;
    Trigger("hold_stop");
    right_renderer->sprite = defaultSprite;
    controller->SetFriction(controller->GetFriction() - dash_glide);
    if (const Ref<Object> whirl = std::exchange(bulletGO, {})) {
        const BulletInfoInspector& blast = bulletsInfo.at(2);
        const int side = controller->camp();
        // Built from the record itself instead of GetBulletInfo(2), so source, place and camp are
        // set here. The place is read before EndDrill is called on the whirl.
        const BulletInfo info = blast.GetBulletInfo().SetSourceObject(controller->object()).SetPosition(whirl->Position()).SetCamp(side);
        const DamageInfo hit = DecorateAdditionLevel(blast.GetDamageInfo()).SetCamp(side);
        BulletFactory::TakeBullet(info, hit)->Get<BulletBoom>()->UpdateInfo(info, hit);
        whirl->Get<HeavyPunchDrill>()->EndDrill();
    }
    AfterAttackEvent();
}

CLASS(GunHeavyPunch, ChargeWeapon) {
    FIELDS(atttackForce, defaultSprite, holdMaxSprite, dashForce, dashMaxForce, checkRadius);
    METHODS(Attack, Attack2, MakeConsume);
    CLIP_EVENTS("Attack", "Attack2");
    AT_LEAST(bulletsInfo, 3);
}
