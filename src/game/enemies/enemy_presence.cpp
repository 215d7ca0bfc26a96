#include <algorithm>

#include "game/characters/base_controller.h"
#include "game/enemies/enemy_controller.h"

// How a foe shows that it sleeps, that it was struck, and that it falls. Nothing here changes the fight.
class EnemyPresence : public Behaviour {
public:
    bool dozes = false;             // in the shade and with its eyes shut, until its room's fight begins
    std::vector<std::string> pale;  // drawings on which a white flash is lost: theirs has the colour of embers
    float shock = .07f;             // seconds for which one who falls is a white shape: that is no blow like the others

    void WhenStarted() override;
    void EveryFrame() override;
    void AfterFrames() override;

private:
    Ref<RGEController> foe;
    Ref<SpriteRenderer> body;
    bool is_pale = false, in_shade = false;
    Colour awake;                // its colour outside the shade
    std::vector<Sprite> breath;  // a frame a second, while it sleeps
    Sprite of_clip;              // what its shut eyes hide
    float since_fall = 0;        // seconds

    void Doze();
    void WakeUp();
};

static Material FlashOf(Colour colour) {
    Material flash = Material::Named("hit").Clone();
    flash.Set("_Hit", colour);
    return flash;
}

void EnemyPresence::WhenStarted() {
    foe = Get<RGEController>();
    body = foe ? foe->body_render : Ref<SpriteRenderer>();
    is_pale = foe && foe->anim && std::ranges::find(pale, foe->anim->look) != pale.end();
}

void EnemyPresence::EveryFrame() {
    if (of_clip) body->sprite = std::exchange(of_clip, {});
}

// Only now, when its clip has had its say about the body.
void EnemyPresence::AfterFrames() {
    if (!body) return;
    if (dozes && !foe->awake && !foe->dead) return Doze();
    if (in_shade) WakeUp();
    if (foe->dead) {
        static const Material struck_down = FlashOf(Colour::white);
        if (since_fall < shock)
            body->material = struck_down;
        else if (body->material == struck_down)
            foe->HitBack();
        since_fall += Time::Delta();
        return;
    }
    since_fall = 0;
    if (is_pale && body->material == RGBaseController::hit_material()) {
        static const Material embers = FlashOf({1, .42f, .22f, .75f});
        body->material = embers;
    }
}

void EnemyPresence::Doze() {
    constexpr Colour shade{.62f, .58f, .78f};
    if (!std::exchange(in_shade, true)) {
        awake = body->colour;
        // Not every drawing sleeps. But when it is hurt, its eyes are shut, too.
        const std::string look = foe->anim ? foe->anim->look : "";
        for (const char* pose : {"_asleep", "_hurt"})
            if (breath.empty() && Sprite::Exists(look + pose)) breath = Sprite::Frames(look + pose);
    }
    body->colour = awake * shade;
    if (!breath.empty()) of_clip = std::exchange(body->sprite, breath[std::size_t(Time::Now()) % breath.size()]);
}

void EnemyPresence::WakeUp() {
    in_shade = false;
    body->colour = awake;
}

CLASS(EnemyPresence, Behaviour) { FIELDS(dozes, pale, shock); }
