// Where a hero gets something to drink: at the bar, from a waiter, out of the water dispenser.
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/objects/drinks.h"
#include "game/objects/focus.h"
#include "game/objects/object_distribution.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_process.h"

// How long all three sellers wait before the words that follow a drink.
static constexpr float time_to_drink = .8f;  // seconds

// Draws one drink by weight and sets it down at the place given. The result is empty when nothing
// could be drawn or put there, so callers must test it. Each drink's template needs a
// SpriteRenderer, which is used here without a test.
static Ref<ItemDrink> Pour(const std::vector<ObjectDistribution>& drinks, RGRandom& random, const Ref<Object>& place) {
    const ObjectDistribution* drawn = ObjectDistributionUtil::GetRandomObject(drinks, &random);
    const Ref<Object> glass = drawn ? Ware::Put(drawn->gameObject, place) : Ref<Object>();
    if (!glass) return {};
    const Ref<SpriteRenderer> picture = glass->GetInChildren<SpriteRenderer>();
    picture->SetSortingLayer("Character");
    picture->order = 2;
    return glass->Get<ItemDrink>();
}

// A bar with one drink left; nobody knows which until it is paid. It is a round: every player pays, and every player gets it.
class ItemDrinkSeller : public RGItem {
public:
    std::vector<ObjectDistribution> drinkDistribute;
    Sound buyAudio, emptyAudio;
    bool canUse = true;  // not sold yet
    Ref<Object> drinkContainer;
    Ref<ItemDrink> drink;              // while it stands on the counter
    Ref<RGController> the_controller;  // who took it

    void WhenStarted() override {
        RGItem::WhenStarted();
        if (DataUtil::IsHeroRoom()) canUse = BattleData::data().drinks.empty();  // he may have had it before he went to practise
    }
    // While a glass stands on the counter it answers in place of the bar, so that the hero is
    // shown the drink and not the offer.
    void TriggerEnter(Ref<Collider> other) override {
        if (drink)
            drink->TriggerEnter(other);
        else
            RGItem::TriggerEnter(other);
    }
    // Both are told, unlike on entering: the glass may have been poured while the hero stood here,
    // and then it was the bar that he entered.
    void TriggerExit(Ref<Collider> other) override {
        RGItem::TriggerExit(other);
        if (drink) drink->TriggerExit(other);
    }
    void ShowDrink();
    void TakeDrink(const Ref<RGController>& hero);
    void TalkAfterDrink();

protected:
    bool Triggerable(Ref<RGController>) override {
        // The first press makes the count 1 and fails, which brings up the offer; the second makes
        // it 2 and buys. SetAside must stay last: no coins are put aside unless everything before
        // it holds.
        return ++triggerState == 2 && canUse && !ItemDrink::OneTooMany() && Coins::SetAside(object(), GetItemValue());
    }
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
};

void ItemDrinkSeller::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    RGGameProcess::Inst()->ConsumeCoin(GetItemValue());  // on every device: a drink works on all heroes, so it is a round
    ShowTalk(controller->object(), Coins::Golden("-" + std::to_string(item_value)));
    Talk::Play(buyAudio);
    ShowDrink();
}
void ItemDrinkSeller::ShowDrink() {
    // Closes the sale before pouring; from now on Triggerable fails, and presses end in
    // OnItemTriggerFail, which hands out the glass.
    canUse = false;
    // Nobody has seen what he paid for: it isn't one that this run's rules have made useless.
    std::erase_if(drinkDistribute, [](const ObjectDistribution& entry) { return !entry.gameObject->Get<ItemDrink>()->Works(); });
    // If no entry is left to draw from, drink stays empty and later presses are answered as at a
    // sold-out bar.
    drink = Pour(drinkDistribute, rg_random, drinkContainer);
    if (drink) Ware::LendReach(drink->object(), Get<BoxCollider>(), 0);
}

// Serves every press that buys nothing, and the order of its tests matters: a glass already paid
// for comes first and costs nothing more, then the offer, then the reason for a refusal, and last
// the sold-out bar.
void ItemDrinkSeller::OnItemTriggerFail(Ref<RGController> controller) {
    if (!canUse && drink) return TakeDrink(controller);
    if (canUse && triggerState == 1) return ShowTap(Coins::Offer(Talk::Words("item/drink_seller_talk2"), GetItemValue()), false);
    // The second press failed with the drink still on sale, so either the drink limit or the coins
    // stood in the way. If the coins suffice it was the limit; a hero who is short of coins hears
    // only of those.
    if (canUse && triggerState == 2)
        return Coins::Cover(GetItemValue()) ? Talk::Say(controller->object(), "item/drink_limit") : Coins::Refuse(controller);
    // Starts the count afresh, so that the next press counts as a first one.
    triggerState = 0;
    if (canUse) return;
    Talk::Say(controller->object(), "item/drink_seller_talk1");
    Talk::Play(emptyAudio);
}

void ItemDrinkSeller::TakeDrink(const Ref<RGController>& hero) {
    if (!Ware::AcceptOrRefuse(drink->object(), hero)) return;
    drink->Get<Collider>()->SetEnabled(false);
    // The exchange empties the member before ItemTrigger runs, so the bar no longer has a drink
    // while the hero takes it; the temporary keeps hold of the glass until the call is over.
    std::exchange(drink, {})->ItemTrigger(hero);
    // Kept in a field because CallLater takes only a name and a delay. TalkAfterDrink empties it
    // again.
    the_controller = hero;
    if (hero->IsLocalPlayer()) CallLater("TalkAfterDrink", time_to_drink);
}
void ItemDrinkSeller::TalkAfterDrink() {
    const std::string words = ScriptLocalization::Get("drink_seller_talk3");
    // The hero may be gone by the time the delay is over, and a missing text is passed over in
    // silence.
    if (the_controller && !words.empty()) ShowTalk(the_controller->object(), words);
    the_controller = {};
}

// Carries one drink on a tray, and tells what it does before it is bought.
class ItemWaiter : public RGItem {
public:
    std::vector<ObjectDistribution> drinksDistribute;
    Ref<ItemDrink> drink;
    Ref<Object> drinkContainer;
    std::vector<ObjectDistribution> npcDistribute;  // its looks: children, of which one is shown
    int skin_idx = 0;

    void OnSetRGRandomSeed(int seed) override;
    void TriggerExit(Ref<Collider> other) override {
        if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
    }
    // The waiter has no price of his own: it is the drink's, and 0 once that is gone or drunk.
    int GetItemValue() override { return HasDrink() ? drink->GetItemValue() : 0; }
    void TalkAfterDrink() { Talk::Say(object(), "object/waiter_talk_done"); }

protected:
    bool Triggerable(Ref<RGController> controller) override {
        // The old count is compared, so the first press (0) only raises it and the second (1) may
        // buy. Coins are set aside last, after the hero has been found able to pay and to take the
        // drink.
        return HasDrink() && triggerState++ == 1 && Coins::Cover(GetItemValue()) && Ware::AcceptOrRefuse(drink->object(), controller) &&
               Coins::SetAside(object(), GetItemValue());
    }
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    bool HasDrink() const { return drink && !drink->drinked; }
};

void ItemWaiter::OnSetRGRandomSeed(int) {
    // The drink is drawn before the looks, from the same stream; swapping the two would change
    // both results for a given seed.
    drink = Pour(drinksDistribute, rg_random, drinkContainer);
    // The glass can't be reached by itself, only through the waiter and his price.
    if (drink) drink->Get<Collider>()->SetEnabled(false);
    const ObjectDistribution* worn = ObjectDistributionUtil::GetRandomObject(npcDistribute, &rg_random);
    // Comparing addresses works because the draw returns a pointer into this very list. If nothing
    // was drawn, every look is hidden.
    for (const ObjectDistribution& look : npcDistribute) look.gameObject->SetActive(&look == worn);
    // The distance from the start of the list is the index: the third entry gives 2.
    if (worn) skin_idx = int(worn - npcDistribute.data());
}

void ItemWaiter::OnItemTriggerFail(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return;
    if (!HasDrink()) {
        Focus::HideName();
        TalkAfterDrink();
    } else if (triggerState == 1) {
        ShowTap(Format(Talk::Words("object/waiter_talk"), {drink->GetItemName()}) + Coins::Golden(GetItemValue()), false);
        drink->ShowDescription();
    } else if (triggerState == 2) {
        // Only a lack of coins is answered here; otherwise the second press just puts the offer
        // away.
        if (!Coins::Cover(GetItemValue())) Coins::Refuse(controller);
        Focus::HideLabels();
        controller->SetItemtf({});
    }
}

void ItemWaiter::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (!HasDrink()) return;
    // Paid before the drink is handed over, since GetItemValue falls to 0 once it is drunk. Only
    // the hero who drinks pays, unlike at the bar.
    Coins::Pay(controller, GetItemValue());
    if (controller->IsLocalPlayer()) CallLater("TalkAfterDrink", time_to_drink);
    Ware::Give(drink->object(), controller);
}

// One free cup for each player: a little health, seldom much.
class ItemWaterDispenser : public RGItem {
public:
    Sound audio_clip;

    bool CanUse() override { return true; }

protected:
    bool Triggerable(Ref<RGController> controller) override { return Gift::Heals(*controller); }
    void OnItemTriggerFail(Ref<RGController> controller) override {
        Talk::Say(controller->object(), "item/no_use");
        HideTap(controller);
    }
    void OnItemTriggerSuccess(Ref<RGController> controller) override {
        RGItem::OnItemTriggerSuccess(controller);
        if (controller->IsLocalPlayer()) {
            // Shut only on the device of the player who drank, so the others can still have their
            // cup.
            Get<Collider>()->SetEnabled(false);
            Talk::Play(audio_clip);
        }
        // The smaller of two draws from 1 to 4 counts: 4 and 2 heal 2. Of 16 equally likely pairs,
        // 7 give 1 and only one gives 4. Both draws stand outside the local test, so each cup
        // moves the stream on by the same amount.
        const int one = rg_random.Range(1, 5), other = rg_random.Range(1, 5);
        Gift::Heal(controller, std::min(one, other));
        StartRoutine(Sighing(controller));
    }

private:
    // The hero is taken by value, so that the routine holds its own reference across the wait; he
    // may be gone afterwards, hence the test.
    Routine Sighing(Ref<RGController> hero) {
        co_await Seconds{time_to_drink};
        if (hero) Talk::Say(hero->object(), "item/drink_water_talk");
    }
};

CLASS(ItemDrinkSeller, RGItem) {
    FIELDS(drinkDistribute, buyAudio, emptyAudio, drinkContainer);
    METHODS(TalkAfterDrink);
}
CLASS(ItemWaiter, RGItem) {
    FIELDS(drinksDistribute, drinkContainer, npcDistribute);
    METHODS(TalkAfterDrink);
}
CLASS(ItemWaterDispenser, RGItem) { FIELDS(audio_clip); }
