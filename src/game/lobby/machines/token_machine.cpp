/*
 * Takes a ticket from the hero's hand and turns it into a reward. ReceiveTicket shuts the machine
 * and starts Working, which shakes it, has CreateReward place the reward and only then uses up the
 * saved ticket. From there the animation leads: its clip events free the reward when the lid is
 * open and reopen the machine when it has closed. The machine's own collider doubles as the sign
 * that it is busy.
 */
#include "game/lobby/machines/token_machine.h"

#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/lobby/forge.h"
#include "game/lobby/machines/tickets.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/focus.h"
#include "game/objects/talk.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon_item_base.h"
#include "game/workshop/chest_window.h"
#include "game/workshop/open_window.h"

// Rewards are each player's own affair: nobody shares the seed.
void ItemTokenMachine::SetUpRGRandom() {
    RGGetPath::RegisterTransform(object());
    SetRGRandomSeed(PlayerSaveData::general_random_seed());
}

// There is no separate flag: a disabled collider is the busy state, so whatever else switches that
// collider also changes what this answers.
bool ItemTokenMachine::isWorking() const { return !Get<Collider>()->Enabled(); }
void ItemTokenMachine::SetWorking(bool working) { Get<Collider>()->SetEnabled(!working); }

void ItemTokenMachine::TriggerEnter(Ref<Collider> other) {
    if (!isWorking()) RGItem::TriggerEnter(other);
}

// Matches the names that GunTokenTicket::SetTokenName gives.
bool ItemTokenMachine::Triggerable(Ref<RGController> controller) { return controller->GetHoldingWeaponName().starts_with("weapon_token_"); }

void ItemTokenMachine::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (!isWorking()) CheckTicket(controller);
}

void ItemTokenMachine::OnItemTriggerFail(Ref<RGController> controller) {
    // Slips already taken out don't count here, so a hero with his last one lying elsewhere is
    // told that he has none.
    if (!GunTokenTicket::AnyLeft())
        Talk::Say(controller->object(), "object/token_machine_fail");
    else
        ShowTicketWindow();
    HideTap(controller);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
}

void ItemTokenMachine::ShowTicketWindow() {
    const Ref<UITokenTicket> window = OpenWindow<UITokenTicket>("window_token_ticket");
    window->machine = Ref<ItemTokenMachine>(this);
    window->ShowWindow();
}

void ItemTokenMachine::CheckTicket(const Ref<RGController>& controller) {
    // The slip is fetched before DropWeapon, which takes it from the hand. The test is repeated
    // because CheckTicket can be called without a press.
    const Ref<GunTokenTicket> ticket =
        Triggerable(controller) ? controller->hand->front_weapon->Get<GunTokenTicket>() : Ref<GunTokenTicket>();
    if (!ticket) return;
    ReceiveTicket(controller->hand->DropWeapon(), ticket->GetTicketKey(), ticket->tokenType);
    // With the slip gone, the hero turns to his other weapon.
    controller->hand->SwitchWeapon();
}

void ItemTokenMachine::ReceiveTicket(const Ref<RGWeapon>& weapon, const std::string& ticketName, emTokenTicket ticketType) {
    Log("ReceiveTicket:" + NameOf(ticketType));
    const Ref<GunTokenTicket> ticket = PartOf<GunTokenTicket>(weapon);
    if (!ticket) return;
    // From here on further tickets are kept out, until OnChestClosed.
    SetWorking(true);
    Talk::Play(audioGiveTicket);
    ticketRecver->object()->SetActive(true);
    ticketRecver->sprite = tickets.at(std::size_t(ticketType));
    // Hidden but not destroyed: Working still holds the slip and removes it when the reward is
    // out.
    ticket->object()->SetActive(false);
    StartRoutine(Working(ticketName, ticket));
}

// The name is taken by value because the routine outlives the call, and a reference to the
// caller's string would dangle after the first wait.
Routine ItemTokenMachine::Working(std::string ticketName, Ref<GunTokenTicket> ticket) {
    co_await Seconds{.3f};
    Talk::Play(audioWave);
    ShakePosition(object(), 1, {.15f, .15f}, 30);
    co_await Seconds{1};
    // The reward comes before the ticket is used up, so a game that ends during the waits above
    // leaves the saved ticket in place.
    CreateReward(ticketName);
    ItemData::data().ConsumeTokenTicket(ticketName, 1);
    Destroy(ticket->object());
}

void ItemTokenMachine::CreateReward(const std::string& ticketName) {
    ticketRecver->object()->SetActive(false);
    // A hidden pick-up is made only to read the name and draw from it; it is never offered itself.
    const Ref<ItemTokenTicket> ticket = Clone(ItemTokenTicket::Prototype());
    ticket->object()->SetActive(false);
    ticket->SetTokenName(ticketName);
    Talk::Play(audioSendReward);
    const Template target = ticket->GetTargetObject(rg_random);
    // With nothing to give, the target is that hidden pick-up, so a copy of the ticket comes out
    // as the reward.
    if (target == ticket->object()) Talk::Say(object(), "item/token_machine_nothing");

    const Ref<Object> reward = Gift::Put(target, Position(), itemContainer);
    // Needed for that copy, whose model was switched off above.
    reward->SetActive(true);
    // Out of reach until the lid is open; OnChestOpen turns it on again.
    if (const Ref<Collider> reach = reward->Get<Collider>()) reach->SetEnabled(false);
    if (const Ref<RGWeapon> weapon = reward->Get<RGWeapon>()) weapon->AdjustAnchor();
    if (const Ref<WeaponItemBase> item = reward->Get<WeaponItemBase>())
        ItemForge::GiveWith(item, Focus::OwnHero()->hand->front_weapon->object());
    else
        ItemForge::GiveToPlayer(reward);
    // Lifts the reward's pictures by 4 in drawing order, and leaves a picture on the container
    // itself where it was.
    for (const Ref<SpriteRenderer>& picture : itemContainer->GetAllInChildren<SpriteRenderer>())
        if (picture->object() != itemContainer) picture->order += 4;
    Get<Animator>()->SetBool("open", true);
    // Must follow Gift::Put, since the target may be this very object.
    Destroy(ticket->object());
}

void ItemTokenMachine::OnChestOpen() {
    for (int i = 0; i < itemContainer->ChildCount(); ++i)
        if (const Ref<Collider> reach = itemContainer->Child(i)->Get<Collider>()) reach->SetEnabled(true);
}
void ItemTokenMachine::EveryFrame() {
    // Once the reward has been taken from the container, the lid may close. Before it arrives the
    // container is empty too, but then "open" is false already; CreateReward sets it only after
    // filling the container.
    if (isWorking() && itemContainer->ChildCount() == 0) Get<Animator>()->SetBool("open", false);
}
void ItemTokenMachine::OnChestClosed() {
    // Turns the collider on again, which ends the busy state and lets the next ticket in.
    SetWorking(false);
    ticketRecver->object()->SetActive(false);
}

CLASS(ItemTokenMachine, RGItem) {
    FIELDS(audioGiveTicket, audioWave, audioSendReward, ticketRecver, itemContainer, tickets);
    METHODS(OnChestOpen, OnChestClosed);
    CLIP_EVENTS("OnChestOpen", "OnChestClosed");
}
