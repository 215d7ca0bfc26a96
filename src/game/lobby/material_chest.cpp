/*
 * Lets a hero look into the store of gathered materials, or use the chest to get rid of a ticket.
 * Without a ticket in hand a press opens the window at once; with one, the first press only warns
 * and counts up triggerState, and the next destroys the ticket. The chest closes when the hero
 * walks away.
 */
#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/lobby/machines/tickets.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"
#include "game/workshop/chest_window.h"
#include "game/workshop/open_window.h"

// Shows what the player has gathered, and takes back a ticket that the hero holds.
class ItemMaterialChest : public RGItem {
public:
    Sound audio_clip;

    static bool HoldingTicket(const Ref<RGController>& controller) { return controller->hand->GetWeaponKey().starts_with("weapon_token"); }
    void TriggerExit(Ref<Collider> other) override {
        RGItem::TriggerExit(other);
        if (Focus::HeroOf(other)) Get<Animator>()->SetBool("OPEN", false);
    }

protected:
    bool Triggerable(Ref<RGController> controller) override { return !HoldingTicket(controller) || triggerState > 0; }
    void OnItemTriggerFail(Ref<RGController>) override {
        if (triggerState++ == 0) ShowTap("object/chest_talk_store", true);
    }
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

void ItemMaterialChest::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    // Asked anew at this press: if the ticket was put away after the warning, nothing is destroyed
    // and the window opens.
    if (HoldingTicket(controller)) return Destroy(controller->hand->DropWeapon()->object());
    Get<Animator>()->SetBool("OPEN", true);
    OpenWindow<UIMaterialChest>("window_chest")->ShowWindow();
}

CLASS(ItemMaterialChest, RGItem) { FIELDS(audio_clip); }
