// Blades that mix their swings with thrusts and with sweeps around their holder. Which comes next is the animator's "atk_index".
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/util/sixtieths.h"
#include "game/weapon_catalogue/melee/sword.h"
#include "game/weapon_catalogue/melee/thrust.h"
#include "game/weapons/volleys.h"

// The step lives in the animator alone, so these helpers need anim to be set.
static int Step(RGWeapon& weapon) { return weapon.anim->GetInteger("atk_index"); }
static void SetStep(RGWeapon& weapon, int step) { weapon.anim->SetInteger("atk_index", step); }
// Goes 0, 1, 2 and back to 0; a step above 1 also falls back to 0.
static void NextOfThree(RGWeapon& weapon) { SetStep(weapon, Step(weapon) <= 1 ? Step(weapon) + 1 : 0); }

// Tells the strike itself first, then the two events that follow an attack. It neither plays a
// sound nor pays; that is left to the callers.
static void TellOfStrike(RGWeapon& weapon, const Ref<Object>& strike) {
    weapon.BulletCreateEvent(strike);
    weapon.AfterBulletCreateEvent();
    weapon.AfterAttackEvent();
}

// Two swings and a sweep. Its bullets: the swing, and the sweep.
class GunSickle : public Gun006 {
public:
    void StartUseWeapon() override {
        Gun006::StartUseWeapon();
        Trigger("start");
    }
    // The step moves on after the swing and its payment, so whoever hears the swing's events still
    // sees the old step.
    void Attack() override {
        Gun006::Attack();
        NextOfThree(*this);
    }
    void Attack2() override {
        Gun006::Attack2();
        NextOfThree(*this);
    }
    // Unlike the swings, this moves the step on before the events go out, and it doesn't call
    // MakeConsume.
    void AxeAttack() {
        const Ref<Object> sweep = Sweep(*this, GetBulletInfo(1), GetDamageInfo(1));
        PlayAttackSound();
        NextOfThree(*this);
        TellOfStrike(*this, sweep);
    }
};

// Thrust and sweep in turn. Its bullets: the sweep, and the thrust.
class GunSpearSword : public Gun006 {
public:
    int speedTimes = 1;  // sixtieths of a second of a dash
    int force = 10;      // a negative one pushes back
    bool spearFirst = false;
    bool alwaysAxe = false;  // a sweep is followed by another

    emWeaponType default_type() override { return emWeaponType::Spear; }
    void WhenStarted() override {
        Gun006::WhenStarted();
        // Only 0 and 1 are in use here, 0 for the thrust: both attacks set 1 - step, which turns
        // one into the other.
        SetStep(*this, spearFirst ? 0 : 1);
        anim->SetBool("spear_first", spearFirst);
    }
    void StartUseWeapon() override {
        Gun006::StartUseWeapon();
        anim->SetBool("spear_first", spearFirst);
    }
    virtual void AttackSpear();
    virtual void AxeAttack();
    Routine Dash(Vec2 direction);
};

// The events go out before the step flips; in AxeAttack it is the other way round.
void GunSpearSword::AttackSpear() {
    TellOfStrike(*this, Thrust(*this, 1, float(force)));
    SetStep(*this, 1 - Step(*this));
    PlayAttackSound();
}

void GunSpearSword::AxeAttack() {
    // The sweep circles the holder and not the hand, so its place is set to half a unit above the
    // controller's position.
    const Ref<Object> sweep = Sweep(*this, GetBulletInfo(0).SetPosition(controller->Position() + Vec2{0, .5f}), GetDamageInfo(0));
    // With alwaysAxe the step stays where it is, and so the sweep comes again.
    if (!alwaysAxe) SetStep(*this, 1 - Step(*this));
    TellOfStrike(*this, sweep);
    PlayAttackSound();
}

// Pushes once per round and then waits: speedTimes 3 with force 10 gives three pushes of 10, a
// sixtieth of a second apart. The controller is asked for again in each round, since the weapon
// may lose its holder during a wait.
Routine GunSpearSword::Dash(Vec2 direction) {
    for (int i = 0; i < speedTimes && controller; ++i) {
        controller->GetForce(direction, float(force));
        co_await Seconds{sixtieth};
    }
}

// A staff that the special button makes grow twice, and shrink again.
// Its bullets: the small sweep, thrust and swing, the heavy sweep, the giant's swing, and its shock wave.
class GunGoldenCudgel : public GunSpearSword, public IWeaponSpecial {
public:
    // ChangeMode steps through these in order and wraps at 3, and the animator gets the same
    // numbers as its "mode". A new size has to fit all of that.
    enum Size { little, big, giant };
    static constexpr float usual_move_speed = .1f;

    int mode = little;
    // Tells ChangeMode which walking speed to take back. The -1 from before the first change
    // counts as a usual size.
    int lastMode = -1;
    bool canChangeMode = true;
    int multiCount = 1;  // shock waves
    int angle = 15;      // degrees between two of them
    // The third size is giant, which mode holds as 2.
    int mode3Consume = 3;
    float mode3AtkMoveSpeed = -.1f;
    Sound audioClip2;  // of the heavy sweep
    Sound bigClip, littleClip;

    emWeaponType default_type() override { return emWeaponType::Strange; }
    bool isSpecial() override { return true; }
    void WeaponSpecial(bool isDown) override {
        if (isDown) ChangeMode();
    }
    int WayNow() override { return mode; }
    // Walks through the cycle instead of setting mode, so that cost, walking speed and animator
    // follow. From big to little it takes two changes, by way of giant. Each round lifts the pause
    // that the last change began, and the loop ends after three rounds even if no size matches.
    void TakeWay(int way) override {
        for (int size = little; size <= giant && mode != way; ++size) canChangeMode = true, ChangeMode();
    }
    void ChangeMode();
    void TurnCanChangeMode() { canChangeMode = true; }
    void SetMode();

    // Asks for activate alone, not for energy or a running attack. A release gets through even
    // while the weapon is inactive, so the key can't stay held.
    void SetAttack(bool down, bool manual) override {
        if (!down)
            AttackKeyUp(manual);
        else if (activate)
            AttackKeyDown(manual);
    }
    bool TakesHeldKey() override { return activate; }
    void Attack() override;
    void Attack2() override;
    void AttackSpear() override;
    void AxeAttack() override;
    void AxeAttack2();
    void CreateBullet(bool reverse) override;
    void CreateSwordBullet(bool reverse);
    void CreateShock(int i);

    void StartUseWeapon() override {
        GunSpearSword::StartUseWeapon();
        // Putting the weapon away doesn't reset mode, so the animator is told the size again here
        // and in StopWeapon.
        SetMode();
    }
    void StopWeapon() override {
        Gun006::StopWeapon();
        SetMode();
    }
    void CopyFrom(Ref<RGWeapon> proto) override;
    std::array<std::string, 4> texts() override {
        std::array<std::string, 4> told = RGWeapon::texts();
        told[2] = std::to_string(critical());
        return told;
    }
};

void GunGoldenCudgel::SetMode() {
    anim->ResetTrigger("change_mode");
    anim->SetTrigger("change_mode");
    anim->SetInteger("mode", mode);
}

// For .26 seconds after a change, further ones are ignored. CancelCalls drops a timer still
// running from an earlier change, as TakeWay can leave one; it would end the new pause too soon.
void GunGoldenCudgel::ChangeMode() {
    if (!canChangeMode) return;
    canChangeMode = false;
    CancelCalls("TurnCanChangeMode");
    CallLater("TurnCanChangeMode", .26f);

    // During an attack the holder's speed_rate already contains the old size's share. That has to
    // go before mode changes and the new share has to come after, or the difference would stay
    // with the holder. From big to giant, with the values above, .1 is taken off and -.1 added, so
    // speed_rate drops by .2.
    if (atk_b()) controller->attribute()->speed_rate -= lastMode == giant ? mode3AtkMoveSpeed : usual_move_speed;
    lastMode = mode = (mode + 1) % 3;
    atk_move_speed = mode == giant ? mode3AtkMoveSpeed : usual_move_speed;
    consume = mode == giant ? mode3Consume : 0;
    if (atk_b()) controller->attribute()->speed_rate += atk_move_speed;
    SetMode();
    FlushIcon();

    // Little is reached only from giant, so each other new size is a growth.
    const bool grew = mode != little;
    const std::string word = ScriptLocalization::Get(grew ? "big" : "little");
    PlaySound(grew ? bigClip : littleClip);
    // If the lookup gives an empty text, the Chinese words are said.
    Say(!word.empty() ? word : grew ? "大大大~" : "小小小~");
}

// The other weapon may be of another kind; then only the base's copy takes place.
void GunGoldenCudgel::CopyFrom(Ref<RGWeapon> proto) {
    RGWeapon::CopyFrom(proto);
    if (const Ref<GunGoldenCudgel> cudgel = proto->Get<GunGoldenCudgel>()) {
        mode = cudgel->mode;
        SetMode();
    }
}

// Doesn't go through Gun006::Attack, which would pay for each swing; CreateBullet pays here, and
// only for shock waves. Only the big size moves the step on after this swing, while Attack2 does
// so at each size.
void GunGoldenCudgel::Attack() {
    CreateBullet(sword_reverse);
    if (mode == big) NextOfThree(*this);
}

void GunGoldenCudgel::Attack2() {
    CreateBullet(!sword_reverse);
    NextOfThree(*this);
}

// The base flips between 0 and 1, but the cudgel counts to three. So the old step is kept and
// written over the flip: 1 becomes 2 instead of 0.
void GunGoldenCudgel::AttackSpear() {
    const int before = Step(*this);
    GunSpearSword::AttackSpear();
    SetStep(*this, (before + 1) % 3);
}

// The giant has no sweep, so a call at that size does nothing.
void GunGoldenCudgel::AxeAttack() {
    if (mode == little) GunSpearSword::AxeAttack();
    if (mode == big) AxeAttack2();
}

// Leaves the step as it was, unlike the small sweep.
void GunGoldenCudgel::AxeAttack2() {
    const Ref<Object> sweep = Sweep(*this, GetBulletInfo(2), GetDamageInfo(2));
    PlaySound(audioClip2);
    TellOfStrike(*this, sweep);
}

// Energy is read before the swing, so what the swing's events do to it has no say. With
// mode3Consume at 3, a giant with 3 energy sends waves and pays once for all of them; with 2 it
// only swings, for free.
void GunGoldenCudgel::CreateBullet(bool reverse) {
    const bool shocks = mode == giant && controller->attribute()->energy() >= mode3Consume;
    CreateSwordBullet(reverse);
    if (!shocks) return;
    for (int i = 0; i < multiCount; ++i) CreateShock(i);
    MakeConsume();
}

void GunGoldenCudgel::CreateSwordBullet(bool reverse) {
    // Record 1 also serves the thrust, so a change to it alters both blows.
    const int record = mode == giant ? 3 : 1;
    const Ref<Object> strike = Swing(*this, GetBulletInfo(record), GetDamageInfo(record), reverse);
    PlayAttackSound();
    TellOfStrike(*this, strike);
}

// Each wave tells the full set of events on top of the swing's own: with three waves,
// AfterAttackEvent runs four times in one blow.
void GunGoldenCudgel::CreateShock(int i) {
    const BulletInfo wave = GetBulletInfo(4).SetAngle(fixedAngle() + FanAngle(i, multiCount, float(angle)));
    TellOfStrike(*this, BulletFactory::TakeBullet(wave, GetDamageInfo(4)));
}

// Tells what the cudgel beside it does, from its smallest size to its largest.
class GunGoldenCudgelText : public Behaviour, public IWeaponCustomText {
public:
    // Shown when no cudgel sits on the same object.
    std::string defaultDamage, defaultConsume, defaultCritical, defaultDeviation;

    std::string damage() override { return cudgel() ? RGWeapon::RangeText(Told(4), Told(3)) : defaultDamage; }
    std::string consume() override { return cudgel() ? defaultConsume + "~" + std::to_string(cudgel()->mode3Consume) : defaultConsume; }
    std::string critical() override { return cudgel() ? RGWeapon::RangeText(record(3).critic, record(2).critic) : defaultCritical; }
    std::string deviation() override { return cudgel() ? std::to_string(cudgel()->deviation) : defaultDeviation; }

private:
    Ref<GunGoldenCudgel> cudgel() { return Get<GunGoldenCudgel>(); }
    const BulletInfoInspector& record(int i) { return cudgel()->bulletsInfo.at(i); }
    int Told(int i) { return cudgel()->GetDamageInfo(i).damage; }
};

CLASS(GunSickle, Gun006) {
    METHODS(AxeAttack);
    CLIP_EVENTS("AxeAttack");
    AT_LEAST(bulletsInfo, 2);
}
CLASS(GunSpearSword, Gun006) {
    FIELDS(speedTimes, force, spearFirst, alwaysAxe);
    METHODS(AttackSpear, AxeAttack);
    CLIP_EVENTS("AttackSpear", "AxeAttack");
    AT_LEAST(bulletsInfo, 2);
}
CLASS(GunGoldenCudgel, GunSpearSword) {
    FIELDS(multiCount, angle, mode3Consume, mode3AtkMoveSpeed, audioClip2, bigClip, littleClip);
    // ChangeMode calls and cancels this method by its name as text, so a new name has to change in
    // both places.
    METHODS(TurnCanChangeMode);
    // CreateShock reads record 4, hence five.
    AT_LEAST(bulletsInfo, 5);
}
CLASS(GunGoldenCudgelText, Behaviour) { FIELDS(defaultDamage, defaultConsume, defaultCritical, defaultDeviation); }
