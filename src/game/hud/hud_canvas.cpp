#include "game/hud/hud_canvas.h"

#include "game/account/real_name.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/bars.h"
#include "game/hud/joy_control.h"
#include "game/hud/joystick.h"
#include "game/hud/labels.h"
#include "game/hud/map.h"
#include "game/modes/defence/defence_window.h"
#include "game/multiplayer/game_info.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/screens/common/setting_bar.h"
#include "game/screens/run/pause_window.h"
#include "game/sdk/channel_manager.h"

CLASS(UICanvas, Behaviour) {
    FIELDS(object_level, powerUpSkillMaskReadyColor);
    METHODS(ShowWindowPause, HideTempUI, DestroyTempUI, BtnRetryClick, OnClick_RealNameInfo, BtnKtPlayClick, StopClient);
    PATHS("control/joystick/btn", "control/btn_atk", "control/btn_skill", "control/btn_weapon", "control/btn_special",
          "state_bar/hp_bar/img", "state_bar/armor_bar/img", "state_bar/energy_bar/img", "state_bar/battle_factors", "info_bar/coin/Text",
          "info_bar/gem/Text", "text_gems/GemLayout/Text", "message_bar", "map_info_root/map_info", "item_info", "temp_ui", "window_pause",
          "setting_bar");
}

static Ref<UICanvas> instance;

Ref<UICanvas> UICanvas::GetInstance() {
    if (!instance || instance->object()->Destroyed()) instance = FindOfType<UICanvas>();
    return instance;
}

// --- Set-up ---

template <class T> static void At(const UICanvas& canvas, const char* path, Ref<T>& to) {
    const Ref<Object> child = canvas.Find(path);
    if constexpr (std::is_same_v<T, Object>)
        to = child;
    else
        to = child ? child->Get<T>() : Ref<T>();
}

void UICanvas::WhenCreated() {
    anim = Get<Animator>();
    joy_control = Get<RGJoyControl>();
    At(*this, "text_gems", anim_gem);
    At(*this, "control/joystick/btn", joy_stick);
    At(*this, "setting_bar", ui_setting_bar);
    At(*this, "window_pause", ui_window_pause);
    At(*this, "message_bar", message_bar);
    At(*this, "map_info_root/map_info", ui_map);
    At(*this, "item_info", ui_item_info);
    At(*this, "state_bar/hp_bar/img", img_hp);
    At(*this, "state_bar/hp_bar/Text", text_hp);
    At(*this, "state_bar/armor_bar/img", img_armor);
    At(*this, "state_bar/armor_bar/Text", text_armor);
    At(*this, "state_bar/energy_bar/img", img_energy);
    At(*this, "state_bar/energy_bar/Text", text_energy);
    At(*this, "info_bar/coin/Text", text_coin);
    At(*this, "control/btn_weapon/img", weapon_icon);
    At(*this, "control/btn_weapon", weapon_item_icon);
    At(*this, "control/btn_weapon/Text", weapon_consume);
    At(*this, "control/btn_skill/img", skill_icon_mask);
    At(*this, "control/btn_skill/mask_ready", skill_mask_ready);
    At(*this, "control/btn_skill/skill_count/Text", text_skill_count);
    At(*this, "control/btn_skill/skill_count", image_skill_count);
    At(*this, "text_gems/GemLayout/Text", text_gems);
    At(*this, "info_bar/gem/Text", text_gems2);
    At(*this, "control/btn_special", btnSpecial);
    At(*this, "state_bar", stateBar);
    At(*this, "info_bar", infoBar);
    At(*this, "temp_ui", temp_ui);
    canvas_world = FindObject("/Canvas_world");
    if (canvas_world) object_tap = canvas_world->Find("object_tap");
    control_mode = PlayerSaveData::control_mode;
    axis_mode = PlayerSaveData::axis_mode;

    if (Scene::Name() == "Scene_Tutorial") {
        if (const Template lessons = ResourcesUtil::Load("ui_teaching_scene")) {
            const Ref<Object> made = Clone(lessons, object());
            made->name = "ui_teaching";
            made->SetActive(false);
        }
        if (ui_window_pause) ui_window_pause->object()->SetAsLastSibling();  // above the lessons
    }
    HandleExtra();
    EnlargeCamera();
    if (const Ref<Object> team = Find("state_bar/team_info"))
        for (int i = 0; i < team->ChildCount(); ++i) teaminfos.push_back(team->Child(i));
}

void UICanvas::WhenStarted() {
    if (!canvas_world) {  // it may have come after this one
        canvas_world = FindObject("/Canvas_world");
        if (canvas_world) object_tap = canvas_world->Find("object_tap");
    }
    if (RGGameProcess::Inst()->this_index == 0) Find("info_bar/gem")->SetActive(true);
    UpdateBadassmode();
    UpdateGemText();
    UpdateCoin();
}

static void HandleUISandboxIfNeeded(UICanvas& canvas) {
    if (!BattleData::data().IsSandboxEditing()) return;
    canvas.ShowUiSandbox(true);
    canvas.Find("btn_pause")->SetActive(false);  // the editor's bar lies there, and has its own way out
    canvas.anim->SetBool("is_sandbox", true);
    canvas.infoBar->SetActive(false);
    canvas.stateBar->SetActive(false);
}
static void HandleUIDefenceIfNeeded(UICanvas& canvas) {
    if (BattleData::data().gameMode != emGameMode::Defence) return;
    canvas.ui_map->object()->SetActive(false);
    const Ref<Object> window = Clone(ResourcesUtil::Load("window_defence"), canvas.object());
    window->name = "windowDefence";
    // Below the windows that it mustn't hide.
    window->SetAsFirstSibling();
    canvas.windowDefence = window->Get<UIWindowDefence>();
}
static void HandleUIRealNameIfNeeded(UICanvas& canvas) {
    if (!ChannelConfig::NeedAntiAddition() || RealNameUtil::IsAdult()) return;
    canvas.Find("state_bar/btn_anti_info")->SetActive(true);
    const Ref<Place> factors = canvas.Find("state_bar/battle_factors")->Get<Place>();
    factors->SetAt(factors->at + Vec2{80, 20});
}
void UICanvas::HandleExtra() {
    HandleUISandboxIfNeeded(*this);
    HandleUIDefenceIfNeeded(*this);
    HandleUIRealNameIfNeeded(*this);
}

// The application was left or comes back: nobody should die meanwhile.
void UICanvas::WhenPaused(bool) {
    if (anim && anim->GetBool("show")) ShowWindowPause();
}

// --- Camera ---

void UICanvas::EnlargeCamera() {
    if (BattleData::data().IsSandbox()) return;
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const float aspect = float(Screen::Width()) / float(Screen::Height());
    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    if (aspect < 1.2f)
        GameUtil::EnlargeCameraSelection2(camera);
    else if (scene && scene->select_hero)
        GameUtil::EnlargeCameraInController(camera);
    else if (aspect <= 1.4f)
        GameUtil::EnlargeCameraSelection2(camera);
    else
        GameUtil::EnlargeCameraSelection1(camera);
}
void UICanvas::SetCameraSize(float size) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    if (const Ref<Animator> moving = camera->Get<Animator>()) moving->SetEnabled(false);
    camera->size = size;
}
void UICanvas::CavansShutter() { anim->SetTrigger("shutter_back"); }

// --- Controls ---

void UICanvas::SetUpJoyController() {
    anim->SetBool("show", true);
    joy_stick->SwitchControl(control_mode);
    joy_stick->SwitchAxis(axis_mode);
    joy_stick->SetupControl();
    joy_control->SetupControl();
}
void UICanvas::SetUpNetJoyController() {
    anim->SetBool("show", true);
    joy_stick->SwitchControl(control_mode);
    joy_stick->SwitchAxis(axis_mode);
}
void UICanvas::UnUseJoyController() {
    anim->SetBool("show", false);
    joy_stick->UnUseController();
    joy_control->UnUseController();
}
int UICanvas::SwitchControlMode() {
    if (control_mode < 3) control_mode = (control_mode + 1) % 3;
    joy_stick->SwitchControl(control_mode);
    PlayerSaveData::control_mode = control_mode;
    return control_mode;
}
int UICanvas::SwitchAxisMode() { return SwitchAxisMode(axis_mode == 0 ? 1 : 0); }
int UICanvas::SwitchAxisMode(int mode) {
    axis_mode = mode;
    joy_stick->SwitchAxis(axis_mode);
    PlayerSaveData::axis_mode = axis_mode;
    return axis_mode;
}
void UICanvas::ShowBtnSpecial(bool isShow, bool isFusion) {
    btnSpecial->SetActive(isShow);
    RGJoyControl::SpecialBtnType = !isShow ? emSpecialBtnType::None : isFusion ? emSpecialBtnType::Fusion : emSpecialBtnType::Special;
    btnSpecial->Child(0)->SetActive(isShow && !isFusion);
    btnSpecial->Child(1)->SetActive(isShow && isFusion);
}
void UICanvas::SwitchAtkBtn(bool is_atk) { anim->SetBool("btn_atk", is_atk); }
void UICanvas::ShowUISettingBar(bool show) { ui_setting_bar->ShowBar(show); }

// --- Map, pause, temporary screens ---

void UICanvas::UpdateMap() {
    ui_map->UpdateMap();
    if (BattleData::data().IsBossRushMode()) ui_map->ShowMap();
}
void UICanvas::ShowWindowPause() { ui_window_pause->ShowWindow(); }
void UICanvas::HideWindowPause() { ui_window_pause->BtnContinueClick(); }
bool UICanvas::IsWindowPauseAwake() { return ui_window_pause && ui_window_pause->awake; }
void UICanvas::SetWindowPausePlayer() { ui_window_pause->SetPlayerImg(); }
void UICanvas::UpdatePauseInfo() { ui_window_pause->UpdateInfo(); }

void UICanvas::ShowTempUI() {
    RGGameInfo::Inst()->PauseGame(temp_ui);
    anim->SetBool("show_temp_ui", true);
    anim->SetBool("show", false);
}
void UICanvas::HideTempUI() {
    RGGameInfo::Inst()->ContinueGame(temp_ui);
    anim->SetBool("show_temp_ui", false);
    anim->SetBool("show", true);
    CallLater("DestroyTempUI", .5f);
}
void UICanvas::DestroyTempUI() {
    if (temp_ui->ChildCount() > 0) Destroy(temp_ui->Child(0));
}
