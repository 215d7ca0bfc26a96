/*
 * Turns a host's choices into a run and a broadcast, and the broadcasts of others into buttons
 * that connect. OnChangeTab is the hub: it stops a running search, shows one tab, and searches
 * again only for the join tab. Hosting goes from OnBtnBulidClick or ContinueBuild through a scene
 * bundle's callback to OpenRoom; joining goes from a list entry or an address to ConnectTo. Both
 * ways call ReSetInfo on the shared run data before they write the new run's fields. can_build and
 * isConnecting block a second attempt until the first has failed or been cancelled.
 */
#include "game/multiplayer/multiplayer_window.h"

#include "game/data/asset_bundle_loader.h"
#include "game/data/remote/config.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/task_data.h"
#include "game/data/tables/challenge_info.h"
#include "game/foundation/language/illegal_words.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/multiplayer/discovery.h"
#include "game/multiplayer/multi_room.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/network_manager.h"
#include "game/multiplayer/runs_together.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/screens/title/title.h"
#include "game/windows/ui_util.h"
#include "game/windows/window.h"

static Ref<UITitle> TitleOf(const Component& part) { return part.GetInParents<UITitle>(true); }
// Reaching the limit already counts as used up: if the limit were 3, a third rush played would
// refuse the fourth.
static bool BossRushesUsedUp() { return ItemData::data().bossrush_time >= RGGameConst::BOSSRUSH_MAX_COUNT; }

void UIWindowMultiplayer::WhenCreated() {
    room_name = Find("tab1/input")->Get<InputField>();
    grid = Find("tab2/grid/view/content");
    Find("tab1/Toggles/Toggle")->Get<Toggle>()->on_change.Add([this](bool on) { badass_mode = on; });
    Find("tab1/Toggles/challenge")->Get<Toggle>()->on_change.Add(this, &UIWindowMultiplayer::OnChallengeToggleClick);
    Find("tab1/Toggles/bossrush")->Get<Toggle>()->on_change.Add(this, &UIWindowMultiplayer::OnBossRushToggleClick);
    room_name->on_change.Add(this, &UIWindowMultiplayer::OnRoomNameValidate);
    // The name is saved when editing ends, while on_change only tidies it letter by letter.
    room_name->on_end.Add([](std::string name) { PlayerSaveData::SetHostRoomName(name); });
    // Editing also ends when the player merely leaves the field, so the address is confirmed only
    // if Submit went down. With keys, the focus moves on to the confirm button instead.
    Find("tab2/ip_dialog/input")->Get<InputField>()->on_end.Add([this](std::string) {
        if (Input::ButtonDown("Submit"))
            ConfirmAddress();
        else if (Selectable::ByKeys())
            Find("tab2/ip_dialog/btn_confirm")->Get<Selectable>()->Select();
    });
    const Ref<Object> icons = Find("tab1/factors");
    for (int i = 0; i < icons->ChildCount(); ++i) {
        const Ref<PointerArea> touch = icons->Child(i)->Get<PointerArea>();
        // The position of an icon is also the index of its factor in battle_factors, because
        // ShowFactors fills the icons in that order. i is captured by value since the loop
        // variable is gone when the press comes.
        touch->on_press.Add([this, i](int, Vec2) { DescribeFactor(i); });
        touch->on_release.Add([this](int, Vec2) { DescribeFactor(-1); });
    }
}

void UIWindowMultiplayer::WhenStarted() {
    Find("tab1/Toggles/challenge")->SetActive(TaskDatas::BoardHangs());
    Find("tab1/Toggles/Toggle")->SetActive(PlayerSaveData::room_level > 8);
    ShowFactors();
    Find("version")->Get<Text>()->SetText("V " + CurrentBundleVersion::currentBundleVersion().version);
    room_name->Set(PlayerSaveData::host_room_name(), false);
    MyDiscovery::Inst()->Init();
    StartRoutine(ShowSearching());
}

void UIWindowMultiplayer::WhenPaused(bool paused) {
    // Going to the start tab also ends a running search, as OnChangeTab stops it whichever tab
    // comes next.
    if (paused && !isContinue) OnChangeTab(start_tab);  // there a new run would take the saved one's place
}

// A host that is still looking for rooms couldn't announce its own.
void UIWindowMultiplayer::WhenDestroyed() {
    // Only the join tab sets a listener and starts a search, so the other tabs have nothing to
    // undo. Exists() is asked first because the discovery object may be gone before this window.
    if (this_tab_index != join_tab || !MyDiscovery::Exists()) return;
    MyDiscovery::Inst()->SetBroadcastResultListener({});
    if (MyDiscovery::Inst()->isDiscovering()) MyDiscovery::Inst()->StopDiscovering();
}

void UIWindowMultiplayer::OnChangeTab(int index) {
    this_tab_index = index;
    for (const int tab : {start_tab, build_tab, join_tab}) Find("tab" + std::to_string(tab))->SetActive(tab == index);
    Find("info_tips")->SetActive(index == start_tab);
    Find("btn_no")->SetActive(index != build_tab);
    Find("tab2/ip_dialog")->SetActive(false);
    if (index == join_tab) OfferLastHost();
    // The focus moves only while the title really shows this window, so a change of tab behind
    // another one doesn't take the selection away from it.
    if (TitleOf(*this)->anim->GetInteger("show_window") == UITitle::multiplayer)
        RGUIWindow::SelectFirst(Find("tab" + std::to_string(index)));

    const Ref<MyDiscovery> discovery = MyDiscovery::Inst();
    // This comes before either tab's own work, so that choosing the join tab twice starts a new
    // search with an empty list, and no room is listed twice.
    if (discovery->isDiscovering()) {
        discovery->StopDiscovering();
        ReMoveRoomBtn();
    }
    if (index == build_tab) {
        // The words have to be loaded before the next line filters the saved name, which may date
        // from a time when nothing was filtered.
        InitSensitiveWords();
        OnRoomNameValidate(room_name->text);
    } else if (index == join_tab) {
        // The listener is kept by the discovery object, not by the window, so it tests self before
        // it adds a room.
        discovery->SetBroadcastResultListener([self = Ref<UIWindowMultiplayer>(this)](const auto& address, const auto& payload) {
            if (self) self->AddRoomBtn(address, payload);
        });
        discovery->StartDiscovering();
    }
}

// Goes back one step per click: a running attempt is cancelled and the tab stays; otherwise the
// window closes from the start tab, and the other tabs lead back to it. A saved run closes from
// any tab, since the start tab would offer a new one.
void UIWindowMultiplayer::CloseBtnClick() {
    can_build = true;
    if (isConnecting) return StopConnect();
    if (this_tab_index == start_tab || isContinue) {
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
        TitleOf(*this)->anim->SetInteger("show_window", UITitle::none);
    }
    OnChangeTab(start_tab);
}

// --- Opening a room ---

void UIWindowMultiplayer::OnChallengeToggleClick(bool on) {
    BattleData::data().factors.clear();
    battle_factors.clear();
    // Without a task, battle_factors stays empty, just as if the toggle were off, and ShowFactors
    // hides the icons.
    if (const std::shared_ptr<TaskData> task = on ? TaskDatas::data().GetRandomTask(emTask::Challenge, false) : nullptr)
        battle_factors = task->battleFactors;
    ShowFactors();
}

void UIWindowMultiplayer::ShowFactors() {
    const Ref<Object> icons = Find("tab1/factors");
    icons->SetActive(!battle_factors.empty());
    Find("tab1/factors_tips")->SetActive(!battle_factors.empty());
    Find("tab1/Toggles/challenge/Image")->SetActive(battle_factors.empty());
    // Runs over the icons, not the factors: with 2 factors and 4 icons, the first two get sprites
    // and the last two are hidden.
    for (int i = 0; i < icons->ChildCount(); ++i) {
        const bool used = i < int(battle_factors.size());
        icons->Child(i)->SetActive(used);
        if (used) icons->Child(i)->Get<Image>()->sprite = ChallengeInfo::info().GetSprite(battle_factors[i]);
    }
    DescribeFactor(-1);
}

void UIWindowMultiplayer::DescribeFactor(int index) {
    const bool known = index >= 0 && index < int(battle_factors.size());
    Find("tab1/desc")->SetActive(known);
    if (known) Find("tab1/desc/Text")->Get<Text>()->SetText(TaskInfo::GetDesc(battle_factors[index]));
}

void UIWindowMultiplayer::OnBossRushToggleClick(bool on) {
    // Normal is set first, so that switching off and each refusal below leave a valid mode without
    // further steps.
    gamemode = emGameMode::Normal;
    if (!on) return;
    const bool has_ticket = ItemData::data().GetMaterialCount(RGGameConst::MAT_TICKET_BOSSRUSH) >= 1;
    // The ticket is only looked for here. It is marked as the price in OnBtnBulidClick, once the
    // run is set up.
    if (has_ticket && !BossRushesUsedUp()) return void(gamemode = emGameMode::BossRush);
    TitleOf(*this)->ShowTempMessage(BossRushesUsedUp() ? "br_multi_times_limit" : "br_multi_no_item", 3, true);
    // If this calls the handler again, it returns at once with the mode still Normal.
    Find("tab1/Toggles/bossrush")->Get<Toggle>()->Set(false);
}

void UIWindowMultiplayer::InitSensitiveWords() {
    if (!IllegalWordUtil::NeedDetectIllegalWord()) return;
    const std::string path = Files::Shipped("sensitive_words.txt"), comma = "、";
    Log("check sensitive words: " + path);
    std::string text = Files::Read(path).value_or("");
    // Line breaks are dropped because only the comma parts the words; left in, they would become
    // part of a word and keep it from matching.
    std::erase(text, '\n');
    std::vector<std::string> words;
    // The comma takes three bytes in UTF-8. In "ab、c" it is found at 2, which gives "ab"; the
    // search goes on at 5, finds none, and min() makes the end of the text the end of "c". Then
    // from is 9, past the size of 6, and the loop ends. An unreadable file gives an empty text and
    // no words.
    for (std::size_t from = 0, to; from < text.size(); from = to + comma.size()) {
        to = std::min(text.find(comma, from), text.size());
        words.push_back(text.substr(from, to - from));
    }
    IllegalWordDetection::Init(words);
}

void UIWindowMultiplayer::OnRoomNameValidate(std::string name) {
    // Cutting comes before filtering, so a word that was split by a hyphen is whole again when the
    // filter looks for it.
    std::erase_if(name, [](char letter) { return letter == '-' || letter == ':'; });  // the room's text is cut at these
    if (IllegalWordUtil::NeedDetectIllegalWord()) name = IllegalWordDetection::Filter(name, "*");
    // Runs inside the field's own on_change, so the text is written back only if it differs;
    // otherwise each letter could set off another change.
    if (name != room_name->text) room_name->Set(name, false);
}

void UIWindowMultiplayer::OnBtnBulidClick() {
    // Takes the permission and tests it in one step, so a second click during the loading does
    // nothing. CloseBtnClick or a failed OpenRoom gives it back.
    if (!std::exchange(can_build, false)) return;
    PlayerSaveData::SetHostRoomName(room_name->text);
    TitleOf(*this)->ShowUiLoading(10);
    if (LanguageUtil::IsChineseSystem(true))
        TitleOf(*this)->ShowTempMessage(ScriptLocalization::Get("I_create_room", "正在创建房间..."), 10, false);
    // The online scene has to be chosen before OpenRoom starts the host: the hero room for a new
    // run, the multi room for a saved one.
    RGNetWorkManager::Inst()->onlineScene = RGGameConst::SCENE_HERO_ROOM;
    AssetBundleLoader::Inst()->LoadSceneBundle(RGGameConst::SCENE_HERO_ROOM, [self = Ref<UIWindowMultiplayer>(this)] {
        if (!self) return;
        RGGameProcess::Inst()->ReSetInfo(true);
        BattleData& run = BattleData::data();
        run.isHost = run.isNewGame = true;
        // Guests keep this id with their run. Later, SetRoomInfo compares it to tell whether a
        // continued room is theirs.
        run.gameId = RunsTogether::NewId();
        run.factors = self->battle_factors;
        run.SetBadass(self->badass_mode);
        run.gameMode = self->gamemode;
        if (run.IsBossRushMode()) run.SetCostBossrushTicket(true);
        Log("send gameMode: " + NameOf(run.gameMode));
        self->OpenRoom();
    });
}

void UIWindowMultiplayer::ContinueBuild() {
    if (!std::exchange(can_build, false)) return;
    RGNetWorkManager::Inst()->onlineScene = RGGameConst::SCENE_MULTI_ROOM;
    AssetBundleLoader::Inst()->LoadSceneBundle(RGGameConst::SCENE_MULTI_ROOM, [self = Ref<UIWindowMultiplayer>(this)] {
        if (!self) return;
        // OpenRoom broadcasts the window's field, not the run's, so a saved run's difficulty has
        // to be copied here; its toggle has no say.
        self->badass_mode = BattleData::data().isBadass();
        RGGameProcess::Inst()->ReSetInfo(false);
        self->OpenRoom();
    });
}

void UIWindowMultiplayer::OpenRoom() {
    MultiLobby::StopSearching();
    // A room is announced only once the host is running. If it can't start, the lines below take
    // back what the click has done: the block on building and the loading window.
    if (RGNetWorkManager::Inst()->StartHost()) return MyDiscovery::Inst()->BroadcastRoomInfo(badass_mode);
    can_build = true;
    UiUtil::HideLoadingWindow(TitleOf(*this)->object());
    TitleOf(*this)->ShowTempMessage("multi/port_taken", 5, true);
}

// --- Joining one ---

void UIWindowMultiplayer::AddRoomBtn(const std::string& address, const std::string& payload) {
    const Ref<Object> entry = Clone(room_btn_obj, grid);
    // ReMoveRoomBtn finds the entries by these names, so the numbers must run from 0 without a
    // gap.
    entry->name = "room_" + std::to_string(room_count++);
    entry->Get<UIBtnRoomList>()->SetRoomInfo(address, payload);
    // Keeps the searching text below the newest room.
    grid->Find("searching_tips")->SetAsLastSibling();
}

void UIWindowMultiplayer::ReMoveRoomBtn() {
    // Counts down, so three rooms go as room_2, room_1, room_0 and room_count ends at 0. They are
    // destroyed at once because a new search may use the same names right away.
    for (; room_count > 0; --room_count) DestroyNow(grid->Find("room_" + std::to_string(room_count - 1)));
}

Routine UIWindowMultiplayer::ShowSearching() {
    const Ref<Text> text = grid->Find("searching_tips/Text")->Get<Text>();
    // The dots go from 1 to 7 and start again: 7 % 7 + 1 is 1.
    for (int dots = 1;; dots = dots % 7 + 1) {
        const std::string words = ScriptLocalization::Get("ui/multi/searching");
        text->SetText(words.empty() ? "" : words + std::string(dots, '.'));
        // The routine is never stopped between searches; it only hides the text, so it needs no
        // restart when the tab changes.
        text->object()->SetActive(MyDiscovery::Inst()->isDiscovering());
        co_await RealSeconds{.33f};
    }
}

// Whoever lost the line in a level finds no room in the list: it is announced only until the run begins.
void UIWindowMultiplayer::OfferLastHost() {
    const std::string& address = BattleData::data().serverAddress;
    Find("tab2/btn_last_host")->SetActive(!address.empty());
    Find("tab2/btn_last_host/Text")->Get<Text>()->SetText(Format(ScriptLocalization::Get("multi/last_host"), {address}));
    // The hint shows the address that ConfirmAddress takes if the field is left empty.
    if (!address.empty()) Find("tab2/ip_dialog/input")->Get<InputField>()->hint->SetText(address);
}

void UIWindowMultiplayer::KnockAtLastHost() { KnockAt(BattleData::data().serverAddress); }

void UIWindowMultiplayer::ShowAddressDialog(bool shown) {
    Find("tab2/ip_dialog")->SetActive(shown);
    Find("tab2/ip_dialog/input")->Get<InputField>()->Set("", false);  // what is offered stands there until something is typed
    // Closing the dialog gives the focus back to the button that opens it, as the selected part
    // has just been hidden.
    RGUIWindow::SelectFirst(Find(shown ? "tab2/ip_dialog" : "tab2/btn_address"));
    // Typing begins at once, unless it was a pad's button: a pad has no letters.
    const bool by_pad = Input::PadConnected() && Input::ButtonDown("BtnA");
    if (shown && !by_pad) Find("tab2/ip_dialog/input")->Get<InputField>()->Submit();
}

void UIWindowMultiplayer::ConfirmAddress() {
    std::string address = Find("tab2/ip_dialog/input")->Get<InputField>()->text;
    std::erase(address, ' ');
    if (address.empty()) address = BattleData::data().serverAddress;
    // With nothing typed and no last host, the dialog simply stays open.
    if (address.empty()) return;
    KnockAt(address);
    ShowAddressDialog(false);
}

// The address is a copy, because KnockAtLastHost passes it from the run data and ReSetInfo works
// on that data before it is used.
void UIWindowMultiplayer::KnockAt(std::string address) {
    StopConnect();
    // Coins and counters of whatever was played before don't come along.
    RGGameProcess::Inst()->ReSetInfo(false);
    ConnectTo(address);
}

void UIWindowMultiplayer::ConnectTo(const std::string& address) {
    Log("Connect To " + address);
    // StopConnect does nothing without this flag, so it is set before the client starts.
    isConnecting = true;
    RGNetWorkManager::Inst()->networkAddress = address;
    RGNetWorkManager::Inst()->StartClient();
    std::string words = ScriptLocalization::Get("I_multi_ip_connecting", "正在连接到{IP}");
    // 4 is the length of "{IP}". A translation without that mark is shown unchanged.
    if (const std::size_t at = words.find("{IP}"); at != std::string::npos) words.replace(at, 4, address);
    TitleOf(*this)->ShowTempMessage(words, 0, false);
}

void UIWindowMultiplayer::StopConnect() {
    // Without a running attempt this returns at once, so callers may use it freely before a new
    // one and no message about a cancelled connection appears.
    if (!std::exchange(isConnecting, false)) return;
    RGNetWorkManager::Inst()->networkAddress.clear();
    RGNetWorkManager::Inst()->StopClient();
    NetControllerManager::netContinue = false;
    // A click on an entry blocks only that entry; all are freed here, as the window doesn't
    // remember which one it was.
    for (const Ref<UIBtnRoomList>& room : grid->GetAllInChildren<UIBtnRoomList>()) room->can_click = true;
    TitleOf(*this)->ShowTempMessage(ScriptLocalization::Get("multi/cancelled", "连接中断"), 1, false);
}

// --- A room of the list ---

void UIBtnRoomList::SetRoomInfo(const std::string& from, const std::string& payload) {
    const RoomText room = RoomText::Parse(MyDiscovery::BytesToString(payload));
    address = from;
    badass_mode = room.badass, net_version = room.protocol, newGame = room.newGame, gameId = room.gameId, game_mode = room.gameMode;
    const bool boss_rush = game_mode == int(emGameMode::BossRush);
    // A mode other than these two counts as another version, even if the protocol is the same.
    sameVersion = net_version == RoomText::OurProtocol() && (boss_rush || game_mode == int(emGameMode::Normal));
    // A new room fits a player without a saved run; a continued one fits only the same run. If the
    // saved run has id 7 and the room says 12, the entry turns grey.
    sameMd5 = newGame ? BattleData::data().isNewGame : gameId == BattleData::data().gameId;

    const Ref<Text> name = Find("Text")->Get<Text>();
    name->SetText(room.name);
    if (!sameVersion || !sameMd5) name->colour = {.6f, .6f, .6f};
    Find("text_version")->Get<Text>()->SetText(room.version);
    Find("mode_root/mode")->SetActive(boss_rush);
    Find("mode_root/mode2")->SetActive(badass_mode);
}

void UIBtnRoomList::OnBtnClick() {
    const Ref<UIWindowMultiplayer> window = GetInParents<UIWindowMultiplayer>(true);
    // The version is tested first because no knock could help there. A grey entry of the same
    // version can still be clicked and goes on to the next line.
    if (!sameVersion) return TitleOf(*this)->ShowTempMessage("I_mul_tip4", 5, true);
    if (!sameMd5) return window->KnockAt(address);  // only its host knows whether the saved run has ended
    if (!can_click) return;
    if (newGame && game_mode == int(emGameMode::BossRush)) {
        // A guest is held to the limit of rushes, but isn't asked for a ticket here.
        if (BossRushesUsedUp()) return TitleOf(*this)->ShowTempMessage("br_multi_times_limit", 3, true);
        BattleData::data().gameMode = emGameMode::BossRush;
    }
    can_click = false;
    AssetBundleLoader::Inst()->LoadSceneBundle("Scene_Game", [self = Ref<UIBtnRoomList>(this)] {
        if (!self) return;
        RGGameProcess::Inst()->ReSetInfo(false);
        BattleData& run = BattleData::data();
        run.gameId = self->gameId;
        // This is the address that OfferLastHost offers if the line is lost.
        run.serverAddress = self->address;
        run.SetBadass(self->badass_mode);
        const Ref<UIWindowMultiplayer> window = self->GetInParents<UIWindowMultiplayer>(true);
        window->StopConnect();
        // Has to follow StopConnect, which sets it to false when it ends an attempt.
        NetControllerManager::netContinue = true;
        window->ConnectTo(self->address);
    });
}

CLASS(UIWindowMultiplayer, Behaviour) {
    FIELDS(room_btn_obj);
    // The toggles and the room's name aren't listed, because WhenCreated binds them in code.
    METHODS(OnBtnBuildTabClick, OnBtnJoinTabClick, CloseBtnClick, OnBtnBulidClick, ShowAddressDialog, ConfirmAddress, KnockAtLastHost);
    // These repeat the paths given to Find above, so an object that is renamed has to be changed
    // in both places.
    PATHS("tab0", "tab1/input", "tab1/Toggles/Toggle", "tab1/Toggles/challenge/Image", "tab1/Toggles/bossrush", "tab1/factors",
          "tab1/factors_tips", "tab1/desc/Text", "tab2/grid/view/content/searching_tips/Text", "tab2/ip_dialog/input",
          "tab2/btn_last_host/Text", "info_tips", "btn_no", "version");
}
CLASS(UIBtnRoomList, Behaviour) {
    METHODS(OnBtnClick);
    PATHS("Text", "text_version", "mode_root/mode", "mode_root/mode2");
}
