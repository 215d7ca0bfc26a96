/*
 * Lets the player pick a weapon by kind, look at its numbers and price, and have the forge make
 * it. Opening chooses a tab, the tab's toggle leads to FlushType, and FlushTypes builds a row for
 * each weapon that may be forged. A row opens the detail panel, whose confirm button takes the
 * materials, passes the weapon's name to the forge and closes the window. selectedWeapon ties
 * these steps together: it marks the row, sets the price and tells where the selection returns on
 * cancel.
 */
#include "game/workshop/forge_window.h"

#include <algorithm>

#include "game/data/saves/item_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/sdk/analytics.h"
#include "game/weapons/weapon.h"
#include "game/windows/colours.h"
#include "game/windows/cost_rows.h"
#include "game/windows/ui_util.h"
#include "game/workshop/pieces.h"
#include "game/workshop/weapon_numbers.h"

CLASS(UIForge, RGUIWindow) {
    FIELDS(forgableCount, items);
    METHODS(FlushType, OnClick_DetailConfirm, OnClick_DetailCancel, MoveToolbar, SetupNavigation, HideWindow);
    PATHS("review_panel/taps", "review_panel/item_list/view/content/item", "review_panel/empty_text", "review_panel/kind",
          "detail_panel/panel/title", "detail_panel/panel/icon", "detail_panel/panel/numbers", "detail_panel/panel/materials");
}

// The detail shows this price and OnClick_DetailConfirm charges it, both worked out here from the
// weapon, so that they can't differ. Materials are named by the weapon, but counted by their
// loaded templates.
static ItemData::Cost CostOf(const Ref<RGWeapon>& weapon) {
    ItemData::Cost cost;
    for (const auto& [material, count] : weapon->GetMaterials()) cost[ResourcesUtil::Load(material)] = count;
    return cost;
}

// Several types can share a tab: Gun and Rifle both give 1, and Laser, Hold and ShortLaser give 4.
// The numbers are places in toolbarItems, so they have to follow the order of the tabs in the
// template. A type without a tab gives -1, which a caller must not use as a place.
int UIForge::GetWeaponTypeOrder(emWeaponType type) {
    using enum emWeaponType;
    static const std::map<emWeaponType, int> type2Order = {{Pistol, 0},     {Gun, 1},  {Rifle, 1}, {ShotGun, 2}, {Rocket, 3},
                                                           {Laser, 4},      {Hold, 4}, {Bow, 5},   {Sword, 6},   {Spear, 6},
                                                           {ShortLaser, 4}, {Axe, 6},  {Staff, 7}, {Throw, 8},   {Strange, 9}};
    const auto tab = type2Order.find(type);
    return tab == type2Order.end() ? -1 : tab->second;
}

void UIForge::WhenCreated() {
    RGUIWindow::WhenCreated();
    scrollRect = Find("review_panel/item_list")->Get<ScrollView>();
    trItemList = scrollRect->content->object();
    // The first child is the pattern for the rows. It stays in the list, hidden, which is why rows
    // are counted from 1 everywhere below.
    item = trItemList->Child(0);
    txEmpty = Find("review_panel/empty_text");
    trDetial = Find("detail_panel");
    trMaterialList = trDetial->Find("panel/materials");
    const Ref<Object> tabs = Find("review_panel/taps");
    for (int i = 0; i < tabs->ChildCount(); ++i) toolbarItems.push_back(tabs->Child(i));
    item->SetActive(false);
    trDetial->SetActive(false);
}

void UIForge::ShowWindow(Ref<ItemForge> opener) {
    // Must be set before anything is confirmed, since OnClick_DetailConfirm calls the forge
    // without a check. The other ShowWindow leaves it as it is.
    forge = opener;
    ShowWindow();
}
void UIForge::ShowWindow() {
    // A window that was already open keeps the tab the player is on.
    if (Open()) CheckTap();
}
void UIForge::HideWindow() { HideOnly(*this); }
void UIForge::SetupNavigation() { StartRoutine(LinkControls(items, 0)); }

// --- Tabs ---

bool UIForge::FoundOften(const std::string& weapon) const { return StatisticData::data().GetObtainTime(weapon) >= forgableCount; }

// It opens on the first kind of weapon that was found often. Meant so: that kind's list may be empty, for not all can be forged.
void UIForge::CheckTap() {
    // Empty until a weapon counts. With a Bow (5) and a ShotGun (2) found often it ends at 2. With
    // none found the window opens on tab 0, and max also lifts a -1 to that.
    std::optional<int> lowest;
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons)
        if (row.type != emWeaponType::Token && FoundOften(row.name)) {
            const int tab = GetWeaponTypeOrder(row.type);
            lowest = std::min(lowest.value_or(tab), tab);
        }
    const Ref<Toggle> tab = toolbarItems.at(std::size_t(std::max(lowest.value_or(0), 0)))->Get<Toggle>();
    tab->Set(true);
    tab->Select();
}

void UIForge::MoveToolbar(int move) {
    // Stops at both ends instead of going round: a step of -1 on tab 0 stays there.
    const int tab = Clamp(currentToolbarIndex + move, 0, int(toolbarItems.size()) - 1);
    Log("MoveToolbar Count " + std::to_string(toolbarItems.size()));
    Log("MoveToolbar " + std::to_string(tab));
    const Ref<Toggle> toggle = toolbarItems[std::size_t(tab)]->Get<Toggle>();
    toggle->Set(true);
    toggle->Select();
}

void UIForge::FlushType(const std::string& typesStr) {
    std::vector<emWeaponType> types;
    // The string lists enumerators by name, such as "Gun,Rifle". Each has to be a real one, as
    // value() has nothing to give otherwise. The first alone decides the tab, so the types of one
    // string should belong to the same one.
    for (const std::string& name : Split(typesStr, ',')) types.push_back(ValueOf<emWeaponType>(name).value());
    const int index = GetWeaponTypeOrder(types.at(0));
    const Ref<Object> tab = toolbarItems.at(std::size_t(index));
    if (!tab->Get<Toggle>()->is_on) return;  // the tab that is left calls, too
    // Set only after the check above; otherwise the tab being left could overwrite the place of
    // the new one, and MoveToolbar would count from the wrong tab.
    currentToolbarIndex = index;
    SetLabel(Find("review_panel/kind"), ScriptLocalization::Get("forge/" + tab->name));
    FlushTypes(types);
}

void UIForge::FlushTypes(const std::vector<emWeaponType>& types) {
    ClearRows(trItemList);
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons)
        if (row.forgeable && std::ranges::count(types, row.type) &&
            (FoundOften(row.name) || ItemInfo::IsBlueprintUnlocked("blueprint_" + row.name)))
            AddWeapon(ResourcesUtil::Load<RGWeapon>(row.name));
    // More than one child means that at least one row stands beside the pattern.
    const bool offers = trItemList->ChildCount() > 1;
    txEmpty->SetActive(!offers);
    trItemList->SetActive(offers);
    scrollRect->SetPosition({0, 1});
    // The rows are new and carry no mark yet, while the detail may still be open from before.
    MarkChosen();
}

// The row whose weapon the detail shows looks chosen. It stays a button: pressed again, it leads back to the detail.
void UIForge::MarkChosen() {
    // A closed detail counts as no choice, even though selectedWeapon is kept. Callers therefore
    // open or close the panel first and mark the rows afterwards.
    const std::string chosen = trDetial->ActiveSelf() && selectedWeapon ? selectedWeapon->Name() : "";
    for (int i = 1; i < trItemList->ChildCount(); ++i)
        trItemList->Child(i)->Get<Image>()->sprite = Sprite::Named(trItemList->Child(i)->name == chosen ? "ui_card.1" : "ui_card");
}

void UIForge::AddWeapon(const Ref<RGWeapon>& weapon) {
    const Ref<Object> row = AddRow(item);
    // MarkChosen and OnClick_DetailCancel find the row again by this name.
    row->name = weapon->Name();
    FitPicture(row->Child(0), PictureOf(weapon->object()), {104, 56});
    const Ref<Text> name = row->Child(1)->Get<Text>();
    name->SetText(weapon->GetItemName());
    name->colour = UICanvas::Inst()->LevelColour(weapon->item_level);
    // The row's button holds its own reference to the weapon, because the argument is gone by the
    // time it is pressed.
    row->Get<Button>()->on_click.Add(this, [this, weapon] { OnClickButton(weapon); });
}

// --- The chosen weapon ---

void UIForge::OnClickButton(Ref<RGWeapon> weapon) {
    PlayClick();
    selectedWeapon = weapon;
    trDetial->SetActive(true);
    FitPicture(trDetial->Find("panel/icon"), PictureOf(weapon->object()), {240, 160}, 2 * canvas_pixel);
    SetLabel(trDetial->Find("panel/title"), weapon->GetItemName());
    ShowWeaponNumbers(trDetial->Find("panel/numbers"), weapon);
    const Ref<Object> confirm = trDetial->Find("btn_confirm");
    ColorManager::ShowGold(confirm, CostRows::Show(trMaterialList, CostItem::Of(CostOf(weapon)), true));
    MarkChosen();
    // With keys or a pad the selection moves on to the confirm button; a player who taps needs
    // none.
    if (Selectable::ByKeys()) confirm->Get<Selectable>()->Select();
}

void UIForge::OnClick_DetailConfirm() {
    if (!awake || !selectedWeapon) return;
    const ItemData::Cost cost = CostOf(selectedWeapon);
    // Checked again at the press, before anything is taken. With too few materials nothing is
    // spent, and the player is back at the list with the window still open.
    if (!ItemData::data().HasEnough(cost)) {
        SayTooFewMaterials(1.5f);
        return OnClick_DetailCancel();
    }
    const std::string name = selectedWeapon->Name();
    trDetial->SetActive(false);
    ItemData::data().ConsumeMaterial(cost, false);  // the forge writes it, together with its rack
    forge->CreateWeapon(name);
    CloseBtnClick();
    // By now the materials are spent and the forge has its order. Reporting comes last and catches
    // its own errors, so a failure there is logged and undoes nothing.
    try {
        FirebaseUtil::LogEvent("forge", "weapon_name", name);
        TAUtil::Properties event = TAUtil::GetDicGameProcess();
        event["weapon_name"] = NameUtil::GetWeaponName(name, true);
        TAUtil::Track("forge_weapon", event);
    } catch (const std::exception& error) { LogError(error.what()); }
}

void UIForge::OnClick_DetailCancel() {
    // Closed before MarkChosen, which would otherwise still mark the row. selectedWeapon stays
    // set, for its row is what gets selected next; if another tab is listed by now and the row
    // isn't there, the current tab is selected instead.
    trDetial->SetActive(false);
    MarkChosen();
    PlayClick();
    // The pad goes back to where it came from.
    const Ref<Object> row = selectedWeapon ? trItemList->Find(selectedWeapon->Name()) : Ref<Object>();
    (row ? row : toolbarItems.at(std::size_t(currentToolbarIndex)))->Get<Selectable>()->Select();
}
