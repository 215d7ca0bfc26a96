/*
 * Runs the sandbox editor's screen: a bar of buttons, the panels below it, the tools handed to the
 * builder and the commands for the map. At most one sub-panel is open, held in currentSubPanel,
 * and the mask is shown with it. Commands that could lose work ask first and act in the dialog's
 * callback. Changing the slot, playing and importing first put the wanted map and run data in
 * place and then end in Reload, which builds the scene anew from them.
 */
#include "game/sandbox/editor/editor_window.h"

#include "game/characters/controller.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/setting_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/sandbox/editor/controls.h"
#include "game/sandbox/editor/panels.h"
#include "game/sandbox/map_check.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/sandbox/sharing/share_data_util.h"
#include "game/sandbox/tools.h"
#include "game/windows/dialog.h"
#include "game/windows/ui_util.h"
#include "game/windows/window.h"

// A camera size of 8 stands at 40 on the slider, and 32 on the slider gives 6.4.
static constexpr float zoom_steps = 5;   // of the slider, for one unit of the camera's size
static constexpr float row_height = 95;  // of the bar, which has two

static void Tell(const std::string& term) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTempMessage(term, 2, true);
}

// Needs a canvas. The window goes under the sandbox window where there is one, and bears the name
// it was loaded by.
Ref<Object> UIWindowSandbox::OpenAbove(const std::string& window) {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    const Ref<Object> made = Clone(ResourcesUtil::Load(window), canvas->windowSandbox ? canvas->windowSandbox->object() : canvas->object());
    made->name = window;
    return made;
}

// Takes a question that is ready to show, whereas AskFirst takes a term and looks up its text.
Ref<UIWindowDialog> UIWindowSandbox::Ask(const Ref<Object>& parent, const std::string& question, std::function<void()> onConfirm) {
    return UIWindowDialog::ShowDialog(parent, ScriptLocalization::Get("I_mul_tip6"), question, std::move(onConfirm));
}
Ref<UIWindowDialog> UIWindowSandbox::AskFirst(const std::string& term, std::function<void()> onConfirm) {
    return Ask(object(), ScriptLocalization::Get(term), std::move(onConfirm));
}

void UIWindowSandbox::WhenCreated() {
    topBars = Find("panel/button_bar_top");
    trSubPanel = Find("panel/sub_panels");
    btnShow = Find("panel/show_button");
    trHelp = Find("panel/guild_panel");
    windowCustomColor = Find("panel/custom_color_panel")->Get<SBWindowColorCustom>();
    cameraSlider = trSubPanel->Find("telescope_sub_panel")->GetInChildren<Slider>(true);
    tgFly = ControlAt<Toggle>(topBars, "fly_toggle");

    // The map is put right before its cameraSize is read for the slider.
    MapCheck::Correct(EditedMap());
    cameraSlider->Set(EditedMap().cameraSize * zoom_steps, false);
    windowCustomColor->object()->SetActive(false);
    trHelp->SetActive(false);
    tgFly->Set(SettingData::data().sandboxFlyable, false);
    RefreshMapIndexButton();
}

void UIWindowSandbox::WhenStarted() {
    // Behind the stick and the round buttons, which go on working while a panel is open.
    mask = Find("mask");
    mask->SetParent(object()->Parent(), false);
    mask->SetAsFirstSibling();
    StartRoutine(SetupNavigation());

    SandboxConfigData& config = SandboxConfigData::data();
    // The flag is cleared as it is read, so tips and help come by themselves only once; the save
    // below makes that last.
    if (!std::exchange(config.firstEnter, false)) return;
    MapManagerSandbox::Instance()->CreateTips();
    OnClick_Help();
    SandboxConfigData::Save();
}

void UIWindowSandbox::RefreshMapIndexButton() {
    const Ref<Object> slots = trSubPanel->Find("map_index_sub_panel");
    for (int i = 0; i < slots->ChildCount(); ++i) {
        const Ref<Object> slot = slots->Child(i);
        if (slot->name.find("button_map_") == slot->name.npos) continue;
        // A child's position, not the number in its name, is compared with mapIndex. So the slots'
        // buttons must stay in the order of the maps, with no other child before them.
        const bool current = i == SandboxConfigData::data().mapIndex;
        slot->Get<Image>()->sprite = current ? btnPressed : btnNomal;
        if (current) ControlAt<Text>(topBars, "map_index_button/number")->SetText(slot->GetInChildren<Text>(true)->text);
    }
}

Routine UIWindowSandbox::SetupNavigation() {
    // The bar is measured one frame after the start.
    co_await NextFrame{};
    Adaptation();
}

void UIWindowSandbox::Adaptation() {
    // Rounded up for two rows: 13 buttons need 7 columns, 12 need 6. The handle is then one column
    // wide, at the right edge: with 7 columns it begins at 6/7 of the width.
    const int columns = (topBars->ChildCount() + 1) / 2;
    const Ref<LayoutGroup> bar = topBars->Get<LayoutGroup>();
    bar->columns = columns, bar->cell.y = row_height;
    const Ref<Place> handle = btnShow->Get<Place>();  // as large as a cell
    handle->SetAnchors({1 - 1 / float(columns), 1}, {1, 1});
    handle->SetSize({0, row_height});
}

bool UIWindowSandbox::AnyWindowOpen() const {
    // Only the uppermost window counts: if one from elsewhere lies on top, the answer is false
    // even with an editor's window beneath.
    const Ref<RGUIWindow> window = RGUIWindow::Uppermost();
    return window && window->object()->IsChildOf(object());
}

// --- Panels and the bar ---

void UIWindowSandbox::Begin(const std::string& action) {
    // The common start of most commands. The open panel is closed before anything else appears, a
    // dialog included.
    Log(action);
    HideSubPanel();
    PlayClick();
}

void UIWindowSandbox::OnClick_ShowSubPanel(std::string name) {
    const Ref<Object> panel = trSubPanel->Find(name);
    // Must be read before HideSubPanel forgets the panel. So a second click on the same button
    // closes its panel, and a click on another one swaps them.
    const bool was_open = panel == currentSubPanel;
    HideSubPanel();
    PlayClick();
    if (was_open) return;
    currentSubPanel = panel;
    panel->SetActive(true);
    mask->SetActive(true);
}

void UIWindowSandbox::HideSubPanel() {
    // The panel is forgotten as it is closed, so calling this with none open does no harm.
    if (const Ref<Object> open = std::exchange(currentSubPanel, {})) open->SetActive(false);
    mask->SetActive(false);
}

void UIWindowSandbox::OnClick_Help() {
    Begin("OnClick_Help");
    trHelp->SetActive(true);
    trHelp->Get<RGUIWindow>()->Open();
}

void UIWindowSandbox::OnClick_HelpClose() {
    trHelp->Get<RGUIWindow>()->CloseQuietly();
    trHelp->SetActive(false);
}

void UIWindowSandbox::OnClick_ShowButtonBar() {
    // Clicks during the slide are dropped; otherwise a second tween would move the same bar. The
    // flag is released when the slide is complete.
    if (std::exchange(showBarAnimating, true)) return;
    PlayClick();
    const bool comes = btnShow->Find("icon_show")->ActiveSelf();
    const Ref<Place> bar = topBars->Get<Place>(), handle = btnShow->Get<Place>();
    const auto move = [bar, handle](float y) {
        // The handle goes first, as its way is the difference to the bar's old place: when the bar
        // goes from 95 to 57, the handle moves by -38. With the bar set first the difference would
        // be 0.
        handle->SetAt(handle->at + Vec2{0, y - bar->at.y});
        bar->SetAt({bar->at.x, y});
    };
    // The bar rests at -95 when shown and at 95 when hidden.
    TweenValue(bar->at.y, comes ? -row_height : row_height, .2f, move).SetTarget(object()).OnComplete([this, comes] {
        showBarAnimating = false;
        btnShow->Find("icon_hide")->SetActive(comes);
        btnShow->Find("icon_show")->SetActive(!comes);
        if (!comes) HideSubPanel();
    });
}

void UIWindowSandbox::OnCameraSizeChange() { Camera::Main()->size = cameraSlider->value / zoom_steps; }

void UIWindowSandbox::OnClick_Fly() {
    // The setting takes the new value while the old one is compared, so the file is written only
    // after a real change. This is done even without a hero.
    if (std::exchange(SettingData::data().sandboxFlyable, tgFly->is_on) != tgFly->is_on) SettingData::Save();
    const Ref<RGController> hero = Focus::OwnHero();
    if (!hero) return;
    hero->SetFlyable(tgFly->is_on);
    PlayClick();
}

// --- Tools ---

Ref<Object> UIWindowSandbox::SetWeapon(const Template& tool) {
    const Ref<RGController> hero = Focus::OwnHero();
    // Callers must expect an empty answer: without a hero who is awake, or without a tool, nothing
    // is made.
    if (!hero || !hero->awake || !tool) return {};
    const Ref<Object> made = Clone(tool);
    made->name = tool->name;
    hero->SetWeapon(made->Get<RGWeapon>());
    if (made->Get<GunMagicStaff>()) made->Get<Collider>()->SetEnabled(true);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::PickWeapon);
    // Lets listeners know that a tool is in hand; SBEditorKeys gives the keys back to the builder
    // on it.
    onToolHanded();
    return made;
}

void UIWindowSandbox::OnClick_Staff(std::string tool) {
    HideSubPanel();
    SetWeapon(ResourcesUtil::Load(tool));
}

void UIWindowSandbox::OnClick_ColorStaff(Template tool, Colour colour) {
    const Ref<Object> made = SetWeapon(tool);
    // The colour is remembered even if no tool could be handed over.
    RegisterRecentColor(colour);
    if (const Ref<GunBoxColor> brush = PartOf<GunBoxColor>(made)) brush->SetColor(colour);
    HideSubPanel();
}

void UIWindowSandbox::OnClick_CustomColor(const Ref<ColorPanel>& panel) {
    // The tool is noted now and the colour comes with the confirmation, so the window needn't know
    // which panel has asked.
    const auto confirmed = [this, tool = panel->weaponProto](Colour colour) {
        OnClick_ColorStaff(tool, colour);
        PlayClick();
    };
    windowCustomColor->Show(confirmed, {});
}

void UIWindowSandbox::RegisterRecentColor(Colour colour) {
    SandboxConfigData::data().AddRecentColor(colour);
    SandboxConfigData::Save();
    // Every panel keeps its own row of recent colours, hidden ones too, so each must be told.
    for (const Ref<ColorPanel>& panel : object()->GetAllInChildren<ColorPanel>(true)) panel->RegisterRecentColor(colour);
}

// --- The map ---

void UIWindowSandbox::Reload() {
    // The scene goes on until the next one has been read, and is no longer the map's: nothing may be saved from it.
    object()->GetOrAdd<CanvasGroup>()->interactable = false;
    HideSubPanel();
    AssetBundleLoader::Inst()->LoadScene("Loading");
}

void UIWindowSandbox::OnClick_MapIndex(int index) {
    // Runs at once or after the question, so it holds the index itself. The map being edited is
    // reloaded while mapIndex still names the old slot, and only then does the slot change.
    const auto change = [this, index] {
        SandboxMaps::data().ReloadEditingMap();
        MapManagerSandbox::Instance()->SetMapIndex(index);
        Reload();
    };
    if (index != SandboxConfigData::data().mapIndex) {
        if (MapManagerSandbox::hasChanged())
            AskFirst("sb/quit_dialog_unsave", change)->SuggestNo();
        else
            change();
    }
    // Marks the slot that is in force, which is still the old one while the question is open.
    RefreshMapIndexButton();
    PlayClick();
}

// Answers whether the map was written; Export relies on it.
bool UIWindowSandbox::SaveScene() {
    Begin("OnClick_SaveScene");
    return SandboxMaps::Save(true);
}
void UIWindowSandbox::OnClick_SaveScene() {
    // Saves without a question unless another map would be lost by it.
    if (!SandboxMaps::data().WouldReplaceAnother()) return void(SaveScene());
    Begin("OnClick_SaveScene");
    AskToReplace([this] { SaveScene(); });
}
Ref<UIWindowDialog> UIWindowSandbox::AskToReplace(std::function<void()> onConfirm) {
    const Ref<UIWindowDialog> question = AskFirst("sb/replace_dialog", std::move(onConfirm));
    question->SuggestNo();
    // Handed back so that the caller can add what happens on a refusal, as OnClick_ExportScene
    // does.
    return question;
}

void UIWindowSandbox::OnClick_Reset() {
    HideSubPanel();
    PlayClick();
    AskFirst("sb/reset_dialog", [this] {
        MapManagerSandbox::Instance()->Empty();
        cameraSlider->Set(SandboxMapData::usual_camera_size * zoom_steps, false);
        // Called by hand so that the camera surely follows the slider.
        OnCameraSizeChange();
        Log("OnClick_Reset");
    })->SuggestNo();
}

void UIWindowSandbox::OnClick_Play() {
    Begin("OnClick_Play");
    // What stands in the scene is taken into the map first and then kept as a draft; the other way
    // round the draft would lack the latest changes. Both must come before Reload.
    EditedMap().UpdateMap();
    SandboxMaps::data().KeepDraft();
    BattleData& run = BattleData::data();
    run.SetSandboxEditing(false);
    run.victoryFlag = false;  // of the last try
    run.drinks.clear();
    // A weapon that the builder has taken to test with comes along.
    if (const Ref<RGController> hero = Focus::OwnHero(); hero && WeaponInfo::info().Find(hero->GetHoldingWeaponName()))
        run.weapons = {{hero->GetHoldingWeaponName(), {}, 0}};
    // Coins are counted in two places and both go to 0, so the try starts with nothing from the
    // last one.
    RGGameProcess::Inst()->coin_value = 0;
    PlayerSaveData::has_reborn = false;
    PlayerSaveData::has_reborn_twice = false;
    PlayerSaveData::coin_value = 0;
    Reload();
}

void UIWindowSandbox::OnClick_Close() {
    Begin("OnClick_Close");
    // Decides both the question's words and whether "no" is suggested.
    const bool changed = MapManagerSandbox::hasChanged();
    const Ref<UIWindowDialog> question =
        AskFirst(changed ? "sb/quit_dialog_unsave" : "sb/quit_dialog", [] { UICanvas::GetInstance()->BtnRetryClick(); });
    if (changed) question->SuggestNo();
}

void UIWindowSandbox::OnClick_ExportScene() {
    Begin("OnClick_SaveScene");
    // Confirming saves and exports. Refusing to replace another map still exports, without saving;
    // refusing the plain question does nothing.
    const auto save_and_export = [this] { Export(true); };
    if (SandboxMaps::data().WouldReplaceAnother())
        AskToReplace(save_and_export)->onCancel = [this] { Export(false); };  // so that he can keep both
    else
        AskFirst("sb/ui_export_dialog", save_and_export);
}

void UIWindowSandbox::Export(bool saves) {
    // Where the store can't be written, a file elsewhere may still save the map.
    SandboxMapData map;
    // Nothing is saved when saves is false. Then, or when saving fails, the map is gathered
    // straight from the scene and the export goes on.
    if (saves && SaveScene())
        map = SandboxMaps::data().currentMap();
    else
        map.UpdateMap();
    // Slot 2 gives "map_2.dwmap".
    const std::string name = Format("map_{0}.dwmap", {std::to_string(SandboxConfigData::data().mapIndex)});
    ShareDataUtil::instance->SaveFileChooseFloder(
        name, MapCheck::Export(map), [](bool success, const std::string&) { Tell(success ? "sb/save_done" : "error/unknown_err"); });
}

void UIWindowSandbox::OnClick_ImportScene() {
    Begin("OnClick_LoadScene");
    const Ref<UIWindowDialog> question = AskFirst("sb/ui_import_dialog", [self = Ref<UIWindowSandbox>(this)] {
        ShareDataUtil::instance->SelectFileShow([self](bool success, const std::string& text) {
            // The choice of a file may take long, so the window is looked at again: if it is gone,
            // the text is dropped.
            if (self) self->Import(success, text);
        });
    });
    if (MapManagerSandbox::hasChanged()) question->SuggestNo();
}

void UIWindowSandbox::Import(bool success, const std::string& text) {
    // Only the first 200 characters are logged, as a map's text can be long.
    Log(Format("ImportScene: {0}, text: {1}", {BoolText(success), text.substr(0, 200)}));
    if (!success) return;
    try {
        // Import works before SetEditingMap is called. If it throws, the edited map stays as it
        // was, the player is told, and there is no reload.
        SandboxMaps::data().SetEditingMap(MapCheck::Import(text));
    } catch (const std::exception& error) {
        LogWarning("The map is refused: " + std::string(error.what()).substr(0, 200));
        return Tell("error/parsing_error");
    }
    Reload();
}

CLASS(UIWindowSandbox, Behaviour) {
    FIELDS(btnNomal, btnPressed);
    METHODS(OnClick_ShowSubPanel, OnClick_Mask, OnClick_Help, OnClick_HelpClose, OnClick_ShowButtonBar, OnCameraSizeChange, OnClick_Fly,
            OnClick_Staff, OnClick_MapIndex, OnClick_SaveScene, OnClick_Reset, OnClick_Play, OnClick_Close, OnClick_ExportScene,
            OnClick_ImportScene, OnClick_GlobalSetting, OnClick_Share);
    PATHS("mask", "panel/button_bar_top/fly_toggle", "panel/button_bar_top/map_index_button/number", "panel/show_button/icon_show",
          "panel/show_button/icon_hide", "panel/sub_panels/telescope_sub_panel", "panel/sub_panels/map_index_sub_panel",
          "panel/custom_color_panel", "panel/guild_panel");
}
