/*
 * Gives the racer its look, weapon and full bars, and governs how fast it moves. In each physics
 * step its GunRace calls AddForce, and SlowDown when it isn't dashing; after each frame
 * LateUpdateMaxSpeed eases any speed above the limit back down. SpeedUp raises speed and limit
 * together for a time. The car, if there is one, starts its engine in StartUp, stops it in
 * DeadChild and starts it again in GetUp. Dynamo refills energy independently of all this.
 */
#include "game/modes/race/racer.h"

#include "game/characters/role_attribute_player.h"
#include "game/characters/skin_data.h"
#include "game/foundation/util/sixtieths.h"
#include "game/modes/race/race_drills.h"
#include "game/run/game_util.h"
#include "game/weapons/hand.h"

// Whoever went through the gate sits at the wheel.
void RaceController::WhenCreated() {
    RGController::WhenCreated();
    if (const BattleData& run = BattleData::data(); run.playerIndex >= 0) WearSkin(anim, run.playerIndex, run.skinIndex);
}

void RaceController::SetUpChar() {
    BattleData& run = BattleData::data();
    run.InitWeapons(weapon);
    run.hp = run.energy = -1;  // full: what the run has stored is the hero's, not the racer's
    RGController::SetUpChar();
    StartUp();
}

void RaceController::StartUp() {
    if (const Ref<Camera> camera = Camera::Main(); camera && IsLocalPlayer()) {
        if (const Ref<CameraFollow> follow = camera->Get<CameraFollow>()) follow->smooth = .05f;
        GameUtil::EnlargeCameraSelection2(camera);
    }
    // The gun has to be in the hand by now, or the limit keeps its default of 20.
    if (const Ref<GunRace> gun = hand->GetInChildren<GunRace>()) maxIntertial = gun->maxSpeed;
    if (car) car->SetController(this);
}

void RaceController::SetVelocity() {
    // Awake and not pushed, the racer keeps the velocity that AddForce and SlowDown gave it.
    if (!awake || inertial_vel > 1) RGController::SetVelocity();
}

void RaceController::RoleMove(MovementInput m) {
    move_invers = false;  // no curse turns its wheel round
    RGController::RoleMove(m);
}

// Facing left mirrors the angle: 30 becomes 150, and -20 becomes 200.
float RaceController::Heading() { return facing() < 0 ? 180 - fixed_angle : fixed_angle; }

// Only the part of the speed that points the new way is kept, so sharp turns cost speed. With
// velocity (4, 0), aim (0, 1), angleForce 3 and force 1, the way is (.8, .6) and the speed 3.2 +
// .6 = 3.8.
void RaceController::AddForce(Vec2 dir, float force, float angleForce) {
    const Vec2 velocity = rigibody->Velocity(), aim = dir.Normalized(), way = (velocity + aim * angleForce).Normalized();
    rigibody->SetVelocity(way * (Dot(velocity, way) + Dot(aim * force, way)));
}

// Stops at 0, since a negative speed would send the racer backwards.
void RaceController::SlowDown(float slowdownSpeed) { SetSpeed(std::max(0.f, Speed() - Time::step * slowdownSpeed)); }

void RaceController::LateUpdateMaxSpeed() {
    if (Speed() <= speedLimit()) return;
    const float eased = Lerp(speedLimit(), Speed(), LeftAfterFrame(.03f));
    // Easing alone would only creep towards the limit, so the last hundredth is dropped.
    SetSpeed(eased - speedLimit() < .01f ? speedLimit() : eased);
}

void RaceController::SpeedUp(float speed, float duration) {
    SetSpeed(Speed() + speed);
    // Speeds add up, but the limit takes the largest boost: two pads of .4 give .8 more speed and
    // .4 more limit.
    speedUp = std::max(speedUp, speed);
    isSpeedUp = true;
    // The latest boost sets the end for all of them; an older call left pending would cut it
    // short.
    CancelCalls("SpeedUpEnd");
    TakeBackLater("SpeedUpEnd", duration);
}
void RaceController::SpeedUpEnd() {
    speedUp = 0;
    isSpeedUp = false;
}

void RaceController::RoleSkill() {
    if (!awake || !role_attribute->skill_ready()) return;
    role_attribute->this_skill_time = skill_time = skillInfo().maxTime;
    skillCasting = true;
    anim->SetBool("in_skill", true);
    RGWeapon::PlaySound(clip_skill);
    // RoleSkillEnd does nothing here, so the boost ends by its own timer: a limit of 15 is 25 for
    // 4 seconds.
    SpeedUp(10, 4);
}

void RaceController::DeadChild() {
    if (!car) return;
    car->StopEngine();
    car->object()->SetActive(false);
}

void RaceController::GetUp(bool uiReborn) {
    RGController::GetUp(uiReborn);
    if (!car) return;
    car->object()->SetActive(true);
    car->OnReborn();
}

// Gives its hero energy back drop by drop: a racer without any would stand on the track for ever.
class Dynamo : public Behaviour {
public:
    float interval = .2f;  // seconds for one

    // At .2 s a drop, going from 0 to the 10 that GunRace asks of a held key takes 2 seconds.
    void WhenStarted() override { CallEvery("Charge", interval, interval); }
    void Charge() {
        const Ref<RGController> hero = Get<RGController>();
        if (!hero->awake || hero->role_attribute->energy() >= hero->role_attribute->max_energy) return;
        ++hero->role_attribute->_energy;  // RestoreEnergy would show a number for every drop
        hero->UpdateStateBar();
    }
};

CLASS(RaceController, RGController) {
    FIELDS(maxIntertial, car);
    METHODS(SpeedUpEnd);
}
CLASS(Dynamo, Behaviour) {
    FIELDS(interval);
    METHODS(Charge);
}
