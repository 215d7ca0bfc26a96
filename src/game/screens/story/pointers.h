// The hands that show a learner where to tap. Nothing else can be touched while one is there.
#pragma once

#include "game/windows/window.h"

class UIChoseHero;

struct TeachTargetInfo {
    std::string canvas_name;  // an object of the scene
    std::string canvas_path;  // the control below it
};
struct TeachTriggerInfo : TeachTargetInfo {
    std::string trigger_method;  // what the tap does; may be empty
};

// Its child "Button" lies on a control, and follows it also while the game stands still. A lesson of the tutorials opens it as a window:
// then the game waits until the player has done what it shows, with the hand or with the control's own key, which the HUD hears.
class Pointer : public RGUIWindow {
public:
    Ref<Place> the_button;
    int frame_count = 0;

    Pointer() { curtain = sounds = keys = false; }
    bool LetsThrough(const std::string& button) const override { return button == Taught() || button == "Menu"; }
    void WhenCreated() override { the_button = Find("Button")->Get<Place>(); }
    void EveryFrame() override;

protected:
    virtual void Follow() = 0;
    virtual std::string Taught() const = 0;                  // the button of keyboard and pad that does the same
    bool Done() const;                                       // it was pressed in this frame, and the HUD has heard it
    static Ref<Object> Target(const TeachTargetInfo& info);  // none if it isn't there
    void MoveOnto(const Ref<Object>& target);
};

// Leads through a few steps: the choice of a hero at the first visit, skill and change of weapon in the tutorial.
class UITeaching : public Pointer {
public:
    int index = 0;
    std::vector<std::string> tip_list;  // terms
    std::vector<TeachTargetInfo> teach_target_infos;
    Ref<UIChoseHero> ui_chose_hero;  // in the hero room

    static void StopForWave();  // the tutorial's foes wait until its next lesson is learnt

    void WhenStarted() override;
    void EveryFrame() override;
    void AfterFrames() override;
    void OnBtnClick();
    void MoveToPos(int idx) { MoveOnto(GetRectTransformByIdx(idx)); }
    Ref<Object> GetRectTransformByIdx(int idx) const;

private:
    void Follow() override { MoveToPos(index); }
    std::string Taught() const override { return index == 0 ? "BtnX" : "BtnB"; }
    void ShowTip(int tip) const;
    void TeachFight();
    void EndFightLesson();
    void TeachChoice();
    void PointAtPortal();
};

// The trainer's: one control, one tap.
class UITeachingCommon : public Pointer {
public:
    using Operation = void (*)();
    TeachTriggerInfo targetInfo;

    void WhenStarted() override { MoveToPos(); }
    void AfterFrames() override;
    void MoveToPos() { MoveOnto(GetRectTransform()); }
    Ref<Object> GetRectTransform() const;
    void OnBtnClick();
    static Operation GetMethodByName(const std::string& name);  // none for an unknown one
    static void ClickSpecialBtn();
    static void ClickFusionBtn();

private:
    void Follow() override { MoveToPos(); }
    std::string Taught() const override { return "BtnY"; }
};
