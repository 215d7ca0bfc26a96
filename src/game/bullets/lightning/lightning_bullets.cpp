// Bullets that strike with lightning rather than by touch.
#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/bullets/lightning/chain_lightning.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/beams/thunder.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/hud/labels.h"
#include "game/run/camera_shaker.h"

// A part of a bullet: all along its way, arcs strike the enemies near it.
class BulletAddArchLightning : public Behaviour, public IPrefabPoolObject {
public:
    int max_count = 0;          // arcs at a time
    float time_interval = .2f;  // seconds
    float max_range = 0;
    Sound audio_clip;
    Template thunder_object;

    void WhenStarted() override { OnTaken(); }
    void OnTaken() override {
        if (!arcing) arcing = StartRoutine(Arcing());
    }

private:
    Routine Arcing();
    std::vector<Ref<Object>> Targets() const;

    RoutineHandle arcing;
};

// Those who are hidden use up their arc all the same.
std::vector<Ref<Object>> BulletAddArchLightning::Targets() const {
    if (max_count <= 0) return {};
    return NearestInSight(Position(), {.radius = max_range, .walls = stops_lightning, .considered = max_count}, max_count);
}

Routine BulletAddArchLightning::Arcing() {
    for (const Ref<RGBullet> bullet = Get<RGBullet>(); bullet;) {
        const int damage = bullet->damage + (BattleData::data().HasBuff(emBuff::MasterLaser) ? 2 : 0);
        const std::vector<Ref<Object>> targets = Targets();
        if (!targets.empty()) Hits::Play(audio_clip);
        for (const Ref<Object>& target : targets) {
            const Ref<RGEController> enemy = PartOf<RGEController>(target);
            if (!enemy) continue;
            enemy->GetForce((target->Position() - Position()).Normalized(), std::min(float(damage * bullet->repel), Hits::most_push));
            enemy->GetHurt(damage, bullet->source_objcet);
            Thunder::Strike(thunder_object, object(), target, time_interval);
        }
        co_await Seconds{time_interval};
    }
}

// Never flies: it calls a chain lightning down on the nearest enemy in sight, and is gone.
class BulletMageThunder : public RGBullet {
public:
    Template thunderPrefab;
    Ref<TextTalkWrapper> textTalkWrapper;  // says that nobody is there
    Ref<CameraShakerWrapper> cameraShaker;
    float thunderRadius = 14;
    bool isIntensive = false;

    void WhenStarted() override { OnTaken(); }
    void WhenDisabled() override { called = false; }
    void OnTaken() override {
        RGBullet::OnTaken();
        if (!std::exchange(called, true)) CreateThunder();
        DestroySelf(0);
    }
    void CreateThunder();
    void InstantiateThunder(Ref<Object> target);

private:
    bool called = false;  // a new one is taken, and then started
};

void BulletMageThunder::CreateThunder() {
    // The call is as high as eyes are already.
    if (const Ref<Object> target = NearestInSight(Position() - eye_height, {.radius = thunderRadius, .considered = 32})) {
        if (cameraShaker) cameraShaker->CameraShake(3);
        InstantiateThunder(target);
    } else if (textTalkWrapper)
        textTalkWrapper->ShowTextTalk("...");
}

void BulletMageThunder::InstantiateThunder(Ref<Object> target) {
    const Ref<BulletThunder> lightning = Clone(thunderPrefab, target->Position(), {}, Hits::TempObjects())->Get<BulletThunder>();
    lightning->source_object = source_objcet;
    lightning->StartThunder(isIntensive, target, damage);
}

CLASS(BulletAddArchLightning, Behaviour) { FIELDS(max_count, time_interval, max_range, audio_clip, thunder_object); }
CLASS(BulletMageThunder, RGBullet) { FIELDS(thunderPrefab, textTalkWrapper, cameraShaker, thunderRadius, isIntensive); }
