/*
 * Runs the windows in which furniture is unlocked and given another look. The unlock window finds
 * the piece's blueprint, shows its cost and, on a press, pays, records the unlocking and has the
 * slot redraw itself. The selection window clones a row for each owned look that can be chosen;
 * the row's name is the skin's template name, which a press hands to the slot's ChangeSkin. Both
 * presses count only while the window is awake, and close it when they succeed.
 */
#include "game/lobby/furniture/decoration_windows.h"

#include "game/data/saves/item_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/furniture/decoration_slot.h"
#include "game/objects/item_pickable.h"
#include "game/run/music_manager.h"
#include "game/windows/colours.h"
#include "game/windows/cost_rows.h"

// --- Building ---

void UIRoomDecorateUnlock::ShowWindow(emRoomDecorateItem item, const std::string& title_name) {
    decorateItem = item;
    trMaterialList = Find("detail_panel/panel/materials");
    // The plan is named after the first skin: room_decorate_safe would lead to
    // blueprint_room_decorate_safe. If there is none, the cost list is empty and a press on the
    // button is refused.
    selectedBlueprint = ResourcesUtil::Load<ItemBluePrint>("blueprint_" + ItemRoomDecorateSlot::Skins(item)[0]);
    FlushMaterials(selectedBlueprint);
    if (selectedBlueprint) Find("img/Image")->Get<Image>()->sprite = selectedBlueprint->object()->Child(1)->Get<SpriteRenderer>()->sprite;
    Find("title/text_name")->Get<Text>()->SetText(title_name);
    Open();
}

void UIRoomDecorateUnlock::FlushMaterials(Ref<ItemBluePrint> blueprint) {
    const std::vector<CostItem> costs = blueprint ? CostItem::OfResearch(blueprint) : std::vector<CostItem>();
    ColorManager::ShowGold(Find("btn_unlock"), CostRows::Show(trMaterialList, costs));
}

void UIRoomDecorateUnlock::OnClick_Unlock() {
    if (!awake) return;
    ItemData& items = ItemData::data();
    const Ref<ItemBluePrint> plan = selectedBlueprint;
    // A plan marked noBlueprint counts as known; others need the status Got. Without a plan this
    // is false, and the next test ends before it reads the material.
    const bool known = plan && (plan->noBlueprint || items.GetBluePrintStatus(plan->Name()) == emBluePrintStatus::Got);
    if (!known || !items.HasEnough(plan->researchMaterial()))
        return UICanvas::Inst()->ShowTempMessage("object/no_enough_material", 2, true);
    // All checks are done by now, so a refused press costs nothing. The unlocking is recorded
    // before the slot is flushed, because FlushRoomDecorate reads it.
    items.ConsumeMaterial(plan->researchMaterial(), true);
    items.ResearchBlueprint(plan->Name());
    items.UnlockRoomDecorateItem(decorateItem, 0, true);
    ItemRoomDecorateSlot::FlushSomeRoomDecorate(decorateItem);
    RGMusicManager::Inst()->PlayEffect(Sound::Named("unlocked"));
    Close();
}

// --- Other looks ---

void UISelectRoomDecorate::WhenCreated() {
    RGUIWindow::WhenCreated();
    roomDecorateList = Find("room_decorate_list/view/content");
    trEmpty = Find("empty");
    roomDecorateList->GetOrAdd<ToggleGroup>()->may_be_off = true;
    // The first child is the pattern for the rows. It stays hidden, so each copy has to be
    // switched on.
    roomDecorateProto = roomDecorateList->Child(0);
    roomDecorateProto->SetActive(false);
}

void UISelectRoomDecorate::ShowWindow(Ref<ItemRoomDecorateSlot> value) {
    slot = value;
    FlushRoomDecorates();
    Open();
}

void UISelectRoomDecorate::FlushRoomDecorates() {
    const std::set<int>* owned = ItemData::data().GetUnlockRoomDecorate(slot->decorate_item);
    const bool any = owned && !owned->empty();
    trEmpty->SetActive(!any);
    roomDecorateList->SetActive(any);
    if (!any) return;
    const std::vector<std::string>& skins = ItemRoomDecorateSlot::Skins(slot->decorate_item);
    const int chosen = ItemData::data().GetRoomDecorateSkinIdx(slot->decorate_item);
    // The look in use is left out, and so are indices outside the table: with three skins, 0 in
    // use and 0, 2 and 7 owned, only skin 2 gets a row.
    for (const int skin : *owned)
        if (skin != chosen && skin >= 0 && skin < int(skins.size())) CreateRoomDecorateItem(skins[std::size_t(skin)]);
}

void UISelectRoomDecorate::CreateRoomDecorateItem(const std::string& decorate_name) {
    const Template skin = ResourcesUtil::Load(decorate_name);
    if (!skin) return;
    const Ref<Object> row = Clone(roomDecorateProto, roomDecorateList), picture = skin->Find("decorate_img");
    row->name = decorate_name;
    row->Get<Toggle>()->group = roomDecorateList->Get<ToggleGroup>();
    row->Find("img")->Get<Image>()->sprite = (picture ? picture : skin)->GetInChildren<SpriteRenderer>(true)->sprite;
    row->Find("title")->Get<Text>()->SetText("测试家具");
    row->SetActive(true);
}

void UISelectRoomDecorate::OnClick_RoomDecorate() {
    // The group may be off, so there may be no choice; the window then stays open.
    const Ref<Toggle> chosen = roomDecorateList->Get<ToggleGroup>()->Active();
    if (!awake || !chosen) return;
    slot->ChangeSkin(chosen->Name());
    Close();
}

void UIRoomDecorate::ShowWindow(Ref<ItemRoomDecorateSlot> value) {
    slot = value;
    FlushRoomDecorate();
}

CLASS(UIRoomDecorateUnlock, RGUIWindow) {
    METHODS(OnClick_Unlock);
    PATHS("detail_panel/panel/materials", "title/text_name", "img/Image");
}
CLASS(UISelectRoomDecorate, RGUIWindow) {
    METHODS(OnClick_RoomDecorate);
    PATHS("room_decorate_list/view/content", "empty");
}
CLASS(UIRoomDecorate, RGUIWindow) { PATHS("empty"); }
