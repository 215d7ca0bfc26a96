/*
 * Runs a stray animal that draws its kind, trails a hero and can be fed one weapon. Scout,
 * RunReflection and EndCycle form a loop that chooses the way, while EveryStep walks and heals.
 * Feeding goes from OnItemTrigger through StartEatfood to Eatfood, which destroys the weapon and
 * counts the meal. has_eat ends all feeding, pet_state allows one offer a visit, and MoveIn
 * unlocks the pets that have had enough meals.
 */
#include "game/companions/wild_controller.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/companions/companion_ways.h"
#include "game/companions/joining.h"
#include "game/data/saves/data_util.h"
#include "game/data/tables/rewards.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/util/sight.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"
#include "game/workshop/gain_windows.h"

static constexpr const char* lone_hero = "p1";

// Fetched on demand, so it also works before WhenCreated has run.
Ref<RoleAttribute> RGWildController::attribute() {
    if (!role_attribute) role_attribute = Get<RoleAttribute>();
    return role_attribute;
}

void RGWildController::WhenCreated() {
    rigibody = Get<Body>();
    anim = Get<Animator>();
    role_attribute = Get<RoleAttribute>();
    body_render = Find("img/body")->Get<SpriteRenderer>();
    DrawPet();
}

void RGWildController::DrawPet() {
    std::vector<const WildPetRandomInfo*> open;
    std::vector<int> weights;
    for (const WildPetRandomInfo& info : randomInfos)
        if (info.IsOpen) open.push_back(&info), weights.push_back(info.Weight);
    RGRandom shared;  // it begins with the level's seed: friends meet the same animal
    const WildPetRandomInfo* drawn = RandomUtil::GetRandomWeightObject(open, weights, shared);
    // With no open entry the animal keeps the kind, food and looks it was set up with.
    if (!drawn) return;
    pet_idx = drawn->PetIndex;
    if (!drawn->FoodInfos.empty()) food_infos = drawn->FoodInfos;
    need_unlock_pet = drawn->NeedUnLockPet;

    // Drawn from the same stream, after the kind, so the skin agrees between friends too. Another
    // draw put before this one would change it.
    const int skin = pet_idx == emPet::Seal ? shared.Range(0, 4) : 0;
    const std::string name = "pet_" + std::to_string(int(pet_idx)) + "_skin_" + std::to_string(skin);
    const Controller looks = Controller::Named(name);
    if (!looks) LogError("Cannot load animController named " + name + " ,please add common AssetBundle tag");
    // Missing looks are replaced by those of pet 0, so the animator isn't left without a
    // controller.
    anim->SetController(looks ? looks : Controller::Named("pet_0_skin_0"));
}

void RGWildController::WhenStarted() {
    // StartEatfood later asks RGGetPath for this object's net id.
    RGGetPath::RegisterTransform(object());
    // Keeps the first master, since Scout may overwrite master_tf; EveryStep falls back on this
    // one.
    the_master_tf = master_tf;
    if (awake) Scout();
}

// Its way.

void RGWildController::EveryStep() {
    if (!awake) return;
    WalkOrBePushed(*this, move_direction);
    if (!master_tf)
        master_tf = the_master_tf;
    else if (const float away = Distance(Position(), master_tf->Position()); away > 20) {
        // Beyond 20 units it gives up walking and is set down beside its first master. If it had
        // none, it stays where it is and follows nobody.
        master_tf = the_master_tf;
        if (master_tf) SetPosition(master_tf->Position());
    } else if (away < 2)
        Rest();
    // SetTouchable still refuses once it has eaten, so recovering doesn't make it touchable again.
    if (Recover(*role_attribute, this_reply_time, reply_time1, reply_time2)) SetTouchable(true);
}

void RGWildController::Rest() {
    move_direction = {};
    anim->SetBool("run", false);
}

void RGWildController::Scout() {
    SetHasTarget(false);
    target_obj = master_tf;
    // Once it follows the hero of that name it stops searching, and the target stays the master.
    if (master_tf && master_tf->name != lone_hero) {
        min_distance = 10;
        for (const Hit& hit :
             std::span(detect_list).first(Physics::CircleCastAll(Position(), 8, {}, 0, detect_list, MaskOf(layer_body_p)))) {
            const Ref<Object> hero = hit.object();
            const float away = Distance(hero->Position(), Position());
            // min_distance starts at 10 and shrinks with each body accepted, so a farther one
            // found later is skipped.
            if (away >= min_distance || !InSight(hero->Position(), Position(), hides_all)) continue;
            min_distance = away;
            SetHasTarget(true);
            if (hero->name == lone_hero) target_obj = master_tf = hero;
        }
    }
    FixedRotation();
    RunReflection();
}

void RGWildController::FixedRotation() { MirrorTowardsTarget(*this); }

void RGWildController::RunReflection() {
    const Vec2 way = target_obj ? target_obj->Position() - Position() : Vec2();
    const float away = way.Length();
    move_direction = {};
    // It comes within 1 unit of somebody it has spotted, but stops 2 units from a master it merely
    // follows. The random part makes it pause now and then.
    if (Random::Range(0, 10) < 8 && away > (has_target() ? 1 : 2)) {
        // Only possible with somebody spotted: at 1.5 units it may back away, whereas without
        // has_target it wouldn't move at all.
        const bool shies = away < 2 && Random::Range(0, 10) <= 2;
        move_direction = (shies ? -way : way).Normalized();
        anim->SetBool("run", true);
    }
    CallLater("EndCycle", scout_rate);
}

void RGWildController::EndCycle() {
    // A direct call would otherwise leave the booked one waiting, and two loops would run side by
    // side.
    CancelCalls("EndCycle");
    Rest();
    Scout();
}

// Its health.

void RGWildController::SetTouchable(bool on) { Get<BoxCollider>()->SetEnabled(on && !has_eat); }

void RGWildController::GetHurt(int damage) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextHurt(object(), damage, 2, Name());
    this_reply_time = 0;
    // Health never falls below 1: with 5 left, a hit of 9 leaves 1, and the animal retreats
    // instead of dying.
    role_attribute->hp = std::max(1, role_attribute->hp - damage);
    body_render->material.Switch("HIT_ON", true);
    CallLater("HitBack", .05f);
    // Must precede the return below, or the end of an earlier hit could still arrive during the
    // escape.
    CancelCalls("EndHitTrigger");
    if (role_attribute->hp == 1) return Escape();
    // The collider is off after a hit, so a burst of blows in quick succession counts once.
    SetTouchable(false);
    CallLater("EndHitTrigger", .5f);
}
void RGWildController::HitBack() { body_render->material.Switch("HIT_ON", false); }
void RGWildController::Escape() { SetTouchable(false); }

// Feeding it.

void RGWildController::TriggerEnter(Ref<Collider> other) {
    // It trails the hero into fights, and must not take his attack button there.
    if (const Ref<RGController> hero = Focus::HeroOf(other); hero && !has_eat && !RGGameSceneManager::FightIsOn())
        Focus::Take(hero, object(), ScriptLocalization::Get("item/wild_feed"), label_height);
}

void RGWildController::TriggerExit(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    Focus::Leave(hero, object());
    // Leaving resets the visit, so after a wrong weapon the hero can step away and offer another.
    pet_state = 0;
}

bool RGWildController::CanEat(const Ref<Object>& food) const {
    // Compared by object name, as the weapon in hand is another object than the template in the
    // list.
    return food->Get<RGWeapon>() && std::ranges::any_of(food_infos, [&](const Template& liked) { return liked->name == food->name; });
}

void RGWildController::OnItemTrigger(Ref<RGController> hero) {
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    if (pet_state != 0 || has_eat) return;
    const Ref<RGWeapon> offered = hero->hand->front_weapon;
    const bool tasty = offered && CanEat(offered->object());
    // Returns before pet_state rises, so the hero may try again without stepping away.
    if (tasty && Joining::Refused(hero->object())) return;
    if (tasty) {
        // The weapon must leave the hero's hand before StartEatfood, which may destroy it.
        NetPlayerController::ChangeWeaponAtOnce(hero, offered->object(), "BeFed");
        StartEatfood(offered->object());
        if (std::ranges::count(hammer_name_list, offered->Name())) SayAbove(hero->object(), ScriptLocalization::Get("eat_a_hammer"), 1);
    }
    Focus::Say(object(), tasty ? "(~▽~)" : "(╬ﾟдﾟ)", label_height, 2);
    ++pet_state;
}

void RGWildController::StartEatfood(Ref<Object> food) {
    BeSated();
    // The other players only mark the animal as fed; the meal itself is recorded here.
    if (GameUtil::IsMultiGame()) RGGameInfo::Inst()->SendCustomMessage(RGGetPath::GetNetId(object()), "BeSated");
    BattleData::data().AddPetAddition(RGGameConst::WILD_PET_BATTLE);
    BattleData::data().petAdditionSkin = anim->controller.Name();
    target_food = food->Get<RGWeapon>();
    Eatfood(target_food);
}

void RGWildController::BeSated() {
    // From now on SetTouchable(true) has no effect, whoever calls it.
    has_eat = true;
    SetTouchable(false);
}

void RGWildController::StopEatfood(Ref<Object> food) {
    if (CanEat(food) && food->Get<RGWeapon>() == target_food) target_food = {};
}

// It has been fed three times, counting this level's meals.
static bool IsTame(emPet pet) { return RGGameProcess::Inst()->finds.CountOf(RGGameConst::GetFeedPetStr(pet)) > 2; }

// Meals are only counted while playing; the lasting unlock is written here, and pets already
// unlocked are passed over.
void RGWildController::MoveIn() {
    for (int pet = 0; pet < pet_count; ++pet)
        if (IsTame(emPet(pet)) && !DataUtil::GetPetUnlock(pet)) DataUtil::SetPetUnlock(pet, true);
}

void RGWildController::Eatfood(Ref<RGWeapon> food) {
    // Food is eaten only if it is still the chosen one and its collider is on, so a call for
    // another weapon destroys nothing.
    if (!food || food != target_food || !food->Get<BoxCollider>()->Enabled()) return;
    Destroy(food->object());
    if (!need_unlock_pet) return;
    ++RGGameProcess::Inst()->finds.events[RGGameConst::GetFeedPetStr(pet_idx)];
    // Tested after the count has gone up: two earlier meals and this one make 3, which is above 2,
    // so the window shows.
    if (!IsTame(pet_idx) || DataUtil::GetPetUnlock(int(pet_idx))) return;
    const PetRewardInfo pet(pet_idx);
    UIWinodwShowObject::ShowUIWinowObject(pet.GetSprite(), pet.GetName());
}

// Its looks.

void RGWildController::OnSkinChanged(int index) {
    if (index == 9) Clone(ResourcesUtil::Load("pet_tap_handler"), object());
}

void RGWildController::UpgradeWildPet() {
    ++lv;
    // lv 2 gives 1.2 and lv 3 gives 1.4; from 4 on the size stays at 1.6, though lv keeps rising.
    object()->SetLocalScale(lv >= 4 ? 1.6f : lv == 3 ? 1.4f : lv == 2 ? 1.2f : 1);
}

RECORD(WildPetRandomInfo) { FIELDS(PetIndex, Weight, NeedUnLockPet, FoodInfos, IsOpen); }
CLASS(RGWildController, RGBaseController) {
    PATHS("img/body");
    FIELDS(randomInfos, food_infos, master_tf, reply_time1, reply_time2, scout_rate, label_height, hammer_name_list);
    // CallLater and the network message use these names as strings, so renaming a method means
    // changing its string as well.
    METHODS(EndCycle, HitBack, EndHitTrigger, OnSkinChanged, UpgradeWildPet, BeSated);
}
