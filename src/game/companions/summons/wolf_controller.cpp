/*
 * Controls a wolf that follows its druid, closes in on enemies and slashes at short range. Scout
 * finds the target and RunReflection picks between returning, biting, approaching and standing
 * still, then books the next cycle. The attack animation calls OnAtk, which takes a slash from the
 * bullet factory.
 */
#include "game/companions/summons/wolf_controller.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/game_info.h"
#include "game/run/music_manager.h"

Ref<RGController> WolfController::Druid() const { return PartOf<RGController>(master_tf); }

void WolfController::WhenCreated() {
    RGPetController::WhenCreated();
    atk_point = Find("img/body");
}

void WolfController::WhenStarted() {
    if (const Template smoke = PrefabManager::GetPrefab(PrefabName::effect_smoke); smoke && showSmoke) Clone(smoke, Position());
    // The index is added to the shared seed, so wolves with different indexes draw from different
    // streams. It must come before Scout, which draws at once.
    rg_random.SetRandomSeed(index + RGGameInfo::Inst()->sample_random_seed);
    if (BattleData::data().HasBuff(emBuff::ExpertPet)) {
        damage += 3;
        role_attribute->max_hp += 10;
    }
    role_attribute->hp = role_attribute->max_hp;
    AddDelegate();
    if (awake) Scout();
}

void WolfController::EveryStep() {
    if (!awake) return;
    Walk();
    FollowMaster();
    // Healing stops while the druid is dead; a wolf without one goes on healing.
    if (const Ref<RGController> druid = Druid(); !druid || !druid->dead) ReplyingHP();
}

void WolfController::Scout() {
    LookForEnemies({.limited = false});
    FixedRotation();
    RunReflection();
}

void WolfController::RunReflection() {
    // Drawn before the branches, so each pass takes exactly one number whatever the wolf sees, and
    // the stream stays in step between players.
    const bool willing = rg_random.Range(0, 10) <= 7;
    if (!has_target())
        ReturnToMaster(willing);
    else if (Distance(target_obj->Position(), Position()) <= 2) {
        if (willing && can_atk) StartAttack();
    } else if (willing)
        GoTowards(target_obj->Position());
    else
        move_direction = {};
    CallLater("EndCycle", scout_rate);
}

void WolfController::OnAtk() {
    const Template kind = strengthen ? bullet2 : bullet1;
    const Ref<RGController> druid = Druid();
    // The druid's level is read at each bite, so a change counts from the next one.
    const int hurt = damage + (druid ? druid->additionLevel() : 0);
    // Half a unit ahead and half up: from (3, 1) and facing -1, the slash starts at (2.5, 1.5).
    const Vec2 jaws = Position() + Vec2{.5f * float(facing()), .5f};
    const Ref<Object> slash =
        BulletFactory::TakeBullet(BulletInfo().SetUp(kind, master_tf, 0, jaws, 0, camp()).SetBulletSize(swordScale),
                                  DamageInfo().SetUp(kind, hurt, strengthen ? 40 : 0, 3, camp()), true, Hits::TempObjects());
    slash->SetLocalScale({float(facing()), 1});
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

CLASS(WolfController, RGPetController) {
    FIELDS(strengthen, showSmoke, bullet1, bullet2, audio_clip, index, swordScale);
    METHODS(OnAtk);
    CLIP_EVENTS("OnAtk");
}
