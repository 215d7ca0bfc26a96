/*
 * Opens the various chests and lays what they hold within reach. Most of them draw a weapon by
 * finalLevel, which WhenStarted reckons from the chest's level and the place's, so it has to run
 * before OpenChest. Opening is put together from the same helpers: LiftLid shuts the chest and
 * shows its inside, Give lays out the ware, and Burst adds the light. All draws come from
 * rg_random, so their number and order decide what the later ones give.
 */
#include "game/dungeon/chests.h"

#include <algorithm>

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

static constexpr const char* place_inside = "box05/item";
// The cap on the sum of chest and place levels. Only RGChest can go past it, with a level of its
// own of 6 or more.
static constexpr int best_drop = 5;

// Nobody has to look for the spot from which it can be taken.
static void Give(const Component& chest, const Template& kind, const Ref<Object>& place, int among = 1) {
    // `among` is the number of wares that share the chest's box: 1 for most chests, and the number
    // of places for RGChestBig.
    Ware::LendReach(Ware::Put(kind, place), chest.Get<BoxCollider>(), Ware::leaps_out, among);
}

static void Shut(const Ref<Object>& part) {
    if (const Ref<BoxCollider> box = PartOf<BoxCollider>(part)) box->SetEnabled(false);
}
static void Burst(const Template& light, Vec2 at) {
    if (light) Clone(light, at);
}
static Template PlainBurst() { return PrefabManager::GetPrefab(PrefabName::effect_open_chest); }
static Template GreatBurst() { return ResourcesUtil::Load("effect_open_box"); }

// Nobody can turn to it again, and what lay in it is seen in front of its walls.
static void LiftLid(const Component& chest, const Ref<Animator>& anim, std::initializer_list<const char*> walls) {
    // The walls are named by the caller, since the chests are built differently. One that is
    // missing or has no picture is passed over.
    Shut(chest.object());
    for (const char* name : walls)
        if (const Ref<Object> wall = chest.Find(name))
            if (const Ref<SpriteRenderer> picture = wall->Get<SpriteRenderer>()) picture->SetSortingLayer("Wall");
    if (anim) anim->SetBool("OPEN", true);
}

void Chest::WhenCreated() {
    anim = Get<Animator>();
    item = Find(place_inside);
}
void Chest::TriggerEnter(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Take(hero, object(), GetItemName(), 2);
}
void Chest::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
}
std::string Chest::GetItemName() { return ScriptLocalization::Get("Object_chest"); }

void Chest::ItemTrigger(Ref<RGController> controller) {
    // The chest opens inside the callback, when Press lets the use through. The controller's item
    // is cleared below in either case.
    Focus::Press(object(), controller, [&] {
        Focus::HideName();
        OpenChest();
    });
    controller->SetItemtf({});
}
void Chest::SyncItemTrigger(Ref<RGController> controller, std::string) {
    // Here the use has been settled already, so Press isn't asked again. The name is hidden only
    // on the machine of the hero who used the chest.
    if (RGController::IsLocalPlayer(controller)) Focus::HideName();
    OpenChest();
}

void RGChest::WhenStarted() {
    // From 6 on the chest's own level counts alone, whatever the place. Below that the place is
    // added: level 2 in a place of 4 gives 6, cut to 5.
    finalLevel = level >= 6 ? 6 : std::min(level + Ware::ChestLevel(), best_drop);
    SetUpRGRandom();
}
void RGChest::OpenChest() {
    LiftLid(*this, anim, {"box04", "box03"});
    Give(*this, Ware::DrawWeapon(finalLevel, rg_random), item);
    Burst(level == 0 ? PlainBurst() : GreatBurst(), Position());
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    onOpen();
}

void RGChestAppoint::ItemTrigger(Ref<RGController> controller) {
    Focus::Press(object(), controller, [&] {
        Focus::HideName();
        OpenChest();
        // Raised in the callback after the opening, so a press that isn't let through reports
        // nothing. Class().name gives the name of the actual class, also for one derived from
        // this.
        GameUtil::RaseTriggerSuccess(Class().name, object());
    });
    controller->SetItemtf({});
}
void RGChestAppoint::OpenChest() {
    Focus::HideName();
    LiftLid(*this, anim, {"box04", "box03"});
    Give(*this, RandomUtil::GetRandomObject(object_list, rg_random), item);
    Burst(PlainBurst(), Position() - Vec2{0, .2f});
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

void RGChestBoss::WhenStarted() {
    // Unlike RGChest, this one makes no exception for 6: such a level is cut to 5 as well.
    finalLevel = std::min(level + Ware::ChestLevel(), best_drop);
    SetUpRGRandom();
}
void RGChestBoss::SetBossWeapon(std::string name) {
    // The old list goes in any case. A name that loads nothing leaves it empty, and OpenChest then
    // draws an ordinary weapon.
    object_list.clear();
    if (const Template weapon = ResourcesUtil::Load(name)) object_list.push_back(weapon);
}
bool RGChestBoss::MeleeAllows() const {
    // Under this factor a single entry that is no melee weapon bars the whole list. An empty list
    // would pass, so OpenChest checks for that itself.
    if (!BattleData::data().CompareFactor(emBattleFactor::MelleOnly)) return true;
    return std::all_of(object_list.begin(), object_list.end(), [](const Template& entry) {
        const Ref<RGWeapon> weapon = entry->Get<RGWeapon>();
        return weapon && weapon->IsMelleIndeed();
    });
}
void RGChestBoss::OpenChest() {
    // Rolled before the list is looked at, so the stream gives up one number whatever the list
    // holds. 0 to 24 take from the list, a chance of 25 in 100.
    const int luck = rg_random.Range(0, 100);
    if (luck <= 24 && !object_list.empty() && MeleeAllows()) {
        // A single one needs no draw, which keeps the stream as it is for whatever follows.
        const Template& found = object_list[object_list.size() > 1 ? rg_random.Range(0, int(object_list.size())) : 0];
        Give(*this, found, item);
    } else
        Give(*this, Ware::DrawWeapon(finalLevel, rg_random), item);
    LiftLid(*this, anim, {"box04", "box03"});
    Burst(PlainBurst(), Position());
    Burst(GreatBurst(), Position());
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

void RGChestBig::WhenStarted() {
    buttons = object()->GetAllInChildren<RGChestBigButton>();
    // One entry for each button found, and BtnCheck uses a button's button_index as its place
    // here. Any index outside is ignored in a multiplayer game.
    buttonsPressed.assign(buttons.size(), false);
    if (const Ref<Object> board = Find("board"))
        for (int i = 0; i < board->ChildCount(); ++i) items.push_back(board->Child(i));
    finalLevel = Ware::ChestLevel() + level;
    SetUpRGRandom();
}
void RGChestBig::ItemTrigger(Ref<RGController> controller) {
    // Using the chest itself only gives a sound. It opens through its buttons, by way of BtnCheck.
    if (controller->IsLocalPlayer()) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
}
// One alone could never stand on two.
bool RGChestBig::AllStandOnButtons() const {
    const auto stands = [](const Ref<NetPlayerController>& player) { return !player->IsDead(); };
    const int heroes = int(std::ranges::count_if(NetControllerManager::Inst()->controllers, stands));
    // As many buttons must be down as heroes are alive, but at least 1 and no more than there are.
    // With 2 buttons, 4 living heroes need 2, and a single survivor needs 1.
    return std::ranges::count(buttonsPressed, true) >= std::clamp(heroes, 1, int(buttonsPressed.size()));
}
void RGChestBig::BtnCheck(int btnindex, bool value) {
    if (GameUtil::IsMultiGame()) {
        if (btnindex < 0 || btnindex >= int(buttonsPressed.size())) return;
        buttonsPressed[btnindex] = value;
        const bool all = AllStandOnButtons();
        // Asks only at the change from not enough to enough. TriggerStay repeats the same state
        // over and over, and without `asked` each repeat would press again. Once somebody steps
        // off, `asked` falls back and a new attempt is possible.
        if (std::exchange(asked, all) || !all) return;
    }
    if (const Ref<RGController> own = Focus::OwnHero())
        Focus::Press(object(), own, [&] {
            // Checked inside the callback, right before the opening, not when the button was
            // touched.
            if (CanUse()) OpenChest();
        });
}
void RGChestBig::OpenChest() {
    LiftLid(*this, anim, {"R", "L"});
    Shut(Find("button1"));
    Shut(Find("button2"));
    for (const Ref<Object>& place : items) {
        // Each place rolls for itself and has an even chance of one level less. The limits come
        // after that: a finalLevel of 7 gives 5 either way, and 0 stays 0 instead of falling to
        // -1.
        const int drop = rg_random.Range(0, 100) < 50 ? finalLevel - 1 : finalLevel;
        Give(*this, Ware::DrawWeapon(std::clamp(drop, 0, best_drop), rg_random), place, int(items.size()));
    }
    Burst(level == 0 ? PlainBurst() : GreatBurst(), Position());
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

void RGChestBigButton::WhenCreated() {
    sprite_render = Get<SpriteRenderer>();
    the_chest = PartOf<RGChestBig>(object()->Parent());
}
void RGChestBigButton::TriggerStay(Ref<Collider> other) {
    // A friend for whom he waits may fall or leave.
    if (other->Tag() == "Body_P" && the_chest && GameUtil::IsMultiGame()) the_chest->BtnCheck(button_index, true);
}
void RGChestBigButton::Press(const Ref<Collider>& other, bool down) {
    if (other->Tag() != "Body_P" || !the_chest) return;
    // Stepping on and stepping off both arrive here, so the chest's list and the sprite below
    // follow the same `down`.
    the_chest->BtnCheck(button_index, down);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    if (sprite_render) sprite_render->sprite = down ? sprite_click : sprite_ide;
}

void RGChestMaterial::WhenCreated() {
    anim = Get<Animator>();
    item = Find(place_inside);
}
void RGChestMaterial::OnItemTriggerSuccess(Ref<RGController> controller) {
    // RGItem's own part runs before the opening, so whatever it does comes before the first draw.
    RGItem::OnItemTriggerSuccess(controller);
    OpenChest();
}
void RGChestMaterial::OpenChest() {
    LiftLid(*this, anim, {"box04", "box03"});
    Give(*this, PickableDistribution::GetRandomObject(rg_random, 3, 2, 1), item);
    Burst(GreatBurst(), Position());
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

void RGChestRoomReward::WhenCreated() {
    anim = Get<Animator>();
    item = Find(place_inside);
}
void RGChestRoomReward::TriggerEnter(Ref<Collider> other) {
    // A touch is enough, without a press. In a multiplayer game the chest opens here first and the
    // host is asked afterwards.
    if (other->Tag() != "Body_P" || !can_open) return;
    OpenChest();
    if (GameUtil::IsMultiGame()) Focus::AskHost(object());
}
void RGChestRoomReward::OpenChest() {
    // Checked again because OpenChest can also be called without a touch. can_open falls before
    // the first draw, so a second call gives nothing more.
    if (!can_open) return;
    can_open = false;
    // Whoever has just begun finds weapons more often.
    int weapons_below = GameUtil::IsSingleGame() && PlayerSaveData::first_in_room < 8 ? 30 : 16;
    // No roll is below -1, so in this tutorial the weapon is ruled out: rolls under 10 still give
    // a pot, and all others give energy and perhaps coins.
    if (RGGameProcess::Inst()->InAdvToturial()) weapons_below = -1;
    // One roll picks the kind: 0 to 9 a pot, from 10 up to weapons_below a weapon, the rest
    // energy. A roll of 20 is a weapon where the limit is 30 and energy where it is 16.
    const int luck = rg_random.Range(0, 100);
    if (luck < 10) {
        // 40 to 99 give the energy pot, a chance of 60 in 100; the health pot gets the other 40.
        const std::string pot = rg_random.Range(0, 100) > 39 ? "energy_pot" : "health_pot";
        Give(*this, ResourcesUtil::Load(pot), item);
    } else if (luck < weapons_below)
        Give(*this, Ware::DrawWeapon(std::min(level + Ware::ChestLevel(), best_drop), rg_random), item);
    else {
        Find("light")->SetActive(false);  // nothing is left to look for
        for (int i = 0; i < award_count; ++i) TossOut(PrefabManager::GetPrefab(PrefabName::energy), Position(), rg_random);
        // Coins come on top of the energy, in the same number, and only with has_coin. Each toss
        // is handed rg_random too.
        for (int i = 0; has_coin && i < award_count; ++i) TossOut(PrefabManager::GetCoin(2), Position(), rg_random);
    }
    LiftLid(*this, anim, {"box04", "box03"});
    Burst(PlainBurst(), Position());
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

CLASS(Chest, RandomBehaviour) { FIELDS(audio_clip, level); }
CLASS(RGChest, Chest) { PATHS("box05/item"); }
CLASS(RGChestAppoint, Chest) {
    PATHS("box05/item");
    FIELDS(object_list);
}
CLASS(RGChestBoss, Chest) {
    PATHS("box05/item");
    FIELDS(object_list);
    METHODS(SetBossWeapon);
}
CLASS(RGChestBig, Chest) {
    PATHS("board", "L", "R");
    FIELDS(count);
}
CLASS(RGChestBigButton, Behaviour) { FIELDS(sprite_ide, sprite_click, button_index); }
CLASS(RGChestMaterial, RGItem) {
    PATHS("box05/item");
    FIELDS(audio_clip);
}
CLASS(RGChestRoomReward, RandomBehaviour) {
    PATHS("box05/item", "light");
    FIELDS(audio_clip, level, award_count, has_coin);
}
