/*
 * Asks whether a mech shall be built and shows its numbers and its cost. ShowWindow looks up the
 * mech, fills a clone of the dialog and opens it. RefreshMaterials draws the cost and notes
 * whether the player has enough. The confirmation relies on that note: it either leaves for
 * onConfirm or only says that materials are missing.
 */
#include "game/workshop/mech_dialog.h"

#include "game/data/saves/item_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/windows/colours.h"
#include "game/windows/cost_rows.h"
#include "game/workshop/pieces.h"
#include "game/workshop/weapon_numbers.h"

CLASS(UIWindowMechDialog, RGUIWindow) {
    METHODS(OnClick_Confirm, OnClick_Cancel);
    PATHS("content/materials", "content/icon", "content/name_flag/text_need", "content/attribute/health/Text",
          "content/attribute/defence/Text", "content/attribute/speed/Text");
}

OrderedMap<Template, int> CostOf(const MechInfos::MechInfo& mech) {
    OrderedMap<Template, int> cost;
    // A material should be listed once: a second entry would replace the first count, not add to
    // it.
    for (const MechInfos::MaterialInfo& need : mech.materials) cost[need.material] = need.count;
    return cost;
}

Ref<UIWindowMechDialog> UIWindowMechDialog::ShowWindow(const std::string& mechName, Ref<Object> parent, std::function<void()> onConfirm,
                                                       std::function<void()> onCancel) {
    const MechInfos::MechInfo* mech = MechInfos::info().GetMechInfo(mechName);
    // Tested before anything is cloned, so an unknown name leaves no dialog behind.
    if (!mech) return LogError("There is no mech " + mechName), nullptr;
    const Ref<UIWindowMechDialog> dialog = Clone(ResourcesUtil::Load("window_mech_dialog"), parent)->Get<UIWindowMechDialog>();
    dialog->onConfirm = std::move(onConfirm);
    dialog->onCancel = std::move(onCancel);
    // Must be set before RefreshMaterials, which reads the cost through it.
    dialog->mechInfo = mech;
    const Ref<Object> content = dialog->Find("content");
    SetLabel(content->Find("attribute/health/Text"), std::to_string(mech->maxHp));
    SetLabel(content->Find("attribute/defence/Text"), std::to_string(mech->defence));
    SetLabel(content->Find("attribute/speed/Text"), Percent(mech->speed) + "%");
    SetLabel(content->Find("name_flag/text_need"), ScriptLocalization::Get(mech->name));
    FitPicture(content->Find("icon"), mech->sprite, {220, 160}, 2 * canvas_pixel);
    dialog->RefreshMaterials();
    dialog->Open();
    return dialog;
}

void UIWindowMechDialog::RefreshMaterials() {
    ColorManager::ShowGold(Find("btn_confirm"), CostRows::Show(Find("content/materials"), CostItem::Of(CostOf(*mechInfo)), true));
    // Not computed again on confirmation. If the materials change while the dialog is open,
    // RefreshMaterials has to be called again.
    enoughMaterial = ItemData::data().HasEnough(CostOf(*mechInfo));
}

void UIWindowMechDialog::OnClick_Confirm() {
    if (enoughMaterial)
        LeaveFor(onConfirm);
    else
        SayTooFewMaterials(1.5f);
}
