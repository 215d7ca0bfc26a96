#include "game/lobby/museum/train.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

void CellerTrain::Mount(Ref<RGController> rider) {
    RGMountController::Mount(rider);
    if (!raid_clip) return;
    RGMusicManager::Inst()->PlayEffect(raid_clip);
    CallLater("PlayWaitClipAfterRaid", 1.1f);
}

void CellerTrain::RoleMove(Vec2 direction, float weight) {
    RGMountController::RoleMove(direction, weight);
    PlayWaitClip(direction == Vec2());
    PlayRunClip(direction != Vec2());
}

void CellerTrain::Land() {
    RGMountController::Land();
    PlayWaitClip(false);
    PlayRunClip(false);
    // Among several players a mount is written down as soon as it is ridden, and would follow into the dungeon.
    if (std::string& taken_along = BattleData::data().mountName; taken_along == Name()) taken_along.clear();
}

void CellerTrain::OnDriveStatusChanged(bool isMount) {
    RGMountController::OnDriveStatusChanged(isMount);
    if (const Ref<CameraFollow> follow = GameUtil::CameraFollower()) follow->smooth += isMount ? -.2f : .2f;
    for (const Ref<SpriteRenderer>& part : object()->GetAllInChildren<SpriteRenderer>(true)) part->order += isMount ? 5 : -5;
}

void CellerTrain::PlayLoop(const char* child, bool play) const {
    // Effects may be turned off during a ride: a loop that runs must still be able to end.
    if (const Ref<Object> loop = Find(child)) loop->SetActive(play && RGMusicManager::Inst()->open_effect);
}

CLASS(CellerTrain, RGMountController) {
    FIELDS(raid_clip);
    METHODS(PlayWaitClipAfterRaid);
}
