#include "game/enemies/enemy_controller.h"
#include "game/objects/coin.h"

// A vein of ore that is broken for what is in it. It fights nobody, and no maker hears of its end.
class EnemyAI05 : public RGEController {
public:
    Template mineral_obj;  // a coin or an orb
    Sprite sprite_dead;
    int mineral_count = 5;
    int intensive_rate = 15;  // percent: it is a larger and far richer one

    void SetUpAttribution() override;
    void EveryStep() override {}
    void Dizzy(float, bool) override {}
    void Dead(Ref<Object> source_object, bool sync) override;
};

void EnemyAI05::SetUpAttribution() {
    RGEController::SetUpAttribution();
    StopRoutine("SendingPosition");
    if (rg_random.Range(0, 100) < intensive_rate && !HasTag(emEnemyTag::Copy)) {
        mineral_count = mineral_obj->name == "energy" ? 25 : 50;
        const Ref<Object> picture = Find("img");
        picture->SetLocalScale(picture->LocalScale() * 1.5f);
        role_attribute->max_hp = int(float(role_attribute->max_hp) * 1.5f);
    }
    role_attribute->hp = role_attribute->max_hp;
}

// Every peer breaks its own, and scatters what is in it in its own way.
void EnemyAI05::Dead(Ref<Object>, bool) {
    if (dead) return;
    SetHittable(false);
    Find("collider")->SetActive(false);
    body_render->sprite = sprite_dead;
    dead = true;
    BuffDestroy();
    for (int i = 0; i < mineral_count; ++i) {
        const float x = Random::Range(-1.f, 1.f), y = Random::Range(-1.f, 1.f);
        const int speed = Random::Range(5, 15);
        Clone(mineral_obj, Position())->Get<RGCoin>()->GetForce(x, y, float(speed));
    }
    OnDeadBeforeMakerTrigger();
    if (!temp_enemy) CountKill();
    OnDeadEvent();
    PlaySound(clip_dead);
}

CLASS(EnemyAI05, RGEController) {
    FIELDS(mineral_obj, sprite_dead, mineral_count, intensive_rate);
    PATHS("img/body", "collider");
}
