// What happens later: delayed calls, timers, routines, events and tweens.
#include <functional>

#include "actors.h"
#include "engine/core/tween.h"

namespace engine {

namespace {

using TimeTest = CoreTest;

// Its methods and routines note what they do in ticks and in the shared list heard, so a test can
// tell when each part ran.
class Clockmaker : public Behaviour {
public:
    // left is how many more times Tick arms itself: with 2 it runs three times in all, with 0 just
    // once.
    int ticks = 0, left = 0;

    virtual void Tick() {
        ++ticks;
        if (left-- > 0) CallLater("Tick", .1f);
    }
    // The text is taken by value, since a coroutine outlives the call and a reference would dangle
    // after the first wait. With 2 and "x" it notes x0, x1 and xend, .1 seconds apart.
    Routine Blink(int times, std::string text) {
        for (int i = 0; i < times; ++i) {
            heard.push_back(text + std::to_string(i));
            co_await Seconds{.1f};
        }
        heard.push_back(text + "end");
    }
    Routine Leave(bool destroys) {
        co_await NextFrame();
        if (destroys)
            DestroyNow(object());
        else
            object()->SetActive(false);
        // The routine runs on to its next wait even though its object is hidden or gone. After
        // that wait it must not be resumed, so the last line is not reached.
        heard.push_back("still here");
        co_await NextFrame();
        heard.push_back("never");
    }
    // Goes through the sorts of wait one by one and ends with an exception, which has to be logged
    // and to stop this routine.
    Routine Waits() {
        int asked = 0;
        co_await Until{[&asked] { return ++asked == 3; }};
        heard.push_back("until " + std::to_string(asked));
        // Waited for directly, Blink runs as a part of this routine; below, it is started as a
        // routine of its own and waited for by its handle.
        co_await Blink(1, "inner");
        const RoutineHandle other = StartRoutine(Blink(2, "other"));
        co_await other;
        heard.push_back("after other");
        co_await While{[this] { return ticks < 1; }};
        co_await NextStep();
        heard.push_back("step");
        co_await EndOfFrame();
        heard.push_back("end of frame");
        co_await RealSeconds{.05f};
        heard.push_back("real");
        throw std::runtime_error("enough");
    }
    // Named in METHODS, so that a message can start it as a routine.
    Routine Called() {
        co_await NextFrame();
        heard.push_back("by name");
    }
};
// Beats, and then waits for a second.
class Drummer : public Behaviour {
public:
    int beats = 0;
    double began = 0, ended = 0;

    Routine Drum(int count, float interval) {
        for (; beats < count; ++beats) co_await Seconds{interval};
        began = Time::Now();
        co_await Seconds{1};
        ended = Time::Now();
    }
    // beats is the test's own variable, not the member, so that it can be read after the component
    // is gone. The loop has no end of its own.
    Routine DrumAndGo(bool with_its_object, int& beats) {
        for (;; ++beats) {
            if (beats == 2) with_its_object ? Destroy(object()) : Destroy(Ref<Component>(this));
            co_await Seconds{.01f};
        }
    }
    void Strike() { ++beats, CallLater("Strike", .05f); }
};
CLASS(Drummer, Behaviour) { METHODS(Strike); }

// Sets its timer from the last hook, while the old scene is being taken down.
class LastWord : public Behaviour {
    void WhenDestroyed() override {
        After(.01f, [] { heard.push_back("in the next scene"); });
    }
};
CLASS(LastWord, Behaviour) {}

class Apprentice : public Clockmaker {
public:
    // Doesn't arm itself, and adds 10, so a call by name that reached the base's Tick would show.
    void Tick() override { ticks += 10; }
};
CLASS(Clockmaker, Behaviour) { METHODS(Tick, Called); }
CLASS(Apprentice, Clockmaker) {}

TEST_F(TimeTest, DelayedCallsRearmAndCancel) {
    const Ref<Clockmaker> c = Object::Make("c")->Add<Clockmaker>();
    c->left = 1000;
    c->CallLater("Tick", 0);
    EXPECT_EQ(c->ticks, 0);
    Frames(1, 0);
    EXPECT_EQ(c->ticks, 1);
    // Eleven frames of .02 seconds make .22, enough for the calls due at .1 and .2.
    Frames(11);
    EXPECT_EQ(c->ticks, 3);
    c->CancelCalls("Called");
    EXPECT_TRUE(c->IsCallPending("Tick"));
    c->CancelCalls("Tick");
    EXPECT_FALSE(c->IsCallPending());
    Frames(20);
    EXPECT_EQ(c->ticks, 3);

    c->left = 0;
    c->CallLater("Tick", .1f);
    c->CallLater("Tick", .2f);
    c->CallEvery("Tick", .3f, .1f);
    // A hidden object still gets its delayed calls; it is the time scale of 0 that holds them back
    // below.
    c->object()->SetActive(false);
    Time::SetScale(0);
    Frames(50);
    EXPECT_EQ(c->ticks, 3);
    Time::SetScale(1);
    World::Frame(.5001);  // a long frame catches up
    // Three so far, one each at .1 and .2, and the repeated call at .3, .4 and .5, all within one
    // frame.
    EXPECT_EQ(c->ticks, 8);
    DestroyNow(c->object());
    Frames(10);

    const Ref<Clockmaker> derived = Object::Make("d")->Add<Apprentice>();
    derived->CallLater("Tick", 0);
    Frames(1);
    EXPECT_EQ(derived->ticks, 10);
    EXPECT_EQ(NewErrors(), 0);
    derived->CallLater("Tock", 0);
    EXPECT_EQ(NewErrors(), 1);
}

TEST_F(TimeTest, TimersBelongToTheScene) {
    int game = 0, real = 0;
    After(.05f, [&] { ++game; });
    AfterReal(.05f, [&] { ++real; });
    CancelAfter(After(.01f, [&] { game = 100; }));
    Time::SetScale(0);
    Frames(5);
    EXPECT_EQ(game, 0);
    EXPECT_EQ(real, 1);
    Time::SetScale(1);
    Frames(5);
    EXPECT_EQ(game, 1);
}

TEST_F(TimeTest, ATimerOfTheOldScenesLastHooksGoesWithIt) {
    Object::Make("leaves")->Add<LastWord>();
    Frames(1);
    Scene::Load("next");
    Frames(5);
    EXPECT_TRUE(heard.empty());
}

TEST_F(TimeTest, RoutinesRunAtOnceUpToTheirFirstWait) {
    const Ref<Clockmaker> c = Object::Make("c")->Add<Clockmaker>();
    const RoutineHandle a = c->StartRoutine(c->Blink(3, "a"));
    c->StartRoutine(c->Blink(3, "b"));
    EXPECT_EQ(heard, (Words{"a0", "b0"}));
    Frames(6);
    EXPECT_EQ(heard, (Words{"a0", "b0", "a1", "b1"}));
    c->StopRoutine(a);
    EXPECT_FALSE(a.Running());
    Time::SetScale(0);
    Frames(20);
    Time::SetScale(1);
    EXPECT_EQ(heard.size(), 4u);
    Frames(12);
    EXPECT_EQ(heard, (Words{"a0", "b0", "a1", "b1", "b2", "bend"}));

    heard.clear();
    const RoutineHandle blink = c->StartRoutine(c->Blink(3, "c")), leave = c->StartRoutine(c->Called());
    // By name this stops the routines of that method and leaves Called running.
    c->StopRoutine("Blink");
    EXPECT_TRUE(!blink.Running() && leave.Running());
    c->object()->Send("Called");
    Frames(1);
    EXPECT_EQ(heard, (Words{"c0", "by name", "by name"}));
}

TEST_F(TimeTest, ALoopOfWaitsKeepsItsBeatAtEveryFrameRate) {
    for (const int rate : {30, 60, 144, 240}) {
        const Ref<Drummer> drummer = Object::Make("drummer")->Add<Drummer>();
        drummer->StartRoutine(drummer->Drum(1000, .04f));
        Frames(20 * rate, 1. / rate);
        // At 30 frames a second, waits of .04 rounded up to whole frames would give 300 beats in
        // 20 seconds. To reach 500, the time a wait overshoots must count towards the next.
        EXPECT_NEAR(drummer->beats, 500, 1) << rate;
    }
    // Sixty times a second is the fastest, also where there are fewer frames. The next wait is as long as it should be.
    for (const int rate : {30, 60, 144}) {
        const Ref<Drummer> hasty = Object::Make("hasty")->Add<Drummer>();
        hasty->StartRoutine(hasty->Drum(120, .001f));
        Frames(rate, 1. / rate);
        EXPECT_NEAR(hasty->beats, 60, 1) << rate;
        // The 120 beats take two seconds at this limit, one of which is over; the three here leave
        // room for the last wait of one second.
        Frames(3 * rate, 1. / rate);
        EXPECT_NEAR(hasty->ended - hasty->began, 1, 1.1 / rate);
    }
}

TEST_F(TimeTest, WhoeverHasAskedToGoBeatsNoMore) {
    for (const bool whole : {false, true}) {
        const Ref<Drummer> drummer = Object::Make("drummer")->Add<Drummer>();
        int beats = 0;
        drummer->StartRoutine(drummer->DrumAndGo(whole, beats));
        // One frame long enough for several waits of .01: catching up must stop once the routine
        // has asked for destruction.
        World::Frame(.1);
        EXPECT_EQ(beats, 2);
    }
}

TEST_F(TimeTest, AMethodThatCallsItselfKeepsItsBeatAtEveryFrameRate) {
    for (const int rate : {30, 60, 144}) {
        const Ref<Drummer> drummer = Object::Make("drummer")->Add<Drummer>();
        drummer->Strike();
        Frames(10 * rate, 1. / rate);
        EXPECT_NEAR(drummer->beats, 200, 2) << rate;
    }
}

TEST_F(TimeTest, ARoutineMayHideOrDestroyItsOwnObject) {
    for (const bool destroys : {false, true}) {
        heard.clear();
        const Ref<Clockmaker> c = Object::Make("c")->Add<Clockmaker>();
        const RoutineHandle handle = c->StartRoutine(c->Leave(destroys));
        const RoutineHandle other = c->StartRoutine(c->Blink(5, "x"));
        Frames(1);
        EXPECT_FALSE(handle.Running());
        EXPECT_FALSE(other.Running());
        if (c) c->object()->SetActive(true);
        Frames(20);
        EXPECT_EQ(heard, (Words{"x0", "still here"}));
    }
}

TEST_F(TimeTest, ARoutineEndsWithTheThingWhoseMethodItIs) {
    const Ref<Clockmaker> stays = Object::Make("stays")->Add<Clockmaker>(), goes = Object::Make("goes")->Add<Clockmaker>();
    // stays runs a routine of goes: when goes is destroyed, the routine's this is gone, so it has
    // to end too.
    const RoutineHandle handle = stays->StartRoutine(goes->Blink(5, "x"));
    DestroyNow(goes->object());
    Frames(20);
    EXPECT_FALSE(handle.Running());
    EXPECT_EQ(heard, Words{"x0"});
}

TEST_F(TimeTest, RoutinesWaitForManyThings) {
    const Ref<Clockmaker> c = Object::Make("c")->Add<Clockmaker>();
    const RoutineHandle all = c->StartRoutine(c->Waits());
    EXPECT_TRUE(heard.empty());
    Frames(3);
    EXPECT_EQ(heard, (Words{"until 3", "inner0"}));
    Frames(20);
    EXPECT_EQ(heard, (Words{"until 3", "inner0", "innerend", "other0", "other1", "otherend", "after other"}));
    heard.clear();
    c->ticks = 1;
    Frames(1);
    EXPECT_TRUE(heard.empty());  // this frame's step was over
    Frames(1);
    EXPECT_EQ(heard, (Words{"step", "end of frame"}));
    Time::SetScale(0);
    Frames(4);
    EXPECT_EQ(heard.back(), "real");
    EXPECT_EQ(NewErrors(), 1);
    EXPECT_FALSE(all.Running());
}

class Listener : public Behaviour {
public:
    Event<int(int)>* source = nullptr;
    int count = 0;
    int Hear(int n) {
        ++count;
        return n + 1;
    }
    int HearOnce(int n) {
        source->Remove(this, &Listener::HearOnce);
        return Hear(n);
    }
    int Break(int) { throw std::runtime_error("deaf"); }
};
CLASS(Listener, Behaviour) {}

TEST_F(TimeTest, EventsTolerateChangesWhileTheyAreRaised) {
    Event<int(int)> event;
    EXPECT_EQ(event(1), 0);
    const Ref<Listener> a = Object::Make("a")->Add<Listener>(), b = Object::Make("b")->Add<Listener>();
    a->source = b->source = &event;
    event.Add(a, &Listener::HearOnce);
    event.Add(b, &Listener::Hear);
    event.Add(b, &Listener::Hear);
    event.Add(b, &Listener::Break);
    // The result is that of the last handler that returned: Break throws, which is logged, and so
    // Hear's 1 + 1 stands.
    EXPECT_EQ(event(1), 2);
    EXPECT_EQ(event(1), 2);
    EXPECT_EQ(NewErrors(), 2);
    EXPECT_EQ(a->count, 1);
    // Added twice, so heard twice in each of two calls. Remove below takes off just one of them.
    EXPECT_EQ(b->count, 4);
    event.Remove(b, &Listener::Hear);
    event(1);
    EXPECT_EQ(b->count, 5);
    const int last = event.Add([](int n) { return n * 100; });
    EXPECT_EQ(event(3), 300);
    DestroyNow(b->object());
    EXPECT_EQ(event(4), 400);
    event.Remove(last);
    EXPECT_EQ(event(4), 0);
    // Both from Break, in the calls with 1 and 3; b's handlers went with b.
    EXPECT_EQ(NewErrors(), 2);
}

TEST_F(TimeTest, TweensArriveExactlyAndEndWithTheirTarget) {
    const Ref<Object> door = Object::Make("door");
    int done = 0;
    MoveTo(door, {2, 0}, .2f).SetEase(Ease::linear).OnComplete([&] { ++done; });
    door->SetActive(false);
    Frames(5);
    // Half of .2 seconds, and hidden objects are moved too.
    EXPECT_NEAR(door->Position().x, 1, 1e-4);
    Frames(6);
    EXPECT_EQ(door->Position(), (Vec2{2, 0}));
    EXPECT_EQ(done, 1);

    // A punch leaves no trace, whether the door is put elsewhere meanwhile or the punch is cut short.
    PunchScale(door, {.5f, .5f}, .2f, 3);
    // The punch lies on top of the position, so moving the door meanwhile moves the base it
    // returns to.
    Tween punch = PunchPosition(door, {1, 0}, .2f, 3);
    Frames(3);
    EXPECT_GT(Distance(door->Position(), {2, 0}), .1f);
    door->SetPosition({7, 7});
    Frames(3);
    EXPECT_GT(Distance(door->Position(), {7, 7}), .1f);
    punch.Kill();
    EXPECT_LT(Distance(door->Position(), {7, 7}), 1e-4f);
    Frames(20);
    EXPECT_NEAR(door->LocalScale().x, 1, 1e-4);

    float value = 0;
    Tween endless =
        TweenValue(0, 1, .1f, [&](float v) { value = v; }).SetLoops(-1, true).SetUnscaled().SetTarget(door).SetEase(Ease::linear);
    Time::SetScale(0);
    Frames(7);
    // .14 seconds of real time: up to 1 in the first .1, then .04 of the way back, so 1 - .4.
    EXPECT_NEAR(value, .6, 1e-3);
    DestroyNow(door);
    Frames(1);
    EXPECT_FALSE(endless.Running());
    EXPECT_NEAR(value, .6, 1e-3);
    for (int e = 0; e <= int(Ease::in_out_bounce); ++e) {
        EXPECT_NEAR(Eased(Ease(e), 0), 0, 2e-3) << e;
        EXPECT_NEAR(Eased(Ease(e), 1), 1, 2e-3) << e;
    }
}

TEST_F(TimeTest, SequencesPlayTheirPartsInOrder) {
    const Ref<Object> o = Object::Make("o");
    Sequence sequence;
    sequence.Append(MoveTo(o, {1, 0}, .1f)).AppendCallback([] { heard.push_back("there"); }).AppendInterval(.1f);
    // Join begins together with the part before it, so a round lasts .3 seconds: move, pause,
    // move.
    sequence.Append(MoveTo(o, {0, 0}, .1f)).Join(ScaleTo(o, {2, 2}, .05f)).AppendCallback([] { heard.push_back("back"); });
    Tween whole = sequence.Start().SetLoops(2).OnComplete([] { heard.push_back("done"); });
    Frames(8);
    // At .16 the sequence is in its pause; at .32 it is .02 into the second round; at .64 both
    // rounds are over.
    EXPECT_EQ(heard, Words{"there"});
    EXPECT_EQ(o->Position(), (Vec2{1, 0}));
    Frames(8);
    EXPECT_EQ(heard, (Words{"there", "back"}));
    EXPECT_LT(o->LocalScale().x, 1.1f);  // the second round begins as the first did
    Frames(16);
    EXPECT_EQ(o->LocalScale(), (Vec2{2, 2}));
    EXPECT_EQ(heard, (Words{"there", "back", "there", "back", "done"}));
    EXPECT_FALSE(whole.Running());
}

}  // namespace

}  // namespace engine
