#include "game/screens/home/hero_choice.h"

// Those who stand about don't all breathe at once.
class OutOfStep : public Behaviour {
public:
    float breath = 0;  // share of one, when the room begins

    void WhenStarted() override { Get<Animator>()->Play("idle", breath); }
};

// Lays buttons over the figures of the hero room that have their names.
class AboveFigures : public Behaviour {
public:
    void WhenStarted() override;
    // Behind the window they answer nobody.
    void EveryFrame() override { Get<CanvasGroup>()->interactable = !window || !window->awake; }

private:
    Ref<UIChoseHero> window;
};

void AboveFigures::WhenStarted() {
    if (const Ref<Object> found = FindObject("/Canvas/ui_chose")) window = found->Get<UIChoseHero>();
    constexpr float unit = 38.4f;  // pixels of a canvas in the world
    const Ref<Object> heroes = FindObject("/characters");
    for (int i = 0; i < object()->ChildCount(); ++i) {
        const Ref<Object> button = object()->Child(i), hero = heroes->Find(button->name);
        const Ref<Object> figure = hero ? hero : FindObject("/" + button->name);
        if (figure) button->Get<Place>()->SetAt((figure->Position() + Vec2{0, .8f}) * unit);
    }
}

CLASS(OutOfStep, Behaviour) { FIELDS(breath); }
CLASS(AboveFigures, Behaviour) {}
