#include <limits>

#include "game/enemies/basic_enemies.h"
#include "game/enemies/victim.h"
#include "game/modes/race/track.h"

// The enemy of the race: each device has its own, and its touch hurts without throwing anybody off the track.
class RGEControllerRace : public EnemyAI04 {
public:
    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
};

void RGEControllerRace::WhenStarted() {
    SetRGRandomSeed(Random::Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
    EnemyAI04::WhenStarted();
}

void RGEControllerRace::TriggerEnter(Ref<Collider> other) {
    if (CanAct()) Sting(*this, other, damage, 1);
}

// A rival: it drives round and round, and weaves from one side of the road to the other.
class EnemyRival : public RGEControllerRace {
public:
    void FixedRotation() override {
        const Ref<RaceTrack> track = GetInParents<RaceTrack>();
        if (!track || !CanAct()) return;
        const float ahead = track->DistanceOf(Position()) + 5;
        SetMoveDirection(track->At(ahead, std::sin(ahead / 13) * track->width / 4) - Position());
        Face(move_direction().x);
        anim->SetBool("run", true);
    }
    void Scout() override {}
};

CLASS(RGEControllerRace, EnemyAI04) {}
CLASS(EnemyRival, RGEControllerRace) {}
