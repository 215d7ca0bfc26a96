/*
 * Opens two kinds of chest that are picked as items: each switches off its collider, puts out what
 * it holds, then shows and sounds the opening. What comes out is drawn from the object's own
 * rg_random, so the number and order of draws decide the result. The great chest works out its
 * drop level at creation and draws its contents on opening, place by place. The parcel draws its
 * level as soon as its seed is set, and its weapon later from the same stream.
 */
#include "game/dungeon/item_chests.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/lobby/forge.h"
#include "game/lobby/unopened.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

void ItemChestBig::WhenCreated() {
    anim = Get<Animator>();
    const Ref<Object> board = Find("board");
    for (int i = 0; i < board->ChildCount(); ++i) items.push_back(board->Child(i));
    // Worked out once, so `level` must have its value before this runs; a later change to it no
    // longer affects the drops.
    finalLevel = level + Ware::ChestLevel();
}

// About half the draws come one level lower. The clamp keeps the ends in range: finalLevel 0 can
// give -1, which becomes 0, and finalLevel 7 gives 6 or 7, which both become 5.
Template ItemChestBig::DrawWeapon() {
    const int drop = rg_random.Range(0, 100) < 50 ? finalLevel - 1 : finalLevel;
    return Ware::DrawWeapon(std::clamp(drop, 0, 5), rg_random);
}

Template ItemChestBig::DrawBossPrize(std::size_t place) {
    // Rolled before the place is looked at, so a prize that is certain spends a draw too. Moving
    // it below the next line would shift what later places get.
    const bool lucky = rg_random.Range(0, 100) <= 24;
    if (place > 0) return boss_objs[place];
    const Template& own = boss_objs[0];
    const Ref<RGWeapon> weapon = PartOf<RGWeapon>(own);
    // Under MelleOnly, a prize that has no RGWeapon part is refused as well, and a drawn weapon
    // takes its place.
    const bool allowed = !GameUtil::HasFactor(emBattleFactor::MelleOnly) || (weapon && weapon->IsMelleIndeed());
    return lucky && own && allowed ? own : DrawWeapon();
}

void ItemChestBig::Fill() {
    const auto give = [&](const Template& kind, std::size_t place) {
        Ware::LendReach(Ware::Put(kind, items[place]), Get<BoxCollider>(), Ware::leaps_out, int(items.size()));
    };
    // A list of more than three is treated as if there were no boss, and each place gets a drawn
    // weapon.
    const bool of_boss = !boss_objs.empty() && boss_objs.size() <= 3;
    for (std::size_t i = 0; i < items.size(); ++i) {
        // Places beyond the end of the list in use stay empty. With three places and two
        // boss_objs, the first may hold the boss's own weapon, the second holds boss_objs[1] and
        // the third nothing.
        if (!given_objs.empty()) {
            if (i < given_objs.size()) give(given_objs[i], i);
        } else if (!of_boss)
            give(DrawWeapon(), i);
        else if (i < boss_objs.size())
            give(DrawBossPrize(i), i);
    }
}

void ItemChestBig::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    Get<BoxCollider>()->SetEnabled(false);
    for (const char* half : {"R", "L"}) Find(half)->Get<SpriteRenderer>()->SetSortingLayer("Wall");
    Fill();
    GameUtil::RaseTriggerSuccess(Class().name, object());
    anim->SetBool("OPEN", true);
    Clone(ResourcesUtil::Load(level != 0 ? "effect_open_box" : "effect_open_chest"), Position());
    RGMusicManager::Inst()->PlayEffect(audioClip);
}

void ItemDailyPackage::OnSetRGRandomSeed(int) {
    // Gives 1, 0 or -1; both factors together cancel out. A draw of 1 with bad luck would be 0,
    // and the clamp lifts it back to 1.
    const int luck = GameUtil::HasFactor(emBattleFactor::GoodLuck) - GameUtil::HasFactor(emBattleFactor::BadLuck);
    level = std::clamp(rg_random.Range(1, 4) + luck, 1, 5);
}

void ItemDailyPackage::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    Get<Collider>()->SetEnabled(false);
    Find("col")->Get<Collider>()->SetEnabled(false);
    Clone(ResourcesUtil::Load("effect_open_box"), Position());
    const Ref<Object> weapon = Ware::Put(Ware::DrawWeapon(level, rg_random), Find("box05/item"));
    Ware::LendReach(weapon, Get<BoxCollider>());
    ItemForge::GiveToPlayer(weapon, false);  // the postman brings one a day
    Unopened::Remove("postmans_parcel");
    Get<Animator>()->SetBool("OPEN", true);
    GetInChildren<SpriteRenderer>()->sprite = openSprite;
    RGMusicManager::Inst()->PlayEffect(audioClip);
}

CLASS(ItemChestBig, RGItem) {
    FIELDS(audioClip, level, count, boss_objs, given_objs);
    PATHS("board", "L", "R");
}
CLASS(ItemDailyPackage, RGItem) {
    FIELDS(audioClip, openSprite);
    PATHS("col", "box05/item");
}
