/*
 * Lists what the player owns as cells cloned from hidden patterns, and lets a ticket be picked and
 * turned into a weapon. A tab calls for Refresh with a sum of kinds; Refresh drops the old cells
 * and the chosen ticket, adds a cell for each thing owned, and shows the empty sign if none came.
 * Choosing a ticket swaps the plain buttons for those that take it. The chest then gives the
 * weapon to the hero, while UITokenTicket, which lists tickets only, gives it to the token
 * machine.
 */
#include "game/workshop/chest_window.h"

#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/tables/item_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/lobby/machines/tickets.h"
#include "game/lobby/machines/token_machine.h"
#include "game/objects/focus.h"
#include "game/workshop/pieces.h"

CLASS(UIMaterialChest, RGUIWindow) {
    FIELDS(toggles, items);
    METHODS(OnClick_Tab, OnClickConfirm, SelectTabLeft, SelectTabRight, SetupNavigation, HideWindow);
    PATHS("items_list/view/content/material", "items_list/view/content/seed", "items_list/view/content/scroll",
          "items_list/view/content/ticket", "empty", "btn_back", "ticket_group");
}
CLASS(UITokenTicket, UIMaterialChest) {}

// The list's first four children are the patterns, and cells come after them. Clearing, the test
// for an empty list and the search for the first ticket all count from here, so a pattern added to
// the template has to raise this number.
static constexpr int patterns = 4;

static Ref<Object> Cell(const Ref<Object>& pattern, const std::string& name, const std::string& text, int count) {
    const Ref<Object> cell = AddRow(pattern);
    cell->name = name;
    SetLabel(cell->Find("text"), text);
    SetLabel(cell->Find("number"), std::to_string(count));
    return cell;
}

void UIMaterialChest::WhenCreated() {
    RGUIWindow::WhenCreated();
    itemList = Find("items_list/view/content");
    itemProto = itemList->Find("material");
    seedProto = itemList->Find("seed");
    scrollProto = itemList->Find("scroll");
    ticketProto = itemList->Find("ticket");
    for (int i = 0; i < patterns; ++i) itemList->Child(i)->SetActive(false);
    trEmpty = Find("empty");
    btnGroupNormal = Find("btn_back");
    btnGroupTicket = Find("ticket_group");
}
void UIMaterialChest::WhenStarted() { toggles.at(0)->Set(true); }
void UIMaterialChest::HideWindow() { HideOnly(*this); }
void UIMaterialChest::SetupNavigation() { StartRoutine(LinkControls(items, 0)); }

// --- Tabs ---

void UIMaterialChest::OnClick_Tab(int index) {
    // The index is a sum of kinds, not the tab's place: 4 means tickets. The place, which StepTab
    // needs, is looked up from the toggle that is on.
    for (std::size_t i = 0; i < toggles.size(); ++i)
        if (toggles[i]->is_on) currentTabIndex = int(i);
    Refresh(index);
}
void UIMaterialChest::StepTab(int by) {
    const int count = int(toggles.size());
    // The count is added because % keeps the sign in C++: from tab 0 of 3, a step of -1 gives (0 -
    // 1 + 3) % 3 = 2, the last one. Stepping on from the last leads to the first.
    const Ref<Toggle> tab = toggles.at(std::size_t((currentTabIndex + by + count) % count));
    tab->Set(true);
    tab->Select();
}

void UIMaterialChest::Refresh(int index) {
    // The chosen ticket's cell is about to go. Kept, the name could still be confirmed without a
    // cell that shows it.
    selectedTicket.clear();
    SwitchBtnGroup(false);
    ClearRows(itemList, patterns);
    const ItemData& own = ItemData::data();
    // Each kind is a bit of its own, so 5 would list materials and tickets together.
    if (index & materials)
        for (const ItemInfoRow& row : ItemInfo::info().materials)
            if (row.name != ItemData::GemName) CreateItem(row.name, own.GetMaterialCount(row.name));
    if (index & seeds)
        for (const ItemInfoRow& row : ItemInfo::info().seeds) CreateSeedItem(row.name, own.GetSeedCount(row.name));
    if (index & tickets)
        for (const auto& [name, count] : own.tokenTickets) CreateTicketItem(name, GunTokenTicket::CountLeft(name));
    const bool lists = itemList->ChildCount() > patterns;
    itemList->SetActive(lists);
    trEmpty->SetActive(!lists);
    Find("items_list")->Get<ScrollView>()->SetPosition({0, 1});
}

void UIMaterialChest::CreateItem(const std::string& materialName, int materialCount) {
    // Nothing is loaded for a count of 0, and a name that has no template gets no cell.
    const Ref<ItemPickable> item = materialCount > 0 ? ResourcesUtil::Load<ItemPickable>(materialName) : nullptr;
    if (!item) return;
    // Whatever has "skill" in its name is shown as a scroll.
    const bool teaches = materialName.find("skill") != std::string::npos;
    ShowPickable(Cell(teaches ? scrollProto : itemProto, materialName, item->NameOfOne(), materialCount)->Find("img"), item->object(), 58);
}
void UIMaterialChest::CreateSeedItem(const std::string& seedName, int seedCount) {
    const Template seed = seedCount > 0 ? ResourcesUtil::Load(seedName) : Template();
    if (!seed) return;
    // "rose_seed" looks up "rose". Without "_seed" in it, the whole name is looked up.
    const std::string plant = ScriptLocalization::Get(seedName.substr(0, seedName.find("_seed")));
    ShowPickable(Cell(seedProto, seedName, plant, seedCount)->Find("img"), seed, 58);
}
void UIMaterialChest::CreateTicketItem(const std::string& ticketName, int count) {
    if (count < 1) return;
    const Ref<Object> cell = Cell(ticketProto, ticketName, NameUtil::GetTokenTicketName(ticketName, true), count);
    // A ticket without a template of its own borrows the common prototype. It is cloned because
    // SetTokenName changes the object, and the clone is destroyed as soon as its picture is in the
    // cell.
    const bool own_template = Content::HasTemplate(ticketName);
    const Ref<Object> shown = Clone(own_template ? ResourcesUtil::Load(ticketName) : ItemTokenTicket::Prototype()->object());
    shown->Get<ItemTokenTicket>()->SetTokenName(ticketName);
    ShowPickable(cell->Find("img"), shown, 72);
    DestroyNow(shown);
    // The name is captured by value, as the cell outlives this call. Only switching on counts: a
    // ticket that loses its mark must not become the chosen one.
    cell->Get<Toggle>()->on_change.Add(this, [this, ticketName](bool on) {
        if (on) OnSelectTicket(ticketName);
    });
}

// --- Tickets ---

void UIMaterialChest::OnSelectTicket(const std::string& ticketName) {
    // The name has to be set first, since SwitchBtnGroup shows the ticket buttons only when there
    // is one.
    selectedTicket = ticketName;
    SwitchBtnGroup(true);
}
void UIMaterialChest::SwitchBtnGroup(bool ticket) {
    isTicket = ticket && !selectedTicket.empty();
    btnGroupNormal->SetActive(!isTicket);
    btnGroupTicket->SetActive(isTicket);
}

void UIMaterialChest::OnClickConfirm() {
    if (!awake || selectedTicket.empty()) return;
    Focus::OwnHero()->PickUpItem(ItemTokenTicket::CreateWeapon(selectedTicket)->object(), false);
    CloseBtnClick();
}

// The base version isn't called, as there is no tab to switch on here. The first ticket is
// selected for the keys, if there is one.
void UITokenTicket::WhenStarted() {
    Refresh(tickets);
    if (const Ref<Object> first = itemList->Child(patterns)) first->Get<Selectable>()->Select();
}
void UITokenTicket::OnClickConfirm() {
    if (!awake || selectedTicket.empty()) return;
    // The weapon is made before the window closes and handed over after that. Without a machine
    // the window just closes.
    const Ref<GunTokenTicket> ticket = ItemTokenTicket::CreateWeapon(selectedTicket);
    CloseBtnClick();
    if (machine) machine->ReceiveTicket(ticket, selectedTicket, ticket->tokenType);
}
