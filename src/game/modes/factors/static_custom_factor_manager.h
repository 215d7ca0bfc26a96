// The factor that the player has taken from a stone at home. It rides along with the run, and answers what happens there.
#pragma once

#include "game/game.h"

class BattleData;
class CustomFactorManager;
struct EnterModeEvent;

struct StaticCustomFactorManager {
    inline static Event<void(std::string)> OnAddCustomFactor, OnRemoveCustomFactor;

    static void Init();
    static void Clear();
    static bool HasInit() { return bool(_customFactorManager); }
    static bool HasFactor() { return !CurrentFactorId().empty(); }
    static std::string CurrentFactorId();  // empty: none
    static Sprite GetCurrentSprite();

    static void AddCustomFactor(const std::string& factorID);  // in the place of the one there is
    static void RemoveCustomFactor(const std::string& factorID);
    static void ClearCustomFactor();
    template <class T> static void EventDispatch(const std::string& eventName, const Ref<T>& target) { Dispatch(eventName, target.Get()); }

private:
    static void Dispatch(const std::string& eventName, Thing* target);
    static void LoadBattleData(BattleData& data);
    static void ResetBattleData();
    static void SetUpWithGameMode(const EnterModeEvent& e);

    static std::unique_ptr<CustomFactorManager> _customFactorManager;
};
