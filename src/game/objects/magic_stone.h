// The stone at the end of a won run. Its lines light up one after the other; then the hero goes home.
#pragma once

#include "game/game.h"
#include "game/objects/item_interface.h"

class ObjectMagicStone : public Behaviour, public ItemInterface {
public:
    int stone_type = 0;
    std::string audio_clip;  // the tune of the ending
    Sound flash_clip;
    bool can_use = true;
    Ref<Object> magic_stone;  // hidden until somebody touches the stone
    Ref<Animator> light1, light2, light3, light4;

    void WhenCreated() override;
    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string extInfo) override;
    bool CanUse() override { return std::exchange(can_use, false); }

    void Light1Play() { light1->SetBool("play", true); }
    void Light2Play() { light2->SetBool("play", true); }
    void Light3Play() { light3->SetBool("play", true); }
    void Light4Play() { light4->SetBool("play", true); }
    void PlayFlash();
    void StateMents();

private:
    void BeginEnding();
};
