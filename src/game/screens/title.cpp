/*
 * Plays the title's music and puts the selection on the button for a new run; a click there resets
 * the run's state before the process is asked for the next scene.
 */
#include "game/screens/title.h"

#include "game/foundation/game_process.h"
#include "game/foundation/music_manager.h"

void UITitle::WhenStarted() {
    RGMusicManager::Inst()->PlayBGM("title");
    if (const Ref<Object> button = Find("new_run")) button->Get<Button>()->Select();  // Enter is enough
}

void UITitle::BtnNewGameClick() {
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    run->ReSetInfo(true);
    UNBUILT("the hero room, where a run begins");
    run->NextScene();
}

void UITitle::RefreshButtonBar() { UNBUILT("the title's buttons"); }

CLASS(UITitle, Behaviour) { METHODS(BtnNewGameClick, RefreshButtonBar); }
