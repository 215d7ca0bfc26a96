/*
 * Shows the played time of a boss rush on a tombstone and ends the run when a hero uses it.
 * EveryFrame keeps the digits going until CloseRun sets `stopped`. CloseRun is reached through
 * ItemTrigger or SyncItemTrigger, of which only the first also plans PlayFlash, half a second
 * later. StateMents follows one and a half seconds after CloseRun, saves the game and hands over
 * to the game process.
 */
#include "game/modes/boss_rush/tombstone.h"

#include <cstdio>

#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"

void NpcTimer::WhenCreated() {
    const auto digits = [&](const char* path, int order) {
        const Ref<Object> found = Find(path);
        // Either text may be absent, so UpdateTime checks them again. The second has the higher
        // order, 11 against 10, and is drawn over the first.
        const Ref<TextRenderer> text = PartOf<TextRenderer>(found);
        if (text) text->SetSortingLayer("Effect"), text->order = order;
        return text;
    };
    time_text = digits("tombstone/time_root/time", 10);
    time_text2 = digits("tombstone/time_root/time2", 11);
    RGGetPath::RegisterTransform(object());
}

void NpcTimer::WhenStarted() { UpdateTime(tmp_last_time = RGGameProcess::Inst()->PlayedTime()); }

void NpcTimer::EveryFrame() {
    const float played = RGGameProcess::Inst()->PlayedTime();
    // Compares whole seconds: between 59.2 and 59.9 nothing is written, at 60.0 the text changes.
    if (!stopped && int(played) != int(tmp_last_time)) UpdateTime(tmp_last_time = played);
}

void NpcTimer::UpdateTime(float game_time) {
    const int seconds = int(game_time);
    char shown[32];
    // 3725 seconds give 01:02:05. From 100 hours on the first number grows wider, which the buffer
    // has room for.
    std::snprintf(shown, sizeof shown, "%02d:%02d:%02d", seconds / 3600, seconds % 3600 / 60, seconds % 60);
    for (const Ref<TextRenderer>& digits : {time_text, time_text2})
        if (digits) digits->text = shown;
}

void NpcTimer::TriggerEnter(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Take(hero, object(), ScriptLocalization::Get("object/br_npc"), 4);
}
void NpcTimer::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
}

void NpcTimer::ItemTrigger(Ref<RGController> controller) {
    Focus::Press(object(), controller, [&] {
        if (!CanUse()) return;
        CloseRun(controller);
        CallLater("PlayFlash", .5f);
    });
    // Stands outside the callback, so it also happens when CanUse has refused.
    controller->SetItemtf({});
}
void NpcTimer::SyncItemTrigger(Ref<RGController> controller, std::string) { CloseRun(controller); }

void NpcTimer::CloseRun(const Ref<RGController>& by) {
    // The time that it shows now is the one that the statement tells.
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    // Has to come before game_time is read. `stopped` then keeps EveryFrame from writing a later
    // time over the final one.
    run->UpdateGameTime();
    UpdateTime(PlayerSaveData::game_time);
    stopped = true;
    run->EndRun();
    if (RGController::IsLocalPlayer(by)) Focus::HideName();
    if (by) by->PausePlayer();
    RGMusicManager::Inst()->PlayBGM(audio_clip);
    CallLater("StateMents", 1.5f);
}

void NpcTimer::PlayFlash() {
    // Ends the music that CloseRun began half a second earlier.
    RGMusicManager::Inst()->StopBgm();
    RGMusicManager::Inst()->PlayEffect(flash_clip);
    const Ref<Animator> hud = UICanvas::GetInstance()->anim;
    hud->SetBool("show", false);
    hud->SetTrigger("shutter");
}

void NpcTimer::StateMents() {
    // The save is made before start_time is set to the present.
    RGSaveManager::Inst()->SaveGameData();
    RGGameProcess::Inst()->start_time = float(Time::Now());
    RGGameProcess::Inst()->StateMents();
}

// Sets the tombstone down, a little above the middle of its room.
class BossRushTimerMaker : public Behaviour {
public:
    std::vector<Template> object_list;  // only the first one counts

    void WhenStarted() override {
        // An empty list makes at(0) throw, so the [0] below needs no check of its own.
        const Ref<Object> made = Clone(object_list.at(0), object());
        made->name = object_list[0]->name;
        made->SetLocalPosition({20, 21.5f});
    }
};

CLASS(NpcTimer, Behaviour) {
    FIELDS(audio_clip, flash_clip);
    // CallLater finds both by these names.
    METHODS(PlayFlash, StateMents);
}
CLASS(BossRushTimerMaker, Behaviour) { FIELDS(object_list); }
