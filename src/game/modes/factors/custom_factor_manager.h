// What factors there are, as documents/custom_factor_config.yaml says, and how the chosen one's rules reach their effects.
#pragma once

#include "game/game.h"

using FactorParams = std::map<std::string, std::string>;

struct EffectParam {
    std::string Name, Value;
};

// One rule: when that happens, this effect acts.
struct FactorEffectModel {
    std::string eventName, effect;
    std::vector<EffectParam> paramList;

    FactorParams ParamDic() const;
};

struct CustomFactorConfig {
    struct Model {
        std::string id;
        Sprite sprite;  // in the HUD
        std::vector<FactorEffectModel> factorEffects;

        const FactorEffectModel& Rule(const std::string& eventName, const std::string& effect) const;  // the last of several
    };
    static constexpr const char* document = "custom_factor_config";
    std::vector<Model> customFactors;

    static CustomFactorConfig Load();
};

// One of an effect's parameters. A value of another type counts as 0, or as empty.
struct ParamConfig {
    enum class ParamType { Int, Float, String };
    std::string ParamName, DefaultValue;
    ParamType Type = ParamType::String;

    int GetIntValue(const FactorParams& paramDic) const;
    float GetFloatValue(const FactorParams& paramDic) const;
    std::string GetStringValue(const FactorParams& paramDic) const { return Written(ParamType::String, paramDic).value_or(""); }

private:
    std::optional<std::string> Written(ParamType asked, const FactorParams& paramDic) const;
    template <class Number> Number Parsed(ParamType asked, const FactorParams& paramDic) const;
};

class FactorEffect {
public:
    virtual ~FactorEffect() = default;
    virtual void HandleEvent(const std::string& eventName, const FactorParams& paramDic, Thing* target) const = 0;
    virtual std::string EffectName() const = 0;
    virtual std::vector<ParamConfig> ParamConfigs() const { return {}; }

    static void Complain(const std::string& text);  // in a development build

protected:
    void WrongTarget(const char* wanted, Thing* target) const;
};

// An effect on things of one kind.
template <class T> class AbstractFactorEffect : public FactorEffect {
public:
    void HandleEvent(const std::string&, const FactorParams& paramDic, Thing* target) const final {
        T* const typed = dynamic_cast<T*>(target);
        if (typed)
            Act(paramDic, *typed);
        else
            WrongTarget(typeid(T).name(), target);
    }

protected:
    virtual void Act(const FactorParams& paramDic, T& target) const = 0;
};

class CustomFactorManager {
public:
    using Effects = std::vector<const FactorEffect*>;

    std::map<std::string, std::map<std::string, Effects>> EventListenerDic;  // by event, then by factor
    std::map<std::string, const FactorEffect*> FactorEffectDic;
    std::map<std::string, CustomFactorConfig::Model> FactorModelDic;
    std::string CurrentFactorId;  // empty: none

    CustomFactorManager(const std::vector<CustomFactorConfig::Model>& models, const Effects& effects);
    bool CustomFactorListen(const std::string& factorId);  // false for an unknown one
    void CustomFactorRemove(std::string factorId);
    void EventDispatch(const std::string& eventName, Thing* target) const;
};
