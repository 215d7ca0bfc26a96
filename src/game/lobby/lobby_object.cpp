/*
 * Gives the objects of the hero room their focus and their label. A collider that belongs to an
 * awake hero leads from TriggerEnter to HeroCame and from TriggerExit to HeroLeft, which
 * subclasses replace to add their own steps. ObjectRoleAdapter passes both on to its own hooks and
 * resets the talk at the end.
 */
#include "game/lobby/lobby_object.h"

#include "game/characters/controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"

void LobbyObject::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || !hero->awake) return;  // figures that nobody has chosen use nothing
    // Set before HeroCame, so overrides can count on the focus being theirs.
    hero->SetItemtf(object());
    HeroCame(hero);
}
void LobbyObject::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other); hero && hero->awake) HeroLeft(hero);
}

void LobbyObject::HeroCame(const Ref<RGController>&) { ShowLabel(LabelText()); }
void LobbyObject::HeroLeft(const Ref<RGController>& hero) {
    // Where two things overlap, he may have entered the second before leaving the first; its label
    // and focus must then survive.
    if (hero->CompareItem(object())) CloseFocus(hero);
}

void LobbyObject::CloseFocus(const Ref<RGController>& hero) {
    Focus::HideName();
    // Without a hero just the label goes.
    if (hero) hero->SetItemtf({});
}

std::string LobbyObject::LabelText() { return ScriptLocalization::Get(label_term); }

void LobbyObject::ShowLabel(const std::string& text) { Focus::ShowName(Position() + Vec2{0, label_height}, text, LabelRarity()); }
void LobbyObject::Say(const std::string& term, float height, float seconds) {
    Focus::Say(object(), ScriptLocalization::Get(term), height, seconds);
}

// Subclasses put their step into OnItemTrigger, so the sound comes with every press.
void ObjectRoleAdapter::ItemTrigger(Ref<RGController> controller) {
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    OnItemTrigger(controller);
}
void ObjectRoleAdapter::HeroLeft(const Ref<RGController>& hero) {
    OnExitShow(hero);
    // Reset after OnExitShow, so that an override can still see how far the talk had come.
    state = 0;
}

CLASS(LobbyObject, Behaviour) { FIELDS(label_term, label_height); }
CLASS(ObjectRoleAdapter, LobbyObject) { FIELDS(award_clip, multi_game_can_use); }
