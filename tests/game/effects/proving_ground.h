// An empty floor on which a test puts walls, boxes and posts, and lets beams and blasts loose on them.
#pragma once

#include "../enemies/arena.h"
#include "engine/core/log.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/damage_carrier.h"
#include "game/companions/pet_controller.h"
#include "game/objects/box.h"

// These opaque declarations make both enums complete types, which is enough for the vectors that
// Anew takes; their enumerators aren't needed here.
enum class emBattleFactor;

enum class emBuff;

using Hurts = std::vector<int>;

// An enemy that stands still, lives for ever, and writes down what happens to it.
class Post : public RGEController {
public:
    Hurts hurts;
    std::vector<float> pushes;
    Ref<Object> hurt_by;

    // The base's own creation step is replaced, so the attribute has to be fetched here. Stand
    // adds it before the Post for that reason.
    void WhenCreated() override { role_attribute = Get<RoleAttribute>(); }
    void WhenStarted() override {}
    void WhenDestroyed() override {}
    void EveryFrame() override {}
    void EveryStep() override {}
    void Dizzy(float, bool) override {}
    // Keeps the strength and drops the direction. No inertia is set, so the post stays where it
    // is.
    void GetForce(Vec2, float force) override { pushes.push_back(force); }
    void GetHurt(int damage, Ref<Object> source) override {
        // Notes the damage as left by the enemy's own processing, not the raw amount. No hit
        // points are taken off here, so a post can be hit again and again.
        hurts.push_back(OnEnemyDamageProcess(damage, true));
        hurt_by = source;
    }
};

class StuffedPet : public RGPetController {
public:
    Hurts hurts;

    void WhenCreated() override {}
    void WhenStarted() override {}
    void WhenDestroyed() override {}
    void EveryStep() override {}
    void GetHurt(int amount) override { hurts.push_back(amount); }
};

struct Shot {
    Vec2 from = {};
    float angle = 0;
    int damage = 4;
    int camp = 1;
    int critic = -1;  // never
    int reflections = 0;
    float speed = 10;
    int through = 0;
};

class ProvingGround : public Arena {
protected:
    void SetUp() override {
        Arena::SetUp();
        shooter = Object::Make("shooter");
    }
    void TearDown() override {
        Arena::TearDown();
        // The count is compared after the world is cleared, so an error logged while clearing
        // fails the test too, as does one from an earlier row begun with Anew.
        EXPECT_EQ(ErrorsLogged(), errors);
    }
    // For the next row of a table.
    void Anew(std::vector<emBuff> talents = {}, std::vector<emBattleFactor> factors = {}) {
        SetUp();
        // Both lists are replaced whole: a row that passes nothing runs without talents or
        // factors, whatever the row before it had.
        BattleData::data().buffs = std::move(talents);
        BattleData::data().factors = std::move(factors);
    }

    // Builds a body with a unit's usual parts. T comes last because a Post looks for its
    // RoleAttribute on creation, and GetOrAdd hands back the collider already there when T is
    // BoxCollider, as for walls.
    template <class T> static Ref<T> Stand(Vec2 at, const char* tag, int layer, bool trigger = true) {
        const Ref<Object> body = Object::Make(tag);
        body->tag = tag;
        body->layer = layer;
        body->SetPosition(at);
        if (trigger) body->Add<Body>()->SetKind(Body::kinematic_body);
        body->Add<BoxCollider>()->SetTrigger(trigger);
        body->Add<RoleAttribute>();
        return body->GetOrAdd<T>();
    }
    static Ref<Post> AddPost(Vec2 at) { return Stand<Post>(at, "Body_E", layer_body_e); }
    static Ref<StuffedPet> AddPet(Vec2 at) { return Stand<StuffedPet>(at, "Pet", layer_body_pet); }
    static Ref<RGBox> AddBox(Vec2 at) {
        const Ref<RGBox> box = Stand<RGBox>(at, "Box", layer_obstacle, false);
        box->hp = 1000;
        return box;
    }
    static void AddWall(Vec2 at) { Stand<BoxCollider>(at, "Wall", layer_wall, false); }
    // Of single tiles, without those in its corners; its inside reaches from -half to half.
    static void AddRoom(int half) {
        // For half = 2, out is 2.5 and along takes -1.5, -.5, .5 and 1.5, which makes four tiles a
        // side and sixteen in all; the corners at 2.5 by 2.5 stay open.
        const float out = float(half) + .5f;
        for (float along = 1 - out; along < out; ++along)
            for (const Vec2 at : {Vec2{along, out}, {along, -out}, {out, along}, {-out, along}}) AddWall(at);
    }
    // A real one, who is this device's.
    Ref<RGController> AddKnight(Vec2 at = {}) {
        scene->controller = Clone(ResourcesUtil::Load("c00"), at)->Get<RGController>();
        scene->controller->awake = true;
        Run(.04);
        // Filled only after the short run, once the knight's start-up has had its turn, so that
        // the current maximum counts.
        scene->controller->attribute()->hp = scene->controller->attribute()->max_hp;
        return scene->controller;
    }

    Ref<Object> Fire(const std::string& name, const Shot& shot = {}, bool taken = true) const {
        const Template kind = ResourcesUtil::Load(name);
        // The camp goes into both the flight and the hit, so the two agree on whose shot it is.
        const BulletInfo flight =
            BulletInfo().SetUp(kind, shooter, shot.speed, shot.from, shot.angle, shot.camp).SetReflectCount(shot.reflections);
        const DamageInfo hit =
            DamageInfo().SetUp(kind, shot.damage, shot.critic, 3, shot.camp).SetDamageInterval(.2f).SetThroughCount(shot.through);
        return BulletFactory::TakeBullet(flight, hit, taken);
    }
    Ref<Object> Place(const std::string& name, Vec2 at = {}) const {
        const Ref<Object> placed = PrefabPool::Inst()->Take(ResourcesUtil::Load(name), at);
        // The template must carry an OffensiveInterface, as the result is used unchecked.
        placed->Get<OffensiveInterface>()->SetSourceObject(shooter);
        return placed;
    }
    // Zero stands for no hit at all, so a miss fails a comparison instead of reading an empty
    // list.
    static int First(const Hurts& hurts) { return hurts.empty() ? 0 : hurts[0]; }  // a buff may go on hurting

    Ref<Object> shooter;
    // Taken when the fixture is built, before SetUp, so errors during set-up count as well.
    const int errors = ErrorsLogged();
};
