// Controls for a device that has only a pad, and small helpers that any window may carry.
#pragma once

#include "game/foundation/util/singleton.h"

class WeaponItemBase;

// The pad passes over it until it is made active; then the pad moves its value, and can't leave.
class SwitchSlider : public Slider {
public:
    enum class Axis { Horizontal, Vertical };

    bool isActive = false;
    Axis axis = Axis::Horizontal;
    bool reverseValue = false;  // it grows to the left, or downwards

    void SetActiveTrue() { isActive = true; }
    void SetActiveFalse() { isActive = false; }
    float stepSize() const { return whole ? 1 : (high - low) * .1f; }
    bool Move(Vec2 direction) override;
};

// Stand-ins that take over what the touch version of a control was given.
class SwitchDropdown : public Dropdown {
public:
    Ref<Dropdown> syncDropdown;
    void SyncDropdown() { Sync(syncDropdown); }
    void Sync(const Ref<Dropdown>& dropdown);
};
class SwitchInputField : public InputField {
public:
    Ref<InputField> inputField;
    void SyncInputField() { Sync(inputField); }
    void Sync(const Ref<InputField>& field);
};

// The attack, skill and weapon signs of a HUD without buttons to touch.
class SwitchBettleUI : public Behaviour {
public:
    Sprite att, attItem;
    Ref<Image> atk, weapon_item_image;
    Ref<LayoutGroup> skillHorizontal;
    bool isAtk = true;

    void SwitchAtkBtn(bool is_atk);
    void ShowSkillConsume(bool show) { skillHorizontal->left = show ? -12 : 8; }
    void FlushIcon(Ref<WeaponItemBase> weapon_item);
};

class SwitchResourceManager : public Singleton<SwitchResourceManager> {
public:
    Sprite gemSprite, switchButtonA, switchButtonB, switchButtonX, switchButtonY, switchButtonL, switchButtonR, switchButtonPlus,
        switchButtonMinus;
};

// Saved games need no mounting here.
struct SwitchLogin {
    static constexpr const char* mountName = "saveData";
    static void Mount() {}
    static void Unmount() {}
};

struct SwitchCommon {
    static int ClampLoop(int value, int start, int length) { return start + ((value - start) % length + length) % length; }
    static void Clamp(float& value, float min, float max) { value = std::min(std::max(value, min), max); }
    static std::string GetObjectPath(const Ref<Object>& object) { return object ? object->Path().substr(1) : std::string(); }
    static void GetParent(const Ref<Object>& object, std::string& path);
    static std::vector<Ref<Object>> GetChildSelectables(const Ref<Object>& parent);
};

// A press shows its child "info", and the next one hides it.
class BtnPressInfo : public Selectable {
public:
    void Press() override { Find("info")->SetActive(!Find("info")->Active()); }
    void Submit() override { Press(); }
    void HideInfo() { Find("info")->SetActive(false); }
};

// Writes what a list has chosen into a field, whenever the list gets the selection.
class FixDropdown : public Behaviour {
public:
    Ref<Dropdown> drop;
    Ref<InputField> inputField;

    void EveryFrame() override;
    void OnSelect();

private:
    bool selected = false;
};

struct ImageExtension {
    static Ref<Image> SetBrownColor(Ref<Image> image);
};
