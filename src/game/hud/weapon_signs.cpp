// What the weapon in hand shows on the buttons.
#include "game/characters/controller.h"
#include "game/objects/focus.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon.h"

// None for whoever rides: then the buttons are the mount's.
static Ref<RGWeapon> InHand() {
    const Ref<RGController> hero = Focus::OwnHero();
    return hero && hero->hand && !hero->mount ? hero->hand->front_weapon : Ref<RGWeapon>();
}

// On a weapon: what the special button does with it.
class WeaponSign : public Behaviour {
public:
    Sprite sign;
};

// On that button: arrows, unless the weapon has a sign of its own.
class SpecialSign : public Behaviour {
public:
    void WhenCreated() override {
        image = Get<Image>();
        arrows = image->sprite;
    }
    void EveryFrame() override {
        const Ref<RGWeapon> weapon = InHand();
        const Ref<WeaponSign> own = PartOf<WeaponSign>(weapon);
        image->sprite = own ? own->sign : arrows;
    }

private:
    Ref<Image> image;
    Sprite arrows;
};

// On the weapon's picture: as grey as the weapon while it rests.
class RestingSign : public Behaviour {
public:
    void WhenCreated() override { image = Get<Image>(); }
    void EveryFrame() override {
        const Ref<RGWeapon> weapon = InHand();
        const Ref<SpriteRenderer> picture = weapon ? weapon->GetInChildren<SpriteRenderer>() : Ref<SpriteRenderer>();
        image->material.Switch("GRAY_ON", picture && picture->material.IsOn("GRAY_ON"));
    }

private:
    Ref<Image> image;
};

CLASS(WeaponSign, Behaviour) { FIELDS(sign); }
CLASS(SpecialSign, Behaviour) {}
CLASS(RestingSign, Behaviour) {}
