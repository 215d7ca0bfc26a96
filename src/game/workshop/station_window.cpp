/*
 * Shows what can be researched and carries the research out. Flush builds one row for each listed
 * blueprint and for each skin that is made from materials. Choosing a row runs its stored
 * function, which fills one of two detail panels and remembers the selection. The research buttons
 * read that selection: one pays for a blueprint and may hand out the finished weapon or mech, the
 * other unlocks a skin. Both check again before they spend, and both end in Finish, which shows
 * the gain, ticks the row and closes the window.
 */
#include "game/workshop/station_window.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/companions/mounts/mech_infos.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/item_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/objects/focus.h"
#include "game/objects/item_pickable.h"
#include "game/run/music_manager.h"
#include "game/sdk/analytics.h"
#include "game/weapons/weapon.h"
#include "game/windows/colours.h"
#include "game/windows/cost_rows.h"
#include "game/windows/ui_util.h"
#include "game/workshop/blueprint_name.h"
#include "game/workshop/pieces.h"
#include "game/workshop/weapon_numbers.h"

CLASS(UIWeaponStation, RGUIWindow) {
    FIELDS(audio_clip, mechInfoSprites, items);
    METHODS(OnClick_Research, OnClick_Research_Skin, SetupNavigation, HideWindow);
    PATHS("review_panel/item_list/view/content/item/icon/done", "review_panel/item_list/view/content/item/held", "detail_panel/panel/title",
          "detail_panel/panel/icon", "detail_panel/panel/numbers", "detail_panel/panel/desc", "detail_panel/panel/materials",
          "detail_panel/btn_confirm", "skin_detail_panel/panel/title", "skin_detail_panel/panel/icon", "skin_detail_panel/panel/materials",
          "skin_detail_panel/btn_confirm");
}

static constexpr int rarest = 5;  // the colour of skills and skins
static constexpr Vec2 row_picture{104, 56}, detail_picture{240, 160};

static emBluePrintStatus StatusOf(const std::string& blueprint) { return ItemData::data().GetBluePrintStatus(blueprint); }
static bool Researched(const std::string& blueprint) { return StatusOf(blueprint) == emBluePrintStatus::Researched; }
// A mech without an entry gets an empty sprite, for which FitPicture hides the image.
static Sprite MechPicture(const std::string& name) {
    const MechInfos::MechInfo* info = MechInfos::info().GetMechInfo(name);
    return info ? info->sprite : Sprite();
}
static Sprite SkinPicture(emHero hero, int skin) { return RGSaveManager::Inst()->GetHeroUISprite(int(hero), skin); }

static ItemData::Cost CostOf(const SkinMaterialRelation& skin) {
    ItemData::Cost cost;
    // The loaded material is the key and its count is assigned, not added: of two entries for one
    // material, the later count holds.
    for (const SkinMaterialInfo& need : skin.material_list) cost[ResourcesUtil::Load(need.material)] = need.count;
    return cost;
}

void UIWeaponStation::WhenCreated() {
    RGUIWindow::WhenCreated();
    trItemList = Find("review_panel/item_list/view/content");
    item = trItemList->Child(0);
    trDetail = Find("detail_panel");
    trNumbers = trDetail->Find("panel/numbers");
    trMaterialList = trDetail->Find("panel/materials");
    txGunName = trDetail->Find("panel/title")->Get<Text>();
    txSkillDesc = trDetail->Find("panel/desc")->Get<Text>();
    imGun = trDetail->Find("panel/icon");
    btnResearch = trDetail->Find("btn_confirm");
    trSkinDetail = Find("skin_detail_panel");
    trSkinMaterialList = trSkinDetail->Find("panel/materials");
    txSkinName = trSkinDetail->Find("panel/title")->Get<Text>();
    imSkin = trSkinDetail->Find("panel/icon");
    btnResearchSkin = trSkinDetail->Find("btn_confirm");
    // The pattern row stays hidden for good; AddRow switches its copies on.
    for (const Ref<Object>& hidden : {item, trDetail, trSkinDetail}) hidden->SetActive(false);
}

void UIWeaponStation::ShowWindow() {
    if (!Open()) return;
    Flush();
    // Child 0 is the hidden pattern, so the first real row is child 1. An empty list selects
    // nothing.
    if (const Ref<Object> first = trItemList->Child(1)) first->Get<Selectable>()->Select();
}
void UIWeaponStation::HideWindow() { HideOnly(*this); }
void UIWeaponStation::SetupNavigation() { StartRoutine(LinkControls(items, 10)); }

// --- The list ---

struct UIWeaponStation::Row {
    std::string name;
    Sprite picture;
    std::string text;
    int rarity = rarest;
    emBluePrintStatus status{};
};

void UIWeaponStation::Flush() {
    for (const ItemInfoRow& row : ItemInfo::info().blueprints) {
        // A hidden blueprint stays out of the list until its status is something other than None.
        if (row.isHidden && StatusOf(row.name) == emBluePrintStatus::None) continue;
        const BlueprintName blueprint(row.name);
        // The name of a blueprint tells its kind and its target. The Create methods for weapons,
        // mechs and skills skip a target that didn't load, so such a blueprint gets no row.
        if (blueprint.kind == BlueprintName::weapon) CreateWeaponItem(ResourcesUtil::Load<RGWeapon>(blueprint.target), row.name);
        if (blueprint.kind == BlueprintName::mech) CreateMountItem(ResourcesUtil::Load<RGMountController>(blueprint.target), row.name);
        if (blueprint.kind == BlueprintName::skill)
            CreateSkillItem(ResourcesUtil::Load<RGController>(blueprint.target), blueprint.index, row.name);
        if (blueprint.kind == BlueprintName::skin) CreateSkinBlueprint(row.name);
    }
    // These skins have no blueprint. Their rows follow all the others and lead to the second
    // detail panel.
    for (const auto& [hero, skins] : SkinFragmentInfos::info().skin_material_dic)
        for (const SkinMaterialRelation& skin : skins) CreateSkinItem(hero, skin);
}

// Makes a row and ties `showDetail` to its toggle. The function is kept in the handler, so it must
// hold copies of what it uses, not references to the loop in Flush.
void UIWeaponStation::AddItem(const Row& row, std::function<void()> showDetail) {
    const Ref<Object> made = AddRow(item);
    made->name = row.name;
    FitPicture(made->Find("icon"), row.picture, row_picture);
    // The tick and the mark for a held blueprint exclude each other, as the status has one value;
    // with None both are off.
    made->Find("icon/done")->SetActive(row.status == emBluePrintStatus::Researched);
    made->Find("held")->SetActive(row.status == emBluePrintStatus::Got);
    const Ref<Text> text = made->Find("text")->Get<Text>();
    text->SetText(row.text);
    text->colour = UICanvas::Inst()->LevelColour(row.rarity);
    const Ref<Toggle> toggle = made->Get<Toggle>();
    toggle->on_change.Add(this, [this, toggle, showDetail = std::move(showDetail)](bool on) {
        // The toggle also reports when it is switched off, which happens to the old row when
        // another is chosen.
        if (!on) return;
        showDetail();
        // Has to follow showDetail, which decides which panel is active and so which button
        // belongs to the row.
        const Ref<Selectable> research = (trDetail->ActiveSelf() ? btnResearch : btnResearchSkin)->Get<Selectable>();
        toggle->right = research, research->left = toggle;  // not the cross, and not another row
        PlayClick();
    });
}

static Ref<ItemBluePrint> Blueprint(const std::string& name) { return ResourcesUtil::Load<ItemBluePrint>(name); }

// In the list, a blueprint that needn't be found is marked like one that was: a new player has no others.
static emBluePrintStatus ListedAs(const std::string& name) {
    // If noBlueprint is set, None turns into Got while Researched stays. Without a loaded
    // blueprint the stored status is used as it is. OnClick_Research reads the stored status
    // itself, not this one.
    const Ref<ItemBluePrint> blueprint = Blueprint(name);
    return blueprint && blueprint->noBlueprint && !Researched(name) ? emBluePrintStatus::Got : StatusOf(name);
}

// The function given to AddItem runs at each choice of the row, so the details and the state of
// the button are read anew each time.
void UIWeaponStation::CreateWeaponItem(Ref<RGWeapon> weapon, const std::string& blueprintName) {
    if (!weapon) return;
    AddItem(
        {weapon->Name(), PictureOf(weapon->object()), NameUtil::GetWeaponName(weapon->Name()), weapon->item_level, ListedAs(blueprintName)},
        [=, this] {
            // Remembered for HandOut, which makes a copy of it after the research.
            selectedObject = weapon->object();
            FlushDetails(weapon, Blueprint(blueprintName));
        });
}
void UIWeaponStation::CreateMountItem(Ref<RGMountController> mount, const std::string& blueprintName) {
    if (!mount) return;
    AddItem({mount->Name(), MechPicture(mount->Name()), mount->GetItemName(), mount->itemLevel, ListedAs(blueprintName)}, [=, this] {
        selectedObject = mount->object();
        FlushDetails(mount, Blueprint(blueprintName));
    });
}
void UIWeaponStation::CreateSkillItem(Ref<RGController> controller, int skillIndex, const std::string& blueprintName) {
    if (!controller) return;
    // The hero comes from the blueprint's name, the number of the skill from the caller.
    const std::string skill = NameUtil::GetSkillName(BlueprintName(blueprintName).hero, skillIndex);
    AddItem({controller->Name(), controller->skills.at(std::size_t(skillIndex)).icon,
             Format(ScriptLocalization::Get("blueprint_skill"), {"[" + skill + "]"}), rarest, ListedAs(blueprintName)},
            [=, this] {
                // Here the object is the hero himself, which HandOut recognises by his
                // RGController and doesn't copy.
                selectedObject = controller->object();
                selectedSkill = skillIndex;
                FlushDetails(controller, skillIndex, Blueprint(blueprintName));
            });
}
void UIWeaponStation::CreateSkinBlueprint(const std::string& blueprintName) {
    const BlueprintName skin(blueprintName);
    AddItem(
        {blueprintName, SkinPicture(skin.hero, skin.index), NameUtil::GetSkinName(skin.hero, skin.index), rarest, ListedAs(blueprintName)},
        [=, this] {
            // Clears what an earlier row left behind, or HandOut would give that weapon or mech
            // along with the skin.
            selectedObject = nullptr;
            FlushSkinDetail(skin.hero, skin.index, Blueprint(blueprintName));
        });
}
void UIWeaponStation::CreateSkinItem(emHero hero, const SkinMaterialRelation& skin_material) {
    const int skin = skin_material.skin_idx;
    // Skin 2 of hero 3 names its row "c3_s2". The mark comes from the unlocked skins in the save,
    // so it is either Researched or None, never Got.
    AddItem(
        {Format("c{0}_s{1}", {std::to_string(int(hero)), std::to_string(skin)}), SkinPicture(hero, skin), NameUtil::GetSkinName(hero, skin),
         rarest, DataUtil::GetSkinUnlock(int(hero), skin) ? emBluePrintStatus::Researched : emBluePrintStatus::None},
        [=, this] {
            // Read by OnClick_Research_Skin. The selected object stays as it was, because that
            // path never calls HandOut.
            selectedSkinMat = skin_material;
            FlushSkinDetails(hero, skin_material);
        });
}

// --- The chosen row ---

void UIWeaponStation::ShowWeaponDetail() {
    // Each part is set both ways, since the same panel serves weapons, mechs, skills and skins,
    // and keeps the state of the row before.
    trNumbers->SetActive(true);
    txSkillDesc->object()->SetActive(false);
    trSkinDetail->SetActive(false);
    trDetail->SetActive(true);
}
void UIWeaponStation::ShowSkillDetail() {
    // Borrows the switching of the panels, then swaps the numbers for the description; the order
    // matters, as the first call sets both the other way round.
    ShowWeaponDetail();
    trNumbers->SetActive(false);
    txSkillDesc->object()->SetActive(true);
}
// The common end of the details for everything with a blueprint. It also sets the selection that
// OnClick_Research pays for, so the panel and the purchase can't differ.
void UIWeaponStation::ShowBlueprint(Ref<ItemBluePrint> blueprint, Sprite picture, const std::string& title, bool researched) {
    selectedBlueprint = blueprint;
    FitPicture(imGun, picture, detail_picture, 2 * canvas_pixel);
    txGunName->SetText(title);
    FlushMaterials(blueprint);
    // A blueprint that hasn't been found keeps its button; OnClick_Research refuses it with a
    // message.
    btnResearch->SetActive(!researched);
}

void UIWeaponStation::FlushDetails(Ref<RGWeapon> weapon, Ref<ItemBluePrint> blueprint) {
    ShowWeaponDetail();
    ShowWeaponNumbers(trNumbers, weapon);
    ShowBlueprint(blueprint, PictureOf(weapon->object()), weapon->GetItemName(), Researched(blueprint->Name()));
}
void UIWeaponStation::FlushDetails(Ref<RGMountController> mount, Ref<ItemBluePrint> blueprint) {
    ShowWeaponDetail();
    ShowNumbers(
        trNumbers, mechInfoSprites,
        {std::to_string(mount->Get<RoleAttributePlayer>()->max_hp), std::to_string(mount->defence), Percent(mount->speedRate) + "%"});
    ShowBlueprint(blueprint, MechPicture(mount->Name()), mount->GetItemName(), Researched(blueprint->Name()));
}
void UIWeaponStation::FlushDetails(Ref<RGController> controller, int skillIndex, Ref<ItemBluePrint> blueprint) {
    ShowSkillDetail();
    txSkillDesc->SetText(controller->GetSkillDesc(skillIndex));
    // For a skill the save's list of unlocked skills decides whether the button is hidden, not the
    // status of the blueprint.
    ShowBlueprint(blueprint, controller->skills.at(std::size_t(skillIndex)).icon, controller->GetSkillName(skillIndex),
                  RGSaveManager::Inst()->GetSkillUnlock(int(BlueprintName(blueprint->Name()).hero), skillIndex));
}
void UIWeaponStation::FlushSkinDetail(emHero hero, int skinIndex, Ref<ItemBluePrint> blueprint) {
    ShowSkillDetail();
    // The description is filled with the name of the hero's skin 0, the title with that of the
    // chosen skin.
    txSkillDesc->SetText(Format(ScriptLocalization::Get("station/skin_of"), {NameUtil::GetSkinName(hero, 0)}));
    ShowBlueprint(blueprint, SkinPicture(hero, skinIndex), NameUtil::GetSkinName(hero, skinIndex), Researched(blueprint->Name()));
}
void UIWeaponStation::FlushSkinDetails(emHero hero, const SkinMaterialRelation& skin_material) {
    const int skin = skin_material.skin_idx;
    // The two panels take turns: AddItem asks whether the first is active to find the right
    // button.
    trDetail->SetActive(false);
    trSkinDetail->SetActive(true);
    FitPicture(imSkin, SkinPicture(hero, skin), detail_picture, 2 * canvas_pixel);
    txSkinName->SetText(NameUtil::GetSkinName(hero, skin));
    SetLabel(trSkinDetail->Find("panel/desc"), Format(ScriptLocalization::Get("station/skin_of"), {NameUtil::GetSkinName(hero, 0)}));
    btnResearchSkin->SetActive(!DataUtil::GetSkinUnlock(int(hero), skin));
    FlushSkinMaterial(skin_material);
}

void UIWeaponStation::FlushMaterials(Ref<ItemBluePrint> blueprint) {
    // The rows of the cost are filled first, and what CostRows::Show returns decides how the
    // button is coloured.
    ColorManager::ShowGold(btnResearch, CostRows::Show(trMaterialList, CostItem::OfResearch(blueprint)));
}
void UIWeaponStation::FlushSkinMaterial(const SkinMaterialRelation& skin_material) {
    ColorManager::ShowGold(btnResearchSkin, CostRows::Show(trSkinMaterialList, CostItem::Of(CostOf(skin_material))));
}

// --- Research ---

void UIWeaponStation::OnClick_Research() {
    if (!awake) return;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    // The same message answers a missing selection, a blueprint that isn't open and a lack of
    // materials.
    if (!selectedBlueprint) return SayTooFewMaterials(2);
    ItemData& own = ItemData::data();
    const std::string name = selectedBlueprint->Name();
    // A blueprint with noBlueprint is open until it is researched; another one must have the
    // status Got, so None and Researched are both refused.
    const bool open = selectedBlueprint->noBlueprint ? !Researched(name) : StatusOf(name) == emBluePrintStatus::Got;
    const ItemData::Cost cost = selectedBlueprint->researchMaterial();
    if (!open || !own.HasEnough(cost)) return SayTooFewMaterials(2);

    own.ConsumeMaterial(cost, false);  // one write holds the price and what it bought
    own.ResearchBlueprint(name);
    StatisticResearch(NameUtil::GetBlueprintName(name, true));
    btnResearch->SetActive(false);
    // Comes after the payment and the entry in the save, so nothing is handed out for a refused
    // research.
    HandOut();
    Finish(imGun->Get<Image>()->sprite, nameText());
}

// The first one of a weapon or a mech comes with its research.
void UIWeaponStation::HandOut() const {
    const Ref<RGController> hero = Focus::OwnHero();
    // Skills and skins end here: a skill has selected a hero, and a skin blueprint has selected
    // nothing.
    if (!hero || !selectedObject || selectedObject->Get<RGController>()) return;
    const Ref<Object> made = Clone(selectedObject, hero->Position());
    // The copy takes the name of its template, which cloning may have changed.
    made->name = selectedObject->name;
    if (const Ref<RGWeapon> weapon = made->Get<RGWeapon>()) {
        // The hero picks the weapon up first, then it goes through ItemForge like other weapons
        // that are given to him.
        weapon->ItemTrigger(hero);
        ItemForge::GiveToPlayer(made);
    }
    if (const Ref<RGMountController> mount = made->Get<RGMountController>()) {
        // The mech is mounted before KeepAll is called, so what is kept includes the new state.
        mount->Mount(hero);
        KeptAtHome::KeepAll();
    }
}

void UIWeaponStation::OnClick_Research_Skin() {
    if (!awake) return;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    if (!selectedSkinMat) return SayTooFewMaterials(2);
    const int hero = int(selectedSkinMat->hero), skin = selectedSkinMat->skin_idx;
    // The order of the checks below counts. HeroSkinUnlock changes the save, so it is asked last,
    // when the skin is known to be locked and the materials are known to suffice; if it fails, the
    // materials stay untouched.
    const ItemData::Cost cost = CostOf(*selectedSkinMat);
    // A skin may have a price in gems besides: nothing is spent unless that was paid.
    if (DataUtil::GetSkinUnlock(hero, skin) || !ItemData::data().HasEnough(cost) || !RGSaveManager::Inst()->HeroSkinUnlock(hero, skin))
        return SayTooFewMaterials(2);
    // The flag is true here and false in OnClick_Research: no further change to the item data
    // follows that could save this one with it.
    ItemData::data().ConsumeMaterial(cost, true);
    StatisticResearch(DataUtil::GetSkinName(hero, skin, true));
    btnResearchSkin->SetActive(false);
    Finish(imSkin->Get<Image>()->sprite, txSkinName->text);
}

// Takes the picture and the name from the panel that is still open, hence the closing at the end.
void UIWeaponStation::Finish(Sprite picture, const std::string& name) {
    UICanvas::GetInstance()->ShowUIWinowObject(picture, name);
    // The list isn't built again after a research, so the tick of the chosen row is set by hand.
    if (const Ref<Toggle> chosen = trItemList->Get<ToggleGroup>()->Active()) chosen->Find("icon/done")->SetActive(true);
    CloseBtnClick();
}

void UIWeaponStation::StatisticResearch(const std::string& blueprintName) {
    // Called after the price is paid and before the gain is shown. An exception that left this
    // method would cost the player the weapon or mech, so a failed report is only logged.
    try {
        TAUtil::Properties event = TAUtil::GetDicGameProcess();
        event["name"] = blueprintName;
        TAUtil::Track("research_blueprint", event);
    } catch (const std::exception& error) { LogError(error.what()); }
}
