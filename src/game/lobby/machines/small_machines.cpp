// Things of the house that answer a press with one deed.
#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/lists/game_constants.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/lobby_object.h"
#include "game/run/music_manager.h"
#include "game/workshop/offer_windows.h"
#include "game/workshop/open_window.h"
#include "game/workshop/slot_window.h"
#include "game/workshop/statistics_window.h"

// The Robot's sheep plays the next of its tunes.
class ElecSheep : public LobbyObject {
public:
    int bgm_idx = 0;
    std::vector<std::string> bgm_arr;

    ElecSheep() : LobbyObject("Object_elecsheep") {}
    // Goes through ChangeBGM even for the first tune, so a starting index outside the list is
    // brought into range before it is used.
    void WhenCreated() override { ChangeBGM(bgm_idx); }
    void ItemTrigger(Ref<RGController> hero) override {
        Say("elecsheep_talk1", 2.5f, 2);
        CloseFocus(hero);
        // Asks for one past the current tune and leaves the return to the start to ChangeBGM.
        ChangeBGM(bgm_idx + 1);
    }
    void ChangeBGM(int idx);
};

void ElecSheep::ChangeBGM(int idx) {
    // Wraps round the list: with three tunes, 3 becomes 0, and a negative index counts as 0. An
    // empty list is kept out, since the remainder by zero is undefined.
    if (!bgm_arr.empty()) bgm_idx = std::max(idx, 0) % int(bgm_arr.size());
    // The index has already moved on, so an entry without a name costs one silent press and the
    // next press tries the tune after it.
    if (bgm_arr.empty() || bgm_arr[std::size_t(bgm_idx)].empty()) return LogError("电子羊没下载音乐.");
    RGMusicManager::Inst()->PlayBGM(bgm_arr[std::size_t(bgm_idx)]);
    // Reached only when a tune was handed to the player, so an index with no tune isn't saved.
    PlayerSaveData::SetInt(RGGameConst::ELEC_SHEEP_BGM_INDEX, bgm_idx);
}

class ObjectSlotMachines : public LobbyObject {
public:
    Template slot_ui;

    ObjectSlotMachines() : LobbyObject("Object_slot_machine", 5) {}
    // Each press makes a new window from the template, under the canvas, and shows it at once.
    void ItemTrigger(Ref<RGController>) override { Clone(slot_ui, UICanvas::Inst()->object())->Get<UISlot>()->ShowWindow(); }
};

class ObjectStatistics : public LobbyObject {
public:
    // Set on the object, so that one class serves sets that open the window on different
    // statistics.
    UIWindowStatistics::emStatisticsUI stastisticsType{};

    ObjectStatistics() : LobbyObject("Object_Statistics", 1.5f) {}
    void ItemTrigger(Ref<RGController> hero) override {
        OpenWindow<UIWindowStatistics>("window_statistics")->ShowWindow(stastisticsType);
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
        CloseFocus(hero);
    }
};

// The cat who trades in fish chips.
class ObjectPlutus : public LobbyObject {
public:
    ObjectPlutus() : LobbyObject("Object_plutus") {}
    void ItemTrigger(Ref<RGController>) override { OpenWindow<UIWindowPlutus>("window_plutus")->ShowWindow(); }
};

// Both only mark their objects.
class ObjectModeGate : public Behaviour {};
class ObjectQuestBoard : public Behaviour {
public:
    Sound audio_clip;
};

CLASS(ElecSheep, LobbyObject) {
    FIELDS(bgm_arr, bgm_idx);
    METHODS(ChangeBGM);
}
CLASS(ObjectSlotMachines, LobbyObject) { FIELDS(slot_ui); }
CLASS(ObjectStatistics, LobbyObject) { FIELDS(stastisticsType); }
CLASS(ObjectPlutus, LobbyObject) {}
CLASS(ObjectModeGate, Behaviour) {}
CLASS(ObjectQuestBoard, Behaviour) { FIELDS(audio_clip); }
