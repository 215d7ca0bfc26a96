// Hands an event to whoever handles it for one of the run's factors. A handler makes itself known once:
//
//     static const bool known = StaticBattleFactorChecker::Add<RGWeapon>(std::make_shared<RustyWeapons>());
#pragma once

#include <typeindex>

#include "game/data/saves/battle_data.h"

enum class emBattleFactor;

struct WeaponBattleFactorConst {
    static constexpr const char *InstantiateEvent = "WeaponInstantiate", *WeaponAddBattleFactor = "WeaponAddBattleFactor",
                                *WeaponRemoveBattleFactor = "WeaponRemoveBattleFactor";
};
struct EnemyBattleFactorConst {
    static constexpr const char *EnemyDeadEvent = "EnemyDead", *EnemyHurtEvent = "EnemyHurt";
};
struct LevelBattleFactorConst {
    static constexpr const char* GameToNextLevel = "GameToNextLevel";
};

// What one factor does to targets of one kind.
template <class T> class AbstractBattleFactorHandler {
public:
    virtual ~AbstractBattleFactorHandler() = default;
    virtual void MakeEffect(const std::string& eventName, T& target) = 0;
    virtual emBattleFactor Factor() const = 0;
    virtual std::vector<std::string> EventNames() const = 0;
};

template <class T> class BattleFactorChecker {
public:
    using Handler = std::shared_ptr<AbstractBattleFactorHandler<T>>;
    std::map<std::string, std::vector<Handler>> HandlerDic;  // by the events that they hear

    void InitHandler(const Handler& handler) {
        for (const std::string& name : handler->EventNames()) HandlerDic[name].push_back(handler);
    }
    void ProcessEvent(const BattleData& run, const std::string& eventName, T& target) const {
        for (const emBattleFactor factor : run.factors) ProcessEvent(factor, eventName, target);
    }
    void ProcessEvent(emBattleFactor factor, const std::string& eventName, T& target) const {
        const auto handlers = HandlerDic.find(eventName);
        if (handlers == HandlerDic.end()) return;
        for (const Handler& handler : handlers->second)
            if (handler->Factor() == factor) handler->MakeEffect(eventName, target);
    }
};

// The game's one checker for each kind of target.
class StaticBattleFactorChecker {
public:
    template <class T> static bool Add(const typename BattleFactorChecker<T>::Handler& handler) {
        Checker<T>().InitHandler(handler);
        return true;
    }
    template <class T> static bool IsSupport() { return !Checker<T>().HandlerDic.empty(); }

    // Of a run, or of one factor.
    template <class T, class Whose> static void ProcessEvent(const Whose& whose, const std::string& eventName, T& target) {
        if (IsSupport<T>())
            Checker<T>().ProcessEvent(whose, eventName, target);
        else
            LogError(std::string("StaticBattleFactorChecker: 未继承AbstractBattleFactorHandler的类型 '") + typeid(T).name() + "'");
    }

private:
    template <class T> static BattleFactorChecker<T>& Checker() {
        static BattleFactorChecker<T> checker;
        return checker;
    }
};
