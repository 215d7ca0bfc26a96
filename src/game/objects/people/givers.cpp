// People who hand over one thing when they are spoken to.
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/objects/state_item.h"
#include "game/objects/talk.h"
#include "game/objects/trade/health_price.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/price.h"
#include "game/objects/trade/ware.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon_item_store.h"

static void PlayEffect(RGMusicManager::emEffect effect) { RGMusicManager::Inst()->PlayEffect(effect); }

// So much better than the place's chests; from 5 on, one of the rarest.
static Template DrawBetterWeapon(int level, RGRandom& random) {
    // Where ChestLevel() is 3, level 1 draws at 4 and level 4 is capped at 5; a level of 5 skips
    // that sum and draws at 6.
    return Ware::DrawWeapon(level > 4 ? 6 : std::min(Ware::ChestLevel() + level, 5), random);
}

// Item is the kind of item the giver is built on. given closes Triggerable after one gift, so a
// success handler that doesn't go through HandOver has to set it itself.
template <class Item> class Giver : public Item {
public:
    std::string give_talk;  // a term
    bool given = false;

    void TriggerExit(Ref<Collider> other) override {
        if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, this->object());
    }

protected:
    bool Triggerable(Ref<RGController>) override { return !given; }
    void HandOver(const Template& gift) {
        // The giver is closed before the gift is put down: if Put yields nothing, that is logged,
        // and the words and the sound still follow.
        this->template Get<BoxCollider>()->SetEnabled(false);
        given = true;
        if (!Gift::Put(gift, this->Position() - Vec2{0, .6f})) LogError("the_obj is null");
        Talk::Say(this->object(), give_talk, this->label_height, 2);
        PlayEffect(RGMusicManager::emEffect::Buy);
    }
};

// Always the same thing, for nothing.
class ObjectGiveItem : public Giver<RGItem> {
public:
    Template special_item;

protected:
    void OnItemTriggerSuccess(Ref<RGController>) override { HandOver(special_item); }
};

// A weapon, for nothing.
class ObjectGiveWeapon : public Giver<RGItem> {
public:
    int level = 1;

    void WhenStarted() override {
        RGItem::WhenStarted();
        // Set after the base has started, so that 4 stands whatever the base does with the height.
        label_height = 4;
    }

protected:
    void OnItemTriggerSuccess(Ref<RGController>) override { HandOver(DrawBetterWeapon(level, rg_random)); }
};

// A weapon or something else, for item_value of the hero's greatest health.
class ObjectGiveWeaponAndBuff : public Giver<RGStateItem> {
public:
    int level = 1;
    OrderedMap<std::string, int> object_distribution;  // weights by template
    Template gift;                                     // he alone knows it

    void WhenCreated() override { totalState = 2; }
    void WhenStarted() override {
        RGStateItem::WhenStarted();
        label_height = 4;
    }
    void OnSetRGRandomSeed(int seed) override;
    int GetItemValue() override;

protected:
    bool Triggerable(Ref<RGController> controller) override {
        // This replaces Giver's test and so has to repeat given. AcceptOrRefuse comes last,
        // reached only when the hero can bear the price.
        return !given && HealthPrice::Bearable(GetItemValue(), *controller) && Ware::AcceptOrRefuse(gift, controller);
    }
    void OnItemTriggerState(int) override {
        const int price = GetItemValue();
        ShowTap(Format(Talk::Words(price > 0 ? "npc/pale_dealer_offer" : "npc/pale_dealer_free"), {HealthPrice::InRed(-price)}), false);
    }
    void OnItemTriggerFail(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

// One roll of 0 to 9 picks the kind, 0 to 4 being a weapon, and the same generator then draws the
// gift. Adding or reordering draws changes what a given seed yields.
void ObjectGiveWeaponAndBuff::OnSetRGRandomSeed(int) {
    gift = rg_random.Range(0, 10) < 5 ? DrawBetterWeapon(level, rg_random) : Ware::Draw(object_distribution, rg_random);
}

// With ExpertShop the inflated price is halved and rounded up: 5 becomes 3 and 4 becomes 2.
// Rounding would leave 1 at 1, so that price is made 0 by its own case.
int ObjectGiveWeaponAndBuff::GetItemValue() {
    const int price = Price::Inflated(item_value);
    if (!BattleData::data().HasBuff(emBuff::ExpertShop)) return price;
    return price == 1 ? 0 : (price + 1) / 2;
}

// The reason for the failure isn't passed in, so health is tested again; a hero who could bear the
// price gets no line from here.
void ObjectGiveWeaponAndBuff::OnItemTriggerFail(Ref<RGController> controller) {
    if (!HealthPrice::Bearable(GetItemValue(), *controller)) Talk::Say(controller->object(), "item/seller_no_hp", label_height);
    Focus::HideLabels();
    controller->SetItemtf({});
}

void ObjectGiveWeaponAndBuff::OnItemTriggerSuccess(Ref<RGController> controller) {
    HandOver(gift);
    // Asked of GetItemValue again, so the health taken follows the same discount as the offer. The
    // red number appears only on the hero's own device, and not for a free gift.
    const int price = GetItemValue();
    HealthPrice::Take(price, *controller);
    if (controller->IsLocalPlayer() && price > 0) ShowTalk(controller->object(), HealthPrice::InRed(-price));
}

// A tinker: for coins, something that fits the weapon in the hero's hand.
class ObjectGiveEquipment : public Giver<WeaponItemSeller> {
public:
    Sound given_clip;

protected:
    void TurnAway(const Ref<RGController>& buyer) override { Coins::Refuse(buyer); }
    // HandOver isn't used here, as Appear brings out the ware with its own clip and words; given
    // must therefore be set by hand.
    void OnItemTriggerSuccess(Ref<RGController>) override {
        given = true;
        Appear(given_clip, give_talk);
        PlayEffect(RGMusicManager::emEffect::Buy);
    }
};

// Registered under RGItem, not under the Giver template, so each giver lists give_talk for itself.
CLASS(ObjectGiveItem, RGItem) { FIELDS(special_item, give_talk); }
CLASS(ObjectGiveWeapon, RGItem) { FIELDS(give_talk, level); }
CLASS(ObjectGiveWeaponAndBuff, RGStateItem) { FIELDS(give_talk, level, object_distribution); }
// The last two fields aren't declared by this class or by Giver; they are inherited through
// WeaponItemSeller.
CLASS(ObjectGiveEquipment, RGItem) { FIELDS(give_talk, given_clip, no_suitable_weapon_text, instantiate_position); }
