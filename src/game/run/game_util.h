// Questions about the run, and small services of the screen, that every room asks for.
#pragma once

#include "game/game.h"

enum class emBattleFactor;

struct GameUtil {
    static bool IsMultiGame();  // somebody plays over the network: the one test of it
    static bool IsSingleGame() { return !IsMultiGame(); }
    static bool InMultiGame();  // also while a networked run is set up
    static bool IsSingleGameOrHeroRoomMultiGame();
    static bool MultiGameInHeroRoom();
    static bool HasFactor(emBattleFactor factor);
    static bool NotNeedDropMat();
    static bool NeedShowMiniMap();
    static bool NeedCheckTask();

    static Ref<CameraFollow> CameraFollower();  // none where the main camera stands still
    static void SetCameraSize(Ref<Camera> camera, float targetSize, float duration);
    static void EnlargeCameraInController(Ref<Camera> camera) { SetCameraSize(camera, 7.5f, .25f); }
    static void EnlargeCameraSelection1(Ref<Camera> camera) { SetCameraSize(camera, 9.5f, .25f); }
    static void EnlargeCameraSelection2(Ref<Camera> camera) { SetCameraSize(camera, 12.5f, .25f); }
    static void NarrowCamera(Ref<Camera> camera) { SetCameraSize(camera, 2, .2f); }
    static void CameraShake(int level);  // 1 to 3, as hard as the player likes it; any other only ends the shaking

    static int GenerateRandomSeedNumber();
    static std::string GetHourMinSecStr(int seconds);
    static void RaseTriggerSuccess(const std::string& type, const Ref<Object>& target);  // the name of its class
    static void PlayerPickUpWeapon(const std::string& weaponName);

    // A bent way from the target to the object, without its end.
    static std::vector<Vec2> GetTargetBezier(Vec2 targetPos, Vec2 curObjPos, int maxPointCount);
    static std::vector<Vec2> GetTargetBezier(const Ref<Object>& target, const Ref<Object>& curObj, int maxPointCount);
    static Vec2 CalculateCubicBezierPoint2(float t, Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3);
};
