// Things that belong to a hero and wear its skin.
#pragma once

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/game.h"

// A figure that shows the hero in the chosen skin.
class RoleSkinChanger : public Behaviour {
public:
    emHero hero_type = emHero::Knight;
    void WhenCreated() override;
};
// Objects that only one skin has.
class RoleSkinActive : public Behaviour {
public:
    emHero hero_type = emHero::Knight;
    int skin_idx = 0;
    std::vector<Ref<Object>> objs;
    void WhenCreated() override;
};
// A picture that only one skin has.
class RoleSkinVisible : public Behaviour {
public:
    emHero hero_type = emHero::Knight;
    int skin_idx = 0;
    void WhenCreated() override;
};
// A row of heroes, each in its skin and its first pose.
class SkinChanger : public Behaviour {
public:
    void WhenStarted() override;
    void StopAnimate();

private:
    std::vector<Ref<Animator>> shown;
};
// Summoned creatures and parts of skills.
class DerivativeSkinChanger : public Behaviour {
public:
    Ref<Object> rootObject;
    emHero source_hero = emHero::Knight;
    bool need_skill = false;
    int cur_skill_idx = 0;
    std::vector<std::string> skins;  // by skin: an animator's controller, or a picture; empty changes nothing
    std::vector<Colour> colors;

    void WhenCreated() override { ChangeSkinBySaveMgr(); }
    void WhenStarted() override { ChangeSkinBySaveMgr(); }
    void ChangeSkinBySaveMgr();
    void Change(int index, int skill_id);
    void OnSkinChanged(int skinIndex) { Change(skinIndex, 0); }
};
