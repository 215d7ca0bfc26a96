/*
 * Sells wares for gems, or for a watched video, out of a stock that lives in the saved item data.
 * A stand reads its entry there, draws one if it is empty, and puts the ware on show. A purchase
 * first rewrites the entry and saves, then hands the ware over and sends for the keeper, whose
 * visit clears the entry and draws again. One saved counter ties the stands together: draws raise
 * it, and it decides both whether more wares come and what the keeper asks.
 */
#include "game/objects/shops/gem_shop.h"

#include "game/account/real_name.h"
#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/objects/focus.h"
#include "game/objects/item_pickable.h"
#include "game/objects/talk.h"
#include "game/objects/trade/ware.h"
#include "game/run/music_manager.h"
#include "game/sdk/adverts.h"
#include "game/weapons/weapon.h"
#include "game/windows/canvas_root.h"
#include "game/workshop/shop_window.h"

static constexpr int gem_colour = 7;

// The entry has three states: null means a ware is still to be drawn, a count of 0 means sold with
// nothing to follow, and a higher count is on offer. The list grows on demand, so a stand with
// index 3 makes it four long, with null in the new places. Use the reference at once, for another
// stand's call may resize the list and leave it dangling.
std::shared_ptr<RoomComodityData>& ItemSellPlaceGem::Stock() const {
    auto& stock = ItemData::data().commodities;
    if (int(stock.size()) <= index) stock.resize(index + 1);
    return stock[index];
}
Ref<ItemRoomSeller> ItemSellPlaceGem::roomSeller() const { return object()->Parent()->GetInChildren<ItemRoomSeller>(); }
bool ItemSellPlaceGem::AsksForVideo() const { return unlockByTv && AdsUtil::SupportVideos(); }

// A stand meant for videos sells for gems where there are none, so the parts that promise a video
// are hidden. One without unlockByTv keeps its parts as they are.
void ItemSellPlaceGem::WhenCreated() {
    if (!unlockByTv || AsksForVideo()) return;
    for (const char* part : {"box", "television"})
        if (const Ref<Object> found = Find(part)) found->SetActive(false);
}

RoomComodityData ItemSellPlaceGem::DrawCollectable() {
    const bool seeds = rg_random.Range(0, 100) < 40;
    // For seeds, luck 2 gives level 1, and luck 0 or 1 gives level 0. Materials take the lower of
    // two rolls, which makes high levels rare. These rolls come from Random and not from
    // rg_random, so the stand's seed alone doesn't settle the level.
    const int luck = Random::Range(0, 3), level = seeds ? luck / 2 : std::min(luck, Random::Range(0, 3));
    const Template kind = PickableDistribution::GetRandomObject(seeds ? emItemType::Seed : emItemType::Material, rg_random, level);
    if (seeds || level > 0) return {kind->name, kind->Get<ItemPickable>()->count};
    // Only materials of level 0 come in a rolled number; the others keep the count of their
    // template. The lower roll counts: 3 and 2 give 2, and 4 needs a 4 from both. Drawn as two
    // named values, they leave the stream in a fixed order, which arguments of std::min would not.
    const int first = rg_random.Range(1, 5), second = rg_random.Range(2, 5);
    return {kind->name, std::min(first, second)};
}
RoomComodityData ItemSellPlaceGem::DrawWeapon() {
    // The level is the geometric mean of two rolls, rounded down and held to 5 at most: 2 and 5
    // give the root of 10, hence 3. Unequal rolls thus lean towards the lower one.
    const int first = rg_random.Range(minLevel, maxLevel + 1), second = rg_random.Range(minLevel, maxLevel + 1);
    return {WeaponDropInfo::GetWeaponWithDropLevel(std::min(5, int(std::sqrt(float(first * second)))), rg_random), 1};
}

std::string ItemSellPlaceGem::GetRandomComodity() {
    const auto store = [this](RoomComodityData ware) { return (Stock() = std::make_shared<RoomComodityData>(std::move(ware)))->name; };
    const bool weapons = itemType == emItemType::None;
    // Extras are tried in list order, each with its own roll, so a later one has a chance only if
    // those before it failed. A hit returns before the counter below is raised and so uses up none
    // of the day's wares. A blueprint the player already has is passed over.
    if (!weapons)
        for (const ObjectDistribution& extra : additionObjects)
            if (rg_random.Range(0, 100) < extra.weight && extra.IsValid() && !ItemInfo::IsBlueprintGot(extra.gameObject->name))
                return store({extra.gameObject->name, 1});
    // The counting happens inside the argument of the log call. Without this line the shop would
    // never sell out, and the keeper's price would never rise.
    Log("sellerRefreshTimes:" + std::to_string(++ItemData::data().sellerRefreshTime));
    return store(weapons ? DrawWeapon() : DrawCollectable());
}

// Runs both when the room gets its seed and after a restock. A saved ware is shown again as it
// was, except a blueprint that the player has got in the meantime, which is drawn anew. An entry
// with count 0 shows nothing and switches the stand off.
void ItemSellPlaceGem::CreateComodity() {
    const Ref<BoxCollider> reach = Get<BoxCollider>();
    if (Stock() && Stock()->count == 0) return reach->SetEnabled(false);
    const bool fresh = !Stock();
    if (fresh || (Stock()->name.starts_with("blueprint_") && ItemInfo::IsBlueprintGot(Stock()->name))) GetRandomComodity();
    SetCommodity(ResourcesUtil::Load(Stock()->name));
    if (!fresh) return;
    // The sale switched the collider off, so a new ware has to switch it on again.
    reach->SetEnabled(true);
    ItemData::Save();
}

void ItemSellPlaceGem::SetCommodity(const Template& kind) {
    the_item = Ware::Display(kind, object());
    if (!the_item) return;
    can_use = true;
    // The copy on show starts with its template's count. The saved count has to replace it, or a
    // stack of 3 would be sold as something else.
    if (const Ref<ItemPickable> collectable = the_item->Get<ItemPickable>()) collectable->count = Stock()->count;
}
void ItemSellPlaceGem::ResetComodity() {
    // A ware that no longer hangs below the stand belongs elsewhere by now and must not be
    // destroyed.
    if (the_item && the_item->IsChildOf(object())) Destroy(the_item);
    the_item = nullptr;
    CreateComodity();
}
void ItemSellPlaceGem::ChangeComodity() {
    // With the entry emptied first, CreateComodity takes the stand for a fresh one, draws, and
    // saves.
    Stock() = nullptr;
    RGMusicManager::Inst()->PlayEffect(replace_clip);
    ResetComodity();
    // Whoever still stands there reads what it is, and steps up anew to buy it. Else his next press would, unread.
    const Ref<Collider> reach = Get<Collider>();
    const Ref<RGController> own = Focus::OwnHero();
    if (own && the_item && reach->Touches(own->Get<Collider>())) Focus::Say(object(), NameWithPrice(), 2.5f, 4);
    StartRoutine(Focus::RestUntilLeft(reach));
}

int ItemSellPlaceGem::GetItemValue() {
    constexpr int gems_for_a_coin = 15;
    const Ref<ItemInterface> ware = Ware::AsItem(the_item);
    // A weapon worth 20 costs 300 gems here, while seeds and materials cost their plain value. An
    // empty stand gives 0.
    return ware ? ware->GetItemValue() * (the_item->Get<RGWeapon>() ? gems_for_a_coin : 1) : 0;
}

std::string ItemSellPlaceGem::NameWithPrice() {
    const std::string price =
        AsksForVideo() ? GetStringWithColor(ScriptLocalization::Get("Object_tv"), 6) : Talk::Gems(std::to_string(GetItemValue()));
    return price + " " + Ware::NameOf(the_item);
}
void ItemSellPlaceGem::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || !the_item) return;
    Focus::Take(hero, object(), NameWithPrice(), 1.4f, Ware::RarityOf(the_item));
    if (hero->awake && hero->IsLocalPlayer()) Ware::ShowInfo(the_item);
}
void ItemSellPlaceGem::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

bool ItemSellPlaceGem::Triggerable(Ref<RGController>) {
    // An income factor of 0 bars seeds and materials but not weapons.
    return Ware::AsItem(the_item) && (itemType == emItemType::None || RealNameUtil::IncomeFactor() != 0);
}

void ItemSellPlaceGem::ItemTrigger(Ref<RGController> controller) {
    if (controller->IsLocalPlayer()) {
        if (Triggerable(controller)) {
            if (AsksForVideo())
                OfferVideo(controller);
            else
                SellForGems(controller);
        } else if (RealNameUtil::IncomeFactor() == 0)
            UICanvasRoot::Inst()->ShowMessage("anti/fail_to_get", 6, true);
        Focus::HideLabels();
    }
    controller->SetItemtf({});
}

void ItemSellPlaceGem::SellForGems(const Ref<RGController>& hero) {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    // Read before GetItem empties the stand, since GetItemValue gives 0 from then on.
    const int price = GetItemValue();
    if (!RGSaveManager::Inst()->ConsumeGem(price)) {
        if (canvas) canvas->ShowUIWindowShop();
        return;
    }
    ShowTalk(hero->object(), GetStringWithColor("-" + std::to_string(price), gem_colour));
    if (canvas) canvas->UpdateGemText();
    GetItem(hero);
}

void ItemSellPlaceGem::OfferVideo(const Ref<RGController>& hero) {
    if (!AdsUtil::IsRewardVideoReady(AdsUtil::RoomSeller)) return ShowTalk(hero->object(), ScriptLocalization::Get("I_no_signal"));
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    const Ref<Object> question = Clone(ResourcesUtil::Load("ui_switch"), canvas->temp_ui);
    question->SetLocalScale(1);
    question->SetLocalPosition({});
    question->Get<UISwitch>()->SetQuestionText(this, ScriptLocalization::Get("Object_tv") + "?");
    canvas->ShowTempUI();
}
void ItemSellPlaceGem::BtnClick1() {
    AdsUtil::SetVideoFailListener(UIWinodwShop::HideUILoading);
    // The video takes a while, so the stand and its ware are looked at again when it ends, and the
    // hero is looked up only then.
    AdsUtil::SetVideoCompleteListener([stand = Ref<ItemSellPlaceGem>(this)] {
        UIWinodwShop::HideUILoading();
        if (stand && stand->the_item) stand->GetItem(Focus::OwnHero());
    });
    // Before the video: one that fails at once must find the cover to take it away.
    UIWinodwShop::ShowUILoading();
    UICanvas::GetInstance()->HideTempUI();
    AdsUtil::ShowRewardVideo(AdsUtil::RoomSeller);
}
void ItemSellPlaceGem::BtnClick2() { UICanvas::GetInstance()->HideTempUI(); }

void ItemSellPlaceGem::GetItem(const Ref<RGController>& hero) {
    // While the counter is below the limit, the entry becomes null and will be refilled, even if
    // the room is left before the keeper arrives. At the limit it stays with count 0, which
    // CreateComodity reads as sold out.
    if (ItemRoomSeller::HasWaresLeft())
        Stock() = nullptr;
    else
        Stock() = std::make_shared<RoomComodityData>(RoomComodityData{the_item->name, 0});
    // The stand forgets the ware before the hero gets it, so whatever the handover sets off finds
    // nothing left to sell.
    const Ref<Object> sold = std::exchange(the_item, nullptr);
    ItemForge::GiveToPlayer(sold);  // it counts now, and he is only told when he takes it
    ItemData::Save();
    Ware::Give(sold, hero);
    Get<BoxCollider>()->SetEnabled(false);
    // Whoever stands between two would buy with his next press what lies beside it.
    for (const Ref<ItemSellPlaceGem>& beside : object()->Parent()->GetAllInChildren<ItemSellPlaceGem>())
        if (const Ref<Collider> reach = beside->Get<Collider>(); reach->Enabled()) StartRoutine(Focus::RestUntilLeft(reach));
    Focus::HideName();
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    if (const Ref<ItemRoomSeller> keeper = roomSeller()) keeper->ChangeCommodity(this);
}

int ItemRoomSeller::maxRefreshTime() { return Application::Given().debug ? 100 : 6; }
// With a limit of 6, a counter of 5 still allows one more draw, and 6 ends the day.
bool ItemRoomSeller::HasWaresLeft() { return ItemData::data().sellerRefreshTime < maxRefreshTime(); }
// Each counted draw makes the next refresh dearer: with an item_value of 10 and a counter of 3 he
// asks 40.
int ItemRoomSeller::GetItemValue() { return item_value * (ItemData::data().sellerRefreshTime + 1); }

void ItemRoomSeller::WhenCreated() {
    Keeper::WhenCreated();
    ShowWhetherSoldOut();
    CallLater("ShowWhetherSoldOut", 0);  // the room may find only now that a new day has begun
}
// Once sold out, he shows "talk" and loses his collider, so nobody can pay him for a refresh that
// would bring nothing.
void ItemRoomSeller::ShowWhetherSoldOut() {
    Find("talk")->SetActive(!HasWaresLeft());
    Get<Collider>()->SetEnabled(HasWaresLeft());
}
void ItemRoomSeller::OnItemTriggerState(int) {
    ShowTap(ScriptLocalization::Get("item/seller_refresh") + GetStringWithColor(" " + std::to_string(GetItemValue()), gem_colour), false);
}
void ItemRoomSeller::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerSuccess(controller);
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    ShowTalk(object(), ScriptLocalization::Get("I_businessman_talk"));
}

CLASS(ItemSellPlaceGem, RGItem) {
    FIELDS(audio_clip, replace_clip, index, itemType, minLevel, maxLevel, unlockByTv, additionObjects);
    // CallLater names this method in a string, as it does ShowWhetherSoldOut below, so a new name
    // has to be changed in both places.
    METHODS(CreateComodity);
}
CLASS(ItemRoomSeller, RGStateItem) {
    FIELDS(audio_clip);
    METHODS(ShowWhetherSoldOut);
    PATHS("talk");
}
