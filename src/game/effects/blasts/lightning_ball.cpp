/*
 * Lets a weapon leave balls of lightning that then strike on their own. HarmmerLightning listens
 * to its weapon's afterBulletCreate, clones the second bullet, gives it source and damage, and
 * sets its numbers with Init. The ball strikes once when it starts and then after each interval,
 * until the Destroy ordered in Init takes it away.
 */
#include "game/effects/blasts/lightning_ball.h"

#include "game/bullets/hits.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/beams/thunder.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

// Sets the clock to now, so the first strike from EveryFrame waits a full interval; the one at the
// very beginning comes from WhenStarted.
void HarmmerLightningArc::Init(float life, float interval, int count, float distance) {
    lifeTime = life;
    triggerInterval = interval;
    triggerCount = count;
    triggerDistance = distance;
    startTime = Time::Now();
    Destroy(object(), lifeTime);
}

// The clock restarts at the frame that strikes, so lateness adds up: with an interval of .5, a
// strike at .52 puts the next one after 1.02.
void HarmmerLightningArc::EveryFrame() {
    if (Time::Now() - startTime <= triggerInterval) return;
    startTime = Time::Now();
    TriggerEnemy();
}

void HarmmerLightningArc::TriggerEnemy() {
    const Lookout lookout{.radius = triggerDistance, .walls = stops_lightning, .considered = triggerCount};
    const std::vector<Ref<Object>> seen = NearestInSight(Position(), lookout, triggerCount);
    // One sound for the whole volley, and none if nobody is in sight.
    if (!seen.empty()) RGMusicManager::GetInstance()->PlayEffect(triggerAudioClip);
    for (const Ref<Object>& target : seen) {
        const Ref<RGEController> enemy = target->Get<RGEController>();
        if (!enemy) continue;
        // The push points from the ball to the enemy, so it drives him away.
        enemy->GetForce(enemy->Position() - Position(), float(damageInfo.repel));
        enemy->GetHurt(damageInfo.damage, bulletInfo.sourceObject);
        Thunder::Strike(thunderObject, object(), target, thunderTime);
    }
}

// On a weapon: each of its attacks leaves a ball at its muzzle. The ball is the weapon's second bullet.
class HarmmerLightning : public Behaviour {
public:
    float triggerInterval = 0, lifeTime = 0;  // seconds
    float triggerDistance = 0;                // units
    int triggerCount = 0;
    emBuff extraCountBuff = emBuff::None;  // the talent that adds extraCount to that
    int extraCount = 0;
    Ref<RGWeapon> weapon;

    void WhenStarted() override {
        weapon = Get<RGWeapon>();
        weapon->afterBulletCreate.Add(this, &HarmmerLightning::AfterBulletCreate);
    }
    void AfterBulletCreate();
};

void HarmmerLightning::AfterBulletCreate() {
    if (!weapon->controller) return;
    if (!weapon->Affordable()) return weapon->EnergyWarn();
    // This is the second entry, so the list needs two; AT_LEAST below demands that of the content.
    const BulletInfoInspector& kind = weapon->bulletsInfo.at(1);
    const Ref<Object> made = Clone(kind.bulletProto, weapon->gun_point->Position(), {}, Hits::TempObjects());
    const Ref<HarmmerLightningArc> ball = made->Get<HarmmerLightningArc>();
    ball->UpdateInfo(kind.GetBulletInfo().SetSourceObject(weapon->controller->object()).SetSourceWeapon(weapon),
                     weapon->DecorateAdditionLevel(kind.GetDamageInfo()));
    // With a triggerCount of 3 and an extraCount of 2, the ball strikes up to 5 with the talent
    // and 3 without it.
    ball->Init(lifeTime, triggerInterval, triggerCount + (BattleData::data().HasBuff(extraCountBuff) ? extraCount : 0), triggerDistance);
    weapon->BulletCreateEvent(made);
}

CLASS(HarmmerLightningArc, DamageCarrier) { FIELDS(thunderObject, triggerAudioClip, thunderTime); }
CLASS(HarmmerLightning, Behaviour) {
    FIELDS(triggerInterval, lifeTime, triggerDistance, triggerCount, extraCountBuff, extraCount);
    AT_LEAST(bulletsInfo, 2);
}
