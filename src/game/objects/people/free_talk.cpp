/*
 * Drives the press-to-ask, press-to-agree talk: walking up resets state, the first press shows the
 * question, and later presses act or are refused.
 */
#include "game/objects/people/free_talk.h"

#include "game/characters/controller.h"

void FreeTalk::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    Focus::Take(hero, object(), Talk::Words(NameTerm()), LabelHeight());
    state = 0;
}

void FreeTalk::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
}

void FreeTalk::AskOrAct(const Ref<RGController>& hero, const std::string& question, const std::function<void()>& act) {
    // exchange leaves state at 1, so a refused hero can press again without hearing the question
    // anew.
    if (std::exchange(state, 1) == 0) return Focus::ShowName(Position() + Vec2{0, LabelHeight()}, Talk::Words(question));
    hero->SetItemtf({});
    if (!Helps(*hero)) return Focus::HideName(), Talk::Say(hero->object(), "item/no_use");
    Focus::Press(object(), hero, act);
}
