/*
 * Puts the skin of a hero on figures, props and summoned things. RoleSkinChanger, RoleSkinActive,
 * RoleSkinVisible and SkinChanger go by the saved skin alone and swap an animator's look or show
 * and hide parts. DerivativeSkinChanger has more sources: in a multiplayer game the owning hero's
 * controller overrides the saved choice, and in a single-player run with a random hero the battle
 * data does. It dresses itself both when created and when started, so a rootObject set in between
 * still counts.
 */
#include "game/characters/skin_changers.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/characters/skin_data.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_util.h"

void RoleSkinChanger::WhenCreated() {
    // In other multiplayer games the figure keeps the look it came with.
    if (GameUtil::IsSingleGameOrHeroRoomMultiGame()) WearSkin(Get<Animator>(), int(hero_type), SavedSkin(int(hero_type)));
}

void RoleSkinActive::WhenCreated() {
    for (const Ref<Object>& part : objs)
        if (part) part->SetActive(SavedSkin(int(hero_type)) == skin_idx);
}

void RoleSkinVisible::WhenCreated() {
    const Ref<Object> img = Find("img");
    if (const Ref<SpriteRenderer> picture = PartOf<SpriteRenderer>(img)) picture->SetEnabled(SavedSkin(int(hero_type)) == skin_idx);
}

void SkinChanger::WhenStarted() {
    for (const Ref<RoleAttributePlayer>& hero : object()->GetAllInChildren<RoleAttributePlayer>()) {
        const Ref<Animator> anim = hero->Get<Animator>();
        if (!anim) continue;
        WearSkin(anim, hero->c_index, SavedSkin(hero->c_index));
        // The animator must run for the pose of the new look to appear; StopAnimate freezes it .4
        // seconds after the start.
        anim->SetEnabled(true);
        shown.push_back(anim);
    }
    CallLater("StopAnimate", .4f);
}
void SkinChanger::StopAnimate() {
    // A figure may have gone during the delay, hence the check.
    for (const Ref<Animator>& anim : shown)
        if (anim) anim->SetEnabled(false);
}

void DerivativeSkinChanger::ChangeSkinBySaveMgr() {
    const int hero = int(source_hero);
    Change(SavedSkin(hero), RGSaveManager::Exists() ? RGSaveManager::Inst()->GetSkillIndex(hero) : 0);
}

// Whose it is: the hero's own part, its rider's, its master's, or that of whoever made it.
static Ref<RGController> HeroOf(const Ref<Object>& thing) {
    // The order decides: a mount answers with its driver even if it has none, while a pet without
    // a master goes on to the test for a maker.
    if (const Ref<RGController> hero = thing->Get<RGController>()) return hero;
    if (const Ref<RGMountController> mount = thing->Get<RGMountController>()) return mount->driver;
    Ref<Object> owner;
    if (const Ref<RGPetController> pet = thing->Get<RGPetController>(); pet && pet->master_tf)
        owner = pet->master_tf;
    else if (const Ref<OffensiveInterface> made = thing->Get<OffensiveInterface>())
        owner = made->GetSourceObject();
    return PartOf<RGController>(owner);
}

void DerivativeSkinChanger::Change(int index, int skill_id) {
    if (GameUtil::IsMultiGame()) {
        // If no hero is found, the caller's index and skill stand.
        if (const Ref<RGController> hero = rootObject ? HeroOf(rootObject) : Ref<RGController>()) {
            index = hero->GetSkinIndex();
            skill_id = hero->skillIndex;
        }
    } else if (GameUtil::HasFactor(emBattleFactor::RandomCharactor)) {
        index = BattleData::data().skinIndex;
        skill_id = BattleData::data().skillIndex;
    }
    const std::size_t at = std::size_t(std::max(0, index));
    const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
    // With need_skill set and cur_skill_idx 1, a hero on skill 0 keeps the present picture. An
    // empty name or a skin beyond the list also changes nothing.
    if (at < skins.size() && !skins[at].empty() && (!need_skill || skill_id == cur_skill_idx)) {
        // One list serves both kinds: a name is tried as a picture first and is taken for an
        // animator's controller if no such picture exists.
        if (Sprite::Exists(skins[at])) {
            if (picture) picture->sprite = Sprite::Named(skins[at]);
        } else if (const Ref<Animator> anim = Get<Animator>())
            anim->SetController(Controller::Named(skins[at]));
    }
    // Colours don't depend on need_skill, so a part whose picture stays can still be tinted.
    if (at < colors.size() && picture) picture->colour = colors[at];
}

CLASS(RoleSkinChanger, Behaviour) { FIELDS(hero_type); }
CLASS(RoleSkinActive, Behaviour) { FIELDS(hero_type, skin_idx, objs); }
CLASS(RoleSkinVisible, Behaviour) { FIELDS(hero_type, skin_idx); }
CLASS(SkinChanger, Behaviour) { METHODS(StopAnimate); }
CLASS(DerivativeSkinChanger, Behaviour) {
    FIELDS(rootObject, source_hero, need_skill, cur_skill_idx, skins, colors);
    METHODS(OnSkinChanged);
}
