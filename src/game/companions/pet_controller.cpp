/*
 * Moves, thinks and heals for a creature that follows a master. Two loops run side by side:
 * EveryStep walks along move_direction, keeps it near its master and lets it recover, while Scout
 * picks a target and RunReflection chooses a direction or a bite, then books EndCycle, which
 * starts Scout again. They meet in move_direction, target_obj and has_target. Whether enemies are
 * looked for at all depends on state, which game events, hits, defeat and recovery change.
 */
#include "game/companions/pet_controller.h"

#include <nlohmann/json.hpp>

#include "engine/graphics/figure.h"
#include "game/characters/controller.h"
#include "game/companions/joining.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/aisle.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/furniture_gains.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/relatives.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_scene_manager.h"

Ref<RoleAttribute> RGPetController::attribute() {
    // Fetched on first use, so that SetSourceObject can set the camp even before WhenCreated has
    // run.
    if (!role_attribute) role_attribute = Get<RoleAttribute>();
    return role_attribute;
}

void RGPetController::SetMaster(Ref<Object> master) {
    if (Joining::Allowed()) master_tf = master;
}
void RGPetController::SetSourceObject(Ref<Object> value) {
    // Unlike SetMaster this doesn't ask Joining, and it takes over the camp when the value belongs
    // to a hero.
    master_tf = value;
    if (const Ref<RGController> hero = PartOf<RGController>(value)) attribute()->camp = hero->camp();
}

void RGPetController::WhenCreated() {
    rigibody = Get<Body>();
    anim = Get<Animator>();
    role_attribute = Get<RoleAttribute>();
    const Ref<Object> body = Find("img/body");
    body_render = PartOf<SpriteRenderer>(body);
    // Called to its master's side it stands on the same spot. It is drawn as if it stood a little farther back, so as not to hide him.
    if (const Ref<Figure> figure = Get<Figure>()) figure->lift = -.4f;
}

void RGPetController::WhenStarted() {
    const Ref<RoleAttribute> own = attribute();
    if (BattleData::data().HasBuff(emBuff::ExpertPet)) {
        reply_time1 = 2, reply_time2 = 1;
        damage += 3;
        own->max_hp += 10;
    }
    const int food = PlayerSaveData::furniture_pet_food_level;
    own->max_hp += FurnitureGains::PetHealth(food);
    damage += FurnitureGains::PetBite(food);
    // Filled up only after every raise of max_hp above; earlier, a pet with ExpertPet would start
    // at least 10 short of its maximum.
    own->hp = own->max_hp;
    if (!summon) {
        // A pet that isn't unlocked is replaced by number 0, in the player's data too and not just
        // for this look.
        if (!DataUtil::GetPetUnlock(PlayerSaveData::pet_index)) PlayerSaveData::pet_index = 0;
        const int index = PlayerSaveData::pet_index;
        if (const Controller looks = Controller::Named("pet_" + std::to_string(index) + "_skin_0"); anim && looks)
            anim->SetController(looks);
        SendDown(object(), "OnSkinChanged", Data(index));
    }
    AddDelegate();
    if (awake) Scout();
}

void RGPetController::AddDelegate() {
    RGGameSceneManager::Listen(this, &RGPetController::OnGameStateChange);
    // In such a mode it looks for enemies from the start, without waiting to be told of a fight.
    if (ModeTraits::Of(BattleData::data().gameMode).restless) state = 1;
}
void RGPetController::RemoveDelegate() { RGGameSceneManager::StopListening(this, &RGPetController::OnGameStateChange); }
void RGPetController::OnGameStateChange(int game_state) {
    if (game_state == RGGameSceneManager::fight) state = 1;
    if (game_state == RGGameSceneManager::idle) state = 0;
}

// Its way.

void RGPetController::EveryStep() {
    if (!awake) return;
    Walk();
    FollowMaster(min_follow_distance, max_follow_distance);
    ReplyingHP();
}

void RGPetController::Walk() { WalkOrBePushed(*this, move_direction); }

void RGPetController::WalkOrLieStill() {
    // The dead still slide while a push above 1 lasts. After that the first step switches the
    // feet's collider off, and the next one finds it off and ends awake. Without a collider awake
    // ends at once.
    if (!dead || inertial_vel > 1) return Walk();
    rigibody->SetVelocity({});
    const Ref<Object> feet = Find("collider");
    const Ref<Collider> solid = PartOf<Collider>(feet);
    if (solid && solid->Enabled())
        solid->SetEnabled(false);
    else
        awake = false;
}

// Does at most one thing a step, and shut doors go first. With 2 and 20: at 21 away it jumps to
// him, at 1.5 it rests unless it has a target, and at 10 it keeps the direction that its mind has
// chosen.
void RGPetController::FollowMaster(float stops_within, float jumps_beyond) {
    if (!master_tf) return;
    const float away = Distance(Position(), master_tf->Position());
    // Whoever walks behind him would be shut out of his fights.
    if (const std::optional<Vec2> inside = BehindShutDoors(Position(), FeetOf(master_tf)))
        SetPosition(*inside);
    else if (away > jumps_beyond)
        SetPosition(FeetOf(master_tf));
    else if (away < stops_within && !has_target())
        Rest();
}

void RGPetController::HurryBetweenFights(int game_state) {
    // Named with its class, so that an override of OnGameStateChange can call this helper without
    // being called again from here.
    RGPetController::OnGameStateChange(game_state);
    if (game_state == RGGameSceneManager::idle) role_attribute->speed_rate += .5f;
    if (game_state != RGGameSceneManager::fight) return;
    if (master_tf) SetPosition(FeetOf(master_tf));
    // Takes off what idle has added, so the speed returns to the same value only as long as idle
    // and fight alternate.
    role_attribute->speed_rate -= .5f;
}

void RGPetController::Rest() {
    move_direction = {};
    anim->SetBool("run", false);
}
void RGPetController::GoTowards(Vec2 place) {
    move_direction = (place - Position()).Normalized();
    anim->SetBool("run", true);
}
void RGPetController::TurnTo(float x, float y) {
    const Vec2 normal = Vec2{x, y}.Normalized();
    // Mirrors the part that runs into the surface and keeps the part along it. Moving (.6, .8)
    // against a normal of (-1, 0): the dot product is -.6, so (1.2, 0) is subtracted and (-.6, .8)
    // remains.
    move_direction -= normal * (2 * Dot(move_direction, normal));
}

// Its mind. Pets aren't part of what players have to agree on: they draw from no seeded stream.

void RGPetController::Scout() {
    LookForEnemies();
    FixedRotation();
    RunReflection();
}

void RGPetController::LookForEnemies(const Scan& scan) {
    SetHasTarget(false);
    // The master is only something to look at: has_target stays false, so nothing closes in on him
    // or bites him.
    target_obj = master_tf;
    if (state == 1) TakeNearestEnemy(scan);
}

void RGPetController::TakeNearestEnemy(const Scan& scan) {
    const Ref<Object> enemy =
        NearestInSight(Position(), {.radius = scan.radius, .walls = scan.blocking, .considered = scan.limited ? 8 : 0});
    // With no enemy in sight target_obj keeps its former value, so has_target has to be asked
    // before it is used.
    SetHasTarget(bool(enemy));
    if (enemy) target_obj = enemy;
}

bool RGPetController::TargetWithin(float range) {
    return has_target() && target_obj && Distance(target_obj->Position(), Position()) < range;
}

void RGPetController::FixedRotation() { MirrorTowardsTarget(*this); }

void RGPetController::TurnTowards(Vec2 way) {
    // Turns only when the way points to the other side; straight up or down keeps the present one.
    if (way.x * float(facing()) < 0) {
        SetFacing(-facing());
        object()->SetLocalFlip(facing() < 0);
    }
    // Measured from the horizontal on the side it faces, because the flip mirrors the rest. Both
    // (1, 1) and (-1, 1) give 45, and no way at all gives 0.
    fixed_angle = way == Vec2() ? 0 : Atan2(way.y, std::abs(way.x));
}

// Near enough to bite: a unit from its middle, or as far from the edge of a boss, whose body keeps everybody away from there.
static bool Reaches(const Ref<Object>& target, Vec2 from) {
    const Ref<RGEController> enemy = target->Get<RGEController>();
    const Ref<Collider> body = enemy ? enemy->bodyCol() : Ref<Collider>();
    return Distance(target->Position(), from) <= 1 || (body && Distance(body->ClosestPoint(from), from) <= .7f);
}

void RGPetController::RunReflection() {
    // One draw serves all branches. At 8 it stands still, with or without a target out of reach;
    // at 5 it walks, but doesn't bite. Within reach and not biting it also stands, as EndCycle has
    // called Rest before.
    const int mood = Random::Range(0, 10);
    if (!has_target())
        ReturnToMaster(mood <= 7);
    else if (Reaches(target_obj, Position())) {
        if (mood <= 4 && can_atk) AtkProcess();
    } else if (mood < 8)
        CloseIn();
    else
        move_direction = {};
    // Keeps the mind going: without this call no further Scout would come. An override of
    // RunReflection has to book it as well.
    CallLater("EndCycle", scout_rate);
}

void RGPetController::CloseIn() {
    GoTowards(target_obj->Position());
    if (TargetWithin(2) && Random::Range(0, 10) <= 2) move_direction = -move_direction;
}

void RGPetController::ReturnToMaster(bool willing) {
    if (willing && master_tf && Distance(master_tf->Position(), Position()) > 2)
        GoTowards(master_tf->Position());
    else
        move_direction = {};
}

// Unwilling with a target, it stands still instead of leaving the fight, because ReturnToMaster
// then gets false. Without a target, willing means going back to him.
void RGPetController::CloseInOrReturn(bool willing) {
    if (has_target() && willing)
        CloseIn();
    else
        ReturnToMaster(willing && !has_target());
}

void RGPetController::EndCycle() {
    // Drops a call still waiting when this one came from elsewhere; otherwise two chains of
    // decisions would run from then on.
    CancelCalls("EndCycle");
    Rest();
    Scout();
}

void RGPetController::AtkProcess() {
    StartAttack();
    Bite();
}

void RGPetController::StartAttack(std::string_view trigger) {
    anim->SetTrigger(trigger);
    can_atk = false;
    // The pause counts from the start of the attack, not from its end. Until then can_atk keeps
    // RunReflection from biting.
    CallLater("TurnToCanAtk", atk_cd);
}

void RGPetController::Bite() {
    const Ref<RGEController> enemy = PartOf<RGEController>(target_obj);
    if (!enemy) return;
    // Read before the hurt, so that the effect appears where the bite landed, whatever GetHurt
    // does to the enemy.
    const Vec2 place = enemy->Position();
    enemy->GetForce(rigibody->Velocity(), float(3 * damage));
    // The master gets the credit; without one the pet stands in for him.
    enemy->GetHurt(damage, master_tf ? master_tf : object());
    if (const Template bite = ResourcesUtil::Load("pet_atk_effect")) Clone(bite, place);
}

// Its health.

void RGPetController::GetHurt(int hurt) {
    // Each hit starts the wait for recovery anew.
    this_reply_time = 0;
    Flinch(hurt);
    CallLater("HitBack", .05f);
    // The last point is never taken. With 4 health a hit of 2 leaves 2 and half a second out of
    // reach; with 3 it leaves 1, and that already counts as beaten.
    if (role_attribute->hp > 1) return StartHitTrigger(.5f);
    role_attribute->hp = 1;
    Escape();
}

void RGPetController::ShowHurt(int hurt) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextHurt(object(), hurt, 2, Name());
}
void RGPetController::Flinch(int hurt) {
    ShowHurt(hurt);
    state = 1;  // it fights back, also where nobody has told of a fight
    role_attribute->hp -= hurt;
    if (body_render) body_render->material.Switch("HIT_ON", true);
}
bool RGPetController::LosesLife(int hurt) {
    // Nothing here ends the flash that Flinch begins, unlike in GetHurt: the caller or its clip
    // has to call HitBack.
    Flinch(hurt);
    if (role_attribute->hp > 0) {
        StartHitTrigger(.5f);
        return false;
    }
    role_attribute->hp = 0;
    return true;
}

void RGPetController::HitBack() {
    if (body_render) body_render->material.Switch("HIT_ON", false);
}
void RGPetController::SetTouchable(bool on) {
    if (const Ref<BoxCollider> box = Get<BoxCollider>()) box->SetEnabled(on);
}
void RGPetController::StartHitTrigger(float time) {
    // A new hit replaces the end booked by the one before, so the full time runs from the latest.
    CancelCalls("EndHitTrigger");
    SetTouchable(false);
    CallLater("EndHitTrigger", time);
}
void RGPetController::EndHitTrigger() { SetTouchable(true); }

void RGPetController::Escape() {
    // A hit taken just before must not make it touchable again.
    CancelCalls("EndHitTrigger");
    // Beaten, it finds no targets and merely follows its master, until ReplyingHP undoes all three
    // of these.
    state = 0;
    SetTouchable(false);
    anim->SetBool("dead", true);
}

void RGPetController::ReplyingHP() {
    // Runs each step that it is awake; the lines below wait for Recover to say yes. They set state
    // to 1 whether or not a fight is on.
    if (!Recover(*role_attribute, this_reply_time, reply_time1, reply_time2)) return;
    SetTouchable(true);
    state = 1;
    anim->SetBool("dead", false);
}

void RGPetController::HideLockShadow() {
    if (const Ref<Object> shadow = Find("shadow_lock")) shadow->Get<SpriteRenderer>()->SetEnabled(false);
}

void RGPetController::LieDown() {
    SetTouchable(false);
    dead = true;
    // CancelCalls would drop the waiting HitBack and leave the body flashing for good, so it is
    // done now. The waiting EndHitTrigger goes too, which keeps the body untouchable.
    if (IsCallPending("HitBack")) HitBack();
    CancelCalls();
    if (body_render) body_render->order = 0;
    HideLockShadow();
}

void RGPetController::StopActing() {
    RGPetController::Escape();
    // Stops EveryStep, and with it ReplyingHP, which would otherwise raise it again. Walk no
    // longer sets the speed either, so that is cleared by hand below.
    awake = false;
    CancelCalls("EndCycle");  // or the next fight would make its remains bite
    target_obj = {};
    SetHasTarget(false);
    rigibody->SetVelocity({});
    if (const Ref<Object> feet = Find("collider")) feet->SetActive(false);
    HideLockShadow();
}

// Its looks.

void RGPetController::GetGray() { body_render->material.Switch("GRAY_ON", true); }
void RGPetController::GrayBack() { body_render->material.Switch("GRAY_ON", false); }

void RGPetController::OnSkinChanged(int index) {
    if (index == int(emPet::Bug)) {
        StartRoutine(PetBugHandler());
        return;
    }
    if (index == int(emPet::Seal)) {
        // The remainder lies between -3 and 3, so skins 0 to 3 come out, the same one for the
        // whole run: a seed of -6 gives -2, hence 2.
        const int skin = std::abs(BattleData::data().gameSeed % 4);
        if (const Controller looks = Controller::Named("pet_12_skin_" + std::to_string(skin))) anim->SetController(looks);
    } else if (index == int(emPet::Tap)) {
        if (const Template handler = ResourcesUtil::Load("pet_tap_handler")) Clone(handler, object())->SetLocalPosition({});
    } else
        StopRoutine("PetBugHandler");
}

Routine RGPetController::PetBugHandler() {
    for (float glitch = 0;;) {
        if (glitch > 0)
            glitch -= .1f;
        else if (Random::Range(0, 1000) <= 9) {
            const float one = Random::Range(.25f, 2.5f), other = Random::Range(.25f, 2.5f);
            // The smaller of two draws favours short glitches. It counts down in seconds: .25 goes
            // to .15, .05 and -.05, so err goes off at the third tick.
            glitch = std::min(one, other);
        }
        if (anim->GetBool("err") != (glitch > 0)) anim->SetBool("err", glitch > 0);
        co_await Seconds{.1f};
    }
}

CLASS(RGPetController, RGBaseController) {
    PATHS("img/body");
    FIELDS(state, damage, reply_time1, reply_time2, scout_rate, atk_cd, summon, min_follow_distance, max_follow_distance);
    // CallLater and SendDown reach these by name, so a renamed method has to change in both
    // places.
    METHODS(EndCycle, TurnToCanAtk, HitBack, EndHitTrigger, OnSkinChanged);
}
