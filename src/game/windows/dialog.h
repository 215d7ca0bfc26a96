// Windows that say something, and wait for a tap.
#pragma once

#include "game/windows/countdown_button.h"
#include "game/windows/window.h"

// A heading, a text, and one or two answers.
class UIWindowDialog : public RGUIWindow {
public:
    Ref<Text> title, content;
    std::function<void()> onConfirm, onCancel;

    UIWindowDialog() { pauses = curtain = sounds = false; }
    void WhenCreated() override;
    // hideConfirmOrCancel: 1 leaves only the button that cancels, 2 only the one that confirms.
    static Ref<UIWindowDialog> ShowDialog(Ref<Object> parent, const std::string& title, const std::string& content,
                                          std::function<void()> onConfirm = {}, std::function<void()> onCancel = {},
                                          int hideConfirmOrCancel = 0);
    void SuggestNo();  // in gold, and to keys and pads first: a yes can't be taken back
    void OnClickConfirm();
    void OnClickCancel();
    void Confirm() override { OnClickConfirm(); }
    void CloseBtnClick() override;

private:
    void Answer(std::function<void()>& action);
};

// The same with one button, and without a sound.
class UIWindowTips : public RGUIWindow {
public:
    Ref<Text> title, content;
    std::function<void()> onConfirm;

    UIWindowTips() { pauses = curtain = sounds = false; }
    static Ref<UIWindowTips> ShowDialog(Ref<Object> parent, const std::string& title, const std::string& content,
                                        std::function<void()> onConfirm = {});
    static Ref<UIWindowTips> ShowDialog(Ref<Object> parent, const std::string& title, const std::string& content, int fontSize,
                                        std::function<void()> onConfirm = {});
    void OnClickConfirm();
    void Confirm() override { OnClickConfirm(); }
    void CloseBtnClick() override { OnClickConfirm(); }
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
