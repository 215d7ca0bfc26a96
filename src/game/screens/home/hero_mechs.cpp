// The choice window at the mech bay: the player steps through the mechs, looks at one's numbers and costs, and builds it.
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/item_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/forge.h"
#include "game/objects/focus.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/screens/home/hero_buttons.h"
#include "game/screens/home/hero_choice.h"
#include "game/windows/cost_rows.h"
#include "game/windows/ui_util.h"
#include "game/workshop/mech_dialog.h"
#include "game/workshop/pieces.h"
#include "game/workshop/weapon_numbers.h"

// The hero waits here while the window is open; LeaveMechBay puts him back at playerPosition.
static constexpr Vec2 out_of_sight{-100, -100};

static std::string MechName(int index) { return "m_mech_" + std::to_string(index); }
// The result of the lookup is dereferenced at once, so the mech must bear a name that the table
// knows.
static const MechInfos::MechInfo& InfoOf(const Ref<RGMountController>& mech) { return *MechInfos::info().GetMechInfo(mech->Name()); }

// The copy gets the name it was loaded by, because the cost lookup, the title and parked_mech all
// go by a mech's name.
static Ref<RGMountController> Park(const std::string& name, const Ref<Object>& bay) {
    const Ref<Object> made = Clone(ResourcesUtil::Load(name), bay);
    made->name = name;
    made->SetLocalPosition({});
    return made->Get<RGMountController>();
}

// A mech is taller than the heroes for whom the window moves the camera.
static void FrameMech() {
    // A tween still running would overwrite the size set below.
    KillTweens(Camera::Main()->object());
    Camera::Main()->size = 3.6f;
}

// The camera jumps: what it watched is far away.
static void CutTo() {
    if (const Ref<CameraFollow> follow = GameUtil::CameraFollower()) follow->Jump();
}

// Opening swaps the parked mech for one on show and sends the hero away. A second call while the
// window is open would store out_of_sight as playerPosition and leave the hero there, hence the
// first check.
void UIChoseHero::GetChoiceMech(Ref<Object> container) {
    if (awake) return;
    mode = emMode::Mech;
    Answered();
    playerPosition = Focus::OwnHero()->Position();
    Focus::OwnHero()->SetPosition(out_of_sight);
    Focus::OwnHero()->awake = false;  // the keys belong to the window
    _skin_index = 0;
    mechContainer = container;
    // The name has to be read before RefreshMech, which destroys whatever stands in the bay. It
    // stays empty if the bay was empty, and BackFromMech then puts nothing back.
    const Ref<RGMountController> parked = container->GetInChildren<RGMountController>();
    parked_mech = parked ? parked->Name() : "";
    RefreshMech();
    AimAt(container, {0, 1});
    CutTo();
    ShowMechs();
    hero_name->SetText(ScriptLocalization::Get(MechName(_skin_index)));
    UICanvas::GetInstance()->EndTempMessage();
    UICanvas::GetInstance()->anim->SetBool("show", false);
}

// A hidden mech stays hidden only as long as its blueprint status is None; with a further status
// it can be stepped to.
bool UIChoseHero::MechHidden(int entry) const {
    const MechInfos::MechInfo& info = MechInfos::info().mechInfos.at(std::size_t(entry));
    return info.isHidden && ItemData::data().GetBluePrintStatus(info.unlockKey) == emBluePrintStatus::None;
}

// Used on opening and again when the player comes back from the close-up. FrameMech follows
// ShowSkinUI so that the mech's camera size is the one that holds.
void UIChoseHero::ShowMechs() {
    ShowSkinUI();
    FrameMech();
    ui_mask_down->ShowBtnMech(mech, 0, true);
    RefreshChoices();
    SelectControl();
}

// Replaces everything in the bay with the mech at _skin_index. It is for show only: colliders off
// and inBuild set, both of which BuildMech reverses when it is paid for.
void UIChoseHero::RefreshMech() {
    if (!mechContainer) return;
    for (const Ref<RGMountController>& old : mechContainer->GetAllInChildren<RGMountController>()) DestroyNow(old->object());
    mech = Park(MechName(_skin_index), mechContainer);
    for (const Ref<Collider>& collider : mech->object()->GetAll<Collider>()) collider->SetEnabled(false);
    mech->inBuild = true;
    mech->CheckGray();
    hero_name->SetText(ScriptLocalization::Get(mech->unlocked() ? mech->Name() : "mech/lock"));
}

// --- One mech, close up ---

void UIChoseHero::ShowMechPanels(bool show) {
    // Whatever the last call covered is switched on again first. The walk below notes only active
    // parts, so on a repeated show the parts still hidden would be missed and never come back.
    for (const Ref<Object>& part : std::exchange(covered, {})) part->SetActive(true);
    if (show) covered.push_back(Find("star_bar"));
    for (const char* side : {"ui_left", "ui_rigjt"})
        for (int i = 0; const Ref<Object> part = Find(side)->Child(i); ++i)
            if (part->name == "mech_panel")
                part->SetActive(show);
            else if (show && part->ActiveSelf())
                covered.push_back(part);
    for (const Ref<Object>& part : covered) part->SetActive(false);
}

void UIChoseHero::RefreshMechDetail() {
    ShowMechPanels(true);
    // The bar is 35 wide per quarter, held between .1 and 4 quarters, so it runs from 3.5 to 140
    // and never vanishes.
    const auto show = [&](const char* name, const std::string& number, float quarters) {
        const Ref<Object> line = Find("ui_left/mech_panel")->Find(name);
        SetLabel(line->Find("Text"), number);
        line->Find("Image")->Get<Place>()->SetSize({Clamp(quarters, .1f, 4.f) * 35, 24});
    };
    const int health = mech->Get<RoleAttributePlayer>()->max_hp;
    // The division is between whole numbers: 7 health gives 5 / 2 = 2 quarters, a bar 70 wide.
    show("value1", std::to_string(health), float((health - 2) / 2));
    show("value2", std::to_string(mech->defence), float(mech->defence * 2));
    // A speedRate of .1 gives (10 + 20) / 10 = 3 quarters, a bar 105 wide.
    show("value3", Percent(mech->speedRate), (mech->speedRate * 100 + 20) / 10);

    const ItemData::Cost cost = CostOf(InfoOf(mech));
    const bool enough = ItemData::data().HasEnough(cost);
    CostRows::Show(Find("ui_rigjt/mech_panel/materials"), CostItem::Of(cost), true);
    const Ref<Text> title = Find("ui_rigjt/mech_panel/title")->Get<Text>();
    title->SetText(ScriptLocalization::Get(enough ? "I_material" : "object/no_enough_material"));
    title->colour = enough ? Colour::white : CostRows::lacking;
    ui_mask_down->ShowBtnMech(mech, 0, enough);
}

// --- Answers ---

void UIChoseHero::ConfirmMech() {
    // One button serves two steps: in skin_mode it opens the close-up with the costs, outside it
    // the mech is built. A press that building.Press() answers with true does nothing.
    if (!mech || building.Press()) return;
    if (!skin_mode) return BuildMech();
    ShowCharInfoUI();
    FrameMech();
    RefreshMechDetail();
    PlayClick();
}

void UIChoseHero::BuildMech() {
    ItemData& own = ItemData::data();
    const ItemData::Cost cost = CostOf(InfoOf(mech));
    // An empty cost means that the mech can't be built, not that it is free. The materials are
    // counted again here, whatever the button showed.
    if (cost.empty() || !own.HasEnough(cost)) return;
    for (const Ref<Collider>& collider : mech->object()->GetAll<Collider>()) collider->SetEnabled(true);
    mech->inBuild = false;
    // Save comes last, after the payment and KeepAll, so that both are done before anything is
    // written.
    own.ConsumeMaterial(cost, false);
    KeptAtHome::KeepAll();
    ItemData::Save();
    // The mech now belongs to the bay. Letting go of it keeps BackFromMech from destroying it.
    mech = nullptr;
    LeaveMechBay();
    RGMusicManager::Inst()->PlayEffect(start_clip);
}

// From the close-up this leads back to the row of mechs; from there it leaves the bay, and the
// mech on show makes way for a new copy of the parked one.
void UIChoseHero::BackFromMech() {
    PlayClick();
    if (!skin_mode) return ShowMechs();
    if (mech) DestroyNow(mech->object());
    if (!parked_mech.empty()) Park(parked_mech, mechContainer);  // it was paid for, and only made way
    if (mechDialog) mechDialog->OnClick_Cancel();
    LeaveMechBay();
}

// Undoes what GetChoiceMech did to hero, camera and HUD, for building and going back alike. The
// hero is moved and the camera's targets are replaced before CutTo, so the jump ends at him.
void UIChoseHero::LeaveMechBay() {
    const Ref<RGController> hero = Focus::OwnHero();
    hero->SetPosition(playerPosition);
    hero->awake = true;
    if (const Ref<CameraFollow> follow = GameUtil::CameraFollower()) {
        follow->targets.clear();
        follow->AddTarget(hero->camera_focus ? hero->camera_focus : hero->object());
    }
    CutTo();
    HideUI();
    UICanvas::GetInstance()->anim->SetBool("show", true);
}
