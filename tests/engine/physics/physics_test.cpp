/*
 * Builds small scenes, runs the physics step by step and compares where things ended up and what
 * they were told. Thing, Box and Ball make objects, Moving gives them a body, and Watch adds a
 * Witness that writes each touch into a string. Steps runs frames of exactly one step; the
 * expected numbers rest on a step of .02 seconds, 50 to the second. The fixture empties the world
 * around each test, but the rules between layers outlive that, so a test that changes one must put
 * it back.
 */
#include "engine/physics/physics.h"

#include <gtest/gtest.h>
#include <malloc.h>

#include <map>
#include <string>

#include "engine/core/behaviour.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"

using namespace engine;

namespace {

enum { layer_default, layer_body, layer_hero, layer_fly, layer_wall, layer_obstacle, layer_bullet };
// Only its initialiser matters: it runs with the program's statics, before the first test, and
// sets the rules that later tests count on.
const bool layers_known = [] {
    Physics::SetLayersTouch(layer_bullet, layer_bullet, false);
    Physics::SetLayersTouch(layer_fly, layer_obstacle, false);
    Physics::SetSwarm(layer_bullet);
    return true;
}();

// Writes down what its object touches, and does what a test tells it to.
class Witness : public Behaviour {
public:
    // One sign and a name for each event: + and - for entering and leaving a trigger, * and / for
    // the begin and end of a solid contact. A shot that flew through reads "+wall-wall".
    std::string seen;
    // Only counted, as it comes again and again while the touch lasts and would flood the string.
    int stays = 0;
    Vec2 told;  // a velocity for every step
    std::function<void(Ref<Collider>)> on_enter, on_exit;
    Contact last;

    void EveryStep() override {
        // Zero means that nothing was told and leaves the velocity alone, so this can't be used to
        // stop a body. Anything else needs a Body on the same object.
        if (!(told == Vec2())) Get<Body>()->SetVelocity(told);
    }
    void TriggerEnter(Ref<Collider> other) override {
        // Noted before the handler runs, since that may destroy or switch off this very object.
        seen += "+" + other->Name();
        if (on_enter) on_enter(other);
    }
    void TriggerStay(Ref<Collider>) override { ++stays; }
    void TriggerExit(Ref<Collider> other) override {
        seen += "-" + other->Name();
        if (on_exit) on_exit(other);
    }
    void ContactEnter(const Contact& contact) override {
        seen += "*" + contact.other->Name();
        last = contact;
    }
    void ContactExit(const Contact& contact) override { seen += "/" + contact.other->Name(); }
};
CLASS(Witness, Behaviour) {}

void Steps(int count) {
    // One frame of exactly one step's length, so a count of frames is a count of steps.
    for (int i = 0; i < count; ++i) World::Frame(Time::step);
}

// Every test starts and ends with an empty world and fails if it logged an error, even when its
// own checks pass.
class PhysicsTest : public testing::Test {
protected:
    void SetUp() override {
        World::Clear();
        // Counted after clearing, so that leftovers of an earlier test aren't blamed on this one.
        errors = ErrorsLogged();
    }
    void TearDown() override {
        // Cleared before the comparison, so errors from tearing the scene down count as well.
        World::Clear();
        EXPECT_EQ(ErrorsLogged(), errors);
    }
    int errors = 0;
};

// Layer and position are set before a collider is added, so the collider starts out in its final
// place and layer.
Ref<Object> Thing(const char* name, Vec2 at, int layer = layer_default) {
    Ref<Object> made = Object::Make(name);
    made->layer = layer;
    made->SetPosition(at);
    return made;
}
Ref<Object> Box(const char* name, Vec2 at, Vec2 size, bool trigger = false, int layer = layer_default) {
    Ref<Object> made = Thing(name, at, layer);
    const auto box = made->Add<BoxCollider>();
    box->SetSize(size);
    box->SetTrigger(trigger);
    return made;
}
Ref<Object> Ball(const char* name, Vec2 at, float radius, bool trigger = false, int layer = layer_default) {
    Ref<Object> made = Thing(name, at, layer);
    const auto ball = made->Add<CircleCollider>();
    ball->SetRadius(radius);
    ball->SetTrigger(trigger);
    return made;
}
Ref<Witness> Watch(const Ref<Object>& object) { return object->Add<Witness>(); }
// Without further arguments this is a dynamic body at rest. The kind comes before the velocity,
// which thus goes to a body that already is what it shall be.
Ref<Body> Moving(const Ref<Object>& object, Vec2 velocity = {}, Body::Kind kind = Body::dynamic_body) {
    const auto body = object->Add<Body>();
    body->SetKind(kind);
    body->SetVelocity(velocity);
    return body;
}

TEST_F(PhysicsTest, WallStopsABodyThatIsToldItsVelocityInEveryStep) {
    // Tiles from y -10 to 59 with their face at x 2.5, so a hero of half width .4 stops at 2.1. At
    // 4 a second, 500 steps carry it 40 up, still beside the tiles.
    for (int i = -10; i < 60; ++i) Box("wall", {3, float(i)}, {1, 1}, false, layer_wall);
    // The box has corners that could catch on the seams; the ball has none.
    for (const bool round : {true, false}) {
        const auto hero = round ? Ball("hero", {0, 0}, .4f, false, layer_hero) : Box("hero", {0, 0}, {.8f, .8f}, false, layer_hero);
        Moving(hero);
        const auto witness = Watch(hero);
        witness->told = {6, 4};
        float furthest = 0;
        for (int i = 0; i < 500; ++i) {
            Steps(1);
            // Taken after every step: a hero that sinks in and is pushed out again would look
            // right at the end.
            furthest = std::max(furthest, hero->Position().x);
        }
        EXPECT_NEAR(hero->Position().x, 2.1f, .02f);
        EXPECT_LT(furthest, 2.13f);
        EXPECT_GT(hero->Position().y, 39) << "it slides along the seams between the tiles";
        witness->told = {-6, 0};
        // Three steps of .12 lead from 2.1 to 1.74, unless the wall holds on to it.
        Steps(3);
        EXPECT_LT(hero->Position().x, 1.8f) << "and comes off the wall";
        // The next hero starts on the same spot, so this one must be gone now.
        DestroyNow(hero);
    }
}

TEST_F(PhysicsTest, CrowdDoesNotPressAnyoneThroughAWall) {
    Box("wall", {3, 0}, {1, 40}, false, layer_wall);
    std::vector<Ref<Object>> crowd;
    // Five rows of eight, .9 apart with a diameter of .8, so nobody overlaps at the start.
    for (int i = 0; i < 40; ++i) {
        crowd.push_back(Ball("enemy", {float(i % 8) * -.9f, float(i / 8) * .9f}, .4f, false, layer_body));
        Moving(crowd.back());
        Watch(crowd.back())->told = {8, 0};
    }
    Steps(300);
    // One enemy alone would stop at 2.1; the pressure of those behind may squeeze it in by no more
    // than .1.
    for (const auto& enemy : crowd) EXPECT_LT(enemy->Position().x, 2.2f);
}

TEST_F(PhysicsTest, FastShotsNeverPassAWall) {
    Box("wall", {0, 0}, {1, 400}, false, layer_wall);
    int shots = 0;
    // At 2000 a shot covers 40 units in a step, while the wall is 1 thick: checking only where
    // steps end would miss it.
    for (const float speed : {3.f, 12.f, 36.f, 90.f, 400.f, 2000.f})
        for (const float angle : {0.f, 17.f, -45.f, 61.f, 80.f})
            for (const float start : {-3.f, -3.37f, -4.113f})
                for (const int kind : {0, 1, 2}) {
                    const auto shot = Ball("shot", {start, 0}, .1f, kind > 0, layer_bullet);
                    Moving(shot, Direction(angle) * speed, kind == 1 ? Body::kinematic_body : Body::dynamic_body);
                    const auto witness = Watch(shot);
                    // A place where no shot can meet the wall, so a handler that never ran shows
                    // up below.
                    float met = 100;
                    witness->on_enter = [&](Ref<Collider>) { met = shot->Position().x; };
                    // Enough steps for 10 units across, plus three to spare. At speed 400 and
                    // angle 0 that is 10 / 400 / .02 = 1.25, cut to 1, so 4 steps.
                    const int steps = int(10 / Cos(angle) / speed / Time::step) + 3;
                    Steps(steps);
                    SCOPED_TRACE(testing::Message() << "speed " << speed << ", angle " << angle << ", from " << start << ", kind " << kind);
                    if (kind == 0) {
                        EXPECT_LT(shot->Position().x, -.5f);
                        // No "/wall" follows, for the shot still lies against the wall at the end.
                        EXPECT_EQ(witness->seen, "*wall");
                    } else {
                        // Exactly one enter and one exit, even if a single step leads from one
                        // side to the other.
                        EXPECT_EQ(witness->seen, "+wall-wall");
                        EXPECT_GT(shot->Position().x, .5f);
                        // The wall's face is at -.5 and the radius .1, so the centre is at -.6 on
                        // touching, not where the step would have ended.
                        EXPECT_NEAR(met, -.6f, .11f) << "it is told where it touched";
                    }
                    DestroyNow(shot);
                    ++shots;
                }
    // 6 speeds, 5 angles, 3 starts and 3 kinds.
    EXPECT_EQ(shots, 270);
}

TEST_F(PhysicsTest, ShotMeetsTheNearerFirstAndMayStopThere) {
    Box("wall", {5, 0}, {1, 4}, false, layer_wall);
    Ball("enemy", {3.5f, 0}, .4f, false, layer_body);
    const auto shot = Ball("shot", {0, 0}, .1f, true, layer_bullet);
    Moving(shot, {400, 0}, Body::kinematic_body);
    const auto witness = Watch(shot);
    // Switching the shot off has to end its flight in the middle of the step. It would have gone 8
    // units, through enemy and wall; it stays at 3.5 - .4 - .1 = 3, and the wall is never
    // mentioned.
    witness->on_enter = [&](Ref<Collider>) { shot->SetActive(false); };
    Steps(1);
    EXPECT_EQ(witness->seen, "+enemy");
    EXPECT_NEAR(shot->Position().x, 3, .01f);
}

// However old it is: one from a pool may be older than whom it meets.
TEST_F(PhysicsTest, AllWhomAShotTouchesHearOfItBeforeItEndsThere) {
    for (const bool old : {true, false}) {
        Ref<Object> shot;
        const auto shoot = [&] { shot = Ball("shot", {0, 0}, .1f, true, layer_bullet); };
        // The shot is made either before or after those it meets, as the order of making can
        // decide who is told first.
        if (old) shoot();
        const auto body = Watch(Ball("body", {.5f, 0}, .4f, false, layer_body)), shield = Watch(Ball("shield", {.5f, 0}, .4f, true));
        const auto behind = Watch(Ball("behind", {3, 0}, .4f, true));
        if (!old) shoot();
        Moving(shot, {10, 0}, Body::kinematic_body);
        // The shot's own handler ends it, though both body and shield, standing on the same spot,
        // have yet to be told or just were.
        Watch(shot)->on_enter = [&](Ref<Collider>) { DestroyNow(shot); };
        // 20 steps would carry the shot 4 units, so it would reach the one behind if it lived on.
        Steps(20);
        // Five characters hold just "+shot"; whatever body and shield hear afterwards is left out,
        // while the one behind must have heard nothing at all.
        EXPECT_EQ(body->seen.substr(0, 5) + shield->seen.substr(0, 5) + behind->seen, "+shot+shot") << old;
        World::Clear();
    }
}

// Walks one hero and one zone through the ways a touch can begin or end, and checks after each
// what either side heard.
TEST_F(PhysicsTest, EveryEnterHasItsExit) {
    const auto zone = Box("zone", {0, 0}, {4, 4}, true);
    const auto zone_saw = Watch(zone);
    const auto hero = Ball("hero", {10, 0}, .4f, false, layer_hero);
    Moving(hero);
    const auto hero_saw = Watch(hero);
    struct Case {
        const char* what;
        std::function<void()> act;
        const char *zone_sees, *hero_sees;
    };
    const auto zone_box = zone->Get<Collider>(), ball = hero->Get<Collider>();
    // Each case starts from the state that the one before left, so they can't be reordered or
    // dropped singly.
    const Case cases[] = {
        {"apart", [] {}, "", ""},
        {"moved in",
         [&] {
             hero->SetPosition({1, 0});
         },
         "+hero", "+zone"},
        {"stays", [] {}, "", ""},
        {"its collider switched off", [&] { ball->SetEnabled(false); }, "-hero", "-zone"},
        {"and on", [&] { ball->SetEnabled(true); }, "+hero", "+zone"},
        {"off and on at once", [&] { ball->SetEnabled(false), ball->SetEnabled(true); }, "-hero+hero", "-zone+zone"},
        {"inactive: it hears no more", [&] { hero->SetActive(false); }, "-hero", ""},
        {"active again", [&] { hero->SetActive(true); }, "+hero", "+zone"},
        {"the zone shrinks",
         [&] {
             // The zone now reaches .05 from its middle, while the hero at 1 with radius .4 comes
             // no closer than .6.
             zone->Get<BoxCollider>()->SetSize({.1f, .1f});
         },
         "-hero", "-zone"},
        {"and grows",
         [&] {
             zone->Get<BoxCollider>()->SetSize({4, 4});
         },
         "+hero", "+zone"},
        {"becomes solid", [&] { zone_box->SetTrigger(false); }, "-hero*hero", "-zone*zone"},
        {"and a trigger", [&] { zone_box->SetTrigger(true); }, "/hero+hero", "/zone+zone"},
        {"moved out",
         [&] {
             hero->SetPosition({10, 0});
         },
         "-hero", "-zone"},
        {"back",
         [&] {
             hero->SetPosition({1, 0});
         },
         "+hero", "+zone"},
        {"destroyed", [&] { Destroy(hero); }, "-hero", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        zone_saw->seen.clear();
        hero_saw->seen.clear();
        c.act();
        std::string hero_seen;
        // Lets no time pass but carries out a postponed Destroy. If the hero is gone after it, no
        // step is run, and the zone must have heard the exit already.
        World::Frame(0);
        if (hero_saw) {
            Steps(1);
            // Asked again, because the hero may have gone during the step.
            hero_seen = hero_saw ? hero_saw->seen : "";
        }
        EXPECT_EQ(zone_saw->seen, c.zone_sees);
        EXPECT_EQ(hero_seen, c.hero_sees);
    }
    EXPECT_GT(zone_saw->stays, 0);
}

// Item and hero go with the scene and hear nothing of it, while the zone is kept and must get its
// exit.
TEST_F(PhysicsTest, SceneEndsInSilenceForAllButSurvivors) {
    const auto item = Box("item", {0, 0}, {2, 2}, true), zone = Box("zone", {0, 0}, {2, 2}, true), hero = Ball("hero", {0, 0}, .4f);
    Moving(hero);
    KeepAcrossScenes(zone);
    const auto zone_saw = Watch(zone);
    static int exits;
    // A static keeps its count when the test is run again in the same process.
    exits = 0;
    for (const auto& object : {item, hero}) Watch(object)->on_exit = [](Ref<Collider>) { ++exits; };
    Steps(1);
    // The item is not mentioned: two triggers without bodies don't meet, even on the same spot.
    ASSERT_EQ(zone_saw->seen, "+hero");
    Scene::Load("elsewhere");
    Steps(1);
    EXPECT_EQ(zone_saw->seen, "+hero-hero");
    EXPECT_EQ(exits, 0);
}

TEST_F(PhysicsTest, HandlersMayDestroyCreateAndMoveAnything) {
    // Destroy leaves the object there until later, DestroyNow doesn't; the handlers around must
    // see the same result.
    for (const bool at_once : {false, true}) {
        const auto first = Box("first", {0, 0}, {2, 2}, true), second = Box("second", {0, 0}, {2, 2}, true);
        const auto first_saw = Watch(first), second_saw = Watch(second);
        const auto hero = Ball("hero", {0, 0}, .4f);
        Moving(hero);
        // The one made first hears first: by the time of the second the visitor is gone.
        first_saw->on_enter = [&](Ref<Collider> other) {
            const auto object = other->object();
            if (at_once)
                DestroyNow(object);
            else
                Destroy(object);
            // Made in the middle of a step and on the same spot, yet met only in the next one, as
            // the strings below show.
            const auto next = Ball("next", {0, 0}, .4f);
            Moving(next);
            // Acts once; otherwise the new ball would be destroyed in its turn.
            first_saw->on_enter = nullptr;
        };
        Steps(1);
        EXPECT_EQ(first_saw->seen, "+hero-hero");
        // Overlaps the hero just as the first does, but hears neither an enter nor a lone exit of
        // one that is already gone.
        EXPECT_EQ(second_saw->seen, "");
        Steps(1);
        EXPECT_EQ(first_saw->seen, "+hero-hero+next");
        EXPECT_EQ(second_saw->seen, "+next");
        World::Clear();
    }
}

TEST_F(PhysicsTest, TriggersMeetWhateverMoves) {
    struct Case {
        int one, other;  // kinds of body; -1 for none
        bool one_trigger, other_trigger, meet;
    };
    const int none = -1, dynamic = Body::dynamic_body, kinematic = Body::kinematic_body, still = Body::static_body;
    // With a trigger in the pair, one body that isn't static is enough; two solid ones need a
    // dynamic body among them. Kinematic against a bare solid box therefore stays silent.
    for (const Case& c :
         {Case{kinematic, none, true, true, true}, Case{kinematic, none, true, false, true}, Case{kinematic, kinematic, true, true, true},
          Case{kinematic, still, false, true, true}, Case{dynamic, none, false, true, true}, Case{none, none, true, true, false},
          Case{kinematic, none, false, false, false}, Case{dynamic, kinematic, false, false, true}}) {
        const auto one = Box("one", {0, 0}, {1, 1}, c.one_trigger), other = Box("other", {.5f, 0}, {1, 1}, c.other_trigger);
        if (c.one != none) Moving(one, {}, Body::Kind(c.one));
        if (c.other != none) Moving(other, {}, Body::Kind(c.other));
        const auto one_saw = Watch(one), other_saw = Watch(other);
        Steps(1);
        SCOPED_TRACE(testing::Message() << c.one << c.other << c.one_trigger << c.other_trigger);
        // Both sides must agree, and either a trigger or a contact note will do.
        EXPECT_EQ(!one_saw->seen.empty(), c.meet);
        EXPECT_EQ(!other_saw->seen.empty(), c.meet);
        World::Clear();
    }
}

// The ball sinks .1 a step and has 1 to go to the floor's top at -.5, so 20 steps are plenty. The
// normal points from the floor to the one who is told.
TEST_F(PhysicsTest, ContactsNameTheirNormal) {
    Box("floor", {0, -1}, {10, 1}, false, layer_wall);
    const auto ball = Ball("ball", {0, 1}, .5f);
    Moving(ball, {0, -5});
    const auto witness = Watch(ball);
    Steps(20);
    ASSERT_EQ(witness->seen, "*floor");
    EXPECT_NEAR(witness->last.normal.y, 1, .001f);
    EXPECT_NEAR(witness->last.point.y, -.5f, .05f);
}

TEST_F(PhysicsTest, GreaterBounceCounts) {
    for (const float bounce : {0.f, .5f, 1.f}) {
        const auto wall = Box("wall", {4, 0}, {1, 10}, false, layer_wall);
        const auto ball = Ball("ball", {0, 0}, .2f);
        ball->Get<Collider>()->SetBounce(bounce);
        wall->Get<Collider>()->SetBounce(.25f);
        const auto body = Moving(ball, {20, 3});
        Steps(20);
        // The larger of both values counts: a ball with 0 leaves at 5 because of the wall's .25,
        // one with .5 at 10. The speed along the wall is untouched.
        EXPECT_NEAR(body->Velocity().x, -20 * std::max(bounce, .25f), .01f);
        EXPECT_NEAR(body->Velocity().y, 3, .01f);
        World::Clear();
    }
}

TEST_F(PhysicsTest, ADashThatGlancesOffSomethingStaysOutOfTheWallBesideIt) {
    // The wall is made before or after the foe, so the result can't hang on which of them is dealt
    // with first.
    for (const bool wall_first : {true, false}) {
        if (wall_first) Box("wall", {0, -1}, {20, 1});
        Moving(Ball("foe", {.35f, .35f}, .3f))->mass = .1f;
        if (!wall_first) Box("wall", {0, -1}, {20, 1});
        const auto ball = Ball("ball", {.1f, .1f}, .2f);
        // Almost 5 units in one step, while the ball already overlaps the foe, which pushes it
        // down towards the wall's top at -.5.
        Moving(ball)->MoveTo({5, .1f});
        Steps(1);
        EXPECT_GT(ball->Position().y, -.5f) << wall_first;
        World::Clear();
    }
}

TEST_F(PhysicsTest, BodiesAreToldHowToMove) {
    const auto ball = Ball("ball", {0, 0}, .2f);
    const auto body = Moving(ball);
    body->MoveTo({.1f, .2f});
    Steps(1);
    EXPECT_NEAR(Distance(ball->Position(), {.1f, .2f}), 0, 1e-5f);
    // A second step shows that MoveTo leaves no speed behind.
    Steps(1);
    EXPECT_NEAR(Distance(ball->Position(), {.1f, .2f}), 0, 1e-5f);
    body->MoveTo({5, 5});
    // Setting the position drops the pending MoveTo; otherwise the ball would be off towards 5, 5.
    ball->SetPosition({1, 1});
    Steps(1);
    EXPECT_EQ(ball->Position(), Vec2(1, 1)) << "it has been put elsewhere meanwhile";

    body->mass = 2;
    body->AddImpulse({8, 0});
    // An impulse acts at once, without a step, and is divided by the mass: 8 / 2 = 4.
    EXPECT_EQ(body->Velocity(), Vec2(4, 0));
    // A force lasts for one step and must be given anew. 2 / 2 over 50 steps of .02 adds 1 to the
    // 4.
    for (int i = 0; i < 50; ++i) body->AddForce({2, 0}), Steps(1);
    EXPECT_NEAR(body->Velocity().x, 5, .001f);
    body->damping = 1;
    Steps(50);
    // Damping takes .02 of the speed in each step, and .98 to the power of 50 is .364.
    EXPECT_NEAR(body->Velocity().x, 5 * .364f, .01f);

    body->SetKinematic(true);
    body->SetVelocity({1, 0});
    const float before = ball->Position().x;
    Steps(50);
    // The damping of 1 is still set, but a kinematic body keeps its speed: 50 steps at 1 a second
    // make 1.
    EXPECT_NEAR(ball->Position().x - before, 1, .001f);
}

TEST_F(PhysicsTest, ChildrenCarryCollidersOfTheBodyAbove) {
    const auto hero = Thing("hero", {0, 0});
    const auto body = Moving(hero, {5, 0});
    const auto shield = Ball("shield", {1, 0}, .3f);
    shield->SetParent(hero);
    // The shield has no body of its own, so it belongs to its parent's.
    EXPECT_EQ(shield->Get<Collider>()->GetBody(), body);
    Box("wall", {4, 0}, {1, 4}, false, layer_wall);
    Steps(100);
    // The shield goes ahead by 1 and has a radius of .3, so it holds the hero at 3.5 - 1.3 = 2.2.
    EXPECT_NEAR(hero->Position().x, 2.2f, .03f);
    shield->SetParent(nullptr);
    // The wall has taken the speed. Given anew, it carries the hero through, as nothing solid is
    // left on him.
    body->SetVelocity({5, 0});
    Steps(100);
    EXPECT_GT(hero->Position().x, 4);
}

// No step is run in this test: each query must see the changes made just before it.
TEST_F(PhysicsTest, QueriesSeeTheWorldAsItIsNow) {
    const auto names = [](const std::vector<Hit>& hits) {
        std::string all;
        for (const Hit& hit : hits) all += hit.collider->Name() + " ";
        return all;
    };
    const auto far = Box("far", {6, 0}, {1, 1});
    const auto near = Box("near", {3, 0}, {1, 1}, true);
    // Sorted by distance and not by making, and triggers are found as well.
    EXPECT_EQ(names(Physics::RayList({0, 0}, {1, 0}, 10)), "near far ");
    // The direction has length 2, but the distance is in units of the world: 3 - .5 = 2.5.
    EXPECT_NEAR(Physics::Ray({0, 0}, {2, 0}, 10).distance, 2.5f, 1e-5f);
    EXPECT_EQ(Physics::Ray({0, 0}, {1, 0}, 10).normal, Vec2(-1, 0));
    EXPECT_FALSE(Physics::Ray({0, 0}, {1, 0}, 2.4f));

    near->SetPosition({8, 0});
    EXPECT_EQ(names(Physics::RayList({0, 0}, {1, 0}, 10)), "far near ");
    const auto inside = Ball("inside", {0, 0}, 1);
    EXPECT_EQ(names(Physics::RayList({0, 0}, {1, 0}, 10)), "inside far near ");
    // A ray that begins inside a collider hits it at distance 0.
    EXPECT_EQ(Physics::Ray({0, 0}, {1, 0}, 10).distance, 0);
    inside->Get<CircleCollider>()->SetRadius(.5f);
    // The circle now ends 1.5 above the ray, though its object hasn't moved.
    inside->Get<CircleCollider>()->SetOffset({0, 2});
    EXPECT_EQ(names(Physics::RayList({0, 0}, {1, 0}, 10)), "far near ");
    far->Get<Collider>()->SetEnabled(false);
    EXPECT_EQ(names(Physics::RayList({0, 0}, {1, 0}, 10)), "near ");
    // Destroy is carried out later, but queries must stop finding the object right away.
    Destroy(near);
    EXPECT_FALSE(Physics::Ray({0, 0}, {1, 0}, 10));

    // Equally near ones come in the order in which they were made, as many as the buffer holds.
    for (const char* name : {"a", "b", "c"}) Box(name, {0, -5}, {1, 1});
    Ref<Collider> found[2];
    ASSERT_EQ(Physics::OverlapCircleAll({0, -5}, 3, found), 2);
    EXPECT_EQ(found[0]->Name() + found[1]->Name(), "ab");
    EXPECT_EQ(Physics::OverlapPoint({.4f, -5.4f})->Name(), "a");

    // From 1 above, a circle needs a radius of at least .8 to reach the bullet, hence .9 and .7.
    Ball("bullet", {20, 0}, .2f, true, layer_bullet);
    EXPECT_TRUE(Physics::OverlapCircle({20, 1}, .9f, MaskOf(layer_bullet)));
    EXPECT_FALSE(Physics::OverlapCircle({20, 1}, .7f, MaskOf(layer_bullet)));
    EXPECT_FALSE(Physics::OverlapCircle({20, 1}, .9f, MaskOf(layer_wall)));
}

TEST_F(PhysicsTest, CastsKnowTheirShapes) {
    Box("wall", {5, 0}, {1, 1});
    EXPECT_NEAR(Physics::CircleCast({0, 0}, .5f, {1, 0}, 10).distance, 4, 1e-4f);
    // The corner is met by the round side: .3 above it, with a radius of .5, .4 are left.
    const Hit corner = Physics::CircleCast({0, .8f}, .5f, {1, 0}, 10);
    EXPECT_NEAR(corner.distance, 4.1f, 1e-3f);
    EXPECT_NEAR(Distance(corner.point, {4.5f, .5f}), 0, 1e-3f);
    // The wall's top at .5 and the radius .5 add up to 1, so 1.01 passes just above.
    EXPECT_FALSE(Physics::CircleCast({0, 1.01f}, .5f, {1, 0}, 10));
    EXPECT_NEAR(Physics::BoxCast({0, 0}, {2, 1}, 0, {1, 0}, 10).distance, 3.5f, 1e-4f);
    // Turned by 45 degrees, the box leads with a corner, half a diagonal ahead of its middle.
    EXPECT_NEAR(Physics::BoxCast({0, 0}, {1, 1}, 45, {1, 0}, 10).distance, 4.5f - std::sqrt(.5f), 1e-3f);
    // Two half heights of .5 meet below 1: .9 hits and 1.1 misses.
    EXPECT_TRUE(Physics::BoxCast({0, .9f}, {1, 1}, 0, {1, 0}, 10));
    EXPECT_FALSE(Physics::BoxCast({0, 1.1f}, {1, 1}, 0, {1, 0}, 10));
    // Lying, the box reaches to 4.6 and into the wall at 4.5; turned upright it ends at 4.1.
    EXPECT_TRUE(Physics::OverlapBox({4, 0}, {1.2f, .2f}));
    EXPECT_FALSE(Physics::OverlapBox({4, 0}, {1.2f, .2f}, 90));

    const auto pill = Thing("pill", {0, 10});
    const auto capsule = pill->Add<CapsuleCollider>();
    capsule->SetSize({1, 3});
    EXPECT_TRUE(capsule->Contains({.45f, 11}));
    // Inside the bounds but outside the round end: .64 from its centre at 0, 11, with a radius of
    // .5.
    EXPECT_FALSE(capsule->Contains({.45f, 11.45f}));
    EXPECT_EQ(capsule->Bounds(), Rect(-.5f, 8.5f, 1, 3));
    pill->SetAngle(90);
    EXPECT_TRUE(capsule->Contains({-1.3f, 10}));
    EXPECT_NEAR(Distance(capsule->ClosestPoint({5, 10}), {1.5f, 10}), 0, 1e-4f);
}

TEST_F(PhysicsTest, CollidersFollowFlipsAndScales) {
    const auto body = Thing("body", {0, 0});
    const auto arm = Thing("arm", {1, 0});
    arm->SetParent(body);
    const auto box = arm->Add<BoxCollider>();
    box->SetOffset({1, 1});
    box->SetSize({.2f, .2f});
    EXPECT_TRUE(Physics::OverlapPoint({2, 1}));
    body->SetLocalFlip(true);
    // The flip of the parent mirrors both the arm's place and the box's offset: 1 + 1 becomes -2.
    EXPECT_TRUE(Physics::OverlapPoint({-2, 1}));
    EXPECT_FALSE(Physics::OverlapPoint({2, 1}));
    body->SetLocalFlip(false);
    body->SetLocalScale({-2, 1});
    EXPECT_TRUE(Physics::OverlapPoint({-4, 1}));
    // Twice as wide, the box reaches .2 to each side of -4, so the edge is at -4.2. The minus
    // mirrors it without turning its size negative.
    EXPECT_TRUE(Physics::OverlapPoint({-4.19f, 1}));
    EXPECT_FALSE(Physics::OverlapPoint({-4.21f, 1}));
    EXPECT_TRUE(Physics::Ray({-10, 1}, {1, 0}, 20));
}

TEST_F(PhysicsTest, IgnoredPairsAndLayersPassEachOther) {
    const auto wall = Box("wall", {3, 0}, {1, 4}, false, layer_wall);
    // Tells whether a ball of this layer gets past the wall. It could go 10 units in 100 steps,
    // and 4 lies beyond the wall's far side at 3.5.
    const auto run = [&](int layer, bool ignore) {
        const auto ball = Ball("ball", {0, 0}, .3f, false, layer);
        Moving(ball, {5, 0});
        Physics::Ignore(ball->Get<Collider>(), wall->Get<Collider>(), ignore);
        Steps(100);
        const bool passed = ball->Position().x > 4;
        DestroyNow(ball);
        return passed;
    };
    EXPECT_FALSE(run(layer_body, false));
    EXPECT_TRUE(run(layer_body, true));
    EXPECT_FALSE(run(layer_fly, false));
    // The wall's collider already exists, so the new layer has to count for it from now on.
    wall->layer = layer_obstacle;
    EXPECT_TRUE(run(layer_fly, false));
    EXPECT_FALSE(run(layer_body, false));
    EXPECT_FALSE(Physics::LayersTouch(layer_bullet, layer_bullet));
    Physics::SetLayersTouch(layer_obstacle, layer_body, false);
    EXPECT_TRUE(run(layer_body, false));
    // The layers are named the other way round, which must mean the same pair. It also puts the
    // rule back for later tests.
    Physics::SetLayersTouch(layer_body, layer_obstacle, true);
    EXPECT_FALSE(run(layer_body, false));
}

TEST_F(PhysicsTest, EffectorsPushWhatIsInside) {
    const auto wind = Box("wind", {0, 0}, {4, 4}, true);
    wind->Add<AreaEffector>()->force = {10, 0};
    const auto hole = Ball("hole", {20, 0}, 3, true);
    hole->Add<PointEffector>()->force = -10;
    const auto blown = Ball("blown", {0, 0}, .3f), drawn = Ball("drawn", {22, 0}, .3f), outside = Ball("outside", {10, 0}, .3f);
    for (const auto& ball : {blown, drawn, outside}) Moving(ball);
    Steps(10);
    // A force of 10 over 10 steps of .02 gives 2; the negative one of the hole draws the ball to
    // its middle, here to the left.
    EXPECT_NEAR(blown->Get<Body>()->Velocity().x, 2, .01f);
    EXPECT_NEAR(drawn->Get<Body>()->Velocity().x, -2, .01f);
    EXPECT_EQ(outside->Position(), Vec2(10, 0));
}

// Whatever handlers do in the middle of a fight, each enter is followed by one exit, as long as both are there to hear it.
class Rascal : public Behaviour {
public:
    // Keeps the refs of those destroyed, which then test as empty. The first is the yard.
    static inline std::vector<Ref<Object>> all;
    static inline int told = 0;
    // Counts by the other collider's id: 1 between enter and exit, 0 otherwise. A second enter or
    // a lone exit breaks that.
    std::map<std::uint64_t, int> inside;
    bool was_off = false;  // and may have missed an exit

    void TriggerEnter(Ref<Collider> other) override {
        ++told;
        // Once switched off, this one stops counting for good, since a missed exit would make its
        // later numbers wrong.
        if (!was_off) { EXPECT_EQ(++inside[other->Id()], 1); }
        // A copy, because Spawn may make the vector grow and the victim must outlast that.
        const auto victim = all[Random::Range(0, int(all.size()))];
        if (!victim) return;
        // The upper end is left out, as with the index above: 0 to 11, of which 10 and 11 do
        // nothing.
        switch (Random::Range(0, 12)) {
            case 0: Destroy(victim); break;
            case 1: DestroyNow(victim); break;
            case 2: victim->SetActive(!victim->ActiveSelf()); break;
            case 3: victim->SetPosition({Random::Range(0.f, 10.f), Random::Range(0.f, 10.f)}); break;
            case 4: victim->Get<Collider>()->SetEnabled(!victim->Get<Collider>()->Enabled()); break;
            case 5: victim->Get<Body>()->SetKind(Body::Kind(Random::Range(0, 3))); break;
            case 6: Spawn(); break;
            case 7: victim->Get<CircleCollider>()->SetRadius(Random::Range(0.f, 1.f)); break;
            case 8: victim->Get<Body>()->SetVelocity(Direction(Random::Range(0.f, 360.f)) * Random::Range(0.f, 100.f)); break;
            case 9:
                // The yard can't become its own parent.
                if (victim != all[0]) victim->SetParent(all[0]);
                break;
        }
    }
    void TriggerExit(Ref<Collider> other) override {
        if (!was_off) { EXPECT_EQ(--inside[other->Id()], 0); }
    }
    void WhenDisabled() override { was_off = true; }

    static void Spawn() {
        // Three of four are triggers, and half of them fly in the bullets' layer.
        const auto made = Ball("rascal", {Random::Range(0.f, 10.f), Random::Range(0.f, 10.f)}, Random::Range(.1f, .8f),
                               Random::Range(0, 4) > 0, Random::Range(0, 2) ? layer_bullet : layer_body);
        Moving(made, Direction(Random::Range(0.f, 360.f)) * Random::Range(0.f, 50.f), Body::Kind(Random::Range(0, 2)));
        // Comes after collider and body, which the handlers expect to find on any victim.
        made->Add<Rascal>();
        all.push_back(made);
    }
};
CLASS(Rascal, Behaviour) {}

TEST_F(PhysicsTest, HandlersMayWreakHavoc) {
    // A fixed seed, so that a failure can be had again.
    Random::Seed(3);
    Rascal::told = 0;
    for (int round = 0; round < 20; ++round) {
        Rascal::all = {Box("yard", {5, 5}, {10, 10}, true)};
        Rascal::all[0]->Add<Body>()->SetKinematic(true);
        // The yard can be a victim too, and the handler that changes a radius needs a circle on
        // it.
        Rascal::all[0]->Add<CircleCollider>()->SetTrigger(true);
        for (int i = 0; i < 80; ++i) Rascal::Spawn();
        Steps(40);
        World::Clear();
    }
    // Makes sure that there was havoc at all; with no touches the checks in the handlers would
    // pass unasked.
    EXPECT_GT(Rascal::told, 5000);
}

// A brawl with walls, shots and a crowd ends the same way each time.
TEST_F(PhysicsTest, SameSceneMovesTheSameWay) {
    // Clears and seeds itself, so each call starts from the same point whatever came before.
    const auto brawl = [] {
        World::Clear();
        Random::Seed(7);
        for (int i = 0; i < 20; ++i) {
            for (const Vec2 at : {Vec2{float(i), 0}, Vec2{float(i), 20}, Vec2{0, float(i)}, Vec2{20, float(i)}})
                Box("wall", at, {1, 1}, false, layer_wall);
        }
        std::vector<Ref<Object>> all;
        for (int i = 0; i < 60; ++i) {
            const Vec2 at{Random::Range(2.f, 18.f), Random::Range(2.f, 18.f)};
            const bool shot = i % 3 == 0;
            all.push_back(shot ? Ball("shot", at, .1f, false, layer_bullet) : Ball("enemy", at, .4f, false, layer_body));
            // The bool becomes 1 for shots, which keep their speed at walls, and 0 for enemies.
            all.back()->Get<Collider>()->SetBounce(shot);
            Moving(all.back(), Direction(Random::Range(0.f, 360.f)) * (shot ? 30.f : 5.f));
        }
        std::vector<Vec2> places;
        for (int i = 0; i < 200; ++i) {
            // Takes an enemy out for ten steps: coming back must not bring in an order that
            // differs from run to run.
            if (i == 50) all[1]->SetActive(false);
            if (i == 60) all[1]->SetActive(true);
            Steps(1);
        }
        for (const auto& object : all) places.push_back(object->Position());
        return places;
    };
    const auto first = brawl();
    for (const Vec2 place : first) EXPECT_TRUE(place.x > 0 && place.x < 20 && place.y > 0 && place.y < 20);
    // Compared exactly, without tolerance; the slightest difference would grow with each
    // collision.
    EXPECT_EQ(brawl(), first);
    EXPECT_EQ(brawl(), first);
}

// A collider without a body is filed anew whenever it moves. Entries that it left behind would make every later frame slower.
TEST_F(PhysicsTest, WhatBobsWhereNobodyComesLeavesNothingBehind) {
    Box("wall", {-20, 0}, {1, 1});
    const Ref<Object> loot = Box("loot", {0, 0}, {1, 1});
    const auto bytes_after = [&](int steps) {
        for (int i = 0; i < steps; ++i) {
            // Moves between 0 and .1, so it must be filed anew although it stays in the same
            // neighbourhood.
            loot->SetPosition({0, i % 2 * .1f});
            Steps(1);
        }
        // The bytes that the allocator has handed out and not got back.
        return double(mallinfo2().uordblks);
    };
    // The first 3000 steps let buffers grow to their lasting size, so only what comes after is
    // judged.
    const double settled = bytes_after(3000);
    // 64 KiB over 9000 steps is about 7 bytes a step, less than a single pointer left behind each
    // time.
    EXPECT_LT(bytes_after(9000) - settled, 64 * 1024);
}

}  // namespace
