#pragma once

#include "game/windows/window.h"

// A window about consent, real names or play limits: made for one use over whatever is on the screen, open at once and gone at once.
class NoticeWindow : public RGUIWindow {
public:
    NoticeWindow() { curtain = sounds = false; }
    void WhenCreated() override;

protected:
    template <class T> static Ref<T> Make(const std::string& prefab, const Ref<Object>& parent, const std::string& name) {
        return MakeNamed(prefab, parent, name)->Get<T>();
    }
    void Dismiss();

private:
    static Ref<Object> MakeNamed(const std::string& prefab, const Ref<Object>& parent, const std::string& name);
};
