/*
 * Holds small things of a room that work without one another: a sign that shows its text to a hero
 * nearby, an area that restores health and energy at intervals, a stand that hands out its object
 * without a price, and a creator that sets out copies in a ring.
 */
#include "game/objects/small_things.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/util/utility.h"
#include "game/multiplayer/players_in_level.h"
#include "game/objects/focus.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_util.h"

std::string ObjectTip::GetTips() const { return ScriptLocalization::Get(tip_string, tip_string); }

void ObjectTip::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (hero && !BattleData::data().IsSandboxEditing()) Focus::Take(hero, object(), GetTips(), 1.6f);
}
void ObjectTip::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
}

bool RestoreArea::CheckCanRestore() const { return BattleData::data().levelIndex < 1; }

void RestoreArea::EveryFrame() {
    _time += Time::Delta();
    if (_time < restore_invert || !CheckCanRestore()) return;
    // Subtracting keeps the remainder, so the rhythm doesn't drift: 1.2 seconds at an interval of
    // 1 leave .2 for the next round.
    _time -= restore_invert;
    Restore();
}
void RestoreArea::Restore() {
    std::array<Ref<Collider>, 16> bodies;
    // The array bounds one round to 16 colliders.
    const int count = Physics::OverlapCircleAll(Position(), radius, bodies, MaskOf(layer_body_p));
    for (int i = 0; i < count; ++i) {
        const Ref<RGController> hero = bodies[i]->Get<RGController>();
        const Ref<RoleAttributePlayer> state = bodies[i]->Get<RoleAttributePlayer>();
        // With several players, each device restores only its own hero.
        if (!hero || !state || !(GameUtil::IsSingleGame() || hero->IsLocalPlayer())) continue;
        if (hp_val > 0 && state->hp < state->max_hp) state->RestoreHealth(hp_val, false);
        if (mp_val > 0 && state->energy() < state->max_energy) state->RestoreEnergy(mp_val, false, false);
    }
}

bool ItemObjectProvider::Triggerable(Ref<RGController> controller) { return Ware::AcceptOrRefuse(currentObject, controller); }
void ItemObjectProvider::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    Ware::Give(currentObject, controller);
}

void ItemCreator::OnSetRGRandomSeed(int) {
    // The share for players is cut to a whole number: a factor of .5 with 3 players adds 1.
    const int count = rg_random.Range(minCount, maxCount + 1) + int(multiPlayerFactor * float(PlayersInLevel()));
    for (int i = 0; i < count; ++i) {
        // Four copies stand 90 degrees apart, starting from angle_offset. A single one goes to the
        // centre, and with a count of 0 the loop, and so the division, never runs.
        const Vec2 way = Utility::AngleToVec2(360.f / float(count) * float(i) + float(angle_offset));
        Clone(proto, object())->SetLocalPosition(count == 1 ? Vec2() : way * float(radius));
    }
}

CLASS(ObjectTip, Behaviour) { FIELDS(tip_string); }
CLASS(RestoreArea, Behaviour) { FIELDS(radius, restore_invert, hp_val, mp_val); }
CLASS(ItemObjectProvider, RGItem) { FIELDS(provideObject, currentObject); }
CLASS(ItemCreator, RandomBehaviour) { FIELDS(proto, minCount, maxCount, multiPlayerFactor, radius, angle_offset); }
CLASS(ItemAlchemy, RGItem) {}
CLASS(ItemPetAward, Behaviour) { FIELDS(pet); }
