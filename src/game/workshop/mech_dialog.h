#pragma once

#include "game/companions/mounts/mech_infos.h"
#include "game/windows/window.h"

// Asks whether a mech shall be built. It spends nothing: that is for whoever asked.
class UIWindowMechDialog : public RGUIWindow {
public:
    std::function<void()> onConfirm, onCancel;
    bool enoughMaterial = true;  // when it opened

    UIWindowMechDialog() { pauses = curtain = sounds = false; }
    static Ref<UIWindowMechDialog> ShowWindow(const std::string& mechName, Ref<Object> parent, std::function<void()> onConfirm,
                                              std::function<void()> onCancel);
    void RefreshMaterials();
    void OnClick_Confirm();
    void OnClick_Cancel() { LeaveFor(onCancel); }
    void Confirm() override { OnClick_Confirm(); }
    void CloseBtnClick() override { OnClick_Cancel(); }

private:
    const MechInfos::MechInfo* mechInfo = nullptr;
};

OrderedMap<Template, int> CostOf(const MechInfos::MechInfo& mech);
