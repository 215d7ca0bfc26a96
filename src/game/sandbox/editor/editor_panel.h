#pragma once

#include "game/windows/window.h"

// A window over the editor's bar: settings, colours, files, the help. The way back is its button "btn_cancel".
class EditorPanel : public RGUIWindow {
public:
    EditorPanel() { pauses = curtain = sounds = false; }
    virtual void OnClick_Cancel() = 0;
    void CloseBtnClick() override { OnClick_Cancel(); }
};
