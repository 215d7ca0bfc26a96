/*
 * Sends attack messages to catalogue weapons and checks the bullets that come out: their number,
 * angle, scale, damage and prototype, and the energy paid. The weapon tests take theirs from
 * HoldSteady, whose zero deviation makes angles exact, and hand it to Attack, which gathers the
 * bullets for Angles or for direct checks. The last two tests make no attacks: one follows a
 * reload bar through time, the other draws weapon names from a seeded stream, first freely and
 * then with only melee weapons allowed.
 */
#include "../weapons/range.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/charged/reload_clip.h"
#include "game/weapon_catalogue/guns/shotguns.h"

namespace {

DESCRIBE_RANGE

class CatalogueTest : public Range {
protected:
    // What one attack of the weapon makes.
    static std::vector<Ref<DamageCarrier>> Attack(const Ref<RGWeapon>& weapon) {
        std::vector<Ref<DamageCarrier>> made;
        // The listener writes into a local vector by reference, so it has to be removed before
        // Attack returns; a later bullet would otherwise write to a vector that is gone.
        const int listener = weapon->onBulletCreate.Add([&made](Ref<Object> bullet) { made.push_back(bullet->Get<DamageCarrier>()); });
        weapon->object()->Send("Attack");
        weapon->onBulletCreate.Remove(listener);
        return made;
    }
    static std::vector<int> Angles(const std::vector<Ref<DamageCarrier>>& bullets) {
        std::vector<int> angles;
        // Signed tenths of a degree, rounded to whole numbers so that they compare exactly: 7.5
        // degrees gives 75, and 352.5 gives -75.
        for (const Ref<DamageCarrier>& bullet : bullets) angles.push_back(int(std::lround(DeltaAngle(0, bullet->object()->Angle()) * 10)));
        return angles;
    }
    static Ref<RGWeapon> HoldSteady(const std::string& name) {
        const Ref<RGWeapon> weapon = Hold(name);
        weapon->deviation = 0;
        return weapon;
    }
};

TEST_F(CatalogueTest, Fans) {
    const Ref<RGWeapon> weapon = HoldSteady("weapon_020");
    const Ref<Gun002> gun = weapon->Get<Gun002>();
    gun->angle = 15;
    // The fan is centred on the aim with 15 degrees between neighbours, so two bullets lie at 7.5
    // to either side and four at 7.5 and 22.5.
    const std::pair<int, std::vector<int>> cases[] = {{0, {}}, {1, {0}}, {2, {-75, 75}}, {3, {-150, 0, 150}}, {4, {-225, -75, 75, 225}}};
    for (const auto& [count, angles] : cases) {
        gun->multiCount = count;
        const int energy = Energy(weapon);
        EXPECT_EQ(Angles(Attack(weapon)), angles);
        EXPECT_EQ(Energy(weapon), energy - weapon->consume) << "paid whatever comes out";
    }
    gun->multiCount = 30;
    // Thirty bullets 15 degrees apart would span 450 degrees; the angle shrinks to 360 / 30 = 12.
    gun->OnTypicalChange();
    EXPECT_EQ(gun->angle, 12);
}

TEST_F(CatalogueTest, BulletsTakeTurns) {
    const Ref<RGWeapon> weapon = HoldSteady("weapon_022");
    std::vector<std::string> names;
    for (int i = 0; i < 2; ++i)
        for (const Ref<DamageCarrier>& bullet : Attack(weapon)) names.push_back(bullet->bulletInfo.bulletProto->name);
    ASSERT_EQ(names.size(), 10u);
    // The turn of three runs on from one attack to the next. Each attack makes five bullets, so
    // the second begins at index 5 and has to match index 2, not index 0.
    for (std::size_t i = 3; i < names.size(); ++i) EXPECT_EQ(names[i], names[i - 3]);
    EXPECT_NE(names[0], names[1]);
}

// Three swings, each with its own light, and all of them also with an empty purse.
TEST_F(CatalogueTest, TheKnightsSword) {
    const Ref<RGWeapon> weapon = HoldSteady("weapon_031");
    const int light = weapon->bulletsInfo[2].damage;
    std::vector<std::size_t> made;
    std::vector<float> upright;
    for (int i = 0; i < 4; ++i) {
        const auto bullets = Attack(weapon);
        made.push_back(bullets.size());
        upright.push_back(bullets[0]->object()->LocalScale().y);
        // Only the third swing has the stronger lights: two at 60 degrees to either side with
        // triple damage, and a last one straight ahead with fourfold damage.
        if (i != 2) continue;
        EXPECT_EQ(bullets[1]->damageInfo.damage, 3 * light);
        EXPECT_EQ(bullets.back()->damageInfo.damage, 4 * light);
        EXPECT_EQ(bullets.back()->damageInfo.throughCount, 2147483647);
        EXPECT_EQ(Angles({bullets[1], bullets[2], bullets.back()}), (std::vector<int>{-600, 600, 0}));
    }
    EXPECT_EQ(made, (std::vector<std::size_t>{4, 4, 14, 4}));
    EXPECT_EQ(upright, (std::vector<float>{1, -1, 1, 1}));

    // One short of the price: the swing still makes its own bullet, but none of the lights.
    Energy(weapon) = weapon->consume - 1;
    EXPECT_EQ(Attack(weapon).size(), 1u);
    weapon->SetAttack(true, true);
    EXPECT_TRUE(weapon->atk_b());
    weapon->StopWeapon();
    // Five swings were made, and 5 modulo 3 is 2: stopping does not send the sequence back to its
    // start.
    EXPECT_EQ(weapon->anim->GetInteger("index"), 2);
}

TEST_F(CatalogueTest, AStrikeFollowsItsHolder) {
    const Ref<RGWeapon> weapon = HoldSteady("weapon_026");
    weapon->controller->SetFacing(-1);
    EXPECT_EQ(Attack(weapon)[0]->object()->LocalScale(), (Vec2{-1, 1}));
    weapon->object()->Send("Attack2");
    EXPECT_EQ(FindAllOfType<DamageCarrier>().back()->object()->LocalScale(), (Vec2{-1, -1}));
}

TEST_F(CatalogueTest, ABarFillsOnce) {
    const Ref<ReloadClip> bar = Clone(ResourcesUtil::Load("reload_obj"))->Get<ReloadClip>();
    bar->PlayReloadAnim(2);
    // Ignored, because the bar is already filling: the speed stays 1 / 2 and does not become 1 /
    // 5.
    bar->PlayReloadAnim(5);
    EXPECT_FLOAT_EQ(bar->anim->speed, .5f);
    Run(1);
    EXPECT_NEAR(bar->anim->NormalizedTime(), .5, .03);
    EXPECT_TRUE(bar->reloading);
    Run(1.1);
    EXPECT_FALSE(bar->reloading);
    const Ref<SpriteRenderer> picture = bar->Find("img")->Get<SpriteRenderer>();
    EXPECT_TRUE(picture->Enabled());
    EXPECT_EQ(picture->sprite, Sprite::Named("reload.18")) << "full looks full";
    bar->SetReloadProgress(.5f);
    // Progress set by hand stays put; time moves the bar only during a reload.
    Run(1);
    EXPECT_FLOAT_EQ(bar->anim->NormalizedTime(), .5f);
}

TEST_F(CatalogueTest, WhatMayBeDrawn) {
    RGRandom stream;
    stream.SetRandomSeed(3);
    for (int level = 1; level <= 5; ++level)
        for (int i = 0; i < 50; ++i) {
            const std::string name = WeaponDropInfo::GetWeaponWithDropLevel(level, stream);
            EXPECT_EQ(WeaponDropInfo::GetWeaponLevel(name), level);
            EXPECT_TRUE(Content::HasTemplate(name));
        }
    BattleData::data().factors = {emBattleFactor::MelleOnly};
    for (int level = 1; level <= 5; ++level) EXPECT_TRUE(RGWeapon::IsMelle(WeaponDropInfo::GetWeaponWithDropLevel(level, stream)));
    // The melee rule outweighs even an explicit request for a pistol.
    EXPECT_TRUE(RGWeapon::IsMelle(WeaponInfo::GetWeaponWithType(emWeaponType::Pistol, 5, stream)));
    EXPECT_EQ(WeaponInfo::GetWeaponWithLevel(1, stream, 0), "");
}

}  // namespace
