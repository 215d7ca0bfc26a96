/*
 * Lets a hero drink something that changes attributes or talents. A drink is refused if the run
 * has had its fill or if it would do nothing. Otherwise Work changes the run at once, and the
 * drink moves to the hero's hand, where its animation starts. The animation then calls
 * DrinkEffect, which shows what was drunk and destroys the drink. The derived drinks put their own
 * effect into Work and call the base first, so that each one is counted.
 */
#include "game/objects/drinks.h"

#include <algorithm>

#include "game/bullets/prefab_pool.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"

std::string ItemDrink::Description() const { return ScriptLocalization::Get(item_name + "_desc"); }
void ItemDrink::ShowDescription() {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowItemInfo(Description());
}
void ItemDrink::TriggerEnter(Ref<Collider> other) {
    RGItem::TriggerEnter(other);
    if (RGController::IsLocalPlayer(Focus::HeroOf(other))) ShowDescription();
}
void ItemDrink::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

// Work adds one Mark for each drink, so the count covers all kinds together.
bool ItemDrink::OneTooMany() { return BattleData::data().GetMark(Mark) >= most_drinks; }
bool ItemDrink::Triggerable(Ref<RGController>) { return !OneTooMany() && Works(); }
void ItemDrink::OnItemTriggerFail(Ref<RGController> controller) {
    // The limit is named first, even if the drink would have had no use either.
    ShowTalk(controller->object(), ScriptLocalization::Get(OneTooMany() ? "item/drink_limit" : "item/no_use"));
}

void ItemDrink::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    // The drink exists until its animation is through, and a second trigger in that time must not
    // work again.
    if (std::exchange(drinked, true)) return;
    Get<Collider>()->SetEnabled(false);
    // Must be set before Work, which may change this hero's attributes, and for DrinkEffect, which
    // comes later without a parameter.
    drinkingCtrl = controller;
    Work();
    const Ref<Object> hand = controller->hand->object();
    // Under the hand's parent the drink moves along with the hero while the animation runs.
    object()->SetParent(hand->Parent());
    const Vec2 scale = object()->LocalScale();
    // A scale of -1 across becomes 1, so the drink isn't mirrored against its new parent.
    object()->SetLocalScale({std::abs(scale.x), scale.y});
    SetPosition(hand->Position());
    object()->SetLocalRotation({});
    Find("img")->Get<SpriteRenderer>()->order = 10;
    DrinkAnim();
}
void ItemDrink::DrinkAnim() { Get<Animator>()->SetTrigger("drink"); }

static Routine MissBlood(Ref<RGController> vampire) {
    co_await Seconds{1.6f};
    Focus::Say(vampire->object(), ScriptLocalization::Get("item/drink_water_talk"));
}

void ItemDrink::Work() {
    BattleData& run = BattleData::data();
    run.AddMark(Mark);
    run.drinks.push_back(Name());
}

void ItemDrink::DrinkEffect() {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) {
        canvas->HideItemInfo();
        canvas->UpdatePauseInfo();
        canvas->ShowDrink(drinkingCtrl->object(), Find("img")->Get<SpriteRenderer>()->sprite, 2.25f, 1.5f);
    }
    // The remark belongs to one drink and one hero, and only that player's own device starts it.
    if (drinkingCtrl->IsLocalPlayer() && drinkingCtrl->GetHeroType() == emHero::Vampire && item_name == "drink_juice")
        drinkingCtrl->StartRoutine(MissBlood(drinkingCtrl));
    if (const Template glow = PrefabManager::GetPrefab(PrefabName::effect_drink)) Clone(glow, drinkingCtrl->object());
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Pot);
    Destroy(object());
}

bool ItemDrinkAttribute::Works() const {
    const bool weak_hearts = BattleData::data().CompareFactor(emBattleFactor::LackHp);  // their health stays at 1
    // One change that counts is enough. With weak hearts a drink that only raises MaxHp is
    // refused, one that also changes something else is not; an empty list is refused in any case.
    return std::ranges::any_of(attributeChanges,
                               [&](const auto& change) { return !(weak_hearts && change.first == emRoleAttribute::MaxHp); });
}
void ItemDrinkAttribute::Apply(RGController& hero, BattleData* run) const {
    for (const auto& [attribute, change] : attributeChanges) {
        hero.role_attribute->ChangeAttribute(attribute, change);
        // The hero changes in any case; the run's data takes part only if the change is to last
        // for the whole battle.
        if (wholeBattle && run) run->ChangeAttribute(attribute, change);
    }
}
void ItemDrinkAttribute::Work() {
    ItemDrink::Work();
    // Alone, or in the hero room, just the drinker profits. In a networked run everybody does,
    // each with his own battle data; places without a player or a hero are passed over.
    if (GameUtil::IsSingleGameOrHeroRoomMultiGame())
        Apply(*drinkingCtrl, &BattleData::data());
    else
        for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers)
            if (player && player->controller) Apply(*player->controller, player->battleData.get());
    // Goes once into this device's run, however many heroes the drink has changed.
    if (!mark.empty()) BattleData::data().AddMark(mark);
}

void ItemDrinkBuff::OnSetRGRandomSeed(int) {
    // Drawn ahead of the drinking, from the item's own stream; the other kinds leave `buff` as it
    // is.
    if (buffType == emPotionBuff::Random) buff = RandomUtil::GetRandomObject(BattleData::data().TalentsToLearn(), rg_random);
}
bool ItemDrinkBuff::Works() const { return buffType != emPotionBuff::Forget || !BattleData::data().buffs.empty(); }
std::string ItemDrinkBuff::Description() const {
    if (buffType != emPotionBuff::Forget || !Works()) return ItemDrink::Description();
    // Names the last talent in the list; with an empty list the general description above is used,
    // so back() has something to return.
    return Format(ScriptLocalization::Get("item/forgets"), {NameUtil::GetTalentName(BattleData::data().buffs.back())});
}
void ItemDrinkBuff::Work() {
    ItemDrink::Work();
    BattleData& run = BattleData::data();
    // Leaves early, as the lines below would teach a talent.
    if (buffType == emPotionBuff::Forget) return run.ForgetBuff();
    // The talent may have been learnt since it was drawn. A random drink then draws again, and
    // this time the list lacks it; for other kinds the call changes nothing.
    if (!run.CanLearn(buff)) OnSetRGRandomSeed(0);
    // Whoever knows them all has room for one more.
    if (buff == emBuff::None)
        ++run.buffCount;
    else
        run.LearnBuffAddition(buff, true);
}
void ItemDrinkBuff::DrinkEffect() {
    ItemDrink::DrinkEffect();
    // Over this player's own hero, whoever drank: a friend may have learnt another one.
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    // A drink that only made room has no talent to name.
    if (canvas && buff != emBuff::None) canvas->ShowTextTalk(NameUtil::GetTalentName(buff), 4.2f, 2, 0);
}

using emPotionBuff = ItemDrinkBuff::emPotionBuff;
ENUM(emPotionBuff) { VALUES(Forget, Addition, Random); }
CLASS(ItemDrink, RGItem) {
    METHODS(DrinkEffect);
    // The animation reaches DrinkEffect by this name; without that call the drink would stay in
    // the hand.
    CLIP_EVENTS("DrinkEffect");
    PATHS("img");
}
CLASS(ItemDrinkAttribute, ItemDrink) { FIELDS(attributeChanges, wholeBattle, mark); }
CLASS(ItemDrinkBuff, ItemDrink) { FIELDS(buffType); }
