/*
 * Turns a hero's presses at a stone into the factor of the run. Entering makes the stone the
 * hero's item and resets _talkState, ItemTrigger moves that state on, and Give hands
 * customFactorId to StaticCustomFactorManager. The stones share no state directly: each asks that
 * manager through CanUse whether a factor is already in place.
 */
#include "game/characters/controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/objects/focus.h"
#include "game/objects/item_interface.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

// A stone at home that asks at the first press, and gives its factor at the second. All are silent while one has been taken.
class ObjectCustomFactor : public Behaviour, public ItemInterface {
public:
    std::string objectName;  // terms
    std::string factorAddAskKey = "Object_easter_stone_talk_1", factorAddTalkKey = "Object_easter_stone_talk_2";
    std::string customFactorId;
    Sound factorAddAskClip, factorAddTalkClip;
    Vec2 talkOffset;
    int _talkState = 0;  // 1: it has asked

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return !StaticCustomFactorManager::HasFactor(); }
    std::string GetItemName() override { return objectName; }

private:
    void Label(const std::string& term) { UICanvas::GetInstance()->ShowObjectInfo(Position() + talkOffset, ScriptLocalization::Get(term)); }
    void Give(const Ref<RGController>& hero);
};

void ObjectCustomFactor::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || !CanUse()) return;
    hero->SetItemtf(object());
    Label(objectName);
    // Reset on entering, so a hero who walked off after the question is asked again.
    _talkState = 0;
}
void ObjectCustomFactor::TriggerExit(Ref<Collider> other) {
    // Does nothing once a factor is in place; Give has released the hero by then.
    if (const Ref<RGController> hero = Focus::HeroOf(other); hero && CanUse()) Focus::Leave(hero, object());
}

void ObjectCustomFactor::ItemTrigger(Ref<RGController> controller) {
    // Asked again here because a factor may have been set since the hero stepped up.
    if (!CanUse()) return;
    // Tested before the state, so in a shared hero room the stone neither asks nor gives.
    if (GameUtil::MultiGameInHeroRoom()) return Focus::Say(object(), ScriptLocalization::Get("I_single_game"), 2);
    if (_talkState == 1) return Give(controller);
    RGMusicManager::Inst()->PlayEffect(factorAddAskClip);
    Label(factorAddAskKey);
    _talkState = 1;
}

void ObjectCustomFactor::Give(const Ref<RGController>& hero) {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    RGMusicManager::Inst()->PlayEffect(factorAddTalkClip);
    canvas->HideObjectInfo();
    Focus::Say(object(), ScriptLocalization::Get(factorAddTalkKey), 2.5f, 2);
    // Must happen here, because TriggerExit no longer releases the hero after the factor is added.
    hero->SetItemtf({});
    StaticCustomFactorManager::AddCustomFactor(customFactorId);
    // Has to follow AddCustomFactor: the event reaches just the listeners of a factor already in
    // place, such as a rule that gives this hero a weapon.
    StaticCustomFactorManager::EventDispatch("FactorAddTalk", hero->object());
    canvas->UpdateBadassmode();
}

CLASS(ObjectCustomFactor, Behaviour) {
    FIELDS(objectName, factorAddAskKey, factorAddTalkKey, customFactorId, factorAddAskClip, factorAddTalkClip, talkOffset);
}
