/*
 * Keeps two things in step: the one item that a hero's button means, held by the hero, and the
 * label on this device's canvas. Take and Leave change the item for whichever hero they are given,
 * but the label just for the local one, so that other players' heroes don't disturb it. Press then
 * either runs the use here or sends a request to the host.
 */
#include "game/objects/focus.h"

#include "game/characters/controller.h"
#include "game/data/saves/data_util.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"

Ref<RGController> Focus::HeroOf(const Ref<Collider>& other) {
    return other->Tag() == "Body_P" ? other->GetInParents<RGController>() : Ref<RGController>();
}

bool Focus::IsFigure(const Ref<RGController>& hero) { return !hero->awake && DataUtil::IsHeroRoom(); }

void Focus::Take(const Ref<RGController>& hero, const Ref<Object>& thing, const std::string& name, float height, int rarity) {
    if (IsFigure(hero)) return;
    hero->SetItemtf(thing);
    if (hero->IsLocalPlayer()) ShowName(thing->Position() + Vec2{0, height}, name, rarity);
}

void Focus::Leave(const Ref<RGController>& hero, const Ref<Object>& thing) {
    // If he has meanwhile walked on to another thing, item and label belong to that one and must
    // stay.
    if (!hero->CompareItem(thing)) return;
    hero->SetItemtf({});
    if (hero->IsLocalPlayer()) HideName();
}

void Focus::LeaveWithPanel(const Ref<RGController>& hero, const Ref<Object>& thing) {
    // Has to come before Leave, which clears the item that this comparison needs.
    if (hero->CompareItem(thing) && hero->IsLocalPlayer()) HideLabels();
    Leave(hero, thing);
}

void Focus::Release(const Ref<Object>& thing) {
    if (const Ref<RGController> own = OwnHero()) LeaveWithPanel(own, thing);
}

Routine Focus::RestUntilLeft(Ref<Collider> reach) {
    reach->SetEnabled(false);
    // Ends at once if this device has no hero, so the area can't stay deaf for want of one.
    co_await While{[reach] { return OwnHero() && reach->Touches(OwnHero()->Get<Collider>()); }};
    reach->SetEnabled(true);
}

Ref<RGController> Focus::OwnHero() {
    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    return scene ? scene->controller : Ref<RGController>();
}

void Focus::Say(const Ref<Object>& speaker, const std::string& text, float height, float seconds) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextTalk(speaker, text, height, seconds);
}

void Focus::ShowName(Vec2 at, const std::string& name, int rarity) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowObjectInfo(at, name, rarity);
}

void Focus::HideName() {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->HideObjectInfo();
}

void Focus::HideLabels() {
    HideName();
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->HideItemInfo();
}

void Focus::Press(const Ref<Object>& thing, const Ref<RGController>& hero, const std::function<void()>& here,
                  void (*ask)(const Ref<Object>&)) {
    // In a networked level a press by another player's hero does nothing here; his own device
    // asks.
    if (GameUtil::IsSingleGameOrHeroRoomMultiGame())
        here();
    else if (hero->IsLocalPlayer()) {
        HideLabels();  // of two who press at one thing, the second is told nothing
        ask(thing);
    }
}

void Focus::AskHost(const Ref<Object>& thing) {
    RGGameInfo::Inst()->SendItemTriggerMessage(RGGetPath::GetNetId(thing), NetControllerManager::Inst()->localNetId, "");
}
