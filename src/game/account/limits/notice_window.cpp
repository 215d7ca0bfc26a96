#include "game/account/limits/notice_window.h"

#include "game/foundation/content/resources_util.h"

CLASS(NoticeWindow, RGUIWindow) {}

void NoticeWindow::WhenCreated() {
    RGUIWindow::WhenCreated();
    Open();
}

Ref<Object> NoticeWindow::MakeNamed(const std::string& prefab, const Ref<Object>& parent, const std::string& name) {
    const Ref<Object> window = Clone(ResourcesUtil::Load(prefab), parent);
    window->name = name;
    return window;
}

void NoticeWindow::Dismiss() {
    Close();
    // It stays until the frame ends, and must not keep the next window of its name from opening.
    object()->name = Name() + "_destroying";
    Destroy(object());
}
