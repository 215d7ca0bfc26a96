/*
 * Leaves a finished run: a press resets the run's process first and loads the title after it, so
 * the title meets the reset values.
 */
#include "game/screens/statement.h"

#include "game/foundation/asset_bundle_loader.h"
#include "game/foundation/game_process.h"
#include "game/foundation/music_manager.h"

void UIStatement::WhenStarted() {
    UNBUILT("the statement of a run");
    RGMusicManager::Inst()->PlayBGM("defeat");
}

void UIStatement::OnBtnClick() {
    RGGameProcess::Inst()->ReSetInfo(true);
    AssetBundleLoader::Inst()->LoadScene("Title");
}

CLASS(UIStatement, Behaviour) { METHODS(OnBtnClick); }
