/*
 * The answer hangs on a single battle factor, read afresh at each call; only a refusal makes the
 * hero speak.
 */
#include "game/companions/joining.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/talk.h"

bool Joining::Allowed() { return !BattleData::data().CompareFactor(emBattleFactor::AllAlone); }

bool Joining::Refused(const Ref<Object>& hero) {
    if (Allowed()) return false;
    Talk::Say(hero, "I_allalone");
    return true;
}
