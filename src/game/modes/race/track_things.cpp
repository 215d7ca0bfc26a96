// What a racer meets on the track.
#include "game/modes/race/racer.h"
#include "game/objects/exploding_box.h"
#include "game/run/music_manager.h"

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

CLASS(ObjectSpeedChangerRace, Behaviour) { FIELDS(speed_rate, duration, audio_clip); }
CLASS(ObjectStingRace, Behaviour) { FIELDS(damage); }
CLASS(ObjectExplodeBoxRace, RGTBox) {}
