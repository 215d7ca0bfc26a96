// The editor's bar of buttons, with the panels that open below it. It is there only while a map is edited.
#pragma once

#include "game/game.h"

class ColorPanel;
class SBWindowColorCustom;
class UIWindowDialog;

class UIWindowSandbox : public Behaviour {
public:
    Sprite btnNomal, btnPressed;  // of the slots' buttons
    Ref<Object> topBars, trSubPanel, btnShow, trHelp;
    Ref<Slider> cameraSlider;
    Ref<SBWindowColorCustom> windowCustomColor;
    Ref<Toggle> tgFly;
    Ref<Object> currentSubPanel;
    bool showBarAnimating = false;

    static Ref<Object> OpenAbove(const std::string& window);  // a clone of that template, over the editor
    static Ref<UIWindowDialog> Ask(const Ref<Object>& parent, const std::string& question, std::function<void()> onConfirm);

    void WhenCreated() override;
    void WhenStarted() override;
    void ShowWindow(bool show) { object()->SetActive(show); }
    void RefreshMapIndexButton();
    Routine SetupNavigation();
    void Adaptation();           // two rows of buttons, across the screen in whatever shape
    bool AnyWindowOpen() const;  // over the bar: the help, a question, settings, the picker

    // Panels and the bar.
    void OnClick_ShowSubPanel(std::string name);
    void HideSubPanel();
    void OnClick_Mask() { HideSubPanel(); }
    void OnClick_Help();
    void OnClick_HelpClose();
    void OnClick_ShowButtonBar();
    void OnCameraSizeChange();
    void OnClick_Fly();

    // Tools.
    Ref<Object> SetWeapon(const Template& tool);  // none while there is no hero
    void OnClick_Staff(std::string tool);
    void OnClick_ColorStaff(Template tool, Colour colour);
    void OnClick_CustomColor(const Ref<ColorPanel>& panel);
    void RegisterRecentColor(Colour colour);

    // The map.
    void OnClick_MapIndex(int index);
    void OnClick_SaveScene();
    void OnClick_Reset();
    void OnClick_Play();
    void OnClick_Close();
    void OnClick_ExportScene();
    void OnClick_ImportScene();
    void OnClick_GlobalSetting() { Begin("OnClick_GlobalSetting"); }
    void OnClick_Share() { Begin("OnClick_Share"); }

    Event<void()> onToolHanded;

private:
    void Begin(const std::string& action);  // what most buttons do first
    Ref<UIWindowDialog> AskFirst(const std::string& term, std::function<void()> onConfirm);
    // The map in the slot, which the edited one has nothing to do with.
    Ref<UIWindowDialog> AskToReplace(std::function<void()> onConfirm);
    bool SaveScene();
    void Export(bool saves);
    void Import(bool success, const std::string& text);
    void Reload();

    Ref<Object> mask;
};
