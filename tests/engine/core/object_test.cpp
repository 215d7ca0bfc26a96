/*
 * Follows objects and their components from creation to destruction, mostly through Teller, whose
 * hooks write a line each into the shared list heard. A test sets up a tree, runs frames by hand
 * and compares what was heard with the expected order. Destruction and scene changes are asked for
 * first and carried out by a later frame, so many tests look both before and after one. Others
 * cover cloning, searching, error texts and building objects from data. Sources and listeners that
 * capture locals are taken off again before their test ends.
 */
#include "engine/core/object.h"

#include <nlohmann/json.hpp>
#include <unordered_map>

#include "actors.h"

namespace engine {

// Must stay a function of its own, not inlined, since a test looks for its name in the error text.
[[gnu::noinline]] void ShootWithoutAGun(const Ref<Teller>& gun) { gun->number = 3; }

namespace {

using ObjectTest = CoreTest;

Ref<Teller> MakeTeller(const char* name, Ref<Object> parent = {}) { return Object::Make(name, parent)->Add<Teller>(); }

TEST_F(ObjectTest, CreationRunsAtOnceAndStartWaitsUntilFieldsAreSet) {
    const Ref<Object> mould = MakeTemplate(
        {{"name", "foe"}, {"components", {{"Teller", {{"number", 7}}}}}, {"children", {{{"name", "arm"}, {"components", {{"Teller"}}}}}}});
    EXPECT_TRUE(heard.empty());
    const Ref<Object> foe = Clone(mould);
    // The whole tree is created before any of it is enabled, parents first. The 7 is there already
    // in the first hook, so values from data are set before it.
    EXPECT_EQ(heard, (Words{"foe(Clone) created 7", "arm created", "foe(Clone) enabled 7", "arm enabled"}));
    foe->name = "boss";
    foe->Get<Teller>()->number = 8;
    heard.clear();
    // A frame of no length runs the frame hooks but no fixed step; the one of Time::step below
    // does, ahead of the frame hook.
    World::Frame(0);
    EXPECT_EQ(heard, (Words{"boss started 8", "arm started", "boss frame 8", "arm frame", "boss late 8", "arm late"}));
    heard.clear();
    World::Frame(Time::step);
    EXPECT_EQ(heard[0], "boss step 8");
}

TEST_F(ObjectTest, CreationWaitsForTheFirstActivationAndStartForTheSwitch) {
    const Ref<Object> room = Object::Make("room");
    room->SetActive(false);
    const Ref<Teller> foe = MakeTeller("foe", room);
    foe->SetEnabled(false);
    EXPECT_TRUE(heard.empty());
    room->SetActive(true);
    // Being created depends on the object alone; enabled and started wait for the component's own
    // switch as well.
    EXPECT_EQ(heard, Words{"foe created"});
    World::Frame(0);
    EXPECT_EQ(heard, Words{"foe created"});
    foe->SetEnabled(true);
    World::Frame(0);
    EXPECT_EQ(heard, (Words{"foe created", "foe enabled", "foe started", "foe frame", "foe late"}));
    heard.clear();
    room->SetActive(false);
    World::Frame(0);
    room->SetActive(true);
    World::Frame(0);
    // Going off and on again repeats neither created nor started.
    EXPECT_EQ(heard, (Words{"foe disabled", "foe enabled", "foe frame", "foe late"}));
}

TEST_F(ObjectTest, HooksGoInOrderOfCreationWhateverWasSwitchedMeanwhile) {
    const Ref<Teller> a = MakeTeller("a"), b = MakeTeller("b");
    MakeTeller("c");
    World::Frame(0);
    b->SetEnabled(false);
    World::Frame(0);
    a->object()->SetActive(false);
    World::Frame(0);
    // Switched on in the order b, a, which mustn't show in the order of the hooks.
    b->SetEnabled(true);
    a->object()->SetActive(true);
    heard.clear();
    World::Frame(0);
    EXPECT_EQ(heard, (Words{"a frame", "b frame", "c frame", "a late", "b late", "c late"}));
}

TEST_F(ObjectTest, AHookMayEndOrHideItsOwnObjectOrBreak) {
    for (const char* hook : {"created", "enabled", "started", "frame", "late", "disabled", "destroyed"}) {
        SCOPED_TRACE(hook);
        for (const bool removes : {true, false}) {
            const Ref<Object> o = Object::Make("o");
            // Inactive at first, so that the choice of hook is in place before created runs.
            o->SetActive(false);
            const Ref<Teller> t = o->Add<Teller>();
            (removes ? t->removes : t->hides) = hook;
            const Ref<Teller> other = MakeTeller("other", o);
            o->SetActive(true);
            Frames(2);
            if (o) o->SetActive(false);
            // The hook destroyed has had no occasion to run yet, so there the object may still
            // stand.
            if (o && removes && hook != std::string("destroyed")) ADD_FAILURE() << "still there";
            Destroy(o);
            Frames(1);
            EXPECT_FALSE(o);
            EXPECT_FALSE(t);
            EXPECT_FALSE(other);
        }
        EXPECT_EQ(NewErrors(), 0);
        // MakeTeller has already run created and enabled when breaks is set, which is why these
        // two give no error below.
        const Ref<Teller> broken = MakeTeller("broken"), next = MakeTeller("next");
        broken->breaks = hook;
        heard.clear();
        Frames(1, 0);
        Destroy(broken->object());
        Destroy(next->object());
        Frames(1, 0);
        // The second frame still runs before the objects go, so frame and late break twice;
        // started, disabled and destroyed come once.
        EXPECT_EQ(NewErrors(), hook == std::string("created") || hook == std::string("enabled") ? 0
                               : hook == std::string("frame") || hook == std::string("late")    ? 2
                                                                                                : 1);
        // An error in one object's hook mustn't keep the next object from its own.
        EXPECT_EQ(heard.back(), "next destroyed");
    }
}

TEST_F(ObjectTest, ErrorsNameTheObjectAndThePlace) {
    std::string text;
    const int listener = OnLog([&](LogKind, std::string_view line) { text = line; });
    const Ref<Teller> t = MakeTeller("gun", Object::Make("hero"));
    t->breaks = "frame";
    Frames(1, 0);
    EXPECT_EQ(text, "/hero/gun, Teller.EveryFrame: broken in frame");
    OffLog(listener);
    try {
        ShootWithoutAGun({});
        FAIL();
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find("engine::Teller"), std::string::npos) << error.what();
        EXPECT_NE(std::string(error.what()).find("ShootWithoutAGun"), std::string::npos) << error.what();
    }
}

TEST_F(ObjectTest, DestroyedThingsWorkUntilTheFrameEndsThenReferencesReadNone) {
    const Ref<Object> o = Object::Make("o");
    const Ref<Teller> t = MakeTeller("t", o);
    std::vector<Ref<Object>> list{o, t->object()};
    // Once their objects are gone, these references equal none, and so each other. Hash and
    // comparison by identity keep the two keys apart, so that erasing one leaves the other.
    std::unordered_map<Ref<Object>, int, ByIdentity, ByIdentity> map{{o, 1}, {t->object(), 2}};
    Destroy(o);
    EXPECT_TRUE(o && o->Destroyed() && t->object()->Destroyed());
    Frames(1, 0);
    for (const auto& r : list) {
        EXPECT_TRUE(r == nullptr);
        EXPECT_TRUE(r == Ref<Object>());
        EXPECT_EQ(r.Get(), nullptr);
        EXPECT_EQ(map.count(r), 1u);  // still findable, to be removed
    }
    map.erase(list[0]);
    EXPECT_EQ(map.size(), 1u);
    // New objects may land in the freed memory; old references must not take them for their own.
    for (int i = 0; i < 100; ++i) Object::Make("reuses the place");
    EXPECT_FALSE(o);
    EXPECT_FALSE(t);
    Destroy(o);
    DestroyNow(o);
}

TEST_F(ObjectTest, DestroyingWaitsForItsDelayInGameTime) {
    const Ref<Object> o = Object::Make("o");
    Destroy(o, .1f);
    Time::SetScale(0);
    Frames(20);
    EXPECT_TRUE(o && !o->Destroyed());
    Time::SetScale(1);
    Frames(4);
    // Four frames of .02 make .08 seconds, two more make .12.
    EXPECT_TRUE(o);
    Frames(2);
    EXPECT_FALSE(o);
}

TEST_F(ObjectTest, WhatMovesOutOfADoomedTreeIsSaved) {
    const Ref<Object> ship = Object::Make("ship");
    const Ref<Teller> sailor = MakeTeller("sailor", ship);
    Destroy(ship);
    // Doom hangs on the tree: leaving it before the frame ends lifts it.
    sailor->object()->SetParent(nullptr);
    EXPECT_FALSE(sailor->object()->Destroyed());
    Frames(1, 0);
    EXPECT_FALSE(ship);
    ASSERT_TRUE(sailor);
    heard.clear();
    Frames(1, 0);
    EXPECT_EQ(heard, (Words{"sailor frame", "sailor late"}));
}

TEST_F(ObjectTest, ALiveObjectIsClonedWithItsCurrentValues) {
    const Ref<Object> stranger = Object::Make("stranger");
    const Ref<Object> o = Object::Make("o");
    const Ref<Object> hand = Object::Make("hand", o);
    const Ref<Teller> teller = MakeTeller("mouth", hand);
    const Ref<Carrier> carrier = o->Add<Carrier>();
    const Ref<Object> gone = Object::Make("gone");
    carrier->weight = 4;
    carrier->pouch = {12, {hand, stranger}, 2};
    carrier->hand = hand;
    carrier->friend_ = teller;
    carrier->list = {stranger, hand, gone};
    carrier->by_name["me"] = o;
    carrier->secret = 5;
    teller->number = 3;
    teller->CallLater("Called", .1f);
    teller->SetEnabled(false);
    hand->SetLocalPosition({1, 2});
    o->SetPosition({5, 5});
    DestroyNow(gone);

    // Cloning a component clones its whole object and gives back the component's counterpart. The
    // place and turn given here replace the original's.
    const Ref<Carrier> copy = Clone(carrier, {10, 0}, Rotation(90));
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->Name(), "o(Clone)");
    const Ref<Object> its_hand = copy->Find("hand");
    EXPECT_EQ(copy->weight, 4);
    EXPECT_EQ(copy->pouch.coins, 12);
    EXPECT_EQ(copy->pouch.holes, 2);
    // References to things inside the cloned tree now point to their copies, those to things
    // outside stay as they were.
    EXPECT_TRUE(copy->pouch.things[0] == its_hand && copy->pouch.things[1] == stranger);
    EXPECT_TRUE(copy->hand == its_hand && its_hand != hand);
    EXPECT_TRUE(copy->friend_ == its_hand->Child(0)->Get<Teller>());
    EXPECT_TRUE(copy->list[0] == stranger && copy->list[1] == its_hand && !copy->list[2]);
    EXPECT_TRUE(copy->by_name["me"] == copy->object());
    // It was 5 in the original: not every member is copied, nor is the pending call checked below.
    EXPECT_EQ(copy->secret, 0);
    EXPECT_EQ(copy->friend_->number, 3);
    EXPECT_FALSE(copy->friend_->Enabled());
    EXPECT_FALSE(copy->friend_->IsCallPending());
    // (1, 2) turned by 90 degrees is (-2, 1), and (10, 0) added makes (8, 1).
    EXPECT_NEAR(its_hand->Position().x, 8, 1e-5);
    EXPECT_NEAR(its_hand->Position().y, 1, 1e-5);
    copy->pouch.coins = 0;
    EXPECT_EQ(carrier->pouch.coins, 12);
}

TEST_F(ObjectTest, FindersGoInTreeOrder) {
    const Ref<Object> canvas = Object::Make("Canvas"), other = Object::Make("other");
    // Made before early but placed in a later tree, so that order of creation and order in the
    // tree differ.
    const Ref<Teller> late = MakeTeller("late", other);
    const Ref<Object> box = Object::Make("box", canvas);
    const Ref<Teller> early = MakeTeller("text", box), hidden = MakeTeller("hidden", box);
    hidden->object()->SetActive(false);
    late->object()->tag = early->object()->tag = hidden->object()->tag = "Enemy";

    EXPECT_TRUE(FindObject("/Canvas/box/text") == early->object());
    EXPECT_TRUE(FindObject("text") == early->object());
    EXPECT_FALSE(FindObject("/text"));
    // Searching the world skips inactive objects, whereas Find on a parent below reaches them.
    EXPECT_FALSE(FindObject("hidden"));
    EXPECT_TRUE(canvas->Find("box/hidden") == hidden->object());
    EXPECT_FALSE(canvas->Child(1));
    EXPECT_TRUE(FindWithTag("Enemy") == early->object());
    EXPECT_EQ(FindAllWithTag("Enemy").size(), 2u);
    EXPECT_TRUE(FindOfType<Teller>() == early);
    EXPECT_EQ(FindAllOfType<Teller>(true), (std::vector<Ref<Teller>>{early, hidden, late}));
    other->SetAsFirstSibling();
    EXPECT_TRUE(FindOfType<Teller>() == late);
    EXPECT_TRUE(early->GetInParents<Teller>() == early);
    EXPECT_TRUE(canvas->GetInChildren<Behaviour>() == early);
    EXPECT_EQ(early->object()->Path(), "/Canvas/box/text");
    EXPECT_THROW(canvas->SetParent(box), std::runtime_error);
    EXPECT_TRUE(canvas->Get("Teller") == nullptr);
    EXPECT_TRUE(early->object()->Get("Behaviour") == early);
}

TEST_F(ObjectTest, ComponentsGoAlone) {
    const Ref<Teller> a = MakeTeller("o");
    const Ref<Teller> b = a->object()->Add<Teller>();
    b->number = 2;
    Destroy(a);
    Frames(1, 0);
    EXPECT_FALSE(a);
    EXPECT_TRUE(b->Get<Teller>() == b);
    EXPECT_EQ(heard.back(), "o destroyed");
}

TEST_F(ObjectTest, SurvivingIsALotSharedByTheWholeTree) {
    const Ref<Object> pool = Object::Make("pool"), shot = Object::Make("shot", pool), lost = Object::Make("lost", pool);
    KeepAcrossScenes(pool);
    // Keeps the lot it had under pool, even as a root. lost takes on that of level and doesn't get
    // the old one back.
    shot->SetParent(nullptr);
    lost->SetParent(Object::Make("level"));
    lost->SetParent(nullptr);
    Scene::Load("next");
    Frames(1);
    EXPECT_TRUE(pool && shot && !lost);
}

TEST_F(ObjectTest, ScenesTakeEverythingButWhatIsKept) {
    const Ref<Teller> old = MakeTeller("old");
    const Ref<Teller> kept = MakeTeller("kept", Object::Make("below"));
    // Moves it out of below to the root, or it would go down with its parent.
    KeepAcrossScenes(kept->object());
    EXPECT_FALSE(kept->object()->Parent());
    const Data room = {{"children", {{{"name", "new"}, {"components", {{"Teller"}}}}}}};
    SetSceneSource([&](const std::string& name) { return name == "Room" ? &room : nullptr; });
    bool timer = false;
    // Counts for the old scene and must go with it, though three frames would be ample time.
    After(.01f, [&] { timer = true; });
    int loaded = 0;
    const int number = Scene::OnLoaded().Add([&](std::string name) {
        EXPECT_EQ(name, "Room");
        EXPECT_TRUE(FindObject("/new"));
        ++loaded;
    });
    Scene::Load("Room");
    EXPECT_TRUE(old && Scene::Loading());
    Frames(1, 0);
    EXPECT_TRUE(!old && kept && !Scene::Loading());
    EXPECT_EQ(Scene::Name(), "Room");
    EXPECT_EQ(loaded, 1);
    Frames(3);
    EXPECT_FALSE(timer);
    Scene::OnLoaded().Remove(number);
    SetSceneSource({});
}

TEST_F(ObjectTest, ContentNamesObjectsInItsTreeAndInTemplates) {
    const Ref<Object> bullet = MakeTemplate({{"name", "bullet"}, {"children", {{{"name", "b"}}}}});
    SetTemplateSource([&](const std::string& name) { return name == "bullet" ? bullet : nullptr; });
    NameLayer(10, "Enemies");
    // Paths go down from the object or, with a slash in front, from the top of its tree; $ leads
    // into a template and a dot means the object itself. Inactive objects are found as well.
    const Data carrier = {{"hand", "img/hand"}, {"friend", "/img"}, {"list", {"$bullet", "$bullet/b", "."}}, {"pouch", {{"coins", 3}}}};
    const Ref<Object> o = MakeObject(
        {{"name", "o"},
         {"layer", "Enemies"},
         {"position", {1, 2}},
         {"components", {{"Carrier", carrier}}},
         {"children",
          {{{"name", "img"}, {"active", false}, {"components", {{"Teller", {{"enabled", false}}}}}, {"children", {{{"name", "hand"}}}}}}}});
    EXPECT_EQ(NewErrors(), 0);
    const Ref<Carrier> c = o->Get<Carrier>();
    EXPECT_TRUE(c->hand && c->hand == o->Find("img/hand"));
    EXPECT_TRUE(c->friend_ && c->friend_->Name() == "img" && !c->friend_->Enabled());
    EXPECT_TRUE(c->list[0] == bullet && c->list[1] == bullet->Child(0) && c->list[2] == o);
    EXPECT_EQ(c->pouch.coins, 3);
    EXPECT_EQ(o->layer, 10);
    const Data wrong = {{"hand", "nowhere"}, {"weight", "heavy"}, {"wings", 2}};
    MakeObject({{"components", {{"Carrier", wrong}, {"Unheard", Data::object()}}}});
    // One each for the path that leads nowhere, the weight that is no number, the unknown field
    // wings and the unknown component.
    EXPECT_EQ(NewErrors(), 4);
    SetTemplateSource({});
}

}  // namespace

}  // namespace engine
