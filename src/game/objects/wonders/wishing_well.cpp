/*
 * Runs a well that takes coins and sometimes gives a prize. The first press shows the price, the
 * second pays and starts CreateObject, which either raises a prize or offers another wish. A prize
 * is made hidden under "item", shown by CreateResultGO and moved to "created_weapons" by the
 * clip's RiseItemComplete; until that place is empty again, potions aside, a hero's coming is not
 * passed on to RGItem. The luck is drawn from rg_random, so the order of the draws must stay the
 * same.
 */
#include "game/characters/controller.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/focus.h"
#include "game/objects/item.h"
#include "game/objects/pots.h"
#include "game/objects/talk.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_util.h"
#include "game/weapons/weapon.h"

// Takes a coin for a wish, and mostly keeps it. Each wish in vain makes the next one likelier.
class ItemWishingWell : public RGItem {
public:
    static constexpr float DefaultRandomIndex = 3;
    static constexpr int MaxUseTime = 50;

    int level = 0;                      // by how much its weapons are better than the place's chests
    OrderedMap<std::string, int> pots;  // weights by template
    std::vector<Template> specialWeapons;
    Sound audio_clip, water_clip;

    int usedTimes = 0;
    float randomIndex = DefaultRandomIndex;  // the chance of the last wish, in percent
    int maxUnfech = 0;                       // beyond it, every wish comes true
    bool intensive = false;                  // its last seven wishes all come true
    int stateIndex = 0;                      // presses since the hero came
    int consumedCoin = 0;                    // by wishes in quick succession

    void WhenStarted() override {
        label_height = 2;
        RGItem::WhenStarted();
    }
    void OnSetRGRandomSeed(int seed) override;
    void TriggerEnter(Ref<Collider> other) override;
    bool CanUse() override { return true; }
    void AddConsumeCoin();
    void ResetConsumeCoin() { consumedCoin = 0; }
    void AskForMore();
    void RiseItemComplete();

protected:
    // Counts each press, whatever comes of it. At 0 it fails, which brings up the offer; at 1 it
    // succeeds if the coins can be set aside. The comparison stands first, so the offer alone sets
    // no coins aside.
    bool Triggerable(Ref<RGController>) override { return stateIndex++ == 1 && Coins::SetAside(object(), GetItemValue()); }
    void OnItemTriggerFail(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    // False as soon as RiseItemComplete has moved the prize, or if it no longer exists.
    bool InWater(const Ref<Object>& prize) const { return prize && prize->Parent() == Find("item"); }
    bool Empty() const {  // but for potions, which wait until they help somebody
        const Ref<Object> prizes = Find("created_weapons");
        return int(prizes->GetAllInChildren<Pot>().size()) == prizes->ChildCount();
    }
    void Offer(const std::string& term) { ShowTap(Talk::Words(term) + Coins::Golden(GetItemValue()), false); }
    bool ComesTrue();
    Routine CreateObject(Ref<RGController> controller);
    void CreateNothing(const Ref<RGController>& controller);
    Template DrawPrize();
    Template DrawWeapon();
    void CreateResultGO(const Ref<Object>& prize);
};

// Starts the luck anew with each seed. The argument is not needed, as the draws come from
// rg_random.
void ItemWishingWell::OnSetRGRandomSeed(int) {
    randomIndex = DefaultRandomIndex;
    maxUnfech = int(DefaultRandomIndex) + rg_random.Range(28, 36);
    intensive = rg_random.Range(0, 100) < 10;
    Log(std::string("Intensive wish: ") + (intensive ? "True" : "False"));
}

void ItemWishingWell::TriggerEnter(Ref<Collider> other) {
    if (Empty()) RGItem::TriggerEnter(other);
    // Reset even if a prize still lies there, so a hero who comes back begins with the offer
    // again.
    if (Focus::HeroOf(other)) stateIndex = 0;
}

void ItemWishingWell::OnItemTriggerFail(Ref<RGController> controller) {
    // The count has gone up already: 1 is the first press, 2 a second one without enough coins.
    // Later presses are passed over in silence.
    if (!controller->IsLocalPlayer() || stateIndex > 2) return;
    if (stateIndex == 1 && usedTimes < MaxUseTime) return Offer("object/wishing_well_talk");
    Talk::Say(controller->object(), stateIndex == 1 ? "item/wishing_well_done" : "object/wishing_well_no_money");
    HideTap(controller);
}

// Only the device of the hero who wishes pays and shows the sum, but the wish itself runs for
// remote heroes too, which keeps usedTimes and the draws in step.
void ItemWishingWell::OnItemTriggerSuccess(Ref<RGController> controller) {
    if (controller->IsLocalPlayer()) {
        Coins::Pay(controller, GetItemValue());
        AddConsumeCoin();
        ShowTalk(controller->object(), Coins::Golden("-" + std::to_string(consumedCoin)));
        Talk::Play(audio_clip);
    }
    StartRoutine(CreateObject(controller));
}

// Each wish starts the .8 seconds over. At a price of 10, two quick wishes show -10 and then -20;
// after a pause the sum begins at nothing again.
void ItemWishingWell::AddConsumeCoin() {
    consumedCoin += GetItemValue();
    CancelCalls("ResetConsumeCoin");
    CallLater("ResetConsumeCoin", .8f);
}

bool ItemWishingWell::ComesTrue() {
    const float luck =
        (GameUtil::HasFactor(emBattleFactor::GoodLuck) ? .6666667f : 1) * (GameUtil::HasFactor(emBattleFactor::BadLuck) ? 1.5f : 1);
    // Luck scales the number to beat, so a smaller factor helps. With a chance of 3.5 and a draw
    // of 4, the wish fails at 4, comes true with GoodLuck at about 2.7, and fails with BadLuck at
    // 6. The number is drawn even where another condition decides.
    const float needed = luck * float(rg_random.Range(0, 100));
    // usedTimes already counts this wish: the forty-fourth gives 50 - 44 = 6 and is the first of
    // the last seven.
    return randomIndex > needed || randomIndex > float(maxUnfech) || (intensive && MaxUseTime - usedTimes <= 6);
}

Routine ItemWishingWell::CreateObject(Ref<RGController> controller) {
    if (++usedTimes == MaxUseTime) Find("img/light")->Get<Animator>()->SetTrigger("fade_out");
    // Raised before the test, so the first wish has 3.5 percent, and the third in a row without a
    // prize has 4.5.
    randomIndex += .5f;
    if (!ComesTrue()) {
        CreateNothing(controller);
        co_return;
    }
    // The chance falls back even if no prize can be made below.
    randomIndex = DefaultRandomIndex;
    const Ref<Object> prize = Ware::Prepare(Ware::Display(DrawPrize(), Find("item")), controller);
    if (!prize) co_return;
    co_await Seconds{.5f};
    if (!InWater(prize)) co_return;  // the host's had risen already, and somebody has it
    CreateResultGO(prize);
    co_await Seconds{.3f};
    // By now the prize may be gone or in somebody's hands; a carried one must not get its collider
    // back.
    if (prize && !prize->GetInParents<RGBaseController>()) prize->Get<Collider>()->SetEnabled(true);
}

// The next press wishes again at once. The label waits until the price of the last wish has faded above the same head.
void ItemWishingWell::CreateNothing(const Ref<RGController>& controller) {
    // Offers nothing while a prize lies there, after the last use, or on the devices of the other
    // players.
    if (!Empty() || usedTimes >= MaxUseTime || !RGController::IsLocalPlayer(controller)) return;
    // Before the host has answered he may have gone, or turned to something else.
    const Ref<Collider> body = controller->Get<Collider>();
    if (controller->in_item() || !body || !Get<Collider>()->Touches(body)) return;
    controller->SetItemtf(object());
    // Skips the offer: Triggerable takes a press at 1 as the one that pays.
    stateIndex = 1;
    CancelCalls("AskForMore");
    CallLater("AskForMore", 1.2f);
}
void ItemWishingWell::AskForMore() {
    // Within the 1.2 seconds the hero may have turned to something else, or pressed again, which
    // moves stateIndex past 1.
    if (const Ref<RGController> own = Focus::OwnHero(); own && own->CompareItem(object()) && stateIndex == 1)
        Offer("item/wishing_well_continue");
}

// Below 55 comes a weapon, from 55 to 79 a pickable, and above that something from the pots. Where
// no materials are wanted, a 60 goes to the pots as well.
Template ItemWishingWell::DrawPrize() {
    const int kind = rg_random.Range(0, 100);
    if (kind < 55) return DrawWeapon();
    if (kind < 80 && !GameUtil::NotNeedDropMat()) return PickableDistribution::GetRandomObject(rg_random, 7, 2, 1);
    return Ware::Draw(pots, rg_random);
}

Template ItemWishingWell::DrawWeapon() {
    // Draws of 0, 1 and 2 give a special weapon, unless MelleOnly rules it out.
    if (rg_random.Range(0, 100) <= 2 && !GameUtil::HasFactor(emBattleFactor::MelleOnly))
        return RandomUtil::GetRandomObject(specialWeapons, rg_random);
    // One number decides twice. Below 5 it gives drop level 6 outright; otherwise it adds 2, 1 or
    // 0 levels, with 5 as the limit. With a chest level of 3 and a level of 1, a 7 gives 5 instead
    // of 6, and an 80 gives 4.
    const int luck = rg_random.Range(0, 100), better = luck < 10 ? 2 : luck < 60 ? 1 : 0;
    return Ware::DrawWeapon(luck < 5 ? 6 : std::min(Ware::ChestLevel() + level + better, 5), rg_random);
}

void ItemWishingWell::CreateResultGO(const Ref<Object>& prize) {
    prize->SetActive(true);
    const Ref<BoxCollider> reach = prize->Get<BoxCollider>();
    const Vec2 own_size = reach->size;
    reach->SetSize({4.5f, 4.5f});  // over the rim, until it is taken
    // Captures by value, because the pickup comes long after this call has returned.
    if (const Ref<RGWeapon> weapon = prize->Get<RGWeapon>()) weapon->onPickup.Add([=] { reach->SetSize(own_size); });
    Get<Animator>()->SetBool("OPEN", true);
    Talk::Play(water_clip);
}

void ItemWishingWell::RiseItemComplete() {
    const Ref<Object> item = Find("item");
    // Goes backwards, as each move shortens the list. Hidden children stay behind: they belong to
    // a wish whose wait is not over.
    for (int k = item->ChildCount() - 1; k >= 0; --k)
        if (item->Child(k)->ActiveSelf()) item->Child(k)->SetParent(Find("created_weapons"));
    Get<Animator>()->SetBool("OPEN", false);
}

CLASS(ItemWishingWell, RGItem) {
    PATHS("img/light", "item", "created_weapons");
    FIELDS(level, pots, specialWeapons, audio_clip, water_clip);
    // CallLater, CancelCalls and the clip find these by name, so each of them must be listed.
    METHODS(ResetConsumeCoin, AskForMore, RiseItemComplete);
    CLIP_EVENTS("RiseItemComplete");
}
