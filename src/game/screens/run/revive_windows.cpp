/*
 * Offers a fallen hero another life, or the level once more, for gems; the first window also takes
 * an advert or a card. Come and Go open and close them and make the HUD fit, Decline fails the
 * run, and ShowWhatCanBeHad marks the best button by the purse. When gems are short, SellGems
 * opens the shop without closing the offer. Prices are worked out from the level in WhenStarted.
 */
#include "game/screens/run/revive_windows.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/sdk/adverts.h"
#include "game/windows/colours.h"
#include "game/windows/cost_rows.h"

CLASS(UIWindowReborn, RGUIWindow) {
    METHODS(BtnYesClick, BtnGemClick, BtnCardClick, CloseBtnClick, HideWindow);
    PATHS("img_bg", "btn_yes", "btn_gem/Text", "btn_card", "btn_close");
}
CLASS(UIWinodwTryAgain, RGUIWindow) {
    FIELDS(audio_clip);
    METHODS(BtnGemClick, CloseBtnClick);
    PATHS("btn_gem/Text");
}

static int Level() { return RGGameProcess::Inst()->this_index; }

// They lie over the fight, which goes on; only the HUD makes room.
static void Come(RGUIWindow& window) {
    // The pad strikes and chooses with the same button: whoever is still fighting must not answer. Nothing is chosen until he moves.
    window.chooses = false;
    if (window.Open()) UICanvas::GetInstance()->anim->SetBool("show", false);
}
static void Go(RGUIWindow& window) {
    window.CloseQuietly();
    UICanvas::GetInstance()->HideGem();
}
static void Decline(RGUIWindow& window) {
    // A window already closed must not fail the run, whether it was declined before or the hero
    // was revived.
    if (!window.awake) return;
    Go(window);
    RGGameProcess::Inst()->GameFail();
    UICanvas::GetInstance()->anim->SetBool("show", true);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
}

// Gold lies on what can be had: with a short purse on the advert, and without one on giving up. The purse may have grown in the shop.
// Keys never begin on the gems.
static void ShowWhatCanBeHad(const RGUIWindow& window, int price, Ref<Object>& golden) {
    const bool enough = RGSaveManager::Inst()->GetGem() >= price;
    const Ref<Object> gems = window.Find("btn_gem"), advert = window.Find("btn_yes"), close = window.Find("btn_close");
    // The advert can be absent or hidden; then giving up is all that is left.
    const Ref<Object> best = enough ? gems : advert && advert->ActiveSelf() ? advert : close;
    // EveryFrame calls this, so it stops here unless the best button changed. The price's colour
    // can wait for that too, as best is the gem button exactly when the purse is enough.
    if (std::exchange(golden, best) == best) return;
    for (const Ref<Object>& button : {gems, advert, close})
        if (button) ColorManager::ShowGold(button, button == best);
    window.Find("lamp")->Get<Selectable>()->down = best->Get<Selectable>();  // on which keys begin
    gems->Find("Text")->Get<Text>()->colour = enough ? Colour::Hex(0xfffbea) : CostRows::lacking;
}

// Who comes back from there still wants what he was short of.
static void SellGems(RGUIWindow& window, std::function<void()> card_bought) {
    window.Find("btn_gem")->Get<Selectable>()->Select();
    UICanvas::GetInstance()->ShowUIWinowShop(&window, std::move(card_bought));
}

// --- Getting up again ---

void UIWindowReborn::WhenCreated() {
    RGUIWindow::WhenCreated();
    text_gem = Find("btn_gem/Text")->Get<Text>();
}

void UIWindowReborn::WhenStarted() {
    UICanvas::GetInstance()->ShowGem();
    // Level 7 adds 210 - 150 = 60 to the base price. Level 5 would add 0, so the rise begins
    // without a jump.
    if (Level() > 5) reborn_gem += 30 * Level() - 150;
    text_gem->SetText(std::to_string(reborn_gem));
    if (PlayerSaveData::reborn_card != 0) return ShowCard();
    // With no revival noted and an advert ready, the layout stays as it is. Otherwise the advert's
    // button goes and the rest is moved together.
    if (!PlayerSaveData::has_reborn && AdsUtil::IsRewardVideoReady(AdsUtil::Reborn)) return;
    Find("btn_yes")->SetActive(false);
    LayOut({430, 320}, {-110, -60});
    Find("btn_gem")->Get<Place>()->SetAt({80, -60});
}
void UIWindowReborn::LayOut(Vec2 frame, Vec2 close) {
    Find("img_bg")->Get<Place>()->SetSize(frame);
    Find("btn_close")->Get<Place>()->SetAt(close);
}
void UIWindowReborn::ShowCard() {
    Find("btn_yes")->SetActive(false);
    Find("btn_gem")->SetActive(false);
    Find("btn_card")->SetActive(true);
    LayOut({420, 320}, {-100, -60});
    // With the gem button hidden EveryFrame no longer calls ShowWhatCanBeHad, so gold left on this
    // button is taken off here.
    ColorManager::ShowGold(Find("btn_close"), false);
}

void UIWindowReborn::EveryFrame() {
    if (awake && BattleData::data().isGameOver) return HideWindow();  // the story will end the run
    if (Find("btn_gem")->ActiveSelf()) ShowWhatCanBeHad(*this, reborn_gem, golden);
    RGUIWindow::EveryFrame();
}
void UIWindowReborn::Confirm() {
    if (PlayerSaveData::reborn_card == 1)
        BtnCardClick();
    else
        BtnGemClick();
}

void UIWindowReborn::ShowWindow() {
    UICanvas::GetInstance()->UpdateGemText();
    Come(*this);
}

void UIWindowReborn::Revive() {
    // Without a hero the window still closes and the HUD comes back.
    if (const Ref<RGController> hero = Focus::OwnHero()) hero->Reborn();
    Go(*this);
    const Ref<Animator> screen = UICanvas::GetInstance()->anim;
    screen->SetBool("show", true);
    screen->Play("show_ui", 1);
}
void UIWindowReborn::BtnCardClick() {
    if (awake && !BattleData::data().isGameOver) Revive();
}
void UIWindowReborn::BtnGemClick() {
    if (!awake || BattleData::data().isGameOver) return;
    if (RGSaveManager::Inst()->ConsumeGem(reborn_gem)) return Revive();
    // The shop may call back after this window is gone, so the Ref is checked first. A card bought
    // there turns the offer into the card's.
    SellGems(*this, [self = Ref<UIWindowReborn>(this)] {
        if (self) self->ShowCard();
    });
}
void UIWindowReborn::BtnYesClick() {
    if (!awake) return;
    // No advert is played here: the flag is set and the hero rises at once.
    PlayerSaveData::need_ad = true;
    Revive();
    UICanvas::GetInstance()->ShowTempMessage("I_reborn_AD", 3, true);
}
void UIWindowReborn::CloseBtnClick() { Decline(*this); }
void UIWindowReborn::HideWindow() {
    // Closes without GameFail, unlike declining.
    if (awake) Go(*this);
}

// --- The same level once more ---

void UIWinodwTryAgain::WhenCreated() {
    RGUIWindow::WhenCreated();
    text_gem = Find("btn_gem/Text")->Get<Text>();
}
void UIWinodwTryAgain::WhenStarted() {
    UICanvas::GetInstance()->ShowGem();
    // Whole division, so the price rises every five levels: 5 to 9 cost 1 * 2000 - 1000 = 1000,
    // level 12 costs 3000. Below 5 the default stays.
    if (Level() >= 5) reborn_gem = Level() / 5 * 2000 - 1000;
    text_gem->SetText(std::to_string(reborn_gem));
}
void UIWinodwTryAgain::EveryFrame() {
    ShowWhatCanBeHad(*this, reborn_gem, golden);
    RGUIWindow::EveryFrame();
}
void UIWinodwTryAgain::ShowWindow() { Come(*this); }
void UIWinodwTryAgain::BtnGemClick() {
    if (!awake) return;
    // A card changes nothing in this window, so the shop gets an empty callback.
    if (!RGSaveManager::Inst()->ConsumeGem(reborn_gem)) return SellGems(*this, {});
    // Set by hand, as the window isn't closed here: a second press must not pay again.
    awake = false;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    UICanvas::GetInstance()->HideGem();
    RGGameProcess::Inst()->TryAgain();
}
void UIWinodwTryAgain::CloseBtnClick() { Decline(*this); }
