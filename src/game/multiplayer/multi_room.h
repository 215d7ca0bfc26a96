// The antechamber in which the players meet, between their own hero rooms and the first level.
#pragma once

#include "game/game.h"

class NetPlayerController;

// One player's niche in the wall.
struct MultiPlayerView {
    Ref<Object> hero_bg_obj;
    Ref<SpriteRenderer> hero_sp, ready_sp;

    void ShowReady(bool ready, Sprite sp2) const;  // sp2: the mark for those who read Chinese
};

class MultiRoomManager : public Behaviour {
public:
    Sprite ready_sp_en, ready_sp_cn;
    std::vector<MultiPlayerView> multi_player_views;
    bool awake = true;  // until the host starts the run
    Ref<Object> btn_start;
    int hero_index = 0, hero_level = 0, skin_index = 0, skill_index = 0;  // of a run that goes on

    static Ref<MultiRoomManager> Here();  // none in other scenes
    void WhenCreated() override;
    void WhenStarted() override;

    void SetUpInfo(int player_idx, const Ref<NetPlayerController>& player);
    void OnPlayerLeave();
    void OnPlayerReady();
    void CheckStartBtn();
    void OnBtnStartClick();
    void StartClickTest();
    void LoadData();
    void RequestData();

private:
    void InitAllPlayerInfo();
    void RefreshPlayerInfo(int player_idx, const Ref<NetPlayerController>& player);
};

// The steps before a run.
struct MultiLobby {
    static void StopSearching();
    static bool CanStart();  // two at least, and all ready
    static void StartRun();
    static void LoadData();
    static void RequestData();
};
