// The defence's part of the screen: the countdown, the wave's banner and its warning, a map of the gates, and the story at the end.
#pragma once

#include "game/modes/defence/defence_map.h"
#include "game/screens/story/fading_page.h"

class UIMapDefence : public Behaviour {
public:
    Colour color;  // of the field
    Sprite gateIcon, gateIconOpen;
    OrderedMap<MapManagerDefence::emDirection, Ref<Image>> gates;
    std::vector<std::pair<Ref<Object>, Ref<Place>>> unit2Dot;
    Ref<Object> dotRoot, dotProto;
    Ref<Text> waveText;

    void WhenCreated() override;
    void EveryFrame() override;
    void SetWaveText(const std::string& text) { waveText->SetText(text); }
    void ShineGates(const std::vector<MapManagerDefence::emDirection>& directions);
    void Register(const Ref<Object>& unit);  // a dot follows it from now on
    void UpdateDotPosition(const Ref<Object>& unit);
    static Vec2 GetDotPosition(const Ref<Object>& unit) { return unit->Position(); }
    void ChangeColor();
};

class UIWindowDefence : public Behaviour {
public:
    static constexpr const char* PlotEventKey = "PlotDefenceEnd";  // the ending has been seen

    Sound warnAudio;
    Ref<UIMapDefence> map;
    Ref<Place> trCountDown;
    Ref<Text> txCountDown;
    Ref<Animator> animWave;
    Ref<Text> txWave, txWarning;
    Ref<FadingPage> endPlot;
    Ref<Image> imEndPlotRoot;  // the dark behind that page
    bool endplotShown = false, plotEnded = false;

    void WhenCreated() override;
    static std::string waveText();
    void ShowSignpostZombie();
    void RefreshMapText() { map->SetWaveText(waveText()); }
    void ShineGates(const std::vector<MapManagerDefence::emDirection>& directions) { map->ShineGates(directions); }
    void StartCountDown(int second, std::function<void()> callback);
    void ShowWarnTextDelay() { CallLater("ShowWarnText", 1.75f); }
    void ShowWarnText();
    bool TryShowPlotEnd();  // false if it has begun before
    void OnClick_EndPlot();

private:
    Routine CountingDown(int second, std::function<void()> callback);
    Tween SlidePanel(float from, float to);
    Routine LeavingEnd();
};
