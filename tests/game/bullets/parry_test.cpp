// Foes' shots that a blade sends back: from then on they, and all that comes of them, mean the foes.
#include "gallery.h"
#include "game/bullets/triggers/payload_triggers.h"
#include "game/foundation/lists/talents_and_factors.h"

namespace {

class Parry : public Gallery {
protected:
    // A foe's shot flies to the left, and a knight who has learnt to sends it back to the right.
    void SetUp() override {
        Gallery::SetUp();
        Begin();
    }
    void Begin(std::vector<emBuff> talents = {emBuff::MasterSwordRebound}) {
        Clear(std::move(talents));
        knight = Object::Make("knight");
        const BulletInfo strike = BulletInfo().SetUp(ResourcesUtil::Load("strike"), knight, 0, {}, 0, 1);
        BulletFactory::TakeBullet(strike, DamageInfo().SetDamage(3).SetCamp(1));
    }
    Ref<RGBullet> SendBack(const std::string& name, const std::function<void(RGBullet&)>& change = {}) {
        const Template kind = ResourcesUtil::Load(name);
        const Ref<RGBullet> shot =
            BulletFactory::TakeBullet(BulletInfo().SetUp(kind, shooter, 10, {3, 0}, 180, 0), DamageInfo().SetUp(kind, 4, never, 3, 0))
                ->Get<RGBullet>();
        if (change) change(*shot);
        for (int i = 0; i < 10 && !shot->hitOn(); ++i) Run(.02);
        EXPECT_TRUE(shot->hitOn());
        return shot;
    }

    Ref<Object> knight;
};

TEST_F(Parry, WhatComesOfTheShotHurtsFoesAndNoHero) {
    struct Case {
        const char *shot, *leaves;
    };
    for (const Case& c : {Case{"foe_rocket_shell", ""}, Case{"foe_seed", ""}, Case{"foe_seed", "foe_gas"}, Case{"foe_seed", "explode"},
                          Case{"foe_dividing", ""}}) {
        SCOPED_TRACE(std::string(c.shot) + " " + c.leaves);
        Begin();
        const Ref<Dummy> foe = AddDummy({7, 0});
        const Ref<Visitor> hero = AddHero({7, 1.2f});
        SendBack(c.shot, [&](RGBullet& shot) {
            if (*c.leaves) shot.b()->Get<RGBTCreate>()->explode_obj = ResourcesUtil::Load(c.leaves);
        });
        Run(3);
        EXPECT_FALSE(foe->wounds.empty());
        for (const Wound& wound : foe->wounds) EXPECT_EQ(wound.source, knight);
        EXPECT_EQ(hero->felt.hurts, Hurts());
    }
}

// Without that talent it ends at the blade, and bottles always do.
TEST_F(Parry, WhatIsCutDownHarmsFoesAloneToo) {
    for (const char* name : {"foe_rocket_shell", "foe_lobbed", "foe_lobbed_gas"}) {
        SCOPED_TRACE(name);
        Begin({});
        const Ref<Dummy> foe = AddDummy({1.2f, 1.7f});
        const Ref<Visitor> hero = AddHero({0, -.6f});
        BulletFactory::TakeBullet(BulletInfo().SetUp(ResourcesUtil::Load(name), shooter, 10, {3, 0}, 180, 0), DamageInfo().SetDamage(4));
        Run(1);
        EXPECT_FALSE(foe->wounds.empty());
        EXPECT_EQ(hero->felt.hurts, Hurts());
    }
}

TEST_F(Parry, AHomingShotFliesBackAndFindsAFoe) {
    const Ref<Dummy> foe = AddDummy({9, 2});
    const Ref<RGBullet> shot = SendBack("bullet_moth");
    for (int i = 0; i < 20; ++i, Run(.02)) ASSERT_GT(shot->rigid2d->Velocity().x, 0);
    Run(1);
    EXPECT_EQ(foe->felt.hurts, Hurts{4});
}

// It had come to rest before the knight, who strikes at it only then.
TEST_F(Parry, WhatLiesThereFliesBackToo) {
    Clear({emBuff::MasterSwordRebound});
    const Ref<Dummy> foe = AddDummy({4, 0});
    const Template kind = ResourcesUtil::Load("boss_lingering_ember");
    const Ref<RGBullet> shot =
        BulletFactory::TakeBullet(BulletInfo().SetUp(kind, shooter, 10, {5, 0}, 180, 0), DamageInfo().SetUp(kind, 4, never, 3, 0))
            ->Get<RGBullet>();
    Run(3);
    ASSERT_LT(shot->rigid2d->Velocity().Length(), .1f);
    const BulletInfo strike = BulletInfo().SetUp(ResourcesUtil::Load("strike"), knight, 0, {}, 0, 1);
    BulletFactory::TakeBullet(strike, DamageInfo().SetDamage(3).SetCamp(1));
    Run(1.5);
    EXPECT_EQ(foe->felt.hurts, Hurts{4});
}

// From the pool it comes as the foes' again, however it is armed.
TEST_F(Parry, ItsNextFlightIsTheFoesAgain) {
    const Ref<RGBullet> shot = SendBack("foe_ring_spawner");
    PrefabPool::Inst()->Store(shot->object());
    const Ref<Object> again = PrefabPool::Inst()->Take(ResourcesUtil::Load("foe_ring_spawner"), Vec2{20, 0}, {}, false);
    ASSERT_TRUE(again == shot->object());
    shot->UpdateAttribute(shooter, 4, 10, false, 3);
    BulletFactory::OnBulletTaken(again);
    EXPECT_TRUE(shot->IsEnemyBullet());
    EXPECT_FALSE(shot->hitOn());
}

}  // namespace
