// Traps and kegs, with the Knight on them.
#include "../objects/side_room.h"
#include "game/dungeon/room.h"
#include "game/dungeon/traps/floors.h"
#include "game/effects/blasts/explode.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/box.h"

namespace {

// Puts the hero on or beside a trap and reads what it costs him. The windows of time matter: a
// trap has its own rhythm, so each test cuts the time into stretches with and without harm.
class Traps : public SideRoom {
protected:
    void SetUp() override {
        SideRoom::SetUp();
        hero->role_attribute->hp = hero->role_attribute->max_hp = 100;
        // LostIn reads health alone, so there must be no armour to take the damage first.
        hero->role_attribute->armor = hero->role_attribute->max_armor = 0;
    }
    // Time really passes here, so calls in a row measure stretches that follow each other.
    int LostIn(double seconds) {
        const int before = hero->role_attribute->hp;
        Run(seconds);
        return before - hero->role_attribute->hp;
    }
    // A shot of the hero's kind, from the left.
    static void Shoot(const std::string& shot) {
        const Ref<Object> bullet = Clone(ResourcesUtil::Load(shot), spot + Vec2{-2, .6f});
        // At speed 12 the two units to the trap take about .17 seconds, well within the half
        // second the tests wait.
        bullet->Get<Body>()->SetVelocity({12, 0});
    }
};

TEST_F(Traps, SpikesWakeWithTheirOwnRoomsFightAndSpareTheWarded) {
    const Ref<RGRoomX> room = Object::Make("room")->Add<RGRoomX>();
    room->SetEnabled(false);
    // The spikes are made as the room's child, which is how they come to belong to its fight.
    Clone(ResourcesUtil::Load("spikes"), spot, {}, room->object());
    WalkTo(spot + Vec2{0, .2f});
    scene->GSDelegate(RGGameSceneManager::fight);
    EXPECT_EQ(LostIn(4), 0) << "another room's fight";
    room->process = RoomState::fight;
    scene->GSDelegate(RGGameSceneManager::fight);
    // Counted from the signal, nothing happens until 1.4, they strike before 2.6, and they rest
    // until 4.4.
    EXPECT_EQ(LostIn(1.4), 0);
    EXPECT_GE(LostIn(1.2), 2);
    EXPECT_EQ(LostIn(1.8), 0) << "they are down";
    room->process = RoomState::passed;
    EXPECT_GE(LostIn(1.4), 2) << "they go on after the fight";
    run().buffs = {emBuff::ShieldSting};
    EXPECT_EQ(LostIn(4), 0);
}

TEST_F(Traps, LavaBurnsOnceEachTimeItFlares) {
    Place("lava");
    WalkTo(spot + Vec2{0, .2f});
    EXPECT_EQ(LostIn(5), 0);
    EXPECT_EQ(LostIn(4), 1);
    // The first flare falls between 5 and 9 seconds and the next between 19 and 23, so one
    // standing in lava pays 1 each time and nothing between.
    EXPECT_EQ(LostIn(10), 0);
    EXPECT_EQ(LostIn(4), 1);
}

TEST_F(Traps, FloorsChangeSpeedUntilAWhileAfterTheyAreLeft) {
    for (const auto& [floor, change] : {std::pair{"fast_floor", .4f}, {"slow_floor", -.35f}}) {
        const Ref<Object> made = Place(floor);
        WalkTo(spot + Vec2{0, .2f});
        // Three seconds on the floor would show a change that was added again on every frame.
        Run(3);
        EXPECT_NEAR(hero->role_attribute->speed_rate, change, .001f);
        WalkTo(far_away);
        Run(1.7);
        EXPECT_NEAR(hero->role_attribute->speed_rate, 0, .001f);
        // The next floor goes to the same spot, so this one must not be left under it.
        Destroy(made);
    }
    run().buffs = {emBuff::ShieldGas};
    Place("slow_floor");
    WalkTo(spot + Vec2{0, .2f});
    Run(.5);
    EXPECT_NEAR(hero->role_attribute->speed_rate, 0, .001f);
}

TEST_F(Traps, ALauncherHitsWhoStandsWhereItPoints) {
    // Turned by 90 degrees the bow points up: four units to the right is out of its line, four
    // units above is in it.
    Place("launcher")->Find("bow")->SetAngle(90);
    WalkTo(spot + Vec2{4, 0});
    EXPECT_EQ(LostIn(3.5), 0);
    WalkTo(spot + Vec2{0, 4});
    EXPECT_EQ(LostIn(2.2), 2);
}

TEST_F(Traps, AKegHurtsWhoStandsBesideIt) {
    for (const char* keg : {"powder_keg", "gas_keg", "frost_keg"}) {
        const Ref<Object> made = Place(keg);
        WalkTo(spot + Vec2{1.1f, -.3f});
        // Destroying the box with no one to blame must leave the keg standing; the hit by the hero
        // below is what sets it off.
        made->Get<RGBox>()->BoxDestroy({});
        Run(.1);
        ASSERT_TRUE(made) << "nobody broke it";
        made->Get<RGBox>()->Hit(3, hero->object(), 1);
        EXPECT_GT(LostIn(2), 0) << keg;
        EXPECT_FALSE(made);
        WalkTo(far_away);
        // Leaves time for whatever the keg spread to be gone before the next one is measured.
        Run(9);
    }
}

TEST_F(Traps, AShotLaunchesAFireworkAndFireBlowsItUp) {
    const Ref<Object> stand = Place("firework");
    // The stand's collider is off while its rocket is away and on again once it can be fired anew.
    const auto ready = [&] { return stand->Get<BoxCollider>()->Enabled(); };
    Shoot("foe_spark");
    Run(.5);
    EXPECT_TRUE(ready()) << "the hero is far";
    WalkTo(spot + Vec2{1.2f, 0});
    const Ref<Object> foe = Clone(ResourcesUtil::Load("enemy_bogling"), spot + Vec2{0, .2f});
    Run(.1);
    EXPECT_TRUE(ready()) << "a foe who only stands there";
    DestroyNow(foe);
    Shoot("foe_spark");
    Run(.5);
    EXPECT_FALSE(ready());
    EXPECT_TRUE(stand->Find("firework_rocket(Clone)"));
    EXPECT_EQ(LostIn(2.5), 0);
    // The code below needs a stand that can be hit, so the test stops here if it isn't back.
    ASSERT_TRUE(ready());
    Shoot("foe_shot_fire");
    Run(.5);
    EXPECT_GT(LostIn(4), 2);
    EXPECT_TRUE(ready());
    DestroyNow(stand);
    Shoot("foe_spark");
    const Ref<Object> younger = Place("firework");  // than the shot, which may have been used on another level
    Run(.5);
    EXPECT_FALSE(younger->Get<BoxCollider>()->Enabled());
}

}  // namespace
