#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/windows/window.h"

struct PassInfo;

// Hangs in the hall for every run that was won: who, with what, when, and how fast. It can be shared as a picture.
class UIWindowCertificate : public RGUIWindow {
public:
    std::vector<Sprite> gem_list;                       // by magic stone; the last one is the boss rush's
    std::vector<Sprite> bgdge_bg_list, bgdge_bg_list2;  // by how it was won; the second for the stones 1 and 4
    Ref<Text> text_title, text_weapon1, text_weapon2, text_weapon3, text_pass_time, text_cost_time, text_mode, text_char_name,
        text_skin_name;
    Ref<Image> img_badge_bg, img_weapon1, img_weapon2, img_weapon3, img_gem, img_mode_icon, img_mode_icon2, img_char_icon;
    Ref<Object> btn_share;

    void WhenCreated() override;
    void WhenStarted() override;
    void ShowWindow(int index, emGameMode mode, bool from_cellar);
    void ShowWindowGet(int index, emGameMode mode, bool from_cellar);  // as an award, just won
    void ShowHistoryWindow(int entry);                                 // of the latest runs
    void CloseBtnClick() override { BtnCloseClick(); }
    void Confirm() override { BtnCloseClick(); }
    void BtnCloseClick() { Close(); }
    void BtnShareClick();

    static std::string GetCharName(int hero, int skin);
    void ShowBossSprite(int index);

private:
    void Fill(int index, emGameMode mode, bool from_cellar);
    void ShowMode(emGameMode mode, bool hard, bool by_name);
    void ShowBadge(int index, emGameMode mode, int level);
    void ShowHero(int hero, int skin);
    void ShowWeapons(const std::vector<std::string>& names);
    Routine Share();
};
