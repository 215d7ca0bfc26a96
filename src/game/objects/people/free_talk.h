// Somebody who is no RGItem and asks for no coins: whoever walks up reads a name, the first press asks, the next one acts.
#pragma once

#include "game/objects/focus.h"
#include "game/objects/item_interface.h"
#include "game/objects/talk.h"
#include "game/run/random_behaviour.h"

class FreeTalk : public RandomBehaviour, public ItemInterface {
public:
    Sound audio_clip;
    int state = 0;  // 0: the next press asks

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;

protected:
    virtual std::string NameTerm() const = 0;
    virtual float LabelHeight() const = 0;
    virtual bool Helps(const RGController&) const { return true; }  // else he says so, and it waits until it does

    // A press of this device's hero: the first one shows the question, the next one agrees.
    void AskOrAct(const Ref<RGController>& hero, const std::string& question, const std::function<void()>& act);
};
