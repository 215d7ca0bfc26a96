/*
 * Keeps a held beam in step with its holder. The first beam runs everything: each frame it finds
 * its wall, stretches its picture and passes the work on to a reflection, which does the same for
 * the next, so the chain hangs together through _next_laset. Rounds of hits go down the same
 * chain, on one timer that the first beam renews. UpdateInfo has to come before the rest, since
 * nothing moves or hits until setup is true. EndLaser starts the fading, and the clip's Faded
 * event then sends the whole chain back to the pool.
 */
#include "game/effects/beams/laser.h"

#include "engine/physics/on_the_way.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/beams/wall_ray.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/objects/box.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

static constexpr float reach = 50;  // units

void HumIfHeard(const Ref<Object>& source, bool wanted) {
    if (const Ref<SoundSource> hum = source->GetInParents<SoundSource>(true))
        hum->SetEnabled(wanted && RGMusicManager::GetInstance()->open_effect);
}

void RGLaser::WhenCreated() {
    anim = Get<Animator>();
    bullet = Find("img/bullet");
    start = Find("head");
    end = Find("end");
    if (!need_start_end_scale) return;
    start_img = Find("head/img");
    end_img = Find("end/img");
}

void RGLaser::UpdateInfo(BulletInfo beam, DamageInfo hit) {
    // The beam record is moved away here, so the lines below read the members instead of the
    // parameters.
    DamageCarrier::UpdateInfo(std::move(beam), hit);
    setup = true;
    rate = damageInfo.damageInterval;
    damage = damageInfo.damage;
    repel = float(damageInfo.repel);
    weapon = bulletInfo.sourceWeapon;
}

void RGLaser::OnTaken() {
    shoot_time = 0;
    // A beam from the pool must not inherit a round of hits that was planned in its last use.
    CancelCalls("ShowCollider");
    HumIfHeard(object(), !isReflect);
    // A reflection stays hidden until the beam before it has met a wall and is live. It plans no
    // rounds of its own, because ShowCollider reaches it through the chain.
    if (isReflect)
        object()->SetActive(false);
    else
        CallLater("ShowCollider", .4f);
}

// Its shape.

void RGLaser::EveryFrame() {
    // Reflections are updated by the beam before them, after it has placed them. Updating them
    // here too would move them twice a frame.
    if (!isReflect) DoUpdate();
}

void RGLaser::DoUpdate() {
    if (!setup) return;
    if (anim->GetBool("atk") && shoot_time < shoot_max_time) {
        shoot_time += Time::Delta() * holdSpeed;
        // While the charge still grows it is handed down, so that a reflection doesn't count from
        // its own later start.
        if (_next_laset) _next_laset->shoot_time = shoot_time;
    }
    if (!isReflect)
        start->SetActive(true);
    else if ((_next_laset && _next_laset->start->ActiveSelf()) || bulletInfo.reflectCount == 0)
        start->SetActive(false);

    const Vec2 way = object()->Right(), from = isReflect ? Position() : LeaveMuzzle(Position(), way, bulletInfo.sourceObject);
    // The ray starts at from, but the length counts from the muzzle. If the muzzle is .5 ahead of
    // from and the wall 3 away, 2.5 remain; with the wall at .3 the length is -.2, which Stretch
    // turns into an empty picture.
    const Hit wall = CastBeam(from, way, reach, stops_shots, isReflect);
    // It hangs on the muzzle, which may be beyond that wall.
    Stretch(wall ? wall.distance - Dot(Position() - from, way) : reach, bool(wall));
    if (!wall) {
        // It is hidden and kept, so the same reflection serves again as soon as the beam meets a
        // wall.
        if (_next_laset) _next_laset->object()->SetActive(false);
        return;
    }
    if (_next_laset && object()->Active() && Live()) _next_laset->object()->SetActive(true);
    // Each reflection has one bounce less, which ends the recursion: a count of 2 gives three
    // beams in all.
    if (bulletInfo.reflectCount < 1) return;
    const Ref<RGLaser> next = next_laser();
    next->SetPosition(wall.point);
    next->object()->SetAngle(ReflectBeam(wall, way, stops_shots).Angle());
    // This comes after the new place and angle, because the reflection casts its own ray from them
    // in the same frame.
    next->DoUpdate();
}

void RGLaser::Stretch(float length, bool at_wall) {
    // Whoever holds it is seen on his way, and it with him. The wall stands still.
    if (at_wall) length += Dot(Position() - OnTheWay::Seen(object()), object()->Right());
    const float width = scale_factor * (BattleData::data().HasBuff(emBuff::MasterLaser) ? 3.f : 1.f);
    // At a wall the picture runs .2 further, into it. A negative length becomes 0, and
    // ShowCollider then hits nobody.
    bullet->SetLocalScale({std::max(0.f, at_wall ? length + .2f : length), width});
    end->SetPosition(Position() + object()->Right() * length);
    if (!start_img || !end_img) return;
    start_img->SetLocalScale({1, width});
    end_img->SetLocalScale({1, width});
}

// Makes the reflection at the first wall and returns the same one afterwards. isReflect must be
// set before OnTaken, which would otherwise start the hum and a second timer.
Ref<RGLaser> RGLaser::next_laser() {
    if (_next_laset) return _next_laset;
    const Ref<Object> made = PrefabPool::Inst()->Take(object(), false);
    made->SetActive(true);
    _next_laset = made->Get<RGLaser>();
    _next_laset->isReflect = true;
    // Half the damage is rounded up, so a chain from 5 goes 3, 2, 1 and doesn't fall to 0.
    _next_laset->UpdateInfo(BulletInfo(bulletInfo).SetReflectCount(bulletInfo.reflectCount - 1),
                            DamageInfo(damageInfo).SetDamage((damage + 1) / 2));
    made->SetParent(object());
    made->SetLocalScale(1);
    _next_laset->OnTaken();
    return _next_laset;
}

// Its hits.

void RGLaser::ShowCollider() {
    if (isReflect ? !object()->Active() || !Live() : !setup) return;
    const Vec2 size = bullet->LocalScale(), way = object()->Right();
    const LayerMask prey = IsPlayerBullet() ? MaskOf(layer_body_e) : MaskOf(layer_body_p, layer_body_pet);
    // The box is centred halfway along the beam: one of length 10 is tested around the point 5
    // units out.
    const int count = Physics::OverlapBoxAll(Position() + way * (size.x / 2), size, way.Angle(), hit_list, prey | MaskOf(layer_obstacle));
    for (int i = 0; i < count && size.x > 0; ++i)
        if (hit_list[i]) Burn(hit_list[i]);
    // One payment covers the round, however many reflections take part in it.
    if (needComsume() && weapon) {
        weapon->MakeConsume();
        weapon->AfterAttackEvent();
    }
    if (_next_laset) _next_laset->ShowCollider();
    // Paying for it may have ended it.
    if (!isReflect && setup && anim->GetBool("atk")) CallLater("ShowCollider", rate / speedFactor);
}

void RGLaser::Burn(const Ref<Collider>& other) {
    const Ref<Object> source = bulletInfo.sourceObject;
    const Vec2 middle = other->Position() + Vec2{0, .5f};
    if (const Ref<RGBox> box = other->Get<RGBox>()) {
        if (box->Hit(damage, source, camp)) Hits::Spark(hit_object, middle);
    } else if (IsPlayerBullet()) {
        const Ref<RGEController> enemy = other->Get<RGEController>();
        if (!enemy || enemy->invincible_mode) return;
        // The charge adds up to half the damage: 10 points after 1 of 2 seconds give 10 * 1.25,
        // cut to 12, and 15 when full. A shoot_max_time of 0 counts as full, which also avoids the
        // division.
        const float charge = shoot_max_time > 0 ? shoot_time / shoot_max_time : 1;
        enemy->GetForce(direction, repel * float(damage));
        enemy->GetHurt(int((charge * .5f + 1) * float(damage)), source);
        Hits::Spark(hit_object, middle);
        // It follows GetHurt, so that RGLaserBuff can leave out an enemy whom this very hit has
        // killed.
        OnHit(enemy);
    } else if (const Ref<RGController> hero = other->Get<RGController>(); hero && other->Tag() == "Body_P")
        hero->GetHurt(damage, source);
}

// Its end.

void RGLaser::EndLaser() {
    // A second call ends here, so the animation isn't told twice. The objects stay out until the
    // clip reports Faded.
    if (!anim->GetBool("atk")) return;
    anim->SetBool("atk", false);
    if (_next_laset) _next_laset->EndLaser();
}

void RGLaser::Faded() {
    if (!isReflect) DestoryLaser();
}

void RGLaser::DestoryLaser() {
    // A weapon tells every beam below its muzzle, also the reflections that have just gone with the first.
    if (!setup) return;
    CancelCalls("ShowCollider");
    // The reflections are children of this object, so they go back first. Forgetting them
    // afterwards keeps the next use from steering a beam that the pool may have given to somebody
    // else.
    if (_next_laset) _next_laset->DestoryLaser();
    _next_laset = nullptr;
    setup = false;
    PrefabPool::Inst()->Store(object());
}

// A beam that may leave a buff on whom it hits.
class RGLaserBuff : public RGLaser {
public:
    Template buff;
    int buff_probability = 0;  // percent

    void OnHit(Ref<RGEController> enemy) override {
        if (buff && Random::Range(0, 100) < buff_probability && !enemy->dead)
            AttachBuff(buff, enemy->object(), true, bulletInfo.sourceObject);
    }
};

CLASS(RGLaser, DamageCarrier) {
    FIELDS(hit_object, shoot_max_time, need_start_end_scale, speedFactor, holdSpeed);
    METHODS(ShowCollider, EndLaser, DestoryLaser, Faded);
    PATHS("img/bullet", "head", "end");
    CLIP_EVENTS("Faded");
}
CLASS(RGLaserBuff, RGLaser) { FIELDS(buff, buff_probability); }
