/*
 * Fades in a text over a fallen hero and picks its words anew as the revival goes on. The object
 * destroys itself without a bar, so bar must be set before the first frame.
 */
#include "game/multiplayer/fallen_note.h"

#include "game/characters/controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/teammate_hp.h"

CLASS(FallenNote, Behaviour) { PATHS("words"); }

void FallenNote::WhenStarted() {
    group = object()->GetOrAdd<CanvasGroup>();
    group->alpha = 0;
}

void FallenNote::EveryFrame() {
    const Ref<RGController> hero = bar ? bar->GetInParents<RGController>() : Ref<RGController>();
    if (!hero || !hero->dead || NetControllerManager::Inst()->AllFallen()) return Destroy(object());
    if (hero->IsCallPending("ForceReborn")) return;  // he needs nobody
    // Two units a second of real time: from 0 to full in half a second.
    group->alpha = std::min(1.f, group->alpha + 2 * Time::RealDelta());
    Find("words")->Get<Text>()->SetText(ScriptLocalization::Get(bar->reborning ? "multi/friend_helps" : "multi/wait_for_friend"));
}
