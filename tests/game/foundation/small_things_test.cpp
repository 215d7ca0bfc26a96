/*
 * Tests small helpers that have little to do with each other, from state machines, word masks and
 * mazes to byte queues, easing curves, web requests and sight. The pure ones are called with
 * values that can be worked out by hand. Those that need objects, time or answers from a server
 * clear the World first and then step it with World::Frame. Some things outlive a test, such as
 * the word list, the language and the store hook; the language and the hook are put back at the
 * end of their test.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "../../engine/net/loopback_server.h"
#include "game/foundation/io/http_util.h"
#include "game/foundation/io/net_buffer.h"
#include "game/foundation/language/illegal_words.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/persian_store.h"
#include "game/foundation/util/component_cache.h"
#include "game/foundation/util/easing.h"
#include "game/foundation/util/long_touch.h"
#include "game/foundation/util/maze.h"
#include "game/foundation/util/sight.h"
#include "game/foundation/util/state_machine.h"
#include "game/foundation/util/utility.h"

namespace {

TEST(States, ChangeInOrderAndOnwards) {
    std::string told;
    State a, b, c;
    // Each state writes + as it is entered and - as it is left, with an exclamation mark for the
    // callbacks that belong to the first time only.
    const auto tell = [&](State& state, const std::string& name) {
        state.fristEnter = [&told, name] { told += "+" + name + "! "; };
        state.enter = [&told, name] { told += "+" + name + " "; };
        state.fristExit = [&told, name] { told += "-" + name + "! "; };
        state.exit = [&told, name] { told += "-" + name + " "; };
    };
    tell(a, "a"), tell(b, "b"), tell(c, "c");
    StateMachine machine({&a, &b, &c});
    machine.AddTransitionEvent(&a, &b, [&] { told += "a>b "; });
    machine.OnStateChanged = [&](State*, State*) { told += "| "; };
    machine.Initial(&a);
    // Changing to the state that is already current does nothing: the expected text has no trace
    // of this call.
    machine.ChangeState(&a);
    machine.ChangeState(&b);
    machine.ChangeState(&a);
    machine.ChangeState(&b);
    // A change tells, in this order, the exit of the old state, the event of that transition,
    // OnStateChanged and the entry of the new state. Only a to b has an event, so the way back
    // from b shows none.
    EXPECT_EQ(told, "| +a! +a -a! -a a>b | +b! +b -b! -b | +a -a a>b | +b ");

    // One Update goes through the transitions once, in the order they were added. With a to b
    // before b to c it gets as far as c; the other way round, b to c has had its turn when b is
    // reached, and it stops at b.
    for (const bool forwards : {true, false}) {
        StateMachine way;
        const auto yes = [] { return true; };
        if (forwards) way.AddTransition(&a, &b, yes);
        way.AddTransition(&b, &c, yes);
        if (!forwards) way.AddTransition(&a, &b, yes);
        way.Initial(&a);
        way.Update();
        EXPECT_TRUE(way.IsCurrentState(forwards ? &c : &b));
    }
}

TEST(BannedWords, AreMaskedWithTheSignsBetweenTheirLetters) {
    // Before there is a list, text passes unchanged. This holds only while nothing else in the
    // same process has called Init with words.
    EXPECT_EQ(IllegalWordDetection::Filter("moth", "*"), "moth");
    // An empty list doesn't count as the first one, so the next call still takes effect. The one
    // after that is ignored, which is why "castle" stays readable below.
    IllegalWordDetection::Init({});
    IllegalWordDetection::Init({"", "Moth", "lam", "lamp", "暗", "夜灯"});
    IllegalWordDetection::Init({"castle"});  // too late
    // The mask has one star for each character, not for each byte, and covers the signs between
    // the letters: "夜 灯" gives three. The shortest word wins, so "lamps" loses only "lam". After a
    // false start the search goes on inside what it has passed, which is how "momoth" is caught.
    for (const auto& [text, masked] :
         std::initializer_list<std::pair<const char*, const char*>>{{"a moth!", "a ****!"},
                                                                    {"M-o t*H", "*******"},
                                                                    {"lamps", "***ps"},
                                                                    {"la, mp", "la, mp"},  // a comma ends the word
                                                                    {"暗夜", "*夜"},
                                                                    {"夜 灯 castle", "*** castle"},
                                                                    {"momoth", "mo****"},
                                                                    {"", ""}})
        EXPECT_EQ(IllegalWordDetection::Filter(text, "*"), masked);
}

TEST(Mazes, LeadRoundWallsAndGiveUp) {
    RGMaze open({{0, 1, 0}, {0, 1, 0}, {0, 0, 0}});
    const auto start = std::make_shared<RGPoint>();
    // The first index of the grid is X. The wall at Y 1 is open only at X 2, so the way takes two
    // steps along X, two along Y and two back: G is 6.
    auto point = open.FindPath(start, RGPoint{nullptr, 0, 0, 0, 0, 2});
    ASSERT_TRUE(point);
    EXPECT_EQ(point->Y, 2);
    EXPECT_EQ(point->G, 6);
    // The second wall piece shuts the start in, and the search ends with null.
    RGMaze closed({{0, 1, 0}, {1, 1, 0}, {0, 0, 0}});
    EXPECT_FALSE(closed.FindPath(std::make_shared<RGPoint>(), RGPoint{nullptr, 0, 0, 0, 0, 2}));
}

TEST(Geometry, KnowsInsideFromOutside) {
    EXPECT_EQ(Utility::getIntegerSomeBit(0x12345678, 0, 8), 0x12u);
    EXPECT_EQ(Utility::getIntegerSomeBit_FromLow(0x12345678, 0, 8), 0x78u);
    // The two numbers are a first bit and an end that isn't included, not a length: 4 to 12 skips
    // one hex digit and takes two. Counted from the top that is 0x23, from the bottom 0xef.
    EXPECT_EQ(Utility::getUint64SomeBit(0x123456789abcdef0, 4, 12), 0x23u);
    EXPECT_EQ(Utility::getIntegerSomeBit64_FromLow(0x123456789abcdef0, 4, 12), 0xef);
    EXPECT_TRUE(Utility::IsPointInTriangle({0, 0}, {0, 0}, {2, 0}, {0, 2}));
    // This point lies on the long side and the one before on a corner; both count as inside.
    EXPECT_TRUE(Utility::IsPointInTriangle({1, 1}, {0, 0}, {2, 0}, {0, 2}));
    EXPECT_FALSE(Utility::IsPointInTriangle({2, 2}, {0, 0}, {2, 0}, {0, 2}));
    // Touching is enough: the circle reaches from 3 back to 2, where the segment ends.
    EXPECT_TRUE(Utility::IsCircleIntersectLineSeg({3, 0}, 1, {0, 0}, {2, 0}));
    EXPECT_FALSE(Utility::IsCircleIntersectLineSeg({3.1f, 0}, 1, {0, 0}, {2, 0}));
    EXPECT_TRUE(Utility::IsCircleIntersectFan({1, 0}, .1f, {0, 0}, {2, 0}, 1));
    EXPECT_FALSE(Utility::IsCircleIntersectFan({-1, 0}, .1f, {0, 0}, {2, 0}, 1));
    // The sides lie at x = -4 and 4 and at y = -2 and 2, so the vectors reach from the centre to a
    // side and aren't whole widths. Near the corner (4, 2) the true distance counts: .7 each way
    // is .99 and touches, .8 each way is 1.13 and doesn't.
    const auto touches = [](Vec2 centre) { return Utility::IsCircleIntersectRectangle(centre, 1, {0, 0}, {0, 2}, {4, 0}); };
    EXPECT_TRUE(touches({-4.9f, 1}));
    EXPECT_FALSE(touches({-5.1f, 1}));
    EXPECT_TRUE(touches({4.7f, 2.7f}));
    EXPECT_FALSE(touches({4.8f, 2.8f}));
    EXPECT_EQ(Utility::GetMD5HashFromFile("/nowhere"), "");
}

TEST(Bytes, QueueUpAndUseTheirRoomAgain) {
    NetBuffer queue(4);
    std::string read;
    queue.Write("abc", 3);
    // A read that asks for more than there is fails and takes nothing: the "a" is still there for
    // the next one.
    EXPECT_FALSE(queue.Read(read, 4));
    EXPECT_TRUE(queue.Read(read, 1));
    // One byte is free at the end and one at the front has been read. Moving the two unread bytes
    // to the front makes room for two without growing.
    queue.ensureWritableBytes(2);
    EXPECT_EQ(queue.Buffer().size(), 4u);
    EXPECT_EQ(queue.ReadPos(), 0u);
    queue.WriteLength(0x1234);
    EXPECT_TRUE(queue.Read(read, 2));
    EXPECT_EQ(read, "bc");
    // Two unread bytes and four new ones don't fit into 4, so this time the room doubles.
    queue.ensureWritableBytes(4);
    EXPECT_EQ(queue.Buffer().size(), 8u);
    // Lengths are written with the low byte first.
    EXPECT_EQ(queue.Buffer()[queue.ReadPos()], 0x34);
    EXPECT_EQ(queue.ReadLength(), 0x1234);
    // Reading the last byte puts both positions back to the start, and a length asked of an empty
    // queue is 0.
    EXPECT_EQ(queue.WritePos(), 0u);
    EXPECT_EQ(queue.ReadLength(), 0);
}

TEST(Easing, BeginsAndEndsWhereItShould) {
    using enum EasingFunction::Ease;
    for (int ease = 0; ease < 32; ++ease) {
        const auto way = EasingFunction::GetEasingFunction(EasingFunction::Ease(ease));
        EXPECT_NEAR(way(2, 6, 0), 2, .01) << ease;
        EXPECT_NEAR(way(2, 6, 1), 6, .01) << ease;
    }
    // A number past the last curve gives an empty function, so callers have to check before they
    // call it.
    EXPECT_FALSE(EasingFunction::GetEasingFunction(EasingFunction::Ease(32)));
    const auto at = [](EasingFunction::Ease ease, float v) { return EasingFunction::GetEasingFunction(ease)(0, 1, v); };
    // Linear stops at its end, while the quadratic curve runs on past 1: 2 * 2 = 4.
    EXPECT_EQ(at(Linear, 2), 1);
    EXPECT_EQ(at(EaseInQuad, 2), 4);
    // By hand: 1 - .75 * .75 = .4375, and 1 - 4 * .25 * .25 * .25 = .9375. The back curve goes
    // below its start and the elastic one beyond its end.
    EXPECT_NEAR(at(EaseOutQuad, .25f), .4375, 1e-5);
    EXPECT_NEAR(at(EaseInOutCubic, .75f), .9375, 1e-5);
    EXPECT_NEAR(at(EaseInBack, .5f), -.0876975, 1e-5);
    EXPECT_NEAR(at(EaseOutBounce, .5f), .765625, 1e-5);
    EXPECT_NEAR(at(EaseOutElastic, .2f), 1.125, 1e-4);
}

TEST(WebAddresses, SurviveWhateverIsAsked) {
    EXPECT_EQ(HttpUtil::GetParams({}), "");
    EXPECT_EQ(HttpUtil::GetParams({{"a", "1"}, {"b", "x"}}), "a=1&b=x");
    // Names and values are both escaped, and a blank becomes %20, not a plus sign.
    EXPECT_EQ(HttpUtil::GetParams({{"a&b", "1=2 é"}}), "a%26b=1%3D2%20%C3%A9");
    World::Clear();
    LoopbackServer server([](const auto& asked) {
        return LoopbackServer::Answer{asked.path.starts_with("/no") ? 500 : 200, asked.method + asked.path + asked.body};
    });
    // The requests want some behaviour as their owner; nothing that LongTouch does matters here.
    const Ref<Behaviour> me = Object::Make("me")->Add<LongTouch>();
    std::vector<std::string> good, bad;
    const auto take = [&](const std::string& text) { good.push_back(text); };
    const auto fail = [&](const std::string& text) { bad.push_back(text); };
    HttpUtil::SendGet(server.Url("/a"), {{"x", "1"}}, me, take, fail);
    HttpUtil::SendPost(server.Url("/b"), HttpUtil::Parameters{{"x", "2"}}, me, take, fail);
    HttpUtil::SendPut(server.Url("/no"), "bytes", me, take, fail);
    // The world has to keep running while the answers come in. After 30000 rounds of a millisecond
    // or more the loop gives up, so a lost answer fails the test and doesn't hang it.
    for (int i = 0; i < 30000 && good.size() + bad.size() < 3; ++i)
        World::Frame(.01), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // The answers may come in any order.
    std::sort(good.begin(), good.end());
    EXPECT_EQ(good, (std::vector<std::string>{"GET/a?x=1", "POST/bx=2"}));
    EXPECT_EQ(bad.size(), 1u);
    // Without callbacks the call waits and returns the answer itself, and a status of 500 becomes
    // an exception.
    EXPECT_EQ(HttpUtil::SendPost(server.Url("/c"), "now"), "POST/cnow");
    EXPECT_ANY_THROW(HttpUtil::SendPost(server.Url("/no"), ""));

    // The length is given because the text holds a zero. The bytes contain "--form" but not
    // "--form0", so the boundary expected below doesn't occur in the data.
    const std::string bytes("--form\0\xff", 8);
    HttpUtil::SendForm(server.Url("/d"), {{"n", {"7"}}, {"b", {bytes, true}}}, me, take, fail);
    for (int i = 0; i < 30000 && good.size() < 3; ++i) World::Frame(.01), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(
        good.back(),
        "POST/d--form0\r\nContent-Disposition: form-data; name=\"n\"\r\n\r\n7\r\n--form0\r\nContent-Disposition: form-data; name=\"b\"; "
        "filename=\"b.dat\"\r\nContent-Type: application/octet-stream\r\n\r\n" +
            bytes + "\r\n--form0--\r\n");
}

TEST(RightToLeft, IsForOneChannelAndTwoLanguages) {
    const std::string before = LanguageUtil::CurrentLanguage();
    // The hook is global, so it is taken out here and put back at the end.
    const auto channel = std::exchange(for_the_persian_store, nullptr);
    for (const bool persian : {false, true})
        for (const char* language : {"English", "Arabic (Egypt)", "Farsi (Iran)"}) {
            // The plus turns each lambda into a plain function pointer; two lambdas have different
            // types, and the choice between them wouldn't compile.
            for_the_persian_store = persian ? +[] { return true; } : +[] { return false; };
            LanguageUtil::SetCurrentLanguage(language);
            LanguageUtil::ResetRTL();
            // Of the six cases two are true, those with the hook saying yes and a language that
            // doesn't begin with E.
            EXPECT_EQ(LanguageUtil::GetRTL(), persian && *language != 'E') << language;
        }
    LanguageUtil::SetCurrentLanguage("English");
    LanguageUtil::ResetRTL();
    for_the_persian_store = channel;
    LanguageUtil::SetCurrentLanguage(before);
}

TEST(Sight, GoesToTheNearestThatNoWallHides) {
    World::Clear();
    const auto put = [](const std::string& name, int layer, Vec2 at) {
        const Ref<Object> made = Object::Make(name);
        made->layer = layer;
        made->SetPosition(at);
        made->Add<BoxCollider>();
        return made;
    };
    const Ref<Object> me = Object::Make("me"), near = put("near", layer_body_e, {3, 0}), far = put("far", layer_body_e, {0, 5}),
                      wall = put("wall", layer_wall, {1.5f, .5f});
    CircleRayCaster eyes(32, PhysicsUtil::MonsterMask, PhysicsUtil::AllObstacleMask);
    // The wall stands before the near one, so the farther one is taken. With a reach of 3 that
    // one, 5 away, is out of range as well.
    EXPECT_EQ(eyes.Cast(me, 9), far);
    EXPECT_FALSE(eyes.Cast(me, 3));
    DestroyNow(wall);
    EXPECT_EQ(eyes.Cast(me, 9), near);

    SceneObjectSingleCache<BoxCollider> one;
    SceneObjectMultiCache<BoxCollider> many;
    EXPECT_EQ(one.GetCache(near), near->Get<BoxCollider>());
    EXPECT_EQ(many.GetCache(near), near->Get<BoxCollider>());
    EXPECT_TRUE(many.hasCach(near));
    EXPECT_FALSE(many.hasCach(far));
    DestroyNow(near);
    // The caches must not hand out a component whose object is gone.
    EXPECT_FALSE(one.GetCache(near));
    EXPECT_FALSE(many.hasCach(near));
}

TEST(Sight, WhoStandsBelowAWallLooksOutFromUnderIt) {
    World::Clear();
    const Ref<Object> above = Object::Make("wall"), block = Object::Make("block");
    above->layer = layer_edge;
    above->SetPosition({0, 3});
    // It is 2 high around y = 3 and so covers 2 to 4: the rider at 2.2 is inside it, the pet at
    // 1.6 just below.
    above->Add<BoxCollider>()->SetSize({40, 2});  // it begins at 2
    block->layer = layer_wall;
    block->SetPosition({5, 0});
    block->Add<BoxCollider>()->SetSize({1, 4});
    const float pet = 1.6f, rider = 2.2f;  // his position is a unit above his feet
    for (const float height : {0.f, pet, rider}) {
        // Sight out from under the wall is free in both directions, but at each height the wall
        // still hides what lies beyond it at y = 6.
        EXPECT_TRUE(InSight({0, height}, {-6, 0}, hides_foes)) << height;
        EXPECT_TRUE(InSight({-6, 0}, {0, height}, hides_foes)) << height;
        EXPECT_FALSE(InSight({0, height}, {0, 6}, hides_foes)) << height;
    }
    // The block covers x from 4.5 to 5.5 and y from -2 to 2, right across this line.
    EXPECT_FALSE(InSight({0, 0}, {9, 0}, hides_foes));
    EXPECT_FALSE(InSight({0, pet}, {9, 0}, hides_all)) << "the block is between them";
    EXPECT_TRUE(InSight({0, pet}, {9, pet}, hides_all));
}

TEST(LongTouches, BeginAfterAQuarterOfASecond) {
    World::Clear();
    const Ref<LongTouch> button = Object::Make("button")->Add<LongTouch>();
    std::string told;
    button->onLongTouch = [&](bool on) { told += on ? "on " : "off "; };
    for (const int frames : {10, 20}) {  // .2 s, .4 s
        button->OnPointerDown();
        for (int i = 0; i < frames; ++i) World::Frame(.02);
        button->OnPointerUp();
    }
    // The short press tells nothing at all, not even when it ends. The long one tells its start
    // and its end.
    EXPECT_EQ(told, "on off ");
    World::Clear();
}

}  // namespace
