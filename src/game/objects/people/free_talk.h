// Somebody who is no RGItem and asks for no coins: whoever walks up reads a name, the first press asks, the next one acts.
#pragma once

#include "game/characters/controller.h"
#include "game/objects/focus.h"
#include "game/objects/item_interface.h"
#include "game/objects/talk.h"
#include "game/run/game_util.h"
#include "game/run/random_behaviour.h"

class FreeTalk : public RandomBehaviour, public ItemInterface {
public:
    Sound audio_clip;
    int state = 0;  // 0: the next press asks

    void TriggerEnter(Ref<Collider> other) override {
        const Ref<RGController> hero = Focus::HeroOf(other);
        if (!hero) return;
        Focus::Take(hero, object(), Talk::Words(NameTerm()), LabelHeight());
        state = 0;
    }
    void TriggerExit(Ref<Collider> other) override {
        if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
    }

protected:
    virtual std::string NameTerm() const = 0;
    virtual float LabelHeight() const = 0;

    // A press of this device's hero: the first one shows the question, the next one agrees.
    void AskOrAct(const Ref<RGController>& hero, const std::string& question, const std::function<void()>& act) {
        if (std::exchange(state, 1) == 0) return Focus::ShowName(Position() + Vec2{0, LabelHeight()}, Talk::Words(question));
        hero->SetItemtf({});
        Focus::Press(object(), hero, act);
    }
};
