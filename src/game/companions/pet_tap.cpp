/*
 * Shows a pet as pressed or released and plays a sound when it is tapped. Pointer events and
 * FeelFingers both set isPressed; AfterFrames then puts the matching picture over the one from the
 * clip, and only afterwards reads the fingers, so their change shows a frame later.
 */
#include "game/data/saves/save_manager.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/run/music_manager.h"

// The pet that is a tap can be pressed like a button.
class PetTap : public Behaviour {
public:
    Sprite tap, tapPressed;
    Sound tapAudio;
    Ref<SpriteRenderer> spriteRenderer;  // the pet's
    bool isPressed = false;
    bool skinValid = true;
    Ref<BoxCollider> click_collider;
    bool touch_down = false;

    void WhenStarted() override {
        // Expects to hang directly below the pet, as OnSkinChanged of the pet clones it.
        spriteRenderer = object()->Parent()->Find("img/body")->Get<SpriteRenderer>();
        click_collider = Get<BoxCollider>();
    }
    void AfterFrames() override;  // the pet's clip has chosen a picture by then
    void PointerPress() override { TapDown(); }
    void PointerRelease() override { TapUp(); }

    void TapDown() {
        isPressed = true;
        RGMusicManager::Inst()->PlayEffect(tapAudio);
    }
    void TapUp() { isPressed = false; }
    void UnLockPet() { RGSaveManager::Inst()->PetUnLock(int(emPet::Tap)); }
    void OnSkinChanged(int index) {
        // Stops the drawing as well, should a frame still come before the object is gone.
        skinValid = index == int(emPet::Tap);
        if (!skinValid) Destroy(object());
    }

private:
    void FeelFingers();
};

void PetTap::AfterFrames() {
    if (skinValid) spriteRenderer->sprite = isPressed ? tapPressed : tap;
    FeelFingers();
}

void PetTap::FeelFingers() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const auto on_it = [&](Vec2 screen) { return click_collider->Bounds().Contains(camera->ScreenToWorld(screen)); };
    for (const Touch& touch : Input::Touches())
        if (on_it(touch.position)) return TapDown();
    if (Input::PointerDown()) {
        touch_down = true;
        if (on_it(Input::Pointer())) return TapDown();
    } else if (Input::PointerUp()) {
        touch_down = false;
        return;
    }
    // While the pointer is held, touch_down keeps the tap pressed even if it slides off. On
    // release the branch above returns early, and the next frame gets here.
    if (!touch_down) TapUp();
}

CLASS(PetTap, Behaviour) {
    FIELDS(tap, tapPressed, tapAudio);
    METHODS(TapDown, TapUp, UnLockPet, OnSkinChanged);
}
