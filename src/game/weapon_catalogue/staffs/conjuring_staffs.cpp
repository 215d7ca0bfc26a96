// Staffs that conjure: changing bolts, creatures, fire from the sky.
#include "game/bullets/muzzle.h"
#include "game/companions/joining.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/util/sight.h"
#include "game/weapon_catalogue/staffs/staff.h"
#include "game/weapons/volleys.h"

// Its rows say of which type it is, where that isn't left open.
class ConjuringStaff : public Staff {
public:
    emWeaponType default_type() override { return RGWeapon::default_type(); }
};

// Casts fans of four kinds of bolt in turn, the first being that of its record.
class GunStaffWizard : public ConjuringStaff {
public:
    float speed_correction = 0;  // units a second by which a bolt may be faster or slower
    int multiCount = 3;
    int angle = 15;  // degrees between two neighbours
    int index = 0;   // whose turn it is
    Template bullet1, bullet2, bullet3;

    void Attack() override;
};

void GunStaffWizard::Attack() {
    const Template bolt = std::array{bullet(), bullet1, bullet2, bullet3}[index];
    index = (index + 1) % 4;
    for (int i = 0; i < multiCount; ++i) {
        const float speed = DrawSpeed(*this, speed_correction);
        BulletInfo info = GetBulletInfo(0).SetBullet(bolt).RotateAngle(FanAngle(i, multiCount, float(angle)));
        Shoot(*this, LeaveMuzzle(info, Position()).SetSpeed(speed), GetDamageInfo(0));
    }
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

// Each cast calls up one more creature. Whoever masters staffs gets the better kind every other time.
class GunSummon01 : public ConjuringStaff {
public:
    Template bullet_2;  // the better kind
    Template smoke_effect;

    void Attack() override {
        if (!Joining::Refused(controller->object())) Summon();
        PlayAttackSound();
    }

private:
    void Summon();
};

void GunSummon01::Summon() {
    const bool better = BattleData::data().HasBuff(emBuff::MasterStaff) && rg_random.Range(0, 100) < 50;
    const Vec2 place = BeforeWall(FeetOf(controller->object()), Position(), .4f);  // a rider holds his staff high
    const Ref<Object> creature = Clone(better ? bullet_2 : bullet(), place);
    Clone(smoke_effect, place);
    creature->Get<RGPetController>()->SetMaster(controller->object());
    BulletCreateEvent(creature);
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
}

// Calls down fire balls around its holder's target, one after the other.
class GunFireBallStalf : public ConjuringStaff {
public:
    int multiCount = 3;
    int range = 4;  // whole units by which each may miss
    int count = 0;  // of this volley so far

    emWeaponType default_type() override { return emWeaponType::Staff; }
    void WhenStarted() override {
        RGWeapon::WhenStarted();
        if (BattleData::data().HasBuff(emBuff::MasterAccurate)) range = 2;
    }
    void Attack() override;
    void CreateFireBall();
};

void GunFireBallStalf::Attack() {
    CreateFireBall();
    if (Affordable())
        SpendAnyway();
    else {
        RGWeapon::AttackStop();
        Refuse();
    }
    PlayAttackSound();
}

void GunFireBallStalf::CreateFireBall() {
    Ref<Object> ball;
    if (controller) {
        const Ref<Object> target = GetControllerTarget();
        const Vec2 miss{float(rg_random.Range(-range, range)), float(rg_random.Range(-range, range))};
        const Vec2 place = (target ? target->Position() : Position()) + miss;
        ball = BulletFactory::TakeBullet(GetBulletInfo(0).SetPosition(place).SetAngle(0), GetDamageInfo(0));
    }
    if (++count < multiCount)
        CallLater("CreateFireBall", .2f);
    else {
        count = 0;
        AfterBulletCreateEvent();
        AfterAttackEvent();
    }
    if (ball) BulletCreateEvent(ball);
}

CLASS(ConjuringStaff, Staff) {}
CLASS(GunStaffWizard, ConjuringStaff) { FIELDS(speed_correction, multiCount, angle, bullet1, bullet2, bullet3); }
CLASS(GunSummon01, ConjuringStaff) { FIELDS(bullet_2, smoke_effect); }
CLASS(GunFireBallStalf, ConjuringStaff) {
    FIELDS(multiCount, range);
    METHODS(CreateFireBall);
}
