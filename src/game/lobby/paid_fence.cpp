/*
 * Sells the way through a fence for gems. The state trigger shows the price, Triggerable takes the
 * payment, and the outcome either records the unlock and removes the fence or opens the shop. On a
 * later visit WhenCreated finds the name among the unlocked items and hides the fence, so renaming
 * the object would bring a paid one back.
 */
#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/state_item.h"
#include "game/run/music_manager.h"

// A fence that goes for good once it is paid for. It is remembered by its name.
class ItemFence : public RGStateItem {
public:
    Sound audio_clip;

    void WhenCreated() override {
        if (ItemData::data().IsItemUnlock(Name())) object()->SetActive(false);
    }

protected:
    void OnItemTriggerState(int) override { ShowTap(ScriptLocalization::Get("hero/unlock") + " " + InGemColour(item_value), false); }
    // This is the payment itself, not a mere test: each call that returns true has spent
    // item_value gems.
    bool Triggerable(Ref<RGController>) override { return RGSaveManager::Inst()->ConsumeGem(item_value); }
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    static std::string InGemColour(int gems) { return GetStringWithColor(std::to_string(gems), 7); }
};

void ItemFence::OnItemTriggerSuccess(Ref<RGController> controller) {
    ItemData::data().UnlockItem(Name());
    object()->SetActive(false);
    // Shows the cost as a loss: an item_value of 500 appears as "-500".
    ShowTalk(controller->object(), InGemColour(-item_value));
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    RGStateItem::OnItemTriggerSuccess(controller);
}

void ItemFence::OnItemTriggerFail(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerFail(controller);
    HideTap(controller);
    UICanvas::Inst()->ShowUIWindowShop();
}

CLASS(ItemFence, RGStateItem) { FIELDS(audio_clip); }
