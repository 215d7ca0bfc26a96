// What a factor can get wrong silently: the packer asks.
#include <algorithm>

#include "engine/content/checks.h"
#include "game/modes/factors/factor_effects.h"
#include "game/weapons/weapon.h"

// Empty if nothing is.
static std::string WrongWith(const FactorEffectModel& rule) {
    // The tests go from event to effect to parameters, each relying on the one before, and the
    // first failure ends them. A rule therefore gets one sentence at a time.
    const auto answers = EventSupportDic().find(rule.eventName);
    if (answers == EventSupportDic().end()) return "waits for \"" + rule.eventName + "\", which never happens.";
    if (std::ranges::count(answers->second, rule.effect) == 0) return "has no effect \"" + rule.effect + "\" for " + rule.eventName + ".";

    // Dereferenced unchecked, so whatever EventSupportDic names must also be in FactorEffects.
    const FactorEffect* effect = *std::ranges::find(FactorEffects(), rule.effect, &FactorEffect::EffectName);
    const std::vector<ParamConfig> known = effect->ParamConfigs();
    for (const EffectParam& param : rule.paramList)
        if (std::ranges::count(known, param.Name, &ParamConfig::ParamName) == 0)
            return "tells " + rule.effect + " a \"" + param.Name + "\", which it doesn't know.";
    // Walks the effect's own parameters rather than the rule's, so that the default of one left
    // out is tested too. Every String parameter is taken for the name of a template.
    for (const ParamConfig& param : known) {
        if (param.Type != ParamConfig::ParamType::String) continue;
        const std::string name = param.GetStringValue(rule.ParamDic());
        if (!Content::HasTemplate(name)) return "names \"" + name + "\" as its " + param.ParamName + ", and there is no such thing.";
        if (param.ParamName == "WeaponName" && !Content::FindTemplate(name)->Get<RGWeapon>())
            return "gives \"" + name + "\", which is no weapon.";
    }
    return {};
}

// Initialising this constant is what registers the check.
static const bool checked = AddContentCheck("factors", [](ContentReport& report) {
    if (!Content::Document(CustomFactorConfig::document)) return;
    std::set<std::string> ids;
    for (const CustomFactorConfig::Model& factor : CustomFactorConfig::Load().customFactors) {
        const auto wrong = [&](const std::string& sentence) {
            report.Wrong(CustomFactorConfig::document, "The factor \"" + factor.id + "\" " + sentence);
        };
        // Reported because CustomFactorManager keeps just the first factor of an id.
        if (!ids.insert(factor.id).second) wrong("is there twice.");
        if (!factor.sprite) wrong("has no icon.");
        for (const FactorEffectModel& rule : factor.factorEffects)
            if (const std::string sentence = WrongWith(rule); !sentence.empty()) wrong(sentence);
    }
});
