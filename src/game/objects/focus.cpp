#include "game/objects/focus.h"

#include "game/characters/controller.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"

Ref<RGController> Focus::HeroOf(const Ref<Collider>& other) {
    return other->Tag() == "Body_P" ? other->GetInParents<RGController>() : Ref<RGController>();
}

void Focus::Take(const Ref<RGController>& hero, const Ref<Object>& thing, const std::string& name, float height) {
    if (!hero->awake) return;  // a figure of the hero room
    hero->SetItemtf(thing);
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (canvas && hero->IsLocalPlayer()) canvas->ShowObjectInfo(thing->Position() + Vec2{0, height}, name);
}

void Focus::Leave(const Ref<RGController>& hero, const Ref<Object>& thing) {
    if (!hero->CompareItem(thing)) return;
    hero->SetItemtf({});
    if (hero->IsLocalPlayer()) HideName();
}

void Focus::HideName() {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->HideObjectInfo();
}

void Focus::HideLabels() {
    HideName();
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->HideItemInfo();
}

void Focus::AskHost(const Ref<Object>& thing) {
    RGGameInfo::Inst()->SendItemTriggerMessage(RGGetPath::GetNetId(thing), NetControllerManager::Inst()->localNetId, "");
}
