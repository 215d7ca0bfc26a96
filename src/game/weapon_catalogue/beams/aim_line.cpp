#include "game/bullets/muzzle.h"
#include "game/foundation/util/sight.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

// A thin line that shows where somebody aims, up to the first wall. Its picture is one unit long and begins at its pivot.
class RGAim : public Behaviour {
public:
    Sound audio_clip;
    bool isEnemy = false;  // a foe's line also ends at cover

    void WhenStarted() override {
        if (audio_clip) RGMusicManager::GetInstance()->PlayEffect(audio_clip);
    }
    void EveryFrame() override {
        const Ref<RGWeapon> gun = GetInParents<RGWeapon>();
        const Vec2 way = object()->Right(),
                   from = LeaveMuzzle(Position(), way, gun && gun->controller ? gun->controller->object() : nullptr);
        const Hit wall = Physics::Ray(from, way, 50, isEnemy ? stops_foes_beams : stops_shots);
        object()->SetLocalScale({wall ? std::max(0.f, wall.distance - Dot(Position() - from, way)) : 30, .05f});
    }
};

CLASS(RGAim, Behaviour) { FIELDS(audio_clip, isEnemy); }
