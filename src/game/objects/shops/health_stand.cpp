#include "game/objects/shops/health_stand.h"

#include "game/characters/role_attribute_player.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/run/music_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/objects/trade/price.h"
#include "game/objects/trade/ware.h"

static std::string Red(int number) { return "<color=#FF0000FF>" + std::to_string(number) + "</color>"; }

void ItemSellPlaceAttrbute::CreateCommedity() {
    item = Find("item");
    if (isWeapon) finalLevel = level >= 5 ? 6 : std::min(Ware::ChestLevel() + level, 5);
    sell_obj = Ware::Display(isWeapon ? Ware::DrawWeapon(finalLevel, rg_random) : Ware::Draw(object_distribution, rg_random), item);
    if (const Ref<ItemInterface> ware = Ware::AsItem(sell_obj)) item_value = ware->GetItemValue();
}

int ItemSellPlaceAttrbute::GetItemValue() {
    int health = Price::Inflated(int(std::ceil(float(item_value - 5) / 20)));
    if (BattleData::data().HasBuff(emBuff::ExpertShop)) health = int(std::ceil(float(health) * .5f));
    return std::clamp(health, 1, Price::Inflated(3));
}
std::string ItemSellPlaceAttrbute::GetItemName() { return sell_obj ? Ware::NameOf(sell_obj) + " " + Red(GetItemValue()) : ""; }

void ItemSellPlaceAttrbute::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || !sell_obj) return;
    Focus::Take(hero, object(), GetItemName(), label_height, Ware::RarityOf(sell_obj));
    if (!hero->IsLocalPlayer()) return;
    triggerState = 0;
    Ware::ShowInfo(sell_obj);
}
void ItemSellPlaceAttrbute::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

bool ItemSellPlaceAttrbute::Bearable(const RGController& hero) { return GetItemValue() < hero.role_attribute->max_hp; }
bool ItemSellPlaceAttrbute::Triggerable(Ref<RGController> controller) { return Bearable(*controller) && Ware::Suits(sell_obj, controller); }

void ItemSellPlaceAttrbute::OnItemTriggerFail(Ref<RGController> controller) {
    if (!Bearable(*controller)) ShowTalk(controller->object(), ScriptLocalization::Get("item/seller_no_hp"));
    Focus::HideLabels();
    controller->SetItemtf({});
}

void ItemSellPlaceAttrbute::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    // Before the ware is handed over: a book may lower the price.
    const int price = GetItemValue();
    controller->role_attribute->ChangeAttribute(emRoleAttribute::MaxHp, -price);
    if (BattleData* run = NetPlayerController::RecordOf(controller)) run->ChangeAttribute(emRoleAttribute::MaxHp, -price);
    if (!controller->IsLocalPlayer()) return;
    ShowTalk(controller->object(), Red(-price));
    Ware::AsItem(sell_obj)->ItemTrigger(controller);
    Get<BoxCollider>()->SetEnabled(false);
    Focus::HideLabels();
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

CLASS(ItemSellPlaceAttrbute, RGItem) {
    FIELDS(audio_clip, isWeapon, level, object_distribution);
    PATHS("item");
}
