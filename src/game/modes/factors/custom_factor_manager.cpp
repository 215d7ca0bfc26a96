/*
 * Leads a named event to the effects that the current factor ties to it. The constructor indexes
 * effects by name and factors by id, and CustomFactorListen enters one factor's rules into
 * EventListenerDic. EventDispatch finds the listeners there, looks up the matching rule again for
 * its parameters and passes both to HandleEvent. The effect then reads those parameters as numbers
 * or text through its ParamConfigs.
 */
#include "game/modes/factors/custom_factor_manager.h"

#include <charconv>

#include "game/foundation/content/resources_util.h"

static void Tell(const std::string& text) {
    if (Application::Given().debug) Log("<color=#ff4400>特殊因子：" + text + "</color>");
}
void FactorEffect::Complain(const std::string& text) {
    if (Application::Given().debug) LogError(text);
}
void FactorEffect::WrongTarget(const char* wanted, Thing* target) const {
    // The null test comes first because typeid on a dereferenced null pointer throws.
    Complain(Format("特殊因子: 错误的调用类型 '{0}' 对于对象 '{1}'", {wanted, target ? typeid(*target).name() : ""}));
}

FactorParams FactorEffectModel::ParamDic() const {
    FactorParams params;
    // If a name is listed twice, the later value replaces the earlier.
    for (const EffectParam& param : paramList) params[param.Name] = param.Value;
    return params;
}

const FactorEffectModel& CustomFactorConfig::Model::Rule(const std::string& eventName, const std::string& effect) const {
    // The search runs from the back, so the last match wins. The result is dereferenced unchecked:
    // a matching rule must exist, as it does for listeners entered from this same model.
    return *std::find_if(factorEffects.rbegin(), factorEffects.rend(),
                         [&](const FactorEffectModel& rule) { return rule.eventName == eventName && rule.effect == effect; });
}

CustomFactorConfig CustomFactorConfig::Load() {
    const auto config = ResourcesUtil::Load<CustomFactorConfig>(document);
    return config ? *config : CustomFactorConfig();
}

std::optional<std::string> ParamConfig::Written(ParamType asked, const FactorParams& paramDic) const {
    constexpr const char* names[] = {"Int", "Float", "String"};
    if (Type != asked) {
        FactorEffect::Complain(
            Format("特殊因子：错误的参数类型，{0}的参数类型不是{1}, 类型为{2}", {ParamName, names[int(asked)], names[int(Type)]}));
        return {};
    }
    // A parameter that the rule leaves out takes its default, while a wrong type has already ended
    // above with no text at all.
    const auto found = paramDic.find(ParamName);
    return found == paramDic.end() ? DefaultValue : found->second;
}

template <class Number> Number ParamConfig::Parsed(ParamType asked, const FactorParams& paramDic) const {
    const std::optional<std::string> text = Written(asked, paramDic);
    if (!text) return 0;
    Number value = 0;
    const char* const end = text->data() + text->size();
    // The whole text must be a number: "12" read as int gives 12, but "0.5" stops at the point, is
    // complained about and gives 0.
    if (const auto read = std::from_chars(text->data(), end, value); read.ec == std::errc() && read.ptr == end) return value;
    FactorEffect::Complain("特殊因子：错误的参数类型，配置中的" + ParamName + (asked == ParamType::Int ? "不是int类型" : "不是float类型"));
    return 0;
}
int ParamConfig::GetIntValue(const FactorParams& paramDic) const { return Parsed<int>(ParamType::Int, paramDic); }
float ParamConfig::GetFloatValue(const FactorParams& paramDic) const { return Parsed<float>(ParamType::Float, paramDic); }

CustomFactorManager::CustomFactorManager(const std::vector<CustomFactorConfig::Model>& models, const Effects& effects) {
    // The manager keeps bare pointers, so the effects must outlive it. Of two with the same name
    // the first stays.
    for (const FactorEffect* effect : effects)
        if (!FactorEffectDic.emplace(effect->EffectName(), effect).second) LogError("Two effects are called " + effect->EffectName());
    for (const CustomFactorConfig::Model& model : models)
        if (!FactorModelDic.emplace(model.id, model).second) LogError("Two factors are called " + model.id);
    Tell("初始化完成");
}

bool CustomFactorManager::CustomFactorListen(const std::string& factorId) {
    const auto model = FactorModelDic.find(factorId);
    if (model == FactorModelDic.end()) return FactorEffect::Complain("特殊因子：未支持的特殊因子 ‘" + factorId + "’"), false;
    // Comes after the check for an unknown id, so a refused factor leaves the current one in
    // place. Without it, taking the same factor again would enter its listeners twice.
    if (!CurrentFactorId.empty()) CustomFactorRemove(CurrentFactorId);
    for (const FactorEffectModel& rule : model->second.factorEffects)
        if (const auto effect = FactorEffectDic.find(rule.effect); effect != FactorEffectDic.end())
            EventListenerDic[rule.eventName][factorId].push_back(effect->second);
        else
            LogError("The factor " + factorId + " names the unknown effect " + rule.effect);
    CurrentFactorId = factorId;
    Tell("添加因子，当前因子为" + factorId);
    return true;
}

// The id is taken by value because CustomFactorListen passes CurrentFactorId itself, which is
// cleared here before the last message uses it.
void CustomFactorManager::CustomFactorRemove(std::string factorId) {
    for (auto& [event, listeners] : EventListenerDic) listeners.erase(factorId);
    CurrentFactorId.clear();
    Tell("已移除因子" + factorId);
}

void CustomFactorManager::EventDispatch(const std::string& eventName, Thing* target) const {
    const auto listeners = EventListenerDic.find(eventName);
    if (listeners == EventListenerDic.end()) return;
    // Effects may dispatch further events from here, but must not add or remove a factor, since
    // that would change the map being walked.
    for (const auto& [id, effects] : listeners->second)
        for (const FactorEffect* effect : effects)
            effect->HandleEvent(eventName, FactorModelDic.at(id).Rule(eventName, effect->EffectName()).ParamDic(), target);
}

using FactorModel = CustomFactorConfig::Model;
RECORD(EffectParam) { FIELDS(Name, Value); }
RECORD(FactorEffectModel) { FIELDS(eventName, effect, paramList); }
RECORD(FactorModel) { FIELDS(id, sprite, factorEffects); }
RECORD(CustomFactorConfig) { FIELDS(customFactors); }
