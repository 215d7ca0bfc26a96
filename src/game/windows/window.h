// What every window shares: how it opens and closes, and what the rest of the screen does meanwhile.
#pragma once

#include "game/game.h"

struct UICommon {
    static constexpr float WindowCloseDelay() { return .5f; }  // seconds from closing a window to removing it
};

// A window that is cloned or stands in its scene. Its class or its template sets the rules; what it does when it is opened and closed
// comes on top:
//
//     void UIWindowPlant::ShowWindow() {
//         if (Open()) Refresh();
//     }
class RGUIWindow : public Behaviour {
public:
    Ref<Animator> anim;  // "show" opens and closes it
    bool awake = false;  // open, and answering the player

    // The rules.
    bool pauses = true;       // game time stands still; only when playing alone
    bool curtain = true;      // the HUD goes, and the room behind the window gets dark
    bool shows_gems = false;  // the gem counter comes along
    bool keys = true;         // Cancel closes it, BtnR confirms
    bool sounds = true;       // a click when it opens and closes
    bool once = false;        // made for one use: removed after it has closed
    bool chooses = true;      // what says `first` is chosen as it opens, so that the next press taps it

    void WhenCreated() override;  // finds the animator
    void EveryFrame() override;   // answers the keys

    bool Open();          // false, and nothing happens, if it is open
    bool Close();         // false if it isn't
    bool CloseQuietly();  // without the click
    void Sleep();         // while another window answers in its place
    void Wake();          // it is the uppermost again, with a control selected
    virtual void CloseBtnClick() { Close(); }
    virtual void Confirm() {}  // by BtnR

    // All that is open stands in one list, and the uppermost hears the keys.
    static bool AnyOpen();                         // or something was opened or closed in this frame: one press does one thing
    static bool Takes(const std::string& button);  // whoever listens behind the windows asks first
    static Ref<RGUIWindow> Uppermost();
    virtual bool LetsThrough(const std::string&) const { return false; }  // this button reaches the hero all the same

    static void SelectFirst(const Ref<Object>& window);         // the last control that says `first`, or none
    static void SetImageSize(Ref<Image> image, float maxSize);  // its longer side gets that length

protected:
    static bool LiesOverGame();                          // on the title and the splash there is none to pause
    bool Hears() const;                                  // the keys are its own, and this frame's press hasn't done anything yet
    static void Answered() { changed = Time::Frame(); }  // now it has
    bool LeaveFor(std::function<void()>& action);        // does it once, after closing for good; false if the window isn't open

private:
    bool slept_open = false;
    Ref<Selectable> came_from;  // what keys had chosen when it opened
    void Raise();
    void TakeHand();  // keys go on here
    void GiveHandBack();
    void BeginKeys() const;
    void Behind(bool open) const;  // what the rest of the screen does
    static std::vector<Ref<RGUIWindow>>& Opened();
    static inline std::int64_t changed = -1;
};
