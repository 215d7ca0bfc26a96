// One skill of a hero, as its template has it.
#pragma once

#include "game/game.h"

enum class emSkillType {
    Normal,      // a press casts
    Lasting,     // a press starts what runs for maxTime
    Prepare,     // a press charges, the release casts
    Channel,     // runs while the button is held
    MultiCount,  // has charges
    Switch,      // a press toggles
    PowerUp,     // has charges, shown as power
};

class SkinSkillCfg;

struct SkillInfo {
    Sprite icon;
    std::vector<Sound> audioClips;       // by skin, where a hero varies them
    std::vector<Template> skillObjects;  // likewise
    emSkillType skillType = emSkillType::Normal;
    std::string skinSkillCfg;  // name of the skins' configuration of this skill
    float maxTime = 0;         // seconds that it lasts, or charges
    float time = 0;            // seconds charged so far
    int maxCount = 0;          // charges
    int count = 0;
    float cd = 0;
    int price = 0;

    Sound audioClip() const { return audioClips.empty() ? Sound() : audioClips[0]; }
    Template skillObject() const { return skillObjects.empty() ? Template() : skillObjects[0]; }
    bool hasDuration() const {
        return skillType == emSkillType::Lasting || skillType == emSkillType::Prepare || skillType == emSkillType::Channel;
    }
    bool hasMultiCount() const { return skillType == emSkillType::MultiCount || skillType == emSkillType::PowerUp; }
};

// What a press of the skill button finds. In company it comes along with the press, and the hero's copies take it on: their own recharge
// may have stood still, and their skill may still run.
struct SkillMoment {
    bool runs = false;
    int ready = 0;    // charges; 1 for a recharged skill that has none
    float drawn = 0;  // seconds that it was charged
    void Fields(auto& wire) { wire(runs, ready, drawn); }
};
