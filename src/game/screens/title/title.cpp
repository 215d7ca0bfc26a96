/*
 * Runs the title screen: it starts a new run, goes on with the saved one, leads to the networked
 * game and opens the settings and other windows. Which of them is open is kept in the animator's
 * parameters, which the click handlers set and TitleWindow reads back each frame. WhenStarted
 * first deals with what an earlier run or networked game left behind, and RefreshButtonBar finds
 * out whether a saved run can go on. Before a scene is loaded awake is cleared, and the handlers
 * that start a run return at once while it is false, so a second press can't start another.
 */
#include "game/screens/title/title.h"

#include "engine/interface/fingers.h"
#include "game/account/account_settings.h"
#include "game/account/limits/information_panels.h"
#include "game/account/limits/limit_windows.h"
#include "game/account/net_time.h"
#include "game/account/real_name.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/remote/config.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/saved_record.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/hud/input_manager.h"
#include "game/modes/defence_mode_data.h"
#include "game/multiplayer/multiplayer_window.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/network_manager.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/screens/run/statement.h"
#include "game/screens/run/statement_owed.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"
#include "game/windows/colours.h"
#include "game/windows/dialog.h"
#include "game/windows/setting_bar.h"
#include "game/windows/ui_util.h"

CLASS(UITitle, Behaviour) {
    FIELDS(level_info);
    METHODS(OnBtnClick, BtnNewGameClick, BtnContinueClick, BtnMultiplayerClick, BtnQuitClick, ShowSettingBar, OnlyHideSettingBar,
            HideSettingBar, BtnBgmClick, BtnEffectClick, SwitchLanguage, BtnWindowClick, ShowCloudSave, RefreshButtonBar);
    METHODS(BtnFaceBookClick, BtnTwitterClick, BtnTapTapClick, BtnBrightLineClick, BtnGooglePlayClick, BtnPurchaseRecordClick);
    METHODS(BtnRestoreClick, OnClick_BBS, OnClick_CloudSave, TestPay);
}
CLASS(TitleWindow, RGUIWindow) { FIELDS(number); }
CLASS(UIWindowNetBroadcast, RGUIWindow) { METHODS(CloseWindow); }

void UITitle::WhenCreated() {
    anim = Get<Animator>();
    button_quit_anim = Find("button_quit")->Get<Animator>();
    icon_bgm = Find("window_setting/buttons/button_bgm/Image")->Get<Image>();
    icon_effect = Find("window_setting/buttons/button_effect/Image")->Get<Image>();
    // Caption looks these up by the saved level + 1: level -1 reads 0-0 and level 4 reads 2-1.
    bossrush_level_info = {"0-0", "1-1", "1-2", "1-3", "1-4", "2-1", "2-2", "2-3", "2-4", "3-1", "3-2", "3-3", "3-4", "3-5"};
}

void UITitle::WhenStarted() {
    BrightLineInit();
    RGNetWorkManager::LeaveGame();
    NetControllerManager::Inst()->Clear();
    const Ref<RGMusicManager> music = RGMusicManager::Inst();
    music->PlayBGM("title");
    ColorManager::ShowSwitch(icon_bgm, music->open_bgm, "icon_music");
    ColorManager::ShowSwitch(icon_effect, music->open_effect, "icon_sound");
    // The system's language is taken once. From then on the flag keeps a later start from
    // overriding the player's own choice.
    if (!PlayerSaveData::has_setLanguage) {
        SwitchLanguage(LanguageUtil::SystemLanguageName());
        PlayerSaveData::has_setLanguage = 1;
    }
    // The answer is needed twice: it holds back the message about why the player is here, and at
    // the end it sends him on to the statement. The steps between are done in both cases.
    const bool goes_on = EndedRun::Restore();  // to the run's statement, which then tells why
    RefreshButtonBar();
    if (!goes_on) TellWhyHere();
    MeetTheChannel();
    UIWindowNetBroadcast::TryShowWindow();
    Find("VersionText")->Get<Text>()->SetText(CurrentBundleVersion::currentBundleVersion().version);
    HandleRealName();
    Find("button_restore")->SetActive(ChannelConfig::HasStore());
    SetOverseasRestoreBtn();

    Owed::HandOver();
    if (!goes_on) return;
    // Cleared before the routine starts, so that no button can begin a run while the statement is
    // loading.
    awake = false;
    StartRoutine(LoadScene("Statements"));
}

// Whoever came here from a networked game against his will finds the way back in gold.
void UITitle::TellWhyHere() {
    // The reason is taken and reset in one step, so the next title doesn't tell it again.
    // RefreshButtonBar must have run before this: it loads BattleData and clears has_save_date for
    // a broken save, and both decide whether a way back is offered.
    const WhyHere why = std::exchange(RGNetWorkManager::why_here, WhyHere::meant_to);
    if (why == WhyHere::meant_to) return;
    const bool may_go_back = PlayerSaveData::has_save_date && BattleData::data().gameId != 0 && why != WhyHere::other_version;
    ShowTempMessage(Words(why) + (may_go_back ? " " + ScriptLocalization::Get("why/way_back") : ""), 10, false);
    if (!may_go_back) return;
    Find("button_bar/btn_continue/face")->Get<Image>()->sprite = Sprite::Named("ui_button_gold");
    Find("button_bar/btn_new_game/face")->Get<Image>()->sprite = Sprite::Named("ui_button");
}

void UITitle::HandleRealName() {
    // The flag is exchanged before the other tests, so it is set even when one of them ends the
    // check, and later titles of the same launch skip it.
    if (std::exchange(realNameHandled, true) || !ChannelConfig::NeedAntiAddition() || RealNameUtil::IsAdult() || !NetTime::networkTime)
        return;
    RealNameUtil::CheckIncomeFactor();
    UIWindowAntiAddiction::CheckTime();
}

void UITitle::EveryFrame() {
    if (RGUIWindow::AnyOpen() || Interface::Typing()) return;
    // Both are read once at the top. The shoulder buttons and cancel below therefore act on the
    // bar as it stood when the frame began, even if OnBtnClick has toggled it since.
    const bool bar = anim->GetBool("show_btn_bar"), submits = InputManager::IsPassSubmitKey();
    // With the bar hidden a button may still be selected. Dropping it lets the submit key count as
    // a tap on the picture, which can bring up the bar.
    if (submits && !bar && !Fingers::ForSubmit()) Selectable::Deselect();
    Fingers::StayIn(object());  // bars come and go
    // With nothing there to press it is a tap on the picture.
    if (const Ref<Selectable> current = Selectable::Current(); submits && !(current && current->Usable())) OnBtnClick();
    if (Input::KeyDown("h")) OnBtnClick();
    // Without the bar either shoulder button acts as a tap; with it, left starts a new run and
    // right goes on with the saved one.
    if (const bool left = Input::ButtonDown("BtnL"); left || Input::ButtonDown("BtnR")) {
        if (!bar)
            OnBtnClick();
        else if (left)
            BtnNewGameClick();
        else
            BtnContinueClick();
    }
    if (!InputManager::IsPassCancelKey()) return;
    if (bar)
        anim->SetBool("show_btn_bar", false);
    else
        button_quit_anim->SetBool("show", !button_quit_anim->GetBool("show"));
}

void UITitle::OnBtnClick() {
    // One tap does one thing: it closes the settings or a window, else hides the quit button, else
    // toggles the bar. The closing comes before the test of awake, so a window can still be left
    // while a scene is on its way.
    if (anim->GetBool("show_setting_bar") || anim->GetInteger("show_window") != none) return HideSettingBar();
    if (!awake) return;
    if (button_quit_anim->GetBool("show")) return button_quit_anim->SetBool("show", false);
    anim->SetBool("show_btn_bar", !anim->GetBool("show_btn_bar"));
}

// --- The ways in ---

void UITitle::BtnNewGameClick() {
    if (!awake || !RealNameUtil::IsChannelLogined()) return;
    GiveUpRun("HeroRoom", [self = Ref<UITitle>(this)] { self->NewGame(); });
}
// Runs then at once if no run is saved, and otherwise asks first. After a yes, a run at level 0 or
// in the sandbox also goes straight to then. One at level 3 is remembered and its statement shown
// instead; then isn't called in that case, and leads_to names the scene for the statement to lead
// to. Both arguments must therefore stand for the same destination.
void UITitle::GiveUpRun(const char* leads_to, std::function<void()> then) {
    if (!PlayerSaveData::has_save_date) return then();
    // The dialog is answered in a later frame, so the lambda owns its copy of then and holds a Ref
    // to the title.
    const auto end = [self = Ref<UITitle>(this), leads_to, then = std::move(then)] {
        if (BattleData::data().levelIndex < 1 || BattleData::data().IsSandbox()) return then();  // it has earned nothing yet
        EndedRun::RememberSaved();
        self->awake = false;
        UIStatement::leads_to = leads_to;
        self->StartRoutine(self->LoadScene("Statements"));
    };
    UIWindowDialog::ShowDialog(object(), ScriptLocalization::Get("I_mul_tip6"), ScriptLocalization::Get("I_mul_tip7"), end)->SuggestNo();
}
void UITitle::NewGame() {
    awake = false;
    RGGameProcess::Inst()->ReSetInfo(true);
    NextScene();
}
void UITitle::NextScene() {
    NetControllerManager::netContinue = false;
    // Whoever has done the tutorial goes straight to the hero room. For all others the index is
    // set to -1 before the plot scene is loaded.
    if (PlayerSaveData::has_tutorial) return void(StartRoutine(LoadScene("HeroRoom")));
    RGGameProcess::Inst()->this_index = -1;
    StartRoutine(LoadScene("Scene_Plot"));
}
// The name is taken by value, because the coroutine still needs it after its waits, when a
// caller's temporary would be gone. The plot scene needs three bundles, which are loaded one after
// another before the scene is asked for.
Routine UITitle::LoadScene(std::string name) {
    if (name == "Scene_Plot") {
        const Ref<AssetBundleLoader> loader = AssetBundleLoader::Inst();
        co_await loader->LoadBundle(AssetBundleLoader::LevelCommon);
        co_await loader->LoadBundle(AssetBundleLoader::LevelObjects);
        co_await loader->LoadBundle(AssetBundleLoader::Tutorial);
    }
    co_await EndOfFrame{};
    AssetBundleLoader::Inst()->LoadScene(name);
}

void UITitle::BtnContinueClick() {
    if (!awake || !PlayerSaveData::has_save_date || !RealNameUtil::IsChannelLogined()) return;
    // A game id other than 0 marks a networked run, which goes on through the multiplayer window.
    // No scene is loaded yet on that way, so awake stays true.
    if (BattleData::data().gameId != 0) return ContinueTogether();
    awake = false;
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    process->LoadSavedGame();
    process->NextScene();
}

void UITitle::BtnMultiplayerClick() {
    if (!awake || !RealNameUtil::IsChannelLogined()) return;
    GiveUpRun("Title", [self = Ref<UITitle>(this)] {
        RGGameProcess::Inst()->ReSetInfo(true);
        // Unlike NewGame this stays on the title, so the bar has to be brought up to date after
        // the reset.
        self->RefreshButtonBar();
        self->ShowMultiplayer(false);
    });
}

void UITitle::ContinueTogether() {
    if (!BattleData::data().isHost) return ShowMultiplayer(true);
    MultiplayerWindow()->isContinue = true;
    MultiplayerWindow()->ContinueBuild();
}

void UITitle::ShowMultiplayer(bool goes_on) {
    OnlyHideSettingBar();
    button_quit_anim->SetBool("show", false);
    anim->SetInteger("show_window", multiplayer);
    // Set before the tab changes, so that the tab opens with the right value. A run that goes on
    // starts at the tab for joining, a new one at the tab for starting.
    MultiplayerWindow()->isContinue = goes_on;
    MultiplayerWindow()->OnChangeTab(goes_on ? UIWindowMultiplayer::join_tab : UIWindowMultiplayer::start_tab);
}

Ref<UIWindowMultiplayer> UITitle::MultiplayerWindow() const { return Find("window_multiplayer")->Get<UIWindowMultiplayer>(); }

// --- The channel ---

void UITitle::MeetTheChannel() {
    const bool asks = SdkTagUtil::HasTag(emSdkTag::LoginInTitle), logged_in = SdkManager::Instance()->hasLogin("");
    Log(Format("Login in Title? {0} , Has Login? {1}", {BoolText(asks), BoolText(logged_in)}));
    // Login is asked for only where the channel wants it on the title and nobody is logged in. The
    // orders are restored either way.
    if (asks && !logged_in) SdkManager::Instance()->login("");
    Log("restoreAllOrders");
    SdkManager::Instance()->restoreAllOrders("");
}

void UITitle::BtnQuitClick() { SdkManager::Instance()->showExitDialog(""); }
void UITitle::OnClick_BBS() { Bridge::Call("showBBS"); }
void UITitle::TestPay() { PaySDK::Pay(PayInfo("test", "test product", 1, "1"), "", {}); }

// Earlier builds name a helpdesk that has moved.
static std::string WithCurrentHelpdesk(std::string text) {
    const std::string before = "QQ：", after = "。";
    const std::size_t from = text.find(before), to = text.find(after, from);
    // This covers both marks: if the first is missing, from is npos and the second search finds
    // nothing either. Otherwise the text between the marks is cut out, and it is replaced only if
    // it equals one of the two old entries; any other text comes back unchanged.
    if (to == text.npos) return text;
    const std::string old = text.substr(from + before.size(), to - from - before.size());
    if (old.empty() || (old != BuildSettings::Text("old_helpdesk_1") && old != BuildSettings::Text("old_helpdesk_2"))) return text;
    return text.replace(from + before.size(), old.size(), EmailUrl::GetQQString());
}

void UITitle::BtnRestoreClick() {
    // The bridge is told at the first click only, for as long as this title exists.
    if (!std::exchange(syncQQ, true))
        Bridge::Call("syncServiceInfo", {WithCurrentHelpdesk(SdkConfigManager_RunTime::config().serviceInfo)});
    SdkManager::Instance()->restoreAllUnConsunmeProduct("");  // an older cloud save may have taken it away
    SdkManager::Instance()->showHistoryOrders();
}

// --- The run that can go on ---

void UITitle::RefreshButtonBar() {
    const Ref<Object> button = Find("button_bar/btn_continue");
    if (PlayerSaveData::has_save_date) {
        // Loaded before the test, since the flag alone doesn't prove that the file can be read. If
        // it can't, the flag is cleared here, and everything below treats the run as absent.
        BattleData::Load();
        if (BattleData::data().isNewGame || BattleData::data().playerIndex < 0) {  // its file is gone or broken
            PlayerSaveData::has_save_date = false;
            SavedFile::tells_of_damage = false;  // as this does
            ShowTempMessage("title/run_lost", 5, true);
        }
    }
    button->SetActive(PlayerSaveData::has_save_date);
    // Just one of the two buttons is gilded: the one to go on if there is a run, else the one for
    // a new run.
    ColorManager::Gild(button, PlayerSaveData::has_save_date);
    ColorManager::Gild(Find("button_bar/btn_new_game"), !PlayerSaveData::has_save_date);
    if (!PlayerSaveData::has_save_date) return;
    const Ref<Text> caption = button->Find("btn_info/level_info")->Get<Text>();
    caption->SetText(Caption());
}

std::string UITitle::Caption() const {
    const BattleData& run = BattleData::data();
    const auto named = [&](const std::vector<std::string>& names) {
        // The index is clamped to the list: with 10 names, level 12 gives the last one and level
        // -1 the first. An empty list gives an empty caption.
        return names.empty() ? "" : names[Clamp(run.levelIndex + 1, 0, int(names.size()) - 1)];
    };
    if (run.IsBossRushMode()) return ScriptLocalization::Get("item/br_talk") + " " + named(bossrush_level_info);
    if (run.IsDefenceMode()) {
        // Waves count from 0 but are shown from 1, so a run without defence data reads as wave 1.
        const int wave = run.defenceMode ? run.defenceMode->waveIndex : 0;
        Log("DefenceIndex:" + std::to_string(wave));
        return ScriptLocalization::Get("mode/defence") + " " + std::to_string(wave + 1);
    }
    // Tested before the mode's traits, so a sandbox run gets its own name whatever its mode. Only
    // what passes all these tests is named by level.
    if (run.IsSandbox()) return ScriptLocalization::Get("map/sandbox");
    if (!ModeTraits::Of(run.gameMode).HasLevels()) return ScriptLocalization::Get("mode/" + LowerCase(NameOf(run.gameMode)));
    return named(level_info);
}

// --- Settings ---

void UITitle::ShowSettingBar() {
    const bool show = !anim->GetBool("show_setting_bar");
    // A window and the settings aren't shown together, so the window goes first, whether the bar
    // is about to open or close.
    anim->SetInteger("show_window", none);
    anim->SetBool("show_setting_bar", show);
    if (const Ref<UISettingBar> bar = GetInChildren<UISettingBar>(true)) bar->ShowBar(show);
}
void UITitle::OnlyHideSettingBar() {
    anim->SetBool("show_setting_bar", false);
    if (const Ref<UISettingBar> bar = GetInChildren<UISettingBar>(true)) bar->ShowBar(false);
    const Ref<RGMusicManager> music = RGMusicManager::Inst();
    ColorManager::ShowSwitch(icon_bgm, music->open_bgm, "icon_music");
    ColorManager::ShowSwitch(icon_effect, music->open_effect, "icon_sound");
}
void UITitle::HideSettingBar() {
    OnlyHideSettingBar();
    anim->SetInteger("show_window", none);
}
void UITitle::BtnBgmClick() {
    ColorManager::ShowSwitch(icon_bgm, RGMusicManager::Inst()->SwitchBgmOpen(), "icon_music");
    if (const Ref<UISettingBar> bar = GetInChildren<UISettingBar>(true)) bar->ShowStates();
}
void UITitle::BtnEffectClick() {
    ColorManager::ShowSwitch(icon_effect, RGMusicManager::Inst()->SwitchEffectOpen(), "icon_sound");
    if (const Ref<UISettingBar> bar = GetInChildren<UISettingBar>(true)) bar->ShowStates();
}
void UITitle::SwitchLanguage(const std::string& name) {
    UiUtil::SwitchLanguage(name);
    anim->SetInteger("show_window", none);
    // The caption was put together from words in the old language and doesn't change by itself, so
    // it is built again after the switch.
    if (PlayerSaveData::has_save_date) Find("button_bar/btn_continue/btn_info/level_info")->Get<Text>()->SetText(Caption());
}
void UITitle::BtnWindowClick(int value) {
    if (value != none) OnlyHideSettingBar();
    if (value == broadcast) RefreshBroadcastInfoWindow();
    if (value == language)  // keys begin at today's: whoever only looks changes nothing
        for (const Ref<Button>& button : Find("window_language")->GetAllInChildren<Button>(true))
            button->first = button->on.front().argument == LanguageUtil::CurrentLanguage();
    // Choosing the window that is already open closes it: 2 while 2 is shown gives 0. The value
    // none closes whichever is open.
    anim->SetInteger("show_window", anim->GetInteger("show_window") == value ? none : value);
}
void UITitle::LeaveWindow() {
    // The multiplayer window is left through its own close button, so that it can decide what one
    // step back means.
    if (anim->GetInteger("show_window") == multiplayer)
        MultiplayerWindow()->CloseBtnClick();
    else
        HideSettingBar();
}
bool UITitle::Shows(int window) const {
    return window == settings ? anim->GetBool("show_setting_bar") : anim->GetInteger("show_window") == window;
}
void TitleWindow::EveryFrame() {
    // The title's animator decides and the window follows: a difference between the two opens or
    // closes it here, so handlers need only set the parameter. The awake compared here is the
    // window's own, not the title's.
    const bool shown = GetInParents<UITitle>(true)->Shows(number);
    if (shown != awake) {
        if (shown)
            Open();
        else
            CloseQuietly();
    }
    // Called after the change, so the base class already works with the new state in this frame.
    RGUIWindow::EveryFrame();
    if (Hears() && Input::ButtonDown("BtnL")) Confirm();
}
void UITitle::RefreshBroadcastInfoWindow() { Find("window_broadcast")->Get<UIWindowBroadcast>()->Refresh(); }

void UITitle::ShowTempMessage(const std::string& value, float e_time, bool isLocalized) {
    const Ref<Object> canvas = object()->Parent() ? object()->Parent() : object();
    // Must be looked up before the message is shown, as afterwards the object is there in any
    // case. Only a new line is lifted, so a second message doesn't push it from 84 to 168.
    const bool fresh = !canvas->Find("temp_message");
    UiUtil::ShowTempMessage(canvas, value, e_time, isLocalized);
    if (!fresh || !Find("window_cloudsave")->Get<UIWindowCloudSave>()->Seen()) return;
    const Ref<Place> line = canvas->Find("temp_message")->Get<Place>();
    line->SetAt(line->at + Vec2(0, 84));  // over the page's heading, not over the two saves
}
void UITitle::ShowUiLoading(float duration) { UiUtil::ShowLoadingWindow(object(), duration); }

// --- News ---

void UIWindowNetBroadcast::TryShowWindow() {
    // Set before anything can fail, so there is one attempt in each launch. An error is only
    // logged, and the title goes on without the news.
    if (std::exchange(Shown, true)) return;
    try {
        const DynamicConfig& config = DynamicConfig::config();
        // If version 3 was the last one closed, 3 isn't shown again, but 4 is.
        if (!config.hasBroadcast || DynamicConfig::BroadcastVersion() >= config.broadcastVersion) return;
        const Ref<Object> parent = FindObject("/Canvas/title_scene");
        if (!parent) throw std::runtime_error("there is no title to show them on");
        const Ref<UIWindowNetBroadcast> window = Clone(ResourcesUtil::Load("window_netbroadcast"), parent)->Get<UIWindowNetBroadcast>();
        window->version = config.broadcastVersion;
        window->title = window->Find("title/text")->Get<Text>();
        window->content = window->Find("message/text")->Get<Text>();
        window->title->object()->Parent()->SetActive(!config.broadcastTitle.empty());
        if (!config.broadcastMsg.empty()) window->content->SetText(config.broadcastMsg);
        window->Open();
    } catch (const std::exception& error) { LogError(std::string("The news can't be shown: ") + error.what()); }
}
void UIWindowNetBroadcast::CloseWindow() {
    // The version is stored on closing, not on opening: news that was never closed comes again at
    // the next launch. It is only ever raised, and the object is destroyed last, after its version
    // has been read.
    if (!CloseQuietly()) return;
    if (version > DynamicConfig::BroadcastVersion()) DynamicConfig::SetBroadcastVersion(version);
    Destroy(object());
}
