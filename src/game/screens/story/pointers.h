// The hands that show a learner where to tap. Nothing else can be touched while one is there.
#pragma once

#include "game/game.h"

class UIChoseHero;

struct TeachTargetInfo {
    std::string canvas_name;  // an object of the scene
    std::string canvas_path;  // the control below it
};
struct TeachTriggerInfo : TeachTargetInfo {
    std::string trigger_method;  // what the tap does; may be empty
};

// Its child "Button" lies on a control, and follows it also while the game stands still.
class Pointer : public Behaviour {
public:
    Ref<Place> the_button;
    int frame_count = 0;

    void WhenCreated() override { the_button = Find("Button")->Get<Place>(); }
    void EveryFrame() override;

protected:
    virtual void Follow() = 0;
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
    void OnBtnClick();
    void MoveToPos(int idx) { MoveOnto(GetRectTransformByIdx(idx)); }
    Ref<Object> GetRectTransformByIdx(int idx) const;

private:
    void Follow() override { MoveToPos(index); }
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
    void EveryFrame() override;
    void MoveToPos() { MoveOnto(GetRectTransform()); }
    Ref<Object> GetRectTransform() const;
    void OnBtnClick();
    static Operation GetMethodByName(const std::string& name);  // none for an unknown one
    static void ClickSpecialBtn();
    static void ClickFusionBtn();

private:
    void Follow() override { MoveToPos(); }
};
