// A shooting range: somebody who holds a weapon, and targets that write down what happens to them.
#pragma once

#include <gtest/gtest.h>

#include "../bare_world.h"
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/bullet_trigger.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/weapons/hand.h"

// Both lists keep the order in which things arrived, and nothing empties them between two shots.
struct Felt {
    std::vector<int> hurts;
    std::vector<float> pushes;
};

// Stands still, and lives for ever.
class Stake : public RGEController {
public:
    Felt felt;
    void WhenStarted() override {}
    void WhenDestroyed() override {}
    void EveryFrame() override {}
    void EveryStep() override {}
    // Writes the damage down and doesn't hand it on to the base class, so a target can be hit any
    // number of times.
    void GetHurt(int damage, Ref<Object>) override { felt.hurts.push_back(damage); }
    void GetForce(Vec2, float force) override { felt.pushes.push_back(force); }
};

// A hero of flesh, without a life of his own.
class Visitor : public RGController {
public:
    Felt felt;
    void WhenCreated() override {}
    void WhenStarted() override {}
    void WhenDestroyed() override {}
    void EveryFrame() override {}
    void EveryStep() override {}
    int facing() override { return 1; }
    // Looks on its own object, where Stand has put the attribute before the controller.
    Ref<RoleAttribute> attribute() override { return Get<RoleAttribute>(); }
    void GetHurt(int damage, Ref<Object>) override { felt.hurts.push_back(damage); }
};

// Runs out of energy, as heroes do.
class Purse : public RoleAttribute {
public:
    int coins = 1000;
    int energy() override { return coins; }
    // Adds without an upper limit and ignores both flags, so a test can reckon with plain numbers.
    void RestoreEnergy(int value, bool, bool) override { coins += value; }
};

class Marksman : public RGBaseController {
public:
    // Runs when the component is created, so the attribute must already be on the object; Hold
    // adds the Purse first for this reason.
    void WhenCreated() override { SetAttribute(Get<RoleAttribute>()); }
};

// One file of each test program says this.
#define DESCRIBE_RANGE              \
    CLASS(Stake, RGEController) {}  \
    CLASS(Visitor, RGController) {} \
    CLASS(Purse, RoleAttribute) {}  \
    CLASS(Marksman, RGBaseController) {}

// Gives each test an empty world and clears it afterwards, so that no target or weapon is left for
// the next one.
class Range : public BareWorld {
protected:
    void SetUp() override {
        OpenEmptyWorld();
        // The same seed before each test keeps chance from depending on which tests ran earlier.
        Random::Seed(5);
    }
    void TearDown() override { World::Clear(); }

    // Builds a body that can be hit. T comes last, so that it finds the collider and the attribute
    // in place when it is created.
    template <class T> static Ref<T> Stand(Vec2 at, const char* tag, int layer, Vec2 size = {1, 1}) {
        const Ref<Object> body = Object::Make(tag);
        body->tag = tag;
        body->layer = layer;
        body->SetPosition(at);
        body->Add<Body>()->SetKind(Body::kinematic_body);
        body->Add<BoxCollider>()->SetSize(size);
        body->Add<RoleAttribute>();
        return body->Add<T>();
    }
    static Ref<Stake> AddStake(Vec2 at) { return Stand<Stake>(at, "Body_E", layer_body_e); }

    // A weapon in somebody's hand, who looks to the right.
    static Ref<RGWeapon> Hold(const std::string& name, Vec2 at = {}) {
        const Ref<Object> holder = Object::Make("marksman");
        holder->SetPosition(at);
        holder->Add<Purse>()->camp = 1;
        const Ref<Marksman> marksman = holder->Add<Marksman>();
        const Ref<Object> hand = Object::Make("h1", holder);
        const Template found = ResourcesUtil::Load(name);
        // An unknown name gives an empty reference, which callers with names of unsure origin have
        // to check. The holder and his hand are made by then and stay in the world.
        if (!found) return {};
        const Ref<RGWeapon> weapon = Clone(found)->Get<RGWeapon>();
        weapon->object()->name = name;
        // The weapon gets its controller before it is put into the hand, so it knows its holder
        // from then on.
        weapon->SetController(marksman);
        weapon->SetWeaponFront(hand, 7);
        return weapon;
    }
    // A hero with two hands and a back.
    static Ref<RGHand> MakeHand() {
        const Ref<Visitor> hero = Stand<Visitor>({}, "Body_P", layer_body_p);
        const Ref<Object> img = Object::Make("img", hero->object());
        Object::Make("back", img);
        const Ref<RGHand> hand = Object::Make("h1", img)->Add<RGHand>();
        // Hero and hand refer to each other, so both directions have to be set.
        hero->hand = hand;
        hand->SetController(hero);
        return hand;
    }
    // Hands out the number itself, so a test can read it or set it. It takes a weapon from Hold,
    // as the hero of MakeHand carries no Purse.
    static int& Energy(const Ref<RGWeapon>& weapon) { return weapon->controller->Get<Purse>()->coins; }
};
