#pragma once

#include "game/game.h"

void PlayClick();  // the sound of a button

// Small windows that any screen may ask for.
struct UiUtil {
    static void ShowLoadingWindow(Ref<Object> parent, float destroyTime);  // seconds; below 0 until it is hidden
    static void HideLoadingWindow(Ref<Object> parent);
    static void ShowDialogWindow(Ref<Object> parent, const std::string& title, const std::string& content,
                                 std::function<void()> onConfirm = {}, std::function<void()> onCancel = {}, int hideConfirmOrCancel = 0);
    static void ShowGainWindow(Sprite sprite, const std::string& name);  // on the scene's "Canvas"
    static bool SwitchLanguage(const std::string& name);                 // and all that is on the screen; false if there are no texts in it
    static void ShowTempMessage(Ref<Object> parent, const std::string& message, float duration, bool localize);
};
