/*
 * Shows one piece of furniture at a fixed place, and passes the hero's coming, going and pressing
 * on to it. WhenStarted enters the slot in a static table under its kind, through which the unlock
 * window has it redrawn. FlushRoomDecorate puts the piece into the container according to the skin
 * index in the inventory, so whoever changes the look or unlocks the piece writes there first and
 * calls it afterwards.
 */
#include "game/lobby/furniture/decoration_slot.h"

#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/lobby/furniture/decoration_windows.h"
#include "game/objects/focus.h"
#include "game/workshop/open_window.h"

const std::vector<std::string>& ItemRoomDecorateSlot::Skins(emRoomDecorateItem item) {
    return RGGameConst::ROOM_DECORATE_ITEM_DIC.at(item);
}

std::string ItemRoomDecorateSlot::TitleTerm(const std::string& skin) {
    // Cuts 14 characters, whatever they are; a shorter name would make substr throw.
    return "object/" + skin.substr(std::string_view("room_decorate_").size());
}

void ItemRoomDecorateSlot::FlushSomeRoomDecorate(emRoomDecorateItem item) {
    // For a kind without a slot, operator[] enters an empty reference, and nothing else happens.
    if (const Ref<ItemRoomDecorateSlot> slot = FlushCallbackDic[item]) slot->FlushRoomDecorate();
}

bool ItemRoomDecorateSlot::Unlocked() const { return ItemData::data().IsRoomDecorateItemUnlock(decorate_item); }

Ref<RGItem> ItemRoomDecorateSlot::decorate() const {
    return decorate_container && decorate_container->ChildCount() ? decorate_container->Child(0)->Get<RGItem>() : Ref<RGItem>();
}

void ItemRoomDecorateSlot::WhenStarted() {
    RGItem::WhenStarted();
    empty_sprite = Find("empty");
    decorate_container = Find("container");
    FlushCallbackDic[decorate_item] = this;
    if (old_room_decorate) return;
    empty_sprite->SetActive(!Unlocked());
    if (Unlocked()) FlushRoomDecorate();
}

void ItemRoomDecorateSlot::FlushRoomDecorate() {
    const std::vector<std::string>& skins = Skins(decorate_item);
    // A saved index out of range falls back to the nearest: with three skins, 5 gives the third
    // and -1 the first.
    const std::string& skin = skins[std::size_t(Clamp(ItemData::data().GetRoomDecorateSkinIdx(decorate_item), 0, int(skins.size()) - 1))];
    // The child's name tells which skin stands there, so a repeated call builds nothing. The old
    // piece goes at once, because decorate() takes child 0 for the current one.
    if (!decorate_container->Find(skin)) {
        if (decorate_container->ChildCount()) DestroyNow(decorate_container->Child(0));
        Clone(ResourcesUtil::Load(skin), decorate_container->Position(), {}, decorate_container)->name = skin;
    }
    empty_sprite->SetActive(!Unlocked());
}

void ItemRoomDecorateSlot::ChangeSkin(const std::string& skin_name) {
    const std::vector<std::string>& skins = Skins(decorate_item);
    const auto found = std::find(skins.begin(), skins.end(), skin_name);
    // An unknown name leaves both the saved index and the piece as they were.
    if (found == skins.end()) return LogError("room decorate out of range");
    ItemData::data().SetRoomDecorateSkinIdx(decorate_item, int(found - skins.begin()), true);
    FlushRoomDecorate();
}

void ItemRoomDecorateSlot::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || !hero->awake) return;
    // While it is locked or has no piece, the slot itself answers the hero, with a hint.
    if (!Unlocked() || !decorate())
        return Focus::Take(hero, object(), ScriptLocalization::Get("build_unlock", "需要X-X解锁（解锁方式）"), 2.5f);
    hero->SetItemtf(object());
    decorate()->TriggerEnter(other);
}
void ItemRoomDecorateSlot::TriggerExit(Ref<Collider> other) {
    RGItem::TriggerExit(other);
    if (const Ref<RGItem> piece = decorate()) piece->TriggerExit(other);
}

void ItemRoomDecorateSlot::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (!controller->IsLocalPlayer()) return;
    if (!Unlocked())
        OpenWindow<UIRoomDecorateUnlock>("window_room_decoration_unlock")
            ->ShowWindow(decorate_item, ScriptLocalization::Get(TitleTerm(Skins(decorate_item)[0])));
    else if (const Ref<RGItem> piece = decorate())
        piece->ItemTrigger(controller);
}

CLASS(ItemRoomDecorate, RGItem) {}
CLASS(ItemRoomDecorateSlot, RGItem) {
    FIELDS(decorate_item, old_room_decorate);
    PATHS("empty", "container");
}
