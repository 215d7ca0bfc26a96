#include "game/modes/soccer.h"

#include "game/foundation/util/sixtieths.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/coin.h"

void MapManagerSoccer::SetRGRandomSeed(int seed) {
    MapManager::SetRGRandomSeed(seed);
    CreateMap();
    if (const Ref<Camera> camera = Camera::Main()) camera->SetPosition(centerPoint);
}

// The hero stands where the ball lies. Somebody has just kicked off, so that it rolls into sight.
void MapManagerSoccer::CreateMap() { Clone(football, centerPoint)->Get<Body>()->AddImpulse({4, 0}); }

void EnemySoccer::GetHurt(int, Ref<Object> source_object) {
    // Beams and what falls from above push nobody.
    if (source_object && rigibody->Velocity().Length() < 1) GetForce(Position() - source_object->Position(), 8);
    if (!awake || dead || !HitCountsHere(source_object)) return;
    GetHurtEvent(source_object);
    AfterHurtEvent(source_object);
    Flash();
    EndFlashSoon();
}

void EnemySoccer::GetForce(Vec2 direction, float forceValue) {
    if (!awake || dizzy || !IsServerOrSingle()) return;
    rigibody->AddImpulse(direction.Normalized() * forceValue);
    SendForce();
}

void EnemySoccer::EveryStep() {
    constexpr float fastest = .5f / Time::step;  // in a step not as far as it is thick, or some weapons push it through the boards
    if (const Vec2 way = rigibody->Velocity(); way.Length() > fastest) rigibody->SetVelocity(way.Normalized() * fastest);
    anim->speed = std::min(rigibody->Velocity().Length() / 3, 4.f);  // it is seen to roll as fast as it does
    if (!awake || inertial_vel <= 1) return;
    rigibody->SetVelocity(WalkVelocity() + force_direction.Normalized() * inertial_vel);
    inertial_vel *= friction;
}

Routine EnemySoccer::SendingPosition() {
    if (!NetControllerManager::Inst()->isServer) co_return;
    while (!dead) {
        if (awake) RGGameInfo::Inst()->SendEnemyPositionMessage(netId, Position(), move_direction(), force_direction, inertial_vel);
        co_await Seconds{sixtieth};
    }
}

void ItemFootballGate::TriggerEnter(Ref<Collider> other) {
    if (other->Name() != "football") return;
    if (cheer) Clone(cheer, Position());
    if (std::exchange(used, true)) return;
    for (int i = 0; i < 10; ++i) {
        const float aside = Random::Range(-.75f, .75f);
        Clone(coin, Position())->Get<RGCoin>()->GetForce(1, aside, Random::Range(7.5f, 15.f));
    }
}

CLASS(MapManagerSoccer, MapManager) { FIELDS(football); }
CLASS(EnemySoccer, RGEController) { PATHS("img/body", "shadow_lock", "football"); }
CLASS(ItemFootballGate, Behaviour) { FIELDS(coin, cheer); }
