/*
 * Sells a single ware for health instead of coins. The seed of the room makes the ware and notes
 * its value, from which the price in health is worked out anew each time it is asked for. A
 * purchase first checks that the hero can bear the price and will take the ware, then takes the
 * health, hands the ware over and closes the stand for good.
 */
#include "game/objects/shops/health_stand.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/focus.h"
#include "game/objects/trade/health_price.h"
#include "game/objects/trade/price.h"
#include "game/objects/trade/ware.h"
#include "game/run/music_manager.h"

void ItemSellPlaceAttrbute::CreateCommedity() {
    item = Find("item");
    // A place of level 2 and a stand of level 1 give 3. The sum stops at 5, so 6 comes only from a
    // stand whose own level is 5 or more.
    if (isWeapon) finalLevel = level >= 5 ? 6 : std::min(Ware::ChestLevel() + level, 5);
    sell_obj = Ware::Display(isWeapon ? Ware::DrawWeapon(finalLevel, rg_random) : Ware::Draw(object_distribution, rg_random), item);
    if (const Ref<ItemInterface> ware = Ware::AsItem(sell_obj)) item_value = ware->GetItemValue();
}

int ItemSellPlaceAttrbute::GetItemValue() {
    // A ware worth 50 gives 45 / 20 = 2.25, rounded up to 3 before inflation. The buff halves and
    // rounds up again, so 3 becomes 2. The clamp lifts cheap wares to 1, and its upper end isn't
    // halved.
    int health = Price::Inflated(int(std::ceil(float(item_value - 5) / 20)));
    if (BattleData::data().HasBuff(emBuff::ExpertShop)) health = int(std::ceil(float(health) * .5f));
    return std::clamp(health, 1, Price::Inflated(3));
}
std::string ItemSellPlaceAttrbute::GetItemName() {
    return sell_obj ? Ware::NameOf(sell_obj) + " " + HealthPrice::InRed(GetItemValue()) : "";
}

void ItemSellPlaceAttrbute::TriggerEnter(Ref<Collider> other) {
    if (!sell_obj) return;
    RGItem::TriggerEnter(other);
    if (RGController::IsLocalPlayer(Focus::HeroOf(other))) Ware::ShowInfo(sell_obj);
}
int ItemSellPlaceAttrbute::GetItemLevel() { return sell_obj ? Ware::RarityOf(sell_obj) : 0; }
void ItemSellPlaceAttrbute::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

bool ItemSellPlaceAttrbute::Triggerable(Ref<RGController> controller) {
    return HealthPrice::Bearable(GetItemValue(), *controller) && Ware::AcceptOrRefuse(sell_obj, controller);
}

void ItemSellPlaceAttrbute::OnItemTriggerFail(Ref<RGController> controller) {
    // The failure doesn't say which check caused it, so the price is tested again. Only a lack of
    // health is spoken of here.
    if (!HealthPrice::Bearable(GetItemValue(), *controller)) ShowTalk(controller->object(), ScriptLocalization::Get("item/seller_no_hp"));
    Focus::HideLabels();
    controller->SetItemtf({});
}

void ItemSellPlaceAttrbute::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    // Before the ware is handed over: a book may lower the price.
    const int price = GetItemValue();
    HealthPrice::Take(price, *controller);
    Ware::Give(sell_obj, controller);
    Get<BoxCollider>()->SetEnabled(false);
    if (!controller->IsLocalPlayer()) return;
    ShowTalk(controller->object(), HealthPrice::InRed(-price));
    Focus::HideLabels();
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

CLASS(ItemSellPlaceAttrbute, RGItem) {
    FIELDS(audio_clip, isWeapon, level, object_distribution);
    PATHS("item");
}
