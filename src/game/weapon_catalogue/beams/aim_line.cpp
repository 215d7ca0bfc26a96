#include "game/foundation/run/music_manager.h"
#include "game/foundation/util/sight.h"

// A thin line that shows where somebody aims, up to the first wall. Its picture is one unit long and begins at its pivot.
class RGAim : public Behaviour {
public:
    Sound audio_clip;
    bool isEnemy = false;  // a foe's line also ends at cover

    void WhenStarted() override {
        if (audio_clip) RGMusicManager::GetInstance()->PlayEffect(audio_clip);
    }
    void EveryFrame() override {
        const Hit wall = Physics::Ray(Position(), object()->Right(), 50, isEnemy ? stops_foes_beams : stops_shots);
        object()->SetLocalScale({wall ? Distance(Position(), wall.point) : 30, .05f});
    }
};

CLASS(RGAim, Behaviour) { FIELDS(audio_clip, isEnemy); }
