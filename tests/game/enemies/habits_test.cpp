/*
 * Checks what foes do besides hunting: they are brought back when they stray, sleep, hurt by
 * touch, leave after death and agree with other players' devices. AddInRoom gives a foe a room and
 * a maker as its parent, so places are measured from the room's corner. Play sets how many players
 * there are and whether this device is the host, and the same foe then reacts differently to the
 * same call. Most tests let a set time pass and look at where the foe is or what the hero noted.
 */
#include "../pretend_players.h"
#include "arena.h"
#include "game/dungeon/room.h"
#include "game/enemies/dummy.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/get_path.h"

CLASS(Dummy, RGController) {}

namespace {

class Habits : public Arena {
protected:
    // A room whose foes count from its corner, with free cells along one line.
    Ref<RGEController> AddInRoom(Vec2 at, const char* habit = nullptr) {
        const Ref<Object> made = Object::Make("r1");
        made->SetPosition({100, 0});
        room = made->Add<RGRoomX>();
        // Switched off, so the room serves as a set of measures and cells and doesn't run its own
        // steps.
        room->SetEnabled(false);
        room->room_width = 37, room->room_height = 17;
        // The free cells have x from 10 to 29, which is why a foe brought back must end up below
        // 30.
        for (int x = 10; x < 30; ++x) room->floor_list.push_back({float(x), 20});
        maker = made->Add<EnemyMaker>();
        maker->this_count = 2;
        const Ref<RGEController> enemy = AddEnemy("enemy_snuffer", {});
        enemy->object()->SetParent(made);
        enemy->object()->SetLocalPosition(at);
        // It can't walk by its own speed, so a change of place comes from the behaviour under
        // test.
        enemy->role_attribute->speed = 0;
        if (habit) enemy->object()->Add(habit);
        Run(.04);
        return enemy;
    }
    static void Play(int players, bool host) {
        PretendPlayers(players);
        NetControllerManager::Inst()->isServer = host;
    }

    Ref<RGRoomX> room;
    Ref<EnemyMaker> maker;
};

TEST_F(Habits, WhoeverStraysIsBroughtBack) {
    // At 38 it still counts as inside, though no free cell lies there; at 40 it doesn't. Both wait
    // a little over ten seconds.
    const Ref<RGEController> inside = AddInRoom({38, 20});
    Run(10.1);
    EXPECT_EQ(inside->object()->LocalPosition(), Vec2(38, 20));
    SetUp();
    const Ref<RGEController> outside = AddInRoom({40, 20});
    Run(10.1);
    EXPECT_LT(outside->object()->LocalPosition().x, 30);
}

// Who shoots into a room from the passage does no harm, and must see why.
TEST_F(Habits, SleepersLieInTheShadeUntilTheyWake) {
    const Ref<RGEController> foe = AddEnemy("enemy_snuffer", {}, 3, false);
    Run(.1);
    const Colour own = Colour::white;
    // White is the full colour, so a clearly lower red shows the shade. It must be lifted again on
    // waking.
    EXPECT_LT(foe->body_render->colour.r, .8f);
    EXPECT_TRUE(foe->body_render->sprite.Name().starts_with("snuffer_asleep")) << foe->body_render->sprite.Name();
    foe->awake = true;
    Run(.1);
    EXPECT_EQ(foe->body_render->colour, own);
    EXPECT_FALSE(foe->body_render->sprite.Name().starts_with("snuffer_asleep"));
}

TEST_F(Habits, ATouchHurtsNowAndThen) {
    const Ref<RGEController> snail = AddEnemy("enemy_snail", {});
    snail->role_attribute->speed = 0;
    snail->SetAtkAddition(2);
    const Ref<Dummy> hero = AddHero({5, 0});
    Run(.04);
    const Ref<Collider> body = hero->Get<BoxCollider>();
    const auto touch = [&] { snail->HitUnit(body, 3, 1.5f); };
    // The two touches fall within the same interval of 1.5, so only one hurts, with 3 and the
    // addition of 2.
    touch(), touch();
    EXPECT_EQ(hero->hurts, std::vector{5});
    EXPECT_EQ(hero->inertial_vel, 10);
    // Longer than the interval, so the next refusal can only be due to the stun. The stun in turn
    // is over before the buff is tried, and the last touch shows that nothing else was in the way.
    Run(1.6);
    snail->Dizzy(1, false);
    touch();
    EXPECT_EQ(hero->hurts.size(), 1u);
    Run(1.1);
    BattleData::data().buffs = {emBuff::ShieldSting};
    touch();
    EXPECT_EQ(hero->hurts.size(), 1u);
    BattleData::data().buffs.clear();
    touch();
    EXPECT_EQ(hero->hurts.size(), 2u);
}

TEST_F(Habits, SomeRunWhenTheyAreDead) {
    const Ref<RGEController> gone = AddInRoom({20, 20}, "EnemyDeadRunAway");
    const Vec2 fell = gone->Position();
    gone->GetHurt(1000, {});
    Run(4);
    EXPECT_GT(Distance(gone->Position(), fell), 20);
    Run(3);
    EXPECT_FALSE(gone);

    // Several seeds, because the room it flees to is drawn from its own generator.
    for (int seed = 0; seed < 12; ++seed) {
        SetUp();
        const Ref<RGEController> watcher = AddInRoom({20, 20}, "EnemyDeadToRoomAround");
        watcher->rg_random.SetRandomSeed(seed);
        watcher->GetHurt(1000, {});
        Run(8);
        // Measured from the inner corner of the room, so the floor spans 0 to 37 and 0 to 17.
        const Vec2 there = watcher->Position() - room->Position() - Vec2(float(room->room_x_offset), float(room->room_y_offset));
        const bool beside = there.x < -1 || there.x > 38, above = there.y < -1 || there.y > 18;
        // Exactly one may hold: it stands in a room next door, not in this one nor across a
        // corner.
        EXPECT_NE(beside, above) << seed;
        // The middles of the sides are 18.5 and 8.5, half of 37 and 17. It has to stand more than
        // 3 away from them along the wall.
        EXPECT_GT(std::abs(beside ? there.y - 8.5f : there.x - 18.5f), 3) << "It stands in the door";
    }
}

// The host steers, whoever hits tells, and nobody falls before the host has agreed.
TEST_F(Habits, PlayersSeeTheSameFoe) {
    struct Case {
        float off, lands;  // from where the host sees it; where it is then
    };
    // A gap of .01 is left to stand as the host has it, a gap of 1 is closed by a fifth, and one
    // of 3 is jumped in one go.
    for (const Case& c : {Case{.01f, .01f}, Case{1, .2f}, Case{3, 3}}) {
        SetUp();
        const Ref<RGEController> enemy = AddEnemy("enemy_snail", {});
        Run(.04);
        enemy->SetPosition({});
        enemy->SyncEnemy({c.off, 0}, {0, 1});
        EXPECT_NEAR(enemy->Position().x, c.lands, 1e-5f);
        EXPECT_EQ(enemy->move_direction(), Vec2(0, 1));
    }
    SetUp();
    const Ref<RGEController> enemy = AddEnemy("enemy_snail", {}), summoned = AddEnemy("enemy_snail", {3, 0});
    summoned->temp_enemy = true;
    Run(.04);
    // From here this device is a guest among two players. The summoned foe is steered here, the
    // other one only by the host.
    Play(2, false);
    for (const Ref<RGEController>& one : {enemy, summoned}) {
        one->SyncEnemy(one->Position(), {});
        one->SetMoveDirection({1, 0});
        EXPECT_EQ(one->move_direction() == Vec2(1, 0), one == summoned);
        one->GetForce({1, 0}, 9);
        EXPECT_EQ(one->inertial_vel, 0);
        const int hp = one->role_attribute->hp;
        one->GetHurt(5, {});  // of nobody: the host's to say
        EXPECT_EQ(one->role_attribute->hp, hp);
        // Damage passed on by sync may finish off the summoned foe, but the shared one stays up
        // until the word of its death arrives below.
        one->SyncGetHurt(1000);
        EXPECT_EQ(one->dead, one == summoned);
    }
    enemy->SyncDeadNoSource();
    EXPECT_TRUE(enemy->dead);
    Play(2, true);
    const Ref<RGEController> other = AddEnemy("enemy_snail", {});
    Run(.04);
    other->GetHurt(1000, {});
    EXPECT_TRUE(other->dead);  // the host has nobody to ask
    // Puts the player count back, so that what follows starts as a game without other players.
    Play(0, false);
}

TEST_F(Habits, DummiesStandThere) {
    const auto add = [] {
        const Ref<Object> made = Object::Make("straw");
        made->Add<Body>();
        made->Add<RoleAttribute>();
        return made->Add<EnemyDummy>();
    };
    const Ref<EnemyDummy> dummy = add(), next = add();
    // Kept apart from the component, so the object can still be asked about after the dummy has
    // fallen.
    const Ref<Object> made = dummy->object();
    // Cutting off the six letters of "dummy_" leaves the number. Only the step of one is compared,
    // since earlier dummies may have moved the count on.
    EXPECT_EQ(next->Name(), "dummy_" + std::to_string(std::stoi(dummy->Name().substr(6)) + 1));
    // Starts the numbering again from zero, as the next name shows.
    RGGetPath::ResetDic();
    EXPECT_EQ(add()->Name(), "dummy_0") << "all players of a level know it by the same name";
    Run(.04);
    dummy->GetForce({1, 0}, 20);
    dummy->Dizzy(3, true);
    Run(.5);
    EXPECT_EQ(dummy->Position(), Vec2());
    EXPECT_FALSE(dummy->dizzy);
    dummy->GetHurt(1000, {});
    // Hidden at once, but destroyed only some time later, within the 2.1 seconds below.
    EXPECT_FALSE(made->ActiveSelf());
    Run(2.1);
    EXPECT_FALSE(made);
}

}  // namespace
