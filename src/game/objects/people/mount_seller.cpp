/*
 * Sells a mount, or an improvement to the mech its buyer rides, by way of repeated presses.
 * Setting the random seed puts the mount in place and bars it from use; from then on, a child
 * under itemPosition means there is stock. Triggerable counts each press, GetCurrentState turns
 * the count into a step of the sale, and that step decides whether coins are set aside or which
 * words are shown. A rider whose mech can be improved is offered that first, even with a mount in
 * stock.
 */
#include <algorithm>

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/companions/mounts/mech_infos.h"
#include "game/foundation/util/overlap_watch.h"
#include "game/objects/focus.h"
#include "game/objects/item.h"
#include "game/objects/object_distribution.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_util.h"

// Sells the one mount that stands beside her. Whoever comes in a mech that can be improved is offered that instead.
class ItemMountSeller : public RGItem {
public:
    enum class MountSellerState { BeforeSellingMount, SellingMount, BeforeSellingUpdate, SellingUpdate, SellOut, Unknown };

    Sound audio_clip;
    std::vector<ObjectDistribution> distributions;  // all are equally likely
    std::string talkSellQuest, talkSellSucess, talkSellFail, talkSellUpdateQuest, talkSellUpdateSuccess, talkSellUpdateWeapon;  // terms
    float mountPriceUpdateFactor = .5f;                       // an improvement's share of a mount's price
    Ref<SpriteRenderer> exclamationRenderer;                  // shown while such a mech is near
    std::vector<std::string> updatedSecondaryWeaponMechList;  // whose riders are told of their second weapon
    Ref<Object> itemPosition;                                 // where the mount stands
    Ref<Object> target_mount;                                 // stands there already, and none is drawn

    void WhenCreated() override;
    void OnSetRGRandomSeed(int seed) override;
    // Rounded down to whole coins: half of 25 is 12.
    int MountUpdatePrice() { return int(std::floor(mountPriceUpdateFactor * float(GetItemValue()))); }
    MountSellerState GetCurrentState(const Ref<RGController>& hero) const;
    // Tests the hero and his mount first, so it may be asked about an empty hero, as
    // OnControllerInRange does.
    static bool CanTriggerMountUpdate(const Ref<RGController>& hero) { return hero && hero->mount && hero->mount->Get<MechUpdate>(); }
    void TalkSellMountSuccess() { Talk::Say(object(), talkSellSucess); }
    void TalkSellUpdateSuccess() { Talk::Say(object(), talkSellUpdateSuccess); }

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    using enum MountSellerState;
    void OnControllerInRange(int count, std::span<const Ref<Collider>> near);
    void StripMount();
    void SellMountSuccess(const Ref<RGController>& hero);
    void SellUpdateSuccess(const Ref<RGController>& hero);
    void SuccessConsume(int price, const Ref<RGController>& hero);
    void SellOutTalk(const Ref<RGController>& hero);
};

// While it is for sale it stands in the way, and nobody can get on.
static void SetForSale(const Ref<Object>& mount, bool for_sale) {
    // The mount's own collider and the one on its child are switched in opposite ways, so one of
    // them is on at any time.
    mount->Get<Collider>()->SetEnabled(!for_sale);
    mount->Find("collider")->Get<Collider>()->SetEnabled(for_sale);
}

void ItemMountSeller::WhenCreated() {
    // Has to be found before the seed is set, since the mount is then placed here.
    itemPosition = Find("item");
    // The watch is hooked up only if there is a mark to show, which is why the handler uses
    // exclamationRenderer without a test.
    if (exclamationRenderer) Get<OverlapCircleCastBehavior>()->onColliderUpdate.Add(this, &ItemMountSeller::OnControllerInRange);
}

void ItemMountSeller::OnControllerInRange(int, std::span<const Ref<Collider>> near) {
    exclamationRenderer->SetEnabled(std::ranges::any_of(near, [](const Ref<Collider>& body) {
        const Ref<RGController> hero = Focus::HeroOf(body);
        // Another player's mech doesn't light the mark on this device.
        return CanTriggerMountUpdate(hero) && hero->IsLocalPlayer();
    }));
}

// Several players must draw from the same list, whatever each has researched.
void ItemMountSeller::StripMount() {
    if (GameUtil::IsMultiGame()) return;
    // An entry goes only if its mount has an unlock key and isn't unlocked; one with an empty key
    // is open to everybody. Each entry must carry an RGMountController, as it is used without a
    // test.
    std::erase_if(distributions, [](const ObjectDistribution& entry) {
        const Ref<RGMountController> mount = entry.gameObject->Get<RGMountController>();
        return !mount->unlock_key.empty() && !mount->unlocked();
    });
}

void ItemMountSeller::OnSetRGRandomSeed(int) {
    // Locked mounts must be struck off before the draw, or one of them could be put up for sale.
    StripMount();
    const Ref<Object> mount =
        target_mount ? target_mount : Ware::Put(RandomUtil::GetRandomObject(distributions, rg_random).gameObject, itemPosition);
    if (!mount) return;
    // A target_mount is only moved, not hung under itemPosition, so it has to be a child of it
    // already to count as stock.
    mount->SetPosition(itemPosition->Position());
    SetForSale(mount, true);
}

// For an improvable mech, presses 1 and 3 ask and 2 and 4 sell. Otherwise, with a mount in stock,
// press 1 asks and press 2 sells. Any other count is Unknown as long as there is something to
// sell, and SellOut once there is neither mech nor stock.
ItemMountSeller::MountSellerState ItemMountSeller::GetCurrentState(const Ref<RGController>& hero) const {
    const bool improvable = CanTriggerMountUpdate(hero), in_stock = itemPosition->ChildCount() > 0;
    if (improvable && triggerState >= 1 && triggerState <= 4) return triggerState % 2 ? BeforeSellingUpdate : SellingUpdate;
    if (in_stock && triggerState == 1) return BeforeSellingMount;
    if (in_stock && triggerState == 2) return SellingMount;
    return improvable || in_stock ? Unknown : SellOut;
}

bool ItemMountSeller::Triggerable(Ref<RGController> controller) {
    // Counted before the state is read, because the steps begin at 1. A press that only asks
    // returns false, and OnItemTriggerFail then shows the price.
    ++triggerState;
    const MountSellerState state = GetCurrentState(controller);
    return (state == SellingUpdate && Coins::SetAside(object(), MountUpdatePrice())) ||
           (state == SellingMount && Coins::SetAside(object(), GetItemValue()));
}

void ItemMountSeller::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    // Not by the presses: they are counted on his device only, and begin anew if he steps away before the host has answered.
    if (CanTriggerMountUpdate(controller))
        SellUpdateSuccess(controller);
    else
        SellMountSuccess(controller);
}

void ItemMountSeller::SellMountSuccess(const Ref<RGController>& hero) {
    const Ref<RGMountController> mount = itemPosition->GetInChildren<RGMountController>();
    // With no mount left this ends before any coins are paid.
    if (!mount) return;
    CallLater("TalkSellMountSuccess", .5f);
    SuccessConsume(GetItemValue(), hero);
    SetForSale(mount->object(), false);
    // Taking the mount out of itemPosition is what marks it as sold: GetCurrentState counts the
    // children there.
    mount->object()->SetParent(Hits::TempObjects());
}

// The caller has made sure that the hero rides a mech with a MechUpdate, so neither is tested
// again here.
void ItemMountSeller::SellUpdateSuccess(const Ref<RGController>& hero) {
    CallLater("TalkSellUpdateSuccess", .2f);
    SuccessConsume(MountUpdatePrice(), hero);
    hero->mount->Get<MechUpdate>()->UpdateMount();
}

void ItemMountSeller::SuccessConsume(int price, const Ref<RGController>& hero) {
    Coins::Pay(hero, price);
    Talk::Play(audio_clip);
}

// The two offers return early so that their label stays up; the other cases go on to HideTap. A
// selling state arrives here when SetAside has refused the price.
void ItemMountSeller::OnItemTriggerFail(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return;
    switch (GetCurrentState(controller)) {
        case BeforeSellingMount: return ShowTap(Coins::Offer(Talk::Words(talkSellQuest), GetItemValue()), false);
        case BeforeSellingUpdate: return ShowTap(Coins::Offer(Talk::Words(talkSellUpdateQuest), MountUpdatePrice()), false);
        case SellingMount:
        case SellingUpdate: Talk::Say(object(), talkSellFail); break;
        case SellOut: SellOutTalk(controller); break;
        case Unknown: break;
    }
    HideTap(controller);
}

void ItemMountSeller::SellOutTalk(const Ref<RGController>& hero) {
    // Riders of the listed mechs hear of the second weapon on a roll of 0 to 49 out of 100.
    // Everyone else gets the usual line, and no number is drawn for them.
    const bool improved = hero->mount && std::ranges::count(updatedSecondaryWeaponMechList, hero->mount->Name()) > 0;
    Talk::Say(object(), improved && rg_random.Range(0, 100) < 50 ? talkSellUpdateWeapon : talkSellSucess);
}

CLASS(ItemMountSeller, RGItem) {
    PATHS("item");
    FIELDS(audio_clip, distributions, talkSellQuest, talkSellSucess, talkSellFail, talkSellUpdateQuest, talkSellUpdateSuccess);
    FIELDS(talkSellUpdateWeapon, mountPriceUpdateFactor, exclamationRenderer, updatedSecondaryWeaponMechList, target_mount);
    METHODS(TalkSellMountSuccess, TalkSellUpdateSuccess);
}
