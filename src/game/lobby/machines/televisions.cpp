// Two television sets that pay for watching a video: gems at home, coins in the dungeon's rest room.
#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/achieve_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/lobby_object.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/sdk/adverts.h"
#include "game/sdk/analytics.h"
#include "game/windows/question.h"

// Asks whether to play a video, and plays it.
class Television : public LobbyObject, public UIBtnInterface {
public:
    Sprite gems_icon;  // of the reward

    Television() : LobbyObject("Object_tv", 5) {}
    // The second button declines: it closes the question and nothing is counted or paid.
    // BtnClick1, which accepts, is left to each set.
    void BtnClick2() override { UICanvas::Inst()->HideTempUI(); }

protected:
    // Both sets ask for the same advert placement, the one that PlayVideo shows.
    static bool HasSignal() { return AdsUtil::IsRewardVideoReady(AdsUtil::TvGold); }
    static void NoSignal(const Ref<RGController>& hero) { Focus::Say(hero->object(), ScriptLocalization::Get("I_no_signal")); }
    void Ask(const Ref<RGController>& hero);
    // `pay` grants the reward and answers its caption. It is called even if the set is gone by then.
    void PlayVideo(const char* kind, std::function<std::string()> pay);

private:
    static void ShowUILoading();
    // Finds the sign by its path, so it works without a set and depends on the name that
    // ShowUILoading gives.
    static void HideUILoading() { Destroy(FindObject("/Canvas/ui_loading")); }
    static void OnAdRewardSuccess(const Sprite& icon, const std::string& caption, const char* kind);
};

// The set passes itself to the question as the receiver of its buttons, so the answer comes back
// through BtnClick1 or BtnClick2. The text is the set's label with a question mark.
void Television::Ask(const Ref<RGController>& hero) {
    const Ref<UICanvas> canvas = UICanvas::Inst();
    Clone(ResourcesUtil::Load("ui_switch"), canvas->temp_ui)->Get<UISwitch>()->SetQuestionText(this, LabelText() + "?");
    canvas->ShowTempUI();
    CloseFocus(hero);
}

void Television::PlayVideo(const char* kind, std::function<std::string()> pay) {
    // The listener holds copies of the icon and of `pay` but not the set, which may be destroyed
    // while the video runs. It keeps only the pointer `kind`, so callers must pass a string that
    // lasts, such as a literal.
    AdsUtil::SetVideoCompleteListener([icon = gems_icon, kind, pay] { OnAdRewardSuccess(icon, pay(), kind); });
    AdsUtil::SetVideoFailListener(HideUILoading);
    // Both listeners are in place before the video is asked for, so that an answer that comes at
    // once still takes the loading sign away.
    ShowUILoading();
    AdsUtil::ShowRewardVideo(AdsUtil::TvGold);
}

void Television::ShowUILoading() {
    // A sign that is already up is used again. The clone needs this exact name, or neither this
    // test nor HideUILoading would find it.
    if (!FindObject("/Canvas/ui_loading")) Clone(ResourcesUtil::Load("ui_loading"), UICanvas::Inst()->object())->name = "ui_loading";
}

// Runs after the reward is granted: `pay` is called to make the caption argument. What follows is
// only display, so it can stop without a canvas and the player loses nothing.
void Television::OnAdRewardSuccess(const Sprite& icon, const std::string& caption, const char* kind) {
    HideUILoading();
    FirebaseUtil::LogEvent("watch_tv", "reward", std::string(kind));
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas) return;
    canvas->HideTempUI();
    // Both counters are refreshed because this serves gems and coins alike.
    canvas->UpdateGemText();
    canvas->UpdateCoin();
    canvas->ShowUIWinowObject(icon, caption);
}

// Five videos a day; the first pays best.
class ObjectTV : public Television {
public:
    Ref<Object> importemt_tab;  // points the set out, the first time that it has something to show
    bool show_tab = false;

    void WhenCreated() override { importemt_tab = Find("importemt_tab"); }
    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> controller) override;
    void BtnClick1() override;

protected:
    void HeroCame(const Ref<RGController>& hero) override {
        importemt_tab->SetActive(false);
        Television::HeroCame(hero);
    }
    void HeroLeft(const Ref<RGController>& hero) override {
        // Brings the pointer back if the hero went away without being asked; ItemTrigger clears
        // show_tab once the question is put.
        importemt_tab->SetActive(show_tab);
        Television::HeroLeft(hero);
    }

private:
    // A count above the limit gives 0, not a negative number, so ItemTrigger can test for
    // equality.
    static int VideosLeft() { return std::max(0, AdsUtil::MAX_DAILY_COIN_TIMES - PlayerSaveData::show_ad_time); }
};

void ObjectTV::WhenStarted() {
    // Needs a first_in_room other than 0, a first_tv still at 0 and a video that is ready.
    // first_tv is set only when the pointer is really shown, so a start without a video doesn't
    // use up the one chance.
    show_tab = PlayerSaveData::first_in_room != 0 && PlayerSaveData::first_tv == 0 && HasSignal();
    importemt_tab->SetActive(show_tab);
    if (show_tab) PlayerSaveData::first_tv = 1;
}

void ObjectTV::ItemTrigger(Ref<RGController> controller) {
    if (AdsUtil::SupportVideos())
        UICanvas::Inst()->ShowTempMessage(ScriptLocalization::Get("I_tip_show_ad") + " " + std::to_string(VideosLeft()), 2, false);
    // This return comes before show_tab is cleared, so a press that finds no video leaves the
    // pointer for later.
    if (VideosLeft() == 0 || !HasSignal()) return NoSignal(controller);
    show_tab = false;
    Ask(controller);
}

void ObjectTV::BtnClick1() {
    UICanvas::Inst()->HideTempUI();
    // Asked again because the video may have become unavailable while the question stood open.
    if (!HasSignal()) return;
    // Counted before the video starts, so that `pay`, which runs after it, finds 1 for the day's
    // first video and grants 500; from 2 on it grants 200.
    PlayerSaveData::show_ad_time += 1;
    UICanvas::Inst()->ShowTempMessage("I_tip_show_ad" + std::to_string(VideosLeft()), 2, true);
    PlayVideo("gem", [] {
        const int gems = PlayerSaveData::show_ad_time == 1 ? 500 : 200;
        RGSaveManager::Inst()->AddGem(gems);
        return std::to_string(gems) + (LanguageUtil::IsChineseSensitive() ? "" : "G");
    });
}

// One video, for those who play alone. It also knows who has sat before it for five minutes.
class ObjectTVGold : public Television {
public:
    bool can_watch = true;
    float offset_x = 0, offset_y = 1;  // of its label
    bool in_tv_range = false;

    // Only ever takes the permission away: a set whose field is already false stays shut in a game
    // for one.
    void WhenStarted() override { can_watch &= !GameUtil::IsMultiGame(); }
    void TriggerEnter(Ref<Collider> other) override {
        // Once the video has been paid, coming near does nothing more. A hero who still stands
        // there can press, and ItemTrigger then answers that there is no signal.
        if (can_watch) Television::TriggerEnter(other);
    }
    void ItemTrigger(Ref<RGController> controller) override {
        if (can_watch && HasSignal())
            Ask(controller);
        else
            NoSignal(controller);
    }
    void BtnClick1() override;
    Routine CheckTVAchievement(float wait_min);

protected:
    void HeroCame(const Ref<RGController>&) override {
        Focus::ShowName(Position() + Vec2{offset_x, offset_y}, LabelText());
        // The old timer has to stop first. A hero who left after four minutes and came back before
        // the fifth would otherwise be in range when it ran out, and be credited for a broken
        // stay.
        StopRoutines();
        StartRoutine(CheckTVAchievement(5));
        in_tv_range = true;
    }
    void HeroLeft(const Ref<RGController>& hero) override {
        Television::HeroLeft(hero);
        // The timer runs on, but finds this flag down when it ends and grants nothing.
        in_tv_range = false;
    }
};

void ObjectTVGold::BtnClick1() {
    UICanvas::Inst()->HideTempUI();
    if (!HasSignal()) return;
    // The set is held by a reference that can be tested, since it may be gone when the video ends;
    // the coins are paid either way. can_watch falls only here, so a failed video leaves the offer
    // open.
    PlayVideo("gold", [set = Ref<ObjectTVGold>(this)] {
        if (set) set->can_watch = false;
        RGGameProcess::Inst()->coin_value += 20;
        return "20G";
    });
}

Routine ObjectTVGold::CheckTVAchievement(float wait_min) {
    // Minutes become seconds: 5 waits for 300. The flag is read after the wait, so it tells
    // whether the hero is still there.
    co_await Seconds{wait_min * 60};
    if (!in_tv_range) co_return;
    AchieveInfos::info().CheckUnlock(emAchievementType::WatchTV5Min, int(wait_min));
    Log("The hero has watched television for " + std::to_string(int(wait_min)) + " minutes");
}

CLASS(Television, LobbyObject) { FIELDS(gems_icon); }
CLASS(ObjectTV, Television) { PATHS("importemt_tab"); }
CLASS(ObjectTVGold, Television) { FIELDS(can_watch, offset_x, offset_y); }
