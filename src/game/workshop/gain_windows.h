// Show what the player has got.
#pragma once

#include "game/data/pickable_info.h"

class UIWinodwShowObject : public Behaviour {
public:
    static void ShowUIWinowObject(Sprite, const std::string&) { UNBUILT("the gain window"); }
    static void ShowUIWinowObjectWithFlag(Sprite, Sprite, float, float, float, const std::string&) { UNBUILT("the gain window"); }
    static void ShowUIWinowObjectBlueprint(Sprite, Sprite, const std::string&) { UNBUILT("the gain window"); }
    void SetUpWindow(Sprite, const std::string&) { UNBUILT("the gain window"); }
    void SetUpWindowWithFlag(Sprite, Sprite, float, const std::string&) { UNBUILT("the gain window"); }
};

class UIWinodwShowObjects : public Behaviour {
public:
    bool awake = false;  // it is filled
    Sound audio_clip;

    static Ref<UIWinodwShowObjects> ShowUIWinowObject(const std::vector<PickableInfo>&) { return UNBUILT("the gain window"), nullptr; }
    void SetUpWindow(const std::vector<PickableInfo>&, std::function<void()> callback = {}) {
        UNBUILT("the gain window");
        if (callback) callback();
    }
    void AddItem(Sprite, const std::string&, const std::string&) { UNBUILT("the gain window"); }
};
