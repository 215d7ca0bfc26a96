#include "game/characters/controller.h"
#include "game/game.h"
#include "game/objects/focus.h"

// Something tall that fades while this device's hero stands behind it.
class SeeThrough : public Behaviour {
public:
    float faded = .4f;  // how much of it is left then

    void AfterFrames() override {
        constexpr float seconds = .2f;
        const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
        const float step = Time::Delta() / seconds, aim = HidesTheHero(picture->Bounds()) ? faded : 1;
        picture->SetAlpha(picture->colour.a + Clamp(aim - picture->colour.a, -step, step));
    }

private:
    bool HidesTheHero(const Rect& picture) const {
        constexpr Vec2 chest{0, .8f};
        const Ref<RGController> hero = Focus::OwnHero();
        return hero && hero->Position().y > Position().y && picture.Contains(hero->Position() + chest);
    }
};

CLASS(SeeThrough, Behaviour) { FIELDS(faded); }
