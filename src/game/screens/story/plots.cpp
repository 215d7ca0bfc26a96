// The two stories that are told before a game: to a new player, and to whoever goes to defend the stone.
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/screens/story/fading_page.h"

// Three pages that turn by themselves, behind a curtain; then the tutorial.
class UIPlot : public Behaviour {
public:
    static constexpr float reading = 4, curtain = .5f;  // seconds

    Ref<Animator> anim;
    bool can_click = false;
    std::vector<Sprite> img_list;  // the first is the second page's
    Ref<Image> bg_img;
    Ref<Text> text_info;
    std::string tune;

    void WhenStarted() override;
    void ShowText();  // by its first clip
    void BtnClick() {
        if (can_click) IsCallPending("Tap2") ? Tap2() : Tap1();
    }
    void Tap1() { DrawCurtain("Tap1", "DoTap1"); }
    void DoTap1();
    void Tap2() { DrawCurtain("Tap2", "DoTap2"); }
    void DoTap2();
    void Tap3() { AssetBundleLoader::Inst()->LoadScene("Scene_Tutorial"); }

private:
    void DrawCurtain(const char* instead_of, const char* then);
    void Show(const char* term);
};

void UIPlot::WhenStarted() {
    anim = Get<Animator>();
    bg_img = Find("Image")->Get<Image>();
    text_info = Find("Text")->Get<Text>();
    RGGameProcess::Inst()->this_index = -1;
    RGMusicManager::Inst()->PlayBGM(tune);
    CallLater("Tap1", reading);
}

void UIPlot::ShowText() {
    can_click = true;
    Find("Button/Text")->Get<Text>()->SetEnabled(true);
    Find("Button")->Get<Button>()->Select();
    CallLater("Tap1", reading);
}

void UIPlot::DrawCurtain(const char* instead_of, const char* then) {
    can_click = false;
    CancelCalls(instead_of);
    anim->SetBool("show_mubu", true);
    CallLater(then, curtain);
}
void UIPlot::Show(const char* term) {
    text_info->SetText(ScriptLocalization::Get(term));
    anim->SetBool("show_mubu", false);
}

void UIPlot::DoTap1() {
    bg_img->sprite = img_list.at(0);
    Show("I_plot2");
    After(curtain, [this] { can_click = true; });  // when it can be read
    CallLater("Tap2", reading);
}
void UIPlot::DoTap2() {
    bg_img->SetEnabled(false);
    Show("I_plot3");
    CallLater("Tap3", 3);
}

// One page before the defence. Whoever sees it for the first time is given the time to read it.
class UIPlotDefence : public FadingPage {
public:
    static constexpr const char* EventKey = "PlotDefence";
    bool entered = false;

    UIPlotDefence() { pauses = false; }
    void WhenCreated() override;
    void WhenStarted() override { StartRoutine(PlayingPlot()); }
    Routine PlayingPlot();
    void OnClick_Plot() { StartRoutine(EnterNextScene()); }
    Routine EnterNextScene();
    static void NextScene() { RGGameProcess::Inst()->NextScene(); }
};

void UIPlotDefence::WhenCreated() {
    FadingPage::WhenCreated();
    Hide("df/plot_start");
    Open();
}

Routine UIPlotDefence::PlayingPlot() {
    StatisticData& statistics = StatisticData::data();
    const bool first = !statistics.IsEventRecord(EventKey);
    if (first) statistics.RecordEvent(EventKey, true);
    co_await FadeIn(first ? 6 : .5f);
}

Routine UIPlotDefence::EnterNextScene() {
    if (std::exchange(entered, true)) co_return;
    co_await FadeOut();
    co_await AssetBundleLoader::Inst()->LoadBundle(AssetBundleLoader::Defence, NextScene);
}

CLASS(UIPlot, Behaviour) {
    FIELDS(img_list, tune);
    METHODS(ShowText, BtnClick, Tap1, DoTap1, Tap2, DoTap2, Tap3);
    PATHS("Image", "Text", "Button/Text");
    CLIP_EVENTS("ShowText");
}
CLASS(UIPlotDefence, FadingPage) { METHODS(OnClick_Plot); }
