/*
 * Leads a use from the first touch to its effect. TriggerEnter makes the thing the hero's item,
 * ItemTrigger checks the press and hands it to Focus::Press, and the effect comes through
 * OnItemTriggerSuccess, either directly or by way of SyncItemTrigger once the host has agreed.
 * Derived things put their own rules into Triggerable and their effects into OnItemTriggerSuccess.
 */
#include "game/objects/item.h"

#include "game/characters/controller.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/objects/trade/price.h"

void RGItem::WhenStarted() {
    // Overwrites the base price, so a second start would adjust it twice.
    item_value = Price::Here(item_value, Price::of_items);
    SetUpRGRandom();
}

void RGItem::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    if (hero->IsLocalPlayer()) triggerState = 0;
    if (Focus::IsFigure(hero)) return;
    hero->SetItemtf(object());
    if (hero->IsLocalPlayer()) Focus::ShowName(LabelPlace(), LabelText(), GetItemLevel());
}
void RGItem::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
}

bool RGItem::AcceptOrRefuse(const Ref<RGController>& controller) {
    // Another player's hero passes unasked, because Triggerable is meant for the device where he
    // is played.
    if (!controller->IsLocalPlayer() || Triggerable(controller)) return true;
    OnItemTriggerFail(controller);
    return false;
}

void RGItem::ItemTrigger(Ref<RGController> controller) {
    if (!AcceptOrRefuse(controller)) return;
    // Cleared before the answer is known, so the item has to be taken anew before it can be
    // pressed again.
    controller->SetItemtf({});
    Focus::Press(object(), controller, [&] {
        Focus::HideName();
        OnItemTriggerSuccess(controller);
    });
}

void RGItem::SyncItemTrigger(Ref<RGController> controller, std::string) {
    const Ref<RGController> own = Focus::OwnHero();
    if (RGController::IsLocalPlayer(controller))
        Focus::HideName();
    else if (own && own->CompareItem(object())) {
        // Somebody else was faster.
        Focus::HideName();
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->HideItemInfo();
        own->SetItemtf({});
    }
    OnItemTriggerSuccess(controller);
}

void RGItem::OnItemTriggerSuccess(Ref<RGController> controller) {
    // For other players' heroes the base does nothing; an override that calls it still has to
    // handle them.
    if (!controller || controller != Focus::OwnHero()) return;
    Focus::HideName();
    controller->SetItemtf({});
}

std::string RGItem::GetItemName() { return ScriptLocalization::Get(item_name, item_name); }

// Not a mere question: without repeat the first call returns true and uses up the chance, and
// later calls return false.
bool RGItem::CanUse() { return repeat || std::exchange(can_use, false); }

void RGItem::ShowTap(const std::string& tapMsg, bool translate) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance())
        canvas->ShowObjectInfo(Position() + Vec2{0, label_height}, translate ? ScriptLocalization::Get(tapMsg) : tapMsg);
}
void RGItem::ShowTalk(const Ref<Object>& talker, const std::string& talk) { Focus::Say(talker, talk); }
void RGItem::HideTap(const Ref<RGController>& controller) {
    if (!RGController::IsLocalPlayer(controller)) return;
    Focus::HideName();
    controller->SetItemtf({});
}

const std::array<const char*, 8> RGItem::colorFormat = NameUtil::colour_of_level;
// Levels run from 0 to 7; at() throws for others.
std::string RGItem::GetStringWithColor(const std::string& row, int level) { return Format(colorFormat.at(level), {row}); }

CLASS(RGItem, SerializedRandomBahaviour) { FIELDS(item_name, item_value, repeat, can_use, label_height); }
