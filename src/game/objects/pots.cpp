/*
 * Pots that heroes drink with a press and that are gone afterwards. A pot is brewed as it starts;
 * from then on TriggerStay asks Helps or HelpsAgain whether this device's hero would gain from it,
 * and moves his focus to it or away. A press runs from ItemTrigger over AcceptOrRefuse and
 * Focus::Press to Drink, while SyncItemTrigger leads to DrinkTogether. Both ways end in UseUp,
 * which destroys the pot.
 */
#include "game/objects/pots.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/objects/talk.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

static constexpr float name_height = 1.5f;
// Asked as a pot brews, so a talent gained later doesn't strengthen pots that have already
// started.
static bool Expert() { return BattleData::data().HasBuff(emBuff::ExpertPot); }

void Pot::WhenStarted() {
    Brew();
    RGGetPath::RegisterTransform(object());
}

// Other heroes get it in focus at once, with no look at their need; TriggerStay watches only the
// hero of this device.
void Pot::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (hero && hero == Focus::OwnHero())
        offered.reset();  // until the next step asks whether it helps him
    else if (hero)
        Focus::Take(hero, object(), GetItemName(), name_height);
}
// While it would do nothing for him, his presses are meant for his weapon, or for what lies beside it.
void Pot::TriggerStay(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || !(hero == Focus::OwnHero()) || !hero->awake) return;
    // An empty offered isn't equal to false, so a newcomer is judged by Helps, and only one who
    // was turned down by HelpsAgain. An energy pot of 50 is offered to a newcomer who lacks 1, but
    // one who came with full energy must first lack 50.
    const bool helps = offered == false ? HelpsAgain(*hero) : Helps(*hero);
    // Only a change goes further, or each step would take his focus back from whatever else he has
    // turned to.
    if (offered == helps) return;
    offered = helps;
    if (helps)
        Focus::Take(hero, object(), GetItemName(), name_height);
    else if (hero->CompareItem(object()))
        hero->item_tf = {};  // he isn't done with the place, and turns to what else is there
}
void Pot::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
}

void Pot::ItemTrigger(Ref<RGController> controller) {
    // The focus is cleared for a remote hero too; the rest is for the device of the one who
    // pressed.
    controller->SetItemtf({});
    if (!controller->IsLocalPlayer()) return;
    if (!AcceptOrRefuse(controller)) return Focus::HideName();
    Focus::Press(object(), controller, [&] {
        Drink(controller);
        UseUp(controller);
    });
}

bool Pot::AcceptOrRefuse(const Ref<RGController>& hero) {
    const bool helps = Helps(*hero);
    if (!helps) Focus::Say(hero->object(), ScriptLocalization::Get("item/no_use"));
    return helps;
}

void Pot::SyncItemTrigger(Ref<RGController> controller, std::string) {
    DrinkTogether(controller);
    UseUp(controller);
}

void Pot::UseUp(const Ref<RGController>& hero) {
    if (hero->IsLocalPlayer()) Focus::HideName();
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    Destroy(object());
}

// Asking uses it up: the first call gives true, the next ones false. Don't call it just to look.
bool Pot::CanUse() { return std::exchange(can_use, false); }
std::string Pot::GetItemName() { return ScriptLocalization::Get(item_name); }

static bool Alone() { return GameUtil::IsSingleGameOrHeroRoomMultiGame(); }
static bool Hurt(const RGController& hero) { return hero.role_attribute->hp < hero.role_attribute->max_hp; }
static bool Hurt(const Ref<RGMountController>& mount) { return mount && mount->attribute->hp < mount->attribute->max_hp; }
// Counts what is missing: at 170 of 200 that is 30, enough for by = 1 but not for by = 50.
static bool Tired(const RGController& hero, int by = 1) { return hero.role_attribute->max_energy - hero.role_attribute->energy() >= by; }

// Alone, Drink heals through Gift, so Gift is asked; together, DrinkTogether restores hp directly,
// so hp is compared. RGBothPot has the two the other way round, in its tests as in its drinks.
bool RGHealthPot::Helps(const RGController& hero) { return Alone() ? Gift::Heals(hero) : Hurt(hero); }
// Adds to the field itself, so it may run only once: 2 becomes 4, and a second call would make it
// 6.
void RGHealthPot::Brew() {
    if (Expert()) health += 2;
}
void RGHealthPot::Drink(const Ref<RGController>& hero) { Gift::Heal(hero, health); }
void RGHealthPot::DrinkTogether(const Ref<RGController>& hero) { hero->role_attribute->RestoreHealth(health, false); }

void RGHealthPotBox::TriggerEnter(Ref<Collider> other) {
    if (RGController::IsLocalPlayer(Focus::HeroOf(other))) RGHealthPot::TriggerEnter(other);
}
void RGHealthPotBox::TriggerExit(Ref<Collider> other) {
    if (RGController::IsLocalPlayer(Focus::HeroOf(other))) RGHealthPot::TriggerExit(other);
}
// Drinks without Focus::Press, and its SyncItemTrigger is empty, since other devices have no such
// pot to use up.
void RGHealthPotBox::ItemTrigger(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return;
    controller->SetItemtf({});
    if (!AcceptOrRefuse(controller)) return Focus::HideName();
    Drink(controller);
    UseUp(controller);
}

bool RGEnergyPot::Helps(const RGController& hero) { return Tired(hero); }
// Measured by the brewed strength: with the talent the pot holds 90, and he has to lack 90.
bool RGEnergyPot::HelpsAgain(const RGController& hero) { return Tired(hero, energy); }
void RGEnergyPot::Brew() {
    if (Expert()) energy += 40;
}
void RGEnergyPot::Drink(const Ref<RGController>& hero) { hero->role_attribute->RestoreEnergy(energy, false, false); }

// Any missing energy will do at first; what HelpsAgain adds here is the health test.
bool RGBothPot::Helps(const RGController& hero) { return Tired(hero) || HelpsAgain(hero); }
bool RGBothPot::HelpsAgain(const RGController& hero) { return Tired(hero, energy) || (Alone() ? Hurt(hero) : Gift::Heals(hero)); }
void RGBothPot::Brew() {
    if (Expert()) health += 1, energy += 40;
}
void RGBothPot::Drink(const Ref<RGController>& hero) { hero->role_attribute->RestoreHealthAndEnergy(health, energy, false); }
void RGBothPot::DrinkTogether(const Ref<RGController>& hero) {
    Gift::Heal(hero, health);
    hero->role_attribute->RestoreEnergy(energy, false, false);
}

static bool SomebodyRides() {
    // In a shared game one rider among all players is enough. A player without a controller counts
    // as not riding.
    if (GameUtil::IsSingleGame()) return Focus::OwnHero() && Focus::OwnHero()->mount;
    const auto& players = NetControllerManager::Inst()->controllers;
    return std::any_of(players.begin(), players.end(), [](const auto& player) { return player->controller && player->controller->mount; });
}

// Decided once: mounting or dismounting later changes nothing. The pictures are hidden now because
// the swap waits for WhenStarted.
void RGArmorPot::WhenCreated() {
    hasMech = SomebodyRides();
    if (hasMech) return;
    for (const Ref<SpriteRenderer>& picture : object()->GetAllInChildren<SpriteRenderer>()) picture->SetEnabled(false);
}
void RGArmorPot::WhenStarted() {
    if (hasMech) return Pot::WhenStarted();
    if (replacePot) {
        // By its name other devices know it.
        const Ref<Object> other = Clone(replacePot, object()->Parent());
        other->name = Name();
        other->SetPosition(Position());
    }
    // Without a rider it goes even if there is no replacePot, and it was neither brewed nor
    // registered.
    Destroy(object());
}
bool RGArmorPot::AcceptOrRefuse(const Ref<RGController>& hero) {
    if (hero->mount) return Pot::AcceptOrRefuse(hero);
    Focus::Say(hero->object(), "...");
    return false;
}
// False without a mount, so TriggerStay doesn't offer it to a hero on foot.
bool RGArmorPot::Helps(const RGController& hero) { return Hurt(hero.mount); }
void RGArmorPot::Brew() {
    if (Expert()) health += 2;
}
// Relies on its callers for the mount: AcceptOrRefuse turns away heroes on foot, and DrinkTogether
// checks for itself.
void RGArmorPot::Drink(const Ref<RGController>& hero) { hero->mount->RestoreHealth(health); }
void RGArmorPot::DrinkTogether(const Ref<RGController>& hero) {
    // If he is on foot by now nothing is restored, but SyncItemTrigger still uses up the pot.
    if (hero->mount) Drink(hero);
}

CLASS(Pot, Behaviour) { FIELDS(item_value, item_name, audio_clip); }
CLASS(RGHealthPot, Pot) { FIELDS(health); }
CLASS(RGHealthPotBox, RGHealthPot) {}
CLASS(RGEnergyPot, Pot) { FIELDS(energy); }
CLASS(RGBothPot, Pot) { FIELDS(health, energy); }
CLASS(RGArmorPot, Pot) { FIELDS(health, replacePot); }
