/*
 * Turns a skin's number into what it changes: a skill's record and sound, the variant of the first
 * weapon, and the name of the pictures. Records and sounds are found in two steps, from the skin
 * to a pair of indices and from there into shared lists, with the first entry as the fallback.
 * WearSkin builds a look's name from hero and skin, and WearLook puts it on if its idle picture
 * exists.
 */
#include "game/characters/skin_data.h"

#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/heroes_and_pets.h"

// With the indices 0, 2 and -1 for three skins and three records, skin 1 gets record 2, skin 2
// gets none, and skin 7, which has no entry, gets record 0.
std::shared_ptr<SkinData> SkinDataIndexer::GetSkinData(int idx) const {
    if (idx >= 0 && idx < int(skinIndexerArr.size())) {
        const int at = skinIndexerArr[std::size_t(idx)].skinDataIndex;
        if (at < 0) return {};
        if (at < int(skinDataArr.size())) return skinDataArr[std::size_t(at)];
    }
    if (skinDataArr.empty()) return LogError("SkinDataList is null"), nullptr;
    return skinDataArr[0];
}

Sound SkinDataIndexer::GetSkinAudioClip(int idx) const {
    if (idx >= 0 && idx < int(skinIndexerArr.size())) {
        const int at = skinIndexerArr[std::size_t(idx)].audioClipIndex;
        // An index below 0 doesn't mean silence here, as it means no record in GetSkinData: it
        // falls through to the first sound.
        if (at >= 0 && at < int(clipList.size())) return clipList[std::size_t(at)];
    }
    if (clipList.empty()) return LogError("AudioClipList is null"), Sound();
    return clipList[0];
}

// Callers must expect null, as a skill need not name a configuration.
std::shared_ptr<SkinSkillCfg> SkinSkillCfg::Of(const SkillInfo& skill) {
    return skill.skinSkillCfg.empty() ? nullptr : ResourcesUtil::Load<SkinSkillCfg>(skill.skinSkillCfg);
}

int UIHeroSkinWeaponIndex::GetSkinWeaponIndex(emHero hero, int skinIndex) const {
    const auto skins = skinWeaponIndex.find(hero);
    if (skins == skinWeaponIndex.end()) return 0;
    const auto index = skins->second.find(skinIndex);
    return index == skins->second.end() ? 0 : index->second;
}

// Heroes without an entry have no position here, so a lookup must allow for a miss.
const OrderedMap<emHero, Vec2> SkinConfig::chris_hat_pos = {
    {emHero::Knight, {-.106f, 0}},        {emHero::Ranger, {-.157f, -.126f}},  {emHero::Assassin, {-.045f, 0}},
    {emHero::Engineer, {-.145f, -.313f}}, {emHero::Vampire, {-.094f, -.062f}}, {emHero::Elves, {.182f, -.064f}},
    {emHero::Werewolf, {-.258f, .247f}},  {emHero::Priest, {-.095f, 0}},
};

std::string LookOf(int hero, int skin) {
    const std::string plain = "char_" + std::to_string(hero);
    return skin == 0 ? plain : plain + "_skin_" + std::to_string(skin);
}

bool WearSkin(const Ref<Animator>& anim, int hero, int skin) { return WearLook(anim, LookOf(hero, skin)); }

bool WearLook(const Ref<Animator>& anim, const std::string& look) {
    // Tested before anything changes, so a missing skin leaves the present look whole.
    if (!anim || !Sprite::Exists(look + "_idle")) return false;
    // A look already worn counts as success, and its controller isn't set again.
    if (anim->look == look) return true;
    anim->look = look;
    // The look is stored first, so that setting the same controller again finds the new name.
    anim->SetController(anim->controller);
    return true;
}

int SavedSkin(int hero) { return RGSaveManager::Exists() ? RGSaveManager::Inst()->GetCurrentSkin(hero) : 0; }

ENUM(emSkillType) { VALUES(Normal, Lasting, Prepare, Channel, MultiCount, Switch, PowerUp); }
RECORD(SkillInfo) { FIELDS(icon, audioClips, skillObjects, skillType, skinSkillCfg, maxTime, time, maxCount, count, cd, price); }
RECORD(SkinData) {}
// skinDataArr holds these through pointers to SkinData, so each names it as its base.
CLASS(SimpleSkinData, SkinData) { FIELDS(prefab); }
CLASS(PrefabListSkinData, SkinData) { FIELDS(prefabList); }
CLASS(VampireSkill_1_SkinData, SkinData) { FIELDS(batPrefab, batParticle, localPos); }
RECORD(AssassinSkill2Data) { FIELDS(anim_list, use_normal_color, show_effects, delay_create_phantom); }
RECORD(SkinIndexData) { FIELDS(skinDataIndex, audioClipIndex); }
RECORD(SkinDataIndexer) { FIELDS(skinIndexerArr, skinDataArr, clipList); }
RECORD(SkinSkillCfg) { FIELDS(hero, skillIdx, data); }
RECORD(UIHeroSkinWeaponIndex) { FIELDS(skinWeaponIndex); }
