#include "game/hud/hud_canvas.h"

#include "game/account/real_name.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_modes.h"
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
#include "game/screens/run/pause_window.h"
#include "game/sdk/channel_manager.h"
#include "game/windows/setting_bar.h"

namespace {

template <class T> void Take(const Ref<Object>& piece, Ref<T>& to) {
    if constexpr (std::is_same_v<T, Object>)
        to = piece;
    else
        to = PartOf<T>(piece);
}
template <auto field> void Keep(UICanvas& canvas, const Ref<Object>& piece) { Take(piece, canvas.*field); }

// Where each piece lies, and the field that keeps it. The packer looks for all of them, too.
struct Piece {
    const char* path;
    void (*keep)(UICanvas& canvas, const Ref<Object>& piece);
};
constexpr Piece pieces[] = {
    {"text_gems", Keep<&UICanvas::anim_gem>},
    {"control/joystick/btn", Keep<&UICanvas::joy_stick>},
    {"setting_bar", Keep<&UICanvas::ui_setting_bar>},
    {"window_pause", Keep<&UICanvas::ui_window_pause>},
    {"message_bar", Keep<&UICanvas::message_bar>},
    {"map_info_root/map_info", Keep<&UICanvas::ui_map>},
    {"item_info", Keep<&UICanvas::ui_item_info>},
    {"state_bar/hp_bar/img", Keep<&UICanvas::img_hp>},
    {"state_bar/hp_bar/Text", Keep<&UICanvas::text_hp>},
    {"state_bar/armor_bar/img", Keep<&UICanvas::img_armor>},
    {"state_bar/armor_bar/Text", Keep<&UICanvas::text_armor>},
    {"state_bar/energy_bar/img", Keep<&UICanvas::img_energy>},
    {"state_bar/energy_bar/Text", Keep<&UICanvas::text_energy>},
    {"info_bar/coin/Text", Keep<&UICanvas::text_coin>},
    {"control/btn_weapon/img", Keep<&UICanvas::weapon_icon>},
    {"control/btn_weapon", Keep<&UICanvas::weapon_item_icon>},
    {"control/btn_weapon/Text", Keep<&UICanvas::weapon_consume>},
    {"control/btn_skill/img", Keep<&UICanvas::skill_icon_mask>},
    {"control/btn_skill/mask_ready", Keep<&UICanvas::skill_mask_ready>},
    {"control/btn_skill/skill_count/Text", Keep<&UICanvas::text_skill_count>},
    {"control/btn_skill/skill_count", Keep<&UICanvas::image_skill_count>},
    {"text_gems/GemLayout/Text", Keep<&UICanvas::text_gems>},
    {"info_bar/gem/Text", Keep<&UICanvas::text_gems2>},
    {"control/btn_special", Keep<&UICanvas::btnSpecial>},
    {"state_bar", Keep<&UICanvas::stateBar>},
    {"info_bar", Keep<&UICanvas::infoBar>},
    {"temp_ui", Keep<&UICanvas::temp_ui>},
};

}  // namespace

CLASS(UICanvas, Behaviour) {
    FIELDS(object_level, powerUpSkillMaskReadyColor);
    METHODS(ShowWindowPause, HideTempUI, DestroyTempUI, BtnRetryClick, OnClick_RealNameInfo, BtnKtPlayClick, StopClient);
    for (const Piece& piece : pieces) PATHS(piece.path);
    PATHS("control/btn_atk", "state_bar/battle_factors");
}

static Ref<UICanvas> instance;

Ref<UICanvas> UICanvas::GetInstance() {
    if (!instance || instance->object()->Destroyed()) instance = FindOfType<UICanvas>();
    return instance;
}

// --- Set-up ---

void UICanvas::WhenCreated() {
    anim = Get<Animator>();
    joy_control = Get<RGJoyControl>();
    for (const Piece& piece : pieces) piece.keep(*this, Find(piece.path));
    canvas_world = FindObject("/Canvas_world");
    if (canvas_world) object_tap = canvas_world->Find("object_tap");
    control_mode = PlayerSaveData::control_mode;
    axis_mode = PlayerSaveData::axis_mode;

    if (Scene::Name() == "Scene_Tutorial") {
        if (const Template lessons = ResourcesUtil::Load("ui_teaching_scene")) {
            const Ref<Object> made = Clone(lessons, object());
            made->name = "ui_teaching";
            made->SetActive(false);
            PutBelowWindows(made);
        }
    }
    HandleExtra();
    EnlargeCamera();
    if (const Ref<Object> team = Find("state_bar/team_info"))
        for (int i = 0; i < team->ChildCount(); ++i) teaminfos.push_back(team->Child(i));
}

void UICanvas::WhenStarted() {
    // A thumb may be there before the hero.
    joy_stick->SwitchControl(control_mode);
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
    factors->SetAt(factors->at + Vec2{80, 0});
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
    PlayerSaveData::control_mode = PlayerSaveData::chosen_control_mode = control_mode;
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
