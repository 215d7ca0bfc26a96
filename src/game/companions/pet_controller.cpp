#include "game/companions/pet_controller.h"

#include <nlohmann/json.hpp>

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/run/game_scene_manager.h"
#include "game/foundation/run/game_util.h"
#include "game/foundation/startup/resources_util.h"
#include "game/hud/hud_canvas.h"

Ref<RoleAttribute> RGPetController::attribute() {
    if (!role_attribute) role_attribute = Get<RoleAttribute>();
    return role_attribute;
}

void RGPetController::SetMaster(Ref<Object> master) {
    if (!BattleData::data().CompareFactor(emBattleFactor::AllAlone)) master_tf = master;
}
void RGPetController::SetSourceObject(Ref<Object> value) {
    master_tf = value;
    if (const Ref<RGController> hero = value ? value->Get<RGController>() : Ref<RGController>()) attribute()->camp = hero->camp();
}

void RGPetController::WhenCreated() {
    rigibody = Get<Body>();
    anim = Get<Animator>();
    role_attribute = Get<RoleAttribute>();
    const Ref<Object> body = Find("img/body");
    body_render = body ? body->Get<SpriteRenderer>() : Ref<SpriteRenderer>();
}

static void Tell(const Ref<Object>& object, std::string_view method, const Data& value) {
    object->Send(method, value);
    for (int i = 0; i < object->ChildCount(); ++i) Tell(object->Child(i), method, value);
}

void RGPetController::WhenStarted() {
    const Ref<RoleAttribute> own = attribute();
    if (BattleData::data().HasBuff(emBuff::ExpertPet)) {
        reply_time1 = 2, reply_time2 = 1;
        damage += 3;
        own->max_hp += 10;
    }
    const int food = PlayerSaveData::furniture_pet_food_level;
    own->max_hp += 3 * std::min(food, 3);
    damage += std::max(0, food - 3);
    own->hp = own->max_hp;
    if (!summon) {
        if (!DataUtil::GetPetUnlock(PlayerSaveData::pet_index)) PlayerSaveData::pet_index = 0;
        const int index = PlayerSaveData::pet_index;
        if (const Controller looks = Controller::Named("pet_" + std::to_string(index) + "_skin_0"); anim && looks)
            anim->SetController(looks);
        Tell(object(), "OnSkinChanged", Data(index));
    }
    AddDelegate();
    if (awake) Scout();
}

void RGPetController::AddDelegate() { RGGameSceneManager::Listen(this, &RGPetController::OnGameStateChange); }
void RGPetController::RemoveDelegate() { RGGameSceneManager::StopListening(this, &RGPetController::OnGameStateChange); }
void RGPetController::OnGameStateChange(int game_state) {
    if (game_state == RGGameSceneManager::fight) state = 1;
    if (game_state == RGGameSceneManager::idle) state = 0;
}

// Its way.

void RGPetController::EveryStep() {
    if (!awake) return;
    if (inertial_vel > 1) {
        rigibody->SetVelocity(force_direction.Normalized() * inertial_vel);
        inertial_vel *= friction;
    } else
        rigibody->SetVelocity(move_direction.Normalized() * (role_attribute->speed * (1 + role_attribute->speed_rate)));
    if (master_tf) {
        const float away = Distance(Position(), master_tf->Position());
        if (away > max_follow_distance)
            SetPosition(master_tf->Position());
        else if (away < min_follow_distance)
            Rest();
    }
    ReplyingHP();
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
    move_direction -= normal * (2 * Dot(move_direction, normal));
}

// Its mind.

void RGPetController::Scout() {
    SetHasTarget(false);
    target_obj = master_tf;
    if (state == 1) {
        const Vec2 eye{0, .5f};
        const int seen = Physics::CircleCastAll(Position(), 12, {}, 0, detect_list, MaskOf(layer_body_e));
        min_distance = 100;
        for (int i = 0; i < seen; ++i) {
            const Ref<Object> enemy = detect_list[i].object();
            const float away = Distance(enemy->Position(), Position());
            if (away >= min_distance || Physics::Line(enemy->Position() + eye, Position() + eye, MaskOf(layer_wall))) continue;
            min_distance = away;
            target_obj = enemy;
            SetHasTarget(true);
        }
    }
    FixedRotation();
    RunReflection();
}

void RGPetController::FixedRotation() {
    if (!target_obj) return;
    const float to = target_obj->Position().x - Position().x;
    if (to * float(facing()) >= 0) return;
    SetFacing(-facing());
    object()->SetLocalScale({float(facing()), 1});
}

void RGPetController::RunReflection() {
    // Pets aren't part of what players have to agree on.
    const int mood = Random::Range(0, 10);
    if (has_target()) {
        const float away = Distance(target_obj->Position(), Position());
        if (away <= 1) {
            if (mood <= 4 && can_atk) AtkProcess();
        } else if (mood < 8) {
            GoTowards(target_obj->Position());
            if (away < 2 && Random::Range(0, 10) <= 2) move_direction = -move_direction;
        } else
            move_direction = {};
    } else if (mood <= 7 && master_tf && Distance(master_tf->Position(), Position()) > 2)
        GoTowards(master_tf->Position());
    else
        move_direction = {};
    CallLater("EndCycle", scout_rate);
}

void RGPetController::EndCycle() {
    CancelCalls("EndCycle");
    Rest();
    Scout();
}

void RGPetController::AtkProcess() {
    anim->SetTrigger("atk");
    can_atk = false;
    CallLater("TurnToCanAtk", atk_cd);
    if (const Ref<RGEController> enemy = target_obj->Get<RGEController>()) {
        enemy->GetForce(rigibody->Velocity(), float(3 * damage));
        enemy->GetHurt(damage, master_tf ? master_tf : object());
    }
    if (const Template bite = ResourcesUtil::Load("pet_atk_effect")) Clone(bite, target_obj->Position());
}

// Its health.

void RGPetController::GetHurt(int hurt) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextHurt(object(), hurt, 2, Name());
    this_reply_time = 0;
    role_attribute->hp -= hurt;
    if (body_render) body_render->material.Switch("HIT_ON", true);
    CallLater("HitBack", .05f);
    if (role_attribute->hp > 1) return StartHitTrigger(.5f);
    role_attribute->hp = 1;
    Escape();
}
void RGPetController::HitBack() {
    if (body_render) body_render->material.Switch("HIT_ON", false);
}
void RGPetController::SetTouchable(bool on) {
    if (const Ref<BoxCollider> box = Get<BoxCollider>()) box->SetEnabled(on);
}
void RGPetController::StartHitTrigger(float time) {
    CancelCalls("EndHitTrigger");
    SetTouchable(false);
    CallLater("EndHitTrigger", time);
}
void RGPetController::EndHitTrigger() { SetTouchable(true); }

void RGPetController::Escape() {
    // A hit taken just before must not make it touchable again.
    CancelCalls("EndHitTrigger");
    state = 0;
    SetTouchable(false);
    anim->SetBool("dead", true);
}

void RGPetController::ReplyingHP() {
    RoleAttribute& own = *role_attribute;
    if (own.hp >= own.max_hp) return;
    this_reply_time += Time::Delta();
    if (this_reply_time < reply_time1 + reply_time2) return;
    own.hp += own.max_hp / 5;
    this_reply_time = reply_time1;
    if (own.hp < own.max_hp) return;
    own.hp = own.max_hp;
    SetTouchable(true);
    state = 1;
    anim->SetBool("dead", false);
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
            glitch = std::min(one, other);
        }
        if (anim->GetBool("err") != (glitch > 0)) anim->SetBool("err", glitch > 0);
        co_await Seconds{.1f};
    }
}

CLASS(RGPetController, RGBaseController) {
    PATHS("img/body");
    FIELDS(damage, reply_time1, reply_time2, scout_rate, atk_cd, summon, min_follow_distance, max_follow_distance);
    METHODS(EndCycle, TurnToCanAtk, HitBack, EndHitTrigger, OnSkinChanged);
}
