// A floor with nothing on it but whom one puts there. Tests take it as the fixture in arena.h.
#pragma once

#include "../open_game.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/save_manager.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/run/game_scene_manager.h"
#include "game/weapons/hand.h"

// Stands where it was put, and writes down what it feels.
class Dummy : public RGController {
public:
    std::vector<int> hurts;
    int pushed = 0;
    void WhenCreated() override { SetAttribute(Get<RoleAttribute>()); }
    void WhenStarted() override {}
    void WhenDestroyed() override {}
    void EveryFrame() override {}
    void EveryStep() override {}
    Ref<RoleAttribute> attribute() override { return Get<RoleAttribute>(); }
    void SetAttribute(Ref<RoleAttribute>) override {}
    void GetHurt(int damage, Ref<Object>) override { hurts.push_back(damage); }
    void Dizzy(float time) override { dizzy_for = time; }
    float dizzy_for = 0;
};

inline Ref<RGGameSceneManager> OpenBareFloor() {
    OpenEmptyWorld();
    Object::Make("save_manager")->Add<RGSaveManager>()->SetEnabled(false);  // what the dead drop asks for it
    Random::Seed(5);
    return AddSceneManager();
}

inline Ref<Dummy> AddHero(Vec2 at) {
    const Ref<Object> body = Object::Make("hero");
    body->tag = "Body_P";
    body->layer = layer_body_p;
    body->SetPosition(at);
    body->Add<Body>()->SetKind(Body::kinematic_body);
    const Ref<BoxCollider> box = body->Add<BoxCollider>();
    box->SetTrigger(true);
    box->SetOffset({0, .7f});
    box->SetSize({.8f, 1.3f});
    body->Add<RoleAttribute>()->camp = 1;
    const Ref<Dummy> hero = body->Add<Dummy>();
    hero->hand = Object::Make("hand", body)->Add<RGHand>();  // a curse asks for it
    hero->hand->SetEnabled(false);
    return hero;
}

// Awake and on its own, unless told otherwise.
inline Ref<RGEController> AddEnemy(const std::string& kind, Vec2 at, int seed = 3, bool awake = true) {
    const Ref<RGEController> enemy = Clone(ResourcesUtil::Load(kind), at)->Get<RGEController>();
    enemy->SetRGRandomSeed(seed);
    enemy->start_awake = awake;
    return enemy;
}
