/*
 * Answers questions about the run from the network manager and the battle data, and offers small
 * helpers for the camera, random seeds, texts, weapons and curved paths. It keeps no state of its
 * own, so each answer holds only for the moment of asking. The curve helpers build on each other:
 * the one for objects passes positions on, and the one for positions samples the cubic formula at
 * the end.
 */
#include "game/run/game_util.h"

#include <climits>

#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/lobby/forge.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/focus.h"
#include "game/weapons/weapon.h"

bool GameUtil::IsMultiGame() { return NetControllerManager::Inst()->playerCount > 0; }
bool GameUtil::InMultiGame() { return IsMultiGame() || BattleData::data().gameId > 0; }
bool GameUtil::MultiGameInHeroRoom() { return IsMultiGame() && DataUtil::IsHeroRoom(); }
// False only in a networked game outside the hero room.
bool GameUtil::IsSingleGameOrHeroRoomMultiGame() { return IsSingleGame() || MultiGameInHeroRoom(); }
bool GameUtil::HasFactor(emBattleFactor factor) { return BattleData::data().CompareFactor(factor); }
bool GameUtil::NotNeedDropMat() { return BattleData::data().IsSandbox(); }
bool GameUtil::NeedShowMiniMap() { return !BattleData::data().IsSandbox(); }
bool GameUtil::NeedCheckTask() { return !BattleData::data().IsSandbox(); }

Ref<CameraFollow> GameUtil::CameraFollower() {
    const Ref<Camera> camera = Camera::Main();
    return PartOf<CameraFollow>(camera);
}

void GameUtil::SetCameraSize(Ref<Camera> camera, float targetSize, float duration) {
    if (!camera) return LogError("SetCameraSize camera is null");
    // The change starts from the present size and runs on after this returns. The camera may be
    // gone by then, so each step checks it again.
    TweenValue(camera->size, targetSize, duration, [camera](float size) {
        if (camera) camera->size = size;
    }).SetTarget(camera->object());
}

void GameUtil::CameraShake(int level) {
    const Ref<CameraFollow> follow = CameraFollower();
    if (!follow) return;
    struct Preset {
        float strength, seconds;
    };
    constexpr Preset shakes[] = {{0, 0}, {.12f, .15f}, {.25f, .25f}, {.5f, .4f}};
    // Any level outside 1 to 3 takes entry 0, with no strength and no time. Level 2 at a
    // shakeLevel of 2 gives .25 * 2 = .5 for .25 seconds.
    const Preset& shake = shakes[level >= 1 && level <= 3 ? level : 0];
    follow->Shake(shake.strength * float(SettingData::data().shakeLevel), shake.seconds);
}

int GameUtil::GenerateRandomSeedNumber() {
    // Multiplied unsigned, where overflow wraps around; with signed numbers it would be undefined.
    // The seed may come out negative.
    return int(std::uint32_t(Application::ClockSeed()) * std::uint32_t(Random::Range(INT_MIN, INT_MAX)));
}

std::string GameUtil::GetHourMinSecStr(int seconds) {
    char text[32];
    // 3725 becomes 01:02:05. Hours don't wrap at a day and may take more than two digits.
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
    return text;
}

void GameUtil::RaseTriggerSuccess(const std::string& type, const Ref<Object>& target) {
    ItemTriggerSuccessEvent success;
    success.triggerItem = type;
    success.objName = target->name;
    SimpleEventManager::Raise(success);
}

void GameUtil::PlayerPickUpWeapon(const std::string& weaponName) {
    const Ref<RGController> hero = Focus::OwnHero();
    if (!hero) return LogError("player controller is null");
    const Template prefab = ResourcesUtil::Load(weaponName);
    if (!prefab) return LogError("load " + weaponName + " is null");
    // The hero and the prefab are both checked before this, so a failure leaves no stray weapon in
    // the scene.
    const Ref<Object> made = Clone(prefab);
    made->name = weaponName;
    if (const Ref<RGWeapon> weapon = made->Get<RGWeapon>()) weapon->ItemTrigger(hero);
    ItemForge::GiveToPlayer(made);
}

// Draws a cubic curve whose two inner control points lie a quarter and three quarters of the way
// along, each pushed sideways by chance. At a length of 10 the first lies 2.5 from the target and
// at most 5 to the side. The sides are drawn separately, so the path may bow one way or swing
// across.
std::vector<Vec2> GameUtil::GetTargetBezier(Vec2 targetPos, Vec2 curObjPos, int maxPointCount) {
    const Vec2 n = (curObjPos - targetPos).Normalized(), p{n.y, -n.x};
    const float length = Distance(targetPos, curObjPos);
    const auto bend = [&](float along) {
        const float side = Random::Range(0, 2) == 1 ? -1 : 1;
        const float share = Random::Range(.2f, .5f);
        return targetPos + n * (along * length) + p * (Random::Range(0.f, length * share) * side);
    };
    const Vec2 c1 = bend(.25f), c2 = bend(.75f);
    std::vector<Vec2> points;
    // Four points fall at 0, .25, .5 and .75, beginning exactly on the target. A count of zero or
    // less gives an empty path.
    for (int i = 0; i < maxPointCount; ++i)
        points.push_back(CalculateCubicBezierPoint2(float(i) / maxPointCount, targetPos, c1, c2, curObjPos));
    return points;
}

std::vector<Vec2> GameUtil::GetTargetBezier(const Ref<Object>& target, const Ref<Object>& curObj, int maxPointCount) {
    return GetTargetBezier(target->Position(), curObj->Position(), maxPointCount);
}

// The four weights add up to 1: t = 0 gives p0, t = 1 gives p3, and t = .5 weighs them .125, .375,
// .375 and .125.
Vec2 GameUtil::CalculateCubicBezierPoint2(float t, Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3) {
    const float u = 1 - t;
    return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}
