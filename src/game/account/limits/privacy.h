// The consent that some builds need before anybody plays. Its words and links are in PrivatePrivacyConfig.
#pragma once

#include "game/account/limits/notice_window.h"

struct PrivacyPolicyUtil {
    static void HandleDefaultPrivacyConfig();
    static bool NeedShowPrivacyPolicy();
    static bool HasAgreePrivacyPolicy();
    static void SetHasAgreePrivacyPolicy(bool agreed);
};

// Agree, or leave. Each marked word of the text has a button below it, so that keys and pads reach its page, too.
class UIWindowShowPrivacyPolicy : public NoticeWindow {
public:
    static constexpr const char* m_name = "window_show_privacy_policy";

    static void ShowWindow(const Ref<Object>& parent);
    void EveryFrame() override;
    void Agree();
    void Disagree();
    void OpenLink(int index);

private:
    void Fill();
    std::string language;  // that it was filled in: the first title picks one while this window is open
};
