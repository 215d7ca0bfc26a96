// The screen around the game: bars, counters, buttons, the map; and the one way to write something into the world for a moment.
#pragma once

#include "game/foundation/lists/item_kinds.h"
#include "game/game.h"

class BossInfo;
class RGJoyControl;
class RGJoyStick;
class RGUIWindow;
class UIItemInfo;
class UIMap;
class UIMessageBar;
class UISettingBar;
class UIWindowDefence;
class UIWindowPause;
class UIWindowSandbox;
class UIWinodwShowObject;
class WeaponIcon;
class WeaponItemBase;
enum class emItemType;

class UICanvas : public Behaviour {
public:
    Ref<RGJoyStick> joy_stick;
    Ref<RGJoyControl> joy_control;
    Ref<UISettingBar> ui_setting_bar;
    Ref<UIWindowPause> ui_window_pause;
    Ref<UIMessageBar> message_bar;
    Ref<UIMap> ui_map;
    Ref<UIItemInfo> ui_item_info;
    Ref<Animator> anim_gem;
    Ref<Image> img_hp, img_armor, img_energy;
    Ref<Text> text_hp, text_armor, text_energy, text_coin;
    Ref<Image> weapon_icon;
    Ref<WeaponIcon> weapon_item_icon;
    Ref<Text> weapon_consume;
    Ref<Image> skill_icon_mask, skill_mask_ready, image_skill_count;
    Ref<Text> text_skill_count, text_gems, text_gems2;
    Ref<Object> btnSpecial, stateBar, infoBar, canvas_world, object_tap, temp_ui;
    std::vector<Colour> object_level;  // of labels, by rarity
    Ref<Animator> anim;
    int control_mode = 0, axis_mode = 0;
    std::vector<Ref<Object>> teaminfos;
    Colour powerUpSkillMaskReadyColor{1, 0, 40 / 255.f, 1};
    Ref<UIWindowSandbox> windowSandbox;
    Ref<UIWindowDefence> windowDefence;

    static Ref<UICanvas> GetInstance();  // none in scenes without one
    static Ref<UICanvas> Inst() { return GetInstance(); }
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenPaused(bool paused) override;
    void HandleExtra();

    void EnlargeCamera();
    void CameraSizeReconfiguration() { EnlargeCamera(); }
    void SetCameraSize(float size);
    void CavansShutter();

    // Controls.
    void SetUpJoyController();
    void SetUpNetJoyController();
    void UnUseJoyController();
    int SwitchControlMode();
    int SwitchAxisMode();
    int SwitchAxisMode(int mode);
    void ShowBtnSpecial(bool isShow, bool isFusion);
    void SwitchAtkBtn(bool is_atk);
    void ShowUISettingBar(bool show);

    // Bars, counters, icons.
    void UpdateHpBar();
    void UpdateEnergyBar();
    void UpdateArmorBar();
    void ShowWarn(int index, bool value);
    void UpdateCoin();
    void UpdateGemText();
    void ShowGem();
    void HideGem();
    void GemShake() {}
    void UpdateSkillMask(float thisSkillTime, float cd, int multiCount, bool isPowerUp);
    void UpdateBadassmode();
    void UpdateCustomFactorIcon(Ref<Object> row);
    void UpdateBattleFactorIcon(Ref<Object> row);
    int BeforeBattleFactorIconCount();
    void ShowBattleFactors(bool isShow);
    void ShowTeamInfoBar(int player_idx, bool show);
    void UpdateInfoBar(int player_idx, int hp, int max_hp, int energy, int max_energy);
    void UpdateInfoBarHeroSp(int player_idx, int character, int skin);
    void ChangeWeaponIcon(Sprite icon, int consume);
    void ChangeWeaponIcon(Sprite icon, int consume, Colour colour);
    void ChangeWeaponConsume(int consume, Colour colour);
    void ChangeWeaponItemIcon(Ref<WeaponItemBase> item);

    // Map, pause, temporary screens.
    void UpdateMap();
    void ShowWindowPause();
    void HideWindowPause();
    bool IsWindowPauseAwake();
    void SetWindowPausePlayer();
    void UpdatePauseInfo();
    void HideBtnRec() {}
    void ShowTempUI();
    void HideTempUI();
    void DestroyTempUI();

    // Windows.
    void ShowUIWinowShop(Ref<RGUIWindow> value, std::function<void()> onBuyRebornCard, bool lacks_gems = true);
    void ShowUIWindowShop(bool lacks_gems = true) { ShowUIWinowShop({}, {}, lacks_gems); }
    Ref<UIWinodwShowObject> ShowUIWinowObject(Sprite image, std::string name);
    Ref<UIWinodwShowObject> ShowUIWinowObjectWithFlag(Sprite image, Sprite flag, float flag_angle, std::string name);
    Ref<UIWinodwShowObject> ShowUIWinowObjectBlueprint(Sprite image, Sprite flag, std::string name);
    void ShowUIWinodReBorn();
    void ShowUIWinodTryAgain();
    void ShowUiSandbox(bool isShow);
    void ShowSignpostZombie();
    void OnClick_RealNameInfo();
    void BtnKtPlayClick();
    void BtnRetryClick();
    void StopClient();

    // Words in the world. Values of one kind for one key add up while they are shown.
    void ShowTextHurt(Ref<Object> target, int value, float offset, std::string key);
    void ShowTextEnergy(Vec2 position, int value, float offset, std::string key);
    void ShowTextCoin(Vec2 position, int value, float offset, std::string key);
    void ShowTextArmor(Vec2 position, int value, float offset, std::string key);
    void ShowTextHp(Vec2 position, int value, float offset, std::string key);
    void ShowTextHpAndMp(Vec2 position, int hp, int mp, float offset, std::string key);
    void ShowTextInfo(Vec2 position, std::string text, float offset, float time);
    void ShowTextItem(Vec2 position, Sprite sprite, Sprite flag, std::string text, float offset, float time);
    void ShowDrink(Ref<Object> target, Sprite sprite, float offset, float duration);
    void ShowBuff(Ref<Object> target, int buff, float offset, float duration);
    void ShowPickable(Ref<Object> target, emItemType kind, std::string name, int count, Sprite icon, Sprite flag, float flag_angle,
                      float offset, float duration);
    void ShowTextTalk(Ref<Object> target, std::string text, float offset, float time);
    void ShowTextTalk(Ref<Object> target, std::string text, float offset, float time, int level);
    void ShowTextTalk(std::string text, float offset, float time, int level);  // over the local hero
    Sprite GetBuffSprite(int buff);
    Sprite GetUnKnownSprite();

    // What the hero stands at.
    void ShowObjectInfo(Vec2 position, std::string text, int level = 0);
    void ShowSpecialPriceInfo(Vec2 position, Sprite icon, std::string price);
    void HideObjectInfo();
    void ShowItemInfo(std::vector<int> icons, std::vector<std::string> texts, int bgIndex);
    void ShowItemInfo(std::string description);
    void HideItemInfo();
    void ShowMessage(std::string message, float time);
    void ShowSignpost();
    void ShowTempMessage(std::string value, float time, bool isLocalized);
    void EndTempMessage();
    void PutBelowWindows(const Ref<Object>& hint);  // and below the curtain behind them
    Colour LevelColour(int level) const;            // of a name, by rarity

private:
    // The label that collects for that name, if there is one.
    Ref<class UITextInfo> Collecting(const std::string& name);
    Ref<UITextInfo> Label(const Template& prefab, const Vec2* position);
    Ref<UITextInfo> Label(const std::string& prefab, Vec2 position);
    void ShowGain(Vec2 position, int value, const std::string& name, void (UITextInfo::*show)(int));
    void Talk(Ref<Object> speaker, const std::string& text, float offset, float time, const Colour* colour, bool placed);
    template <class T> Ref<T> Window(const std::string& name);

    bool weak = false;  // the hero lives, with less than half of his health
};
