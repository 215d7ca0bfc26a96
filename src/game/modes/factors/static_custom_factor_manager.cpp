/*
 * Holds the one CustomFactorManager and keeps it in step with the battle data. Adding or removing
 * a factor changes the manager first, then the saved list if there is a run, and then raises the
 * event for others. Loading a run puts its factor back. Before Init and after Clear there is no
 * manager: queries answer that there is no factor, and changes and events are ignored.
 */
#include "game/modes/factors/static_custom_factor_manager.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/events.h"
#include "game/modes/factors/custom_factor_manager.h"
#include "game/modes/factors/factor_effects.h"

std::unique_ptr<CustomFactorManager> StaticCustomFactorManager::_customFactorManager;

namespace {

struct Hooks {
    int load, reset, tutorial, mode;
};
// Empty while nothing is subscribed.
std::optional<Hooks> hooks;

}  // namespace

void StaticCustomFactorManager::Init() {
    // Keeps a second Init from subscribing everything twice.
    Clear();
    _customFactorManager = std::make_unique<CustomFactorManager>(CustomFactorConfig::Load().customFactors, FactorEffects());
    // The order must follow the fields of Hooks, since Clear uses each id to leave the matching
    // event.
    hooks = {BattleData::OnBattleDataLoad().Add(LoadBattleData), BattleData::OnBattleDataReset().Add(ResetBattleData),
             SimpleEventManager::AddEventListener<BeforeEnterTutorial>([](const EventBase&) { ClearCustomFactor(); }),
             SimpleEventManager::AddEventListener<EnterModeEvent>([](const EventBase& e) { SetUpWithGameMode(e.As<EnterModeEvent>()); })};
}

void StaticCustomFactorManager::Clear() {
    _customFactorManager.reset();
    if (!hooks) return;
    BattleData::OnBattleDataLoad().Remove(hooks->load);
    BattleData::OnBattleDataReset().Remove(hooks->reset);
    SimpleEventManager::RemoveListener<BeforeEnterTutorial>(hooks->tutorial);
    SimpleEventManager::RemoveListener<EnterModeEvent>(hooks->mode);
    hooks.reset();
}

std::string StaticCustomFactorManager::CurrentFactorId() { return HasInit() ? _customFactorManager->CurrentFactorId : ""; }
Sprite StaticCustomFactorManager::GetCurrentSprite() {
    // The lookup can't fail, because CustomFactorListen accepts known ids alone.
    return HasFactor() ? _customFactorManager->FactorModelDic.at(CurrentFactorId()).sprite : Sprite();
}

void StaticCustomFactorManager::AddCustomFactor(const std::string& factorID) {
    // A refused id is neither saved nor announced.
    if (!HasInit() || !_customFactorManager->CustomFactorListen(factorID)) return;
    if (BattleData::localData()) BattleData::data().customFactors = {factorID};
    OnAddCustomFactor(factorID);
}

void StaticCustomFactorManager::RemoveCustomFactor(const std::string& factorID) {
    if (!HasInit()) return;
    _customFactorManager->CustomFactorRemove(factorID);
    if (BattleData::localData()) BattleData::data().customFactors.clear();
    OnRemoveCustomFactor(factorID);
}

void StaticCustomFactorManager::ClearCustomFactor() {
    // CurrentFactorId returns a copy, so the id is still there for the event after the manager has
    // cleared its own.
    if (HasFactor()) RemoveCustomFactor(CurrentFactorId());
}

void StaticCustomFactorManager::Dispatch(const std::string& eventName, Thing* target) {
    if (HasInit()) _customFactorManager->EventDispatch(eventName, target);
}

void StaticCustomFactorManager::LoadBattleData(BattleData& data) {
    // Copied because AddCustomFactor assigns to the run's list, which may be the very one this
    // string lies in.
    if (!data.customFactors.empty()) AddCustomFactor(std::string(data.customFactors.front()));
}
void StaticCustomFactorManager::ResetBattleData() {
    // Goes straight to the manager, so the battle data isn't written to and OnRemoveCustomFactor
    // isn't raised.
    if (HasFactor()) _customFactorManager->CustomFactorRemove(CurrentFactorId());
}
void StaticCustomFactorManager::SetUpWithGameMode(const EnterModeEvent& e) {
    if (e.game_mode == emGameMode::Sandbox) ClearCustomFactor();
}
