#include "game/multiplayer/multi_room.h"

#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/discovery.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/objects/item_interface.h"
#include "game/run/game_scene_manager.h"
#include "game/run/music_manager.h"

static Ref<NetControllerManager> Players() { return NetControllerManager::Inst(); }

void MultiLobby::StopSearching() {
    NetControllerManager::netContinue = false;
    MyDiscovery::Inst()->SetBroadcastResultListener({});
    if (MyDiscovery::Inst()->isDiscovering()) MyDiscovery::Inst()->StopDiscovering();
}

bool MultiLobby::CanStart() { return Players()->playerCount > 1 && Players()->IsAllPlayerReady(); }

void MultiLobby::StartRun() {
    if (MyDiscovery::Inst()->isBroadcasting()) MyDiscovery::Inst()->StopBroadcast();
    Players()->RpcStartGame();
}

void MultiLobby::LoadData() {
    if (Players()->localController) Players()->localController->LoadNetData();
}
void MultiLobby::RequestData() {
    if (Players()->localController) Players()->localController->RequestAllData();
}

// --- The room ---

Ref<MultiRoomManager> MultiRoomManager::Here() {
    const Ref<Object> room = DataUtil::IsMultiRoom() ? FindObject("/multiplay_room") : nullptr;
    return room ? room->Get<MultiRoomManager>() : nullptr;
}

void MultiRoomManager::WhenCreated() {
    const Ref<Object> canvas = FindObject("/Canvas");
    for (const char* below_windows : {"btn_start", "hint", "address"}) canvas->Find(below_windows)->SetAsFirstSibling();
    btn_start = canvas->Find("btn_start");
    btn_start->SetActive(false);
    MultiLobby::StopSearching();
    RGGetPath::ResetDic();  // each hero room has numbered things of its own
    InitAllPlayerInfo();
}

void MultiRoomManager::WhenStarted() {
    if (const BattleData& run = BattleData::data(); !run.isNewGame) {
        hero_index = run.playerIndex, hero_level = run.heroLevel, skin_index = run.skinIndex;
        CallLater("LoadData", .5f);
    }
    CallLater("RequestData", .2f);
    // Whoever doesn't see the room in a list types this.
    const Ref<Object> address = FindObject("/Canvas")->Find("address");
    address->SetActive(Players()->isServer && NetworkStuff::IsWifiConnected());
    address->Get<Text>()->SetText(Format(ScriptLocalization::Get("multi/own_address"), {NetworkStuff::GetIPAddress()}));
}

void MultiRoomManager::LoadData() {
    MultiLobby::LoadData();
    UICanvas::GetInstance()->UpdateCoin();
}
void MultiRoomManager::RequestData() { MultiLobby::RequestData(); }

void MultiPlayerView::ShowReady(bool ready, Sprite sp2) const {
    if (!ready_sp) return;
    if (sp2 && LanguageUtil::IsChineseLanguage()) ready_sp->sprite = sp2;
    ready_sp->object()->SetActive(ready);
}

void MultiRoomManager::RefreshPlayerInfo(int player_idx, const Ref<NetPlayerController>& player) {
    if (player_idx < 0 || player_idx >= int(multi_player_views.size())) return;
    const MultiPlayerView& view = multi_player_views[player_idx];
    const BattleData* run = player ? player->battleData.get() : nullptr;
    const bool chosen = run && run->playerIndex != -1 && run->skinIndex != -1;
    view.hero_bg_obj->SetActive(bool(player));
    view.hero_sp->object()->SetActive(chosen);
    if (chosen) view.hero_sp->sprite = RGSaveManager::Inst()->GetHeroUISprite(run->playerIndex, run->skinIndex);
    if (view.ready_sp) view.ready_sp->sprite = ready_sp_en;
    view.ShowReady(chosen && player->IsReady(), ready_sp_cn);
}

void MultiRoomManager::InitAllPlayerInfo() {
    Players()->GenControllerList();
    for (int place = 0; place < int(multi_player_views.size()); ++place)
        RefreshPlayerInfo(place, Players()->GetNetControllerByIndex(place));
}

void MultiRoomManager::SetUpInfo(int player_idx, const Ref<NetPlayerController>& player) {
    Log("SetUpInfo player_idx: " + std::to_string(player_idx));
    if (Players()->runStarted) return;
    RGGameSceneManager::GetInstance()->CreateMultiRoomPlayers();
    RefreshPlayerInfo(player_idx, player);
    btn_start->SetActive(false);
    CancelCalls("CheckStartBtn");
    CallLater("CheckStartBtn", 2.5f);
}

void MultiRoomManager::CheckStartBtn() {
    if (awake && Players()->isServer) OnPlayerReady();
}

void MultiRoomManager::OnPlayerReady() { btn_start->SetActive(MultiLobby::CanStart()); }

void MultiRoomManager::OnPlayerLeave() {
    InitAllPlayerInfo();
    CheckStartBtn();
}

void MultiRoomManager::OnBtnStartClick() {
    if (Players()->IsAllPlayerReady()) {
        StartClickTest();
        awake = false;
    }
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
}

void MultiRoomManager::StartClickTest() {
    MultiLobby::StartRun();
    btn_start->SetActive(false);
}

// The door back to the hero rooms. Who knocks at it tells the others once more whom they play.
class MultiDoor : public Behaviour, public ItemInterface {
public:
    Vec2 targetPos;
    Sound audio_clip;

    void TriggerEnter(Ref<Collider> other) override {
        if (const Ref<RGController> hero = Focus::HeroOf(other))
            Focus::Take(hero, object(), ScriptLocalization::Get("multi/door", "前往联机房间"), 3);
    }
    void TriggerExit(Ref<Collider> other) override {
        if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
    }
    void ItemTrigger(Ref<RGController> hero) override {
        Focus::Leave(hero, object());
        const Ref<NetPlayerController> own = Players()->localController;
        if (!own || !hero->IsLocalPlayer()) return;
        // A choice begins with the hero's first weapon alone: what was brought from home, or from earlier levels, stays.
        BattleData& run = BattleData::data();
        const std::vector<WeaponInBattle> carried = run.weapons;
        own->ConfirmChoice(run.playerIndex, -1, run.skinIndex, run.skillIndex);
        run.weapons = carried;
        own->RequestAllData();
        own->UploadData(true);
    }
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }
};

RECORD(MultiPlayerView) { FIELDS(hero_bg_obj, hero_sp, ready_sp); }
CLASS(MultiRoomManager, Behaviour) {
    FIELDS(ready_sp_en, ready_sp_cn, multi_player_views);
    METHODS(OnPlayerReady, CheckStartBtn, OnBtnStartClick, StartClickTest, LoadData, RequestData);
}
CLASS(MultiDoor, Behaviour) { FIELDS(targetPos, audio_clip); }
