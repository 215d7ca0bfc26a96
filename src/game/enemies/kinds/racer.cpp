#include <limits>

#include "game/characters/controller.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/basic_enemies.h"

// The enemy of the race: each device has its own, and its touch hurts without throwing anybody off the track.
class RGEControllerRace : public EnemyAI04 {
public:
    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
};

void RGEControllerRace::WhenStarted() {
    SetRGRandomSeed(Random::Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
    EnemyAI04::WhenStarted();
}

void RGEControllerRace::TriggerEnter(Ref<Collider> other) {
    if (BattleData::data().HasBuff(emBuff::ShieldSting) || !CanAct() || !can_hit) return;
    const Ref<RGController> hero = other->Tag() == "Body_P" ? other->Get<RGController>() : Ref<RGController>();
    const Ref<RGPetController> pet = other->Tag() == "Pet" ? other->Get<RGPetController>() : Ref<RGPetController>();
    if (hero && !hero->ImmunSting())
        hero->GetHurt(damage, object());
    else if (pet)
        pet->GetHurt(damage);
    else
        return;
    can_hit = false;
    CallLater("TurnCanHit", 1);
}

CLASS(RGEControllerRace, EnemyAI04) {}
