#pragma once

#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"

// Makes a window above the HUD, and answers what drives it: OpenWindow<UIForge>("window_forge")->ShowWindow(forge).
template <class T> Ref<T> OpenWindow(const std::string& name) {
    return Clone(ResourcesUtil::Load(name), UICanvas::GetInstance()->object())->template Get<T>();
}
