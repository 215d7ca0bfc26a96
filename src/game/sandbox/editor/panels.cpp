/*
 * Fills the floor and colour panels with buttons cloned from a model, and mixes a custom colour
 * from three sliders. A floor button acts on the map itself, while a colour button passes its tool
 * and colour up to UIWindowSandbox. In the mixer the sliders are the source: typed text goes into
 * a slider first, and the field and the preview are then written from it. Confirm hands on the
 * colour of the preview.
 */
#include "game/sandbox/editor/panels.h"

#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/sandbox/editor/controls.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sandbox/placed_object.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/windows/navigation.h"

// Works a frame after it is started, so it uses butttons as they are by then.
Routine SBButtonPanel::SetupNavigation() {
    co_await NextFrame{};
    UiNavigationLibrary::CalculateNavigation(butttons);
}

// --- Floors ---

// A button for each floor of the catalogue. Its first child is their model.
class SBTilePanel : public SBButtonPanel {
public:
    void WhenCreated() override { CreatePanel(); }
    void CreatePanel() {
        for (const TileConfigInfo& tileInfo : SandboxObjectInfo::info().tileInfos) CreateTileButton(tileInfo);
    }
    void CreateTileButton(const TileConfigInfo& tileInfo);
};

void SBTilePanel::CreateTileButton(const TileConfigInfo& tileInfo) {
    // The model has to remain the first child, since each floor clones it anew.
    const Ref<Object> button = Clone(object()->Child(0), object());
    button->name = "tile_" + std::to_string(tileInfo.id);
    const Ref<Image> picture = ControlAt<Image>(button, "icon");
    picture->sprite = tileInfo.tile;
    picture->colour = tileInfo.colour;
    ControlAt<Text>(button, "label")->SetText(ScriptLocalization::Get(tileInfo.name));
    // The id is copied into the handler, which then needs nothing of tileInfo at the click.
    button->Get<Button>()->on_click.Add(this, [this, id = tileInfo.id] {
        const Ref<MapManagerSandbox> manager = MapManagerSandbox::Instance();
        // Without a map the click does nothing, and the panel stays open.
        if (!manager) return;
        manager->RefreshFloor(id);
        MapManagerSandbox::MarkChanged();
        GetInParents<UIWindowSandbox>()->HideSubPanel();
    });
    button->SetActive(true);
}

// --- Colours ---

static Ref<Image> Swatch(const Ref<Object>& button) { return ControlAt<Image>(button, "swatch"); }

void ColorPanel::WhenCreated() {
    baseGrid = Find("base_grid"), extraGrid = Find("extra_grid");
    // The one model serves both grids, so it must be found before CreatePanel runs.
    colorButtonProto = baseGrid->Child(0);
    CreatePanel();
}

void ColorPanel::CreatePanel() {
    for (const Colour colour : colors) CreateColorButton(colour);
    // Each button goes in at the front, so the list comes out reversed: colours stored as A, B, C
    // are shown as C, B, A.
    for (const Colour colour : SandboxConfigData::data().recentColors) CreateExtraColorButton(colour);
}

Ref<Object> ColorPanel::MakeButton(Colour colour, const Ref<Object>& grid) {
    const Ref<Object> button = Clone(colorButtonProto, grid);
    Swatch(button)->colour = colour;
    // The colour is fixed when the button is made, but weaponProto is read at the click.
    button->Get<Button>()->on_click.Add(this, [this, colour] { GetInParents<UIWindowSandbox>()->OnClick_ColorStaff(weaponProto, colour); });
    button->SetActive(true);
    return button;
}

void ColorPanel::CreateExtraColorButton(Colour colour) {
    MakeButton(colour, extraGrid)->SetAsFirstSibling();
    // The newest is at the front, so the surplus at the end is what went unused the longest. If
    // the limit were 8, a ninth button would push out the child at index 8.
    for (int i = SandboxConfigData::most_recent_colors; i < extraGrid->ChildCount(); ++i) Destroy(extraGrid->Child(i));
}

void ColorPanel::RegisterRecentColor(Colour colour) {
    if (!extraGrid) return;  // it was never open, and will find the colour in the settings
    // A colour that is already there moves to the front instead of getting a second button.
    for (int i = 0; i < extraGrid->ChildCount(); ++i)
        if (SameColour(Swatch(extraGrid->Child(i))->colour, colour)) return extraGrid->Child(i)->SetAsFirstSibling();
    CreateExtraColorButton(colour);
}

void ColorPanel::OnClick_CustomColor() { GetInParents<UIWindowSandbox>()->OnClick_CustomColor(this); }

// --- A colour of one's own ---

void SBWindowColorCustom::WhenCreated() {
    previewIcon = ControlAt<Image>(object(), "panel/icon_container/icon");
    // The two references lead to the members, so that the controls found are stored there. The
    // handlers copy the Refs, as the parameters are gone when they run.
    const auto channel = [this](const std::string& name, Ref<Slider>& slider, Ref<InputField>& input) {
        slider = ControlAt<Slider>(object(), "panel/content/" + name + "/slider");
        input = ControlAt<InputField>(object(), "panel/content/" + name + "/value/input_field");
        slider->on_change.Add(this, [this, slider](float) { OnValueChanged_Color(slider); });
        input->on_end.Add(this, [this, input](std::string) { OnTextEditEnd(input); });
    };
    channel("R", sliderR, inputR);
    channel("G", sliderG, inputG);
    channel("B", sliderB, inputB);
    // Brings fields and preview in line with the sliders before anyone moves one. It has to wait
    // for all three channels, since each call reads all three sliders.
    for (const Ref<Slider>& slider : {sliderR, sliderG, sliderB}) OnValueChanged_Color(slider);
}

void SBWindowColorCustom::Show(std::function<void(Colour)> confirmed, std::function<void()> cancelled) {
    object()->SetActive(true);
    onConfirm = std::move(confirmed), onCanel = std::move(cancelled);
    Open();
}

// Colours run from 0 to 1 and the sliders from 0 to 255: 0.2 becomes 51, which OnColorChange
// divides back to 0.2.
void SBWindowColorCustom::SetColor(Colour colour) {
    sliderR->Set(colour.r * 255);
    sliderG->Set(colour.g * 255);
    sliderB->Set(colour.b * 255);
}

void SBWindowColorCustom::OnClick_Confirm() {
    if (!CloseQuietly()) return;
    // Hidden rather than destroyed, so that Show can open it again, and hidden before the callback
    // runs.
    object()->SetActive(false);
    if (onConfirm) onConfirm(previewIcon->colour);
}
void SBWindowColorCustom::OnClick_Cancel() {
    if (!CloseQuietly()) return;
    object()->SetActive(false);
    if (onCanel) onCanel();
}

void SBWindowColorCustom::OnValueChanged_Color(const Ref<Slider>& slider) {
    // The slider's parent is its channel, such as panel/content/R, and the field lies below that.
    ShowNumber(slider->object()->Parent()->GetInChildren<InputField>(true), int(slider->value));
    OnColorChange();
}

void SBWindowColorCustom::OnTextEditEnd(const Ref<InputField>& field) {
    // The field sits one level deeper than the slider, at panel/content/R/value/input_field, hence
    // two parents up to the channel.
    const Ref<Slider> slider = field->object()->Parent()->Parent()->GetInChildren<Slider>(true);
    const std::optional<int> number = WholeNumber(field->text);
    // Unreadable text stays in the field, and slider and preview keep their values.
    if (!number) return;
    slider->Set(float(*number), false);
    // Called by hand after the Set, so the field ends up showing what the slider holds rather than
    // what was typed.
    OnValueChanged_Color(slider);
}

void SBWindowColorCustom::OnColorChange() { previewIcon->colour = {sliderR->value / 255, sliderG->value / 255, sliderB->value / 255}; }

// --- Panels that the editor's window fills and reads ---

// The help. The game waits while it is read.
class SBGuildPanel : public EditorPanel {
public:
    SBGuildPanel() { pauses = true; }
    // The editor's window does the closing, so leaving the help this way ends in its
    // OnClick_HelpClose.
    void OnClick_Cancel() override { GetInParents<UIWindowSandbox>()->OnClick_HelpClose(); }
};
class SBMapIndexPanel : public Behaviour {};
class SBTelescopePanel : public Behaviour {
public:
    Ref<Slider> slider;
};

CLASS(SBButtonPanel, Behaviour) {
    FIELDS(butttons);
    METHODS(SetupNavigation);
}
CLASS(SBTilePanel, SBButtonPanel) {}
CLASS(ColorPanel, SBButtonPanel) {
    FIELDS(weaponProto, colors);
    METHODS(OnClick_CustomColor);
    PATHS("base_grid", "extra_grid");
}
CLASS(SBWindowColorCustom, RGUIWindow) {
    METHODS(OnClick_Confirm, OnClick_Cancel);
    PATHS("panel/icon_container/icon", "panel/content/R/slider", "panel/content/G/slider", "panel/content/B/slider");
}
CLASS(SBGuildPanel, RGUIWindow) {}
CLASS(SBMapIndexPanel, Behaviour) {}
CLASS(SBTelescopePanel, Behaviour) { FIELDS(slider); }
