// How devices that play one run see one enemy alike: the host steers it, whoever hits it tells the others.
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_maker.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_util.h"

void RGEController::GenNetId() {
    // A temporary enemy takes no id here, and SendingPosition leaves it out as well.
    if (temp_enemy || GameUtil::IsSingleGame()) return;
    netId = RGGetPath::GetNetId(object());
    RGGetPath::RegisterTransform(object());
}

void RGEController::SetUpRGRandom() {
    RandomBehaviour::SetUpRGRandom();
    if (GameUtil::IsMultiGame()) CallLater("AwakeTimeOut", 3);
}

// Wakes an enemy that still sleeps three seconds after its set-up, provided that its room is
// fighting by then.
void RGEController::AwakeTimeOut() {
    if (awake || !RoomFights()) return;
    awake = true;
    Scout();
}

Routine RGEController::SendingPosition() {
    if (temp_enemy || !NetControllerManager::Inst()->isServer || role_attribute->speed <= 0) co_return;
    // Goes on while it sleeps, without sending, and ends only when it is dead and no longer awake.
    // Awake, it sends about 20 times a second.
    while (awake || !dead) {
        if (awake) RGGameInfo::Inst()->SendEnemyPositionMessage(netId, Position(), move_direction(), force_direction, inertial_vel);
        co_await Seconds{.05f};
    }
}

void RGEController::SendForce() {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    if (players->playerCount >= 2 && players->isServer) RGGameInfo::Inst()->SendEnemyForceMessage(netId, inertial_vel, force_direction);
}

void RGEController::SyncEnemy(Vec2 position, Vec2 direction) {
    if (!awake || dead) return;
    _move_direction = direction;
    const float off = Distance(Position(), position);
    // A middling error is eased away: 1 off, it moves by .2. Up to .025, or from 2 on, it is put
    // on the spot, so it neither creeps for ever nor glides a long way.
    SetPosition(off > .025f && off < 2 ? Lerp(Position(), position, .2f) : position);
}

void RGEController::SyncForce(Vec2 direction, float inertia) {
    force_direction = direction;
    inertial_vel = inertia;
}
