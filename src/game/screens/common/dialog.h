// Windows that say something, and wait for a tap.
#pragma once

#include "game/screens/common/countdown_button.h"

// A heading, a text, and one or two answers.
class UIWindowDialog : public Behaviour {
public:
    Ref<Text> title, content;
    std::function<void()> onConfirm, onCancel;

    void WhenCreated() override;
    // hideConfirmOrCancel: 1 leaves only the button that cancels, 2 only the one that confirms.
    static Ref<UIWindowDialog> ShowDialog(Ref<Object> parent, const std::string& title, const std::string& content,
                                          std::function<void()> onConfirm = {}, std::function<void()> onCancel = {},
                                          int hideConfirmOrCancel = 0);
    void OnClickConfirm();
    void OnClickCancel();

private:
    void Answer(std::function<void()>& action);
};

// The same with one button, and without a sound.
class UIWindowTips : public Behaviour {
public:
    Ref<Text> title, content;
    std::function<void()> onConfirm;

    static Ref<UIWindowTips> ShowDialog(Ref<Object> parent, const std::string& title, const std::string& content,
                                        std::function<void()> onConfirm = {});
    static Ref<UIWindowTips> ShowDialog(Ref<Object> parent, const std::string& title, const std::string& content, int fontSize,
                                        std::function<void()> onConfirm = {});
    void OnClickConfirm();
};

// Agreeing takes a moment of reading.
class DelayConfirm : public Behaviour {
public:
    bool NeedDealyTime = true;
    int DelayTime = 0;                            // seconds
    std::string DefaultAgreeString = "ui/it_is";  // a term, or the word itself
    Ref<Button> AgreeButton, DisagreeButton;
    Event<void()> afterAgreeClick, afterDisagreeClick;

    void WhenStarted() override;
    void WhenEnabled() override;
    void OnClickAgree();
    void OnClickDisagree();

private:
    Ref<CountdownButton> countdown;
};
