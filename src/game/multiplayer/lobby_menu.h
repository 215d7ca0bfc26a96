// A menu in which a player chooses hero, skin, ring and skill step by step, in place of the hero room; and a smaller panel that only
// starts the run. No scene holds them today: "ui_mul_menu" and "ui_mul_player_info" run wherever they are put on a canvas.
#pragma once

#include "engine/net/network_behaviour.h"
#include "game/game.h"

class NetPlayerController;
class UILevelBar;

class UIMulPlayerInfo : public NetworkBehaviour {
public:
    std::vector<Ref<Object>> multiInfos;  // a panel for each player
    Ref<Object> start_btn;
    bool awake = true;  // until the run starts

    void WhenStarted() override;
    void OnBtnStartClick();
    void LoadData();
    void RequestData();
};

class UIMulMenu : public UIMulPlayerInfo {
public:
    enum Step { hero_step, skin_step, ring_step, skill_step };

    Template obj_btn_mul_skin, obj_btn_mul_skill;
    int hero_index = 0, hero_level = 0, skin_index = 0, skill_index = 0, ring_index = -1;
    int state = hero_step;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;

    void OnBtnYesClick();
    void OnBtnNoClick();
    void OnBtnPlayerClick(int hero);
    void OnBtnCharSkinClick(int skin);
    void OnBtnCharSkinClickX(Ref<Object> button);
    void OnBtnCharSkillClick(int skill);
    void OnBtnRingClick(int ring);
    void SetUpInfo(int index, const Ref<NetPlayerController>& player);
    void ShowTempMessage(const std::string& text, float seconds, bool isLocalized);
    void EndTempMessage();

private:
    void RingStart();
    void ShowSavedRun();
    void SetUpP1Info(int hero, int level);
    void UpdateSkinBarBtn();
    void RemoveSkinBarBtn();
    void UpdateSkillBarBtn();
    void RemoveSkillBarBtn();
    void ShowBar(const Ref<Object>& shown);  // none: all are hidden
    void ShowOwned(bool owned);
    void Confirm();

    Ref<Animator> anim;
    Ref<Image> hero_icon;
    std::array<Ref<Image>, 4> ring_list;
    Ref<Text> hero_text, ip_text;
    Ref<UILevelBar> hero_level_bar;
    Ref<Object> btn_yes, char_bar, skin_bar, ring_bar, skill_bar;
};
