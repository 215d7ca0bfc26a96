/*
 * Counts the presses on one item. Each press short of totalState shows the next hint, and the one
 * that reaches it goes through the acceptance check to the success handler.
 */
#include "game/objects/state_item.h"

#include "game/characters/controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/objects/focus.h"

void RGStateItem::ItemTrigger(Ref<RGController> controller) {
    // With totalState 3, presses 1 and 2 show talkStates[0] and talkStates[1], and press 3 acts.
    // The count rises before the local check, so other players' presses count too.
    ++triggerState;
    if (triggerState < totalState) {
        if (!controller->IsLocalPlayer()) return;
        if (triggerState <= int(talkStates.size())) ShowTap(talkStates[triggerState - 1], true);
        OnItemTriggerState(triggerState);
        return;
    }
    if (!AcceptOrRefuse(controller)) return;
    Focus::Press(object(), controller, [&] {
        Focus::HideName();
        OnItemTriggerSuccess(controller);
    });
    controller->SetItemtf({});
}

void RGStateItem::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    ShowTalk(controller->object(), ScriptLocalization::Get(talkSuccess));
}
void RGStateItem::OnItemTriggerFail(Ref<RGController> controller) {
    RGItem::OnItemTriggerFail(controller);
    ShowTalk(controller->object(), ScriptLocalization::Get(talkFail));
}

CLASS(RGStateItem, RGItem) { FIELDS(talkStates, talkFail, talkSuccess, totalState); }
