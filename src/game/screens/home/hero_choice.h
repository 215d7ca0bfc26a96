// Chooses a hero, the skin and the skill, and the pet, in the hero room.
#pragma once

#include "game/hud/mashing.h"
#include "game/windows/window.h"

class RGController;
class RGMountController;
class RGPetController;
class UIBtnMaskDown;
class UIChoiceBar;
class UIHeroInfo;
class UILevelBar;
class UIWindowMechDialog;
struct RGCharacterInfo;

// The room's "/Canvas/ui_chose". A tap on a figure opens it on that hero; confirming leads to the hero's skins, and confirming there makes
// the figure the player's. Pets and mechs are chosen like skins.
class UIChoseHero : public RGUIWindow {
public:
    enum class emMode { None, Hero, Pet, Mech };
    enum class KeyDirection { Left = -1, None, Right };
    struct WeaponIcon {  // of the weapon that a hero begins with
        Sprite icon;
        std::vector<Sprite> iconUpdateds;
        int angle = 0;  // degrees
    };

    std::vector<Ref<Object>> _hero_list;  // the figures, by emHero
    std::vector<Sprite> buff_sprite;      // the talent that isn't earned yet, then each hero's own
    std::vector<WeaponIcon> weapon_icon_infos;
    Sound levelup_clip, start_clip;
    Ref<Object> pet, temp_target, panel_right_down, skillList;
    Ref<UIHeroInfo> hero_info;
    Ref<UILevelBar> level_bar;
    Ref<UIChoiceBar> choice_bar;  // everything that can be stepped through
    int character_count = 15, char_index = 0;
    int _skin_index = 0;  // the skin that is shown, or the pet
    Ref<Text> hero_name, skill_name, skill_info, skill_info_x;
    Ref<Image> skill_icon, buff_icon, weapon_icon;
    emMode mode = emMode::None;
    bool skin_mode = false;  // shows skins or pets
    Ref<UIBtnMaskDown> ui_mask_down;
    Ref<Object> mechContainer;           // the bay
    Ref<RGMountController> mech;         // the one that is shown there
    Ref<UIWindowMechDialog> mechDialog;  // cancelled when the player leaves the bay
    Vec2 playerPosition;                 // the hero waits out of sight, and comes back here

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;

    // What is shown.
    void GetChoice(int value, bool is_joy_input);
    void GetChoicePet();
    void GetChoiceMech(Ref<Object> container);
    void RefreshMech();
    void RefreshMechDetail();
    void OnDirection(int dir);
    void SkinBtnNext(int value);
    void Pick(int index);  // from the bar
    void ShowCharInfoUI();
    void ShowSkinUI();
    void HideUI();
    void SetAwakeTrue() { awake = true; }
    void SetAwakeFalse() { awake = false; }
    void CheckCharGray();
    void RefreshSkillList();
    void RefreshSkillListUnlock();
    void RefreshSkillPanel();
    void RefreshWeaponIcon(int heroIndex, int level);
    void RefreshTalent(int hero, int level);
    void SelectTip();
    void SetupHeroList();
    const std::vector<Ref<Object>>& HeroList();
    int skin_index() const { return _skin_index; }
    void SetSkinIndex(int value) { _skin_index = value; }
    void ShowMaskUpButton(bool show);

    // Answers.
    void BtnConfirm();
    void BtnBack();
    void ConfirmChoice();
    void OnAdRewardSuccess(bool value);
    void ShowShopUI();
    void BtnHomeClick();
    void BtnRewardClick();
    void BtnCommunityClick();

    // Gems for heroes, skins, skills, pets and levels. Whoever has too few finds the shop open. Those without `value` follow a purchase.
    void UnLockRole(bool value, int hero);
    void UnLockRole(int hero);
    void UnLockCharSkin(bool value, int hero, int skin);
    void UnLockCharSkin(int hero, int skin);
    void UnlockSkill(int hero, int skill);
    void LevelUpRole(int hero);
    void UnLockPet(int value);
    void UnLockEffect(const Ref<Object>& target, Sprite sprite, const std::string& text, bool showUI);
    void UnLockEffect(const Ref<Object>& target);

    Ref<RGController> Figure(int hero);

private:
    Ref<RGController> Figure() { return Figure(char_index); }
    Ref<RGPetController> Pet() const;
    const RGCharacterInfo& Info() const;
    int EntryCount() const;
    bool Hidden(int entry) const;
    void ShowEntry();
    void ShowSkinName();
    void AimAt(const Ref<Object>& target, Vec2 offset);
    void WearOnFigure(int skin);
    void WearOnPet(int index);
    void RefreshChoices();
    void SelectControl();
    void TakeFigure(const Ref<RGController>& hero);
    void TakePet(const Ref<Object>& master);
    void Shop();
    void ShowMechs();
    void ShowMechPanels(bool show);
    bool MechHidden(int entry) const;
    void ConfirmMech();
    void BuildMech();
    void BackFromMech();
    void LeaveMechBay();

    std::string parked_mech;           // stood in the bay before the player came to look
    Mashing building;                  // the first press shows what a mech costs, the second pays
    std::vector<Ref<Object>> covered;  // the hero's panels, while the mech's are shown
    Ref<Object> aim;                   // what the camera follows
    bool opens = false;                // a key went down that opens the window when it goes up
};
