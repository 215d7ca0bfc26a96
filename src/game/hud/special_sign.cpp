// The sign on the special button: arrows, unless the weapon in hand shows what it does there.
#include "game/characters/controller.h"
#include "game/objects/focus.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon.h"

// On a weapon.
class WeaponSign : public Behaviour {
public:
    Sprite sign;
};

// On the button.
class SpecialSign : public Behaviour {
public:
    void WhenCreated() override {
        image = Get<Image>();
        arrows = image->sprite;
    }
    void EveryFrame() override {
        const Ref<RGController> hero = Focus::OwnHero();
        const Ref<RGWeapon> weapon = hero && hero->hand && !hero->mount ? hero->hand->front_weapon : Ref<RGWeapon>();
        const Ref<WeaponSign> own = weapon ? weapon->Get<WeaponSign>() : Ref<WeaponSign>();
        image->sprite = own ? own->sign : arrows;
    }

private:
    Ref<Image> image;
    Sprite arrows;
};

CLASS(WeaponSign, Behaviour) { FIELDS(sign); }
CLASS(SpecialSign, Behaviour) {}
