// What is there only now and then.
#include "game/foundation/language/text_util.h"
#include "game/objects/object_distribution.h"

// It can switch its object off at creation but doesn't switch one on.
class ShowInSpecificScene : public Behaviour {
public:
    std::string targetScene;
    void WhenCreated() override {
        if (!SameIgnoringCase(Scene::Name(), targetScene)) object()->SetActive(false);
    }
};

// One of its children, another one each time.
class ShowRandomChild : public Behaviour {
public:
    // Chooses which of the two hooks below makes the draw; the other then does nothing.
    bool showInAwake = false;

    void WhenCreated() override {
        if (showInAwake) ShowRandom();
    }
    void WhenStarted() override {
        if (!showInAwake) ShowRandom();
    }
    void ShowRandom() {
        // Without children there is nothing to draw from, and the loop below doesn't run.
        const int count = object()->ChildCount(), shown = count ? Random::Range(0, count) : 0;
        for (int i = 0; i < count; ++i) object()->Child(i)->SetActive(i == shown);
    }
};

class ShowWithCondition : public Behaviour {
public:
    std::optional<std::vector<std::shared_ptr<ConditionBase>>> show_condi;
    void WhenStarted() override {
        // An unset list leaves the object as it was. An empty one shows it, since no condition
        // fails, and an empty entry within the list hides it.
        if (!show_condi) return;
        object()->SetActive(std::all_of(show_condi->begin(), show_condi->end(), [](const auto& one) { return one && one->IsValid(); }));
    }
};

CLASS(ShowInSpecificScene, Behaviour) { FIELDS(targetScene); }
CLASS(ShowRandomChild, Behaviour) { FIELDS(showInAwake); }
CLASS(ShowWithCondition, Behaviour) { FIELDS(show_condi); }
