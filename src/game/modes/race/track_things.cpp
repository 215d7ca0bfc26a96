// What a racer meets on the track.
#include "game/enemies/enemy_controller.h"
#include "game/foundation/run/music_manager.h"
#include "game/modes/race/racer.h"
#include "game/modes/race/track.h"
#include "game/objects/exploding_box.h"

static Ref<RaceController> RacerOf(const Ref<Collider>& other) {
    return other->Tag() == "Body_P" ? other->Get<RaceController>() : Ref<RaceController>();
}

// A pad that gives a boost.
class ObjectSpeedChangerRace : public Behaviour {
public:
    float speed_rate = .4f;  // added to speed and limit
    float duration = 2;      // seconds
    Sound audio_clip;

    void TriggerEnter(Ref<Collider> other) override {
        const Ref<RaceController> racer = RacerOf(other);
        if (!racer || speed_rate <= 0) return;
        racer->SpeedUp(speed_rate, duration);
        if (audio_clip) RGMusicManager::Inst()->PlayEffect(audio_clip);
    }
};

// Spikes that never sink.
class ObjectStingRace : public Behaviour {
public:
    int damage = 2;

    void TriggerEnter(Ref<Collider> other) override {
        if (const Ref<RaceController> racer = RacerOf(other)) racer->GetHurt(damage, {});
    }
};

// A crate whose blast is nobody's doing.
class ObjectExplodeBoxRace : public RGTBox {
public:
    void BoxDestroy(Ref<Object> source_object) override {
        if (!source_object || object()->Destroyed()) return;
        GoOff();
        Destroy(object());
    }
};

// A rival: it drives round and round, and weaves from one side of the road to the other.
class EnemyRival : public RGEController {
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

CLASS(ObjectSpeedChangerRace, Behaviour) { FIELDS(speed_rate, duration, audio_clip); }
CLASS(ObjectStingRace, Behaviour) { FIELDS(damage); }
CLASS(ObjectExplodeBoxRace, RGTBox) {}
CLASS(EnemyRival, RGEController) {}
