// Show what the player has got.
#pragma once

#include "game/data/tables/pickable_info.h"
#include "game/windows/window.h"

// Made for one gain. Any key that could mean "yes" or "go away" closes it, and so does a tap. Several may lie above each other.
class GainWindow : public RGUIWindow {
public:
    Sound audio_clip;

    void WhenCreated() override;
    void EveryFrame() override;
    void CloseBtnClick() override { BtnClick(); }
    virtual void BtnClick();

protected:
    void Show();
};

// One thing.
class UIWinodwShowObject : public GainWindow {
public:
    Ref<Text> text_name;
    Ref<Image> img_icon, img_flag;

    static void ShowUIWinowObject(Sprite icon, const std::string& name);
    static void ShowUIWinowObjectWithFlag(Sprite icon, Sprite flag, float x, float y, float z, const std::string& name);
    static void ShowUIWinowObjectBlueprint(Sprite icon, Sprite flag, const std::string& name);

    void WhenCreated() override;
    void SetUpWindow(Sprite icon, const std::string& name);
    void SetUpWindowWithFlag(Sprite icon, Sprite flag, float angle, const std::string& name);

    void TextFadeIn(float seconds);
    void TextFadeOut(float seconds);
};

// Several, in as many rows as they need.
class UIWinodwShowObjects : public GainWindow {
public:
    Ref<Object> item_icon_root_tf, item_icon_proto;
    std::function<void()> clickCallback;  // once, when it is closed

    static Ref<UIWinodwShowObjects> ShowUIWinowObject(const std::vector<PickableInfo>& infos);  // none if there is nothing to show

    void WhenCreated() override;
    void SetUpWindow(const std::vector<PickableInfo>& infos, std::function<void()> callback = {});
    void AddSeedItem(Sprite icon, Sprite flag, float angle, const std::string& title);
    void AddBlueprint(Sprite icon, Sprite flag, const std::string& title);
    void AddSkill_Material_Or_Bluemap(Sprite icon, Sprite flag, const std::string& title, const Ref<Object>& pickable);
    void AddItem(Sprite icon, const std::string& title, const std::string& parent);  // hero_root, pet_root; empty: with the items
    void BtnClick() override;

private:
    void Add(const PickableInfo& info);
    Ref<Object> Cell(const char* face, Sprite icon, Sprite flag, const std::string& title, const Ref<Object>& root);
    std::vector<Ref<Object>> Cells() const;
    void Arrange();
    float low = 0;  // the window's height with one row
};

// A gift that one shop's players find once.
class UIWindowReward : public RGUIWindow {
public:
    UIWindowReward() { pauses = curtain = sounds = false; }
    void OnClickConfirm();
    void Confirm() override { OnClickConfirm(); }
    void CloseBtnClick() override { OnClickConfirm(); }
};
