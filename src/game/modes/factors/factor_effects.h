// What a factor's rules can do.
#pragma once

#include "game/modes/factors/custom_factor_manager.h"

const CustomFactorManager::Effects& FactorEffects();
const std::map<std::string, std::vector<std::string>>& EventSupportDic();  // the effects that can answer each event

// On a foe that has come back.
class EnemyCopyTag : public Behaviour {
public:
    int CopyTimes = 1;  // how often it has
};
