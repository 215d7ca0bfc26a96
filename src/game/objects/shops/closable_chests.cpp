/*
 * Fills chests with drawn wares, lets a hero take one and shuts the rest. The seller's
 * RefreshChestsItem goes through its chests; each draws its ware in PutIn and then opens, or first
 * shuts over the former ware. The lid's clips report back through OnOpen, OnClose and
 * OnCloseComplete, which switch colliders and layers and finish a change. A taken ware goes from
 * OnItemTriggerSuccess to TriggerChest, which has the seller shut the others. The state is set in
 * Turn alone, and the seller serves only while its lids are at rest.
 */
#include "game/objects/shops/closable_chests.h"

#include "game/characters/controller.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/hud/edge_tips.h"
#include "game/objects/buff_book.h"
#include "game/objects/focus.h"
#include "game/objects/trade/paid_talk.h"
#include "game/objects/trade/ware.h"
#include "game/run/music_manager.h"

void ItemChestClosable::WhenCreated() { container = Find("img/item"); }

bool ItemChestClosable::inIdle() const {
    // Two may ask the conjurer in one frame, and the lid moves with the next.
    const Ref<Animator> lid = Get<Animator>();
    // The clip has to fit the state and to have run to its end, which is 1. A chest just told to
    // shut still has its lid in "open", so it isn't at rest.
    return state != State::changes && lid->IsState(isOpen() ? "open" : "close") && lid->NormalizedTime() >= 1;
}
// A book goes by its buff, in lower case, and PutIn hands these names to ResetBuffType. An empty
// chest gives an empty name, which GetChestItems leaves out.
std::string ItemChestClosable::itemName() const {
    if (!itemObject) return "";
    const Ref<ItemBuffBook> book = itemObject->Get<ItemBuffBook>();
    return book ? LowerCase(NameOf(book->buff)) : itemObject->name;
}

int ItemChestClosable::GetItemValue() {
    const Ref<ItemInterface> ware = Ware::AsItem(itemObject);
    // The fraction is cut off: with a factor of 0.5, a ware worth 25 gives 12.
    return ware ? int(priceFactor * float(ware->GetItemValue())) : item_value;
}
int ItemChestClosable::GetItemLevel() { return Ware::RarityOf(itemObject); }
std::string ItemChestClosable::GetItemName() { return Ware::NameOf(itemObject); }

void ItemChestClosable::ResetItemWithAnim(const RandomObjectData& data, RGRandom& stream) {
    // Has to come before the state changes, because PutIn tells by the state whether the present
    // ware has been seen.
    PutIn(data, stream);
    if (state == State::shut)
        OpenChest();
    else
        Turn(State::changes);
}
void ItemChestClosable::RefreshItem(const RandomObjectData& data, RGRandom& stream) {
    PutIn(data, stream);
    OpenChest();
}

void ItemChestClosable::PutIn(const RandomObjectData& data, RGRandom& stream) {
    // Collected before the new ware is in, so the chest's present one is among them. Of three
    // chests refilled in turn, the second finds the new ware of the first, its own old one and the
    // old one of the third.
    const std::vector<std::string> shown = seller ? seller->GetChestItems() : std::vector<std::string>();
    itemProto = RandomObjectFactory::GetObject(data, stream).gameObject;
    container->SetActive(true);
    const Ref<Object> made = Ware::Display(itemProto, container);
    if (const Ref<ItemBuffBook> book = PartOf<ItemBuffBook>(made)) {
        book->ResetBuffType(shown, &stream);
        book->setupOnStart = false;
    }
    // Whoever is late may hear of two changes in one frame: nobody has seen the first.
    if (state == State::changes)
        Destroy(itemObject);
    else
        former = itemObject;
    itemObject = Ware::Prepare(made);
}

void ItemChestClosable::Turn(State next) {
    state = next;
    // During a change both wares exist; the former stays until a Turn to open or shut removes it
    // and shows the new one.
    if (state != State::changes) {
        Destroy(std::exchange(former, {}));
        if (itemObject) itemObject->SetActive(true), can_use = true;
    }
    // While it changes, isOpen is false as well, so the lid goes down just as for shut.
    MoveLid(isOpen());
}

// Below a shut lid the ware lies on the floor, behind its chest.
void ItemChestClosable::RefreshRenderer() {
    const Ref<Object> seen = former ? former : itemObject;
    if (!seen) return;
    // The layer comes from the template, as the ware's own pictures may still say "Floor" from an
    // earlier shutting.
    const Ref<SpriteRenderer> usual = itemProto ? itemProto->GetInChildren<SpriteRenderer>(true) : Ref<SpriteRenderer>();
    if (isOpen() && !usual) return;
    for (const Ref<SpriteRenderer>& picture : seen->GetAllInChildren<SpriteRenderer>(true))
        picture->SetSortingLayer(isOpen() ? usual->sorting_layer : "Floor");
}

// Whoever is late hears in one frame that it was shut and is open again: it hasn't moved, and has to come to the same end.
void ItemChestClosable::MoveLid(bool up) {
    const char* const clip = up ? "open" : "close";
    const Ref<Animator> lid = Get<Animator>();
    // Has to be read before SetBool. If "open" was set to false in this frame and the lid is still
    // in its "open" clip, setting it back to true leaves no change to follow, so the clip is
    // played by hand.
    const bool turns_back = lid->GetBool("open") != up && lid->IsState(clip);
    lid->SetBool("open", up);
    if (turns_back) lid->Play(clip);
}

void ItemChestClosable::OpenChest() {
    Turn(State::open);
    Log("OpenChest");
    container->SetActive(true);
    Focus::Release(object());
    RGMusicManager::Inst()->PlayEffect(activateClip);
    // The ware is to be had through the chest alone, or TriggerChest wouldn't run and the others
    // would stay open.
    if (itemObject)
        for (const Ref<Collider>& reach : itemObject->GetAllInChildren<Collider>(true)) reach->SetEnabled(false);
}
void ItemChestClosable::CloseChest() {
    Turn(State::shut);
    Focus::Release(object());
    Get<Collider>()->SetEnabled(false);
}

void ItemChestClosable::OnOpen() {
    RefreshRenderer();
    // The chest may have been told to shut while the clip ran, so the state decides and not the
    // event.
    Get<Collider>()->SetEnabled(isOpen());
    Find("col")->Get<Collider>()->SetEnabled(true);
}
void ItemChestClosable::OnClose() {
    RefreshRenderer();
    Find("col")->Get<Collider>()->SetEnabled(false);
}
void ItemChestClosable::OnCloseComplete() {
    // A plain shutting ends here too, and then the chest stays shut.
    if (state == State::changes) OpenChest();
}

void ItemChestClosable::TriggerEnter(Ref<Collider> other) {
    RGItem::TriggerEnter(other);
    if (RGController::IsLocalPlayer(Focus::HeroOf(other))) Ware::ShowInfo(itemObject);
}
void ItemChestClosable::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

bool ItemChestClosable::Affordable() { return !needPay() || Coins::Cover(GetItemValue()); }
bool ItemChestClosable::Triggerable(Ref<RGController> controller) {
    // The ware is asked last, only when the coins suffice and the chest is open.
    return Affordable() && state != State::changes && (!isOpen() || !itemObject || Ware::AcceptOrRefuse(itemObject, controller));
}
void ItemChestClosable::OnItemTriggerFail(Ref<RGController> controller) {
    if (!Affordable()) Coins::Refuse(controller);
}
void ItemChestClosable::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (controller->IsLocalPlayer()) Focus::HideLabels();
    // From here isOpen holds, so the same press goes on to TriggerChest and gives him the new
    // ware.
    if (state == State::changes) OpenChest();  // where the host is, the lid is up again
    if (isOpen())
        TriggerChest(controller);
    else
        OpenChest();
}
void ItemChestClosable::TriggerChest(const Ref<RGController>& hero) {
    Ware::Give(itemObject, hero);
    // Forgotten before CloseChest, or Turn would switch it on and RefreshRenderer would lay it on
    // the floor, though it is the hero's now.
    itemObject = nullptr;
    if (seller) seller->CloseOthers(this);
    CloseChest();
}

void ChestClosableSeller::WhenCreated() {
    chests = (chestRoot ? chestRoot : object())->GetAllInChildren<ItemChestClosable>();
    // CanUse needs this link too: with a seller a shut chest can't be opened by a press, without
    // one it can.
    for (const Ref<ItemChestClosable>& chest : chests) chest->seller = this;
}
void ChestClosableSeller::OnSetRGRandomSeed(int) {
    if (resetAtStart) return RefreshChestsItem();
    for (const Ref<ItemChestClosable>& chest : chests) {
        chest->Get<Collider>()->SetEnabled(false);
        // Put at the end of its clip, so that inIdle can hold and the seller doesn't wait for lids
        // that never moved.
        chest->Get<Animator>()->Play("close", 1);
    }
}

void ChestClosableSeller::MakeEdgeTipsIfNeeded() {
    if (showEdgeTips && !edgeTips) edgeTips = UIEdgeTips::MakeTips(GetInChildren<SpriteRenderer>());
}
void ChestClosableSeller::RefreshChestsItem() {
    Log("ResetChestsItem " + Name());
    MakeEdgeTipsIfNeeded();
    if (edgeTips) edgeTips->forceHide = false;
    const Ref<MapManager> map = MapManager::Instance();
    const bool talents = map && map->WaveGivesTalents();
    // All draw from one stream in list order, so that order decides what each chest gets. In a
    // wave of talents buffRanData stands in for their own data.
    for (const Ref<ItemChestClosable>& chest : chests) chest->ResetItemWithAnim(talents ? buffRanData : chest->ranData, rg_random);
}
void ChestClosableSeller::CloseOthers(const Ref<ItemChestClosable>& chest) {
    if (edgeTips) edgeTips->forceHide = true;
    // For an empty reference, as from CloseAllChests, no chest is spared.
    for (const Ref<ItemChestClosable>& other : chests)
        if (other != chest) other->CloseChest();
}

std::vector<std::string> ChestClosableSeller::GetChestItems() const {
    std::vector<std::string> names;
    for (const Ref<ItemChestClosable>& chest : chests)
        if (std::string name = chest->itemName(); !name.empty()) names.push_back(std::move(name));
    return names;
}
bool ChestClosableSeller::ChestsAtRest() const {
    return std::all_of(chests.begin(), chests.end(), [](const Ref<ItemChestClosable>& chest) { return chest->inIdle(); });
}

void ChestClosableSeller::TriggerEnter(Ref<Collider> other) {
    if (ChestsAtRest()) RGStateItem::TriggerEnter(other);
}
void ChestClosableSeller::OnItemTriggerState(int press) {
    if (press == 1 && !talkStates.empty())
        ShowTap(ScriptLocalization::Get(talkStates[0]) + Coins::Golden(" " + std::to_string(GetItemValue())), false);
}
// In this order no coins are set aside while a lid still moves.
bool ChestClosableSeller::Triggerable(Ref<RGController>) { return ChestsAtRest() && Coins::SetAside(object(), GetItemValue()); }

void ChestClosableSeller::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerSuccess(controller);
    RefreshChestsItem();
    Coins::Pay(controller, GetItemValue());
    if (controller->IsLocalPlayer()) RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Buy);
}
void ChestClosableSeller::OnItemTriggerFail(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerFail(controller);
    // Too few coins are told first; the talk is for other refusals, such as a lid still moving.
    if (!Coins::Cover(GetItemValue())) return Coins::Refuse(controller);
    ShowTalk(controller->object(), ScriptLocalization::Get("I_businessman_talk"));
}

// The clips reach the three methods by these names. A chest that changes counts on OnCloseComplete
// to open again.
CLASS(ItemChestClosable, RGItem) {
    FIELDS(activateClip, ranData, priceFactor);
    METHODS(OnOpen, OnClose, OnCloseComplete);
    CLIP_EVENTS("OnOpen", "OnClose", "OnCloseComplete");
    PATHS("img/item", "col");
}
CLASS(ChestClosableSeller, RGStateItem) { FIELDS(chestRoot, resetAtStart, showEdgeTips, buffRanData); }
