// The title's window for playing together: open a room, or join one from a list or by its address.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/game.h"

enum class emBattleFactor;

class UIWindowMultiplayer : public Behaviour {
public:
    enum Tab { start_tab, build_tab, join_tab };

    Template room_btn_obj;
    int this_tab_index = start_tab;
    bool badass_mode = false;
    emGameMode gamemode = emGameMode::Normal;
    std::vector<emBattleFactor> battle_factors;
    int room_count = 0;
    bool isContinue = false;  // a saved run goes on
    bool can_build = true, isConnecting = false;

    void WhenCreated() override;
    void WhenStarted() override;
    void WhenPaused(bool paused) override;
    void WhenDestroyed() override;

    void OnChangeTab(int index);
    void OnBtnBuildTabClick() { OnChangeTab(build_tab); }
    void OnBtnJoinTabClick() { OnChangeTab(join_tab); }
    void CloseBtnClick();

    void OnChallengeToggleClick(bool on);
    void OnBossRushToggleClick(bool on);
    void OnRoomNameValidate(std::string name);
    void OnBtnBulidClick();
    void ContinueBuild();

    void AddRoomBtn(const std::string& address, const std::string& payload);
    void ReMoveRoomBtn();
    void ShowAddressDialog(bool shown);
    void ConfirmAddress();
    void KnockAt(std::string address);
    void KnockAtLastHost();
    void ConnectTo(const std::string& address);
    void StopConnect();

private:
    static void InitSensitiveWords();
    void ShowFactors();
    void DescribeFactor(int index);  // -1: none
    void OpenRoom();
    void OfferLastHost();
    Routine ShowSearching();

    Ref<InputField> room_name;
    Ref<Object> grid;
};

// One room of the list. It is grey if this player can't join it.
class UIBtnRoomList : public Behaviour {
public:
    std::string address;
    bool badass_mode = false, newGame = false;
    int game_mode = 0, gameId = 0;
    std::string net_version;
    bool sameVersion = true;
    bool sameMd5 = true;  // the run that this player means: a new one, or the saved one
    bool can_click = true;

    void SetRoomInfo(const std::string& from, const std::string& payload);
    void OnBtnClick();
};
