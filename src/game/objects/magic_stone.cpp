/*
 * Ends a won run when a hero touches the stone. ItemTrigger lets a single press through, records
 * the level as passed and calls BeginEnding; SyncItemTrigger reaches the same ending without that
 * check, after EndRun. BeginEnding only starts the tune and sets timers, which light the four
 * lines, flash the screen and at last call StateMents to save and leave. CanUse uses up can_use,
 * so merely asking it spends the one press.
 */
#include "game/objects/magic_stone.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/util/bugly_util.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"

void ObjectMagicStone::WhenCreated() {
    magic_stone = Find("magic_stone");
    light1 = magic_stone->Find("line1")->Get<Animator>();
    light2 = magic_stone->Find("line2")->Get<Animator>();
    light3 = magic_stone->Find("line3")->Get<Animator>();
    light4 = magic_stone->Find("line4")->Get<Animator>();
}

void ObjectMagicStone::WhenStarted() { RGGetPath::RegisterTransform(object()); }

void ObjectMagicStone::TriggerEnter(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Take(hero, object(), ScriptLocalization::Get("Object_magic_stone"), 4);
}
void ObjectMagicStone::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
}

void ObjectMagicStone::ItemTrigger(Ref<RGController> controller) {
    Focus::Press(object(), controller, [&] {
        // A second press during the ending must not begin it again.
        if (!CanUse()) return;
        Focus::HideName();
        controller->PausePlayer();
        // From here on the run is won. Whoever quits before its statement is led there by "continue".
        RGGameProcess::Inst()->SetUpPlayerInfo();
        std::vector<int>& passed = BattleData::data().passLevelIndexList;
        const int level = BattleData::data().levelIndex;
        // Level 0 is not recorded, and no level is listed twice: with 5 in the list, passing 5
        // again changes nothing.
        if (level > 0 && std::find(passed.begin(), passed.end(), level) == passed.end()) passed.push_back(level);
        BeginEnding();
    });
    // Stands outside the press, so the hero lets go of the stone even when CanUse said no.
    controller->SetItemtf({});
}

void ObjectMagicStone::SyncItemTrigger(Ref<RGController> controller, std::string) {
    if (controller) controller->PausePlayer();
    RGGameProcess::Inst()->EndRun();
    BeginEnding();
}

void ObjectMagicStone::BeginEnding() {
    if (!audio_clip.empty()) RGMusicManager::Inst()->PlayBGM(audio_clip);
    magic_stone->SetActive(true);
    // All delays count from this moment, not from one another: the lines follow a quarter of a
    // second apart, and StateMents comes 2.5 seconds after the flash. Each name must also stand
    // under METHODS below.
    CallLater("Light1Play", .5f);
    CallLater("Light2Play", .75f);
    CallLater("Light3Play", 1);
    CallLater("Light4Play", 1.25f);
    CallLater("PlayFlash", 5);
    CallLater("StateMents", 7.5f);
}

void ObjectMagicStone::PlayFlash() {
    RGMusicManager::Inst()->StopBgm();
    RGMusicManager::Inst()->PlayEffect(flash_clip);
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    // Without a canvas only the shutter is lost; StateMents has its own timer and still comes.
    if (!canvas || !canvas->anim) return;
    canvas->anim->SetBool("show", false);
    canvas->anim->SetTrigger("shutter");
}

void ObjectMagicStone::StateMents() {
    const auto tell = [](const std::exception& error) {
        LogError(std::string("At the magic stone: ") + error.what());
        BuglyUtil::ReportException("MagicStoneStatements", error.what());
    };
    // Whatever goes wrong with the saving, the hero must not stand here for ever.
    try {
        RGSaveManager::Inst()->SaveGameData();
    } catch (const std::exception& error) { tell(error); }
    // A try of its own, so that a failed save still leads on to the statements. If they throw as
    // well, their scene is loaded directly.
    try {
        RGGameProcess::Inst()->StateMents();
    } catch (const std::exception& error) {
        tell(error);
        Scene::Load("Statements");
    }
}

CLASS(ObjectMagicStone, Behaviour) {
    FIELDS(stone_type, audio_clip, flash_clip, can_use);
    METHODS(Light1Play, Light2Play, Light3Play, Light4Play, PlayFlash, StateMents);
    PATHS("magic_stone/line1", "magic_stone/line2", "magic_stone/line3", "magic_stone/line4");
}
