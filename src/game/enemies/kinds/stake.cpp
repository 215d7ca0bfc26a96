#include "game/enemies/enemy_controller.h"
#include "game/foundation/util/events.h"

// A stake to try weapons on: it shows what each hit would have done, recoils, and stays as it is.
class EnemyAIStake : public RGEController {
public:
    void SetUpAttribution() override;
    void EveryStep() override {}
    void GetHurt(int damage, Ref<Object> source_object) override;
    void SyncGetHurt(int damage) override;
    void Dead(Ref<Object>, bool) override {}
    void Dizzy(float, bool) override {}
};

void EnemyAIStake::SetUpAttribution() {
    RGEController::SetUpAttribution();
    StopRoutine("SendingPosition");
}

void EnemyAIStake::GetHurt(int damage, Ref<Object> source_object) {
    if (!awake || !HitCountsHere(source_object)) return;
    if (!dizzy) anim->SetTrigger("hit");
    GetHurtEvent(source_object);
    const int shown = OnEnemyDamageProcess(AfterDefence(damage), true);
    role_attribute->hp = role_attribute->max_hp;
    Flash();
    ShowDamage(shown, Name());
    EndFlashSoon();
    SendHurt(shown);
    if (source_object)
        body_render->flip_x = source_object->Position().x >= Position().x;
    else
        Log("source_object is null");  // no fault: blasts and chains of lightning come from nobody
    if (Random::Range(0, 10) <= 2) SimpleEventManager::Raise(StakeHurtEvent());
}

void EnemyAIStake::SyncGetHurt(int damage) {
    RGEController::SyncGetHurt(damage);
    role_attribute->hp = role_attribute->max_hp;
}

CLASS(EnemyAIStake, RGEController) { PATHS("img/body"); }
