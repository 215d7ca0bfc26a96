// Behaviours that do anything to anybody, from within every hook: nothing may be read after its end, and the tree stays a tree.
#include "actors.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"

namespace engine {

namespace {

// Shared by all hooks. A Ref in it turns empty when its object ends, so it has to be tested before
// use.
std::vector<Ref<Object>> imps;
int depth = 0;
long deeds = 0;

// Each hook checks the order of a life before it does mischief: created, enabled, started, and
// disabled again before it is destroyed. The flags change before Mischief, since that may call
// further hooks of the same imp.
class Imp : public Behaviour {
public:
    Ref<Object> friend_;
    bool alive = false, on = false, begun = false;

    void WhenCreated() override {
        EXPECT_FALSE(alive);
        alive = true;
        Mischief();
    }
    void WhenStarted() override {
        EXPECT_TRUE(alive && on && !begun);
        begun = true;
        Mischief();
    }
    void WhenEnabled() override {
        EXPECT_TRUE(alive && !on);
        on = true;
        Mischief();
    }
    void WhenDisabled() override {
        EXPECT_TRUE(on);
        on = false;
        Mischief();
    }
    void WhenDestroyed() override {
        EXPECT_TRUE(alive && !on);
        alive = begun = false;
        Mischief();
    }
    void EveryFrame() override {
        EXPECT_TRUE(begun && on);
        Mischief();
    }
    void AfterFrames() override { Mischief(); }
    void EveryStep() override { Mischief(); }
    void Called() { Mischief(); }
    // Waits inside the routine, and one time in three inside a nested one, so that imps also end
    // while a routine of theirs is suspended.
    Routine Plot(int count) {
        while (count-- > 0) {
            Mischief();
            if (Random::Range(0, 3) == 0) co_await Plot(1);
            if (Random::Range(0, 2))
                co_await NextFrame();
            else
                co_await EndOfFrame();
        }
    }

private:
    void Mischief();
};
CLASS(Imp, Behaviour) {
    FIELD(friend_, "friend");
    METHODS(Called);
}

Ref<Object> Anyone() { return imps.empty() ? nullptr : imps[std::size_t(Random::Range(0, int(imps.size())))]; }

void Imp::Mischief() {
    // Half of the calls do nothing, and deeds that set off further hooks nest at most seven deep,
    // which bounds the stack.
    if (depth > 6 || Random::Range(0, 2)) return;
    ++depth;
    ++deeds;
    // Refs are taken before the deed, since it may destroy this very imp. After the switch only
    // the global depth is touched, no member.
    const Ref<Object> who = Random::Range(0, 3) ? Anyone() : object(), other = Anyone();
    const Ref<Imp> imp = who ? who->Get<Imp>() : nullptr;
    switch (Random::Range(0, 16)) {
        case 0: Destroy(who, Random::Range(0, 2) ? 0 : .05f); break;
        case 1: DestroyNow(who); break;
        case 2:
        case 3:
        case 4:
            if (who) who->SetActive(!who->ActiveSelf());
            break;
        case 5:
            if (imp) imp->SetEnabled(!imp->Enabled());
            break;
        case 6:
        case 7:
            // Moving an object below one of its own descendants would close a ring, so that is
            // left out.
            if (who && !(other && other->IsChildOf(who))) who->SetParent(other, Random::Range(0, 2));
            break;
        case 8:
        case 9:
            // Clones run their own hooks and may clone again; both limits keep the world from
            // growing without end.
            if (who && imps.size() < 300 && who->GetAllInChildren<Imp>(true).size() < 10) imps.push_back(Clone(who, other));
            break;
        case 10:
            if (imp) imp->StartRoutine(imp->Plot(3));
            break;
        case 11:
            if (imp) imp->StopRoutines();
            break;
        case 12:
            if (imp) imp->CallLater("Called", float(Random::Range(0, 3)) * .02f);
            break;
        case 13:
            if (imp) imp->CancelCalls();
            break;
        case 14:
            if (who) MoveTo(who, {1, 1}, .1f).OnComplete([who] { Destroy(who); });
            break;
        case 15:
            if (who && who->GetAll<Imp>().size() < 3) {
                // The new imp's first hook may already have destroyed it, so Add can come back
                // empty.
                if (const Ref<Imp> added = who->Add<Imp>()) added->friend_ = other;
            } else
                Destroy(Ref<Component>(imp));
            break;
    }
    --depth;
}

using ChaosTest = CoreTest;

// Checks that parent and child agree, that places are numbered without gaps and that an object is
// active only if all above it are.
void ExpectTree(const Ref<Object>& o) {
    for (int i = 0; i < o->ChildCount(); ++i) {
        const Ref<Object> child = o->Child(i);
        ASSERT_TRUE(child && child->Parent() == o);
        EXPECT_EQ(child->SiblingIndex(), i);
        EXPECT_EQ(child->Active(), child->ActiveSelf() && o->Active());
        ExpectTree(child);
    }
}

TEST_F(ChaosTest, TheWorldStandsWhateverItsHooksDo) {
    const int quiet = OnLog([](LogKind kind, std::string_view text) { EXPECT_NE(kind, LogKind::error) << text; });
    for (int seed = 1; seed <= 30; ++seed) {
        SCOPED_TRACE(seed);
        // Each seed gives its own run, and SCOPED_TRACE names the one that failed.
        Random::Seed(seed);
        imps.clear();
        for (int i = 0; i < 20; ++i) {
            imps.push_back(Object::Make("imp", Random::Range(0, 2) ? Anyone() : nullptr));
            imps.back()->Add<Imp>();
        }
        for (int frame = 0; frame < 60; ++frame) {
            if (frame == 40) Scene::Load("elsewhere");
            World::Frame(.02);
            // Ended objects are dropped first, as the loop below looks into each one. It starts
            // from the roots only, and ExpectTree goes down to the rest.
            std::erase_if(imps, [](const auto& o) { return !o; });
            for (const auto& o : imps)
                if (!o->Parent()) ExpectTree(o);
            // Refills the world, so that the mischief doesn't die out with its last imp.
            while (imps.size() < 10) {
                imps.push_back(Object::Make("imp"));
                imps.back()->Add<Imp>();
            }
        }
        World::Clear();
        // Nothing outlives the clearing, not even what hooks did during it.
        for (const auto& o : imps) EXPECT_FALSE(o);
    }
    imps.clear();
    // Guards against a test that passes because hardly anything happened.
    EXPECT_GT(deeds, 10000);
    OffLog(quiet);
}

}  // namespace

}  // namespace engine
