#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/shown_by.h"
#include "game/run/game_util.h"
#include "game/screens/run/pause_window.h"

// Another window has the keys, or a notice lies over the screen: whoever plays alone finds the pause open when he comes back, or his hero
// would stand still among his foes. Where time stands still already, or nothing can hurt, it waits until that ends.
class PauseInAbsence : public Behaviour {
public:
    void WhenFocused(bool focused) override {
        away = !focused;
        paused = {};
    }
    void EveryFrame() override {
        if (!away || Time::Scale() == 0 || !GameUtil::IsSingleGame()) return;
        if (DataUtil::IsHeroRoom() || BattleData::data().IsSandboxEditing()) return;
        const Ref<UICanvas> screen = UICanvas::GetInstance();
        if (!screen || screen == paused || !screen->anim->GetBool("show")) return;
        screen->ShowWindowPause();
        ShownBy::Unasked(screen->ui_window_pause->object());  // a pad still fights
        paused = screen;
    }

private:
    bool away = false;
    Ref<UICanvas> paused;  // whoever goes on from there without the keys means it, until the next level
};

CLASS(PauseInAbsence, Behaviour) {}
