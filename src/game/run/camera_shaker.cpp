/*
 * Passes the level that a clip gives on to GameUtil unchanged.
 */
#include "game/run/camera_shaker.h"

#include "game/run/game_util.h"

void CameraShakerWrapper::CameraShake(int level) { GameUtil::CameraShake(level); }

CLASS(CameraShakerWrapper, Behaviour) { METHODS(CameraShake); }
