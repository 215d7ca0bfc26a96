/*
 * Runs a pair of blades through animation clips that call back into the code. CheckMode chooses
 * between melee and throwing and sets the price and the animator's mode; the clips call Attack,
 * Attack2 and Attack3, or ThrowAttack1 and ThrowAttack2. Each of those makes its bullets and
 * writes a counter for the animator, which keeps the strokes in order. CheckMode rewrites consume,
 * so throw_consume holds the real price of a throw.
 */
#include "game/bullets/bullet.h"
#include "game/bullets/muzzle.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/first/two_hands.h"
#include "game/weapon_catalogue/melee/thrust.h"
#include "game/weapons/volleys.h"

// The Ranger's first weapon: two blades. He throws them in turn; near a foe, without energy, or while the special button is held he
// slashes twice and thrusts. Its records are the knife, the thrust and the slash.
class GunInitRogue : public InTwoHands<AlreadyAPair<RGWeapon>>, public WeaponInterface, public IWeaponSpecial {
public:
    std::vector<std::string> startTriggers;
    Template bullet2;  // the knife of the left hand
    Template right_hand_bullet, left_hand_bullet, sting_bullet, left_sting_bullet;
    float melee_distance = 4;
    float melee_right_scale = 1, melee_left_scale = 1;
    int atk_force = 0;          // of the thrust
    float throw_offset = 2.5f;  // degrees above the line to the target
    Ref<Object> gun_point_throw_left;
    int throw_consume = 0;
    bool forceMelle = false;

    emWeaponType default_type() override { return emWeaponType::Throw; }
    bool IsHold() override { return true; }
    bool isSpecial() override { return false; }
    void WhenCreated() override;
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return activate; }
    void AttackStop() override;
    void StartUseWeapon() override;
    void OnReborn() override;
    void WeaponSpecial(bool isDown) override;
    std::array<std::string, 4> texts() override;

    int StingAtk() { return GetDamageInfo(1).damage; }
    int SwordAtk() { return GetDamageInfo(2).damage; }
    bool should_melee();

    void CheckMode();
    void Attack() override { Slash(true, 1); }
    void Attack2() { Slash(false, 2); }
    void Attack3();
    void ThrowAttack1() { ThrowAttack(bullet(), gun_point->Position(), 1); }
    void ThrowAttack2() { ThrowAttack(bullet2, gun_point_throw_left->Position(), 0); }

private:
    struct Stroke {
        Template kind;
        float size;
    };
    void Slash(bool left_leads, int count);
    void SwordAttack(const Stroke& stroke, Vec2 position, bool reversed, int damage, int force);
    void ThrowAttack(const Template& knife, Vec2 position, int count);
    float GetThrowAngle(float offset);
};

// gun_point becomes the right blade itself, so that hand's throw and thrust start there. The price
// is copied here, before CheckMode first overwrites consume.
void GunInitRogue::WhenCreated() {
    InTwoHands::WhenCreated();
    gun_point = right->Child(0);
    gun_point_throw_left = left->Child(0);
    throw_consume = consume;
}

void GunInitRogue::SetAttack(bool down, bool manual) {
    if (!down)
        AttackKeyUp(manual);
    else if (activate)
        AttackKeyDown(manual);
    else
        Refuse();
}

void GunInitRogue::WeaponSpecial(bool isDown) {
    // Set before the attack begins, because CheckMode reads it to force melee. Letting go clears
    // it again.
    forceMelle = isDown;
    SetAttack(isDown, true);
}

void GunInitRogue::AttackStop() {
    RGWeapon::AttackStop();
    // A combo that was cut short mustn't go on with its second slash or the thrust at the next
    // attack.
    anim->SetInteger("atk_count", 0);
}

// Calls RGWeapon directly and so passes over the start trigger of InTwoHands; startTriggers names
// the ones to pull instead, in order.
void GunInitRogue::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    for (const std::string& trigger : startTriggers) Trigger(trigger);
}

void GunInitRogue::OnReborn() {
    RGWeapon::OnReborn();
    right_renderer->SetEnabled(true);  // what lies at gun_point is a blade, and no flash
    SpriteLayerSetting(7, false);
}

bool GunInitRogue::should_melee() {
    if (!controller) return false;
    const Ref<Object> target = controller->target_obj;
    if (target && Distance(target->Position(), controller->Position()) < melee_distance) return true;
    // Compared with throw_consume, since consume is 0 in melee and would hide the lack. At a price
    // of 2, energy 1 means melee and energy 2 still allows a throw.
    return controller->attribute()->energy() < throw_consume;
}

void GunInitRogue::CheckMode() {
    const bool melee = forceMelle || should_melee();
    consume = melee ? 0 : throw_consume;
    anim->SetInteger("mode", melee ? 0 : 1);
    FlushIcon();
}

void GunInitRogue::Slash(bool left_leads, int count) {
    const Stroke of_left{left_hand_bullet, melee_right_scale}, of_right{right_hand_bullet, melee_left_scale};
    // At scale 1 the slashes lie .45 to either side, .9 apart. Attack and Attack2 differ in which
    // hand's slash takes which side.
    const Vec2 apart = right->Right() * (.45f * melee_left_scale);
    SwordAttack(left_leads ? of_left : of_right, Position() + apart, true, SwordAtk(), 0);
    SwordAttack(left_leads ? of_right : of_left, Position() - apart, false, SwordAtk(), 0);
    anim->SetInteger("atk_count", count);
}

void GunInitRogue::Attack3() {
    SwordAttack({sting_bullet, melee_right_scale}, gun_point->Position(), false, StingAtk(), atk_force);
    SwordAttack({left_sting_bullet, melee_right_scale}, gun_point_throw_left->Position(), false, StingAtk(), atk_force);
    anim->SetInteger("atk_count", 0);
}

void GunInitRogue::SwordAttack(const Stroke& stroke, Vec2 position, bool reversed, int damage, int force) {
    const BulletInfo record = GetBulletInfo().SetBullet(stroke.kind).SetPosition(position).SetBulletSize(stroke.size);
    const Ref<Object> strike = Stab(*this, record, GetDamageInfo().SetDamage(damage));
    // Negative on both axes, which makes a half turn and not a mirror image.
    if (reversed) strike->SetLocalScale(-strike->LocalScale());
    // A slash has no push, and mustn't stop that of a roll.
    if (force != 0) Lunge(*this, strike, float(force));
    PlayAttackSound();
    BulletCreateEvent(strike);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

// The angle is measured as if he faced right, and ThrowAttack mirrors it for the left. A foe 3 to
// the left and 3 up, with facing -1, gives Atan2(3, 3) = 45, and the offset makes it 47.5. The
// knife leaves at 180 - 47.5 = 132.5, a little above the line at 135. Without a target the
// holder's aim is taken, with no offset.
float GunInitRogue::GetThrowAngle(float offset) {
    const Ref<Object> target = GetControllerTarget();
    if (!target) return controller->fixed_angle;
    const Vec2 way = target->Position() - Position();
    return Atan2(way.y, way.x * float(controller->facing())) + offset;  // his foe may stand behind the hand
}

void GunInitRogue::ThrowAttack(const Template& knife, Vec2 position, int count) {
    // 1 after the right hand and 0 after the left, which is how the two take turns.
    anim->SetInteger("atk_count_throw", count);
    const int side = controller->facing();
    const float spread = DrawSpread(*this), tilt = GetThrowAngle(throw_offset);
    const BulletInfo flight = LeaveMuzzle(GetBulletInfo().SetBullet(knife).SetAngle(spread + (side > 0 ? tilt : 180 - tilt)), position);
    const Ref<Object> thrown = BulletFactory::TakeBullet(flight, GetDamageInfo());
    thrown->SetLocalScale({1, float(side)});
    int& spin = thrown->Get<RGBullet>()->rotate_angle;
    // The sign comes from the side alone: 10 or -10 becomes -10 when he faces right and 10 when he
    // faces left.
    spin = -side * std::abs(spin);
    BulletCreateEvent(thrown);
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

std::array<std::string, 4> GunInitRogue::texts() {
    std::array<std::string, 4> lines = RGWeapon::texts();
    // Knife, thrust and slash of 4, 6 and 3 are shown as the range from 3 to 6. When the three
    // agree, the base text stays.
    const auto [least, most] = std::minmax({damageFinal(), StingAtk(), SwordAtk()});
    if (least != most) lines[0] = RangeText(least, most);
    return lines;
}

CLASS(GunInitRogue, RGWeapon) {
    FIELDS(startTriggers, bullet2, right_hand_bullet, left_hand_bullet, sting_bullet, left_sting_bullet, melee_distance, melee_right_scale,
           melee_left_scale, atk_force, throw_offset);
    METHODS(CheckMode, Attack, Attack2, Attack3, ThrowAttack1, ThrowAttack2);
    CLIP_EVENTS("CheckMode", "Attack", "Attack2", "Attack3", "ThrowAttack1", "ThrowAttack2");
    AT_LEAST(bulletsInfo, 3);
}
