/*
 * Plays small controllers, written as JSON in each test, on an Animator and compares what its
 * clips called, moved and showed with what their moments promise. Make builds one object with an
 * Animator and a ClipListener; World::Frame lets time pass, the clips call the listener's methods
 * by name, and Heard hands over the letters gathered since it was last asked. Several tests act
 * from within such a call or hook, where the animator is still at work. The last test needs no
 * world: it checks the messages for faulty controllers.
 */
#include "engine/animation/animator.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/animation/controller.h"
#include "engine/core/behaviour.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/graphics/renderers.h"

namespace engine {

// Writes down what its clips call, and does what the test wants in the middle of it.
class ClipListener : public Behaviour {
public:
    std::string heard;
    // Runs inside the clip's call, after the word is noted, so a test can destroy or switch the
    // animator while it is still calling.
    std::function<void(const std::string&)> then;
    std::function<void()> hidden;

    void WhenDisabled() override {
        if (hidden) hidden();
    }
    void Hear(const std::string& what) {
        heard += what;
        if (then) then(what);
    }
    void A() { Hear("A"); }
    void B() { Hear("B"); }
    void C() { Hear("C"); }
    void Number(int number) { Hear(std::to_string(number)); }
    void Word(std::string word) { Hear(word); }
};
// Clips find these methods by their names, so a new one has to be listed here before a clip can
// call it.
CLASS(ClipListener, Behaviour) { METHODS(A, B, C, Number, Word); }

class Animators : public testing::Test {
protected:
    void SetUp() override { World::Clear(); }
    void TearDown() override { World::Clear(); }

    // Each call replaces object and listener, so they belong to the animator made last. The
    // listener sits on the animator's own object, where the clips' calls arrive.
    Ref<Animator> Make(const char* controller) {
        object = Object::Make("gun");
        listener = object->Add<ClipListener>();
        const Ref<Animator> animator = object->Add<Animator>();
        animator->SetController(Controller::Make("test", Data::parse(controller)));
        return animator;
    }
    // Empties the record as it reads it, so each check sees only the calls since the one before.
    std::string Heard() { return std::exchange(listener->heard, {}); }
    // Stopping half a frame early keeps rounding from adding a frame: .345 seconds in frames of
    // .115 end at .2875, so exactly three are played, at 0, .115 and .23.
    static void Play(double seconds, double frame) {
        for (double played = 0; played < seconds - frame / 2; played += frame) World::Frame(frame);
    }

    Ref<Object> object;
    Ref<ClipListener> listener;
};

TEST_F(Animators, EachCrossingCallsOnceHoweverLongTheFramesAre) {
    // In .345 seconds the clip of .1 goes round three times and .045 into the fourth, short of the
    // next B at .05. C at the very end of a round comes before the A that opens the next. The
    // first frame length covers all of it in one step, the last takes 69.
    for (const double frame : {.345, .115, .015, .005}) {
        Make(R"({"states": {"fire": "0.1s 0 A 0.05 B 0.1 C"}})");
        Play(.345, frame);
        EXPECT_EQ(Heard(), "ABCABCABCA") << frame;
        World::Clear();
    }
}

TEST_F(Animators, PlayInTheMiddleLeavesOutWhatLiesBefore) {
    // Written as an object with "clip", the state plays once and then stays at its end, unlike the
    // plain text above, which repeats.
    const auto animator = Make(R"({"states": {"swing": {"clip": "1s 0.2 A 0.5 B 0.8 C"}}})");
    animator->Play("swing", .5f);
    EXPECT_FLOAT_EQ(animator->NormalizedTime(), .5f);
    EXPECT_EQ(Heard(), "");
    // B lies exactly where play began and still counts as ahead, so the first frame calls it.
    World::Frame(.1);
    EXPECT_EQ(Heard(), "B");
    animator->Play("swing", .1f);
    // Jumping from .1 to .6 passes A and B without calling them; only time that is played makes
    // calls.
    animator->Play("swing", .6f);
    World::Frame(.1);
    EXPECT_EQ(Heard(), "");
    Play(2, .1);
    EXPECT_EQ(Heard(), "C");
    EXPECT_FLOAT_EQ(animator->NormalizedTime(), 1);
}

TEST_F(Animators, CallsTakeOneConstant) {
    // The quoted 3 reaches Word as text. Word without a constant and Nobody, which the listener
    // doesn't have, add nothing to what is heard.
    Make(R"x({"states": {"talk": {"clip": "0.1 Number(7) Word(a tin) 0.2 Word(\"3\") Word Nobody"}}})x");
    World::Frame(.5);
    EXPECT_EQ(Heard(), "7a tin3");
}

// A weapon held down fires as often on a slow machine as on a fast one.
TEST_F(Animators, TheRateOfFireDoesNotDependOnTheFrames) {
    // At speed 2 the clip of .14 seconds lasts .07, which makes 100 shots in 7 seconds. A frame of
    // 1/17 second is nearly that long, so the time left over at each move has to count for the
    // next state, or shots would be lost.
    for (const double frame : {1. / 144, 1. / 60, 1. / 17}) {
        const auto animator = Make(R"({
            "parameters": {"atk_b": false, "speed": 2.0},
            "states": {"idle": null, "attack": {"clip": "0.14s 0.04 A", "speed_by": "speed"}, "again": {"clip": "0.14s 0.04 A", "speed_by": "speed"}},
            "moves": ["idle > attack: atk_b", "attack > idle: !atk_b, done", "attack > again: done", "again > attack: done"]})");
        animator->SetBool("atk_b", true);
        Play(7, frame);
        EXPECT_NEAR(double(Heard().size()), 100, 1) << frame;
        World::Clear();
    }
}

TEST_F(Animators, MovesFollowTheParameters) {
    // Conditions parted by commas must all hold, so combo needs both the number and run. The star
    // stands for every state, hurt itself included, which lets a second hit start it over.
    const auto animator = Make(R"({
        "parameters": {"run": false, "combo": 0, "hurt": "trigger"},
        "states": {"idle": null, "run": null, "hurt": {"clip": "0.3s 0.1 A"}, "combo": null},
        "moves": ["idle > run: run", "run > idle: !run", "idle, run > combo: combo >= 2, run", "hurt > idle: done", "* > hurt: hurt"]})");
    std::string path;
    animator->OnExit([&](const std::string& state) { path += state + "-"; });
    animator->OnEnter([&](const std::string& state) { path += state + " "; });
    World::Frame(.02);
    animator->SetBool("run", true);
    World::Frame(.02);
    EXPECT_TRUE(animator->IsState("run"));
    animator->SetInteger("combo", 2);
    World::Frame(.02);
    EXPECT_EQ(animator->State(), "combo");
    animator->SetTrigger("hurt");
    World::Frame(.02);
    EXPECT_EQ(animator->State(), "hurt");
    EXPECT_FALSE(animator->GetBool("hurt")) << "a trigger is used up";
    // Brings hurt to its A at 0.1. The second hit then starts the clip again, so A is heard twice
    // in all.
    World::Frame(.1);
    animator->SetTrigger("hurt");  // hit again: it begins anew
    World::Frame(.02);
    EXPECT_LT(animator->NormalizedTime(), .1f);
    // With run still set, idle would move on as soon as hurt is done, and the path wouldn't end
    // there.
    animator->SetBool("run", false);
    Play(.5, .1);
    EXPECT_EQ(path, "idle idle-run run-combo combo-hurt hurt-hurt hurt-idle ");
    EXPECT_EQ(Heard(), "AA");
}

TEST_F(Animators, StateIsTheGamesToo) {
    const auto animator = Make(R"({"parameters": {"level": 3, "charge": 0.5}, "states": {"idle": null}})");
    EXPECT_EQ(animator->GetInteger("level"), 3);
    EXPECT_FLOAT_EQ(animator->GetFloat("charge"), .5f);
    // A parameter that the controller doesn't name reads as false, and setting it creates it.
    EXPECT_FALSE(animator->HasParameter("dead"));
    EXPECT_FALSE(animator->GetBool("dead"));
    animator->SetBool("dead", true);
    EXPECT_TRUE(animator->GetBool("dead"));
    // A new controller brings its own values and begins in its own first state: level goes from 3
    // to 5.
    animator->SetController(Controller::Make("other", Data::parse(R"({"parameters": {"level": 5}, "states": {"sleep": null}})")));
    EXPECT_EQ(animator->GetInteger("level"), 5);
    EXPECT_EQ(animator->State(), "sleep");
}

TEST_F(Animators, ShownAgainItBeginsAgain) {
    for (const bool keeps : {false, true}) {
        // In "0 3/4" the 0 is the moment and 3/4 is x and y, so the lid stands at (3, 4) once open
        // is entered.
        const auto animator =
            Make(R"({"parameters": {"open": false}, "states": {"shut": null, "open": {"clip": {"lid": {"position": "0 3/4"}}}},
                                       "moves": ["shut > open: open"]})");
        const auto lid = Object::Make("lid", object);
        animator->keep_state = keeps;
        animator->speed = 3;
        animator->SetBool("open", true);
        World::Frame(.02);
        EXPECT_EQ(animator->State(), "open");
        EXPECT_EQ(lid->LocalPosition(), Vec2(3, 4));

        animator->SetEnabled(false);  // switching off only the animator stops it where it is
        animator->SetEnabled(true);
        EXPECT_EQ(animator->State(), "open");

        // Hiding the whole object is what resets the animator: unless keep_state is set, the lid
        // gets its old place back, and the parameters and the state start over. The speed, set
        // from outside, stays in both cases.
        object->SetActive(false);
        EXPECT_EQ(lid->LocalPosition(), keeps ? Vec2(3, 4) : Vec2());
        lid->SetLocalPosition({1, 1});  // whoever takes it out of the pool prepares it
        object->SetActive(true);
        EXPECT_EQ(animator->GetBool("open"), keeps);
        EXPECT_EQ(animator->State(), keeps ? "open" : "shut");
        EXPECT_EQ(animator->speed, 3);
        // Showing the object writes no keys by itself, not even with the open state kept, so the
        // place given while it was hidden survives until a frame is played.
        EXPECT_EQ(lid->LocalPosition(), Vec2(1, 1));

        animator->SetBool("open", true);
        World::Frame(.02);
        EXPECT_EQ(animator->State(), "open");
        World::Clear();
    }
}

TEST_F(Animators, ACallMayEndWhatCalledIt) {
    // The one frame of .23 below covers two rounds and .03 of a third: A, B, C, A, B, C and the A
    // at .22. A call that ends or changes the animator at the first B must leave "AB". In the case
    // of "rest", its C at .03 isn't heard either, as the remainder of the frame isn't spent on the
    // new state.
    const char* controller = R"({"states": {"fire": "0.1s 0.02 A 0.04 B 0.06 C", "rest": "0.1s 0.03 C"}})";
    const std::vector<std::pair<std::function<void(Animator&)>, std::string>> cases = {
        {[](Animator& a) { DestroyNow(a.object()); }, "AB"},
        {[](Animator& a) { a.object()->SetActive(false); }, "AB"},
        {[](Animator& a) { a.SetEnabled(false); }, "AB"},
        {[](Animator& a) { a.Play("rest"); }, "AB"},
        {[](Animator& a) { a.SetController(Controller::Make("test", Data::parse(R"({"states": {"new": null}})"))); }, "AB"},
        {[](Animator& a) { Destroy(a.object()); }, "ABCABCA"},  // it works until the frame ends
        {[](Animator&) { throw std::runtime_error("jammed"); }, "ABCABCA"},
    };
    for (std::size_t i = 0; i < cases.size(); ++i) {
        const auto animator = Make(controller);
        std::string heard;
        listener->then = [&, animator](const std::string& what) {
            heard += what;
            if (what == "B") cases[i].first(*animator);
        };
        World::Frame(.23);
        EXPECT_EQ(heard, cases[i].second) << i;
        // One more frame shows that the world can go on after what happened. It is cleared while
        // heard still exists, since the listener writes to it.
        World::Frame(.001);
        World::Clear();
    }
}

TEST_F(Animators, ClipsKeyPlacesAndFlagsAndGiveThemBack) {
    // The keys of "img/edge" belong to a child of img, and "ClipListener" there switches that
    // component on and off. Values glide between their moments unless the track begins with
    // "step".
    const auto animator = Make(R"({"states": {"idle": null, "swing": {"clip": {"line": "0.4s",
        "img": {"position": "0 0/0 0.2 1/2", "angle": "0 -90 0.4 90", "scale": "step 0 1 0.2 2", "alpha": "0 1 0.4 0", "active": "0 on 0.3 off"},
        "img/edge": {"ClipListener": "0 off 0.1 on 0.2 off", "flip": "0.1 on"}}}}})");
    const auto img = Object::Make("img", object);
    const auto edge = Object::Make("edge", img);
    const auto flag = edge->Add<ClipListener>();
    const auto picture = img->Add<SpriteRenderer>();
    // Place and alpha differ from every key, so it shows below whether the old values really come
    // back.
    img->SetLocalPosition({5, 5});
    picture->colour.a = .5f;
    animator->Play("swing");
    EXPECT_EQ(img->LocalPosition(), Vec2()) << "the first keys hold at once";
    EXPECT_FALSE(flag->Enabled());

    // At .1 the place is halfway from 0/0 to 1/2, the angle is a quarter of the way from -90 to
    // 90, so -45 or 315, and alpha has gone a quarter of the way down to .75. The stepped scale
    // waits for .2.
    World::Frame(.1);
    EXPECT_NEAR(img->LocalPosition().x, .5f, 1e-4);
    EXPECT_NEAR(img->LocalPosition().y, 1, 1e-4);
    EXPECT_NEAR(img->LocalAngle(), 315, 1e-3);
    EXPECT_NEAR(picture->colour.a, .75f, 1e-4);
    EXPECT_EQ(img->LocalScale(), Vec2(1, 1));
    EXPECT_TRUE(flag->Enabled());
    EXPECT_TRUE(edge->LocalRotation().flip);
    // Now at .35, past the switch of scale at .2, of the flag at .2 and of img itself at .3.
    World::Frame(.25);
    EXPECT_EQ(img->LocalScale(), Vec2(2, 2));
    EXPECT_FALSE(img->ActiveSelf());
    EXPECT_FALSE(flag->Enabled());

    // Idle has no clip, so everything that swing keyed returns to what it was before swing began.
    animator->Play("idle");
    EXPECT_EQ(img->LocalPosition(), Vec2(5, 5));
    EXPECT_EQ(img->LocalAngle(), 0);
    EXPECT_EQ(img->LocalScale(), Vec2(1, 1));
    EXPECT_EQ(picture->colour.a, .5f);
    EXPECT_TRUE(img->ActiveSelf());
    EXPECT_TRUE(flag->Enabled());
}

// Leaving "open" turns img off again, which calls its WhenDisabled, and that sets another
// controller while the animator is still giving values back. Whichever way it is left, the
// controller set from within has to be the one that remains.
TEST_F(Animators, APartThatGoesOffMayChangeTheController) {
    const auto change = [](Animator& a) {
        a.SetController(Controller::Make("other", Data::parse(R"({"states": {"new": {"clip": {"line": "1s",
            ".": {"position": "1/2", "angle": "9", "scale": "2", "flip": "on"}, "img": {"position": "3/4", "angle": "8"}}}}})")));
    };
    const std::vector<std::function<void(Animator&)>> ways = {
        [](Animator& a) { a.Play("idle"); },
        [](Animator& a) { a.object()->SetActive(false), a.object()->SetActive(true); },
        change,
    };
    for (const auto& way : ways) {
        const auto animator = Make(R"({"states": {"idle": null, "open": {"clip": {"line": "1s",
            "img": {"active": "on", "position": "1/2", "angle": "9", "scale": "2"}}}}})");
        const auto img = Object::Make("img", object);
        // Off before the clip turns it on, so that giving back its flag switches it off and sets
        // the hook going.
        img->SetActive(false);
        img->Add<ClipListener>()->hidden = [=] { change(*animator); };
        animator->Play("open");
        ASSERT_TRUE(img->Active());
        way(*animator);
        World::Frame(.1);
        EXPECT_EQ(animator->State(), "new");
        // The new clip moves img but doesn't key "active", so img keeps its own flag, which is
        // off.
        EXPECT_FALSE(img->ActiveSelf());
        World::Clear();
    }
}

TEST_F(Animators, PicturesFollowTheLook) {
    for (const char* name : {"cat_run", "cat_run.1", "cat_run.2", "cat_sit"}) {
        SpriteInfo info;
        info.name = name;
        RegisterSprite(info);
    }
    // The look takes the place of the star, so "*_run" becomes "cat_run". At 10 pictures a second
    // the three of them last .3, and the first frame of .1 already shows the second.
    const auto animator = Make(R"({"states": {"run": "img:*_run@10", "sit": {"clip": {"img": {"sprite": "0 *_run 0.1 *_sit"}}}}})");
    const auto picture = Object::Make("img", object)->Add<SpriteRenderer>();
    animator->look = "cat";
    std::string seen;
    for (int i = 0; i < 4; ++i) {
        World::Frame(.1);
        seen += picture->sprite.Name() + " ";
    }
    EXPECT_EQ(seen, "cat_run.1 cat_run.2 cat_run cat_run.1 ");
    EXPECT_NEAR(animator->Length(), .3f, 1e-4);
    animator->Play("sit");
    EXPECT_EQ(picture->sprite.Name(), "cat_run");
    World::Frame(.15);
    EXPECT_EQ(picture->sprite.Name(), "cat_sit");
}

TEST_F(Animators, TimeStandsStillForAllButUnscaled) {
    const auto animator = Make(R"({"states": {"fire": "0.1s 0.05 A"}})");
    Time::SetScale(0);
    Play(.3, .1);
    EXPECT_EQ(Heard(), "");
    // Scaled time is still 0. The clip now goes by real time, and three rounds of .1 call A three
    // times.
    animator->unscaled = true;
    Play(.3, .1);
    EXPECT_EQ(Heard(), "AAA");
}

TEST(Controllers, SayWhatIsWrongWithTheirTexts) {
    const std::vector<std::pair<const char*, const char*>> cases = {
        {R"({"states": {}})", "no states"},
        {R"({"states": {"a": "0.1 Attack("}})", "bracket"},
        {R"({"states": {"a": "Attack 0.2"}})", "\"Attack\" stands without its moment"},
        {R"({"states": {"a": "0.1s 0.2 Attack"}})", "Attack comes after the clip's end"},
        {R"({"states": {"a": "no_such_clip"}})", "no clip \"no_such_clip\""},
        {R"({"states": {"a": {"clip": {"img": {"angel": "0 1"}}}}})", "\"angel\" is neither a track nor a component"},
        {R"({"states": {"a": {"clip": {"img": {"angle": "0 1 0.5"}}}}})", "no list of moments"},
        {R"({"states": {"a": {"clip": {"img": {"colour": "red"}}}}})", "\"red\" is no colour"},
        {R"({"states": {"a": null}, "moves": ["a > b: x"]})", "no state \"b\""},
        {R"({"states": {"a": null}, "moves": ["a > a: x"]})", "no parameter \"x\""},
        {R"({"states": {"a": null}, "moves": ["a"]})", "is no move"},
        {R"({"states": {"a": null}, "parameter": {}})", "has no \"parameter\""},
    };
    // Each message must name both the fault and the controller, here "wrong", so that its author
    // can find the text.
    for (const auto& [text, message] : cases) {
        try {
            Controller::Make("wrong", Data::parse(text));
            ADD_FAILURE() << text << " was taken";
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
            EXPECT_NE(std::string(error.what()).find("wrong"), std::string::npos) << error.what();
        }
    }
}

}  // namespace engine
