/*
 * Holds three things that act once a time has passed: a mark that fires a fan, a glider that
 * reports a place on arrival, and a bullet that bursts into smaller ones. The two that shoot
 * describe one child shot and fire it repeatedly at different angles. Their timers start when the
 * source is told or the bullet is taken, so nothing happens before that.
 */
#include "game/bullets/flight/delayed_bullets.h"

#include "game/bullets/child_shot.h"
#include "game/bullets/hits.h"
#include "game/bullets/simple_bullets.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_laser.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sixtieths.h"
#include "game/weapons/volleys.h"

void RGBDelayCreate::SetSourceObject(Ref<Object> value) {
    source_object = value;
    // Side and numbers are read only in Attack, so they can still be set after this call, until
    // the delay is over.
    CallLater("Attack", delay_time);
}

void RGBDelayCreate::Attack() {
    Hits::Play(audip_clip);
    const ChildShot shot{.kind = bullet,
                         .source = source_object,
                         .camp = camp,
                         .from = Position(),
                         .speed = speed,
                         .damage = atk,
                         .critical = critical,
                         .repel = 3,
                         .sent_back = camp != 0};
    // The first shot follows the mark's facing and the rest open to one side: three shots at 15
    // degrees fly at 0, 15 and 30.
    for (int i = 0; bullet && i < count; ++i) {
        const Ref<Object> made = shot.Fire(object()->Angle() + float(i * angle));
        if (const Ref<RGERotationLaser> beam = made->Get<RGERotationLaser>())
            beam->UpdateAttribute(source_object, atk, .05f, repl, float(len));
        if (const Ref<RGBullet> flying = made->Get<RGBullet>()) flying->SetAwakeTrue();
    }
    DestroySelf(destory_time);
}

Routine RGBMoveToSpawn::Gliding() {
    constexpr float step = .016f;
    // Without speed there is no gliding time, so the end comes at once and nothing is divided by
    // zero.
    const float way_time = move_speed > 0 ? Distance(Position(), target_pos) / move_speed : 0;
    // Counts steps, not the clock: a way of 8 at speed 4 takes 2 counted seconds, about 125 steps
    // of .064 units.
    for (float elapsed = 0; elapsed < way_time; elapsed += step) {
        object()->Translate((target_pos - Position()).Normalized() * (move_speed * step));
        co_await Seconds{sixtieth};
    }
    EndMoveToTarget();
}

void RGBMoveToSpawn::EndMoveToTarget() {
    Log("EndMoveToTarget");
    Destroy(object());
    if (end_move_func) end_move_func(spawn_pos);
}

// Flies for a while, and then bursts into a fan. One that spins turns the fan, not its way.
class RGBDelayDivision : public SpinningBullet {
public:
    float delay_time = 1;  // seconds
    Sound c_audio_clip;
    int c_count = 1;
    int c_angle = 15;  // degrees between neighbours
    int c_atk = 2;
    int c_critical = 0;
    Template c_bullet;
    float c_bullet_speed = 6;

    void WhenStarted() override {
        // Added once per object, not in OnTaken, where a pooled bullet would gain two more at each
        // reuse. It must precede the OnTaken below, which fits the angle to the count.
        if (BattleData::data().HasBuff(emBuff::MasterShotgun)) c_count += 2;
        SetUpTrail(object());
        if (awake) OnTaken();
    }
    void OnTaken() override {
        RGBullet::OnTaken();
        AdjustAngle();
        // WhenStarted and the pool may both lead here; only one burst may be pending.
        StopRoutine("Division");
        StartRoutine(Division(delay_time));
    }
    void StopBullet() override {
        RGBullet::StopBullet();
        // A bullet that is stopped before its time doesn't burst.
        StopRoutine("Division");
    }
    void AdjustAngle() {
        // Keeps the fan within one full turn: 30 shots at 15 degrees would need 450, so the angle
        // drops to 12. A count of zero never gets as far as the division.
        if (c_count * c_angle > 360) c_angle = 360 / c_count;
    }

private:
    Routine Division(float delay);
};

Routine RGBDelayDivision::Division(float delay) {
    co_await Seconds{delay};
    Hits::Play(c_audio_clip);
    // Made at the burst, so a parry during the flight still decides side and look. The halved push
    // drops fractions: 3 becomes 1.
    const ChildShot child = ChildShot::Of(*this, {.kind = c_bullet,
                                                  .from = Position(),
                                                  .speed = c_bullet_speed,
                                                  .damage = c_atk,
                                                  .critical = c_critical,
                                                  .repel = repel / 2,
                                                  .through = damageInfo.throughCount > 0});
    for (int i = 0; i < c_count; ++i) child.Fire(object()->Angle() + FanAngle(i, c_count, float(c_angle)));
    co_await NextFrame{};
    PrefabPool::Inst()->Store(object());
}

CLASS(RGBDelayCreate, Behaviour) {
    FIELDS(audip_clip, atk, speed, critical, len, count, angle, repl, delay_time, destory_time, bullet, parent_root);
    METHODS(Attack);
}
CLASS(RGBMoveToSpawn, Behaviour) { FIELDS(target_pos, spawn_pos, move_speed); }
CLASS(RGBDelayDivision, RGBullet) { FIELDS(delay_time, c_audio_clip, c_count, c_angle, c_atk, c_critical, c_bullet, c_bullet_speed); }
