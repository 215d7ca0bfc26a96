/*
 * A bomb's fuse and its destruction as a box both lead to ExplodeStart, which removes it and
 * leaves the blast behind. Records given through UpdateInfo travel on to a blast that can carry
 * them; otherwise only the source does. The arrow's blast takes its damage and source from the
 * arrow, and waits for a clip event.
 */
#include "game/bullets/bomb.h"

#include "game/bullets/hits.h"
#include "game/bullets/simple_bullets.h"
#include "game/effects/blasts/explode.h"

void BulletBoom::WhenStarted() {
    if (boom_at_start) StartBoom();
}

void BulletBoom::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    bulletInfo = std::move(bullet);
    damageInfo = hit;
    damage = hit.damage;
    SetSourceObject(bulletInfo.sourceObject);
    useCustomInfo = true;
}

void BulletBoom::StartBoom() {
    CallLater("ExplodeStart", boom_time);
    // A fuse of 3 seconds warns after 2.
    CallLater("SoonExplode", boom_time - 1);
}

void BulletBoom::SoonExplode() {
    if (anim) anim->SetTrigger("play");
}

void BulletBoom::ExplodeStart() {
    // A shot can come before the fuse ends, and the calls still waiting must not set it off again.
    CancelCalls();
    if (object()->Destroyed()) return;
    Destroy(object());
    if (!explode) return;
    const Ref<Object> blast = Clone(explode, Position(), {}, Hits::TempObjects());
    // The records need both a blast that can carry them and an earlier UpdateInfo.
    if (const Ref<DamageCarrier> carrier = blast->Get<DamageCarrier>(); carrier && useCustomInfo)
        carrier->UpdateInfo(bulletInfo, damageInfo);
    else
        Hits::Credit(blast, the_source_object);
}

// An arrow that blows up a moment after it has stuck: the clip behind its trigger "start" calls Explode.
class BulletExplodeArrow : public Bullet01 {
public:
    Template explode_gameObject;

    void OnTaken() override {
        Bullet01::OnTaken();
        Get<Animator>()->SetTrigger("init");
    }
    void TouchBody() {
        // Its fuse burns down, however long it has flown.
        StopDestroy();
        Get<Animator>()->SetTrigger("start");
    }
    void Explode() {
        if (const Ref<Object> blast = Hits::Spark(explode_gameObject, Position())) {
            if (const Ref<::Explode> own = blast->Get<::Explode>()) own->damage = damage;
            Hits::Credit(blast, source_objcet);
        }
        Destroy(object());
    }
};

CLASS(BulletBoom, RGBox) {
    FIELDS(damage, boom_time, boom_at_start);
    METHODS(StartBoom, SoonExplode, ExplodeStart);
}
CLASS(BulletExplodeArrow, Bullet01) {
    FIELDS(explode_gameObject);
    METHODS(TouchBody, Explode);
    CLIP_EVENTS("Explode");
}
