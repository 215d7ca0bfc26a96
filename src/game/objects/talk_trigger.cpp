/*
 * Lets a hero who stands at a talk point hear a line. Entering the trigger makes the point his
 * focus, a press comes to ItemTrigger, and that calls the subclass's Speak, which picks a line and
 * hands it to Say. One subclass picks at random, the other keeps an index and goes round.
 */
#include "game/objects/talk_trigger.h"

#include "game/characters/controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/objects/focus.h"
#include "game/objects/talk.h"
#include "game/run/music_manager.h"

void TalkPoint::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (hero && hero->IsLocalPlayer()) Focus::Take(hero, object(), ScriptLocalization::Get(npc_name), height);
}
void TalkPoint::TriggerExit(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (hero && hero->IsLocalPlayer()) Focus::Leave(hero, object());
}

void TalkPoint::ItemTrigger(Ref<RGController> hero) {
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    if (hero->IsLocalPlayer()) Speak();
    Focus::HideName();
    hero->SetItemtf({});
}

// The bubble belongs to the parent, and sits .4 above the name: at 2.0 with the default height.
void TalkPoint::Say(const std::string& term, float seconds) { Talk::Say(object()->Parent(), term, height + .4f, seconds); }

void TalkTrigger::Speak() {
    if (talk_list.empty()) return;
    const std::size_t line = std::size_t(Random::Range(0, int(talk_list.size())));
    Say(talk_list[line], line < talk_time.size() ? float(talk_time[line]) : 1);
}

void SequenceTalkTrigger::ShowNexTalk() {
    if (talk_list.empty()) return;
    // From -1 the first step gives 0; three lines then run 0, 1, 2, 0. The check above keeps the
    // modulus from being zero.
    cur_talk_idx = (cur_talk_idx + 1) % int(talk_list.size());
    Say(talk_list[std::size_t(cur_talk_idx)].talk_content, talk_list[std::size_t(cur_talk_idx)].talk_time);
}

RECORD(TalkInfo) { FIELDS(talk_content, talk_time); }
CLASS(TalkPoint, Behaviour) { FIELDS(npc_name, height); }
CLASS(TalkTrigger, TalkPoint) { FIELDS(talk_list, talk_time); }
CLASS(SequenceTalkTrigger, TalkPoint) { FIELDS(talk_list); }
