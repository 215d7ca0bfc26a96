/*
 * Hands a shake level on to GameUtil through a registered method.
 */
#include "game/foundation/run/camera_shaker.h"

#include "game/foundation/run/game_util.h"

void CameraShakerWrapper::CameraShake(int level) { GameUtil::CameraShake(level); }

CLASS(CameraShakerWrapper, Behaviour) { METHODS(CameraShake); }
