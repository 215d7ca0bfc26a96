// What changes with a hero's skin: which things a skill makes, how it sounds, which weapon the hero begins with.
#pragma once

#include "game/characters/skill_info.h"
#include "game/foundation/lists/heroes_and_pets.h"

// A list by skin: those beyond its end have its first entry.
template <class T> T ForSkin(const std::vector<T>& list, int skin) {
    return list.empty() ? T() : list[skin >= 0 && skin < int(list.size()) ? std::size_t(skin) : 0];
}

struct SkinData {
    virtual ~SkinData() = default;
};
struct SimpleSkinData : SkinData {
    std::string prefab;  // the template's name
};
struct PrefabListSkinData : SkinData {
    std::vector<std::string> prefabList;
};
struct VampireSkill_1_SkinData : SkinData {
    std::string batPrefab, batParticle;
    Vec2 localPos;  // of the particles on the hero
};
struct AssassinSkill2Data {
    std::vector<std::string> anim_list;  // looks of the phantoms, in turn
    bool use_normal_color = false;
    std::vector<std::string> show_effects = std::vector<std::string>(2);
    float delay_create_phantom = .1f;  // seconds
};

struct SkinIndexData {
    int skinDataIndex = 0;  // below 0: none
    int audioClipIndex = 0;
};

// Several skins may share a record or a sound; one without an entry has the first.
struct SkinDataIndexer {
    std::vector<SkinIndexData> skinIndexerArr;  // by skin
    std::vector<std::shared_ptr<SkinData>> skinDataArr;
    std::vector<Sound> clipList;

    std::shared_ptr<SkinData> GetSkinData(int idx) const;
    Sound GetSkinAudioClip(int idx) const;
};

// Of one skill: the document that its SkillInfo names.
class SkinSkillCfg {
public:
    emHero hero = emHero::Knight;
    int skillIdx = 0;
    SkinDataIndexer data;

    static std::shared_ptr<SkinSkillCfg> Of(const SkillInfo& skill);  // none if it has none
};

// Which skins begin with the other variant of their hero's better weapon.
class UIHeroSkinWeaponIndex {
public:
    OrderedMap<emHero, OrderedMap<int, int>> skinWeaponIndex;

    int GetSkinWeaponIndex(emHero hero, int skinIndex) const;  // 0 without an entry
};

struct SkinConfig {
    static const OrderedMap<emHero, Vec2> chris_hat_pos;  // where a seasonal hat sits
};

// "char_0_skin_2", or "char_0" for the plain look: what the pictures of a hero's skin begin with.
std::string LookOf(int hero, int skin);
bool WearSkin(const Ref<Animator>& anim, int hero, int skin);  // false, and no change, if there is no such skin
bool WearLook(const Ref<Animator>& anim, const std::string& look);
int SavedSkin(int hero);  // 0 if it is no longer owned
