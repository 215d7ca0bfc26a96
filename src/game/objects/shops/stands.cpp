/*
 * Runs a shop for coins, where a group of stands draws from one random stream and tries not to
 * show the same ware twice. A ware is either put on show at once or ordered, which makes it now
 * and hides it until the keeper comes. After a sale the stand raises its event, and where the
 * keeper reloads, the group sends him with the next order. The last draw of each stand is what the
 * others compare theirs with.
 */
#include "game/objects/shops/stands.h"

#include "game/characters/controller.h"
#include "game/objects/buff_book.h"
#include "game/objects/focus.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/price.h"

void ItemSellPlace::WhenCreated() {
    group = GetInParents<ItemSellPlaceGroup>();
    commodityRoot = Find("item_root");
}

// A ware that was given away or moved no longer hangs below the root, so the reference alone
// doesn't prove that it is for sale.
bool ItemSellPlace::Stocked() const { return Ware::AsItem(commodity) && !commodity->Destroyed() && commodity->Parent() == commodityRoot; }

int ItemSellPlace::GetItemValue() {
    const Ref<ItemInterface> ware = Ware::AsItem(commodity);
    if (!ware) return item_value;
    // The factor comes last and the fraction is dropped: 25 after inflation at a factor of .5
    // costs 12.
    return int(priceFactor * float(Price::Inflated(Price::Here(ware->GetItemValue(), Price::of_stands))));
}
int ItemSellPlace::GetItemLevel() { return Ware::RarityOf(commodity); }
std::string ItemSellPlace::GetItemName() {
    return Ware::AsItem(commodity) ? Ware::NameOf(commodity) + " " + Coins::Golden(GetItemValue()) : "";
}

Ref<Object> ItemSellPlace::MakeNext(const RandomObjectData& data, RGRandom& stream) {
    constexpr int most_draws = 20;
    int draws = 0;
    // The draw is stored before the comparison because IsRepeated reads it from the stand. After
    // 20 draws the last one stays even if it is a repeat, so a short list can't hang the game.
    // Without a group the first draw counts.
    do ranResult = RandomObjectFactory::GetObject(data, stream);
    while (++draws < most_draws && group && group->IsRepeated(this));
    return Ware::Display(ranResult->gameObject, commodityRoot);
}
void ItemSellPlace::Order(const RandomObjectData& data, RGRandom& stream) {
    // An order that was never brought gives way to the new one.
    if (ordered) Destroy(*ordered);
    ordered = Ware::Prepare(MakeNext(data, stream));
}
void ItemSellPlace::PutOrdered() {
    if (ordered) Put(*ordered);
}
// The ware comes by value, since PutOrdered passes what lies in ordered, and that is reset below.
// It already hangs below the root, so the loop has to spare it.
void ItemSellPlace::Put(Ref<Object> ware) {
    for (int i = 0; i < commodityRoot->ChildCount(); ++i)
        if (!(commodityRoot->Child(i) == ware)) Destroy(commodityRoot->Child(i));
    commodity = ware;
    ordered.reset();
    if (ware) ware->SetActive(true);
    // Whoever has waited for it counts as walking up.
    const Ref<Collider> reach = Get<Collider>();
    reach->SetEnabled(false);
    reach->SetEnabled(true);
}

std::string ItemSellPlace::GetCommodityName(bool commodityNeeded) const {
    // With commodityNeeded, a stand that has neither a ware nor an order gives no name, so its old
    // draw blocks nobody.
    return commodityNeeded && !commodity && !ordered ? "" : GetCommodityNameInResult();
}
std::string ItemSellPlace::GetCommodityNameInResult() const {
    if (!ranResult || !ranResult->gameObject) return "";
    const Ref<ItemBuffBook> book = ranResult->gameObject->Get<ItemBuffBook>();
    // Balls are told apart by their buff, so two with different buffs don't count as repeats.
    return book && ranResult->objectType == emRandomObject::BuffBall ? "ball_buff_" + NameOf(book->buff) : ranResult->gameObject->name;
}

void ItemSellPlace::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!RGController::IsLocalPlayer(hero) || !Stocked()) return;
    triggerState = 0;
    Focus::Take(hero, object(), GetItemName(), label_height, GetItemLevel());
    Ware::ShowInfo(commodity);
}
void ItemSellPlace::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

bool ItemSellPlace::Triggerable(Ref<RGController> controller) {
    // The coins are set aside last, so a refusal in an earlier check leaves them alone.
    return Stocked() && Coins::Cover(GetItemValue()) && Ware::AcceptOrRefuse(commodity, controller) &&
           Coins::SetAside(object(), GetItemValue());
}
void ItemSellPlace::OnItemTriggerFail(Ref<RGController> controller) {
    if (Stocked() && !Coins::Cover(GetItemValue())) Coins::Refuse(controller);
}
void ItemSellPlace::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (!Stocked()) PutOrdered();  // the keeper is on his way here, and has arrived where the host is
    if (!Stocked()) return;
    Coins::Pay(controller, GetItemValue(), 3.7f);  // above the "+50" of a potion
    if (controller->IsLocalPlayer()) Focus::HideLabels();
    Ware::Give(commodity, controller);
    // Comes after the handover, because a listener may order the next ware for this stand.
    OnItemSell(this);
}

// Starting below zero keeps a full round from using up the refills: with 4 stands it starts at -4,
// the round brings it to 0, and all of maxRefreshTime is left.
void ItemSellPlaceSeller::ResetChangeCount(bool addPlaceCount) { refreshTime = addPlaceCount && group ? -group->sellPlacesCount() : 0; }
void ItemSellPlaceSeller::ChangeCommodity(Ref<ItemSellPlace> stand) {
    if (refreshTime >= maxRefreshTime) return;
    ++refreshTime;
    stand->Order(stand->ranData, group->rg_random);
    Keeper::ChangeCommodity(stand);
}

void ItemSellPlaceGroup::WhenCreated() {
    sellPlaces = object()->GetAllInChildren<ItemSellPlace>();
    sellman = GetInChildren<ItemSellPlaceSeller>();
    if (sellman) sellman->group = this;
    for (const Ref<ItemSellPlace>& stand : sellPlaces) {
        stand->group = this;
        if (sellman && sellman->reloadAfterSell) stand->OnItemSell.Add(this, &ItemSellPlaceGroup::RefreshWithSellman);
    }
}

bool ItemSellPlaceGroup::IsRepeated(const Ref<ItemSellPlace>& stand) const {
    const std::string name = stand->GetCommodityName(false);
    // The stand is asked for its bare draw, as its ware isn't made yet; the others count only with
    // a ware or an order.
    return !name.empty() && std::any_of(sellPlaces.begin(), sellPlaces.end(), [&](const Ref<ItemSellPlace>& other) {
        return other != stand && other->GetCommodityName(true) == name;
    });
}

void ItemSellPlaceGroup::Fill(const RandomObjectData* instead_of_own) {
    // All old draws are cleared first, or wares about to be replaced would count as repeats. Each
    // stand is then compared only with those filled before it.
    for (const Ref<ItemSellPlace>& stand : sellPlaces) stand->ClearResult();
    for (const Ref<ItemSellPlace>& stand : sellPlaces)
        stand->RefreshCommodity(instead_of_own ? *instead_of_own : stand->ranData, rg_random);
}

void ItemSellPlaceGroup::RefreshAllWithSellman() {
    if (!sellman) return;
    // Has to come before the round, or a keeper who had reached his limit would refill nothing.
    sellman->ResetChangeCount(true);
    for (const Ref<ItemSellPlace>& stand : sellPlaces) sellman->ChangeCommodity(stand);
}
void ItemSellPlaceGroup::RefreshWithSellman(Ref<ItemSellPlace> stand) {
    if (sellman) sellman->ChangeCommodity(stand);
}

CLASS(ItemSellPlace, RGItem) {
    FIELDS(priceFactor, ranData);
    PATHS("item_root");
}
CLASS(ItemSellPlaceSeller, Behaviour) { FIELDS(reloadAfterSell, maxRefreshTime); }
CLASS(ItemSellPlaceGroup, RandomBehaviour) { FIELDS(specialRanData); }
