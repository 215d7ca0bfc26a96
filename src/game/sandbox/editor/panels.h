// The editor's panels that do something of their own: floors, colours, and the mixing of a colour.
#pragma once

#include "game/sandbox/editor/editor_panel.h"

// A sub-panel whose buttons are made by code.
class SBButtonPanel : public Behaviour {
public:
    std::vector<Ref<Object>> butttons;  // for a pad's way through them; empty: it finds the nearest

    Routine SetupNavigation();
};

// Hands out its tool in a fixed colour, a recent one or a new one.
class ColorPanel : public SBButtonPanel {
public:
    Template weaponProto;
    std::vector<Colour> colors;
    Ref<Object> baseGrid, extraGrid, colorButtonProto;

    void WhenCreated() override;
    void CreatePanel();
    void CreateColorButton(Colour colour) { MakeButton(colour, baseGrid); }
    void CreateExtraColorButton(Colour colour);
    void RegisterRecentColor(Colour colour);
    void OnClick_CustomColor();

private:
    Ref<Object> MakeButton(Colour colour, const Ref<Object>& grid);
};

class SBWindowColorCustom : public EditorPanel {
public:
    Ref<Slider> sliderR, sliderG, sliderB;
    Ref<InputField> inputR, inputG, inputB;
    Ref<Image> previewIcon;
    std::function<void(Colour)> onConfirm;
    std::function<void()> onCanel;

    void WhenCreated() override;
    void Show(std::function<void(Colour)> onConfirm, std::function<void()> onCanel);
    void SetColor(Colour colour);
    void OnClick_Confirm();
    void OnClick_Cancel() override;
    void OnValueChanged_Color(const Ref<Slider>& slider);
    void OnTextEditEnd(const Ref<InputField>& field);
    void OnColorChange();
};
