/*
 * Gives pad-driven versions of common controls their behaviour, and registers them with their
 * fields and methods so that they can be named from outside the code. The slider turns pushes of
 * the pad into steps of its value, while the dropdown and the input field copy their setup from a
 * touch control through Sync. The HUD part swaps its icons on request, and FixDropdown watches its
 * list frame by frame.
 */
#include "game/windows/console.h"

#include "game/weapons/weapon_item_base.h"
#include "game/windows/colours.h"

// The picture of a pad's button beside a control.
class SwitchButtonTip : public Behaviour {
public:
    Ref<Image> buttonImage;
};
// Says how an editor should sort and name the children.
class HierachyReorderer : public Behaviour {
public:
    bool byX = true, reverse = false;
    std::string baseName;
};

using SliderAxis = SwitchSlider::Axis;
ENUM(SliderAxis) { VALUES(Horizontal, Vertical); }
CLASS(SwitchSlider, Slider) {
    FIELDS(axis, reverseValue);
    METHODS(SetActiveTrue, SetActiveFalse);
}
CLASS(SwitchDropdown, Dropdown) {
    FIELDS(syncDropdown);
    METHODS(SyncDropdown);
}
CLASS(SwitchInputField, InputField) {
    FIELDS(inputField);
    METHODS(SyncInputField);
}
CLASS(SwitchBettleUI, Behaviour) { FIELDS(att, attItem, atk, weapon_item_image, skillHorizontal); }
CLASS(SwitchButtonTip, Behaviour) { FIELDS(buttonImage); }
CLASS(SwitchResourceManager, Behaviour) {
    FIELDS(gemSprite, switchButtonA, switchButtonB, switchButtonX, switchButtonY, switchButtonL, switchButtonR, switchButtonPlus,
           switchButtonMinus);
}
CLASS(BtnPressInfo, Selectable) {
    METHODS(HideInfo);
    PATHS("info");
}
CLASS(FixDropdown, Behaviour) { FIELDS(drop, inputField); }
CLASS(HierachyReorderer, Behaviour) { FIELDS(byX, reverse, baseName); }

bool SwitchSlider::Move(Vec2 direction) {
    // Calls Selectable's version and not Slider's, so that a push on an inactive slider leaves the
    // value alone.
    if (!isActive || !interactable) return Selectable::Move(direction);
    const float along = axis == Axis::Horizontal ? direction.x : direction.y;
    // A range of 0 to 50 that isn't whole has steps of 5; with reverseValue a push of -1 then adds
    // 5. A push across the axis adds nothing, but still doesn't leave the slider.
    Set(value + (reverseValue ? -along : along) * stepSize());
    return false;
}

static void CopyManners(const Selectable& from, Selectable& to) {
    to.interactable = from.interactable;
    to.pressed_sprite = from.pressed_sprite, to.disabled_sprite = from.disabled_sprite;
    to.pressed_colour = from.pressed_colour, to.disabled_colour = from.disabled_colour;
    to.navigation = from.navigation;
    to.up = from.up, to.down = from.down, to.left = from.left, to.right = from.right;
}
// The options are copied before the value, which is an index into them, and the handlers after it.
// It is a copy of one moment: later changes to the source need another Sync.
void SwitchDropdown::Sync(const Ref<Dropdown>& dropdown) {
    if (!dropdown) return;
    CopyManners(*dropdown, *this);
    label = dropdown->label;
    options = dropdown->options;
    Set(dropdown->value, false);
    on_change = dropdown->on_change;
    on = dropdown->on;
}
void SwitchInputField::Sync(const Ref<InputField>& field) {
    if (!field) return;
    CopyManners(*field, *this);
    on_change = field->on_change;
}

void SwitchBettleUI::SwitchAtkBtn(bool is_atk) {
    // Asking for the state that is already shown ends here, so the icon doesn't pulse again. As
    // isAtk begins true, a first call with true leaves the sprite as it was.
    if (std::exchange(isAtk, is_atk) == is_atk) return;
    atk->sprite = is_atk ? att : attItem;
    // An earlier pulse is ended first, or two tweens would pull at the same scale.
    KillTweens(atk->object(), true);
    ScaleTo(atk->object(), {}, .125f).SetLoops(2, true);
}
void SwitchBettleUI::FlushIcon(Ref<WeaponItemBase> weapon_item) {
    weapon_item_image->object()->SetActive(bool(weapon_item));
    if (!weapon_item) return;
    weapon_item_image->sprite = weapon_item->weapon_item_sprite;
    weapon_item_image->SetNativeSize();
    const Ref<Place> place = weapon_item_image->Get<Place>();
    // The native size must be restored before each division, or every call would shrink the
    // picture further. A width of 100 becomes 32.
    place->SetSize(place->size / 3.125f);
}

void SwitchCommon::GetParent(const Ref<Object>& object, std::string& path) {
    // Puts the parent's path in front: "button" under "/ui/panel" becomes "ui/panel/button". An
    // object without a parent leaves the path unchanged.
    if (object->Parent()) path = GetObjectPath(object->Parent()) + "/" + path;
}
std::vector<Ref<Object>> SwitchCommon::GetChildSelectables(const Ref<Object>& parent) {
    std::vector<Ref<Object>> objects;
    for (const Ref<Selectable>& control : parent->GetAllInChildren<Selectable>()) objects.push_back(control->object());
    return objects;
}

void FixDropdown::EveryFrame() {
    // The exchange yields the last frame's state and stores the new one, so OnSelect runs once
    // when the selection arrives, not in each frame that it stays.
    if (!std::exchange(selected, drop->Selected()) && selected) OnSelect();
}
void FixDropdown::OnSelect() {
    // An empty list has no entry to copy, and at would throw.
    if (!drop->options.empty()) inputField->Set(drop->options.at(std::size_t(drop->value)));
}

Ref<Image> ImageExtension::SetBrownColor(Ref<Image> image) {
    image->colour = ColorManager::light_color;
    return image;
}
