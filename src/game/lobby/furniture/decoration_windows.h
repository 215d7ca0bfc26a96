// The windows of a furniture slot.
#pragma once

#include "game/foundation/lists/item_kinds.h"
#include "game/windows/window.h"

class ItemBluePrint;
class ItemRoomDecorateSlot;

// Builds the piece of an empty slot, from its blueprint and materials.
class UIRoomDecorateUnlock : public RGUIWindow {
public:
    Ref<Object> trMaterialList;
    emRoomDecorateItem decorateItem{};
    Ref<ItemBluePrint> selectedBlueprint;  // none for pieces that only the room's level brings

    void ShowWindow(emRoomDecorateItem item, const std::string& title_name);
    void HideWindow() { CloseQuietly(); }
    void FlushMaterials(Ref<ItemBluePrint> blueprint);
    void OnClick_Unlock();
};

// Offers the other looks that the player owns for a slot's piece.
class UISelectRoomDecorate : public RGUIWindow {
public:
    Ref<Object> roomDecorateList, roomDecorateProto, trEmpty;
    Ref<ItemRoomDecorateSlot> slot;

    void WhenCreated() override;
    void ShowWindow(Ref<ItemRoomDecorateSlot> value);
    void HideWindow() { CloseQuietly(); }
    void FlushRoomDecorates();
    void CreateRoomDecorateItem(const std::string& decorate_name);
    void OnClick_RoomDecorate();
};

// A list of furniture that has nothing to list, and so never opens.
class UIRoomDecorate : public RGUIWindow {
public:
    Ref<ItemRoomDecorateSlot> slot;

    void ShowWindow(Ref<ItemRoomDecorateSlot> value);
    void FlushRoomDecorate() { Find("empty")->SetActive(true); }
};
