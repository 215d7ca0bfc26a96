// The bullets of the heroes' own weapons.
#include "game/bullets/flight/mage_bolt.h"
#include "game/bullets/hits.h"
#include "game/bullets/simple_bullets.h"
#include "game/characters/heroes/druid.h"
#include "game/companions/summons/wolf_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/util/anime_util.h"

// The elf's arrow: its particles wait until it has its records.
class BulletInitElf : public SpinningBullet {
public:
    Ref<Particles> particle;

    void WhenCreated() override {
        particle = Get<Particles>();
        if (particle) particle->Stop();
    }
    void UpdateInfo(BulletInfo bullet, DamageInfo hit) override {
        RGBullet::UpdateInfo(std::move(bullet), hit);
        if (particle) particle->Play();
    }
};

void BulletInitMage::OnTaken() {
    // While it glides into place it must neither show fully nor take off; Gliding does both itself
    // at its end.
    if (gliding) return;
    AlphaSetting(1);
    Bullet02::OnTaken();
}

void BulletInitMage::InitAnime(Vec2 target_position, Ref<Object> controller_transform, float anime_time) {
    // Ends an earlier glide and other running routines first, so that nothing else moves the bolt
    // while it appears.
    StopRoutines();
    tracking = false;
    rigid2d->SetVelocity({});
    AlphaSetting(0);
    // Remembers where it stands relative to the hand, so that it keeps to a hand that moves during
    // the glide.
    leaves = controller_transform ? Position() - controller_transform->Position() : Vec2();
    gliding = StartRoutine(Gliding(target_position, controller_transform, anime_time));
}

Routine BulletInitMage::Gliding(Vec2 target_position, Ref<Object> hand, float seconds) {
    const EasingFunction::Function fade = EasingFunction::GetEasingFunction(alpha_ease);
    const EasingFunction::Function glide = EasingFunction::GetEasingFunction(position_ease);
    // Capturing by reference works because the coroutine keeps its parameters and locals while it
    // awaits the animation.
    const std::function<void(float)> show = [&](float share) {
        AlphaSetting(fade(0, 1, Clamp01(share)));
        PositionSetting(target_position, hand, glide(0, 1, Clamp01(share)));
    };
    co_await AnimeUtil::Animation(seconds, show);
    AlphaSetting(1);
    // Calls the base directly, since its own OnTaken turns back while a glide is under way.
    Bullet02::OnTaken();
}

void BulletInitMage::AlphaSetting(float percentage) {
    // Scales each sprite's own full visibility: half of .8 is .4. Sprites without a matching
    // maximum are left alone.
    for (std::size_t i = 0; i < std::min(sprite_renderers.size(), max_alphas.size()); ++i)
        sprite_renderers[i]->SetAlpha(max_alphas[i] * percentage);
}

void BulletInitMage::PositionSetting(Vec2 target_position, Ref<Object> controller_transform, float percentage) {
    // The target is an offset, not a place. With the hand now at (5, 0), a start offset of (1, 0)
    // and a target of (0, 2), halfway puts the bolt at (6, 1).
    if (controller_transform) SetPosition(controller_transform->Position() + leaves + target_position * percentage);
}

// The druid's arrow: while his wolves are out, one of them bites whom it sticks in.
class BulletMasterDruid : public Bullet01 {
public:
    float atk_interval = .2f;  // seconds until the bite
    int fx_atk = 2;
    Sound fx_clip;

    void StopBullet() override {
        Bullet01::StopBullet();
        CallLater("AtkFx", atk_interval);
    }
    void AtkFx();
};

void BulletMasterDruid::AtkFx() {
    const Ref<C12Controller> druid = source_objcet ? source_objcet->Get<C12Controller>() : nullptr;
    // The victim is sought among the arrow's parents, so only an arrow attached to an enemy bites.
    // Any other leaves here and isn't destroyed by this method.
    const Ref<RGEController> enemy = GetInParents<RGEController>();
    if (!druid || !druid->skillCasting || !enemy || enemy->dead) return;
    // The slash only adds the picture; push and damage below come without it too.
    if (const Template slash = druid->skill_obj1->Get<WolfController>()->bullet1) {
        const Ref<Object> bite = Clone(slash, enemy->Position(), (enemy->Position() - druid->Position()).Angle(), enemy->object());
        // It is only seen: unarmed, it would be on the enemies' side.
        for (const Ref<Collider>& edge : bite->GetAllInChildren<Collider>()) Destroy(edge);
    }
    // One roll decides push, damage and the critical message together, so they can't disagree.
    const bool critic = Hits::RollCritical(critical);
    // A critical bite doubles the push up to the cap, while the damage takes the battle's own
    // rate: a push of 3 with a bite of 2 gives 6, or 12 if critical, before the cap.
    enemy->GetForce(rigid2d ? rigid2d->Velocity() : Vec2(), std::min(float(repel * fx_atk * (critic ? 2 : 1)), Hits::most_push));
    enemy->GetHurt(critic ? int(float(fx_atk) * BattleData::data().criticRate) : fx_atk, source_objcet);
    if (critic) Hits::SayCritical(Position() - Vec2{0, .5f});
    Hits::Play(fx_clip);
    Destroy(object());
}

CLASS(BulletInitElf, RGBullet) {}
CLASS(BulletInitMage, Bullet02) { FIELDS(sprite_renderers, max_alphas, alpha_ease, position_ease); }
CLASS(BulletMasterDruid, Bullet01) {
    FIELDS(atk_interval, fx_atk, fx_clip);
    METHODS(AtkFx);
}
