/*
 * Compares prices with what the player holds and shows the result in colours and numbers. CostItem
 * gathers the needed and held amounts from the saved data, and CostRows lays them out in a list
 * whose rows are reused. The amounts are read once when the costs are gathered, so a list must be
 * gathered and shown again after a purchase. GemButton instead looks at the purse in each frame.
 */
#include "game/windows/cost_rows.h"

#include <algorithm>

#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/item_pickable.h"
#include "game/windows/colours.h"

CLASS(GemButton, Behaviour) {}

void GemButton::EveryFrame() {
    const bool enough = RGSaveManager::Inst()->GetGem() >= price;
    // The button is repainted only when the answer changes. gold begins true, like the button's
    // own look, so a purse that is too small shows in the first frame.
    if (std::exchange(gold, enough) != enough) ColorManager::ShowGold(object(), enough);
}

std::vector<CostItem> CostItem::Of(const OrderedMap<Template, int>& materials) {
    std::vector<CostItem> costs;
    for (const auto& [item, count] : materials) costs.push_back({item, count, ItemData::data().GetMaterialCount(item->name)});
    return costs;
}

std::vector<CostItem> CostItem::OfResearch(const Ref<ItemBluePrint>& blueprint) {
    std::vector<CostItem> costs = Of(blueprint->researchMaterial());
    if (blueprint->noBlueprint) return costs;
    const bool found = ItemData::data().GetBluePrintStatus(blueprint->Name()) != emBluePrintStatus::None;
    // The blueprint counts as one needed, with 1 or 0 held, so Show's comparison covers it like
    // any material.
    costs.insert(costs.begin(), {blueprint->object(), 1, found ? 1 : 0, true});
    return costs;
}

bool CostRows::Show(const Ref<Object>& list, const std::vector<CostItem>& costs, bool gems_held) {
    while (list->ChildCount() < int(costs.size())) Clone(list->Child(0), list);
    // With three rows and two costs the third is hidden, not destroyed, and serves again later. No
    // costs hide even the first row, and the answer is then true.
    for (int i = 0; i < list->ChildCount(); ++i) {
        list->Child(i)->SetActive(i < int(costs.size()));
        if (i < int(costs.size())) Fill(list->Child(i), costs[std::size_t(i)], gems_held);
    }
    return std::ranges::all_of(costs, [](const CostItem& cost) { return cost.held >= cost.needed; });
}

void CostRows::Fill(const Ref<Object>& row, const CostItem& cost, bool gems_held) {
    const Ref<Object> picture = row->Child(0), flag = picture->Child(0);
    picture->Get<Image>()->sprite = cost.item->Child(0)->Get<SpriteRenderer>()->sprite;
    // A flagged item needs a second child with a SpriteRenderer, as its sprite and material are
    // taken for the flag.
    flag->SetActive(cost.blueprint || cost.item->name.find("skill") != std::string::npos);
    if (flag->ActiveSelf()) {
        const Ref<SpriteRenderer> makes = cost.item->Child(1)->Get<SpriteRenderer>();
        flag->Get<Image>()->sprite = makes->sprite;
        flag->Get<Image>()->material = makes->material;
    }
    Write(row->Child(1)->Get<Text>(), cost.needed, cost.held, gems_held || cost.item->name != ItemData::GemName);
}

// Exactly enough counts as enough: 5 needed and 5 held stay white, while 3 held give "5", "(3)"
// below it, and the lacking colour.
void CostRows::Write(const Ref<Text>& text, int needed, int held, bool show_held) {
    text->SetText(std::to_string(needed) + (show_held ? "\n(" + std::to_string(held) + ")" : ""));
    text->colour = held < needed ? lacking : Colour::white;
}
