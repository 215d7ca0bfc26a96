// What the driver of a mech sees at the edge of the screen: a tinted frame, and gauges that pop in and flicker.
#pragma once

#include "game/game.h"

class RGController;

// One gauge: its own picture is the outline, its children are the light, the empty and the full look.
class UIMechItem : public Behaviour {
public:
    Ref<Image> lineImage, lightImage, emptyImage, fillImage;
    bool isAnime = false;

    void InitReference();
    void ItemFadeIn(float time) { StartRoutine(FadeIn(time)); }
    void Toggle(float toggleTime, float maxAlpha) { StartRoutine(FillAnime(toggleTime, maxAlpha)); }

private:
    Routine FadeIn(float time);
    Routine FillAnime(float toggleTime, float maxAlpha);
    Routine FillAlphaAnime(float from, float to, float time);
};

class UIMech : public Behaviour {
public:
    static constexpr const char* MECH_OBJECT = "ui_mech";
    inline static Ref<UIMech> instance;

    // Times are seconds.
    float backgroundToggleTime = 1.5f, backgroundMinAlpha = .2f;
    float toggleAmount = .3f;  // the chance that a gauge is shown at all, and that it flickers in a round
    float toggleInterval = 2;  // from round to round
    float minToggleAnimeTime = 1, maxToggleAnimeTime = 2;
    float toggleIntervalEach = .1f;  // from gauge to gauge
    float toggleMaxAlpha = .8f;
    float fadeInTime = .5f, fadeInTimeRange = .2f;
    float dangerousColorTime = .2f;
    std::vector<Colour> mechNameColorDict;  // by the first digit of a mech's name
    Colour color;
    Ref<Image> background;
    std::vector<Ref<UIMechItem>> mechItems;  // those that are shown
    Ref<Animator> animator;
    bool isHurt = false;

    static void LoadFx(const std::string& mechName, Ref<RGController> controller);
    static void unloadFx();
    static void Dangerous();                             // flashes red
    static int MechNumber(const std::string& mechName);  // -1 if it has no digit

    void StartAnime(const std::string& mechName);
    void EndAnime() { animator->SetTrigger("out"); }
    void StartToggle();
    void ItemToggle();
    void DestroySelf() { Destroy(object()); }

private:
    void InitReference();
    void SetColorAll(Colour tint);
    Routine ToggleBackground();
    Routine BackgroundAlphaAnime(float from, float to, float time);
    Routine ToggleAnime();
    Routine ChangeColorDangerous();
    Routine ChangeColor(Colour from, Colour to, float time);
};
