// Fixed places for furniture: each is empty until its piece has been unlocked, by the room's level or by a blueprint.
#pragma once

#include "game/foundation/lists/item_kinds.h"
#include "game/objects/item.h"

// A piece that only stands there.
class ItemRoomDecorate : public RGItem {};

// Its area is the piece's, too: it passes on whoever comes and goes.
class ItemRoomDecorateSlot : public RGItem {
public:
    emRoomDecorateItem decorate_item{};
    bool old_room_decorate = false;  // the scene has put the piece there
    Ref<Object> decorate_container, empty_sprite;

    static const std::vector<std::string>& Skins(emRoomDecorateItem item);  // the templates that it may look like
    static std::string TitleTerm(const std::string& skin);                  // "object/safe" for "room_decorate_safe"
    static void FlushSomeRoomDecorate(emRoomDecorateItem item);             // its slot, if that is loaded

    Ref<RGItem> decorate() const;
    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void FlushRoomDecorate();
    void ChangeSkin(const std::string& skin_name);

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    bool Unlocked() const;
    static inline std::map<emRoomDecorateItem, Ref<ItemRoomDecorateSlot>> FlushCallbackDic;
};
