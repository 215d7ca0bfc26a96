#pragma once

#include "game/foundation/util/singleton.h"

enum class RealNameGuide;

// The canvas above every scene: messages, the sign that something loads, and windows of accounts. It lives as long as the game.
class UICanvasRoot : public Singleton<UICanvasRoot> {
public:
    void WhenCreated() override;

    void ShowMessage(const std::string& msg, float duration, bool needLocalize = false);
    void HideMessage();
    void ShowLoadingWindow(float duration);
    void HideLoadingWindow();
    void ShowGainWindow(Sprite sprite, const std::string& name);
    void ShowUIWinowObjectWithFlag(Sprite object_img, Sprite flag_img, float flag_angle, const std::string& object_name);

    // None of them opens twice, nor before the privacy policy has been answered.
    void ShowPrivacyPolicy();
    void ShowRealnameWindow(bool isChange);
    void HideRealnameWindow();
    void ShowGuideRealnameWindow(RealNameGuide showType);
    bool ShowAntiAdditionWindow(const std::string& warnText);  // whether it opened
    void ShowGuestConfirmWindow();

private:
    bool Has(const std::string& window) const { return bool(Find(window)); }
};
