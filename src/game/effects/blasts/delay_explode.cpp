/*
 * Burns a fuse and then lets go a blast or bullet. OnTaken lights it and books ExplodeStart, which
 * tells the listeners, makes the blast and stops the particles. Whether UpdateInfo has run decides
 * how the blast is made: from the factory with copies of the records, or as a clone that is given
 * its damage and source by hand. DelayCreateEffector instead drops clones along a bullet's way and
 * hands them that bullet's records.
 */
#include "game/effects/blasts/delay_explode.h"

#include "engine/content/checks.h"
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/blasts/explode.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/music_manager.h"

void DelayExplode::UpdateInfo(BulletInfo shot, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(shot), hit);
    source = bulletInfo.sourceObject;
    useCustomData = true;
}

void DelayExplode::OnTaken() {
    RGMusicManager::GetInstance()->PlayEffect(audio_clip);
    CallLater("ExplodeStart", boom_time);
    // Counted from OnTaken, not from the blast: with a boom_time of 1 the object stays for 3 more
    // seconds.
    Destroy(object(), life_time);
    onExplodeStart.Clear();
}

void DelayExplode::ExplodeStart() {
    onExplodeStart();
    const Ref<Object> blast = useCustomData ? ReleaseWithRecords() : ReleasePlainly();
    // An ExplodeEnergy that spares heroes also multiplies its scale by scaleFactor under
    // MasterLaser when it starts, so by default it ends at 1.3 * 2 = 2.6 times its size, against
    // 1.8 without the buff.
    if (blast && blast->Get<ExplodeEnergy>())
        blast->SetLocalScale(blast->LocalScale() * (BattleData::data().HasBuff(emBuff::MasterLaser) ? 1.3f : 1.8f));
    RGMusicManager::GetInstance()->PlayEffect(delay_clip);
    if (const Ref<Particles> fuse = GetInChildren<Particles>()) fuse->Stop();
}

Ref<Object> DelayExplode::ReleaseWithRecords() {
    // Copies are changed here, so the fuse's own records keep the bullet they came with.
    return BulletFactory::TakeBullet(BulletInfo(bulletInfo).SetBullet(bullet).SetPosition(Position()),
                                     DamageInfo(damageInfo).SetBullet(bullet));
}

Ref<Object> DelayExplode::ReleasePlainly() {
    const Ref<Object> made = Clone(bullet, Position());
    if (!made) return made;
    // Something that is neither of these two keeps the damage of its template.
    if (const Ref<Explode> blast = made->Get<Explode>())
        blast->damage = damage;
    else if (const Ref<ExplodeEnergy> energy = made->Get<ExplodeEnergy>())
        energy->damage = damage;
    Hits::Credit(made, source);
    return made;
}

// Makes a bullet drop something again and again on its way, mostly blasts.
class DelayCreateEffector : public RGBulletEffectTrigger {
public:
    Template target;
    float delayTime = 0;  // seconds between two of them
    // So low that the first frame already drops one.
    double triggerTime = std::numeric_limits<float>::lowest();

    void EveryFrame() override;
};

void DelayCreateEffector::EveryFrame() {
    // Drops that a long frame missed are not made up for: with a delayTime of .1 a frame of .35
    // seconds still drops one.
    if (Time::Now() - triggerTime <= delayTime) return;
    triggerTime = Time::Now();
    const Ref<Object> dropped = Clone(target, Position(), {}, Hits::TempObjects());
    // The target template needs both an OffensiveInterface and a DamageCarrier.
    dropped->Get<OffensiveInterface>()->SetSourceObject(bullet()->GetSourceObject());
    dropped->Get<DamageCarrier>()->UpdateInfo(bullet()->bulletInfo, bullet()->damageInfo);
}

static const bool checked = AddContentCheck("fuses", [](ContentReport& report) {
    for (const std::string& name : Content::Templates())
        for (const Ref<DelayExplode>& bomb : Content::FindTemplate(name)->GetAllInChildren<DelayExplode>(true))
            if (bomb->boom_time >= DelayExplode::life_time)
                report.Wrong(name, "\"" + name + "\" is gone after 4 seconds, before its boom_time is over.");
});

CLASS(DelayExplode, DamageCarrier) {
    FIELDS(bullet, boom_time, audio_clip, delay_clip, damage);
    METHODS(ExplodeStart, OnTaken);
}
CLASS(DelayCreateEffector, RGBulletEffectTrigger) { FIELDS(target, delayTime); }
