// What happens to this device's hero at the moment a factor of the run is set or removed. The run's list of factors is the caller's
// to change, afterwards.
#pragma once

#include <set>

#include "game/game.h"

enum class emBattleFactor;

class RGController;
class RoleAttributePlayer;

class BattleFactorChanger {
public:
    int originHp = 0, originArmor = 0;  // his maxima before LackHp or Tiny was set
    Event<void(emBattleFactor factor, bool isSet)> AfterFactorChange;
    Event<void(emBattleFactor factor)> AfterFactorAdd, AfterFactorRemove;

    void OnFactorChanged(emBattleFactor factor, bool isSet);

private:
    void ChangeHero(RGController& hero, emBattleFactor factor, bool isSet);
    void SetTiny(RoleAttributePlayer& role);
    void Remember(const RoleAttributePlayer& role, emBattleFactor factor);
    void RestoreMaxima(RoleAttributePlayer& role, emBattleFactor factor);
    void SetFreshMaxima(RoleAttributePlayer& role) const;
    bool Holds(emBattleFactor factor) const;

    std::optional<emBattleFactor> remembered_for;  // none if the remembered maxima aren't to be trusted
    std::set<emBattleFactor> added, removed;       // by this changer, whatever the run's list says so far
};
