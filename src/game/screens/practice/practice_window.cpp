/*
 * Lets the player pick a hero and five talents before a practice, then puts that hero into the
 * room. WhenStarted draws the first hero and weapon and opens the window a moment later. The hero
 * goes into BattleData as soon as he is shown, while the talents wait in buff_index_list until
 * BtnContinueClick. Leaving goes through the HUD's retry instead.
 */
#include "game/screens/practice/practice_window.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/characters/skin_data.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_scene_manager.h"
#include "game/run/music_manager.h"
#include "game/screens/run/pause_window.h"
#include "game/windows/console.h"
#include "game/workshop/pieces.h"

CLASS(UIWindowPractice, RGUIWindow) {
    FIELDS(player_sprite_list, btn_clip, winodw_pause);
    METHODS(ShowWinodw, BtnBuffClick, BtnPlayerClick, BtnWeaponClick, BtnContinueClick, BtnHomeClick);
    PATHS("buff_list/b1/icon", "buff_list/b5/icon", "ui_player/img_hero/Image", "ui_player/name", "ui_weapon/img_weapon", "ui_weapon/name");
}

static constexpr int talent_count = 21;  // with "none"

void UIWindowPractice::WhenStarted() {
    BtnPlayerClick(0);
    BtnWeaponClick(0);
    CallLater("ShowWinodw", 1);
}

void UIWindowPractice::BtnBuffClick(int index) {
    int& talent = buff_index_list.at(std::size_t(index));
    // Steps to the next talent that no other place holds; 0 counts as held too. With {1, 0, 0, 0,
    // 0} a click on the second place passes 1 and stops at 2. There are five places against 21
    // values, so the loop ends.
    do talent = (talent + 1) % talent_count;
    while (std::ranges::count(buff_index_list, talent) > 1);
    Find("buff_list/b" + std::to_string(index + 1) + "/icon")->Get<Image>()->sprite = UICanvas::GetInstance()->GetBuffSprite(talent);
}

void UIWindowPractice::BtnPlayerClick(int value) {
    this_player_index = SwitchCommon::ClampLoop(this_player_index + value, 0, int(player_sprite_list.size()));
    Find("ui_player/img_hero/Image")->Get<Image>()->sprite = player_sprite_list[std::size_t(this_player_index)];
    SetLabel(Find("ui_player/name"), NameUtil::GetSkinName(emHero(this_player_index + 1), 0));
    BattleData::data().SetPlayerIndex(this_player_index + 1);
}

void UIWindowPractice::BtnWeaponClick(int value) {
    // The first try takes the step as given, so 0 shows the present weapon; further tries go on by
    // one, past numbers without a template. 7 becomes 1007 and then "weapon_007".
    for (int tries = 0, step = value; tries < weapon_count; ++tries, step = value < 0 ? -1 : 1) {
        this_weapon_index = SwitchCommon::ClampLoop(this_weapon_index + step, 0, weapon_count);
        const std::string name = "weapon_" + std::to_string(1000 + this_weapon_index).substr(1);
        if (!Content::HasTemplate(name)) continue;
        FitPicture(Find("ui_weapon/img_weapon"), PictureOf(ResourcesUtil::Load(name)), {210, 150}, 2 * canvas_pixel);
        return SetLabel(Find("ui_weapon/name"), NameUtil::GetWeaponName(name));
    }
}

void UIWindowPractice::BtnContinueClick() {
    if (!Close()) return;
    // Talents and first weapons are written before the hero is made. The weapons follow from hero
    // and skin, not from the one on show.
    for (const int talent : buff_index_list) BattleData::data().LearnBuff(emBuff(talent), true);
    const int hero = this_player_index + 1;
    BattleData::data().InitWeapons(RGController::GetInitWeaponName(emHero(hero), SavedSkin(hero)));
    RGGameSceneManager::GetInstance()->CreatePlayer();  // the pet follows
    RGMusicManager::Inst()->PlayEffect(btn_clip);
    winodw_pause->UpdateInfo();
    Destroy(object(), 1);
}

void UIWindowPractice::BtnHomeClick() {
    if (!awake) return;
    UICanvas::GetInstance()->BtnRetryClick();
    RGMusicManager::Inst()->PlayEffect(btn_clip);
}
