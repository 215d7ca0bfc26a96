/*
 * Shows the state of the defence and drives two of its steps: the end of the countdown calls back
 * into the map to start the wave, and leaving the ending's page fails the run. The map sets texts
 * and gates before a wave, while the dots follow their registered units by themselves in each
 * frame. Blinks and slides are tied to the objects they change, so that a later call can kill
 * them. Two flags let the ending open once and close once.
 */
#include "game/modes/defence/defence_window.h"

#include "game/data/saves/statistic_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/multiplayer/game_info.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"

static constexpr float panel_away = 50, panel_shown = -99;  // heights

// Changes the alpha alone, and ties the tween to the graphic's object so that KillTweens can find
// it there.
static Tween FadeTo(const Ref<Graphic>& graphic, float alpha, float seconds) {
    return TweenValue(graphic->colour.a, alpha, seconds, [graphic](float now) { graphic->colour.a = now; }).SetTarget(graphic->object());
}

void UIMapDefence::WhenCreated() {
    waveText = Find("wave_text")->Get<Text>();
    dotRoot = Find("enemies");
    dotProto = dotRoot->Find("dot");
    Get<Animator>()->SetBool("show", true);
}

void UIMapDefence::ShineGates(const std::vector<MapManagerDefence::emDirection>& directions) {
    // A pass takes half a second, so with a waveInterval of 15 the 30 passes last as long as an
    // ordinary countdown.
    const int blinks = 2 * MapManagerDefence::Instance()->waveInterval;
    for (const auto& [gate, icon] : gates) {
        const bool opens = std::ranges::count(directions, gate);
        // An old blink is killed before the colour is reset, or it would go on changing the alpha.
        KillTweens(icon->object());
        icon->sprite = opens ? gateIconOpen : gateIcon;
        icon->colour = Colour::white;
        if (opens) FadeTo(icon, .25f, .5f).SetLoops(blinks, true).OnComplete([shining = icon] { shining->colour = Colour::white; });
    }
}

void UIMapDefence::Register(const Ref<Object>& unit) {
    const Ref<Object> dot = Clone(dotProto, dotRoot);
    dot->SetActive(true);
    unit2Dot.emplace_back(unit, dot->Get<Place>());
    // Placed at once, or the dot would stand at the wrong spot until the next frame.
    UpdateDotPosition(unit);
}

void UIMapDefence::UpdateDotPosition(const Ref<Object>& unit) {
    // An empty unit is ruled out, as it could equal the entry of a unit that is gone.
    for (const auto& [followed, dot] : unit2Dot)
        if (unit && followed == unit) dot->SetAt(GetDotPosition(unit));
}

void UIMapDefence::EveryFrame() {
    for (const auto& [unit, dot] : unit2Dot)
        if (unit)
            dot->SetAt(GetDotPosition(unit));
        else
            Destroy(dot->object());
    // The entries go only after the loop, since erasing them within it would upset its iterators.
    std::erase_if(unit2Dot, [](const auto& entry) { return !entry.first; });
}

void UIMapDefence::ChangeColor() {
    for (const Ref<Image>& room : Find("room")->GetAllInChildren<Image>()) room->colour = color;
}

void UIWindowDefence::WhenCreated() {
    map = GetInChildren<UIMapDefence>();
    trCountDown = Find("time_panel")->Get<Place>();
    txCountDown = Find("time_panel/text")->Get<Text>();
    animWave = Find("wave_defence")->Get<Animator>();
    txWave = Find("wave_defence/text")->Get<Text>();
    txWarning = Find("wave_warning/text")->Get<Text>();
    endPlot = Find("end_plot")->Get<FadingPage>();
    imEndPlotRoot = endPlot->Get<Image>();
    for (const Ref<Object>& hidden : {trCountDown->object(), endPlot->object()}) hidden->SetActive(false);
}

std::string UIWindowDefence::waveText() {
    return Format(ScriptLocalization::Get("df/wave_text"), {std::to_string(MapManagerDefence::Record().waveIndex)});
}

void UIWindowDefence::ShowSignpostZombie() {
    txWave->SetText(waveText());
    animWave->SetTrigger("show");
}

// The countdown.

Tween UIWindowDefence::SlidePanel(float from, float to) {
    const Ref<Place> panel = trCountDown;
    // The slide in progress is stopped first, so that two never pull at the panel together. The
    // new one runs on unscaled time and so doesn't depend on the game's clock.
    KillTweens(panel->object());
    panel->SetAt({panel->at.x, from});
    return TweenValue(from, to, .3f, [panel](float y) { panel->SetAt({panel->at.x, y}); }).SetUnscaled().SetTarget(panel->object());
}

void UIWindowDefence::StartCountDown(int second, std::function<void()> callback) {
    // The old countdown takes its callback with it, so that a wave isn't started by both. The
    // string has to match the routine's name.
    StopRoutine("CountingDown");
    StartRoutine(CountingDown(second, std::move(callback)));
}

Routine UIWindowDefence::CountingDown(int second, std::function<void()> callback) {
    trCountDown->object()->SetActive(true);
    SlidePanel(panel_away, panel_shown);
    // Given 15, this shows 15 down to 1, turns red at 3, and calls back after 15 seconds. Given 0,
    // it calls back without a wait.
    for (; second >= 1; --second) {
        const std::string left = std::to_string(second) + ScriptLocalization::Get("sb/setting_second");
        txCountDown->SetText(Format(ScriptLocalization::Get("df/text_next_wave"), {left}));
        txCountDown->colour = second > 3 ? Colour::white : Colour{1, 0, 0, 1};
        txCountDown->outline_colour = (second > 3 ? txWave : txWarning)->outline_colour;
        co_await Seconds{1};
    }
    SlidePanel(trCountDown->at.y, panel_away).OnComplete([this] { trCountDown->object()->SetActive(false); });
    callback();
}

void UIWindowDefence::ShowWarnText() {
    const char* term = MapManagerDefence::Instance()->wave().warning();
    if (!term) return;
    RGMusicManager::Inst()->PlayEffect(warnAudio);
    const Ref<Object> sign = txWarning->object()->Parent();
    sign->SetActive(true);
    txWarning->colour = {1, 0, 0, .4f};
    txWarning->SetText(ScriptLocalization::Get(term));
    // With an odd number of passes the text ends at full strength: from .4 to 1 and back, five
    // seconds in all, before the sign is hidden.
    FadeTo(txWarning, 1, 1).SetLoops(5, true).OnComplete([sign] { sign->SetActive(false); });
}

// The ending.

bool UIWindowDefence::TryShowPlotEnd() {
    if (std::exchange(endplotShown, true)) return false;
    RGMusicManager::Inst()->StopBgm();
    object()->SetAsLastSibling();
    endPlot->object()->SetActive(true);
    endPlot->Open();
    FadeTo(imEndPlotRoot, 1, FadingPage::fade).SetUnscaled();
    endPlot->Hide("df/plot_end");
    // The picture has its half second before the words come.
    StartRoutine(endPlot->FadeIn(StatisticData::data().IsEventRecord(PlotEventKey) ? 0 : 6 - FadingPage::fade));
    return true;
}

void UIWindowDefence::OnClick_EndPlot() {
    if (!std::exchange(plotEnded, true)) StartRoutine(LeavingEnd());
}

Routine UIWindowDefence::LeavingEnd() {
    // Recorded on leaving and not on showing: until the page has been left once, its words keep
    // their long wait.
    if (!StatisticData::data().IsEventRecord(PlotEventKey)) StatisticData::data().RecordEvent(PlotEventKey, true);
    co_await endPlot->FadeOut();
    RGGameProcess::Inst()->GameFail();
    // The story has stopped the clock, which the statement needs.
    RGGameInfo::Inst()->ContinueGame(endPlot->object());
}

CLASS(UIMapDefence, Behaviour) {
    FIELDS(color, gateIcon, gateIconOpen, gates);
    PATHS("wave_text", "enemies/dot", "room");
}
CLASS(UIWindowDefence, Behaviour) {
    FIELDS(warnAudio);
    METHODS(ShowWarnText, OnClick_EndPlot);
    PATHS("time_panel/text", "wave_defence/text", "wave_warning/text", "end_plot");
}
