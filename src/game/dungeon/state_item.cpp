/*
 * An item that must be triggered several times before it acts. Until triggerState reaches
 * totalState, the local player gets a line of talk and a hook runs; from then on Triggerable
 * decides between the fail and success handlers. In a single game or a hero room success follows
 * at once, while elsewhere the local player's device sends a trigger message instead.
 */
#include "game/dungeon/state_item.h"

#include "game/characters/controller.h"
#include "game/foundation/game_util.h"
#include "game/foundation/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"

void RGStateItem::ItemTrigger(Ref<RGController> controller) {
    // Counts triggers by any player. With a totalState of 3 the third one is tested; after a
    // failure the count stays, so the next is tested again.
    ++triggerState;
    if (triggerState < totalState) {
        if (!controller->IsLocalPlayer()) return;
        if (triggerState <= int(talkStates.size())) ShowTap(talkStates[triggerState - 1], true);
        OnItemTriggerState(triggerState);
        return;
    }
    if (!Triggerable(controller)) {
        OnItemTriggerFail(controller);
        return;
    }
    if (GameUtil::IsSingleGameOrHeroRoomMultiGame()) {
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->HideObjectInfo();
        OnItemTriggerSuccess(controller);
    } else if (controller->IsLocalPlayer())
        RGGameInfo::Inst()->SendItemTriggerMessage(RGGetPath::GetNetId(object()), NetControllerManager::Inst()->localNetId, "");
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
