/*
 * Runs the purchases in the hall. GetItemValue works a price out afresh from the run's record at
 * each call, and Triggerable says whether the hero can have the goods for it. On success the
 * buyer's own device takes the coins, and then every peer runs Deliver. That order matters,
 * because a delivery can raise the very level that the price is made of.
 */
#include "game/modes/defence/masters.h"

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/modes/defence/defence_map.h"
#include "game/objects/focus.h"
#include "game/objects/trade/paid_talk.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"

static constexpr int level_colour = 7;
static constexpr float usual_discount = RGGameConst::SHOP_DISCOUNT_DEFENCE;

// The discount is a factor that counts only with ExpertShop, and the cast drops the fraction. In
// wave 15 priceFactor() is 2, so a base of 10.4 costs 20, or 41 under Inflation.
int DefenceSeller::Priced(float base, float discount) {
    const BattleData& run = BattleData::data();
    const float inflation = run.CompareFactor(emBattleFactor::Inflation) ? 2 : 1;
    return int(base * Wave{MapManagerDefence::Record().waveIndex}.priceFactor() * inflation *
               (run.HasBuff(emBuff::ExpertShop) ? discount : 1));
}

std::string DefenceSeller::AtLevel(const std::string& name, int level) {
    return name + " " + GetStringWithColor(ScriptLocalization::Get("df/level") + std::to_string(level), level_colour);
}

void DefenceSeller::Answer(const char* ending) { ShowTalk(object(), ScriptLocalization::Get(item_name + ending)); }

bool DefenceSeller::Triggerable(Ref<RGController>) { return Coins::Cover(GetItemValue()); }

// States count from 1, so state 1 shows talkStates[0]. A state beyond the list leaves the tap as
// it was.
void DefenceSeller::OnItemTriggerState(int state) {
    if (state <= int(talkStates.size()))
        ShowTap(ScriptLocalization::Get(talkStates[state - 1]) + before_price + Coins::Golden(GetItemValue()), false);
}

void DefenceSeller::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerSuccess(controller);
    Answer("_success");
    // The price must be asked before Deliver(): with an item_value of 10, the tutor asks 15 at
    // level 2 in wave 1, but 17 once level 3 is reached.
    if (RGController::IsLocalPlayer(controller)) {
        Coins::Pay(controller, GetItemValue());
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Buy);
    }
    Deliver();
}

void DefenceSeller::OnItemTriggerFail(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerFail(controller);
    if (!controller->IsLocalPlayer()) return;
    HideTap(controller);
    Coins::Refuse(controller);
    Answer("_fail");
}

// The tutor and the turrets' master.

static DefenceModeData& Record() { return MapManagerDefence::Record(); }

int NpcTutorDefence::GetItemValue() { return Priced(float(Record().heroLevel) * 2.5f + float(item_value), usual_discount); }
std::string NpcTutorDefence::GetItemName() { return AtLevel(RGItem::GetItemName(), Record().heroLevel); }
// The setter also makes the heroes take up the new level; writing heroLevel alone would change
// just the price and the label.
void NpcTutorDefence::Deliver() { Record().SetHeroLevel(Record().heroLevel + 1); }

int NpcBatteryMasterDefence::GetItemValue() { return Priced(float(Record().batteryLevel) * 3.5f + float(item_value), usual_discount); }
std::string NpcBatteryMasterDefence::GetItemName() { return AtLevel(RGItem::GetItemName(), Record().batteryLevel); }
void NpcBatteryMasterDefence::Deliver() { Record().SetBatteryLevel(Record().batteryLevel + 1); }

// The summoner.

void NpcSummonerDefence::WhenCreated() {
    summonPoint = Find("summon_point");
    if (const Ref<MapManagerDefence> map = GetInParents<MapManagerDefence>()) map->OnWaveClear.Add(this, &NpcSummonerDefence::OnWaveClear);
}

int NpcSummonerDefence::GetItemValue() { return Priced(float(item_value), .5f); }

// A child of summonPoint marks the place as taken. While one is left, the talk ends with an answer
// and no purchase starts.
void NpcSummonerDefence::ItemTrigger(Ref<RGController> controller) {
    if (summonPoint->ChildCount() == 0) return RGStateItem::ItemTrigger(controller);
    Answer("_success");
    HideTap(controller);
}

void NpcSummonerDefence::Deliver() {
    const ObjectDistribution* drawn = ObjectDistributionUtil::GetRandomObject(objectDistribution, &rg_random);
    if (!drawn) return;
    const Ref<Object> made = Clone(drawn->gameObject, summonPoint->Position(), {}, summonPoint);
    made->name = drawn->gameObject->name;  // the run remembers a hired hand or a mount by it
    // The effect is kept out of summonPoint, where it would count as a child and block the next
    // sale.
    if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_up))
        Clone(effect, made->Position(), {}, Hits::TempObjects());
    // No gate sends this foe, so it is woken here, with start_awake set before its AI starts.
    // TempEnemy is added to the flags that it already has.
    if (const Ref<RGEController> foe = made->tag == "Body_E" ? made->Get<RGEController>() : Ref<RGEController>()) {
        foe->start_awake = true;
        foe->StartEnemyAI();
        foe->enemyTagRunTime = foe->enemyTagRunTime | emEnemyTagRunTime::TempEnemy;
    }
}

// Whatever is no foe vanishes, and so does a dead foe. A living one stays, and as a child of the
// point it keeps the summoner from selling.
void NpcSummonerDefence::OnWaveClear() {
    for (int i = 0; i < summonPoint->ChildCount(); ++i) {
        const Ref<Object> thing = summonPoint->Child(i);
        const Ref<RGEController> foe = thing->tag == "Body_E" ? thing->Get<RGEController>() : Ref<RGEController>();
        if (!foe || foe->dead) MapManagerDefence::Vanish(thing);
    }
}

// The weapons' master.

static Ref<RGWeapon> HeldBy(const Ref<RGController>& hero) { return hero && hero->hand ? hero->hand->Held() : Ref<RGWeapon>(); }

void NpcWeaponMasterDefence::TriggerEnter(Ref<Collider> other) {
    RGStateItem::TriggerEnter(other);
    if (const Ref<RGController> hero = Focus::HeroOf(other); RGController::IsLocalPlayer(hero)) usingController = hero;
}
void NpcWeaponMasterDefence::TriggerExit(Ref<Collider> other) {
    RGStateItem::TriggerExit(other);
    if (Focus::HeroOf(other) == usingController) usingController = {};
}

// The price is for this device's hero; with no weapon it is 0, which RefreshTap leaves out. Item
// level 2, 3 added levels and an item_value of 10 make (.4 + 1) * 3 + (3 + 10) = 17.2, so 17 coins
// in wave 1.
int NpcWeaponMasterDefence::GetItemValue() {
    const Ref<RGWeapon> weapon = HeldBy(usingController);
    if (!weapon) return 0;
    const float rarity = float(weapon->GetItemLevel());
    return Priced((rarity * .2f + 1) * float(weapon->additionLevel) + (rarity * 1.5f + float(item_value)), usual_discount);
}

bool NpcWeaponMasterDefence::Triggerable(Ref<RGController> controller) {
    return HeldBy(controller) && DefenceSeller::Triggerable(controller);
}

void NpcWeaponMasterDefence::OnItemTriggerState(int state) {
    if (state != 1) return;
    tapValue = GetItemValue();
    RefreshTap();
}

// The hero can change weapons while the tap is up, and the price changes with them.
void NpcWeaponMasterDefence::EveryFrame() {
    if (triggerState == 1 && usingController && GetItemValue() != tapValue) OnItemTriggerState(1);
}

void NpcWeaponMasterDefence::RefreshTap() {
    const int price = GetItemValue();
    ShowTap(ScriptLocalization::Get("object/smith_dialog") + (price > 0 ? " " + Coins::Golden(price) : ""), false);
}

// Goes past DefenceSeller's version, whose answer and sound differ. The coins are taken while
// usingController and the weapon's level are untouched, since both go into the price.
// forgingWeapon comes from the buyer passed in, so that each peer raises his weapon and not that
// of its own hero.
void NpcWeaponMasterDefence::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerSuccess(controller);
    if (RGController::IsLocalPlayer(controller)) {
        RGGameProcess::Inst()->ConsumeCoin(GetItemValue());
        RGMusicManager::Inst()->PlayEffect(audioClip);
    }
    Get<Animator>()->SetTrigger("work");
    RGMusicManager::Inst()->PlayEffect(forgingClip);
    forgingWeapon = HeldBy(controller);
    // Another player's purchase must not make the price of this device's hero 0.
    if (controller == usingController) usingController = {};
    Deliver();
    ShowTalk(object(), ScriptLocalization::Get("object/smith_done"));
}

void NpcWeaponMasterDefence::WeaponLevelUp() {
    // The exchange empties forgingWeapon, so a second call raises nothing.
    if (const Ref<RGWeapon> weapon = std::exchange(forgingWeapon, {})) weapon->AddAdditionLevel();
}

void NpcWeaponMasterDefence::OnItemTriggerFail(Ref<RGController> controller) {
    RGItem::OnItemTriggerFail(controller);
    if (!controller->IsLocalPlayer()) return;
    if (HeldBy(controller)) Coins::Refuse(controller);  // whoever holds nothing lacks no money
    ShowTalk(object(), ScriptLocalization::Get(HeldBy(controller) ? "object/smith_no_money" : "object/smith_no_weapon"));
    if (controller->CompareItem(object())) HideTap(controller);
}

CLASS(DefenceSeller, RGStateItem) {}
CLASS(NpcTutorDefence, DefenceSeller) {}
CLASS(NpcBatteryMasterDefence, DefenceSeller) {}
CLASS(NpcSummonerDefence, DefenceSeller) {
    FIELDS(objectDistribution);
    PATHS("summon_point");
}
CLASS(NpcWeaponMasterDefence, DefenceSeller) { FIELDS(audioClip, forgingClip); }
