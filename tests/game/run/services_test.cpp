/*
 * Steps an otherwise empty world by hand to check services that other code shares: singletons,
 * events, work handed between threads, pooled objects and small helpers. The fixture clears the
 * world before and after a test, and Frames advances it by .02 seconds a step, so delays are
 * counted in frames. Small components made for the tests record what a service did to them.
 * Removal may take a frame, so the tests step the world before they expect a Ref to its object to
 * be false.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <nlohmann/json.hpp>
#include <thread>

#include "game/bullets/prefab_pool.h"
#include "game/foundation/util/events.h"
#include "game/foundation/util/loom.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"

namespace {

// Bell and Sign differ in nothing but their base, so what happens to them when a scene is loaded
// comes from the base alone.
class Bell : public Singleton<Bell> {};
class Sign : public SingletonP<Sign> {};
CLASS(Bell, Behaviour) {}
CLASS(Sign, Behaviour) {}

class Spark : public Behaviour, public IPrefabPoolObject {
public:
    // Counts the times the pool handed this object out, which tells a reused object from a fresh
    // one.
    int taken = 0;
    void OnTaken() override { ++taken; }
};
CLASS(Spark, Behaviour) {}

class Listener : public Behaviour {
public:
    std::vector<std::string> heard;
    void OnClear(const EventBase& e) { heard.push_back(e.As<ClearRoomEvent>().roomName); }
};
CLASS(Listener, Behaviour) {}

class Services : public testing::Test {
protected:
    void SetUp() override { World::Clear(); }
    void TearDown() override { World::Clear(); }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) World::Frame(.02);
    }
};

TEST_F(Services, OneForTheApplicationOrForTheScene) {
    const Ref<Bell> bell = Bell::Inst();
    const Ref<Sign> sign = Sign::Inst();
    EXPECT_EQ(bell->Name(), "(singleton) Bell");
    EXPECT_TRUE(Bell::Inst() == bell);
    Scene::Load("nowhere");
    Frames(2);
    EXPECT_TRUE(Bell::Inst() == bell);
    // The scene took its singleton along, and the old reference turns false. The next Inst makes
    // another.
    EXPECT_FALSE(sign);
    EXPECT_TRUE(Sign::Inst());

    World::Clear();
    const Ref<Bell> placed = Object::Make("bell_tower")->Add<Bell>();
    // One that was placed by hand is found and used, and no second one is made beside it.
    EXPECT_TRUE(Bell::Inst() == placed);
    EXPECT_EQ(FindAllOfType<Bell>().size(), 1u);

    World::Clear();
    Object::Make("one")->Add<Bell>();
    Object::Make("two")->Add<Bell>();
    const int errors = ErrorsLogged();
    // With two in the scene Inst still answers, but logs one error.
    EXPECT_TRUE(Bell::Inst());
    EXPECT_EQ(ErrorsLogged(), errors + 1);
}

TEST_F(Services, EventsReachWhoAskedForExactlyThem) {
    const Ref<Listener> listener = Object::Make("listener")->Add<Listener>();
    SimpleEventManager::AddEventListener<ClearRoomEvent>(&*listener, &Listener::OnClear);
    // The same method is registered by type and by name. These are two entries, so one raise is
    // heard twice.
    SimpleEventManager::AddEventListener("ClearRoomEvent", &*listener, &Listener::OnClear);
    ClearRoomEvent cleared;
    cleared.roomName = "hall";
    SimpleEventManager::Raise(RoomStartEvent());
    SimpleEventManager::Raise(cleared);
    EXPECT_EQ(listener->heard, (std::vector<std::string>{"hall", "hall"}));
    // Removing takes away one of the two entries: the next raise adds one line to the two, which
    // makes three.
    SimpleEventManager::RemoveListener<ClearRoomEvent>(&*listener, &Listener::OnClear);
    SimpleEventManager::Raise(cleared);
    EXPECT_EQ(listener->heard.size(), 3u);

    const int errors = ErrorsLogged();
    // The base of the events and a class that is no event are both refused, with one error apiece.
    SimpleEventManager::AddEventListener("EventBase", &*listener, &Listener::OnClear);
    SimpleEventManager::AddEventListener("Bell", &*listener, &Listener::OnClear);
    EXPECT_EQ(ErrorsLogged(), errors + 2);
    EventManager::Call(EventName::OnExitNetGameScene);
}

TEST_F(Services, WorkComesBackToTheMainThread) {
    Loom::Initialize();
    std::string order;
    // At .02 seconds a frame this is due at about the fifth frame: not yet after two, surely after
    // ten.
    Loom::QueueOnMainThread([&] { order += "late "; }, .1f);
    Loom::QueueOnMainThread([&] {
        order += "one ";
        // Work queued by running work waits for the next frame, so a job that queues itself again
        // cannot hold a frame up for good.
        Loom::QueueOnMainThread([&] { order += "next "; });
    });
    // A job that throws must not keep the ones behind it from running.
    Loom::QueueOnMainThread([] { throw std::runtime_error("broken"); });
    // Joining before the first frame makes sure that this job is in the queue when the frame
    // begins.
    std::thread([&] { Loom::QueueOnMainThread([&] { order += "two "; }); }).join();
    EXPECT_EQ(order, "");
    Frames(1);
    EXPECT_EQ(order, "one two ");
    Frames(1);
    EXPECT_EQ(order, "one two next ");
    Frames(8);
    EXPECT_EQ(order, "one two next late ");
}

TEST_F(Services, AtMostEightPiecesOfWorkAtOnce) {
    Loom::Initialize();
    std::atomic<int> running = 0, most = 0, done = 0;
    for (int i = 0; i < 30; ++i)
        Loom::RunAsync([&, i] {
            const int now = ++running;
            // Raises most to now unless another thread has put a higher number there. A failed
            // exchange loads the current value into seen, and the comparison is made again.
            for (int seen = most; now > seen && !most.compare_exchange_weak(seen, now);) {}
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            --running;
            ++done;
            // Ten of the thirty jobs end this way. The count of threads has to fall for them too,
            // or the wait below would not end.
            if (i % 3 == 0) throw std::runtime_error("broken");
        });
    while (Loom::numThreads > 0) std::this_thread::yield();
    EXPECT_EQ(done, 30);
    EXPECT_LE(most, 8);
}

TEST_F(Services, ThePoolHandsOutWhatCameBack) {
    const Template spark =
        MakeTemplate(Data{{"name", "spark"}, {"scale", {2, 2}}, {"components", {Data::array({"Spark", Data::object()})}}});
    const Ref<PrefabPool> pool = PrefabPool::Inst();
    const Ref<Object> one = pool->Take(spark, {1, 2});
    EXPECT_EQ(one->Get<Spark>()->taken, 1);
    // Spoils the scale, to show that the next Take sets it back to the template's 2 by 2.
    one->SetLocalScale(5);
    int stored = 0;
    pool->Store(one, [&](Ref<Object>) { ++stored; });
    EXPECT_FALSE(one->Active());
    const Ref<Object> again = pool->Take(spark, {3, 4}, 90);
    EXPECT_TRUE(again == one);
    EXPECT_TRUE(again->Active());
    EXPECT_EQ(again->Position(), (Vec2{3, 4}));
    EXPECT_EQ(again->Angle(), 90);
    EXPECT_EQ(again->LocalScale(), (Vec2{2, 2}));
    EXPECT_EQ(again->Get<Spark>()->taken, 2);

    // A stranger, or one that was handed back already, is destroyed.
    const Ref<Object> stranger = Object::Make("stranger");
    pool->Store(stranger, [&](Ref<Object>) { ++stored; });
    // The pool forgets that this object is out, so the Store after it meets a stranger.
    pool->RemoveUsingObject(again);
    pool->Store(again);
    Frames(1);
    EXPECT_FALSE(stranger);
    EXPECT_FALSE(again);
    // The callback ran for the object that was parked and not for the stranger that was destroyed.
    EXPECT_EQ(stored, 1);

    // What is parked for a template that is gone goes too.
    const Ref<Object> parked = pool->Take(spark, {0, 0}), out = pool->Take(spark, {0, 0});
    pool->Store(parked);
    DestroyNow(spark);
    // Clears what is parked for the lost template. The object still in use stays until
    // ClearAllUsing.
    pool->ClearInvalidObjects();
    Frames(1);
    EXPECT_FALSE(parked);
    EXPECT_TRUE(out);
    pool->ClearAllUsing();
    Frames(1);
    EXPECT_FALSE(out);
}

TEST_F(Services, AnEffectGoesBackByItself) {
    const Template puff = MakeTemplate(Data{{"name", "puff"}, {"components", {Data::array({"RGAutoDestory", Data{{"d_time", .1}}})}}});
    const Ref<PrefabPool> pool = PrefabPool::Inst();
    const Ref<Object> one = pool->Take(puff, {0, 0});
    one->Get<RGAutoDestory>()->OnTaken();
    // The effect lasts .1 seconds: three frames are .06, and five more make .16.
    Frames(3);
    EXPECT_TRUE(one->Active());
    Frames(5);
    EXPECT_FALSE(one->Active());
    EXPECT_TRUE(pool->Take(puff, {0, 0}) == one);
    // The second use has its own full time, which eight frames outlast again.
    Frames(8);
    EXPECT_FALSE(one->Active());
}

TEST_F(Services, TimesAndCurves) {
    EXPECT_EQ(GameUtil::GetHourMinSecStr(3725), "01:02:05");
    EXPECT_EQ(GameUtil::GetHourMinSecStr(59), "00:00:59");
    // Hours do not wrap into days and may take three digits: 360000 / 3600 is 100.
    EXPECT_EQ(GameUtil::GetHourMinSecStr(360000), "100:00:00");
    const std::vector<Vec2> still = GameUtil::GetTargetBezier(Vec2{1, 2}, Vec2{1, 2}, 4);
    EXPECT_EQ(still, std::vector<Vec2>(4, Vec2{1, 2}));
    const std::vector<Vec2> way = GameUtil::GetTargetBezier(Vec2{0, 0}, Vec2{10, 0}, 5);
    ASSERT_EQ(way.size(), 5u);
    EXPECT_EQ(way[0], Vec2());
    // The path begins at the start but stops short of the target, so a caller must not take its
    // last point for the end.
    EXPECT_LT(way[4].x, 10);
    EXPECT_TRUE(GameUtil::GetTargetBezier(Vec2(), Vec2(), 0).empty());
}

}  // namespace
