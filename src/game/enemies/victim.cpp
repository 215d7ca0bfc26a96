/*
 * Decides whether a touch hurts, whom, and how soon the next one may. HitUnit puts its own checks,
 * the attack bonus and a push around Sting.
 */
#include "game/enemies/victim.h"

#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"

Victim VictimOf(const Ref<Collider>& touched) {
    const std::string& tag = touched->Tag();
    if (tag == "Body_P") return {.hero = touched->Get<RGController>()};
    if (tag == "Pet") return {.pet = touched->Get<RGPetController>()};
    return {};
}

Ref<RGBaseController> Sting(RGEController& enemy, const Ref<Collider>& touched, int damage, float rest) {
    if (!enemy.can_hit || BattleData::data().HasBuff(emBuff::ShieldSting)) return {};
    const auto [hero, pet] = VictimOf(touched);
    // An immune hero ends in the last branch, which leaves can_hit set: the touch costs no rest,
    // and the next one may hurt at once.
    if (hero && !hero->ImmunSting())
        hero->GetHurt(damage, enemy.object());
    else if (pet)
        pet->GetHurt(damage);
    else
        return {};
    enemy.can_hit = false;
    enemy.CallLater("TurnCanHit", rest);
    if (pet) return pet;
    return hero;
}

void RGEController::HitUnit(Ref<Collider> target, int atk, float cd) {
    if (!awake || !CanAct()) return;
    if (const Ref<RGBaseController> hurt = Sting(*this, target, atk + atkAddition(), cd)) hurt->GetForce(move_direction(), 10);
}
