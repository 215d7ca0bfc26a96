// Those who stand in no level's list: ore, the stake, what bosses call, and what leads foes where there are no rooms.
#include "arena.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/kinds/alien_team.h"
#include "game/enemies/kinds/tombstones.h"
#include "game/enemies/way_points.h"
#include "game/foundation/lists/game_modes.h"
#include "game/objects/coin.h"

namespace {

class Bystanders : public Arena {
protected:
    // Both templates and the seed are set before the short run, so they are in place when the
    // leader gets its first steps.
    static Ref<EnemyAiAlienParent> AddLeader() {
        const Ref<EnemyAiAlienParent> leader = Object::Make("leader")->Add<EnemyAiAlienParent>();
        leader->alien1_obj = ResourcesUtil::Load("enemy_prefect");
        leader->alien2_obj = ResourcesUtil::Load("enemy_star_pupil");
        leader->SetRGRandomSeed(4);
        Run(.04);
        return leader;
    }
};

TEST_F(Bystanders, OreScattersWhatIsInItAndARichSeamFarMore) {
    for (int seed = 0; seed < 30; ++seed) {
        SetUp();
        const Ref<EnemyMaker> maker = Object::Make("room")->Add<EnemyMaker>();
        const Ref<RGEController> ore = AddEnemy("enemy_energy_ore", {}, seed);
        ore->object()->SetParent(maker->object());
        Run(.04);
        // A second generator with the ore's seed repeats its draws. The first one is thrown away
        // to stay in step; the next, below 15 out of 100, means a rich seam. Another draw put
        // before these in the ore's code would shift the forecast.
        RGRandom foreseen;
        foreseen.SetRandomSeed(seed);
        foreseen.Range(0, 10);  // its first cycle
        const bool rich = foreseen.Range(0, 100) < 15;
        EXPECT_EQ(ore->role_attribute->hp, rich ? 36 : 24) << seed;
        // The push is given time to act, so the check on the position below shows that ore can't
        // be moved.
        ore->GetForce({1, 0}, 30);
        Run(.2);
        ore->GetHurt(100, {});
        // Dead is called straight after a hit larger than either amount of hit points. The coins
        // and the room's count must still come out as for a single death.
        ore->Dead({}, true);
        EXPECT_EQ(FindAllOfType<RGCoin>().size(), rich ? 25u : 8u) << seed;
        EXPECT_EQ(ore->Position(), Vec2());
        EXPECT_EQ(ore->body_render->sprite.Name(), "energy_ore_dead");
        EXPECT_EQ(maker->this_count, 0);
    }
}

TEST_F(Bystanders, TheStakeRecoilsFromWhoeverHitsItAndStaysWhole) {
    const Ref<RGEController> stake = AddEnemy("enemy_stake", {});
    const Ref<Dummy> hero = AddHero({3, 0});
    Run(.04);
    // Harm comes by three ways: a direct hit, a hit passed on by sync, and a stun. None may leave
    // a mark on hit points or state, while the recoil must face the hero on the right.
    stake->GetHurt(5000, hero->object());
    stake->SyncGetHurt(5000);
    stake->Dizzy(3, true);
    Run(.1);
    EXPECT_TRUE(stake->anim->IsState("recoils") && stake->body_render->flip_x);
    EXPECT_EQ(stake->role_attribute->hp, stake->role_attribute->max_hp);
    EXPECT_FALSE(stake->dead || stake->dizzy);
}

TEST_F(Bystanders, APitHeadKeepsSoManyAliveUntilItCrumbles) {
    const Ref<EnemyAITombStone01> pit = Clone(ResourcesUtil::Load("enemy_pit_head"))->Get<EnemyAITombStone01>();
    // The times below add up against this: after 12 and 14 seconds the pit still works, after 16
    // it has crumbled.
    pit->lifetime = 15;
    // Counts all enemies in the world except the pit itself. A corpse still counts until it is
    // removed, so after one kill the three are one survivor, one newcomer and the dead one.
    const auto raised = [&] { return FindAllOfType<RGEController>().size() - 1; };
    Run(12);
    EXPECT_EQ(raised(), 2u);
    pit->all_spawn_enemy_dic[0]->GetHurt(1000, {});
    Run(2);
    EXPECT_EQ(raised(), 3u);  // with the corpse
    Run(2);
    EXPECT_TRUE(pit->dead);
}

TEST_F(Bystanders, AGasVentTakesItsLastCloudWithIt) {
    const Ref<EnemyAITombStone02> vent = Clone(ResourcesUtil::Load("enemy_gas_vent"))->Get<EnemyAITombStone02>();
    const Ref<Dummy> hero = AddHero({2.6f, 0});
    Run(4.2);
    // An assertion, since the rest means nothing unless a cloud is out when the vent is destroyed.
    ASSERT_TRUE(vent->the_buff_obj);
    EXPECT_FALSE(hero->hurts.empty());
    vent->GetHurt(1000, {});
    // Forgets the earlier hits while the hero stays in place, so anything noted from here on would
    // come from a cloud that outlived its vent.
    hero->hurts.clear();
    Run(4);
    EXPECT_TRUE(hero->hurts.empty());
}

TEST_F(Bystanders, ATeamStandsInALineFiresOnItsLeadersOrderAndIsRecalled) {
    const Ref<EnemyAiAlienParent> leader = AddLeader();
    const Ref<Dummy> hero = AddHero({20, 10});
    leader->angry = true;
    leader->CallAlienTeam();
    Run(2.6);
    ASSERT_EQ(leader->alien2_list.size(), 4u);
    const Ref<RGEController> captain = leader->alien1->Get<RGEController>();
    // The line has the captain in the middle and two on each side, 2.1 apart: 2.1 for the inner
    // ones and twice that for the outer ones.
    const float gaps[] = {4.2f, 2.1f, 2.1f, 4.2f};
    for (int i = 0; i < 4; ++i) {
        EXPECT_NEAR(Distance(leader->alien2_list[i]->Position(), captain->Position()), gaps[i], .01f);
        EXPECT_NEAR(leader->alien2_list[i]->Get<RGEController>()->fixed_angle, captain->fixed_angle, .01f);
    }
    EXPECT_TRUE(hero->hurts.empty());
    Run(10);
    // Both must be false here: the hero has been hit by now, but the attack isn't over yet. The
    // next .6 seconds see the team recalled, and no member may remain.
    EXPECT_FALSE(hero->hurts.empty() || leader->IsEndAtk());
    Run(.6);
    EXPECT_TRUE(leader->IsEndAtk());
    EXPECT_FALSE(FindOfType<EnemyAIAlien>());
}

TEST_F(Bystanders, ATeamLostWithItsSceneDoesNotHoldUpTheNextLeader) {
    AddLeader()->CallAlienTeam();
    Run(3);
    // This leader has called nobody, yet it must wait for the team of the first, so the answer
    // doesn't depend on its own list alone. SetUp then replaces the scene with the team still out,
    // and a new leader must not go on waiting for it.
    EXPECT_FALSE(AddLeader()->IsEndAtk()) << "The living ones are still out";
    SetUp();
    EXPECT_TRUE(AddLeader()->IsEndAtk());
}

TEST_F(Bystanders, WalkersAreHandedOnAlongTheirPath) {
    const Ref<WayPointer> first = Object::Make("first")->Add<WayPointer>(), last = Object::Make("last")->Add<WayPointer>();
    first->SetPosition({6, 0});
    last->SetPosition({6, 8});
    first->nextPoint = last->object();
    const Ref<RGEController> walker = AddEnemy("enemy_snuffer", {}), lost = AddEnemy("enemy_snuffer", {-20, 0});
    // The walker is registered twice and must be listed once, hence two entries and not three.
    for (const Ref<RGEController>& one : {walker, walker, lost}) first->Register(one);
    EXPECT_EQ(first->walkers.size(), 2u);
    // Destroyed while still on the list. The point has to drop it by itself, or the list would not
    // be empty at the end.
    Destroy(lost->object());
    Run(10);
    EXPECT_TRUE(first->walkers.empty() && last->walkers.empty());
    EXPECT_EQ(walker->defaultTarget(), last->object());
    // Arriving means coming near the point, not standing on it, so about 3 units are allowed.
    EXPECT_LT(Distance(walker->Position(), last->Position()), 3.1f);
}

TEST_F(Bystanders, InTheDefenceModeAFoeJumpsToWhereTheMapSays) {
    const Ref<Object> map = Clone(ResourcesUtil::Load("map_A0"));
    map->Get<Behaviour>()->SetEnabled(false);
    const Ref<PositionProvider> places = Object::Make("position_provider", Object::Make("items", map))->Add<PositionProvider>();
    places->SetPosition({10, 5});
    const Ref<RGEController> enemy = AddEnemy("enemy_snuffer", {}, 3, false);
    // Outside the defence mode the call must leave the foe where it is, even though a place is on
    // offer.
    enemy->InstantMove();
    EXPECT_EQ(enemy->Position(), Vec2());
    BattleData::data().gameMode = emGameMode::Defence;
    enemy->InstantMove();
    EXPECT_EQ(enemy->Position(), Vec2(10, 5));
    // The rectangle is relative to the provider: 10 + 3 and 5 + 0 give a corner at 13, 5. The
    // extra .01 in the check below keeps a point on the far edge inside.
    places->rects = {{.x = 3, .y = 0, .width = 2, .height = 1}};
    enemy->InstantMove();
    EXPECT_TRUE((Rect{13, 5, 2.01f, 1.01f}.Contains(enemy->Position())));
}

TEST_F(Bystanders, ARacersTouchHurtsOnceASecondAndPushesNobody) {
    const Ref<Object> racer = Object::Make("racer");
    racer->Add<Body>();
    racer->Add<RoleAttribute>();
    racer->Add("RGEControllerRace");
    // Far from the racer, so the calls below are the touches that count.
    const Ref<Dummy> hero = AddHero({50, 0});
    // The touches come at about .6, 1.2 and 1.8 seconds. The second is only .6 after the first and
    // is refused; the third is 1.2 after it and hurts again, which makes two hits of 3.
    for (int i = 0; i < 3; ++i) {
        Run(.6);
        racer->Get<RGEController>()->TriggerEnter(hero->Get<Collider>());
    }
    EXPECT_EQ(hero->hurts, (std::vector{3, 3}));
    EXPECT_EQ(hero->inertial_vel, 0);
}

}  // namespace
