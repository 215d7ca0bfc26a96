/*
 * Runs the pause menu: the ways on, who is playing, and which talents and drinks the hero has. Two
 * bars take turns, the usual buttons in btn_bar1 and the question before leaving in btn_bar2;
 * Asks() reads the state from the second, and the keys act accordingly. ShowWindow opens it and
 * sets the texts, EveryFrame keeps the company's lines current while it is open, and UpdateBuffBar
 * fills the cells from BattleData and sizes the window to them.
 */
#include "game/screens/run/pause_window.h"

#include "engine/content/translated.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/input_manager.h"
#include "game/lobby/paid_ahead.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sdk/adverts.h"
#include "game/windows/ui_util.h"

CLASS(UIWindowPause, RGUIWindow) {
    FIELDS(no_buff_sprite, unKnown_buff_sprite, buff_sprite_list);
    METHODS(ShowWindow, BtnContinueClick, BtnHomeClick, BtnYesClick, BtnNoClick, BtnSettingClick);
    PATHS("heading/label", "img_hero/Image", "btn_bar1/btn_setting", "btn_bar2", "buff_list", "host_leaves");
}

void UIWindowPause::WhenCreated() {
    RGUIWindow::WhenCreated();
    btn_bar1 = Find("btn_bar1");
    btn_bar2 = Find("btn_bar2");
    buff_list = Find("buff_list");
    img_player = Find("img_hero/Image")->Get<Image>();
    if (const Ref<Object> icon = Find("btn_bar1/btn_setting/Image")) img_btn_setting = icon->Get<Image>();
    UpdateBuffBar();
}

void UIWindowPause::EveryFrame() {
    RGUIWindow::EveryFrame();
    // Before Hears(), so that the heading follows who joins or leaves even while this window takes
    // no keys.
    if (awake) TellOfCompany();
    if (!Hears()) return;
    if (InputManager::IsPassMenuKey()) BtnContinueClick();
    if (Input::ButtonDown("BtnL")) {
        if (Asks())
            BtnNoClick();
        else
            BtnHomeClick();
    }
}

void UIWindowPause::ShowWindow() {
    if (!Open()) return;
    if (AdsUtil::IsInterstitialVideoReady(AdsUtil::pause_)) {
        AdsUtil::ShowInterstitialVideo(AdsUtil::pause_);
        Log("Show Pause Ad");
    }
    // Must come before the lines below: on a change it switches host_leaves itself. The change is
    // then noted in told, so EveryFrame doesn't undo what is set here.
    TellOfCompany();
    // A saved run goes on where its level or its wave began.
    const BattleData& run = BattleData::data();
    const bool waves = run.IsDefenceMode();
    if (GameUtil::IsSingleGame() && RGGameProcess::Inst()->this_index > 0 && (waves || ModeTraits::Of(run.gameMode).HasLevels())) {
        Find("host_leaves")->Get<Translated>()->Say(waves ? "pause/wave_starts_over" : "pause/starts_over");
        Find("host_leaves")->SetActive(PlayerSaveData::has_save_date);
    } else if (run.IsSandbox() && !run.IsSandboxEditing()) {
        Find("host_leaves")->Get<Translated>()->Say("pause/back_to_building");
        Find("host_leaves")->SetActive(true);
    }
    UpdateInfo();
}

void UIWindowPause::BtnContinueClick() {
    if (!awake) return;
    if (show_setting_bar) ShowSettings(false);
    Close();
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    screen->HideBtnRec();
    screen->anim->Play("show_ui", 1);
}

void UIWindowPause::BtnHomeClick() {
    if (!awake) return;
    // The sandbox's editor has a question of its own, which knows of unsaved changes.
    if (const Ref<UIWindowSandbox> editor = UICanvas::GetInstance()->windowSandbox) return BtnContinueClick(), editor->OnClick_Close();
    if (WhatIsLost())
        Ask(true);
    else
        UICanvas::GetInstance()->BtnRetryClick();
    PlayClick();
}
// Without a saved run there is no way back, and no run uses what was paid for it.
const char* UIWindowPause::WhatIsLost() {
    if (DataUtil::IsHeroRoom() && PaidAhead::Any()) return "pause/really_home";
    // A mode without saves is settled here, whatever holds further down: it asks if it uses
    // things, otherwise nothing is lost.
    if (const ModeTraits mode = ModeTraits::Of(BattleData::data().gameMode); !mode.saves)
        return mode.uses_things ? "pause/really_arena" : nullptr;
    // From here on the mode can save. A run with a save, or one at index 0, loses nothing. The
    // rest differ in their words: index -1, played alone, gives "pause/really_lesson".
    if (PlayerSaveData::has_save_date || RGGameProcess::Inst()->this_index == 0) return nullptr;
    if (!GameUtil::IsSingleGame()) return "pause/really_company";
    return RGGameProcess::Inst()->this_index < 0 ? "pause/really_lesson" : "pause/really";
}
void UIWindowPause::Ask(bool leaving) {
    if (const char* words = WhatIsLost()) btn_bar2->Find("words")->Get<Translated>()->Say(words);
    btn_bar1->SetActive(!leaving);
    btn_bar2->SetActive(leaving);
    Answered();
    // The bar with the selected button may just have been hidden, so the keys need a new place to
    // start.
    RGUIWindow::SelectFirst(object());
}
void UIWindowPause::BtnYesClick() {
    Log("BtnYesClick");
    if (!awake) return;
    // Done before leaving, and not during a run, where nothing is forgotten here.
    if (DataUtil::IsHeroRoom()) PaidAhead::Forget();
    UICanvas::GetInstance()->BtnRetryClick();
    PlayClick();
}
void UIWindowPause::BtnNoClick() {
    Log("BtnNoClick");
    if (awake) Ask(false);
}

void UIWindowPause::BtnSettingClick() {
    if (!awake) return;
    ShowSettings(!show_setting_bar);
    PlayClick();
}
void UIWindowPause::ShowSettings(bool show) {
    show_setting_bar = show;
    UICanvas::GetInstance()->ShowUISettingBar(show);
    if (!show) Find("btn_bar1/btn_setting")->Get<Button>()->Select();  // keys were in the strip
    if (img_btn_setting) img_btn_setting->colour = show ? Colour::Hex(0x7a70c0) : Colour::white;
}

// --- Who plays, and what has been learnt ---

// In company time never stands still, and nobody can play on without the host.
void UIWindowPause::TellOfCompany() {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    const Company now{players->playerCount, players->isServer};
    // Nothing is written unless the company changed. A host with nobody else is {1, true} and gets
    // the company's heading without host_leaves; at {2, true} both show.
    if (std::exchange(told, now) == now) return;
    Find("heading/label")->Get<Translated>()->Say(now.players == 0 ? "pause/heading" : "pause/heading_company");
    Find("host_leaves")->SetActive(now.hosts && now.players > 1);
}

void UIWindowPause::UpdateInfo() {
    const BattleData& run = BattleData::data();
    // Without a hero there is nothing to draw. A missing portrait leaves the old one in place.
    if (run.playerIndex < 0) return;
    if (const Sprite portrait = RGSaveManager::Exists() ? RGSaveManager::Inst()->GetHeroUISprite(run.playerIndex, run.skinIndex) : Sprite())
        img_player->sprite = portrait;
    UpdateBuffBar();
}
void UIWindowPause::SetPlayerImg() {
    const BattleData& run = BattleData::data();
    if (RGSaveManager::Exists()) img_player->sprite = RGSaveManager::Inst()->GetHeroUISprite(run.playerIndex, run.skinIndex);
}

// Cells are cloned from the first as they are needed and stay for later calls; UpdateBuffBar hides
// the spare ones, which is why a cell is switched on again here.
void UIWindowPause::ShowCell(int index, Sprite sprite) {
    while (buff_list->ChildCount() <= index) Clone(buff_list->Child(0), buff_list);
    const Ref<Object> cell = buff_list->Child(index);
    cell->SetActive(true);
    cell->Child(0)->Get<Image>()->sprite = std::move(sprite);
}

// The window grows with its rows, upwards as far as its heading stays on the screen.
void UIWindowPause::MakeRoomFor(int cells) {
    constexpr float around = 220, least = 390, middle = 86, highest = 330;  // canvas pixels, from the screen's middle
    const Ref<LayoutGroup> grid = buff_list->Get<LayoutGroup>();
    // Rounded up: 13 cells in 6 columns are (13 + 5) / 6 = 3 rows.
    const int rows = (cells + grid->columns - 1) / grid->columns;
    const float list = float(rows) * (grid->cell.y + grid->spacing.y), height = std::max(least, list + around);
    const Ref<Place> frame = Get<Place>(), inner = buff_list->Get<Place>();
    inner->SetSize({inner->size.x, std::max(least - around, list)});
    frame->SetSize({frame->size.x, height});
    // From where it is now: it may be sliding in.
    const float lower = std::max(0.f, middle + height / 2 - highest);
    // Moves by the difference alone, so calling again doesn't sink it further. A list of 330 makes
    // the window 550 high with its top at 86 + 275 = 361, so it goes down by 31; the next call
    // with as many rows moves it by 0.
    frame->SetAt(frame->at - Vec2{0, lower - std::exchange(lowered, lower)});
}

// The places for talents first, then those that the hero brings or was given, then drinks.
void UIWindowPause::UpdateBuffBar() {
    const BattleData& run = BattleData::data();
    const int places = std::max(0, run.buffCount);
    std::vector<emBuff> further = run.buffsCharactor;
    further.insert(further.end(), run.buffsAddtion.begin(), run.buffsAddtion.end());
    // A talent beyond the sprite list throws at .at(), a missing drink throws below. The error is
    // logged and the cells filled so far stay, but the size and the spare cells are then left as
    // they were.
    try {
        int cell = 0;
        // Open places show sprite 0. With four places, two talents and one buff of the hero's,
        // cells 0 and 1 are the talents, 2 and 3 show sprite 0, 4 is filled up with
        // no_buff_sprite, and the hero's comes at 5.
        for (; cell < places; ++cell) ShowCell(cell, buff_sprite_list.at(cell < int(run.buffs.size()) ? int(run.buffs[cell]) : 0));
        for (; cell < (further.empty() ? 6 : 5); ++cell) ShowCell(cell, no_buff_sprite);
        for (const emBuff buff : further) ShowCell(cell++, buff_sprite_list.at(int(buff)));
        for (const std::string& drink : run.drinks) {
            const Template prefab = ResourcesUtil::Load(drink);
            if (!prefab) throw std::runtime_error("there is no drink \"" + drink + "\"");
            ShowCell(cell++, prefab->GetInChildren<SpriteRenderer>(true)->sprite);
        }
        MakeRoomFor(cell);
        // What an earlier, longer list has left over.
        for (; cell < buff_list->ChildCount(); ++cell) buff_list->Child(cell)->SetActive(false);
    } catch (const std::exception& error) { LogError(std::string("The talents can't be shown: ") + error.what()); }
}
