// A shooting gallery: targets that also write down when they were hurt, and by whom.
#pragma once

#include "../weapons/range.h"
#include "game/bullets/prefab_pool.h"

// Enough for a vector of them: a scoped enum declared without a base has int beneath it and is
// complete. Its definition has to keep that base.
enum class emBuff;

struct Wound {
    int damage;
    double time;
    Ref<Object> source;
};

class Dummy : public Stake {
public:
    std::vector<Wound> wounds;
    // Writes the wound down before handing it on, so wounds and the stake's own record both grow
    // with each hurt.
    void GetHurt(int damage, Ref<Object> source) override {
        wounds.push_back({damage, Time::Now(), source});
        Stake::GetHurt(damage, source);
    }
};

using Hurts = std::vector<int>;

class Gallery : public Range {
protected:
    static constexpr int never = -1;  // even 0 percent is critical once in a hundred

    Ref<Object> shooter;

    // The errors are counted before the first Clear, so one that is logged while the world is made
    // ready counts against the test, too.
    void SetUp() override {
        Range::SetUp();
        errors = ErrorsLogged();
        Clear();
    }
    void TearDown() override {
        EXPECT_EQ(ErrorsLogged(), errors);
        Range::TearDown();
    }
    // Starts over with the given talents and the same chance. Everything made before is gone,
    // including the old shooter, so references to it must not be used afterwards.
    void Clear(std::vector<emBuff> talents = {}) {
        World::Clear();
        PrefabPool::Inst()->Reset();
        BattleData::data().buffs = std::move(talents);
        Random::Seed(5);
        shooter = Object::Make("shooter");
    }

    static Ref<Dummy> AddDummy(Vec2 at) {
        const Ref<Dummy> dummy = Stand<Dummy>(at, "Body_E", layer_body_e);
        Object::Make("img", dummy->object());
        return dummy;
    }
    // Blasts set on fire by chance, but not whoever seems to burn already.
    static void Fireproof(const Ref<Dummy>& dummy) { Object::Make("buff_fire", dummy->object()); }
    static Ref<Visitor> AddHero(Vec2 at) {
        const Ref<RGHand> hand = MakeHand();
        const Ref<Visitor> hero = hand->GetInParents<Visitor>();
        hero->SetPosition(at);
        hero->rigibody = hero->Get<Body>();
        hero->anim = hero->object()->Add<Animator>();
        return hero;
    }

    // Tests name just the fields they change, in this order, as designated initializers demand.
    struct Firing {
        int damage = 4, critic = never, through = 0;
        float angle = 0, speed = 10;
        Vec2 from = {};
        bool taken = true;
    };
    Ref<Object> Fire(const std::string& name, const Firing& how) {
        const Template kind = ResourcesUtil::Load(name);
        // The camp follows from the name: 0 for foes' shots, 1 for all others.
        const int camp = name.starts_with("foe_") ? 0 : 1;
        return BulletFactory::TakeBullet(BulletInfo().SetUp(kind, shooter, how.speed, how.from, how.angle, camp).SetDuration(2),
                                         DamageInfo().SetUp(kind, how.damage, how.critic, 3, camp).SetThroughCount(how.through), how.taken);
    }
    // An overload, because a default argument would need Firing's initializers before Gallery is
    // complete.
    Ref<Object> Fire(const std::string& name) { return Fire(name, Firing()); }

    static std::vector<Ref<RGBullet>> Flying(const std::string& name) {
        std::vector<Ref<RGBullet>> shots = FindAllOfType<RGBullet>();
        // Clones bear the name of their template with this ending, and the whole name is compared,
        // so kinds that merely begin alike stay out.
        std::erase_if(shots, [&](const Ref<RGBullet>& shot) { return shot->Name() != name + "(Clone)"; });
        return shots;
    }
    // Of their flight, in whole degrees from -180 to 180, sorted.
    static std::vector<int> Headings(const std::string& name) {
        std::vector<int> headings;
        for (const Ref<RGBullet>& shot : Flying(name)) headings.push_back(int(std::lround(shot->rigid2d->Velocity().Angle())));
        std::ranges::sort(headings);
        return headings;
    }

private:
    int errors = 0;
};
