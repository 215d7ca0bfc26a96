// Things that are carried like weapons, and hurt nobody.
#include "game/characters/controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/weapons/weapon.h"

// Something that only has a word to say.
class GunNone : public RGWeapon {
public:
    std::string word;  // a term, or the text itself

    void SetAttack(bool down, bool) override {
        if (!down) return;
        Say(ScriptLocalization::Get(word, word));
        PlayAttackSound();
    }
};

// It brings its holder back to life, but that is the hero's own affair: by itself it only speaks, too.
class GunRebornCross : public GunNone {};

// While the key is held the view widens after a step up, and narrows after a step down. It stays so.
class GunTelescope : public RGWeapon, public WeaponInterface {
public:
    float minCameraSize = 2, maxCameraSize = 15;
    float resizeSpeed = 2.5f;  // a second

    void WhenCreated() override {
        RGWeapon::WhenCreated();
        if (const Ref<Camera> camera = Camera::Main())
            if (const Ref<Animator> zoom = camera->Get<Animator>()) zoom->SetEnabled(false);
    }
    void EveryFrame() override {
        if (attackPressed) AdjustViewport();
    }
    void Attack() override {}
    void AdjustViewport();
};

void GunTelescope::AdjustViewport() {
    const Ref<RGController> hero = Hero();
    const Ref<Camera> camera = Camera::Main();
    // Another player's spyglass is no business of this screen.
    if (!RGController::IsLocalPlayer(hero) || !camera || hero->move_dir.y == 0) return;
    camera->size = Clamp(camera->size + std::copysign(resizeSpeed * Time::Delta(), hero->move_dir.y), minCameraSize, maxCameraSize);
}

CLASS(GunNone, RGWeapon) { FIELDS(word); }
CLASS(GunRebornCross, GunNone) {}
CLASS(GunTelescope, RGWeapon) {
    FIELDS(minCameraSize, maxCameraSize, resizeSpeed);
    METHODS(Attack);
}
